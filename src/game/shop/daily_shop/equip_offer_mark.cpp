#include "game/shop/daily_shop/equip_offer_mark.h"

#include <cmath>

#include "data/equip_rows.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/account/time_space_data.h"
#include "game/equip/equip_grade_mark.h"
#include "game/equip/equip_text.h"

void EquipOfferMark::Describe(Fields& fields) {
    fields.Add<&EquipOfferMark::gradeMark, &EquipOfferMark::scoreText, &EquipOfferMark::betterObject>();
}

int EquipOfferMark::Show(const EquipTableData& row) {
    const EquipDataPtr worn = TimeSpaceData::instance().GetEquippedDataByType(row.equipType);
    const auto score = [](float value) { return int(std::lround(StatusBase::GetDisplayAttack(value))); };
    const int gain = score(row.max) - (worn ? score(worn->mainStatusValue) : 0);
    object().SetActive(true);
    gradeMark->Show(row.grade);
    scoreText->text = ScoreRangeText(row);
    betterObject->SetActive(gain > 0);
    return gain;
}
