#pragma once
#include <functional>
#include <string>

#include "data/json.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"

struct BackendAnswer;
struct SignInAnswer;

/// Signs the player in, as a guest of this device or with an account from outside, and remembers which it was.
class AuthManager final : public ProcessInstance<AuthManager> {
public:
    enum eAuthType { Guest = 1, Google = 2, Facebook = 3 };

    /// The account can still be entered with this device alone, which is about to change.
    bool needUnlinkCustomId = false;

    // ---- What the device remembers
    /// 0 when nobody has signed in here.
    static int GetLastLoginType();
    static bool IsCachedLastLoginInfo() { return GetLastLoginType() != 0; }

    // ---- Login. It ends with `loginned` of PlayerData, or with a message and a restart.
    void RequestCreateGuestAccount();
    void LoginWithLastLoginType();

    // ---- An account from outside
    /// Asks the player to sign in, and lets him play this account with that identity from now on. When the identity has
    /// an account already, he is asked which of the two he wants.
    void LinkGoogleAccount(const Action& linked);
    void OnRecvAccountInfo(const Json& userAccountInfo);
    const std::string& GetGoogleUserId() const { return _googleUserId; }
    /// Signs out; this device then starts with a guest.
    void LogoutWithGoogle();

    void OnUpdate() override;

private:
    using SignedIn = std::function<void(const std::string& authCode)>;
    void SignIn(bool silent, const SignedIn& signedIn, const Action& failed);
    void LoginWithGoogle(bool silent);
    void Login(const std::string& path, const Json& request, eAuthType authType);
    void OnLoginFailure(const BackendAnswer& error);
    void OnLinkFailure(const BackendAnswer& error);
    void SetNeedUnlinkCustomId();
    void RequestUnlinkCustomId();
    static void Restart();

    std::string _googleUserId;
    float _retryLoginRemainTime = 0;
    float _unlinkRemainTime = 0;
};
