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
    const auto usual = std::make_shared<EquipData>();
    usual->equipId = row.equipId;
    usual->mainStatusValue = (row.min + row.max) / 2;
    if (const EquipDataPtr worn = TimeSpaceData::instance().GetEquippedDataByType(row.equipType))
        usual->equipStatusList = worn->equipStatusList;  // its powers are luck
    return LeaderGainBy(usual);
}
