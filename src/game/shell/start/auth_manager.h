#pragma once
#include <functional>
#include <string>

#include "data/json.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "engine/device/sign_in.h"

struct BackendAnswer;

/// Signs the player in, as a guest of this device or with an account from outside, and remembers which it was.
class AuthManager final : public ProcessInstance<AuthManager> {
public:
    enum eAuthType { None = 0, Guest = 1, Google = 2, Facebook = 3 };
    /// The identity belongs to another account already.
    static constexpr int LinkedAccountAlreadyClaimed = 1012;

    bool needUnlinkCustomId = false;  ///< the account can still be entered with this device alone

    // ---- What the device remembers
    bool IsCachedLastLoginInfo() const;
    int GetLastLoginType() const;
    void ChangeLastAuthType(eAuthType authType);
    void DeleteCachedLastLoginInfo();

    // ---- Login
    void RequestCreateGuestAccount();
    void LoginWithLastLoginType();

    // ---- An account from outside
    using LinkFailure = std::function<void(bool cancel, int errorCode)>;
    void LinkGoogleAccount(Action onLinkSuccess, LinkFailure onLinkFailure);
    void SetNeedUnlinkCustomId();
    void OnRecvAccountInfo(const Json& userAccountInfo);
    /// Signs out; unless `onlySignOut`, this device then starts with a guest.
    void LogoutWithGoogle(bool onlySignOut);
    /// Goes over to the account that owns the identity.
    void RestartWithGoogle();
    const std::string& GetGoogleUserId() const { return _googleUserId; }

    void OnUpdate() override;

private:
    std::string _googleUserId;
};
