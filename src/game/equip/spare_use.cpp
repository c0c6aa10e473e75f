#include "game/equip/spare_use.h"

#include "data/equip_rows.h"
#include "game/account/time_space_data.h"
#include "game/basics/text/ui_string.h"
#include "game/equip/equip_rolls.h"
#include "game/equip/leader_score.h"

std::string TellSpareUse(const EquipDataPtr& tool) {
    int most = 0;
    EquipDataPtr sharpened;
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot) {
        const EquipDataPtr used = TimeSpaceData::instance().GetEquippedDataByType(slot);
        if (!used) continue;
        const int gain = LeaderGrowthBySharpening(*used, ExpectedEnhanceGain(*used, {tool})).HitsHarder();
        if (gain > most) most = gain, sharpened = used;
    }
    return sharpened ? GetString("GameUI_SpareToolFor", GetString(sharpened->cachedEquipTableData()->nameId), most)
                     : GetString("GameUI_SpareTool");
}
