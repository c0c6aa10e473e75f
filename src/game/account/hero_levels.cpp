/*
 * Works out what the next power levels of a hero ask in gold and practice, and how far he can go.
 * Much of it depends on the highest level in the company, which sets prices and decides which
 * levels are taught. UpTo climbs level by level, and the other LevelsInReach functions only choose
 * its target and its gold. Nothing here spends or changes a hero.
 */
#include "game/account/hero_levels.h"

#include <algorithm>
#include <limits>

#include "game/account/contents_manager.h"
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

int GoldForLevel(const PowerLevelTableData& level) {
    return level.GoldFor(HighestHeroLevel());
}

bool LacksPractice(const CharacterData& hero) {
    const PowerLevelTableData* next = TableDataManager::instance().FindPowerLevelTableData(hero.powerLevel + 1);
    // False at the end of the table, and for a level that is taught, which asks no practice of his
    // own.
    return next && !next->IsTaught(HighestHeroLevel()) && hero.pp < next->requiredAccumulatedPowerPoint;
}

bool IsPracticeMissing() {
    const PlayerData& player = PlayerData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    return leader && LacksPractice(*leader);
}

int PracticeNeeded(const CharacterData& hero, int levels) {
    const TableDataManager& tables = TableDataManager::instance();
    const int last = tables.GetGlobalConstantInt("MaxPowerLevel");
    // Stops at the last level: from 28, five more with a maximum of 30 ask for row 30.
    const PowerLevelTableData* row = tables.FindPowerLevelTableData(std::min(hero.powerLevel + levels, last));
    return row ? std::max(0, row->requiredAccumulatedPowerPoint - hero.pp) : 0;
}

int PracticeOnScales(const CharacterData& hero) {
    const PlayerData& player = PlayerData::instance();
    if (!ContentsManager::IsOpen(ContentsManager::Balance)) return 0;
    const auto practice = [](const CharacterDataPtr& one) { return one->pp; };
    // The list must not be empty. With 50 on the scales, 120 as the most and 90 of his own, he can
    // take 30.
    const int most = practice(*std::ranges::max_element(player.listCharacterData, {}, practice));
    return std::min(player.balancePp, most - hero.pp);
}

int GetReachablePowerLevel(int pp) {
    const TableDataManager& tables = TableDataManager::instance();
    const int last = tables.GetGlobalConstantInt("MaxPowerLevel");
    int level = 1;
    for (const PowerLevelTableData& row : tables.powerLevelTable.dataArray)
        if (row.powerLevel <= last && row.requiredAccumulatedPowerPoint <= pp) level = std::max(level, row.powerLevel);
    return level;
}

int Purse() {
    return CurrencyData::instance().gold;
}

LevelsInReach LevelsInReach::UpTo(const CharacterData& hero, int level, int gold) {
    const TableDataManager& tables = TableDataManager::instance();
    const int highest = HighestHeroLevel();
    LevelsInReach reach{hero.powerLevel};
    // A local copy that teaching may raise. The raised value carries over to the levels after it.
    for (int practice = hero.pp; reach.last < level; ++reach.last) {
        const PowerLevelTableData* next = tables.FindPowerLevelTableData(reach.last + 1);
        if (!next || next->requiredLimitBreak > hero.limitBreakLevel) break;
        if (next->IsTaught(highest))
            practice =
                std::max(practice, tables.FindPractisedLevel(next->powerLevel, 0)->requiredAccumulatedPowerPoint);
        const int price = next->GoldFor(highest);
        // Leaves before anything is added, so `last` and `price` fit together: prices of 100, 150
        // and 200 with 300 gold end two levels up at 250.
        if (practice < next->requiredAccumulatedPowerPoint || reach.price + price > gold) break;
        reach.price += price;
    }
    return reach;
}

LevelsInReach LevelsInReach::ToTheBest(const CharacterData& hero) {
    // Half the maximum, so that adding one more price to the sum does not overflow.
    return UpTo(hero, HighestHeroLevel(), std::numeric_limits<int>::max() / 2);
}

LevelsInReach LevelsInReach::NextTowardsTheBest(const CharacterData& hero) {
    const LevelsInReach paid = UpTo(hero, HighestHeroLevel());
    // If not even one level can be paid, the price returned is that of the whole way and may
    // exceed the gold at hand.
    return paid.last > hero.powerLevel ? paid : ToTheBest(hero);
}

LevelsInReach LevelsInReach::Of(const CharacterData& hero, int gold) {
    return UpTo(hero, TableDataManager::instance().GetGlobalConstantInt("MaxPowerLevel"), gold);
}

LevelsInReach LevelsInReach::BeforeWalk(const CharacterData& hero, int gold) {
    const PlayerData& player = PlayerData::instance();
    int highest = Of(hero, gold).last;
    // A hero who has already outgrown the chapter is not held back. Otherwise the loop ends at his
    // own level at the latest: with 14 in reach and 13 too high, he stops at 12.
    const bool isWelcome = !player.HasOutgrown(player.selectedChapter, hero.powerLevel);
    while (isWelcome && player.HasOutgrown(player.selectedChapter, highest)) --highest;
    // Climbed again, because the price has to match the lowered level.
    return UpTo(hero, highest, gold);
}

LevelsInReach LevelsInReach::AtOnce(const CharacterData& hero, int gold) {
    return hero.actorId == PlayerData::instance().mainCharacterId ? BeforeWalk(hero, gold)
                                                                  : UpTo(hero, HighestHeroLevel(), gold);
}

std::string TellPractice(const std::string& actorId, int amount, bool isBooked) {
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(actorId);
    // A booked amount is already in his pp and must not count twice.
    const int level = hero ? GetReachablePowerLevel(hero->pp + (isBooked ? 0 : amount)) : 0;
    constexpr int kSoon = 5;
    const int best = HighestHeroLevel();  // who teaches him that far
    // With a best of 20, levels 21 to 25 are named. For 20, 26 or an unknown hero the plain amount
    // is told.
    const bool matters = hero && level > best && level <= best + kSoon;
    return matters ? GetString("ShopUI_PracticeTo", level) : GetString("ShopUI_PowerPointCount", amount);
}
