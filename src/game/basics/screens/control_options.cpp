/*
 * Connects the sliders and switches of an options page with OptionManager. ShowControlOptions
 * fills the page from the options; the handlers go the other way, writing the new value into
 * OptionManager and then saving. The order matters, since SavePlayerPrefs stores what
 * OptionManager holds at that moment.
 */
#include "game/basics/screens/control_options.h"

#include <cmath>
#include <utility>

#include "engine/core/fields.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/switch.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/option_manager.h"

namespace {

std::string Percent(float value) {
    // Rounded, not cut off: 0.756 gives "76". The text has no percent sign.
    return std::to_string(std::lrint(value * 100));
}

}  // namespace

void ControlOptions::Describe(Fields& fields) {
    using C = ControlOptions;
    fields.Add<&C::systemVolumeSlider, &C::bgmVolumeSlider, &C::systemVolumeText, &C::bgmVolumeText,
               &C::doubleTabSwitch, &C::lockIconSwitch, &C::OnValueChangedSystem, &C::OnValueChangedBgm,
               &C::OnSwitchDoubleTab, &C::OnSwitchLockIcon>();
}

// For the derived page to call when it opens, so that it shows what is set now and not what it
// showed last.
void ControlOptions::ShowControlOptions() {
    const OptionManager& options = OptionManager::instance();
    systemVolumeSlider->SetValue(options.systemVolume());
    systemVolumeText->text = Percent(options.systemVolume());
    bgmVolumeSlider->SetValue(options.bgmVolume());
    bgmVolumeText->text = Percent(options.bgmVolume());
    // Only 1 counts as on; the switches are stored as whole numbers.
    doubleTabSwitch->isOn = options.useDoubleTab == 1;
    lockIconSwitch->isOn = options.lockIcon == 1;
}

void ControlOptions::OnValueChangedSystem(float value) {
    OptionManager::instance().SetSystemVolume(value);
    OptionManager::instance().SavePlayerPrefs();
    // The number beside the slider does not follow by itself, so each handler writes it too.
    systemVolumeText->text = Percent(value);
}

void ControlOptions::OnValueChangedBgm(float value) {
    OptionManager::instance().SetBgmVolume(value);
    OptionManager::instance().SavePlayerPrefs();
    bgmVolumeText->text = Percent(value);
}

void ControlOptions::OnSwitchDoubleTab(int on) {
    OptionManager::instance().useDoubleTab = on;
    OptionManager::instance().SavePlayerPrefs();
}

/// A switch also reports what it shows when its page opens.
void ControlOptions::OnSwitchLockIcon(int on) {
    // The exchange yields the old value. From 1 to 0 the hint appears; 0 reported again on opening
    // stays silent, and so does a change to 1.
    const bool isNew = std::exchange(OptionManager::instance().lockIcon, on) != on;
    OptionManager::instance().SavePlayerPrefs();
    if (isNew && !on) ShowToast("SettingUI_HoldToMove");
}
