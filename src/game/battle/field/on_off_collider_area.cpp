/*
 * A lamp that burns for a set time once somebody of the player's side touches it, and then needs a
 * rest before it can burn again. The trigger callbacks light it, and the update runs down first
 * the burning time and then the rest; when both are zero it is ready. Lighting it passes the same
 * duration to the monsters alive at that moment. While it is dark, the update also looks for a
 * monster in hiding and points the player to the lamp.
 */
#include "game/battle/field/on_off_collider_area.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "game/battle/action_controller.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/creating_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/player_side.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/floating_damage_text_root_canvas.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"

void OnOffColliderArea::Describe(Fields& fields) {
    using O = OnOffColliderArea;
    fields.Add<&O::activeDuration, &O::cooltimeDuration, &O::activeGroundEffectObject, &O::activeOrbEffectObject,
               &O::gaugeRootObject, &O::gaugeSlider, &O::worldCanvas, &O::cooltimeRootObject, &O::cooltimeText,
               &O::soughtObject>();
}

void OnOffColliderArea::Activate(const Collider& collider) {
    // This is called on staying as well as on entering, so the running times must turn it away.
    // Whoever stays inside lights it again as soon as the rest is over: with 10 and 3 seconds,
    // about every 13.
    if (activeRemainTime > 0 || _cooltimeRemainTime > 0 || !FindPlayerSideActor(collider)) return;
    activeRemainTime = activeDuration;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
        OnOffColliderAffector::OnLight(*monster->affectorProcessor, activeDuration);
    ShowLit(true);
}

// Called with true when it is lit and with false when the rest begins. The canvas is on in both
// cases, as it is needed for the gauge and for the countdown; it goes off when the rest ends.
void OnOffColliderArea::ShowLit(bool lit) {
    activeGroundEffectObject->SetActive(lit);
    activeOrbEffectObject->SetActive(lit);
    gaugeRootObject->SetActive(lit);
    cooltimeRootObject->SetActive(!lit);
    // From now on the notice about the lamp is no longer given, until the area has been disabled.
    _wasLit = true;
    worldCanvas->SetActive(true);
    gaugeSlider->SetValue(1);
}

void OnOffColliderArea::OnUpdate() {
    constexpr float kSeconds = 4;
    const MonsterActor* hiding = activeRemainTime > 0 ? nullptr : FindWhoHides();
    // The mark shows just when stepping in would help: somebody hides, and the lamp is neither
    // burning nor resting.
    soughtObject->SetActive(hiding && _cooltimeRemainTime <= 0);
    if (hiding && !_wasLit) BattleToastCanvas::TellOfSmallFoe(*hiding, "GameUI_Beacon", kSeconds, false);
    if (hiding) TellOfBlowsInVain();
    if (activeRemainTime > 0) {
        // Held at zero, so the gauge never gets a negative share. With 2.5 of 10 seconds left it
        // stands at 0.25.
        activeRemainTime = std::max(activeRemainTime - Time::delta(), 0.f);
        gaugeSlider->SetValue(activeRemainTime / activeDuration);
        if (activeRemainTime > 0) return;
        ShowLit(false);
        // There is no return after this: the rest starts counting in the same update, so the
        // countdown has its text in the frame in which it appears.
        _cooltimeRemainTime = cooltimeDuration;
    }
    if (_cooltimeRemainTime > 0) UpdateCooltime();
}

// Gives the first in the list, not the nearest, or null if nobody hides.
MonsterActor* OnOffColliderArea::FindWhoHides() {
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
        if (monster && OnOffColliderAffector::IsActive(*monster->affectorProcessor)) return monster.Get();
    return nullptr;
}

/// Blows pass through whoever stands in the dark: without a word that looks like a fault.
void OnOffColliderArea::TellOfBlowsInVain() {
    constexpr double kRest = 2;
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    if (!hero || Time::now() - _lastInVain < kRest) return;
    const Collider* target = hero->targetingProcessor->GetTarget();
    // The collider may sit on a part of the monster, so the monster is sought among its parents.
    MonsterActor* struck = target ? target->object().GetInParents<MonsterActor>() : nullptr;
    if (!struck || !OnOffColliderAffector::IsActive(*struck->affectorProcessor) ||
        !hero->actionController->mecanimState->IsState(eMecanimState::Attack))
        return;
    // Noted only when the word is really shown, so an update without a blow does not delay the
    // next one.
    _lastInVain = Time::now();
    FloatingDamageTextRootCanvas::instance().ShowText(eFloatingDamageType::Invincible, *struck);
}

void OnOffColliderArea::UpdateCooltime() {
    _cooltimeRemainTime = std::max(_cooltimeRemainTime - Time::delta(), 0.f);
    // Above one second it counts whole seconds upwards, so 2.4 reads 3; below that it shows
    // tenths, so 0.42 reads 0.4.
    cooltimeText->text = _cooltimeRemainTime > 1 ? std::to_string(int(_cooltimeRemainTime + 1))
                                                 : fmt::format("{:.1f}", _cooltimeRemainTime);
    if (_cooltimeRemainTime == 0) worldCanvas->SetActive(false);
}

// Both times are cleared too, so an area that is enabled again is dark and can be lit at once.
void OnOffColliderArea::OnDisabled() {
    activeGroundEffectObject->SetActive(false);
    activeOrbEffectObject->SetActive(false);
    worldCanvas->SetActive(false);
    soughtObject->SetActive(false);
    activeRemainTime = _cooltimeRemainTime = 0;
    _wasLit = false;
}
