#pragma once
#include <functional>
#include <memory>
#include <string>

/// How a sign-in ended.
struct SignInAnswer {
    enum class eKind { Success, Cancelled, Failed };

    eKind kind = eKind::Cancelled;
    std::string userId, userName;
    /// What the back end trades for an identity. Never to be shown, logged or stored.
    std::string authCode;
};

/// A service that vouches for who the player is. One for each platform that has such a thing.
class SignInProvider {
public:
    using Answered = std::function<void(const SignInAnswer&)>;

    virtual ~SignInProvider() = default;
    /// A silent sign-in asks nothing of the player. The answer may come on any thread.
    virtual void Begin(bool silent, Answered answered) = 0;
    virtual void SignOut() = 0;
};

/// Signing in with an account from outside. Where the platform has no provider, every sign-in is cancelled.
class SignIn {
public:
    /// Without a provider the buttons for it can be left out.
    static bool HasProvider();
    static void SetProvider(std::unique_ptr<SignInProvider> provider);

    /// Answers on the main thread, in a later frame.
    static void Begin(bool silent, SignInProvider::Answered answered);
    static void SignOut();
};
