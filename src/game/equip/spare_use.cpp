/*
 * Looks for the tool in use that gains most if the spare one is spent on sharpening it, and puts
 * that into words. Both functions use the same search and the same threshold, so they agree.
 */
#include "game/equip/spare_use.h"

#include "data/equip_rows.h"
#include "game/account/time_space_data.h"
#include "game/basics/text/ui_string.h"
#include "game/equip/equip_rolls.h"
#include "game/equip/leader_score.h"

namespace {

constexpr int kNoticed = 3;  // percent

struct Use {
    EquipDataPtr sharpened;
    int gain = 0;

    static Use Find(const EquipDataPtr& tool) {
        Use best;
        for (int slot = 0; slot < TimeSpaceData::Amount; ++slot) {
            const EquipDataPtr used = TimeSpaceData::instance().GetEquippedDataByType(slot);
            if (!used) continue;
            const int gain = LeaderGrowthBySharpening(*used, ExpectedEnhanceGain(*used, {tool})).HitsHarder();
            // Starting from 0, this leaves sharpened null when nothing gains, and the lower slot
            // wins a tie.
            if (gain > best.gain) best = {used, gain};
        }
        return best;
    }
};

}  // namespace

bool HasSpareUse(const EquipDataPtr& tool) {
    return Use::Find(tool).gain >= kNoticed;
}

std::string TellSpareUse(const EquipDataPtr& tool) {
    const Use use = Use::Find(tool);
    // A gain of 3 or more means that sharpened is set, so it can be dereferenced.
    return use.gain >= kNoticed
               ? GetString("GameUI_SpareToolFor", GetString(use.sharpened->cachedEquipTableData()->nameId), use.gain)
               : GetString("GameUI_SpareTool");
}
