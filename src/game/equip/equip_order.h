#pragma once
#include <vector>

#include "game/account/equip_data.h"

/// How tools are sorted. New ones always come first.
enum class eEquipOrder {
    Grade,
    Attack,
    Enhance,
    MostValuable,
    LeastValuable,
};

void SortEquip(std::vector<EquipDataPtr>& items, eEquipOrder order);

/// The tools of all slots that may be given away: neither worn nor locked, nor of use to anybody. In a full Loft, which
/// keeps him from walking, also those that he might rather put on.
std::vector<EquipDataPtr> ListSpareEquip();
