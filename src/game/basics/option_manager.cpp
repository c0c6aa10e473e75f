/*
 * Holds the player's options, applies them and keeps them in Settings. On creation the device's
 * language is settled first, then everything is loaded through the same setters that later changes
 * use, so sound and frame rate follow at once. Changing an option does not store it: the caller
 * saves afterwards, the language apart from the rest.
 */
#include "game/basics/option_manager.h"

#include "engine/core/game_time.h"
#include "engine/core/math.h"
#include "engine/core/settings.h"
#include "engine/device/device.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/text/ui_string.h"

namespace {

constexpr const char* OPTION_BGM_VOLUME_KEY = "_option_bgm_volume_key";
constexpr const char* OPTION_SYSTEM_VOLUME_KEY = "_option_system_volume_key";
constexpr const char* OPTION_LANGUAGE_KEY = "_option_language_key";
constexpr const char* OPTION_SYSTEM_LANGUAGE_KEY = "_option_system_language_key";
constexpr const char* OPTION_FRAME_KEY = "_option_frame_key";
// Loading and saving both walk this table, so a further switch needs only its member and a row
// here. A changed key would lose what players have stored under it.
constexpr std::pair<const char*, int OptionManager::*> kSwitches[] = {
    {"_option_double_tab_key", &OptionManager::useDoubleTab},
    {"_option_lock_icon_key", &OptionManager::lockIcon},
    {"_option_energy_alarm_key", &OptionManager::energyAlarm}};

constexpr int kMostFrame = 6;

std::string LanguageOfDevice() {
    const LanguageTableData* row = UIString::instance().FindLanguageTableDataBySystemLanguage(Device::LanguageNumber());
    // A device language without a row in the table falls back to English.
    return row ? row->id : "ENG";
}

}  // namespace

void OptionManager::OnCreated() {
    // Must come first: it may store the language that LoadPlayerPrefs then reads.
    LoadSystemLanguage();
    LoadPlayerPrefs();
}

void OptionManager::LoadSystemLanguage() {
    // The key only marks that the device's language was taken over once. From then on the stored
    // choice counts, even if the device changes its language.
    if (Settings::Has(OPTION_SYSTEM_LANGUAGE_KEY)) return;
    language = LanguageOfDevice();
    SaveLanguagePlayerPref();
    Settings::Set(OPTION_SYSTEM_LANGUAGE_KEY, 1);
}

void OptionManager::LoadPlayerPrefs() {
    // The present values serve as defaults, so a first start gets volumes of 0.75 and frame step
    // 5.
    SetBgmVolume(Settings::GetFloat(OPTION_BGM_VOLUME_KEY, _bgmVolume));
    SetSystemVolume(Settings::GetFloat(OPTION_SYSTEM_VOLUME_KEY, _systemVolume));
    language = Settings::GetText(OPTION_LANGUAGE_KEY, language);
    // A stored code that the table does not know gives way to the device's language.
    if (!UIString::instance().FindLanguageTableData(language)) language = LanguageOfDevice();
    SetFrame(Settings::GetInt(OPTION_FRAME_KEY, _frame));
    for (const auto& [key, option] : kSwitches) this->*option = Settings::GetInt(key, this->*option);
}

void OptionManager::SavePlayerPrefs() {
    Settings::Set(OPTION_BGM_VOLUME_KEY, _bgmVolume);
    Settings::Set(OPTION_SYSTEM_VOLUME_KEY, _systemVolume);
    Settings::Set(OPTION_FRAME_KEY, _frame);
    for (const auto& [key, option] : kSwitches) Settings::Set(key, this->*option);
}

void OptionManager::SaveLanguagePlayerPref() {
    Settings::Set(OPTION_LANGUAGE_KEY, language);
}

void OptionManager::SetBgmVolume(float volume) {
    _bgmVolume = volume;
    SoundManager::instance().SetBgmVolume(volume);
}

void OptionManager::SetSystemVolume(float volume) {
    _systemVolume = volume;
    SoundManager::instance().SetUiVolume(volume);
}

int OptionManager::GetTargetFrameRate(int frame) {
    // Step 0 gives 30, step 5 gives 55; step 6 and whatever is out of range give 60.
    return frame >= 0 && frame < kMostFrame ? 30 + 5 * frame : 60;
}

void OptionManager::SetFrame(int frame) {
    // Also guards against a stored number out of range: 9 becomes 6, -1 becomes 0.
    _frame = std::clamp(frame, 0, kMostFrame);
    Time::SetTargetFrameRate(GetTargetFrameRate(_frame));
}
