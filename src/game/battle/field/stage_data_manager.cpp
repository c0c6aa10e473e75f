#include "game/battle/field/stage_data_manager.h"

#include <algorithm>
#include <functional>
#include <limits>
#include <ranges>
#include <set>
#include <span>

#include "data/json.h"
#include "data/utc_time.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "game/account/client_save_data.h"
#include "game/account/open_water.h"
#include "game/account/own_records.h"
#include "game/account/player_data.h"
#include "game/account/server_time.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"

namespace {

/// A stage that the player has not cleared yet.
bool IsBeyondProgress(const StageTableData& row, int highestPlayChapter, int highestClearStage) {
    return row.chapter > highestPlayChapter || (row.chapter == highestPlayChapter && row.stage > highestClearStage);
}

const StageTableData* FindStage(int chapter, int stage, bool chaos) {
    return BattleInstanceManager::instance().GetCachedStageTableData(chapter, stage, chaos && stage != 0);
}

const std::string& Pick(const std::vector<std::string>& texts) {
    return texts[std::size_t(Random::global().Below(0, int(texts.size())))];
}

/// The row of the map that a lamp of the road showed last. It outlives the walk.
std::string LastMapRecord(int stage) {
    return "_LastMapOfLamp" + std::to_string(stage);
}

constexpr const char* kBossesMet = "_BossesMet";

std::string MeetingRecord(const std::string& bossName) {
    return "_MetBoss" + bossName;
}

/// How many others the player has met since he met this one. Twelve wait on Open Water: after two such walks it makes
/// no difference, and whoever is new comes first.
int OthersSince(const std::string& mapId) {
    constexpr int kForgotten = 24, kNever = 0;
    const MapTableData* row = TableDataManager::instance().FindMapTableData(mapId);
    const int met = row ? OwnRecords::Get(MeetingRecord(row->bossName), kNever) : kNever;
    return met == kNever ? kForgotten + 1 : std::min(OwnRecords::Get(kBossesMet) - met, kForgotten);
}

std::set<std::string> RoomsOfLastWalk(int chapter) {
    const std::span<const MapTableData> rows = TableDataManager::instance().mapTable.dataArray;
    std::set<std::string> rooms;
    for (int stage = 1; stage <= StageManager::GetMaxStage(chapter, false); ++stage) {
        const std::size_t index = std::size_t(OwnRecords::Get(LastMapRecord(stage), -1));
        if (index < rows.size()) rooms.insert(rows[index].ground);
    }
    return rooms;
}

/// Where that boss waits in the place of that map set. Empty: nowhere.
std::string FindArena(const std::string& mapSetId, const std::string& bossName) {
    const TableDataManager& tables = TableDataManager::instance();
    const MapSetTableData* set = bossName.empty() ? nullptr : tables.FindMapSetTableData(mapSetId);
    if (!set) return "";
    const auto arena = std::ranges::find_if(
        set->bossMap, [&](const std::string& map) { return tables.FindMapTableData(map)->bossName == bossName; });
    return arena == set->bossMap.end() ? "" : *arena;
}

/// Who has beaten the player on Open Water waits at the same lamp, and nowhere before it: 1 where that place is his, -1
/// where it is that of a later one.
int SuitsWhoWaits(const std::string& mapSetId, int lamp) {
    const auto isHisAt = [&](int waits) { return !FindArena(mapSetId, OpenWater::WhoWaitsAt(waits)).empty(); };
    if (isHisAt(lamp)) return 1;
    for (int later = lamp + 1; later <= OpenWater::LastLamp(); ++later)
        if (isHisAt(later)) return -1;
    return 0;
}

/// The story ends with the sea itself. Only who has won is met by others at the last lamp, too.
std::string FindKnownArena(const StageTableData& lamp, const std::string& mapSetId) {
    if (lamp.stageType != BossFight || !StageManager::IsOpenWater(lamp.chapter)) return "";
    if (std::string arena = FindArena(mapSetId, OpenWater::WhoWaitsAt(lamp.stage)); !arena.empty()) return arena;
    const bool isLast = lamp.stage == StageManager::GetMaxStage(lamp.chapter, true);
    const MapSetTableData* set = isLast ? TableDataManager::instance().FindMapSetTableData(mapSetId) : nullptr;
    return set && OpenWater::Wins() == 0 ? set->bossMap.front() : "";
}

constexpr const char* kWalks = "_WalksSetOutOn";
constexpr const char* kDayOfWalk = "_DayOfLastWalk";

int Today() {
    return int(ServerTime::UtcNow() / kDay);
}

std::string RoomRecord(const MapTableData& map) {
    return "_WalkIn" + map.ground;
}

std::string FoesRecord(const MapTableData& map) {
    return "_WalkAgainst" + map.group;
}

int WalksSinceRecord(const std::string& record) {
    constexpr int kNever = 1000;
    const int walk = OwnRecords::Get(record);
    return walk == 0 ? kNever : OwnRecords::Get(kWalks) - walk;
}

/// How many walks ago the player was last in that room, on a road or in the fog.
int WalksSince(const std::string& mapId) {
    const MapTableData* row = TableDataManager::instance().FindMapTableData(mapId);
    return row ? WalksSinceRecord(RoomRecord(*row)) : 0;
}

/// Where he has not been lately comes first, and there whom he has not met for longest.
std::pair<int, int> HowFresh(const std::string& mapId) {
    constexpr int kForgotten = 5;  // walks
    const MapTableData* row = TableDataManager::instance().FindMapTableData(mapId);
    return {std::min(WalksSince(mapId), kForgotten), row ? WalksSinceRecord(FoesRecord(*row)) : 0};
}

/// When he was last anywhere in the place of that map set.
int WalksSinceAnyOf(const std::string& mapSetId) {
    const MapSetTableData* set = TableDataManager::instance().FindMapSetTableData(mapSetId);
    int least = std::numeric_limits<int>::max();
    for (const auto* maps : {&set->normalMonsterMapEarly, &set->normalMonsterMapLate})
        for (const std::string& map : *maps) least = std::min(least, WalksSince(map));
    return least;
}

/// What the stages of one kind share: every map that one of them has shown.
std::vector<std::string> SharedMaps(int chapter, int grouping, int highestPlayChapter, int highestClearStage) {
    std::vector<std::string> maps;
    const auto add = [&](const std::string& map) {
        if (!map.empty() && std::find(maps.begin(), maps.end(), map) == maps.end()) maps.push_back(map);
    };
    for (int stage = 0; stage <= StageManager::GetMaxStage(chapter, false); ++stage) {
        const StageTableData* row = FindStage(chapter, stage, false);
        if (!row || row->grouping != grouping) continue;
        if (IsBeyondProgress(*row, highestPlayChapter, highestClearStage)) break;
        add(row->firstFixedMap);
        for (const std::string& map : row->addRandomMap) add(map);
    }
    return maps;
}

}  // namespace

StageDataManager::Deck::Deck(std::vector<std::string> candidates) : maps(std::move(candidates)) {
    Random::global().Shuffle(std::span(maps));
}

std::string StageDataManager::Deck::Deal(Way& way) {
    if (maps.empty()) return "";
    const auto next = maps.begin() + std::ptrdiff_t(index);
    const auto best = std::ranges::min_element(next, maps.end(), {}, [&](auto& map) { return way.FlawsOf(map); });
    way.hasRepeated |= maps.size() > 1 && way.HasRoomOf(*best);
    std::rotate(next, best, best + 1);
    index = (index + 1) % maps.size();
    return *next;
}

bool StageDataManager::Way::HasRoomOf(const std::string& mapId) const {
    const MapTableData* map = TableDataManager::instance().FindMapTableData(mapId);
    return map && rooms.contains(map->ground);
}

/// Nothing comes twice, nor what the last try has shown, and two fights in a row on the same ground look like one.
/// Bosses wait in an order of their own.
int StageDataManager::Way::FlawsOf(const std::string& mapId) const {
    const MapTableData* map = TableDataManager::instance().FindMapTableData(mapId);
    if (!map || !map->bossName.empty()) return int(map && bosses.contains(map->bossName));
    return 8 * int(HasRoomOf(mapId)) + 4 * int(seenLately.contains(map->ground)) +
           2 * int(groups.contains(map->group)) + int(map->plane == lastPlane);
}

/// How long ago the player has met the freshest boss of that map set who does not wait on this way already.
int StageDataManager::Way::FreshestBossOf(const std::string& mapSetId) const {
    const MapSetTableData* set = TableDataManager::instance().FindMapSetTableData(mapSetId);
    int most = -1;
    for (const std::string& map : set ? set->bossMap : std::vector<std::string>())
        if (FlawsOf(map) == 0) most = std::max(most, OthersSince(map));
    return most;
}

void StageDataManager::Way::Add(const std::string& mapId) {
    const MapTableData* map = TableDataManager::instance().FindMapTableData(mapId);
    if (!map) return;
    rooms.insert(map->ground);
    if (!map->group.empty()) groups.insert(map->group);
    if (!map->bossName.empty()) bosses.insert(map->bossName);
    lastPlane = map->plane;
}

void StageDataManager::DestroyInstance() {
    if (Exists()) Destroy(&instance().object());
}

bool StageDataManager::CalcNextStageInfo(int chapter, int nextStage, int highestPlayChapter, int highestClearStage) {
    nextStageTableData = FindStage(chapter, nextStage, PlayerData::instance().currentChaosMode());
    if (!nextStageTableData) return false;
    reservedNextMap = CalcNextMap(chapter, nextStage, highestPlayChapter, highestClearStage);
    Remember(StageManager::RoomOf(chapter, nextStage - 1));  // somebody walks there now
    return true;
}

std::string StageDataManager::CalcNextMap(int chapter, int nextStage, int highestPlayChapter, int highestClearStage) {
    if (_dicCachedMap.empty()) Plan(chapter, nextStage, highestPlayChapter, highestClearStage);
    return GetCachedMap(nextStage);
}

void StageDataManager::Plan(int chapter, int firstStage, int highestPlayChapter, int highestClearStage) {
    const bool chaos = PlayerData::instance().currentChaosMode();
    if (chaos) highestPlayChapter = highestClearStage = -1;  // its lobby is none of the maps that the player has seen
    const std::set<std::string> seenLately = chaos ? std::set<std::string>() : RoomsOfLastWalk(chapter);
    constexpr int kTries = 20;  // each lamp draws for itself, and the last ones may find no room that is new
    for (int tries = 0; tries < kTries; ++tries) {
        _way = {};
        if (tries <= kTries / 2) _way.seenLately = seenLately;
        _dicStageInfoByGrouping.clear();
        for (int stage = firstStage; stage <= StageManager::GetMaxStage(chapter, chaos); ++stage) {
            const StageTableData* row = FindStage(chapter, stage, chaos);
            std::string& map = _dicCachedMap[stage];
            if (row && chaos && stage > 0)
                map = CalcChaosNextMap(*row, stage);
            else if (row)
                map = CalcNormalNextMap(*row, chapter, highestPlayChapter, highestClearStage);
            if (StageManager::RoomOf(chapter, stage) == stage) _way.Add(map);  // others are only passed
        }
        if (chaos || !_way.hasRepeated) break;
    }
}

std::string StageDataManager::CalcNormalNextMap(const StageTableData& row, int chapter, int highestPlayChapter,
                                                int highestClearStage) {
    if (!row.overridingMap.empty()) return row.overridingMap;
    if (IsBeyondProgress(row, highestPlayChapter, highestClearStage))
        return row.firstFixedMap.empty() ? Deck(row.addRandomMap).Deal(_way) : row.firstFixedMap;
    auto deck = _dicStageInfoByGrouping.find(row.grouping);
    if (deck == _dicStageInfoByGrouping.end())
        deck =
            _dicStageInfoByGrouping
                .emplace(row.grouping, Deck(SharedMaps(chapter, row.grouping, highestPlayChapter, highestClearStage)))
                .first;
    return deck->second.Deal(_way);
}

std::string StageDataManager::CalcChaosNextMap(const StageTableData& row, int nextStage) {
    if (!row.mapSetId.empty()) DrawMapSet(row, nextStage);
    if (std::string arena = FindKnownArena(row, _dicStageMapSet[nextStage]); !arena.empty()) return arena;
    const auto decks = _dicMapListByMapSet.find(_dicStageMapSet[nextStage]);
    if (decks == _dicMapListByMapSet.end() || row.stageType < 0 || row.stageType >= int(decks->second.size()))
        return "";
    return decks->second[std::size_t(row.stageType)].Deal(_way);
}

bool StageDataManager::HasWalkedToday() {
    return OwnRecords::Get(kDayOfWalk) == Today();
}

void StageDataManager::Remember(int stage) {
    const std::span<const MapTableData> maps = TableDataManager::instance().mapTable.dataArray;
    const auto map = std::ranges::find(maps, GetCachedMap(stage), &MapTableData::mapId);
    if (map == maps.end() || stage <= 0) return;
    if (stage == 1) {
        OwnRecords::Set(kWalks, OwnRecords::Get(kWalks) + 1);
        OwnRecords::Set(kDayOfWalk, Today());
    }
    OwnRecords::Set(RoomRecord(*map), OwnRecords::Get(kWalks));
    if (!map->group.empty()) OwnRecords::Set(FoesRecord(*map), OwnRecords::Get(kWalks));
    if (!PlayerData::instance().currentChaosMode()) OwnRecords::Set(LastMapRecord(stage), int(map - maps.begin()));
}

const MapTableData* StageDataManager::FindLastBoss() const {
    return _dicCachedMap.empty() ? nullptr
                                 : TableDataManager::instance().FindMapTableData(_dicCachedMap.rbegin()->second);
}

void StageDataManager::MeetBoss(const std::string& bossName) {
    const int met = OwnRecords::Get(kBossesMet);
    if (met > 0 && OwnRecords::Get(MeetingRecord(bossName)) == met) return;  // tried again from the well
    OwnRecords::Set(kBossesMet, met + 1);
    OwnRecords::Set(MeetingRecord(bossName), met + 1);
}

/// As long as there are others, no set comes twice in a walk: each has a place of its own. Where a boss waits, and
/// isn't only passed, it is the one who has beaten the player there, else whom he has not met for longest, and the
/// place that he has not walked through for longest.
void StageDataManager::DrawMapSet(const StageTableData& row, int nextStage) {
    std::vector<std::string> candidates = row.mapSetId;
    const auto keepBest = [&candidates](auto&& valueOf) {
        const int best = std::ranges::max(candidates | std::views::transform(valueOf));
        std::erase_if(candidates, [&](const std::string& set) { return valueOf(set) < best; });
    };
    keepBest([this](const std::string& set) {
        return int(std::ranges::none_of(_dicStageMapSet, [&](const auto& stage) { return stage.second == set; }));
    });
    const int end = nextStage + row.stageCount;
    if (StageManager::IsOpenWater(row.chapter))
        keepBest([end](const std::string& set) { return SuitsWhoWaits(set, end - 1); });
    const StageTableData* last = FindStage(row.chapter, end - 1, true);
    if (last && last->stageType == BossFight && StageManager::RoomOf(row.chapter, last->stage) == last->stage)
        keepBest([this](const std::string& set) { return _way.FreshestBossOf(set); });
    keepBest(&WalksSinceAnyOf);
    const std::string mapSetId = Pick(candidates);
    const MapSetTableData* set = TableDataManager::instance().FindMapSetTableData(mapSetId);
    if (!set) return;
    for (int stage = nextStage; stage < end; ++stage) _dicStageMapSet[stage] = mapSetId;
    if (_dicMapListByMapSet.contains(mapSetId)) return;
    // Who can't wait everywhere comes first where he can: elsewhere there would soon be nobody new.
    const auto countPlaces = [&row](const std::string& map) {
        const std::string& boss = TableDataManager::instance().FindMapTableData(map)->bossName;
        return std::ranges::count_if(row.mapSetId, [&](const auto& other) { return !FindArena(other, boss).empty(); });
    };
    MapSetDecks& decks = _dicMapListByMapSet[mapSetId];
    for (const std::vector<std::string>* maps : {&set->normalMonsterMapEarly, &set->angelMap,
                                                 &set->normalMonsterMapLate, &set->rightBeforeBossMap, &set->bossMap}) {
        std::vector<std::string>& deck = decks.emplace_back(*maps).maps;
        if (maps == &set->bossMap) std::ranges::stable_sort(deck, {}, countPlaces);
        if (maps == &set->bossMap)
            std::ranges::stable_sort(deck, std::greater<>(), &OthersSince);
        else
            std::ranges::stable_sort(deck, std::greater<>(), &HowFresh);
    }
}

std::string StageDataManager::GetCachedMap(int stage) const {
    const auto found = _dicCachedMap.find(stage);
    return found == _dicCachedMap.end() ? "" : found->second;
}

std::string StageDataManager::GetCachedMapData() const {
    Json::Members members;
    for (const auto& [stage, map] : _dicCachedMap) members.emplace_back(std::to_string(stage), map);
    return Json(members).Dump();
}

void StageDataManager::SetCachedMapData(const std::string& jsonCachedMapData) {
    _dicCachedMap.clear();
    const Json saved = Json::ParseOrNull(jsonCachedMapData);
    for (const auto& [stage, map] : saved.members()) _dicCachedMap[std::atoi(stage.c_str())] = map.ToText();
}

bool StageDataManager::KnowsMaps(const std::string& jsonCachedMapData, int lastStage) {
    const Json saved = Json::ParseOrNull(jsonCachedMapData);
    return saved.Has(std::to_string(lastStage)) &&
           std::all_of(saved.members().begin(), saved.members().end(), [lastStage](const auto& stage) {
               return std::atoi(stage.first.c_str()) <= lastStage &&
                      TableDataManager::instance().FindMapTableData(stage.second.ToText());
           });
}

std::string ClientSaveData::MapDataOfRun() {
    return StageDataManager::instance().GetCachedMapData();
}
