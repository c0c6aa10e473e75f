// TimeSpaceData: the items that requests bring and take away.

#include <fmt/format.h>

#include "data/game_rules.h"
#include "data/number_text.h"
#include "data/utc_time.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "game/account/currency_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/random_option.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"

namespace {

/// Everything about a new item is drawn here, once; the back end keeps it as it is sent.
Json RollItem(const EquipTableData& row) {
    // Numbers travel as text under the same keys that EquipData::Initialize reads.
    Json data = Json::Object({{EquipData::KeyMainOp, NumberText(RandomOption::GetRandomEquipMainOption(row))}});
    const int optionCount = RandomOption::GetRandomOptionCount(row.innerGrade);
    for (int i = 0; i < optionCount; ++i) {
        eActorStatus status = eActorStatus::ExAmount;
        float value = 0;
        RandomOption::GenerateRandomOption(row.optionType, row.innerGrade, status, value);
        // Writes the "status:value" form that ReadOption takes apart, under randOp0, randOp1 and
        // so on without gaps.
        data[EquipData::KeyRandomOp + std::to_string(i)] =
            fmt::format("{}:{}", ActorStatusName(status), NumberText(value));
    }
    // An item without options has nothing to transmute, so the key is left out.
    if (optionCount > 0)
        data[EquipData::KeyTransmuteRemainCount] =
            std::to_string(RandomOption::GetTransmuteRemainCount(row.innerGrade));
    return data;
}

/// The same all day. Of several alike that come together each has a draw of its own.
Json RollItemOfToday(const EquipTableData& row, std::size_t index) {
    const PlayFabApiManager& api = PlayFabApiManager::instance();
    // The text is the seed: player, item, number of the day and index. Two items of one equipId at
    // index 0 and 1 therefore roll differently, while asking again on the same day repeats both.
    const std::string draw =
        fmt::format("{} {} {} {}", api.playFabId, row.equipId, api.GetServerUtcTime() / kDay, index);
    // The shared generator is borrowed for this roll. Without putting its state back, every later
    // draw in the game would follow from the day's seed.
    const std::string before = Random::global().State();
    Random::global().SetSeed(std::hash<std::string>()(draw));
    Json data = RollItem(row);
    Random::global().SetState(before);
    return data;
}

template <class Roller>
SummedList RollEach(const std::vector<std::string>& listEquipId, const Roller& roll) {
    // Ids without a table row are skipped and do not count for the index, which is the number of
    // grants already in the list.
    SummedList grants;
    for (const std::string& equipId : listEquipId)
        if (const EquipTableData* row = TableDataManager::instance().FindEquipTableData(equipId))
            grants.list.Add(Json::Object({{"Data", roll(*row, grants.list.size())}, {"ItemId", equipId}}));
    // The sum covers the exact text of the list, so the list must be sent as it is; a change
    // afterwards would no longer match.
    if (!grants.list.empty()) grants.checkSum = PlayFabApiManager::CheckSum(grants.list.Dump());
    return grants;
}

}  // namespace

SummedList TimeSpaceData::GenerateGrantRequestInfo(const std::vector<std::string>& listEquipId) const {
    // Every call draws anew from the shared generator, so the result has to be kept and sent, not
    // generated a second time.
    return RollEach(listEquipId, [](const EquipTableData& row, std::size_t) { return RollItem(row); });
}

SummedList TimeSpaceData::GenerateForeseenInfo(const std::vector<std::string>& listEquipId) const {
    return RollEach(listEquipId, RollItemOfToday);
}

EquipDataPtr TimeSpaceData::Foresee(const EquipTableData& row) const {
    auto item = std::make_shared<EquipData>();
    item->equipId = row.equipId;
    // Index 0 makes this equal to what GenerateForeseenInfo gives on the same day for this item at
    // the head of its list.
    item->Initialize(RollItemOfToday(row, 0));
    return item;
}

SummedList TimeSpaceData::GenerateRevokeInfo(const std::vector<EquipDataPtr>& listEquipData, int price,
                                             const std::string& additionalData) const {
    SummedList revokes;
    for (const EquipDataPtr& item : listEquipData) revokes.list.Add(Json::Object({{"ItemInstanceId", item->uniqueId}}));
    // List, price and the extra text are joined by underscores, so a price of 500 and a target
    // level of 7 end in "_500_7". The caller must send the same price and extra value beside the
    // list.
    if (!revokes.list.empty())
        revokes.checkSum =
            PlayFabApiManager::CheckSum(fmt::format("{}_{}_{}", revokes.list.Dump(), price, additionalData));
    return revokes;
}

std::vector<EquipDataPtr> TimeSpaceData::ReadItems(const Json& records) {
    std::vector<EquipDataPtr> items;
    for (const Json& record : records.elements()) {
        auto item = std::make_shared<EquipData>();
        item->uniqueId = record["ItemInstanceId"].ToText();
        item->equipId = record["ItemId"].ToText();
        // Needs equipId from the line above, and has to come before Initialize, which uses the row
        // without asking. The result can thus be shorter than the records.
        if (!item->cachedEquipTableData()) continue;  // not equipment
        item->Initialize(record["CustomData"]);
        items.push_back(std::move(item));
    }
    return items;
}

std::vector<EquipDataPtr> TimeSpaceData::DeserializeItemGrantResult(const std::string& itmRet) {
    return ReadItems(Json::ParseOrNull(itmRet)["ItemGrantResults"]);
}

EquipDataPtr TimeSpaceData::AddNew(const std::vector<EquipDataPtr>& items) {
    grantNewEquip = true;
    for (const EquipDataPtr& item : items) {
        item->newEquip = true;
        Add(item);
    }
    // The last item stands for the whole batch; an empty batch gives null.
    return items.empty() ? nullptr : items.back();
}

void TimeSpaceData::OnRecvItemGrantResult(const std::string& itmRet, bool useLegendKey) {
    const std::vector<EquipDataPtr> items = DeserializeItemGrantResult(itmRet);
    AddNew(items);
    // Counted over the whole batch, because both branches below depend on how many legend items
    // came.
    const auto legends = int(std::count_if(items.begin(), items.end(), [](const EquipDataPtr& item) {
        return EquipData::IsUseLegendKey(*item->cachedEquipTableData());
    }));
    int& notStreakCount = PlayerData::instance().notStreakCount;
    // With the key, each legend item received costs kLegendKeysOfItem and the streak stays as it
    // is. Without it, one legend item anywhere in the batch resets the streak; otherwise a streak
    // of 12 and ten items make 22.
    if (useLegendKey)
        CurrencyData::instance().legendKey -= kLegendKeysOfItem * legends;
    else
        notStreakCount = legends > 0 ? 0 : notStreakCount + int(items.size());
}

EquipDataPtr TimeSpaceData::OnRecvGrantEquip(const std::string& itmRet, int expectCount) {
    const std::vector<EquipDataPtr> items = DeserializeItemGrantResult(itmRet);
    // An expectCount of 0 accepts any number. On a mismatch nothing has been added yet, so null
    // leaves the inventory as it was.
    if (expectCount != 0 && expectCount != int(items.size())) return nullptr;
    return AddNew(items);
}

void TimeSpaceData::OnRevokeInventory(const std::vector<EquipDataPtr>& listEquipData, bool checkEquipped) {
    bool changedEquipped = false;
    for (const EquipDataPtr& item : listEquipData) {
        const auto slot = std::size_t(item->cachedEquipTableData()->equipType);
        if (checkEquipped && IsEquipped(*item)) {
            // The slot is emptied directly and the change reported once after the loop, when all
            // items are gone, instead of once per item.
            _equippedData[slot] = nullptr;
            changedEquipped = true;
        }
        // Compared by uniqueId, since the caller may hold another object for the same item.
        const auto isSame = [&](const EquipDataPtr& other) { return other->uniqueId == item->uniqueId; };
        // An item that is not in the list is logged, and the loop goes on with the rest.
        if (std::erase_if(_listEquipData[slot], isSame) == 0)
            Log::Error("Revoke Inventory Error. Not found Equip : {}", item->uniqueId);
    }
    if (changedEquipped) OnChangedEquippedData();
}
