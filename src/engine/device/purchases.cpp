#include "engine/device/purchases.h"

#include <random>

#include "engine/core/main_thread.h"
#include "engine/core/settings.h"

namespace {

constexpr const char* kTestStoreSetting = "_test_store";

std::unique_ptr<PurchaseProvider> s_provider;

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
}

void Purchases::Buy(const std::string& product, PurchaseProvider::Answered answered) {
    const auto answerLater = [answered = std::move(answered)](const PurchaseAnswer& answer) {
        MainThread::Post([answered, answer] { answered(answer); });
    };
    if (s_provider)
        s_provider->Buy(product, answerLater);
    else if (IsTestStore())
        answerLater(SellForNothing(product));
    else
        answerLater({PurchaseAnswer::eKind::NotForSale, product, ""});
}
