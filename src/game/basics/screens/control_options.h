#pragma once
#include "engine/core/component.h"
#include "engine/core/ref.h"

class Fields;
class Slider;
class Switch;
class Text;

/// The options that can be changed in the middle of a fight as well: volumes, and how the ultimate is handled. They
/// work at once and are kept at once: the program may end while they are open.
class ControlOptions : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Slider> systemVolumeSlider, bgmVolumeSlider;
    Ref<Text> systemVolumeText, bgmVolumeText;
    Ref<Switch> doubleTabSwitch, lockIconSwitch;

    void OnValueChangedSystem(float value);
    void OnValueChangedBgm(float value);
    // 1 on, 0 off.
    void OnSwitchDoubleTab(int on);
    void OnSwitchLockIcon(int on);

protected:
    void ShowControlOptions();
};
