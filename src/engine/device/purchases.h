#pragma once
#include <functional>
#include <memory>
#include <string>

/// How buying something for real money ended.
struct PurchaseAnswer {
    enum class eKind { Bought, Cancelled, Failed, NotForSale };

    eKind kind = eKind::NotForSale;
    std::string product;
    /// Proof for the back end, which grants the goods once for each receipt.
    std::string receipt;
};

/// The shop of a platform, which takes the money.
class PurchaseProvider {
public:
    using Answered = std::function<void(const PurchaseAnswer&)>;

    virtual ~PurchaseProvider() = default;
    /// The answer may come on any thread.
    virtual void Buy(const std::string& product, Answered answered) = 0;
};

/// Buying for real money. Without a provider nothing is for sale. The setting "_test_store" 1 opens a shop that takes
/// no money and sells everything, to try out what happens after a purchase.
class Purchases {
public:
    static bool IsOpen();
    static void SetProvider(std::unique_ptr<PurchaseProvider> provider);

    /// Answers on the main thread, in a later frame.
    static void Buy(const std::string& product, PurchaseProvider::Answered answered);
    /// The shop was asked in the last so many seconds, and has not answered.
    static bool IsAsked(float seconds);
};
