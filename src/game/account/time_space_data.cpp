/*
 * Keeps the items in one list per slot, with an array of the worn ones beside them. Loading fills
 * the lists first and then finds the worn items in them by id. The cached sum is not computed on
 * reading, so each change of the worn array here is followed by `RefreshCachedStatus`; equipping
 * and unequipping also reinitialize the actors' status. Searches for better items compare main
 * values only, and `AutoEquip` sends all its finds in one request.
 */
#include "game/account/time_space_data.h"

#include <numeric>

#include "data/game_rules.h"
#include "data/record_names.h"
#include "engine/content/content.h"
#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "game/account/account_news.h"
#include "game/account/account_records.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"

namespace {

int MaxEquipLevel() {
    return TableDataManager::instance().GetGlobalConstantInt("MaxEquipLevel");
}

int SlotOf(const EquipData& equipData) {
    return equipData.cachedEquipTableData()->equipType;
}

}  // namespace

EquipDataPtr TimeSpaceData::FindEquipData(const std::string& uniqueId, int slotType) const {
    for (const EquipDataPtr& item : GetEquipListByType(slotType))
        if (item->uniqueId == uniqueId) return item;
    return nullptr;
}

bool TimeSpaceData::IsEquipped(const EquipData& equipData) const {
    const EquipDataPtr equipped = GetEquippedDataByType(SlotOf(equipData));
    // Compares ids, not pointers, so another object for the same item also counts as worn.
    return equipped && equipped->uniqueId == equipData.uniqueId;
}

int TimeSpaceData::inventoryItemCount() const {
    return std::accumulate(_listEquipData.begin(), _listEquipData.end(), 0,
                           [](int sum, const auto& list) { return sum + int(list.size()); });
}

int TimeSpaceData::maxEnhanceLevel() const {
    // The lower limit wins: a step limit of 60 with a table maximum of 50 gives 50.
    return std::min(EnhanceStepAt(PlayerData::instance().highestPlayChapter).limit, MaxEquipLevel());
}

void TimeSpaceData::GetNextEnhanceLimitInfo(int& nextChapter, int& nextLevel) const {
    const EnhanceStep* step = &EnhanceStepAt(PlayerData::instance().highestPlayChapter);
    // On the last step neither argument is assigned from the table, so the caller must set both
    // before the call. The neighbouring step can be read only because `EnhanceStepAt` refers into
    // `kEnhanceSteps`.
    if (step + 1 != std::end(kEnhanceSteps)) {
        nextChapter = step->lastChapter;
        nextLevel = step[1].limit;
    }
    nextLevel = std::min(nextLevel, MaxEquipLevel());
}

float TimeSpaceData::GetCachedEquipAttackStatusWithEfficiency(std::span<const float> equipEfficiency) const {
    float attack = 0;
    for (const EquipDataPtr& item : _equippedData) {
        if (!item) continue;
        const auto grade = std::size_t(item->cachedEquipTableData()->innerGrade);
        // Efficiency scales the main value but not the item's additional attack, and grades beyond
        // the span count in full. A main value of 100 at 0.5 with 20 additional attack gives 70.
        const float efficiency = grade < equipEfficiency.size() ? equipEfficiency[grade] : 1;
        attack += item->mainStatusValue * efficiency + item->equipStatusList.Get(eActorStatus::Attack);
    }
    return attack;
}

void TimeSpaceData::OnRecvEquipInventory(const Json& userInventory, const Json& userData,
                                         const Json& userReadOnlyData) {
    // Without this, a second inventory answer would add its items to the old ones.
    ClearInventory();
    for (const EquipDataPtr& item : ReadItems(userInventory)) Add(item);
    // Needs the filled lists. An id that is not in the list of its own slot leaves that slot
    // empty.
    for (int slot = 0; slot < Amount; ++slot)
        _equippedData[std::size_t(slot)] =
            FindEquipData(RecordText(userData, Record::kEquippedAt + std::to_string(slot)), slot);
    RefreshCachedStatus();
    ReadRecord(userReadOnlyData, Record::kReconstructPoints, reconstructPoint);
}

void TimeSpaceData::ClearInventory() {
    reconstructPoint = 0;
    for (auto& list : _listEquipData) list.clear();
    _equippedData.fill(nullptr);
    RefreshCachedStatus();
}

void TimeSpaceData::Add(const EquipDataPtr& equipData) {
    // `at` throws when the table names a slot outside the array.
    _listEquipData.at(std::size_t(SlotOf(*equipData))).push_back(equipData);
}

/// The main value of every item counts as attack.
void TimeSpaceData::RefreshCachedStatus() {
    auto& sums = _cachedEquipStatusList.valueList;
    sums.fill(0);
    for (const EquipDataPtr& item : _equippedData) {
        if (!item) continue;
        // Attack receives both the main value and the item's own attack entry: 100 and 20 add 120.
        sums[std::size_t(eActorStatus::Attack)] += item->mainStatusValue;
        for (std::size_t i = 0; i < sums.size(); ++i) sums[i] += item->equipStatusList.valueList[i];
    }
}

void TimeSpaceData::OnEquip(const EquipDataPtr& equipData, bool showEquipEmptySlotTypeCanvas) {
    EquipDataPtr& slot = _equippedData.at(std::size_t(SlotOf(*equipData)));
    // Has to be read before the assignment, because `slot` refers to the array element itself.
    const bool wasEmpty = !slot;
    slot = equipData;
    OnChangedEquippedData();
    if (showEquipEmptySlotTypeCanvas && wasEmpty)
        UIInstanceManager::instance().ShowCanvasAsync("EquipEmptySlotTypeCanvas");
}

void TimeSpaceData::OnUnequip(const EquipData& equipData) {
    _equippedData.at(std::size_t(SlotOf(equipData))) = nullptr;
    OnChangedEquippedData();
}

void TimeSpaceData::OnChangedEquippedData() {
    RefreshCachedStatus();
    PlayerData::instance().ReinitializeActorStatus();
}

// Renews the cached sum but leaves the actors' status alone, unlike `OnEquip`. A second call with
// the returned item restores both slot and sum.
EquipDataPtr TimeSpaceData::Try(int slotType, const EquipDataPtr& equipData) {
    const EquipDataPtr before = std::exchange(_equippedData.at(std::size_t(slotType)), equipData);
    RefreshCachedStatus();
    return before;
}

EquipDataPtr TimeSpaceData::FindBetterEquip(int slotType) const {
    const EquipDataPtr worn = GetEquippedDataByType(slotType);
    // Asked for each stronger candidate rather than for the final winner, so when the strongest is
    // refused a weaker one that still beats the worn item can be found. With an empty slot or no
    // `isKept` function, nothing is refused.
    return FindBest(slotType, [&](const EquipData& item) { return !worn || !isKept || !isKept(*worn, item); });
}

EquipDataPtr TimeSpaceData::FindStrongerEquip(int slotType) const {
    return FindBest(slotType, [](auto&&) { return true; });
}

EquipDataPtr TimeSpaceData::FindBest(int slotType, const std::function<bool(const EquipData& item)>& mayBe) const {
    const EquipDataPtr worn = GetEquippedDataByType(slotType);
    float value = worn ? worn->mainStatusValue : 0;
    EquipDataPtr better;
    // Only a strictly higher value wins, so on a tie the worn item or the earlier find stays. With
    // 50 worn and 50, 70, 60 in the list, the 70 is returned. An empty slot starts at 0, so an
    // item of value 0 is not found for it.
    for (const EquipDataPtr& item : GetEquipListByType(slotType))
        if (item->mainStatusValue > value && mayBe(*item)) better = item, value = item->mainStatusValue;
    return better;
}

bool TimeSpaceData::IsBetterEquip(const EquipData& equipData) const {
    const EquipDataPtr worn = GetEquippedDataByType(SlotOf(equipData));
    // Does not ask `isKept`, so it can be true for an item that `FindBetterEquip` passes over.
    // With an empty slot even a value of 0 counts as better.
    return !worn || equipData.mainStatusValue > worn->mainStatusValue;
}

bool TimeSpaceData::HasBetterEquip() const {
    for (int slot = 0; slot < Amount; ++slot)
        if (FindBetterEquip(slot)) return true;
    return false;
}

void TimeSpaceData::AutoEquip(const EquipDataPtr& chosen, const Action& then) {
    std::vector<EquipDataPtr> best;
    std::map<int, EquipDataPtr> former;
    for (int slot = 0; slot < Amount; ++slot) {
        const bool isHere = chosen && SlotOf(*chosen) == slot;
        // The chosen item skips the comparison and is taken even when it is weaker than the worn
        // one.
        const EquipDataPtr better = isHere ? chosen : FindBetterEquip(slot);
        if (!better || IsEquipped(*better)) continue;
        best.push_back(better);
        // Null for a slot that was empty. It is noted before the request, while the old items are
        // still worn.
        former[slot] = GetEquippedDataByType(slot);
    }
    // With nothing to change no request is sent: `then` runs at once, or a toast tells the player
    // if there is none.
    if (best.empty()) return then ? then() : ShowToast("GameUI_CompleteAuto");
    // Captures copies, because the local lists are gone when the answer comes.
    PlayFabApiManager::instance().RequestEquipList(best, [=] {
        AccountNews::autoEquipped(former, chosen);
        if (then) then();
    });
}

void TimeSpaceData::ResetNewEquip() {
    // The marks are cleared only while this flag is set, so code that marks an item as new must
    // set the flag too.
    if (!grantNewEquip) return;
    grantNewEquip = false;
    for (const auto& list : _listEquipData)
        for (const EquipDataPtr& item : list) item->newEquip = false;
    AccountNews::newEquipSeen();
}

void TimeSpaceData::RecallNew(const std::string& itmRet) {
    // The mark goes on the owned item, so the inventory must be loaded first. Granted items that
    // are no longer owned are passed over.
    for (const EquipDataPtr& item : DeserializeItemGrantResult(itmRet))
        if (const EquipDataPtr owned = FindEquipData(item->uniqueId, SlotOf(*item)))
            owned->newEquip = grantNewEquip = true;
}

void TimeSpaceData::PreloadEquipIcon() {
    for (const auto& list : _listEquipData)
        for (const EquipDataPtr& item : list)
            AddressableAssetLoadManager::GetAddressableSprite(item->cachedEquipTableData()->shotAddress);
}

void TimeSpaceData::LateInitialize() {
    Scheduler::Run(LoadProcess());
}

/// Loads the models of what is worn, one after the other, so that the equipment room opens without a wait.
Routine TimeSpaceData::LoadProcess() {
    for (int slot = 0; slot < Amount; ++slot) {
        // Read anew for each slot, since the equipment may have changed during the wait for the
        // previous model.
        const EquipDataPtr item = instance().GetEquippedDataByType(slot);
        if (!item || !Content::HasTemplates(item->cachedEquipTableData()->prefabAddress)) continue;
        auto load = AddressableAssetLoadManager::GetAddressableGameObject(item->cachedEquipTableData()->prefabAddress);
        co_await load;
        Log::Debug("TimeSpaceData Load Finish. Index : {} / FrameCount : {}", slot, Time::frame());
    }
}
