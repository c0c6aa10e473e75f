#pragma once
#include <string>
#include <vector>

/// Proofs of payment that the back end has not answered yet. They are kept on the device before they are sent, and sent
/// again from each lobby: what was paid for comes, however the game ended.
class OpenReceipts {
public:
    struct Receipt {
        std::string account;
        std::string product;
        std::string receipt;
    };

    static void Keep(const Receipt& receipt);
    /// False when it has been answered before.
    static bool Forget(const std::string& receipt);
    static std::vector<Receipt> Of(const std::string& account);
};
