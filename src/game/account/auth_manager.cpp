/*
 * Signs in with the device id or with a code from the sign-in provider, and sends that to the back
 * end. The kind of login is stored only after a good reply, and decides which way the next start
 * takes. A failed login ends in a message and a restart, while a failed link leaves the player in
 * his game. After a link the device id is detached from the account, and OnUpdate repeats that, as
 * it repeats an unfinished Google sign-in.
 */
#include "game/account/auth_manager.h"

#include "backend/backend_answer.h"
#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/settings.h"
#include "engine/device/device.h"
#include "engine/device/sign_in.h"
#include "game/account/client_save_data.h"
#include "game/account/connection_dialogs.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/wait_at_most.h"
#include "game/account/waiting_network_canvas.h"
#include "game/basics/dialogs/messages.h"

namespace {

// Holds the number of an eAuthType. With another key or other numbers, devices would forget how
// their player signs in.
constexpr const char* LAST_AUTH_KEY = "_account_last_type";
constexpr float kAskAgainSeconds = 0.2f;
constexpr float kUnlinkAgainSeconds = 5;
constexpr float kPatience = 60;  // he may have to type a password there

}  // namespace

int AuthManager::GetLastLoginType() {
    const int type = Settings::GetInt(LAST_AUTH_KEY);
    // Any other stored number, Facebook's 3 included, counts as nobody having signed in.
    return type == Guest || type == Google ? type : 0;
}

void AuthManager::RequestCreateGuestAccount() {
    Login("LoginWithCustomID", Json::Object({{"CustomId", Device::Id()}, {"CreateAccount", true}}), Guest);
}

// Neither way may create an account: an unknown device gets an error here, not an empty new game.
// Only RequestCreateGuestAccount creates one.
void AuthManager::LoginWithLastLoginType() {
    if (GetLastLoginType() == Google)
        LoginWithGoogle(true);
    else
        Login("LoginWithCustomID", Json::Object({{"CustomId", Device::Id()}, {"CreateAccount", false}}), Guest);
}

void AuthManager::LoginWithGoogle(bool silent) {
    SignIn(
        silent,
        [this](const std::string& authCode) {
            const Json request = Json::Object({{"ServerAuthCode", authCode}, {"CreateAccount", false}});
            Login("LoginWithGoogleAccount", request, Google);
        },
        [this] {
            // With a provider, OnUpdate asks again after 0.2 seconds, this time visibly. Without
            // one, asking again could not succeed, so the player gets the message.
            if (::SignIn::HasProvider())
                _retryLoginRemainTime = kAskAgainSeconds;
            else
                RestartWithMessage("SystemUI_DisconnectServer");
        });
}

void AuthManager::SignIn(bool silent, const SignedIn& signedIn, const Action& failed) {
    const auto isWaiting = WaitAtMost(kPatience, Bind(failed));
    ::SignIn::Begin(silent, Bind([=, this](const SignInAnswer& answer) {
                        // After the patience has run out, `failed` has had its turn. A late answer
                        // is dropped, or the same request would end in `signedIn` as well.
                        if (!isWaiting()) return;
                        if (answer.kind != SignInAnswer::eKind::Success) return failed();
                        _googleUserId = answer.userId;
                        signedIn(answer.authCode);
                    }));
}

void AuthManager::Login(const std::string& path, const Json& request, eAuthType authType) {
    if (authType == Guest && request["CustomId"].ToText().empty()) return RestartWithMessage("SystemUI_StoreRefused");
    PlayFabApiManager& backEnd = PlayFabApiManager::instance();
    backEnd.StartTimeRecord("Login");
    backEnd.Send(path, request, [=, this](const BackendAnswer& answer) {
        PlayFabApiManager::instance().EndTimeRecord("Login");
        // Something between here and the back end may answer in its place.
        if (!answer.Succeeded() || answer.result["PlayFabId"].ToText().empty()) return OnLoginFailure(answer);
        // Stored before the result is handled, because OnRecvAccountInfo goes by the remembered
        // kind.
        Settings::Set(LAST_AUTH_KEY, authType);
        PlayFabApiManager::instance().OnRecvLoginResult(answer.result);
    });
}

void AuthManager::OnLoginFailure(const BackendAnswer& error) {
    Log::Error("Login: {}", error.errorReport);
    // Otherwise the provider could go on offering the identity that the back end has just refused.
    if (error.errorCode == kUnknownIdentity) ::SignIn::SignOut();
    // The account is gone: without this every start would end here.
    if (error.errorCode == kUnknownAccount) Settings::Delete(LAST_AUTH_KEY);
    RestartWithMessage(error.errorCode == kBanned ? "SystemUI_Banned" : "SystemUI_DisconnectServer");
}

// The waiting display covers both the sign-in and the request after it, so every way out has to
// take it away: the back end's answer, good or bad, and a sign-in that fails.
void AuthManager::LinkGoogleAccount(const Action& linked) {
    WaitingNetworkCanvas::Show(true);
    SignIn(
        false,
        [=, this](const std::string& authCode) {
            const auto answered = [=, this](const BackendAnswer& answer) {
                WaitingNetworkCanvas::Show(false);
                if (!answer.Succeeded()) return OnLinkFailure(answer);
                // This comes before the unlinking. Once the device id is detached, a start as
                // guest would no longer find the account.
                Settings::Set(LAST_AUTH_KEY, int(Google));
                SetNeedUnlinkCustomId();
                ShowToast("GameUI_SignInDone");
                linked();
            };
            PlayFabApiManager::instance().Send("LinkGoogleAccount", Json::Object({{"ServerAuthCode", authCode}}),
                                               answered);
        },
        [] { WaitingNetworkCanvas::Show(false); });
}

// Only an identity that already has an account leads to the question. Yes stores Google as the
// kind of login and restarts, which enters the other account; No signs out of the provider and
// keeps the present game.
void AuthManager::OnLinkFailure(const BackendAnswer& error) {
    if (error.errorCode != kIdentityTaken) return Log::Error("Link: {}", error.errorReport);
    AskYesNo(
        "SettingUI_Account", "GameUI_SignInAlready", "SystemUI_GoOn",
        [] {
            Settings::Set(LAST_AUTH_KEY, int(Google));
            Restart();
        },
        [] { ::SignIn::SignOut(); });
}

void AuthManager::LogoutWithGoogle() {
    ::SignIn::SignOut();
    Settings::Delete(LAST_AUTH_KEY);
    Restart();
}

// The save data is closed while the player's data is still there, and the scene is loaded last, so
// that it starts from cleared data.
void AuthManager::Restart() {
    ClientSaveData::instance().OnEndGame();
    PlayerData::instance().ResetData();
    Scene::Load();
}

// An account that still has both ids was linked, but its unlinking never got through, so it is
// asked for again.
void AuthManager::OnRecvAccountInfo(const Json& userAccountInfo) {
    // A guest may not know yet that he is linked, when that reply got lost: the device is his only way in.
    if (GetLastLoginType() == Google && !userAccountInfo["CustomId"].ToText().empty() &&
        !userAccountInfo["GoogleUserId"].ToText().empty())
        SetNeedUnlinkCustomId();
}

// The flag is up before the request leaves and falls only with a good answer, so it stays true
// through all repeats.
void AuthManager::SetNeedUnlinkCustomId() {
    needUnlinkCustomId = true;
    RequestUnlinkCustomId();
}

void AuthManager::RequestUnlinkCustomId() {
    const auto answered = [this](const BackendAnswer& answer) {
        needUnlinkCustomId = !answer.Succeeded();
        if (needUnlinkCustomId) _unlinkRemainTime = kUnlinkAgainSeconds;
    };
    PlayFabApiManager::instance().Send("UnlinkCustomID", Json::Object({{"CustomId", ""}}), answered);
}

void AuthManager::OnUpdate() {
    // True just once, in the frame in which the time runs out; zero or less means that no timer
    // runs. With 0.2 left and frames of 0.15, the first leaves 0.05, the second reports the end,
    // and the third finds it idle. Unscaled time keeps it going while the game's own time stands
    // still.
    const auto isOver = [](float& remainTime) {
        if (remainTime <= 0) return false;
        remainTime -= Time::unscaledDelta();
        return remainTime <= 0;
    };
    // Whoever has signed in with an account from outside is asked until he does it again.
    if (isOver(_retryLoginRemainTime) && GetLastLoginType() == Google) LoginWithGoogle(false);
    if (isOver(_unlinkRemainTime)) RequestUnlinkCustomId();
}
