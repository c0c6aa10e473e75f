/*
 * Sorts tools and lists those that may be given away. SortEquip compares keys of three numbers
 * that KeysOf builds for the chosen order, while ListSpareEquip filters the inventory slot by
 * slot. Neither changes a tool.
 */
#include "game/equip/equip_order.h"

#include <algorithm>
#include <array>

#include "data/equip_rows.h"
#include "game/account/time_space_data.h"

namespace {

using Keys = std::array<float, 3>;

/// The greatest come first.
Keys KeysOf(const EquipData& item, eEquipOrder order) {
    const auto grade = float(item.cachedEquipTableData()->grade), enhance = float(item.enhanceLevel);
    const float main = item.mainStatusValue;
    // Arrays are compared from the first number on, so a later one counts only between equals: by
    // Grade, {3, 10, 0} comes before {2, 99, 5}. LeastValuable negates all three, which reverses
    // the order under the same comparison.
    switch (order) {
        case eEquipOrder::Grade:
            return {grade, main, enhance};
        case eEquipOrder::Attack:
            return {main, grade, enhance};
        case eEquipOrder::Enhance:
            return {enhance, grade, main};
        case eEquipOrder::MostValuable:
            return {grade, enhance, main};
        case eEquipOrder::LeastValuable:
            return {-grade, -enhance, -main};
    }
    return {};
}

}  // namespace

void SortEquip(std::vector<EquipDataPtr>& items, eEquipOrder order) {
    std::stable_sort(items.begin(), items.end(), [order](const EquipDataPtr& a, const EquipDataPtr& b) {
        // Whoever gives tools away wants to keep what he has just found.
        if (a->newEquip != b->newEquip && order != eEquipOrder::LeastValuable) return a->newEquip;
        // Greater means earlier. Tools with equal keys keep their former order, because the sort
        // is stable.
        return KeysOf(*a, order) > KeysOf(*b, order);
    });
}

std::vector<EquipDataPtr> ListSpareEquip() {
    const TimeSpaceData& inventory = TimeSpaceData::instance();
    std::vector<EquipDataPtr> items;
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot) {
        // Where a slot has no better tool this is null and excludes nothing.
        const EquipDataPtr next = inventory.FindBetterEquip(slot);
        for (const EquipDataPtr& item : inventory.GetEquipListByType(slot))
            if (!item->isLock && !inventory.IsEquipped(*item) && item != next) items.push_back(item);
    }
    return items;
}
