/*
 * Fills and sizes one perk cell and hands a tap on it to PauseCanvas. Initialize has to run before
 * Select, which dereferences the stored pointer. The cell keeps only the address of the
 * LevelPackInfo, so that data must outlive it. Whether the cell is chosen is recorded only in the
 * active flag of selectObject, which OnUpdate reads to drive the growth.
 */
#include "game/run/pause_canvas_list_item.h"

#include "engine/core/scene_object.h"
#include "engine/ui/canvas/color_effects.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/basics/widgets/selectable_list_item.h"
#include "game/battle/perks/level_pack_look.h"
#include "game/battle/skill_processor.h"
#include "game/run/pause_canvas.h"

void PauseCanvasListItem::Describe(Fields& fields) {
    using P = PauseCanvasListItem;
    fields.Add<&P::contentRectTransform, &P::iconImage, &P::gradient, &P::levelText, &P::exclusiveText,
               &P::selectObject, &P::OnClickButton>();
}

void PauseCanvasListItem::Initialize(const LevelPackInfo& levelPackInfo) {
    _levelPackInfo = &levelPackInfo;
    // A cell that is filled again shows no icon of its former perk while the new one loads.
    iconImage->sprite = nullptr;
    AddressableAssetLoadManager::GetAddressableSprite(levelPackInfo.iconAddress,
                                                      Bind([this, &levelPackInfo](const Asset<Sprite>& sprite) {
                                                          // The sprite may arrive after the cell was given
                                                          // another perk. Comparing addresses drops such a
                                                          // late answer.
                                                          if (_levelPackInfo == &levelPackInfo)
                                                              iconImage->sprite = sprite;
                                                      }));
    ShowLevelPackColor(gradient, levelPackInfo.kind, levelPackInfo.colored);
    SetLocalizedText(levelText, GetString("GameUI_Lv", levelPackInfo.stackCount));
    exclusiveText->SetActive(levelPackInfo.exclusive);
    selectObject->SetActive(false);
}

void PauseCanvasListItem::SetSize(float size) {
    // A cell of 100 gets an icon of 60.
    constexpr float kIcon = 0.6f;
    contentRectTransform->SetSize(Vec2(size));
    iconImage->Need<Rect>().SetSize(Vec2(kIcon * size));
}

void PauseCanvasListItem::Select() {
    PauseCanvas::instance().OnClickListItem(*_levelPackInfo);
    // Set after the call to the canvas, so this mark ends up on whatever that call does to the
    // marks.
    selectObject->SetActive(true);
}

void PauseCanvasListItem::OnClickButton() {
    Select();
    SoundManager::instance().PlaySFX("GridOn");
}

void PauseCanvasListItem::OnUpdate() {
    SelectableListItem::Grow(*contentRectTransform, selectObject->activeSelf());
}
