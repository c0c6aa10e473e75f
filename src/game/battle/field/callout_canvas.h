#pragma once
#include "game/battle/field/object_indicator_canvas.h"

/// The callout of something in the lobby that can be used: its buttons appear a moment after the box.
class CalloutCanvas : public ObjectIndicatorCanvas {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> buttonRootObject;

    /// Somebody has tapped that thing and now stands before it: he need not press its button as well.
    static void Visit(const Ref<SceneObject>& thing);
    /// Words there would be read through it.
    static bool IsAnyOver(const Rect& plate);

    void OnEnabled() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnDisabled() override;

protected:
    /// What the button does is what a tap on the thing means.
    virtual bool IsMeantByTap() const { return true; }
    /// Its buttons come back a moment after the last call.
    void HideForNow();

private:
    void WelcomeVisitor();
    void LeaveHeroFree();

    float _appearRemainTime = 0;
};
