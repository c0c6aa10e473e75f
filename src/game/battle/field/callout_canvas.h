#pragma once
#include "game/battle/field/object_indicator_canvas.h"

/// The callout of something in the lobby that can be used: its buttons appear a moment after the box.
class CalloutCanvas : public ObjectIndicatorCanvas {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> buttonRootObject;

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    float _appearRemainTime = 0;
};
