#include "game/account/hero_levels.h"

#include <algorithm>

#include "game/account/currency_data.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"

int HighestHeroLevel() {
    int highest = 1;
    for (const CharacterDataPtr& hero : PlayerData::instance().listCharacterData)
        highest = std::max(highest, hero->powerLevel);
    return highest;
}

int GetReachablePowerLevel(int pp) {
    const TableDataManager& tables = TableDataManager::instance();
    const int last = tables.GetGlobalConstantInt("MaxPowerLevel");
    int level = 1;
    for (const PowerLevelTableData& row : tables.powerLevelTable.dataArray)
        if (row.powerLevel <= last && row.requiredAccumulatedPowerPoint <= pp) level = std::max(level, row.powerLevel);
    return level;
}

bool CanGrowTo(int level, const CharacterData& hero) {
    int price = 0;
    for (const PowerLevelTableData& row : TableDataManager::instance().powerLevelTable.dataArray)
        if (row.powerLevel > hero.powerLevel && row.powerLevel <= level) price += row.requiredGold;
    return price <= CurrencyData::instance().gold && level <= GetReachablePowerLevel(hero.pp);
}

std::string TellPractice(const std::string& actorId, int amount, bool isBooked) {
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(actorId);
    const int level = hero ? GetReachablePowerLevel(hero->pp + (isBooked ? 0 : amount)) : 0;
    constexpr int kSoon = 5;
    const bool matters = hero && level > hero->powerLevel && level <= hero->powerLevel + kSoon;
    return matters ? GetString("ShopUI_PracticeTo", level) : GetString("ShopUI_PowerPointCount", amount);
}
