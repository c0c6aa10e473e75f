/*
 * Holds the pages on which a tool grows and offers them materials. RefreshInfo sets the tool and
 * opens a page, which is made once and kept. RefreshGrid gathers the tools that may be used up for
 * a kind of growth and hands them to the picker, which asks the open page whether each can be
 * taken. A changed pick comes back through OnChangedMaterial and goes on to the page. _lastIndex
 * names the open page throughout, so it has to be set before any of this.
 */
#include "game/equip/equip_info_growth_canvas.h"

#include "data/equip_rows.h"
#include "engine/core/scene.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/toggle.h"
#include "game/account/contents_manager.h"
#include "game/account/time_space_data.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/equip/equip_growth_page.h"
#include "game/equip/equip_info_ground.h"
#include "game/equip/equip_list_canvas.h"
#include "game/equip/equip_list_status_info.h"
#include "game/equip/equip_order.h"
#include "game/equip/equip_pick.h"

namespace {

/// Of the texts about materials.
std::string NameOf(EquipInfoGrowthCanvas::eGrowthGridType gridType, bool amplifyMain) {
    switch (gridType) {
        case EquipInfoGrowthCanvas::Enhance:
            return "Enhance";
        case EquipInfoGrowthCanvas::Transfer:
            return "Transfer";
        case EquipInfoGrowthCanvas::Transmute:
            return "Transmute";
        case EquipInfoGrowthCanvas::Amplify:
            return amplifyMain ? "AmplifyMain" : "AmplifyRandom";
    }
    return "";
}

constexpr float kLowerPanel = -606;

}  // namespace

void EquipInfoGrowthCanvas::Describe(Fields& fields) {
    using E = EquipInfoGrowthCanvas;
    fields.Add<&E::currencySmallInfo, &E::innerMenuPrefabList, &E::innerMenuRootTransform, &E::menuButtonList,
               &E::menuRootObject, &E::selectMaterialText, &E::selectCountText, &E::emptyText, &E::pick,
               &E::OnClickMenuButton1, &E::OnClickMenuButton2, &E::OnClickBackButton, &E::OnClickHomeButton>();
}

// ---- Opening and closing

void EquipInfoGrowthCanvas::OnStart() {
    // Asked once, at the start: the menu stays hidden if the option isn't known by then.
    menuRootObject->SetActive(ContentsManager::IsKnown(ContentsManager::EquipOption));
}

void EquipInfoGrowthCanvas::OnEnabled() {
    pick->changed = Bind([this] { OnChangedMaterial(); });
    // An index of -1 means that no page is open, as before the first RefreshInfo and after
    // OnClosed. Otherwise the canvas is seen again, and the page may keep its state.
    if (_lastIndex >= 0) _pages[std::size_t(_lastIndex)]->RestoreInfo(_equipData);
    StackCanvas::Push(object(), false, {}, Bind([this] { OnClosed(); }));
}

void EquipInfoGrowthCanvas::OnDisabled() {
    // At the end of a scene the pages and the stand may already be gone.
    if (Scene::ending()) return;
    for (const Ref<EquipGrowthPage>& page : _pages)
        if (page) page->object().SetActive(false);
    // OnClosed was handed to Push; if Pop returns false, it is called from here instead.
    if (!StackCanvas::Pop(object())) OnClosed();
}

void EquipInfoGrowthCanvas::OnClosed() {
    // Without this, opening the same page for the next tool would end at the first check of
    // OnValueChangedToggle, and the page would go on showing the old one.
    _lastIndex = -1;
    if (EquipInfoGround::Exists()) EquipInfoGround::instance().RestoreDiffMode();
}

void EquipInfoGrowthCanvas::RefreshInfo(int menuIndex, const EquipDataPtr& equipData) {
    // Set first, because the page receives it from OnValueChangedToggle.
    _equipData = equipData;
    OnValueChangedToggle(menuIndex);
    if (!equipData->newEquip) return;
    // Opening a tool is what makes it no longer new, and the list has to be drawn again to lose
    // the mark.
    equipData->newEquip = false;
    if (EquipListCanvas::Exists()) EquipListCanvas::instance().RefreshGrid(false, false);
}

/// Pages are made when they are first seen, and kept.
void EquipInfoGrowthCanvas::OnValueChangedToggle(int index) {
    if (index == _lastIndex) return;
    // Set before the toggle and the page are touched, since RefreshGrid and OnChangedMaterial find
    // the page by it.
    _lastIndex = index;
    // Adds empty places the first time and changes nothing later.
    _pages.resize(innerMenuPrefabList.size());
    Ref<EquipGrowthPage>& page = _pages[std::size_t(index)];
    if (!page)
        page = Instantiate(innerMenuPrefabList[std::size_t(index)], innerMenuRootTransform.Get())
                   ->GetInChildren<EquipGrowthPage>();
    menuButtonList[std::size_t(index)]->SetOn(true);
    for (const Ref<EquipGrowthPage>& other : _pages)
        if (other) other->object().SetActive(other == page);
    page->RefreshInfo(_equipData);
}

// ---- Materials

void EquipInfoGrowthCanvas::RefreshGrid(eGrowthGridType gridType, bool amplifyMain, const std::string& whyNothing) {
    // A reason in `whyNothing` rules out materials altogether: none are gathered, and the reason
    // takes the place of the text about an empty list.
    const bool canGrow = whyNothing.empty();
    std::vector<EquipDataPtr> materials;
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
        for (const EquipDataPtr& item : TimeSpaceData::instance().GetEquipListByType(slot))
            if (canGrow && IsMaterial(*item, gridType, amplifyMain)) materials.push_back(item);
    // For a transfer the best source stands first, otherwise the tools that are the least loss.
    SortEquip(materials, gridType == Transfer ? eEquipOrder::MostValuable : eEquipOrder::LeastValuable);

    const std::string name = NameOf(gridType, amplifyMain);
    // Affects the text only. For enhancing, the key is EquipUI_NoMaterialForEnhance, with Superior
    // added if the tool takes its own kind.
    const bool takesOwnKind = gridType == Enhance && _equipData->cachedEquipTableData()->TakesOwnKind();
    SetLocalizedText(selectMaterialText, canGrow ? GetString("EquipUI_MaterialFor" + name) : "");
    SetLocalizedText(
        emptyText, canGrow ? GetString("EquipUI_NoMaterialFor" + name + (takesOwnKind ? "Superior" : "")) : whyNothing);
    // Has to come before the list is moved into the picker, after which it can't be relied on.
    emptyText->object().SetActive(materials.empty());
    // Holds the page that is open now; the next RefreshGrid replaces it.
    pick->canPick = [page = _pages[std::size_t(_lastIndex)]](const EquipDataPtr& item) { return page->CanUse(item); };
    pick->Show(std::move(materials), gridType == Enhance || gridType == Amplify, gridType == Transfer);
    selectCountText->text = canGrow ? pick->GetCountText() : "";
    // The page of the fittings has room below its few materials only.
    const bool isAboutFittings = gridType == Amplify || gridType == Transmute;
    pick->materialSmallStatusInfo->Need<Rect>().SetAnchoredPosition({0, isAboutFittings ? kLowerPanel : 0});
}

// Decides by kind of growth whether a tool may be used up. Locked tools and the growing tool
// itself are refused in any case, and worn ones except for a transfer.
bool EquipInfoGrowthCanvas::IsMaterial(const EquipData& item, eGrowthGridType gridType, bool amplifyMain) const {
    if (item.isLock || item.uniqueId == _equipData->uniqueId) return false;
    if (gridType != Transfer && TimeSpaceData::instance().IsEquipped(item)) return false;
    const EquipTableData &row = *item.cachedEquipTableData(), &target = *_equipData->cachedEquipTableData();
    const bool sameType = row.equipType == target.equipType;
    switch (gridType) {
        case Enhance:
            return target.Takes(row);
        case Transfer:
            // For a target of grade 3 at level 4, a tool of grade 2 at level 1 will do, and so
            // will grade 3 at level 5. Grade 3 at level 4 has nothing to add, and grade 4 is
            // refused at any level.
            return sameType && item.enhanceLevel > 0 &&
                   (row.grade < target.grade ||
                    (row.grade == target.grade && item.enhanceLevel > _equipData->enhanceLevel));
        case Transmute:
            // The type doesn't matter here, unlike below.
            return row.grade == target.grade;
        case Amplify:
            // The main status takes the very same tool, the random ones any of the same type and
            // grade.
            return amplifyMain ? item.equipId == _equipData->equipId : sameType && row.grade == target.grade;
    }
    return false;
}

void EquipInfoGrowthCanvas::OnChangedMaterial() {
    selectCountText->text = pick->GetCountText();
    _pages[std::size_t(_lastIndex)]->OnChangedMaterial();
}

const std::vector<EquipDataPtr>& EquipInfoGrowthCanvas::listMultiSelectEquipData() const {
    // This is the picker's own list and changes with it, so whoever needs it for longer has to
    // copy it.
    return pick->picked();
}

EquipDataPtr EquipInfoGrowthCanvas::selectedEquipData() const {
    // Null while nothing is picked, otherwise the first one picked, even if there are more.
    return pick->picked().empty() ? nullptr : pick->picked().front();
}

// ---- Buttons

void EquipInfoGrowthCanvas::OnClickBackButton() {
    // Closing happens in OnDisabled, which follows from this.
    object().SetActive(false);
}

void EquipInfoGrowthCanvas::OnClickHomeButton() {
    SceneNews::home();
}
