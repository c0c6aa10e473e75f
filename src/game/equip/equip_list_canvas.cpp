/*
 * Shows one slot of tools at a time: a grid of those not worn, a card for the picked one, a card
 * for the worn one and the worn model on the stage. ShowSlot sets the slot and then brings grid,
 * stage and cards in line with it; later changes enter through RefreshGrid, which fetches and
 * filters the list if asked, sorts it and picks again. The worn tool is not kept here but asked of
 * TimeSpaceData by slot. The cards report back through OnEquip, OnUnequip and the two close
 * methods.
 */
#include "game/equip/equip_list_canvas.h"

#include <algorithm>

#include "data/equip_rows.h"
#include "engine/core/settings.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/event_manager.h"
#include "game/account/time_space_data.h"
#include "game/basics/dialogs/event_info_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/equip/equip_grid.h"
#include "game/equip/equip_info_ground.h"
#include "game/equip/equip_list_status_info.h"
#include "game/equip/equip_order.h"
#include "game/equip/equip_sort_button.h"
#include "game/equip/equip_text.h"
#include "game/equip/equip_type_button.h"
#include "game/equip/loft/time_space_altar.h"
#include "game/equip/loft/time_space_ground.h"

namespace {

constexpr const char* kSortKey = "_EquipListSort";
// Multiplied before it is divided, since 3 / 4 alone would be 0 in whole numbers; a maximum of 200
// would give 150.
constexpr int kNearlyFull = TimeSpaceData::InventoryVisualMax * 3 / 4;  // until then nobody counts
// Left offsets of emptyHookCard: the first while nothing is picked, the second while the card of a
// picked tool stands beside it.
constexpr float kBesideSlots = 136, kBesideCard = 424;

/// Panels appear anew each time they show another tool.
void ShowPanel(const Ref<EquipListStatusInfo>& panel, const EquipDataPtr& equipData, bool equipped) {
    panel->object().SetActive(false);
    panel->RefreshInfo(equipData, equipped);
    panel->object().SetActive(true);
}

bool Contains(const std::vector<EquipDataPtr>& items, const EquipDataPtr& item) {
    return std::find(items.begin(), items.end(), item) != items.end();
}

}  // namespace

void EquipListCanvas::Describe(Fields& fields) {
    EquipShowCanvasBase::Describe(fields);
    using E = EquipListCanvas;
    fields.Add<&E::equipTypeButtonList, &E::diffStatusInfo, &E::equippedStatusInfo, &E::reopenButtonObject,
               &E::reopenEquippedStatusInfoTextObject, &E::detailButtonObject, &E::equipSortButton, &E::slotNameText,
               &E::emptyHookObject, &E::emptyHookCard, &E::emptyHookImage, &E::emptyHookText, &E::countText,
               &E::emptyEquipObject, &E::grid, &E::OnSelectEquipType, &E::OnClickEquippedInfoButton,
               &E::OnClickDetailButton>();
}

// ---- Opening and closing

void EquipListCanvas::OnStart() {
    EventManager& events = EventManager::instance();
    if (EventInfoCanvas::ShowReserved(events.reservedOpenEquipOptionEvent, "GameUI_OptionOpen", true))
        events.CompleteServerEvent(EventManager::powers);
}

void EquipListCanvas::OnEnabled() {
    // A negative sort type marks the first opening: the stored choice is read and the callbacks
    // are bound here, before the base class goes on.
    if (_currentSortType < 0) {
        _currentSortType = Settings::GetInt(kSortKey, EquipSortButton::Grade);
        equipSortButton->SetSortType(_currentSortType);
        equipSortButton->onChangedCallback = Bind([this](int sortType) { OnChangedSortType(sortType); });
        grid->clickAction = Bind([this](const EquipDataPtr& equipData) { OnClickListItem(equipData); });
    }
    reopenEquippedStatusInfoTextObject->SetActive(false);
    EquipShowCanvasBase::OnEnabled();
}

void EquipListCanvas::OnClosed() {
    EquipShowCanvasBase::OnClosed();
    TimeSpaceData::instance().ResetNewEquip();
}

// ---- Slots

EquipDataPtr EquipListCanvas::GetEquippedData() const {
    return TimeSpaceData::instance().GetEquippedDataByType(_currentEquipType);
}

// An opening from outside forgets that the player had closed the worn card, whereas
// OnSelectEquipType respects it.
void EquipListCanvas::RefreshInfo(int positionIndex) {
    _closeEquippedStatusInfoByUser = false;
    ShowSlot(positionIndex);
}

void EquipListCanvas::OnSelectEquipType(int positionIndex) {
    if (positionIndex != _currentEquipType) ShowSlot(positionIndex);
}

void EquipListCanvas::ShowSlot(int positionIndex) {
    // Set first, because GetEquippedData and RefreshInventory look up their tools by it.
    _currentEquipType = positionIndex;
    for (const Ref<EquipTypeButton>& button : equipTypeButtonList) {
        button->SetSelected(button->positionIndex == positionIndex);
        if (button->positionIndex != positionIndex) continue;
        SetLocalizedText(slotNameText, GetString(button->nameId));
        emptyHookImage->sprite = button->iconImage->sprite;
    }
    // Switched off before the grid is refreshed; otherwise RefreshInventory would find it showing
    // a tool of the former slot and set up the stage once more than needed.
    diffStatusInfo->object().SetActive(false);
    RefreshGrid(true, true);
    RefreshEquippedObject(false);
    // A worn card that the player has closed stays closed in the next slots too, with the button
    // to reopen it offered where something is worn.
    if (_closeEquippedStatusInfoByUser)
        reopenButtonObject->SetActive(bool(GetEquippedData()));
    else
        RefreshEquippedStatusInfo();
}

/// Without a worn tool there is nothing to open.
void EquipListCanvas::RefreshEquippedStatusInfo() {
    reopenButtonObject->SetActive(false);
    if (const EquipDataPtr equipped = GetEquippedData())
        ShowPanel(equippedStatusInfo, equipped, true);
    else
        equippedStatusInfo->object().SetActive(false);
}

void EquipListCanvas::RefreshDiffStatusInfo(const EquipDataPtr& equipData) {
    ShowPanel(diffStatusInfo, equipData, false);
    detailButtonObject->SetActive(false);
}

void EquipListCanvas::RefreshEquippedObject(bool playEquipAnimation) {
    emptyHookObject->SetActive(!GetEquippedData());
    if (const EquipDataPtr equipped = GetEquippedData())
        EquipInfoGround::instance().CreateEquipObject(equipped, playEquipAnimation);
    else
        EquipInfoGround::instance().ResetEquipObject();
}

// ---- The grid

void EquipListCanvas::RefreshGrid(bool refreshInventory, bool resetSelected) {
    if (refreshInventory) RefreshInventory();
    emptyEquipObject->SetActive(_listCurrentEquipData.empty());
    SetLocalizedText(emptyHookText,
                     GetString(_listCurrentEquipData.empty() ? "EquipUI_EmptyHookMore" : "EquipUI_EmptyHookHang"));
    // The sort type is used as an eEquipOrder by its number, so both enums must keep the same
    // order; from Amount on the list is left as it is.
    if (_currentSortType < EquipSortButton::Amount) SortEquip(_listCurrentEquipData, eEquipOrder(_currentSortType));
    grid->Show(_listCurrentEquipData, resetSelected);
    // A kept pick is shown afresh, since its values may have changed; RefreshInventory has already
    // cleared it if the tool is no longer in the list.
    OnClickListItem(resetSelected ? nullptr : _selectedEquipData);
}

void EquipListCanvas::RefreshInventory() {
    const TimeSpaceData& inventory = TimeSpaceData::instance();
    _listCurrentEquipData = inventory.GetEquipListByType(_currentEquipType);
    std::erase_if(_listCurrentEquipData, [&](const EquipDataPtr& item) { return inventory.IsEquipped(*item); });
    if (equippedStatusInfo->object().activeSelf()) RefreshEquippedStatusInfo();
    // The picked tool may have been used up or put on; then its card goes and the stage returns to
    // what is worn.
    if (diffStatusInfo->object().activeSelf() && !Contains(_listCurrentEquipData, diffStatusInfo->equipData())) {
        diffStatusInfo->object().SetActive(false);
        RefreshEquippedObject(false);
    }
    if (!Contains(_listCurrentEquipData, _selectedEquipData)) _selectedEquipData = nullptr;
    equipSortButton->object().SetActive(_listCurrentEquipData.size() > 1);
    countText->object().SetActive(inventory.inventoryItemCount() >= kNearlyFull);
    countText->text = InventoryCountText();
}

// Null unpicks but leaves diffStatusInfo as it is: the callers that need it gone switch it off
// themselves, or are called by that card while it closes.
void EquipListCanvas::OnClickListItem(const EquipDataPtr& equipData) {
    _selectedEquipData = equipData;
    grid->Select({equipData});
    // The note about an empty hook makes room for the card of what could hang there.
    emptyHookCard->SetOffsets({equipData ? kBesideCard : kBesideSlots, emptyHookCard->offsetMin().y},
                              emptyHookCard->offsetMax());
    if (equipData) RefreshDiffStatusInfo(equipData);
}

void EquipListCanvas::RefreshSelectedItem() {
    grid->RefreshStatus();
}

// Only the order changes, so nothing is fetched again and the pick survives.
void EquipListCanvas::OnChangedSortType(int sortType) {
    _currentSortType = sortType;
    Settings::Set(kSortKey, sortType);
    RefreshGrid(false, false);
}

// ---- What the panels tell

void EquipListCanvas::OnEquip(const EquipDataPtr& equipData) {
    if (equipData != _selectedEquipData) return;  // the player looks at something else by now
    RefreshEquippedObject(true);
    RefreshGrid(true, true);
    diffStatusInfo->object().SetActive(false);
    equippedStatusInfo->object().SetActive(false);
    reopenButtonObject->SetActive(true);
    equipData->newEquip = false;
    RefreshSlot(equipData->cachedEquipTableData()->equipType);
}

void EquipListCanvas::OnUnequip(const EquipDataPtr& equipData) {
    RefreshGrid(true, true);
    RefreshEquippedObject(false);
    diffStatusInfo->object().SetActive(false);
    equippedStatusInfo->object().SetActive(false);
    reopenButtonObject->SetActive(false);
    // The answer may come when another slot is open, so the slot is taken from the tool's own row.
    RefreshSlot(equipData->cachedEquipTableData()->equipType);
}

void EquipListCanvas::RefreshSlot(int positionIndex) {
    const auto slot = std::size_t(positionIndex);
    // Altars are looked up by index, and at() throws if the slot has none, while buttons are
    // matched by positionIndex and may stand in any order.
    if (TimeSpaceGround::Exists()) TimeSpaceGround::instance().timeSpaceAltarList.at(slot)->RefreshEquipObject();
    for (const Ref<EquipTypeButton>& button : equipTypeButtonList) {
        if (button->positionIndex != positionIndex) continue;
        button->RefreshAlarmObject();
        button->RefreshEquipGrade();
    }
}

// The card calls this before it switches itself off. The flag then keeps it closed from slot to
// slot, until the player reopens it or RefreshInfo opens the screen.
void EquipListCanvas::OnCloseEquippedStatusInfo() {
    reopenButtonObject->SetActive(true);
    reopenEquippedStatusInfoTextObject->SetActive(true);
    _closeEquippedStatusInfoByUser = true;
}

void EquipListCanvas::OnCloseDiffStatusInfo() {
    OnClickListItem(nullptr);
    // Offered only where a tool is worn and the stage is showing it, as OnClickDetailButton opens
    // the screen without choosing a tool.
    detailButtonObject->SetActive(GetEquippedData() && EquipInfoGround::instance().IsShowEquippedObject());
}

// ---- Buttons

void EquipListCanvas::OnClickEquippedInfoButton() {
    if (!GetEquippedData() || equippedStatusInfo->object().activeSelf()) return;
    reopenEquippedStatusInfoTextObject->SetActive(false);
    RefreshEquippedStatusInfo();
    SoundManager::instance().PlaySFX("GridOn");
    _closeEquippedStatusInfoByUser = false;
}

void EquipListCanvas::OnClickDetailButton() {
    UIInstanceManager::instance().ShowCanvasAsync("EquipInfoDetailCanvas");
}
