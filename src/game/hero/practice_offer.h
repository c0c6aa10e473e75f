#pragma once
#include <functional>
#include <string>

#include "game/account/currency_data.h"

/// What the shop sells today to a hero whose next level waits for practice. The shop itself answers.
struct PracticeOffer {
    CurrencyData::eCurrencyType currencyType = CurrencyData::Gold;
    int price = 0;   ///< 0: nothing for him
    int points = 0;  ///< 0: a box, which has some for whoever leads

    bool CanPay() const { return price > 0 && CurrencyData::instance().GetAmount(currencyType) >= price; }
    /// Nobody is called to it: chests bring the same for nothing.
    bool TakesPearls() const { return price > 0 && currencyType == CurrencyData::Diamond; }
    int gold() const { return currencyType == CurrencyData::Gold ? price : 0; }

    inline static std::function<PracticeOffer(const std::string& actorId)> find;
    /// Asks at once whether he buys it, and leads to his level afterwards.
    inline static std::function<void(const std::string& actorId)> show;
};
