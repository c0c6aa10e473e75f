/*
 * Lists the tools and money of a reward. RefreshInfo fills in the sums, hides what an earlier
 * reward left and starts ItemProcess, which lays out the cells one at a time, names the best tool
 * and only then shows the exit group that OnEnabled has hidden. Whether useObject is active is
 * also state: RefreshInfo sets it when a tool would strengthen the leader, and NameBest reads it.
 * With no tools the canvas closes by itself after a while.
 */
#include "game/shop/boxes/equip_box_result_canvas.h"

#include <algorithm>

#include "data/equip_rows.h"
#include "data/text_format.h"
#include "engine/core/game_time.h"
#include "engine/ui/layout/boxes.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/text.h"
#include "game/account/contents_manager.h"
#include "game/basics/screens/drag_threshold_controller.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/grade_colors.h"
#include "game/equip/equip_canvas_list_item.h"
#include "game/equip/equip_list_status_info.h"
#include "game/equip/leader_score.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/equip/loft/time_space_portal.h"
#include "game/equip/spare_use.h"
#include "game/equip/tool_choice.h"
#include "game/shop/random_box_screen_canvas.h"

namespace {

constexpr int kMostInRow = 4;         // a full crate makes two rows
constexpr float kReadSeconds = 2.2f;  // sums alone

}  // namespace

void EquipBoxResultCanvas::Describe(Fields& fields) {
    using E = EquipBoxResultCanvas;
    fields.Add<&E::goldDiaRectObject, &E::goldRectObject, &E::diaRectObject, &E::goldValueText, &E::diaValueText,
               &E::contentItemPrefab, &E::contentRootRectTransform, &E::bestText, &E::bestUseText, &E::exitGroupObject,
               &E::useObject, &E::doneFace, &E::equipSmallStatusInfo, &E::OnClickExitButton, &E::OnClickUseButton>();
}

void EquipBoxResultCanvas::Show(const std::vector<EquipDataPtr>& listGrantItem, int addGold, int addDia) {
    UIInstanceManager::instance().ShowCanvasAsync("EquipBoxResultCanvas",
                                                  [=] { instance().RefreshInfo(listGrantItem, addGold, addDia); });
}

void EquipBoxResultCanvas::OnEnabled() {
    DragThresholdController::instance().ApplyUIDragThreshold();
    exitGroupObject->SetActive(false);
}

void EquipBoxResultCanvas::OnDisabled() {
    // The controller may already be gone when the scene ends.
    if (DragThresholdController::Exists()) DragThresholdController::instance().ResetUIDragThreshold();
    equipSmallStatusInfo->object().SetActive(false);
    _materialSmallStatusInfoShowRemainTime = 0;
}

void EquipBoxResultCanvas::RefreshInfo(const std::vector<EquipDataPtr>& listGrantItem, int addGold, int addDia) {
    goldDiaRectObject->SetActive(addGold > 0 || addDia > 0);
    goldRectObject->SetActive(addGold > 0);
    diaRectObject->SetActive(addDia > 0);
    goldValueText->text = FormatText("+{0:N0}", {addGold});
    diaValueText->text = FormatText("+{0:N0}", {addDia});
    contentRootRectTransform->SetActive(!listGrantItem.empty());
    // 3 tools stand in 3 columns and 8 in two rows of 4; an empty list still gives 1, so the grid
    // doesn't get 0 columns.
    contentRootRectTransform->Need<Grid>().columns = std::clamp(int(listGrantItem.size()), 1, kMostInRow);
    _container.HideAll();
    const bool isAnyBetter = std::any_of(listGrantItem.begin(), listGrantItem.end(), &IsBetter);
    useObject->SetActive(isAnyBetter);
    // Hidden until NameBest has something to say, or the name from the last reward would stay.
    bestText->object().SetActive(false);
    bestUseText->object().SetActive(false);
    doneFace->flat = isAnyBetter;
    if (!listGrantItem.empty()) {
        if (TimeSpacePortal::Exists()) TimeSpacePortal::instance().RefreshAlarmObject();
        if (TimeSpaceGround::IsShown()) TimeSpaceGround::instance().RefreshAlarmObjectList();
    }
    // A run for an earlier reward would go on adding its cells among the new ones.
    StopRoutines();
    Run(ItemProcess(this, listGrantItem));
}

bool EquipBoxResultCanvas::IsBetter(const EquipDataPtr& equipData) {
    // Nothing counts as better while TimeSpace is closed, nor does a gain of exactly 0.
    return ContentsManager::IsOpen(ContentsManager::TimeSpace) && LeaderGainBy(equipData) > 0;
}

/// An Epic one has a name even where his own is better.
void EquipBoxResultCanvas::NameBest(const std::vector<EquipDataPtr>& items) {
    const bool isBetter = useObject->activeSelf();
    // With a better tool among them, the one with the highest gain is named, the first of them on
    // a tie; otherwise the first whose joinsInWith isn't empty. Finding none, as with an empty
    // list, gives end().
    const auto best = isBetter ? std::ranges::max_element(items, {}, &LeaderGainBy)
                               : std::ranges::find_if(items, [](const EquipDataPtr& item) {
                                     return !item->cachedEquipTableData()->joinsInWith.empty();
                                 });
    if (best == items.end() || !ContentsManager::IsOpen(ContentsManager::TimeSpace)) return;
    const EquipTableData& row = *(*best)->cachedEquipTableData();
    const std::string name = GetString(row.nameId);
    SetLocalizedText(bestText, isBetter ? name + "   " + LeaderGrowthBy(*best).TellAttack() : name);
    bestText->color = GetGradeDropObjectNameColor(row.grade);
    bestText->object().SetActive(true);
    // joinsInWith can be empty here only for a better tool, as the other search asks for a filled
    // one.
    if (isBetter && row.joinsInWith.empty()) return;
    SetLocalizedText(bestUseText, isBetter ? GetString(row.joinsInWith) : TellSpareUse(*best));
    bestUseText->object().SetActive(true);
}

/// One after the other; then the player may go. Where nothing but sums is to be read he goes on by himself.
Routine EquipBoxResultCanvas::ItemProcess(Ref<EquipBoxResultCanvas> self, std::vector<EquipDataPtr> items) {
    // self and items are taken by value because the routine outlives the call that started it.
    // growth runs parallel to items: growth[i] belongs to items[i].
    const std::vector<HeroGrowth> growth = LeaderGrowthTogether(items);
    for (std::size_t i = 0; i < items.size(); ++i) {
        const Ref<EquipCanvasListItem> cell =
            self->_container.GetCachedItem(self->contentItemPrefab, self->contentRootRectTransform);
        cell->Initialize(items[i], [self](const EquipDataPtr& touched) { self->OnClickListItem(touched); });
        if (ContentsManager::IsOpen(ContentsManager::TimeSpace)) cell->ShowGrowth(growth[i]);
        co_await Seconds(0.2f);
    }
    if (items.empty()) co_await Seconds(0.2f);
    self->NameBest(items);
    // Reached after 0.2 seconds per tool, so 8 tools hold the player for about 1.6 seconds.
    self->exitGroupObject->SetActive(true);
    if (!items.empty()) co_return;
    co_await RealSeconds(kReadSeconds);
    // The player may have left during the wait, or the canvas may be gone.
    if (self && self->object().activeSelf()) self->OnClickExitButton();
}

void EquipBoxResultCanvas::OnClickListItem(const EquipDataPtr& equipData) {
    equipSmallStatusInfo->RefreshInfo(equipData, false);
    equipSmallStatusInfo->object().SetActive(false);  // it appears anew
    equipSmallStatusInfo->object().SetActive(true);
    // In seconds. Another touch starts them afresh.
    _materialSmallStatusInfoShowRemainTime = 2;
}

void EquipBoxResultCanvas::OnUpdate() {
    // At 0 or less no info is waiting to go, so the hiding below happens once when the time runs
    // out.
    if (_materialSmallStatusInfoShowRemainTime <= 0) return;
    _materialSmallStatusInfoShowRemainTime -= Time::delta();
    if (_materialSmallStatusInfoShowRemainTime <= 0) equipSmallStatusInfo->object().SetActive(false);
}

void EquipBoxResultCanvas::OnClickExitButton() {
    object().SetActive(false);
    RandomBoxScreenCanvas::Hide();
}

void EquipBoxResultCanvas::OnClickUseButton() {
    // Closing comes first, so that ToolChoice starts with this canvas and the box screen out of
    // the way.
    OnClickExitButton();
    ToolChoice::TakeBestOrAsk();
}
