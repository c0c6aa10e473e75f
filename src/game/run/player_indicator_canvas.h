#pragma once
#include "engine/core/instances.h"
#include "game/battle/field/object_indicator_canvas.h"

class Rect;

/// The offer to change characters, where the thumb is: it covers nothing there. It has words when somebody else is a
/// match for him.
class PlayerIndicatorCanvas final : public SceneService<PlayerIndicatorCanvas, ObjectIndicatorCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> buttonRootObject;  // its appearance shows it
    Ref<Rect> buttonRect;
    Ref<SceneObject> words, icon;

    static void Show(bool show, const Ref<SceneObject>& target = {});
    void OnClickSwapButton();

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;
};
