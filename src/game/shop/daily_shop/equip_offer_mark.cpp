/*
 * Shows or hides a tool's mark on an offer; Show also hands back the leader's growth with that
 * tool, so the caller needs no second calculation.
 */
#include "game/shop/daily_shop/equip_offer_mark.h"

#include "data/equip_rows.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/equip/equip_grade_mark.h"
#include "game/equip/leader_score.h"

void EquipOfferMark::Describe(Fields& fields) {
    fields.Add<&EquipOfferMark::gradeMark, &EquipOfferMark::wayText>();
}

void EquipOfferMark::Hide() {
    object().SetActive(false);
    gradeMark->Hide();
}

HeroGrowth EquipOfferMark::Show(const EquipTableData& row) {
    object().SetActive(true);
    gradeMark->Show(row);
    // A tool without joinsInWith gets an empty text, which also clears that of an earlier tool.
    SetLocalizedText(wayText, row.joinsInWith.empty() ? "" : GetString(row.joinsInWith + "Way"));
    return LeaderGrowthIfTaken(row);
}
