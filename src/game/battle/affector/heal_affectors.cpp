/*
 * Works out amounts of HP or SP from a table row and adds them to an actor's status. One effect
 * gives to its owner at once, one gives to whoever struck the owner, and one gives in ticks while
 * it lasts. All three take their maximum from MaximumOf and pass the result to Give, so that the
 * choice between HP and SP is made in one place. The row's iValue1 carries that choice from
 * beginning to end.
 */
#include "game/battle/affector/heal_affectors.h"

#include "engine/core/game_time.h"
#include "game/basics/dialogs/flash_canvas.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/gauges/skill_slot_canvas.h"
#include "game/looks/follow_transform.h"

namespace {

enum eWhat { Hp, Sp };

float MaximumOf(const ActorStatus& status, int what) {
    return status.GetValue(what == Sp ? eActorStatus::MaxSp : eActorStatus::MaxHp);
}

// A value that is neither of the two gives nothing, whereas MaximumOf would take it for HP.
void Give(ActorStatus& status, int what, float amount) {
    if (what == Hp) status.AddHP(amount);
    if (what == Sp) status.AddSP(amount);
}

}  // namespace

void HealAffector::Apply(Actor& actor, float ofMaximum, bool sp) {
    Row row;
    row.iValue1 = sp ? Sp : Hp;
    row.fValue3 = ofMaximum;
    actor.affectorProcessor->ExecuteAffectorValueWithoutTable(kType, row, &actor);
}

void HealAffector::ExecuteAffector(const Row& row, const HitParameter& hitParameter) {
    if (!IsOwnerAlive()) return;
    ActorStatus& status = *_actor->actorStatus;
    // With 400 of 1000 HP, fValue2 0.1, fValue3 0.05, fValue4 0.5 and a blow of 60, this gives 40
    // + 50 + 30 = 120. Only the first share may be negative and take something away.
    const float current = row.iValue1 == Sp ? status.GetSP() : status.GetHP();
    Give(status, row.iValue1,
         current * row.fValue2 + MaximumOf(status, row.iValue1) * std::max(row.fValue3, 0.f) +
             hitParameter.statusStructForHitObject.damage * std::max(row.fValue4, 0.f));
}

void HealForAttackerAffector::ExecuteAffector(const Row& row, const HitParameter& hitParameter) {
    static const std::string kMark = "HealForAttacker";
    const Ref<Actor> attacker =
        BattleInstanceManager::instance().FindActorByInstanceId(hitParameter.statusStructForHitObject.actorInstanceId);
    // The mark lies on the attacker, not on the one struck, so striking several bearers in quick
    // succession still heals only once.
    if (!attacker || attacker->actorStatus->IsDie() ||
        DefaultContainerAffector::ContainsValue(*attacker->affectorProcessor, kMark))
        return;
    Give(*attacker->actorStatus, row.iValue1,
         MaximumOf(*attacker->actorStatus, row.iValue1) * std::max(row.fValue3, 0.f));
    // Set before the effect is shown, because a missing effect leaves the method early and the
    // pause must hold all the same.
    DefaultContainerAffector::Mark(*attacker, kMark, row.fValue2);
    const Ref<SceneObject> effect = ShowEffect(row.sValue4.value_or(""), attacker->transform().position(), kNoRotation);
    if (!effect) return;
    FollowTransform::Follow(*effect, attacker->object());
    FlashCanvas::Flash(0.6f, 1);
}

void HealOverTimeAffector::Start(const HitParameter& hitParameter) {
    _remainTickTime = _row.fValue2;
    _hitParameterDamage = hitParameter.statusStructForHitObject.damage;
}

void HealOverTimeAffector::Renew(const Row& row, const HitParameter& hitParameter) {
    _remainTickTime = row.fValue2;
    // A renewal without a share of damage keeps the damage remembered from before.
    if (row.fValue4 > 0) _hitParameterDamage = hitParameter.statusStructForHitObject.damage;
}

void HealOverTimeAffector::Update() {
    _remainTickTime -= Time::delta();
    if (_remainTickTime >= 0) return;
    // Added rather than assigned, so that the overshoot counts towards the next tick: at an
    // interval of 1, a remainder of -0.2 becomes 0.8.
    _remainTickTime += _row.fValue2;
    const int what = _row.iValue1 == Sp ? Sp : Hp;
    const bool quietly = what == Sp && _row.iValue2 == 1;
    ActorStatus& status = *_actor->actorStatus;
    // The switch belongs to the shared canvas, so it covers just this one gift and is taken back
    // below.
    if (quietly) SkillSlotCanvas::instance().SetIgnoreSpBlink(true);
    Give(status, what, MaximumOf(status, what) * _row.fValue3 + _hitParameterDamage * _row.fValue4);
    if (quietly) SkillSlotCanvas::instance().SetIgnoreSpBlink(false);
}
