/*
 * Works out the next step of a hero's growth, and buys levels. Of rules out the steps in order:
 * the last level, then a limit break, then an ordinary level. LevelsForSale starts from that
 * answer, and BuyLevels asks it again before each purchase.
 */
#include "game/hero/power_level_cost.h"

#include <algorithm>

#include "game/account/hero_levels.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"

PowerLevelCost PowerLevelCost::Of(const std::string& actorId) {
    const TableDataManager& tables = TableDataManager::instance();
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actorId);
    const int level = character ? character->powerLevel : 1;
    const int pp = character ? character->pp : 0;
    PowerLevelCost cost;
    const int last = BattleInstanceManager::instance().GetCachedGlobalConstantInt("MaxPowerLevel");
    const PowerLevelTableData* next = tables.FindPowerLevelTableData(level + 1);
    if (level >= last || !next) {
        // The step stays Max and the price 0. With 120 points where maxPp is 100, 20 are beyond
        // it.
        cost.havePp = character ? pp - character->maxPp() : 0;
        return cost;
    }
    const PowerLevelTableData* current = tables.FindPowerLevelTableData(level);
    // Points add up from the first level on: with 130 in all and 100 required for the current
    // level, 30 count towards the next.
    cost.havePp = pp - (current ? current->requiredAccumulatedPowerPoint : 0);
    const ActorTableData* row = tables.FindActorTableData(actorId);
    const int grade = row ? row->grade : 0;
    if (character && character->needLimitBreak()) {
        cost.step = LimitBreak;
        cost.currencyType = CurrencyData::Diamond;
        cost.price = next->LimitBreakDiamond(grade);
        return cost;
    }
    // Looks one level past the one for sale: at level 9 it is the row of 11 that tells whether a
    // break has to come between.
    const PowerLevelTableData* afterNext = level + 2 <= last ? tables.FindPowerLevelTableData(level + 2) : nullptr;
    if (character && afterNext && character->limitBreakLevel < afterNext->requiredLimitBreak)
        cost.breakAfter = afterNext->LimitBreakDiamond(grade);
    cost.step = Level;
    cost.price = GoldForLevel(*next);
    cost.needPp = next->PracticeFor(HighestHeroLevel());
    return cost;
}

LevelsInReach LevelsForSale(const CharacterData& leader) {
    const PowerLevelCost next = PowerLevelCost::Of(leader.actorId);
    if (!next.IsLevelForSale()) return {};
    // IsLevelForSale has found the next level payable, so at least that one is asked for.
    const int last = std::max(LevelsInReach::AtOnce(leader).last, leader.powerLevel + 1);
    return LevelsInReach::UpTo(leader, std::max(last, HighestHeroLevel()));
}

void BuyLevels(const CharacterDataPtr& hero, int upTo, Action then) {
    // The end is found by the hero's own level, so one who is already there costs nothing and goes
    // straight on.
    if (hero->powerLevel >= upTo) return then();
    PlayFabApiManager::instance().RequestCharacterPowerLevelUp(hero, PowerLevelCost::Of(hero->actorId).price,
                                                               [=] { BuyLevels(hero, upTo, then); });
}
