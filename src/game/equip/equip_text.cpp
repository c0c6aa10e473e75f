/*
 * Turns status values into the text the player reads. StatusNumber scales a value for display and
 * IsRate decides between a percentage and a whole number; the other status texts build on these
 * two.
 */
#include "game/equip/equip_text.h"

#include "data/equip_rows.h"
#include "data/text_format.h"
#include "game/account/time_space_data.h"
#include "game/basics/text/ui_string.h"

namespace {

constexpr float kLeastRate = 0.01f;  // in percent: the last digit that is shown

std::string Format(eActorStatus status, float displayed) {
    return FormatText(IsRate(status) ? "{0:0.##}%" : "{0:N0}", {displayed});
}

}  // namespace

bool IsRate(eActorStatus status) {
    return status != eActorStatus::MaxHp && status != eActorStatus::Attack;
}

float StatusNumber(eActorStatus status, float value) {
    // Rates are stored as fractions: 0.045 becomes 4.5.
    return status == eActorStatus::MaxHp    ? StatusBase::GetDisplayMaxHp(value)
           : status == eActorStatus::Attack ? StatusBase::GetDisplayAttack(value)
                                            : value * 100;
}

std::string StatusText(eActorStatus status, float value) {
    return Format(status, StatusNumber(status, value));
}

std::string RoundStatusText(eActorStatus status, float value) {
    return FormatText(IsRate(status) ? "{0:0.#}%" : "{0:N0}", {StatusNumber(status, value)});
}

std::string StatusGainText(eActorStatus status, float from, float to) {
    const float before = StatusNumber(status, from), after = StatusNumber(status, to);
    // The difference is taken between displayed numbers, so a rate going from 0.045 to 0.06 reads
    // 1.5%.
    return Format(status, IsRate(status) ? after - before : float(StatusBase::Gain(before, after)));
}

std::string OptionText(const EquipData::RandomOptionInfo& option) {
    const eActorStatus status = option.statusType;
    const std::string text = StatusText(status, option.value);
    const OptionTableData* row = option.cachedOptionTableData();
    // Compares texts, not values, since rounding can make a lesser roll look like the maximum.
    // With a maximum of 0.05, a roll of 0.04998 would also read 5% and is shown as 4.99% instead.
    // Without a table row the plain text stays.
    if (!row || option.GetRandomStatusRatio() >= 1 || text != StatusText(status, row->max)) return text;
    return IsRate(status) ? Format(status, StatusNumber(status, row->max) - kLeastRate)
                          : Format(status, StatusNumber(status, option.value) - 1);
}

std::string StatusName(eActorStatus status) {
    return GetString("Op_" + std::string(ActorStatusName(status)));
}

std::string InventoryCountText() {
    const TimeSpaceData& inventory = TimeSpaceData::instance();
    // The colour covers only the count; the limit behind the slash keeps the normal one.
    const char* form = inventory.IsInventoryVisualMax() ? "<color=#FF2200>{0}</color> / {1}" : "{0} / {1}";
    return FormatText(form, {inventory.inventoryItemCount(), TimeSpaceData::InventoryVisualMax});
}
