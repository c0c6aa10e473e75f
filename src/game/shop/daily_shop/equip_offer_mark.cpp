#include "game/shop/daily_shop/equip_offer_mark.h"

#include "data/equip_rows.h"
#include "engine/core/scene_object.h"
#include "game/account/time_space_data.h"
#include "game/equip/equip_grade_mark.h"
#include "game/equip/leader_score.h"

void EquipOfferMark::Describe(Fields& fields) {
    fields.Add<&EquipOfferMark::gradeMark>();
}

int EquipOfferMark::Show(const EquipTableData& row) {
    object().SetActive(true);
    gradeMark->Show(row.grade);
    const auto best = std::make_shared<EquipData>();
    best->equipId = row.equipId;
    best->mainStatusValue = row.max;
    if (const EquipDataPtr worn = TimeSpaceData::instance().GetEquippedDataByType(row.equipType))
        best->equipStatusList = worn->equipStatusList;  // its powers are luck
    return LeaderGainBy(best);
}
