/*
 * Declares the canvas that shows the price of lifting the fog and takes the player's answer.
 */
#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class PriceButton;

/// Asks whether to burn the fog off.
class ChaosPurifierConfirmCanvas final : public SceneInstance<ChaosPurifierConfirmCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> subTitleTransform;
    Ref<SceneObject> todayFreePurifyAppliedTextObject;
    Ref<PriceButton> priceButton;
    Ref<SceneObject> challengeGatePillarSpawnEffectPrefab;

    void OnClickMoreButton();
    void OnClickButton();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void RefreshInfo();

    // In gold, set by RefreshInfo; OnClickButton pays this and does not ask for the price again.
    int _price = 0;
};
