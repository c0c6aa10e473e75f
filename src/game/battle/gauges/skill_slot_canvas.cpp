/*
 * Holds the one icon in use and passes changes of SP on to it. InitializeSkillSlot has to come
 * first: until it has found an action named Ultimate the icon is null, and the other calls do
 * nothing or give an empty button.
 */
#include "game/battle/gauges/skill_slot_canvas.h"

#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/rect.h"
#include "game/battle/action_controller.h"
#include "game/battle/gauges/skill_slot_icon.h"
#include "game/battle/player_actor.h"

void SkillSlotCanvas::Describe(Fields& fields) {
    fields.Add<&SkillSlotCanvas::skillSlotIconPrefab, &SkillSlotCanvas::ultimateSkillSlotTransform>();
}

void SkillSlotCanvas::InitializeSkillSlot(PlayerActor& playerActor) {
    // Comes before the search, so that a hero without the action does not keep the icon of the one
    // before.
    HideSkillSlot();
    const ActionInfo* actionInfo = playerActor.actionController->GetActionInfoByName("Ultimate");
    if (!actionInfo) return;
    _ultimateSkillSlotIcon = _container.GetCachedItem(skillSlotIconPrefab, ultimateSkillSlotTransform);
    _ultimateSkillSlotIcon->Initialize(playerActor, *actionInfo);
}

void SkillSlotCanvas::HideSkillSlot() {
    if (_ultimateSkillSlotIcon) _ultimateSkillSlotIcon->object().SetActive(false);
    _ultimateSkillSlotIcon = nullptr;
}

void SkillSlotCanvas::OnChangedSP(PlayerActor& playerActor) {
    if (_ultimateSkillSlotIcon) _ultimateSkillSlotIcon->OnChangedSP(playerActor);
}

void SkillSlotCanvas::SetIgnoreSpBlink(bool ignoreBlink) {
    if (_ultimateSkillSlotIcon) _ultimateSkillSlotIcon->SetIgnoreSpBlink(ignoreBlink);
}

RoundButton SkillSlotCanvas::GetButton() const {
    if (!_ultimateSkillSlotIcon) return {};
    // From canvas units to pixels: a width of 160 at a scale of 1.5 gives a radius of 120.
    const float width = _ultimateSkillSlotIcon->Need<Rect>().width();
    return {Vec2(_ultimateSkillSlotIcon->transform().position()), width / 2 * Need<Canvas>().scaleFactor()};
}
