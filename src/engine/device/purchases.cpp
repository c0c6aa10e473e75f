/*
 * Passes a purchase to the provider, to the test store, or refuses it, and sends all three answers
 * through the main thread's queue. The time of the last question is kept until its answer arrives,
 * which is what IsAsked looks at. It is changed only in calls of this class and in the posted
 * answer, not on the provider's thread.
 */
#include "engine/device/purchases.h"

#include <optional>
#include <random>

#include "engine/core/game_time.h"
#include "engine/core/main_thread.h"
#include "engine/core/settings.h"

namespace {

constexpr const char* kTestStoreSetting = "_test_store";

std::unique_ptr<PurchaseProvider> s_provider;
std::optional<double> s_askedAt;

// A provider shuts the test store, whatever the setting says.
bool IsTestStore() {
    return !s_provider && Settings::GetInt(kTestStoreSetting) == 1;
}

PurchaseAnswer SellForNothing(const std::string& product) {
    std::random_device random;
    return {PurchaseAnswer::eKind::Bought, product, "test-" + std::to_string(random()) + std::to_string(random())};
}

}  // namespace

bool Purchases::IsOpen() {
    return s_provider || IsTestStore();
}

void Purchases::SetProvider(std::unique_ptr<PurchaseProvider> provider) {
    s_provider = std::move(provider);
    // A question to the former provider no longer counts as open.
    s_askedAt.reset();
}

void Purchases::Buy(const std::string& product, PurchaseProvider::Answered answered) {
    const double now = Time::unscaledNow();
    s_askedAt = now;
    const auto answerLater = [answered = std::move(answered), now](const PurchaseAnswer& answer) {
        MainThread::Post([=] {
            // The time tells the questions apart: an answer to one asked at 10.0 leaves a newer
            // one from 12.5 open.
            if (s_askedAt == now) s_askedAt.reset();  // it may have been asked again meanwhile
            answered(answer);
        });
    };
    if (s_provider)
        s_provider->Buy(product, answerLater);
    else if (IsTestStore())
        answerLater(SellForNothing(product));
    else
        answerLater({PurchaseAnswer::eKind::NotForSale, product, ""});
}

bool Purchases::IsAsked(float seconds) {
    // Asked at 10 with 5 seconds, this holds until just before 15.
    return s_askedAt && Time::unscaledNow() < *s_askedAt + seconds;
}
