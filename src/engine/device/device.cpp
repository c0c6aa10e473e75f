/*
 * Answers what the game asks about its device, out of SDL, the settings and a small id file. The
 * id is looked for in the file, then in the settings, and only then made anew; one that did not
 * come from the file is written there before it is handed out. KeepIdIn therefore has to run
 * before the first Id.
 */
#include "engine/device/device.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <string_view>

#include "data/file.h"
#include "data/random_key.h"
#include "engine/core/settings.h"

namespace {

constexpr const char* kIdSetting = "device_id";
constexpr int kIdDigits = 32;
std::filesystem::path s_idFile;
constexpr const char* kDpiSetting = "screen_dpi";

// The position is the number that tables use, so a new language can only go at the end.
constexpr std::string_view kLanguages[] = {"ko", "en", "ja", "zh-CN", "zh-TW", "fr", "de", "id", "it", "ru",
                                           "es", "th", "vi", "pt",    "ar",    "be", "bg", "cs", "nl", "fi",
                                           "el", "he", "hu", "ms",    "pl",    "ro", "sk", "sv", "tr", "uk"};

}  // namespace

void Device::KeepIdIn(const std::filesystem::path& file) {
    s_idFile = file;
}

std::string Device::Id() {
    std::string id;
    if (!s_idFile.empty() && ReadFile(s_idFile, id) && id.size() >= kIdDigits) return id.substr(0, kIdDigits);
    id = Settings::GetText(kIdSetting);
    if (id.empty()) {
        std::error_code unknown;
        // A file that is there but gave no id, or that cannot even be looked for, may hold the old
        // one. No new id is made then.
        if (!s_idFile.empty() && (std::filesystem::exists(s_idFile, unknown) || unknown)) return "";
        id = RandomKey(kIdDigits);
    }
    // An id from the settings passes here too, which mends a damaged file.
    if (!s_idFile.empty() && !WriteFileAtomically(s_idFile, id)) return "";
    Settings::Set(kIdSetting, id);
    return id;
}

std::string Device::LanguageCode() {
    SDL_Locale* const locales = SDL_GetPreferredLocales();
    if (!locales) return "";
    std::string code = locales->language ? locales->language : "";
    const std::string_view country = locales->country ? locales->country : "";
    // "zh" from SG, or without a country, becomes "zh-CN".
    if (code == "zh") code += country == "TW" || country == "HK" || country == "MO" ? "-TW" : "-CN";
    // Names that some devices still use.
    if (code == "in") code = "id";
    if (code == "iw") code = "he";
    // Only now, since `country` points into this memory; `code` is a copy.
    SDL_free(locales);
    return code;
}

int Device::LanguageNumber() {
    const auto* found = std::find(std::begin(kLanguages), std::end(kLanguages), LanguageCode());
    return found == std::end(kLanguages) ? 0 : static_cast<int>(found - std::begin(kLanguages)) + 1;
}

float Device::ScreenDpi() {
    float dpi = Settings::GetFloat(kDpiSetting);
    if (dpi <= 0 && SDL_GetDisplayDPI(0, &dpi, nullptr, nullptr) != 0) dpi = 0;
    return dpi;
}

void Device::SetScreenMaySleep(bool may) {
    may ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver();
}
