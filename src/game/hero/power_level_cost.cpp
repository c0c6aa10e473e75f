#include "game/hero/power_level_cost.h"

#include "game/account/hero_levels.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"

namespace {

LevelsInReach Climb(const CharacterData& hero, int highest) {
    LevelsInReach reach{hero.powerLevel};
    for (; reach.last < highest; ++reach.last) {
        const PowerLevelTableData* next = TableDataManager::instance().FindPowerLevelTableData(reach.last + 1);
        if (!next || next->requiredAccumulatedPowerPoint > hero.pp || next->requiredLimitBreak > hero.limitBreakLevel ||
            reach.price + next->requiredGold > CurrencyData::instance().gold)
            break;
        reach.price += next->requiredGold;
    }
    return reach;
}

}  // namespace

LevelsInReach LevelsInReach::Of(const CharacterData& hero) {
    return Climb(hero, TableDataManager::instance().GetGlobalConstantInt("MaxPowerLevel"));
}

LevelsInReach LevelsInReach::AtOnce(const CharacterData& hero) {
    const PlayerData& player = PlayerData::instance();
    int highest = HighestHeroLevel();
    if (hero.actorId == player.mainCharacterId) {
        highest = Of(hero).last;
        const bool isWelcome = !player.HasOutgrown(player.selectedChapter, hero.powerLevel);
        while (isWelcome && player.HasOutgrown(player.selectedChapter, highest)) --highest;
    }
    return Climb(hero, highest);
}

PowerLevelCost PowerLevelCost::Of(const std::string& actorId) {
    const TableDataManager& tables = TableDataManager::instance();
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actorId);
    const int level = character ? character->powerLevel : 1;
    const int pp = character ? character->pp : 0;
    PowerLevelCost cost;
    const int last = BattleInstanceManager::instance().GetCachedGlobalConstantInt("MaxPowerLevel");
    const PowerLevelTableData* next = tables.FindPowerLevelTableData(level + 1);
    if (level >= last || !next) {
        cost.havePp = character ? pp - character->maxPp() : 0;
        return cost;
    }
    const PowerLevelTableData* current = tables.FindPowerLevelTableData(level);
    cost.havePp = pp - (current ? current->requiredAccumulatedPowerPoint : 0);
    const ActorTableData* row = tables.FindActorTableData(actorId);
    const int grade = row ? row->grade : 0;
    if (character && character->needLimitBreak()) {
        cost.step = LimitBreak;
        cost.currencyType = CurrencyData::Diamond;
        cost.price = next->LimitBreakDiamond(grade);
        return cost;
    }
    const PowerLevelTableData* afterNext = level + 2 <= last ? tables.FindPowerLevelTableData(level + 2) : nullptr;
    if (character && afterNext && character->limitBreakLevel < afterNext->requiredLimitBreak)
        cost.breakAfter = afterNext->LimitBreakDiamond(grade);
    cost.step = Level;
    cost.price = next->requiredGold;
    cost.needPp = next->requiredPowerPoint;
    return cost;
}
