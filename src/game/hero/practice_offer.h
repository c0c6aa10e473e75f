#pragma once
#include <functional>
#include <string>

#include "engine/core/routine.h"
#include "game/account/currency_data.h"

struct CharacterData;

/// Where a hero whose next level waits for practice can have some today: on the Scales, else in the shop, which answers
/// for itself.
struct PracticeOffer {
    CurrencyData::eCurrencyType currencyType = CurrencyData::Gold;
    int price = 0;   ///< 0: nothing for him
    int points = 0;  ///< 0: a box, which has some for whoever leads
    bool isOnScales = false;

    bool CanPay() const { return price > 0 && CurrencyData::instance().GetAmount(currencyType) >= price; }
    /// Nobody is called to it: chests bring the same for nothing.
    bool TakesPearls() const { return price > 0 && currencyType == CurrencyData::Diamond; }
    int gold() const { return currencyType == CurrencyData::Gold ? price : 0; }

    static PracticeOffer Of(const std::string& actorId);
    /// Into his hands, from the Scales.
    static void Take(const std::string& actorId, int points, Action then);

    /// What whoever leads can have at once for his gold when his next level waits for practice that lies on the Scales.
    struct Levels {
        int last = 0;
        int price = 0;  ///< of all, with the practice; 0: none
        int practice = 0;
    };
    static Levels LevelsOnScales(CharacterData leader);
    static void Take(const std::string& actorId, const Levels& levels, const Action& then);

    /// On today's shelves.
    inline static std::function<PracticeOffer(const std::string& actorId)> find;
    /// Asks at once whether he buys it, and leads to his level afterwards.
    inline static std::function<void(const std::string& actorId)> show;
};
