/*
 * Picks the boss by whom a hero's growth is measured, and keeps him from one call to the next
 * through a number in OwnRecords. Find lists the bosses anew from the tables, looks up the one
 * recorded for this hero, and stays with him while growth still shows on him. Otherwise Choose
 * takes another, whose number is then recorded. Growth does the weighing for both: it compares the
 * hits that the hero needs before and after.
 */
#include "game/battle/rival.h"

#include <algorithm>
#include <vector>

#include "game/account/contents_manager.h"
#include "game/account/open_water.h"
#include "game/account/own_records.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"

namespace {

// Refers to rows of the tables instead of copying them, so a list of these must not outlive the
// table data.
struct Boss {
    const StageTableData& lamp;
    const MonsterTableData& row;
    bool isBeaten;

    // Chapter 5, stage 4 gives 504. Road and Open Water would share numbers, but ListBosses takes
    // only one of the two for a chapter.
    int record() const { return lamp.chapter * 100 + lamp.stage; }
};

// With highest chapter 5 and cleared stage 3, all of chapter 4 and 5-3 count, 5-4 doesn't.
bool IsBeaten(const StageTableData& lamp) {
    const PlayerData& player = PlayerData::instance();
    if (lamp.chaos) return lamp.stage <= OpenWater::Furthest();
    return lamp.chapter < player.highestPlayChapter ||
           (lamp.chapter == player.highestPlayChapter && lamp.stage <= player.highestClearStage);
}

/// On Open Water others may wait there too.
std::string FindMap(const StageTableData& lamp) {
    constexpr int kBossStage = 4;
    if (!lamp.chaos) return lamp.overridingMap.empty() ? lamp.firstFixedMap : lamp.overridingMap;
    const TableDataManager& tables = TableDataManager::instance();
    // A lamp without a map set of its own uses that of the nearest earlier lamp which has one: if
    // 7 and 6 have none, 5 is asked. It ends with null when the lamps run out.
    const StageTableData* first = &lamp;
    while (first && first->mapSetId.empty()) first = tables.FindStageTableData(lamp.chapter, first->stage - 1, true);
    const MapSetTableData* set =
        first && lamp.stageType == kBossStage ? tables.FindMapSetTableData(first->mapSetId.front()) : nullptr;
    return set ? set->bossMap.front() : "";
}

/// In the order of the road, without those in the fog.
std::vector<Boss> ListBosses() {
    const TableDataManager& tables = TableDataManager::instance();
    std::vector<Boss> all;
    for (const StageTableData& lamp : tables.stageTable.dataArray) {
        if (lamp.chaos == ContentsManager::HasClearRoad(lamp.chapter)) continue;
        const MapTableData* map = tables.FindMapTableData(FindMap(lamp));
        if (const MonsterTableData* boss = map ? tables.FindMonsterTableData(map->bossName) : nullptr)
            all.push_back({lamp, *boss, IsBeaten(lamp)});
    }
    return all;
}

/// What growth does to the bosses.
struct Growth {
    const FoeAhead::Hero &before, &after;

    FoeAhead::Hits On(const Boss& boss) const {
        return {before.HitsToFell(boss.row, boss.lamp), after.HitsToFell(boss.row, boss.lamp)};
    }
    /// How long he will do as a measure: none on whom nothing can be seen.
    int HitsLeft(const Boss& boss) const {
        const FoeAhead::Hits hits = On(boss);
        // 12 hits that become 11 give 12; 12 that stay 12 give 0, however long he would last.
        return hits.after < hits.before ? hits.before : 0;
    }
    bool CanBeSeenOn(const Boss& boss) const {
        constexpr int kFew = 3;  // the next level might change nothing
        return HitsLeft(boss) > kFew;
    }
};

/// One who lasts for many levels, else the hardest: of those whom the player has beaten, as long as they will do.
const Boss& Choose(const std::vector<Boss>& bosses, const Growth& growth) {
    constexpr int kMany = 30;
    const auto hitsOfBeaten = [&](const Boss& one) { return one.isBeaten ? growth.HitsLeft(one) : 0; };
    const auto lasting = std::ranges::find_if(bosses, [&](const Boss& one) { return hitsOfBeaten(one) >= kMany; });
    if (lasting != bosses.end()) return *lasting;
    const Boss& hardest = *std::ranges::max_element(bosses, {}, hitsOfBeaten);
    if (growth.CanBeSeenOn(hardest)) return hardest;
    const auto ahead = std::ranges::find_if(bosses, [&](const Boss& one) { return growth.CanBeSeenOn(one); });
    return ahead != bosses.end() ? *ahead : bosses.back();
}

}  // namespace

std::string Rival::NameOf(const std::string& bossId) {
    return GetString("MonsterName_" + bossId);
}

std::string Rival::TellMeasure() const {
    return lamp > 0 ? GetString("HeroUI_HitsAtLamp", lamp) : GetString("HeroUI_HitsToFell", NameOf(bossId));
}

Rival Rival::Find(const FoeAhead::Hero& before, const FoeAhead::Hero& after) {
    const std::vector<Boss> bosses = ListBosses();
    const Growth growth{before, after};
    const std::string record = "_Rival" + before.actorId;
    const auto last = std::ranges::find(bosses, OwnRecords::Get(record, -1), &Boss::record);
    const bool isKnown = last != bosses.end();
    // The known one stays even if another would last longer: with 5 hits left he is kept beside
    // one of 40.
    const Boss& boss = isKnown && growth.CanBeSeenOn(*last) ? *last : Choose(bosses, growth);
    OwnRecords::Set(record, boss.record());
    return {boss.row.monsterId, growth.On(boss), boss.lamp.chaos ? boss.lamp.stage : 0,
            isKnown && last->record() != boss.record() ? last->row.monsterId : ""};
}
