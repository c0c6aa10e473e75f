/*
 * Fills one cell with a tool and passes clicks on to whoever lists it. Initialize sets everything
 * up for another tool, and RefreshStatus repeats only what can change on the same one: level, lock
 * and growth. The cell keeps a shared pointer to the tool, so a refresh reads its present values.
 */
#include "game/equip/equip_canvas_list_item.h"

#include "data/equip_rows.h"
#include "data/text_format.h"
#include "engine/core/scene_object.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/contents_manager.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/widgets/selectable_list_item.h"
#include "game/equip/equip_grade_mark.h"
#include "game/equip/leader_score.h"

void EquipCanvasListItem::Describe(Fields& fields) {
    using E = EquipCanvasListItem;
    fields.Add<&E::contentRectTransform, &E::equipIconImage, &E::gradeMark, &E::enhanceLevelText, &E::optionObjectList,
               &E::lockImage, &E::equippedText, &E::selectObject, &E::alarmObject, &E::gainText, &E::OnClickButton>();
    fields.AddOptional<&E::betterObject>();
}

void EquipCanvasListItem::Initialize(const EquipDataPtr& shownEquipData, ClickAction clickCallback) {
    equipData = shownEquipData;
    _clickAction = std::move(clickCallback);
    const EquipTableData& row = *equipData->cachedEquipTableData();
    // The picture arrives later, and until then a reused cell would show that of its former tool.
    equipIconImage->sprite = {};
    AddressableAssetLoadManager::GetAddressableSprite(
        row.shotAddress, Bind([this, wanted = equipData](const Asset<Sprite>& sprite) {
            if (equipData == wanted) equipIconImage->sprite = sprite;  // else the cell shows another one by now
        }));
    gradeMark->Show(row);
    // With 3 marks and 2 options the first two are on and the third is off. Options beyond the
    // number of marks aren't shown.
    for (std::size_t i = 0; i < optionObjectList.size(); ++i)
        optionObjectList[i]->SetActive(int(i) < equipData->optionCount());
    // Marks left by the former tool are cleared here, so whoever wants them has to set them after
    // Initialize.
    equippedText->SetActive(false);
    ShowSelectObject(false);
    ShowAlarm(false);
    contentRectTransform->SetAnchoredPosition(Vec2(0));
    RefreshStatus();
}

void EquipCanvasListItem::RefreshStatus() {
    ShowEnhanceLevel(equipData->enhanceLevel);
    lockImage->SetActive(equipData->isLock);
    // Until TimeSpace is open no comparison with the leader is made.
    ShowGrowth(ContentsManager::IsOpen(ContentsManager::TimeSpace) ? LeaderGrowthBy(equipData) : HeroGrowth());
}

void EquipCanvasListItem::ShowGrowth(const HeroGrowth& growth) {
    // Only harder hits count, so a tool that merely adds health gets no mark. A growth of 12 reads
    // "+12%".
    const bool isBetter = growth.HitsHarder() > 0;
    if (betterObject) betterObject->SetActive(isBetter);
    gainText->text = isBetter ? FormatText("+{0}%", {growth.HitsHarder()}) : "";
}

void EquipCanvasListItem::ShowEnhanceLevel(int enhanceLevel) {
    // Level 3 reads "+3", and level 0 leaves the text empty.
    enhanceLevelText->text = enhanceLevel > 0 ? '+' + std::to_string(enhanceLevel) : "";
}

void EquipCanvasListItem::ShowSelectObject(bool show) {
    selectObject->SetActive(show);
}

void EquipCanvasListItem::ShowAlarm(bool show) {
    alarmObject->SetActive(show);
}

void EquipCanvasListItem::OnClickButton() {
    // Called through a copy, because the action may initialize this cell again and so replace the
    // one that is running.
    if (const ClickAction action = _clickAction) action(equipData);
    SoundManager::instance().PlaySFX(selectObject->activeSelf() ? "GridOff" : "GridOn");
}

void EquipCanvasListItem::OnUpdate() {
    // Runs at each update, so the size follows the select mark without ShowSelectObject having to
    // start anything.
    SelectableListItem::Grow(*contentRectTransform, selectObject->activeSelf());
}
