/*
 * Takes tools apart for points that fill a crate, and builds a tool or diamonds from those points.
 * ShowMode turns the screen between the two, and whether the grid of tools is active then tells
 * OnMultiSelectMaterial which one is on. The main button leads through checks and questions to
 * DeconstructEquip or ReconstructEquip; each settles chance here, sends a request and goes on in
 * an OnRecv method when the reply comes. Points are kept in TimeSpaceData and read anew through
 * Points(), while the diamonds to be shown wait in _addDia.
 */
#include "game/shop/boxes/equip_reconstruct_canvas.h"

#include <algorithm>
#include <cmath>

#include "data/drops.h"
#include "data/equip_rows.h"
#include "data/text_format.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/switch.h"
#include "engine/ui/widgets/text.h"
#include "game/account/event_manager.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/time_space_data.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/basics/dialogs/event_info_canvas.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/dialogs/yes_no_canvas.h"
#include "game/basics/screens/drag_threshold_controller.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_processor.h"
#include "game/equip/auto_select_canvas.h"
#include "game/equip/equip_grid.h"
#include "game/equip/equip_order.h"
#include "game/equip/equip_pick.h"
#include "game/shop/boxes/currency_box_result_canvas.h"
#include "game/shop/boxes/equip_box_result_canvas.h"
#include "game/shop/boxes/equip_reconstruct_ground.h"
#include "game/shop/random_box_screen_canvas.h"

namespace {

constexpr int BASE_GRADE = 4;  // from here on it is a pity
constexpr float kGreatSuccessChance = 0.1f;
constexpr float kDiamondsForPoint = 0.00075f;
constexpr float kDiamondSpread = 0.625f;

int Points() {
    return TimeSpaceData::instance().reconstructPoint;
}

float Filled(int points) {
    // Without the cast a division of whole numbers would give 0 for anything short of full.
    return float(points) / EquipReconstructCanvas::ReconstructPointMax;
}

/// Who has bad luck gets so many, a little more or less.
int Diamonds(int points, float luck) {
    // luck goes from -1 to 1 and shifts the sum by up to 0.625. 4000 points make 3, so bad luck
    // gives 2.375, rounded to 2, and good luck 3.625, rounded to 4. 1000 points with the worst
    // luck come to 0.125, which would round to 0 and is lifted to 1.
    return std::max(int(std::nearbyint(float(points) * kDiamondsForPoint + luck * kDiamondSpread)), 1);
}

}  // namespace

void EquipReconstructCanvas::Describe(Fields& fields) {
    EquipShowCanvasBase::Describe(fields);
    using E = EquipReconstructCanvas;
    fields.Add<&E::currencySmallInfo, &E::mainButtonText, &E::mainButton, &E::selectCountText, &E::noNeedText,
               &E::modeObject, &E::reconstructSwitch, &E::spareText, &E::buildText, &E::pearlsText, &E::autoSelectButton,
               &E::tooltipTargetTransform, &E::pick, &E::OnSwitchOnReconstruct, &E::OnSwitchOffReconstruct,
               &E::OnClickMainButton, &E::OnClickAutoSelect, &E::OnClickDetailButton>();
}

// ---- Opening and closing

void EquipReconstructCanvas::OnStart() {
    if (EventInfoCanvas::ShowReserved(EventManager::instance().reservedOpenReconstructEvent, "AlchemyUI_Crate"))
        EventManager::instance().CompleteServerEvent(EventManager::reconstruct);
}

void EquipReconstructCanvas::OnEnabled() {
    // True when another canvas had only covered this one; OnClosed has not run in between then.
    const bool isUncovered = StackCanvas::Push(object(), false, {}, Bind([this] { OnClosed(); }));
    DragThresholdController::instance().ApplyUIDragThreshold();
    SetInfoCameraMode(true);
    pick->changed = Bind([this] { OnMultiSelectMaterial(); });
    // Counts what is held and what is picked together: with a maximum of 100 and 70 held, picks
    // worth 30 make it full.
    pick->isFull = [this] { return Points() + GetPoints(pick->picked()) >= ReconstructPointMax; };
    // Before ShowMode, which counts the spare points from the grid.
    ShowSpareTools();

    const bool isFull = Points() >= ReconstructPointMax;
    // Only a switch that stands wrong is flipped, leaving ShowMode to its handlers; where it
    // already stands right no flip comes, so ShowMode is called here.
    reconstructSwitch->isOn == isFull ? ShowMode(isFull) : reconstructSwitch->Flip();
    EquipReconstructGround::instance().SetBaseValue(Filled(Points()));
    if (isUncovered && Points() == 0) ShowToast("AlchemyUI_ReconstructModeOff");  // he has looked at what was built
}

void EquipReconstructCanvas::ShowSpareTools() {
    std::vector<EquipDataPtr> items = ListSpareEquip();
    SortEquip(items, eEquipOrder::LeastValuable);
    pick->Show(std::move(items));
}

/// The stage is left in any case: boxes are opened before the player.
void EquipReconstructCanvas::OnDisabled() {
    // At the end of the scene the managers used below may already be gone.
    if (Scene::ending()) return;
    DragThresholdController::instance().ResetUIDragThreshold();
    // True when another canvas merely covers this one; the reset of new equipment then waits for
    // the real close.
    const bool isCovered = StackCanvas::Pop(object());
    SetInfoCameraMode(false);
    if (!isCovered) OnClosed();
}

void EquipReconstructCanvas::OnClosed() {
    TimeSpaceData::instance().ResetNewEquip();
}

// ---- Taking apart, or building

void EquipReconstructCanvas::OnSwitchOnReconstruct() {
    ShowMode(true);
}

void EquipReconstructCanvas::OnSwitchOffReconstruct() {
    ShowMode(false);
}

void EquipReconstructCanvas::ShowMode(bool reconstruct) {
    const bool canBuild = Points() >= ReconstructMinimumLimit;
    // There is a choice only from ReconstructMinimumLimit up to just below the maximum: less can't
    // be built from, and a full crate has no room for more.
    modeObject->SetActive(canBuild && Points() < ReconstructPointMax);
    SetLocalizedText(buildText,
                     canBuild ? GetString("AlchemyUI_Out")
                              : GetString("AlchemyUI_OutFrom", ReconstructMinimumLimit * 100 / ReconstructPointMax));
    // How full the crate would be with all the spare tools: with a maximum of 200, 50 held and 100
    // spare make 75 percent. The cap keeps it at 100.
    const int full = int(100 * Filled(std::min(Points() + GetSparePoints(), ReconstructPointMax)));
    SetLocalizedText(spareText,
                     GetSparePoints() > 0 ? GetString("AlchemyUI_InFills", full) : GetString("AlchemyUI_InTools"));
    // Below the limit the range is told for the smallest crate that can be built, not for the
    // points held.
    const int least = std::max(Points(), ReconstructMinimumLimit);
    SetLocalizedText(pearlsText, GetString("AlchemyUI_OutPearls", Diamonds(least, -1), Diamonds(least, 1)));
    SetLocalizedText(mainButtonText, GetString(reconstruct ? "AlchemyUI_ReconstructBig" : "AlchemyUI_DeconstructBig"));
    SetLocalizedText(noNeedText, GetString(reconstruct ? "AlchemyUI_NoNeedMaterial" : "GameUI_EmptyEquip"));
    autoSelectButton->SetActive(!reconstruct);
    selectCountText->object().SetActive(!reconstruct);
    // Must come before the last line: OnMultiSelectMaterial reads the mode from this object.
    pick->grid->object().SetActive(!reconstruct);
    reconstruct ? pick->Clear() : OnMultiSelectMaterial();
}

void EquipReconstructCanvas::OnMultiSelectMaterial() {
    const bool reconstruct = !pick->grid->object().activeSelf();
    selectCountText->text = pick->GetCountOrInventoryText();
    noNeedText->object().SetActive(reconstruct || pick->grid->items().empty());
    mainButton->flat = !reconstruct && pick->picked().empty();
    // The share of the picks alone: the points already held were given as the base value.
    EquipReconstructGround::instance().SetTargetValue(Filled(GetPoints(pick->picked())));
}

void EquipReconstructCanvas::OnClickMainButton() {
    const std::vector<EquipDataPtr>& items = pick->picked();
    // Room in the inventory is checked first, since building may grant a tool. A full crate is
    // built without a question, as there is nothing left to gain by waiting.
    if (reconstructSwitch->isOn) {
        if (TimeSpaceData::instance().IsInventoryVisualMax()) return ShowToast("GameUI_ManageInventory");
        if (Points() >= ReconstructPointMax) return ReconstructEquip();
        const std::string chance = FormatText("{0:0}", {Filled(Points()) * 100});
        return YesNoCanvas::instance().ShowCanvas(
            true, GetString("AlchemyUI_CrateName"),
            GetString("AlchemyUI_ReconstructConfirm", chance, Diamonds(Points(), -1), Diamonds(Points(), 1)),
            GetString("AlchemyUI_ReconstructBig"), Bind([this] { ReconstructEquip(); }));
    }
    if (items.empty()) return ShowToast("EquipUI_SelectMaterial");
    // One picked tool of grade 4 or more is enough to ask; grade 3 and below goes at once.
    const bool isPity = std::any_of(items.begin(), items.end(), [](const EquipDataPtr& item) {
        return item->cachedEquipTableData()->grade >= BASE_GRADE;
    });
    isPity ? AskYesNo("AlchemyUI_CrateName", "AlchemyUI_WarningDeconstruct", "AlchemyUI_DeconstructBig",
                      Bind([this] { DeconstructEquip(); }))
           : DeconstructEquip();
}

// ---- Taking apart

int EquipReconstructCanvas::GetPoints(const std::vector<EquipDataPtr>& items) {
    int points = 0;
    for (const EquipDataPtr& item : items) {
        const InnerGradeTableData* row =
            TableDataManager::instance().FindInnerGradeTableData(item->cachedEquipTableData()->innerGrade);
        // A tool whose inner grade has no row counts as 0 points.
        if (row) points += row->reconstructPoint;
    }
    return points;
}

/// Of all that nobody would miss.
int EquipReconstructCanvas::GetSparePoints() const {
    // A copy, so that erasing doesn't take tools out of the grid.
    std::vector<EquipDataPtr> spare = pick->grid->items();
    std::erase_if(spare, [](const EquipDataPtr& item) {
        return item->cachedEquipTableData()->grade >= BASE_GRADE;
    });
    return GetPoints(spare);
}

/// Now and then everything counts double. What is not needed any more then stays with the player.
void EquipReconstructCanvas::DeconstructEquip() {
    // Copied, because the list may be cut and must last until the reply.
    std::vector<EquipDataPtr> items = pick->picked();
    const int room = ReconstructPointMax - Points();
    const bool greatSuccess = Random::global().Value() < kGreatSuccessChance;
    const int factor = greatSuccess ? 2 : 1;
    const std::size_t count = items.size();
    // Doubled points may fill the crate with fewer tools, so the list is cut at the first count
    // that suffices; the cut also ends the loop. With room for 100 and three tools of 30 each, one
    // gives 60 and two give 120: the third stays, and 100 points are asked for.
    if (greatSuccess)
        for (std::size_t used = 1; used < items.size(); ++used)
            if (factor * GetPoints({items.begin(), items.begin() + std::ptrdiff_t(used)}) >= room) items.resize(used);
    const bool leftEquip = items.size() < count;
    PlayFabApiManager::instance().RequestDeconstructEquip(
        items, std::min(factor * GetPoints(items), room),
        Bind([=, this] { OnRecvDeconstructEquip(items, greatSuccess, leftEquip); }));
}

void EquipReconstructCanvas::OnRecvDeconstructEquip(const std::vector<EquipDataPtr>& gone, bool greatSuccess,
                                                    bool leftEquip) {
    const bool isFull = Points() >= ReconstructPointMax;
    const int full = int(100 * Filled(Points()));
    EquipReconstructGround::instance().SetDeconstructResult(greatSuccess, Filled(Points()));
    // Before ShowMode, which counts the spare points of what remains.
    pick->RemoveFromGrid(gone);
    isFull ? reconstructSwitch->Flip() : ShowMode(false);
    // The first case that fits is told: tools left over go before a full crate, and that before
    // great success. Each text is given the number of tools gone and the percent filled.
    ToastCanvas::instance().ShowToast(GetString(leftEquip      ? "AlchemyUI_ResultLeftEquip"
                                                : isFull       ? "AlchemyUI_ReconstructModeOn"
                                                : greatSuccess ? "AlchemyUI_ResultGreatSuccess"
                                                               : "AlchemyUI_ResultSuccess",
                                                int(gone.size()), full));
}

// ---- Building

void EquipReconstructCanvas::ReconstructEquip() {
    Random& dice = Random::global();
    // The share filled is the chance of a tool: at 60 percent a draw up to 0.6 builds one, and a
    // higher one gives diamonds.
    if (dice.Value() <= Filled(Points())) {
        const Ref<DropProcessor> reward = DropProcessor::DropReward(DropIds::kBuiltEquip);
        return PlayFabApiManager::instance().RequestReconstructEquip(
            DropManager::instance().GetLobbyDropItemInfo(), 0,
            Bind([=, this](bool, const std::string& itmRet) { OnRecvReconstructEquip(itmRet, reward); }));
    }
    // Kept in a member because the reply and the reveal need the sum after this call has ended.
    _addDia = Diamonds(Points(), dice.Range(-1, 1));
    PlayFabApiManager::instance().RequestReconstructEquip(
        {}, _addDia, Bind([this](bool, const std::string&) { OnRecvReconstructDia(); }));
}

void EquipReconstructCanvas::OnRecvReconstructEquip(const std::string& itemGrantString,
                                                    const Ref<DropProcessor>& reward) {
    DropManager::instance().ClearLobbyDropInfo();
    const EquipDataPtr item = TimeSpaceData::instance().OnRecvGrantEquip(itemGrantString, 1);
    // Without a granted item there is nothing to reveal.
    if (!item) return;
    RandomBoxScreenCanvas::Reveal(RandomBoxScreenCanvas::Equip1, reward,
                                  [item] { EquipBoxResultCanvas::Show({item}); });
}

void EquipReconstructCanvas::OnRecvReconstructDia() {
    DropManager::instance().builtDiamonds = _addDia;
    const Ref<DropProcessor> reward = DropProcessor::DropReward(DropIds::kBuiltDiamond);
    RandomBoxScreenCanvas::Reveal(RandomBoxScreenCanvas::Equip1, reward, Bind([this] {
                                      DropManager::instance().ClearLobbyDropInfo();
                                      // The wallet display waits for the end of the reveal;
                                      // earlier it would tell the sum beforehand.
                                      currencySmallInfo->RefreshInfo();
                                      CurrencyBoxResultCanvas::Show(0, _addDia, 0, false, true);
                                  }));
}

// ---- Other buttons

void EquipReconstructCanvas::OnClickAutoSelect() {
    AutoSelectCanvas::Open(pick, BASE_GRADE);
}

void EquipReconstructCanvas::OnClickDetailButton() {
    // In whole numbers: a maximum of 200 would make 120, a crate filled to 60 percent.
    constexpr int kExample = ReconstructPointMax * 6 / 10;
    ShowExplanation(GetString("AlchemyUI_ReconstructMore", Diamonds(kExample, -1), Diamonds(kExample, 1)),
                    tooltipTargetTransform);
}
