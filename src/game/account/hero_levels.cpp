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

int GoldForLevel(const PowerLevelTableData& level, const std::string& actorId) {
    return level.GoldFor(actorId == PlayerData::instance().mainCharacterId, HighestHeroLevel());
}

bool IsPracticeMissing() {
    const PlayerData& player = PlayerData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    const PowerLevelTableData* next =
        leader ? TableDataManager::instance().FindPowerLevelTableData(leader->powerLevel + 1) : nullptr;
    return next && leader->pp < next->requiredAccumulatedPowerPoint;
}

int GetReachablePowerLevel(int pp) {
    const TableDataManager& tables = TableDataManager::instance();
    const int last = tables.GetGlobalConstantInt("MaxPowerLevel");
    int level = 1;
    for (const PowerLevelTableData& row : tables.powerLevelTable.dataArray)
        if (row.powerLevel <= last && row.requiredAccumulatedPowerPoint <= pp) level = std::max(level, row.powerLevel);
    return level;
}

LevelsInReach LevelsInReach::UpTo(const CharacterData& hero, int level) {
    return UpTo(hero, level, CurrencyData::instance().gold);
}

LevelsInReach LevelsInReach::UpTo(const CharacterData& hero, int level, int gold) {
    LevelsInReach reach{hero.powerLevel};
    for (; reach.last < level; ++reach.last) {
        const PowerLevelTableData* next = TableDataManager::instance().FindPowerLevelTableData(reach.last + 1);
        if (!next || next->requiredAccumulatedPowerPoint > hero.pp || next->requiredLimitBreak > hero.limitBreakLevel)
            break;
        const int price = GoldForLevel(*next, hero.actorId);
        if (reach.price + price > gold) break;
        reach.price += price;
    }
    return reach;
}

LevelsInReach LevelsInReach::Of(const CharacterData& hero) {
    return Of(hero, CurrencyData::instance().gold);
}

LevelsInReach LevelsInReach::Of(const CharacterData& hero, int gold) {
    return UpTo(hero, TableDataManager::instance().GetGlobalConstantInt("MaxPowerLevel"), gold);
}

LevelsInReach LevelsInReach::AtOnce(const CharacterData& hero) {
    return AtOnce(hero, CurrencyData::instance().gold);
}

LevelsInReach LevelsInReach::AtOnce(const CharacterData& hero, int gold) {
    const PlayerData& player = PlayerData::instance();
    int highest = HighestHeroLevel();
    if (hero.actorId == player.mainCharacterId) {
        highest = Of(hero, gold).last;
        const bool isWelcome = !player.HasOutgrown(player.selectedChapter, hero.powerLevel);
        while (isWelcome && player.HasOutgrown(player.selectedChapter, highest)) --highest;
    }
    return UpTo(hero, highest, gold);
}

std::string TellPractice(const std::string& actorId, int amount, bool isBooked) {
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(actorId);
    const int level = hero ? GetReachablePowerLevel(hero->pp + (isBooked ? 0 : amount)) : 0;
    constexpr int kSoon = 5;
    const int best = HighestHeroLevel();  // a master teaches him
    const int wanted = hero ? std::max(hero->powerLevel, best < PowerLevelTableData::kMaster ? 0 : best) : 0;
    const bool matters = hero && level > hero->powerLevel && level <= wanted + kSoon;
    return matters ? GetString("ShopUI_PracticeTo", level) : GetString("ShopUI_PowerPointCount", amount);
}
