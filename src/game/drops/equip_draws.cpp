// Which item falls or lies in a box.

#include "data/game_rules.h"
#include "game/account/currency_data.h"
#include "game/account/equip_data.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/drops/drop_manager.h"

namespace {

std::span<const EquipTableData> AllItems() {
    return TableDataManager::instance().equipTable.dataArray;
}

std::string IdOf(const EquipTableData* const* drawn) {
    return drawn ? (*drawn)->equipId : "";
}

/// What lies in boxes keeps up with the roads: the same kind and grade, as it falls just before the newest chapter.
std::string BoxIdOf(const EquipTableData* const* drawn) {
    if (!drawn) return "";
    const EquipTableData* newest = *drawn;
    for (const EquipTableData& item : AllItems())
        if (item.equipType == newest->equipType && item.grade == newest->grade && item.stageDropWeight > 0 &&
            item.startingDropChapter < PlayerData::instance().highestPlayChapter && !item.IsBeyondRoads() &&
            item.max > newest->max)
            newest = &item;
    return newest->equipId;
}

/// Items drop from the chapter after theirs on, or from their stage on. In chaos a chapter counts as the one before.
int LastDropChapter() {
    return StageManager::instance().playChapter - (PlayerData::instance().currentChaosMode() ? 1 : 0);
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
    const std::tuple key(stage.playChapter, stage.playStage, GetRemainLegendKey(), leastGrade);
    if (std::exchange(_stageDrawKey, key) != key) {
        const RemainTableData* remain = TableDataManager::instance().FindRemainTableData(GetRemainLegendKey());
        const float legendRate = remain ? remain->adjustWeight : 0;
        _stageDraw.Clear();
        for (const EquipTableData& item : AllItems())
            if (item.grade >= leastGrade && std::tie(item.startingDropChapter, item.startingDropStage) <=
                                                std::tuple(LastDropChapter(), stage.playStage))
                _stageDraw.Add(&item, item.stageDropWeight * (EquipData::IsUseLegendKey(item) ? legendRate : 1));
    }
    const EquipTableData* const* drawn = _stageDraw.Draw();
    if (!drawn) return "";
    ++droppedStageItemCount;
    if (EquipData::IsUseLegendKey(**drawn)) ++droppedLengendItemCount;
    return IdOf(drawn);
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
