#pragma once
#include "engine/core/instances.h"
#include "game/battle/field/object_indicator_canvas.h"

/// The offer to change characters, beside the player.
class PlayerIndicatorCanvas final : public SceneService<PlayerIndicatorCanvas, ObjectIndicatorCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> buttonRootObject;  // its appearance shows it

    static void Show(bool show, const Ref<SceneObject>& target = {});
    void OnClickSwapButton();

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;
};
