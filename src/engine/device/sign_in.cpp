/*
 * Hands a sign-in to the provider, or cancels it when there is none. Both ways answer through the
 * main thread's queue, so the caller need not care which thread the provider uses.
 */
#include "engine/device/sign_in.h"

#include "engine/core/main_thread.h"

namespace {

std::unique_ptr<SignInProvider> s_provider;

}  // namespace

bool SignIn::HasProvider() {
    return s_provider != nullptr;
}

void SignIn::SetProvider(std::unique_ptr<SignInProvider> provider) {
    s_provider = std::move(provider);
}

void SignIn::Begin(bool silent, SignInProvider::Answered answered) {
    const auto answerLater = [answered = std::move(answered)](const SignInAnswer& answer) {
        // Holds a copy of the answer, because the reference may not outlast the provider's call.
        MainThread::Post([answered, answer] { answered(answer); });
    };
    if (s_provider)
        s_provider->Begin(silent, answerLater);
    else
        answerLater({SignInAnswer::eKind::Cancelled});
}

void SignIn::SignOut() {
    if (s_provider) s_provider->SignOut();
}
