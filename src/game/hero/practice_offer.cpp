/*
 * Finds practice for a hero who lacks it, and joins it with the levels that it opens. Of tries the
 * Scales before the shop. LevelsOnScales counts as if the practice were already paid for, and the
 * second Take pays in that same order.
 */
#include "game/hero/practice_offer.h"

#include <algorithm>

#include "game/account/hero_levels.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/hero/power_level_cost.h"

namespace {

int PriceOnScales(int points) {
    return points * TableDataManager::instance().GetGlobalConstantInt("BalanceGoldOnce");
}

}  // namespace

PracticeOffer PracticeOffer::Of(const std::string& actorId) {
    constexpr int kEvening = 5;  // levels
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(actorId);
    // What lies on the Scales has to be enough for one level; with less, the shop is asked.
    if (hero && LacksPractice(*hero))
        if (const int held = PracticeOnScales(*hero); held >= PracticeNeeded(*hero, 1)) {
            // With 80 on the Scales and 60 needed for five levels, 60 are offered; with 40 there,
            // all 40.
            const int points = std::min(held, PracticeNeeded(*hero, kEvening));
            return {CurrencyData::Gold, PriceOnScales(points), points, true};
        }
    return find ? find(actorId) : PracticeOffer();
}

void PracticeOffer::Take(const std::string& actorId, int points, Action then) {
    PlayFabApiManager::instance().RequestUseBalancePp(PlayerData::instance().GetCharacterData(actorId), points,
                                                      PriceOnScales(points), std::move(then));
}

PracticeOffer::Levels PracticeOffer::LevelsOnScales(CharacterData leader) {
    const PracticeOffer practice = Of(leader.actorId);
    if (!practice.isOnScales || !practice.CanPay()) return {};
    // The leader came by value, so the stored hero gains nothing here.
    leader.pp += practice.points;  // as if he had it
    const int gold = CurrencyData::instance().gold - practice.price;
    const int last = std::max(LevelsInReach::AtOnce(leader, gold).last, leader.powerLevel + 1);
    const LevelsInReach reach = LevelsInReach::UpTo(leader, last, gold);
    // When the rest of the gold reaches no level, practice alone isn't offered. Otherwise 300 for
    // levels and 100 for practice are told as 400.
    return reach.price > 0 ? Levels{reach.last, reach.price + practice.price, practice.points} : Levels();
}

void PracticeOffer::Take(const std::string& actorId, const Levels& levels, const Action& then) {
    const Action buy = [=] { BuyLevels(PlayerData::instance().GetCharacterData(actorId), levels.last, then); };
    levels.practice > 0 ? Take(actorId, levels.practice, buy) : buy();
}
