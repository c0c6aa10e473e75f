/*
 * Shows the stored options when the settings open and writes each change back at once, so there is
 * no separate step to confirm. The lobby's option button is hidden while they are open and returns
 * when they close. Language and support wait for the download, and the account button signs in or
 * logs out depending on the last login.
 */
#include "game/lobby/setting_canvas.h"

#include <cmath>

#include "engine/device/sign_in.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/switch.h"
#include "engine/ui/widgets/text.h"
#include "game/account/auth_manager.h"
#include "game/account/currency_data.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/dialogs/yes_no_canvas.h"
#include "game/basics/option_manager.h"
#include "game/basics/screens/terms_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/lobby_canvas.h"
#include "game/run/energy_gauge_canvas.h"

namespace {

/// Some things wait until everything has been downloaded. The player is told.
bool IsDownloadPending() {
    // On true the player has already seen the message, so callers just stop.
    if (!PlayerData::instance().lobbyDownloadState) return false;
    ShowToast("GameUI_PossibleAfterDownload");
    return true;
}

}  // namespace

void SettingCanvas::Describe(Fields& fields) {
    using S = SettingCanvas;
    ControlOptions::Describe(fields);
    fields.Add<&S::frameRateSlider, &S::frameRateText, &S::energyAlarmSwitch, &S::languageButtonText, &S::accountObject,
               &S::accountTextTransform, &S::accountButtonText, &S::OnClickHomeButton, &S::OnClickLanguageButton,
               &S::OnClickSupportButton, &S::OnClickAccountMoreButton, &S::OnClickGoogleButton,
               &S::OnClickTermsTextButton, &S::OnClickPolicyTextButton, &S::OnValueChangedFrameRate,
               &S::OnSwitchEnergyAlarm>();
}

void SettingCanvas::OnEnabled() {
    // The settings can also open where there is no lobby, so its existence is checked before it is
    // touched.
    if (LobbyCanvas::Exists()) LobbyCanvas::instance().lobbyOptionButton->SetActive(false);
    if (DotMainMenuCanvas::IsShown()) DotMainMenuCanvas::instance().OnClickBackButton();

    ShowControlOptions();
    const OptionManager& options = OptionManager::instance();
    // The slider holds the option's step, while the text beside it shows the frame rate that
    // GetTargetFrameRate makes of it.
    frameRateSlider->SetValue(float(options.frame()));
    frameRateText->text = std::to_string(OptionManager::GetTargetFrameRate(options.frame()));
    energyAlarmSwitch->isOn = options.energyAlarm == 1;
    // The switch's parent is hidden, not just the switch, so that whatever stands beside it goes
    // too.
    energyAlarmSwitch->object().parent()->SetActive(EnergyGaugeCanvas::HasMattered());
    const LanguageTableData* language = UIString::instance().FindLanguageTableData(options.language);
    // A language missing from the table leaves the button's text as it was.
    if (language) SetLocalizedText(languageButtonText, language->languageName);
    RefreshAccount();
}

void SettingCanvas::OnDisabled() {
    // Existence alone isn't enough here: the button comes back only if the current scene is the
    // lobby.
    if (LobbyCanvas::Exists() && CurrentScene::IsInLobby()) LobbyCanvas::instance().lobbyOptionButton->SetActive(true);
}

void SettingCanvas::RefreshAccount() {
    // Every login type but Google counts as a guest. The account row disappears only for a guest
    // on a device without a provider, so somebody signed in can still log out.
    const bool isGuest = AuthManager::GetLastLoginType() != AuthManager::Google;
    accountObject->SetActive(SignIn::HasProvider() || !isGuest);
    SetLocalizedText(accountButtonText, GetString(isGuest ? "GameUI_SignIn" : "GameUI_LogOut"));
}

void SettingCanvas::OnClickHomeButton() {
    object().SetActive(false);
}

void SettingCanvas::OnValueChangedFrameRate(float value) {
    // Rounding matters because a cast alone cuts off: a slider at 1.9999 would be stored as 1
    // instead of 2.
    const int frame = int(std::lrint(value));
    OptionManager::instance().SetFrame(frame);
    OptionManager::instance().SavePlayerPrefs();
    frameRateText->text = std::to_string(OptionManager::GetTargetFrameRate(frame));
}

void SettingCanvas::OnSwitchEnergyAlarm(int on) {
    // The new value is stored and the old one compared in one step. When they are equal, nothing
    // is saved and the notification isn't touched.
    if (std::exchange(OptionManager::instance().energyAlarm, on) == on) return;
    OptionManager::instance().SavePlayerPrefs();
    // The notification follows the switch at once: on reserves it, off cancels it.
    if (on == 1)
        CurrencyData::instance().ReserveEnergyNotification();
    else
        CurrencyData::instance().CancelEnergyNotification();
}

void SettingCanvas::OnClickLanguageButton() {
    if (!IsDownloadPending()) UIInstanceManager::instance().ShowCanvasAsync("SelectLanguageCanvas");
}

void SettingCanvas::OnClickSupportButton() {
    if (IsDownloadPending()) return;
    // The settings close only when the support list has been opened, so the player isn't left
    // without a screen while it loads.
    UIInstanceManager::instance().ShowCanvasAsync("SupportListCanvas", Bind([this] { OnClickHomeButton(); }));
}

void SettingCanvas::OpenTerms(bool terms) {
    // The choice between terms and policy is captured by value, since this runs only after the
    // canvas has been opened and OpenTerms has returned. The canvas is filled before the settings
    // close.
    const auto opened = Bind([=, this] {
        TermsCanvas::instance().RefreshInfo(terms, true);
        OnClickHomeButton();
    });
    UIInstanceManager::instance().ShowCanvasAsync("TermsCanvas", opened);
}

void SettingCanvas::OnClickAccountMoreButton() {
    TooltipCanvas::Show(true, TooltipCanvas::CharacterInfo, GetString("GameUI_AccountMore"), 300, accountTextTransform,
                        {0, -35});
}

void SettingCanvas::OnClickGoogleButton() {
    AuthManager& accounts = AuthManager::instance();
    // A guest is linked to Google, and the row is redrawn once that calls back. Nothing below this
    // runs for a guest.
    if (AuthManager::GetLastLoginType() != AuthManager::Google)
        return accounts.LinkGoogleAccount(Bind([this] { RefreshAccount(); }));
    // While this flag is set, logging out is refused with a message, before the question is even
    // asked.
    if (accounts.needUnlinkCustomId) return ShowToast("GameUI_LogOutException");
    // The user's id stands above the question, so it is plain which account is being left. Only a
    // yes logs out.
    YesNoCanvas::instance().ShowCanvas(true, GetString("SettingUI_Account"),
                                       accounts.GetGoogleUserId() + "\n\n" + GetString("GameUI_LogOutConfirm"),
                                       GetString("GameUI_LogOut"), [] { AuthManager::instance().LogoutWithGoogle(); });
}
