#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class Text;

/// Asks whether to tie a lifeline here.
class ReturnScrollConfirmCanvas final : public SceneInstance<ReturnScrollConfirmCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> subTitleTransform;
    Ref<Text> messageText;

    void OnClickMoreButton();
    void OnClickButton();

    void OnEnabled() override;
};

/// Says how many lifelines the player has.
class ReturnScrollInfoCanvas final : public SceneInstance<ReturnScrollInfoCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Text> countText;

    void OnEnabled() override;
};
