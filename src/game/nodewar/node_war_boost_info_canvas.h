/*
 * A canvas with a single instance that offers boosts for diamonds; its public references and click
 * handlers are made known through Describe.
 */
#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class PriceButton;
class Text;

/// Explains boosts and sells them.
class NodeWarBoostInfoCanvas final : public SceneInstance<NodeWarBoostInfoCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> subTitleTransform;
    Ref<Text> messageText;
    Ref<PriceButton> priceButton;

    void OnClickMoreButton();
    void OnClickButton();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void RefreshInfo();
    void OnRecvPurchase();

    // The price last shown, which a click checks and sends.
    int _price = 0;
};
