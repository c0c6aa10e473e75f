#include "game/shop/daily_shop/equip_offer_mark.h"

#include "data/equip_rows.h"
#include "engine/core/scene_object.h"
#include "game/equip/equip_grade_mark.h"
#include "game/equip/leader_score.h"

void EquipOfferMark::Describe(Fields& fields) {
    fields.Add<&EquipOfferMark::gradeMark>();
}

void EquipOfferMark::Hide() {
    object().SetActive(false);
    gradeMark->Hide();
}

HeroGrowth EquipOfferMark::Show(const EquipTableData& row) {
    object().SetActive(true);
    gradeMark->Show(row);
    return LeaderGrowthByToolForSale(row);
}
