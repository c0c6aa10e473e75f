/*
 * Fills the shared part of a window that offers a tool: its grade, the gain for the leader, the
 * way it fights along, and the tool now worn in that slot. A derived window calls ShowEquip with
 * an id. The detail button looks the same id up again, opens another canvas, and leaves the way
 * back to the derived window's ReturnFromDetail.
 */
#include "game/shop/daily_shop/equip_offer_canvas.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/account/time_space_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/grade_colors.h"
#include "game/equip/equip_list_status_info.h"
#include "game/equip/leader_score.h"
#include "game/shop/daily_shop/daily_shop_equip_detail_canvas.h"

void EquipOfferCanvas::Describe(Fields& fields) {
    fields.Add<&EquipOfferCanvas::gradeText, &EquipOfferCanvas::gainText, &EquipOfferCanvas::useText,
               &EquipOfferCanvas::materialSmallStatusInfo, &EquipOfferCanvas::OnClickDetailButton>();
}

void EquipOfferCanvas::ShowEquip(const std::string& equipId) {
    _equipId = equipId;
    const EquipTableData* row = TableDataManager::instance().FindEquipTableData(equipId);
    // An id without a row leaves the texts as they were, and the detail button then does nothing
    // either.
    if (!row) return;
    SetLocalizedText(gradeText, GetString("GameUI_EquipGrade" + std::to_string(row->grade)));
    gradeText->color = GetGradeDropObjectNameColor(row->grade);
    const HeroGrowth growth = LeaderGrowthIfTaken(*row);
    // A gain of zero or less is not told as a figure; the text for no better tool takes its place.
    SetLocalizedText(gainText, growth.HitsHarder() > 0 ? growth.TellAttack() : GetString("ShopUI_NoBetterTool"));
    SetLocalizedText(useText, row->joinsInWith.empty() ? "" : GetString(row->joinsInWith + "Way"));
    const EquipDataPtr worn = TimeSpaceData::instance().GetEquippedDataByType(row->equipType);
    // With an empty slot there is nothing to compare with, so the panel is hidden and not filled.
    materialSmallStatusInfo->object().SetActive(worn != nullptr);
    if (worn) materialSmallStatusInfo->RefreshInfo(worn, false);
    AddressableAssetLoadManager::GetAddressableGameObject(row->prefabAddress);
}

void EquipOfferCanvas::OnDisabled() {
    materialSmallStatusInfo->object().SetActive(false);
}

void EquipOfferCanvas::OnClickDetailButton() {
    const EquipTableData* row = TableDataManager::instance().FindEquipTableData(_equipId);
    if (!row) return;
    UIInstanceManager::instance().ShowCanvasAsync("DailyShopEquipDetailCanvas", Bind([this, row] {
                                                      // Hiding this window also runs OnDisabled, which
                                                      // hides the worn tool's panel; ReturnFromDetail has
                                                      // to bring the window back.
                                                      object().SetActive(false);
                                                      DailyShopEquipDetailCanvas::instance().ShowCanvas(
                                                          *row, Bind([this] { ReturnFromDetail(); }));
                                                  }));
}
