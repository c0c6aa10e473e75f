// Which item falls or lies in a box.

#include <algorithm>
#include <array>
#include <numeric>

#include "data/game_rules.h"
#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/account/equip_data.h"
#include "game/account/open_water.h"
#include "game/account/own_records.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/drops/drop_manager.h"

namespace {

constexpr int kEpic = 3;

std::span<const EquipTableData> AllItems() {
    return TableDataManager::instance().equipTable.dataArray;
}

std::string IdOf(const EquipTableData* const* drawn) {
    return drawn ? (*drawn)->equipId : "";
}

/// Items drop from the chapter after theirs on, or from their stage on. In chaos a chapter counts as the one before.
int LastDropChapter() {
    return StageManager::instance().playChapter - (PlayerData::instance().currentChaosMode() ? 1 : 0);
}

float UsualValueOf(const EquipTableData& item) {
    return (item.min + item.max) / 2;
}

/// What the player can pay for with Pearls today is left to the shop: else he would be given what he has just bought or
/// saves for.
std::set<int> KindsForPearls() {
    return DropManager::findKindsForPearls ? DropManager::findKindsForPearls() : std::set<int>();
}

/// What a hero strikes with: his hands, counted in what tools add, and the best of each kind, with what this walk
/// brings.
struct Arms {
    std::array<float, TimeSpaceData::Amount> tools{};
    float hands = 0;

    explicit Arms(const std::vector<std::string>& found) {
        const TableDataManager& tables = TableDataManager::instance();
        const PlayerData& player = PlayerData::instance();
        for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
            for (const EquipDataPtr& item : TimeSpaceData::instance().GetEquipListByType(slot))
                Hold(slot, item->mainStatusValue);
        for (const std::string& id : found)
            if (const EquipTableData* item = tables.FindEquipTableData(id)) Hold(item->equipType, UsualValueOf(*item));
        const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
        const PowerLevelTableData* level = leader ? tables.FindPowerLevelTableData(leader->powerLevel) : nullptr;
        if (level && !level->equipEfficiency.empty()) hands = level->atk / level->equipEfficiency.front();
    }
    void Hold(int slot, float value) {
        float& best = tools[std::size_t(slot)];
        best = std::max(best, value);
    }
    /// All kinds, the weakest first. What the shop sells for Pearls comes last.
    std::vector<int> Weakest() const {
        std::vector<int> kinds(tools.size());
        std::iota(kinds.begin(), kinds.end(), 0);
        const std::set<int> sold = KindsForPearls();
        std::ranges::stable_sort(kinds, {},
                                 [&](int kind) { return std::pair(sold.contains(kind), tools[std::size_t(kind)]); });
        return kinds;
    }
    /// Times as hard a blow with that one in the place of his own.
    float GainBy(const EquipTableData& item) const {
        const float now = std::accumulate(tools.begin(), tools.end(), hands);
        return 1 + (UsualValueOf(item) - tools[std::size_t(item.equipType)]) / now;
    }
};

/// Of that kind and grade, as it falls just before the newest chapter.
const EquipTableData* NewestOf(int kind, int grade) {
    const EquipTableData* newest = nullptr;
    for (const EquipTableData& item : AllItems())
        if (item.equipType == kind && item.grade == grade && item.stageDropWeight > 0 && !item.IsBeyondRoads() &&
            (!newest ||
             (item.startingDropChapter < PlayerData::instance().highestPlayChapter && item.max > newest->max)))
            newest = &item;
    return newest;
}

constexpr float kFelt = 1.12f;  // a third of a level

/// The least one for his weakest hook that he feels.
const EquipTableData* FindLater(const Arms& arms, int grade) {
    const int kind = arms.Weakest().front();
    const EquipTableData* later = nullptr;
    for (const EquipTableData& item : AllItems())
        if (item.equipType == kind && item.grade == grade && item.stageDropWeight > 0 && !item.IsBeyondRoads() &&
            arms.GainBy(item) >= kFelt && (!later || item.max < later->max))
            later = &item;
    return later;
}

/// What lies in a box is of the grade that was drawn, and better than what he has: of another kind, or else from a
/// later road. Of several this is sure for the first.
std::string BoxIdOf(const EquipTableData* const* drawn) {
    if (!drawn) return "";
    const int grade = (*drawn)->grade;
    const std::vector<std::string>& before = DropManager::instance().lobbyDraws.info.listEquipIdRequest;
    const Arms arms(before);
    std::vector<int> kinds = arms.Weakest();
    kinds.insert(kinds.begin(), (*drawn)->equipType);
    for (const int kind : kinds)
        if (const EquipTableData* newest = NewestOf(kind, grade); newest && arms.GainBy(*newest) >= kFelt)
            return newest->equipId;
    const EquipTableData* chosen = before.empty() ? FindLater(arms, grade) : nullptr;
    if (!chosen) chosen = NewestOf((*drawn)->equipType, grade);
    return (chosen ? chosen : *drawn)->equipId;
}

template <class Wanted>
std::string DrawFromBoxItems(Wanted wanted) {
    WeightedDraw<const EquipTableData*> draw;
    for (const EquipTableData& item : AllItems())
        if (wanted(item)) draw.Add(&item, item.equipGachaWeight);
    return BoxIdOf(draw.Draw());
}

}  // namespace

int DropManager::GetRemainLegendKey() const {
    return CurrencyData::instance().legendKey - kLegendKeysOfItem * droppedLengendItemCount;
}

int DropManager::GetCurrentNotSteakCount() const {
    return (lobbyDraws.droppedLegendItem ? 0 : PlayerData::instance().notStreakCount) +
           lobbyDraws.droppedNotStreakItemCount;
}

std::string DropManager::GetStageDropEquipId(int leastGrade) {
    if (CurrentScene::IsInLobby()) return "";
    const StageManager& stage = StageManager::instance();
    const std::set<int> sold = KindsForPearls();
    const std::tuple key(stage.playChapter, stage.playStage, GetRemainLegendKey(), leastGrade, sold);
    if (std::exchange(_stageDrawKey, key) != key) {
        const RemainTableData* remain = TableDataManager::instance().FindRemainTableData(GetRemainLegendKey());
        const float legendRate = remain ? remain->adjustWeight : 0;
        const auto fill = [&](const std::set<int>& without) {
            _stageDraw.Clear();
            for (const EquipTableData& item : AllItems())
                if (item.grade >= leastGrade && !without.contains(item.equipType) &&
                    std::tie(item.startingDropChapter, item.startingDropStage) <=
                        std::tuple(LastDropChapter(), stage.playStage))
                    _stageDraw.Add(&item, item.stageDropWeight * (EquipData::IsUseLegendKey(item) ? legendRate : 1));
        };
        fill(sold);
        if (_stageDraw.empty()) fill({});  // a tool that the shop has, too, is better than none
    }
    const EquipTableData* const* drawn = _stageDraw.Draw();
    if (!drawn) return "";
    ++droppedStageItemCount;
    if (EquipData::IsUseLegendKey(**drawn)) ++droppedLengendItemCount;
    return IdOf(drawn);
}

bool DropManager::IsFirstPrize() {
    const StageManager& stage = StageManager::instance();
    if (!ContentsManager::HasClearRoad(stage.playChapter)) return stage.playStage > OpenWater::Furthest();
    return stage.playChapter == PlayerData::instance().highestPlayChapter && !PlayerData::instance().currentChaosMode();
}

bool DropManager::IsInChest() {
    const StageManager& stage = StageManager::instance();
    const ChapterTableData* road = TableDataManager::instance().FindChapterTableData(stage.playChapter);
    return road && road->chestDiamond > 0 && stage.playStage == road->maxStage && IsFirstPrize();
}

namespace {

/// In fog he finds the best Epic tool that others find on the road behind it.
std::string BestForHook(int slot) {
    const EquipTableData* best = nullptr;
    const std::tuple here(StageManager::instance().playChapter, StageManager::instance().playStage);
    for (const EquipTableData& item : AllItems())
        if (item.equipType == slot && item.grade == kEpic && item.stageDropWeight > 0 &&
            std::tie(item.startingDropChapter, item.startingDropStage) <= here && (!best || item.max > best->max))
            best = &item;
    return best ? best->equipId : "";
}

}  // namespace

namespace {

/// Nobody is given the same thing at the end of two roads, nor what he has got elsewhere.
class KnownPrizes {
public:
    explicit KnownPrizes(const std::vector<std::string>& found) {
        for (int kind = 0; kind < TimeSpaceData::Amount; ++kind)
            for (const EquipDataPtr& tool : TimeSpaceData::instance().GetEquipListByType(kind))
                Add(tool->cachedEquipTableData());
        for (const std::string& id : found) Add(TableDataManager::instance().FindEquipTableData(id));
    }
    bool Contains(const EquipTableData& tool) const {
        return _names.contains(tool.nameId) || OwnRecords::Get(kWon + tool.nameId) > 0;
    }
    static void Remember(const EquipTableData& tool) { OwnRecords::Set(kWon + tool.nameId, 1); }

private:
    static inline const std::string kWon = "_Won";  // he may have sold it since

    void Add(const EquipTableData* tool) {
        if (tool && tool->grade == kEpic) _names.insert(tool->nameId);
    }

    std::set<std::string> _names;
};

/// An Epic one of that kind whose like others find further on. Whoever is well armed already gets a later one.
const EquipTableData* FindPrizeOf(int kind, const Arms& arms, int chapter, int stage, const KnownPrizes* known) {
    constexpr float kWorthWinning = 1.3f;
    const bool isRoad = ContentsManager::HasClearRoad(chapter);
    std::vector<const EquipTableData*> prizes;
    for (const EquipTableData& item : AllItems())
        if (item.equipType == kind && item.grade == kEpic && item.stageDropWeight > 0 &&
            std::tie(item.startingDropChapter, item.startingDropStage) > std::tie(chapter, stage) &&
            !(isRoad && item.IsBeyondRoads()) && !(known && known->Contains(item)))
            prizes.push_back(&item);
    std::ranges::sort(prizes, {}, &EquipTableData::max);
    const auto prize =
        std::ranges::find_if(prizes, [&](const EquipTableData* item) { return arms.GainBy(*item) >= kWorthWinning; });
    if (prize != prizes.end()) return *prize;
    return known || prizes.empty() ? nullptr : prizes.back();
}

/// For the weakest hook, if that can bear something new.
const EquipTableData* FindPrize(const Arms& arms, int chapter, int stage, const KnownPrizes& known) {
    const std::vector<int> kinds = arms.Weakest();
    if (ContentsManager::HasClearRoad(chapter))
        for (const int kind : kinds)
            if (const EquipTableData* prize = FindPrizeOf(kind, arms, chapter, stage, &known)) return prize;
    return FindPrizeOf(kinds.front(), arms, chapter, stage, nullptr);
}

bool IsStillWelcome(const EquipTableData& prize, const Arms& arms, const KnownPrizes& known) {
    constexpr float kLeast = 1.1f;
    return !known.Contains(prize) && arms.GainBy(prize) > kLeast;
}

/// What else he buys meanwhile changes which one would suit him best, but not what he has been told.
const std::string kPromised = "_Promised";

void Promise(const EquipTableData* prize, int chapter) {
    if (prize) OwnRecords::Set(kPromised + prize->equipId, chapter);
}

const EquipTableData* FindPromised(int chapter) {
    for (const EquipTableData& item : AllItems())
        if (item.grade == kEpic && OwnRecords::Get(kPromised + item.equipId) == chapter) return &item;
    return nullptr;
}

}  // namespace

const EquipTableData* DropManager::PromisePrize(int chapter) {
    constexpr int kFirstEpicRoad = 3;
    const ChapterTableData* road = TableDataManager::instance().FindChapterTableData(chapter);
    if (!road || chapter < kFirstEpicRoad || !ContentsManager::HasClearRoad(chapter)) return nullptr;
    if (CurrentScene::IsInLobby() || _promisedRoad != chapter) {
        const Arms arms({});
        const KnownPrizes known({});
        _promisedRoad = chapter;
        _promised = FindPromised(chapter);
        if (!_promised || !IsStillWelcome(*_promised, arms, known)) {
            Promise(_promised, 0);
            Promise(_promised = FindPrize(arms, chapter, road->maxStage, known), chapter);
        }
    }
    return _promised;
}

std::string DropManager::GetPrizeEquipId() {
    const StageManager& stage = StageManager::instance();
    const Arms arms(_listDropEquipId);
    if (ContentsManager::HasClearRoad(stage.playChapter) && PlayerData::instance().currentChaosMode()) {
        const std::string found = GetStageDropEquipId(kEpic);  // it may be Legendary
        const EquipTableData* item = TableDataManager::instance().FindEquipTableData(found);
        const std::string best = BestForHook(arms.Weakest().front());
        return item && item->grade == kEpic && !best.empty() ? best : found;
    }
    // Unless he has found better on his way there.
    const KnownPrizes known(_listDropEquipId);
    const bool isPromised = _promised && _promisedRoad == stage.playChapter && IsStillWelcome(*_promised, arms, known);
    const EquipTableData* prize = isPromised ? _promised : FindPrize(arms, LastDropChapter(), stage.playStage, known);
    if (!prize) return GetStageDropEquipId(kEpic);
    if (ContentsManager::HasClearRoad(stage.playChapter)) KnownPrizes::Remember(*prize);
    ++droppedStageItemCount;
    return prize->equipId;
}

std::string DropManager::GetFullChaosRevertDropEquipId() const {
    if (!CurrentScene::IsInLobby()) return "";
    EquipDraw draw;
    for (const EquipTableData& item : AllItems())
        if (item.startingDropChapter < LastDropChapter() && !EquipData::IsUseLegendKey(item))
            draw.Add(&item, item.stageDropWeight);
    return IdOf(draw.Draw());
}

std::string DropManager::GetGachaEquipId() {
    if (!CurrentScene::IsInLobby()) return "";
    const float notStreakRate = TableDataManager::instance().FindNotStreakAdjustWeight(GetCurrentNotSteakCount());
    if (std::exchange(_boxDrawNotStreakAdjustWeight, notStreakRate) != notStreakRate) {
        _boxDraw.Clear();
        for (const EquipTableData& item : AllItems()) _boxDraw.Add(&item, GetBoxWeight(item, notStreakRate));
    }
    const EquipTableData* const* drawn = _boxDraw.Draw();
    if (!drawn) return "";
    if (EquipData::IsUseLegendKey(**drawn))
        lobbyDraws.droppedLegendItem = true;
    else
        ++lobbyDraws.droppedNotStreakItemCount;
    return BoxIdOf(drawn);
}

bool DropManager::AreToolsInBoxesBetter() {
    constexpr int kLeastGrade = 1;
    return FindLater(Arms({}), kLeastGrade);
}

float DropManager::GetBoxWeight(const EquipTableData& item, float notStreakRate) {
    // Without any weight there is nothing to share out among the legend items.
    if (item.equipGachaWeight <= 0 || !EquipData::IsUseNotStreakGacha(item)) return item.equipGachaWeight;
    return item.equipGachaWeight * notStreakRate * EquipData::GetLegendAdjustWeightByCount();
}

std::string DropManager::GetGachaEquipIdByGrade(int grade) const {
    if (!CurrentScene::IsInLobby()) return "";
    return DrawFromBoxItems([&](const EquipTableData& item) {
        return grade == -1 ? EquipData::IsUseLegendKey(item) : item.grade == grade && grade >= 1 && grade <= 3;
    });
}

std::string DropManager::GetGachaEquipIdByType(int exceptType) const {
    if (!CurrentScene::IsInLobby() && !BattleManager::IsNodeWar()) return "";
    return DrawFromBoxItems([&](const EquipTableData& item) { return item.equipType != exceptType; });
}
