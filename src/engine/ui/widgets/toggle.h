#pragma once
#include "engine/ui/widgets/button.h"

/// Is on or off; a touch changes it. In a group exactly one of the toggles beside it is on: tabs, choices.
class Toggle final : public Button {
public:
    static void Describe(Fields& fields);

    bool isOn = false;
    /// The others under the same parent go off with this one, and a touch cannot switch it off.
    bool inGroup = false;

    Event<> turnedOn;
    Event<bool> changed;

    /// The events come only when this changes something.
    void SetOn(bool on);

protected:
    void DoClick() override;
};
