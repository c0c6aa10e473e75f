/*
 * Holds an on or off state, and within a group turns the siblings off when one goes on. Clicks and
 * calls both end in SetOn, which raises events only for a real change.
 */
#include "engine/ui/widgets/toggle.h"

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"

void Toggle::Describe(Fields& fields) {
    Button::Describe(fields);
    fields.Add<&Toggle::isOn, &Toggle::inGroup, &Toggle::turnedOn, &Toggle::changed, &Toggle::SetOn>();
}

void Toggle::SetOn(bool on) {
    if (on == isOn) return;
    isOn = on;
    if (on && inGroup && object().parent()) {
        const std::vector<SceneObject*> all = object().parent()->children();
        // isOn is already set here, and the siblings tell their change before this one does. Their
        // SetOn(false) does not come back into this loop.
        for (SceneObject* sibling : all)
            if (auto* other = sibling->Get<Toggle>(); other && other != this && other->inGroup) other->SetOn(false);
    }
    changed(on);
    if (on) turnedOn();
}

void Toggle::DoClick() {
    click();
    SetOn(inGroup || !isOn);
}
