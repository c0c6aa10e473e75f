#include "game/hero/power_level_cost.h"

#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"

PowerLevelCost PowerLevelCost::Of(const std::string& actorId) {
    const TableDataManager& tables = TableDataManager::instance();
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actorId);
    const int level = character ? character->powerLevel : 1;
    const int pp = character ? character->pp : 0;
    PowerLevelCost cost;
    const PowerLevelTableData* next = tables.FindPowerLevelTableData(level + 1);
    if (level >= BattleInstanceManager::instance().GetCachedGlobalConstantInt("MaxPowerLevel") || !next) {
        cost.havePp = character ? pp - character->maxPp() : 0;
        return cost;
    }
    const PowerLevelTableData* current = tables.FindPowerLevelTableData(level);
    cost.havePp = pp - (current ? current->requiredAccumulatedPowerPoint : 0);
    if (character && character->needLimitBreak()) {
        const ActorTableData* row = tables.FindActorTableData(actorId);
        cost.step = LimitBreak;
        cost.currencyType = CurrencyData::Diamond;
        cost.price = next->LimitBreakDiamond(row ? row->grade : 0);
        return cost;
    }
    cost.step = Level;
    cost.price = next->requiredGold;
    cost.needPp = next->requiredPowerPoint;
    return cost;
}
