/*
 * Turns the stored texts of an item into numbers and derives from them what the game computes with
 * and what players read. Initialize parses the record against the item's table row, and the On...
 * methods change single values after an accepted request. Both paths end in RefreshCachedStatus,
 * which rebuilds the derived main value and the option sums, so these must not be edited on their
 * own. The row is found through equipId, which has to be set before anything else is called.
 */
#include "game/account/equip_data.h"

#include <cmath>

#include "data/number_text.h"
#include "data/text_format.h"
#include "engine/core/log.h"
#include "game/account/random_option.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"

namespace {

// Text without a number, such as "many", leaves the 0 it starts with.
int WholeNumber(const Json& customData, const std::string& key) {
    int value = 0;
    ParseNumber(customData[key].ToText(), value);
    return value;
}

/// "Attack:3.5". What names no status is no option.
bool ReadOption(const std::string& text, eActorStatus& status, float& value) {
    const std::size_t colon = text.find(':');
    // Exactly one colon is accepted, so "Attack:3.5" passes while "Attack:3:5" and "Attack" do
    // not.
    if (colon == std::string::npos || text.find(':', colon + 1) != std::string::npos) return false;
    if (!ParseActorStatus(text.substr(0, colon), status)) return false;
    // Cleared because the caller may pass in a current value, as OnTransmute does; a number that
    // cannot be read must not keep it.
    value = 0;
    ParseNumber(text.substr(colon + 1), value);
    return true;
}

/// Where a value lies between its limits, as players see both. Limits without a distance have one value, the best.
template <class Display>
float RatioOf(float value, float min, float max, Display display) {
    const float range = display(max) - display(min);
    // With limits shown as 10 and 20, a value shown as 15 gives 0.5. The test for 0 also keeps
    // equal limits from dividing by zero.
    return range == 0 ? 1 : (display(value) - display(min)) / range;
}

}  // namespace

void EquipData::Initialize(const Json& customData) {
    enhanceLevel = WholeNumber(customData, KeyEnhan);
    isLock = WholeNumber(customData, KeyLock) == 1;
    transmuteRemainCount = WholeNumber(customData, KeyTransmuteRemainCount);
    // Reset so that an object read a second time does not fall back on its former roll.
    mainOption = 0;
    ReadMainOption(customData[KeyMainOp].ToText());
    listRandomOptionInfo.clear();
    // An entry that cannot be read is skipped and the later ones move up, so an index into the
    // list need not be the number in the key.
    for (int i = 0; i < RandomOption::RandomOptionCountMax; ++i) {
        RandomOptionInfo option{cachedEquipTableData()->innerGrade};
        if (ReadOption(customData[KeyRandomOp + std::to_string(i)].ToText(), option.statusType, option.value))
            listRandomOptionInfo.push_back(option);
    }
    RefreshCachedStatus();
}

/// What the item cannot have counts as its minimum.
void EquipData::ReadMainOption(const std::string& text) {
    ParseNumber(text, mainOption);
    const EquipTableData& row = *cachedEquipTableData();
    if (mainOption < row.min || mainOption > row.max) mainOption = row.min;
}

void EquipData::RefreshCachedStatus() {
    mainStatusValue = MainStatusAt(mainOption, enhanceLevel);
    // The sums are built from nothing each time; without clearing, every refresh would add the
    // options again.
    equipStatusList.ClearValue();
    for (const RandomOptionInfo& option : listRandomOptionInfo)
        equipStatusList.valueList[std::size_t(option.statusType)] += option.value;
}

// Level 0 and levels without a row leave the roll as it is. Otherwise a roll of 100 with a multi
// of 1.5 gives 150.
float EquipData::MainStatusAt(float option, int level) const {
    const EnhanceTableData* row =
        level > 0 ? TableDataManager::instance().FindEnhanceTableData(cachedEquipTableData()->innerGrade, level)
                  : nullptr;
    return row ? option * row->multi : option;
}

const EquipTableData* EquipData::cachedEquipTableData() const {
    // Kept after the first hit, so equipId must not change afterwards. A miss stays null and is
    // looked up again on the next call.
    if (!_cachedEquipTableData) _cachedEquipTableData = TableDataManager::instance().FindEquipTableData(equipId);
    return _cachedEquipTableData;
}

std::vector<EquipData::RandomOptionInfo> EquipData::SumPowers() const {
    std::vector<RandomOptionInfo> sums;
    for (const RandomOptionInfo& option : listRandomOptionInfo) {
        // Attack 3, MaxHp 5, Attack 4 becomes Attack 7, MaxHp 5: the order is that of first
        // appearance, and a sum keeps the innerGrade of its first option.
        const auto same = std::ranges::find(sums, option.statusType, &RandomOptionInfo::statusType);
        same == sums.end() ? sums.push_back(option) : void(same->value += option.value);
    }
    return sums;
}

const EquipData::RandomOptionInfo* EquipData::GetOption(int index) const {
    return index >= 0 && index < optionCount() ? &listRandomOptionInfo[std::size_t(index)] : nullptr;
}

float EquipData::GetMainStatusValueMin(int overrideEnhanceLevel) const {
    return MainStatusAt(cachedEquipTableData()->min, overrideEnhanceLevel == -1 ? enhanceLevel : overrideEnhanceLevel);
}

float EquipData::GetMainStatusValueMax(int overrideEnhanceLevel) const {
    return MainStatusAt(cachedEquipTableData()->max, overrideEnhanceLevel == -1 ? enhanceLevel : overrideEnhanceLevel);
}

float EquipData::GetMainStatusRatio() const {
    return RatioOf(mainStatusValue, GetMainStatusValueMin(), GetMainStatusValueMax(), &StatusBase::GetDisplayAttack);
}

int EquipData::GetMainStatusDisplayByEnhance(int targetEnhance) const {
    const auto shown = [](float value) { return int(std::lround(StatusBase::GetDisplayAttack(value))); };
    const int value = shown(MainStatusAt(mainOption, targetEnhance));
    const bool looksBest = value == shown(GetMainStatusValueMax(targetEnhance));
    // A roll shown as 199.6 rounds to 200 just like a best roll of 200. Its ratio is below 1, so
    // it reads 199 instead.
    return looksBest && GetMainStatusRatio() != 1 ? value - 1 : value;
}

std::string EquipData::GetMainStatusDisplayStringByEnhance(int targetEnhance) const {
    return FormatText("{0:N0}", {GetMainStatusDisplayByEnhance(targetEnhance)});
}

void EquipData::OnChangedStatus() {
    // Refreshed before the inventory is told, so that whatever it recomputes for worn items sees
    // the new values.
    RefreshCachedStatus();
    if (TimeSpaceData::instance().IsEquipped(*this)) TimeSpaceData::instance().OnChangedEquippedData();
}

void EquipData::OnEnhance(int level) {
    enhanceLevel = level;
    OnChangedStatus();
}

void EquipData::OnAmplifyMain(const std::string& mainOptionString) {
    ReadMainOption(mainOptionString);
    OnChangedStatus();
}

void EquipData::OnTransmute(int randomIndex, const std::string& randomOptionString, bool ignoreTransmuteRemainCount) {
    // An index outside the list throws here, before anything has changed.
    RandomOptionInfo& option = listRandomOptionInfo.at(std::size_t(randomIndex));
    eActorStatus status = option.statusType;
    float value = option.value;
    // Parsing goes into local copies, so text that cannot be read leaves both the option and the
    // count untouched.
    if (!ReadOption(randomOptionString, status, value)) return;
    // With 1 left the count drops to 0 and the option changes; with 0 left the error is logged and
    // the option stays.
    if (!ignoreTransmuteRemainCount && --transmuteRemainCount < 0)
        return Log::Error("OnTransmute Error. Transmute Remain Count is negative.");
    option.statusType = status;
    option.value = value;
    OnChangedStatus();
}

bool EquipData::IsUseLegendKey(const EquipTableData& equipTableData) {
    return equipTableData.IsLegend();
}

bool EquipData::IsUseNotStreakGacha(const EquipTableData& equipTableData) {
    return equipTableData.innerGrade >= 4 && equipTableData.innerGrade <= 6;
}

float EquipData::GetLegendAdjustWeightByCount() {
    static float s_legendAdjustWeightByCount = 0;
    // Computed on the first call and kept for the rest of the run, so the equipment table has to
    // be loaded by then.
    if (s_legendAdjustWeightByCount == 0) {
        float sum = 0;
        for (const EquipTableData& row : TableDataManager::instance().equipTable.dataArray)
            if (IsUseLegendKey(row)) sum += row.equipGachaWeight;
        // Scales the legend weights to a total of 21.87: if they add up to 10, the factor is
        // 2.187.
        s_legendAdjustWeightByCount = 21.87f / sum;
    }
    return s_legendAdjustWeightByCount;
}

const OptionTableData* EquipData::RandomOptionInfo::cachedOptionTableData() const {
    // Looked up on every call, so it follows a statusType that OnTransmute has replaced.
    return TableDataManager::instance().FindOptionTableData(ActorStatusName(statusType), innerGrade);
}

float EquipData::RandomOptionInfo::GetRandomStatusRatio() const {
    const OptionTableData* row = cachedOptionTableData();
    if (!row) return 0;
    // Attack and MaxHp are compared in the numbers that players see, other kinds as they are
    // stored.
    if (statusType == eActorStatus::Attack) return RatioOf(value, row->min, row->max, &StatusBase::GetDisplayAttack);
    if (statusType == eActorStatus::MaxHp) return RatioOf(value, row->min, row->max, &StatusBase::GetDisplayMaxHp);
    return RatioOf(value, row->min, row->max, [](float plain) { return plain; });
}
