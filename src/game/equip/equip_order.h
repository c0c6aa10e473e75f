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

/// The tools of all slots that may be given away: neither worn nor locked, nor the one that he might put on next.
std::vector<EquipDataPtr> ListSpareEquip();
