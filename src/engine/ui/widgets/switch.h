#pragma once
#include "engine/ui/widgets/button.h"

class Rect;

/// An option that is on or off. Its events come before the state changes, so that a handler sees what was; and once at
/// its start, the one that fits its state, so that whoever shows a word for it needs no first case.
class Switch final : public Button {
public:
    static void Describe(Fields& fields);

    bool isOn = false;
    Event<> on;
    Event<> off;

    /// What a touch does.
    void Flip();

    void OnStart() override;
    void OnUpdate() override;
    void OnEnabled() override;

protected:
    void DoClick() override;

private:
    void ShowState(float step);

    Ref<Rect> _knob;
    Ref<SceneObject> _onObject, _offObject;
    float _shown = -1;  // 0 off, 1 on
};
