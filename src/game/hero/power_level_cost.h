#pragma once
#include <memory>
#include <string>

#include "engine/core/routine.h"
#include "game/account/currency_data.h"

struct CharacterData;
struct LevelsInReach;

/// What the next step of a character's growth takes.
struct PowerLevelCost {
    enum eStep {
        Level,       ///< power points, and gold
        LimitBreak,  ///< diamonds, before further levels can be bought
        Max,         ///< there is none
    };

    eStep step = Max;
    CurrencyData::eCurrencyType currencyType = CurrencyData::Gold;
    int price = 0;
    int havePp = 0;      ///< since the current level; at the last level: beyond it
    int needPp = 0;      ///< from the current level to the next
    int breakAfter = 0;  ///< diamonds that the limit break right after that level takes; 0: none comes then

    bool operator==(const PowerLevelCost&) const = default;
    bool HasEnoughPp() const { return havePp >= needPp; }
    bool CanBreak() const { return step == LimitBreak && CurrencyData::instance().dia >= price; }
    /// Diamonds of the limit break that is next, or comes right after the next level.
    int PearlsSoon() const { return step == LimitBreak ? price : breakAfter; }
    bool IsLevelForSale() const { return step == Level && HasEnoughPp() && CurrencyData::instance().gold >= price; }

    /// Of a character that is not owned: what its second level would take.
    static PowerLevelCost Of(const std::string& actorId);
};

/// What whoever leads is offered with one touch: all that his gold reaches, as far as his road is still worth his
/// while. No price where he can't pay it.
LevelsInReach LevelsForSale(const CharacterData& leader);

/// One level after the other, as the back end sells them.
void BuyLevels(const std::shared_ptr<CharacterData>& hero, int upTo, Action then);
