/*
 * Turns moments and spans of an animation into hit objects. OnSignal finds the attacker, tells a
 * player's affectors of his attack, gathers in a HitFiring who strikes and from where, and passes
 * it to the virtual InitializeHitObject, whose two versions create their hits through Fire. A
 * plain signal leaves its repeats to a coroutine, whereas a span keeps them in a list that
 * OnStateUpdate advances until the state is left. Both borrow empty objects through HoldPlace for
 * their repeats and have to hand them to ReleasePlace when the last one is over.
 */
#include "game/attacks/hit_signals.h"

#include "engine/animation/figure.h"
#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/routine.h"
#include "engine/core/scene_object.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_bonus_affectors.h"
#include "game/battle/affector/attack_state_affectors.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/creating_affectors.h"
#include "game/battle/affector/shot_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/dummy_finder.h"
#include "game/battle/growth_lately.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/hit_object_animator.h"
#include "game/battle/targeting_processor.h"

namespace {

// Works on a copy of the origin, so that one firing serves for the first hit and for all its
// repeats. The repeat numbers are added to those that the origin already carries, which matters
// when a shot fires in its turn.
HitObject* Fire(const HitFiring& firing, const MeHitObject& meHit, int repeatIndex = 0, int repeatAddCount = 0) {
    HitOrigin origin = firing.origin;
    origin.repeatIndex += repeatIndex;
    origin.repeatAddCountByLevelPack += repeatAddCount;
    // An origin with a statusBase does not count as the actor's own blow, even if he is attacking
    // at that moment. Such a hit goes out with its description unchanged and passes none of the
    // affectors below.
    const bool isOwnBlow = !origin.statusBase && HitObject::IsAttackState(*firing.parentActor);
    Asset<MeHitObject> blow = meHit.shared_from_this();
    if (isOwnBlow) {
        AffectorProcessor& processor = *firing.parentActor->affectorProcessor;
        AttackOnMovingAffector::OnFire(processor, meHit);
        // The form may put another description in the place of meHit, and from here on only blow
        // counts: the echo and the hit object both get that one.
        blow = StrikeFormAffector::OnFire(processor, meHit, origin);
        EchoAffector::OnFire(processor, *blow, origin);
        origin.normalAttack = true;
    }
    return HitObject::InitializeHit(firing.spawnTransform->transform, *blow, *firing.parentActor,
                                    firing.parentTransform->transform, std::move(origin));
}

/// Repeats come from where the attacker stood.
void HoldPlace(HitFiring& firing) {
    // Both references are replaced in the firing itself, so callers pass a copy of their own. Even
    // where the two were the same object, they are two separate ones afterwards.
    BattleInstanceManager& pools = BattleInstanceManager::instance();
    for (Ref<SceneObject>* place : {&firing.spawnTransform, &firing.parentTransform})
        *place = pools.GetEmptyTransform((*place)->transform.position(), (*place)->transform.rotation());
}

/// Patterns and rays that hang on it go on without it.
void ReleasePlace(const HitFiring& firing) {
    for (const Ref<SceneObject>& place : {firing.spawnTransform, firing.parentTransform}) {
        // A place may have gone in the meantime. Children are taken from the end until none is
        // left, since detaching one changes the list, and this has to come before the place is
        // switched off.
        if (!place) continue;
        while (!place->children().empty()) place->children().back()->SetParent(nullptr);
        place->SetActive(false);
    }
}

/// Who falls breaks off his attack, but not the one that he makes by falling, nor those of shots in the air.
Routine RepeatProcess(Ref<MeHitObjectSignal> signal, Asset<MeHitObject> meHit, HitFiring firing, int count,
                      float interval) {
    // Decided once, before the first wait: if he is already dead here, the attack belongs to his
    // fall and his death does not end it.
    const bool needsLife = !firing.origin.statusBase && !firing.parentActor->actorStatus->IsDie();
    const double start = Time::now();
    HoldPlace(firing);
    for (int i = 1; i <= count; ++i) {
        // Each wait is measured from the common start, so that late frames do not add up. With an
        // interval of 0.1 and the first repeat resumed at 0.13, the next wait is 0.07 and the
        // second still comes at 0.2.
        co_await Seconds(float(start + double(interval) * i - Time::now()));
        // Signal and actor may both have been destroyed during the wait. Leaving by break and not
        // by return keeps the release of the places below.
        if (!signal || !firing.parentActor || (needsLife && firing.parentActor->actorStatus->IsDie())) break;
        // Without a target only this repeat is dropped; a later one strikes again if somebody has
        // been found by then.
        const bool aimless = meHit->targetDetectType == eTargetDetectType::Preset &&
                             firing.parentActor->targetingProcessor->GetTargetCount() == 0;
        // CountRepeats adds the affector's repeats to those of the description, so the difference
        // is what the affector gave: 3 in all with a repeatCount of 2 hands on 1.
        if (!aimless) Fire(firing, *meHit, i, count - meHit->repeatCount);
    }
    ReleasePlace(firing);
}

}  // namespace

void MeHitObjectSignal::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeHitObjectSignal::meHit, &MeHitObjectSignal::mark>();
}

/// What flies, falls on somebody or comes up all over the floor may always do so.
std::optional<bool> MeHitObjectSignal::Reaches(float distance) const {
    const MeHitObject& hit = *meHit;
    if (hit.movable || hit.areaDistanceMax == 0 || hit.createPositionType != eCreatePositionType::Offset ||
        !hit.continuousHitObjectGeneratorBaseList.empty())
        return true;
    // The offset moves only the far limit. With an offset.z of 1 and an area from 0.5 to 2,
    // distances from 0.5 to 3 are within reach.
    return distance >= hit.areaDistanceMin && distance <= hit.offset.z + hit.areaDistanceMax;
}

/// An animated hit object is used by one attacker after the other; a model always belongs to the same actor.
bool MeHitObjectSignal::FindOwner(const Animator& animator) {
    // Once _hitObjectAnimator is set, the owner is looked up anew at each signal. The same
    // reference later tells OnSignal and CountRepeats that a shot is firing and not the actor
    // himself.
    if (!_actor || _hitObjectAnimator) _actor = FindActor(animator);
    if (_actor) return true;
    _hitObjectAnimator = animator.Get<HitObjectAnimator>();
    if (_hitObjectAnimator) _actor = _hitObjectAnimator->parentActor;
    return bool(_actor);
}

void MeHitObjectSignal::OnSignal(Animator& animator, const AnimatorStateInfo& info) {
    if (!FindOwner(animator) || !meHit) return Log::Error("HitObject not created. Not Found Actor!");
    if (!mark.empty() && !DefaultContainerAffector::ContainsValue(*_actor->affectorProcessor, mark)) return;
    if (_actor->IsPlayerActor() && !_hitObjectAnimator) {  // what a shot does at its end is no attack
        AffectorProcessor& affectorProcessor = *_actor->affectorProcessor;
        HitFlagAffector::OnEventAttack(affectorProcessor, meHit->targetDetectType);
        ChangeAttackStateAffector::OnEventNormalAttack(affectorProcessor);
        ChangeAttackStateByTimeAffector::OnEventNormalAttack(affectorProcessor);
        // Reading and clearing in one step lets only the first of several signals count, until the
        // flag is set again.
        if (std::exchange(_actor->actionController->waitAttackSignal, false)) ++HitsHere::instance().Count();
    }

    HitFiring firing;
    firing.parentActor = _actor;
    firing.spawnTransform = firing.parentTransform = _actor->object();
    if (_hitObjectAnimator) {
        firing.spawnTransform = firing.parentTransform = _hitObjectAnimator->object();
        firing.origin = _hitObjectAnimator->origin;
    }
    // Has to follow the copying of the shot's origin, which would overwrite the index.
    if (_actor->actionController)
        firing.origin.hitSignalIndexInAction = _actor->actionController->OnHitObjectSignal(info.fullPathHash);
    // Only the spawn place moves to the bone; parentTransform stays with the actor or the shot.
    if (meHit->createPositionType == eCreatePositionType::Bone && !meHit->boneName.empty())
        firing.spawnTransform = animator.object().GetOrAdd<DummyFinder>()->FindTransform(meHit->boneName).object();
    if (Figure* shooter = meHit->movable ? animator.Get<Figure>() : nullptr) shooter->Recoil();
    InitializeHitObject(firing);
}

void MeHitObjectSignal::InitializeHitObject(const HitFiring& firing) {
    Fire(firing, *meHit);

    float interval = 0;
    // The routine takes its arguments by value: HoldPlace changes its copy of the firing alone,
    // and the description lives as long as the repeats need it.
    if (const int count = CountRepeats(firing, interval); count > 0)
        Scheduler::Run(RepeatProcess(this, meHit, firing, count, interval));
}

int MeHitObjectSignal::CountRepeats(const HitFiring& firing, float& interval) const {
    const Actor& actor = *firing.parentActor;
    const bool attacks = !_hitObjectAnimator && HitObject::IsAttackState(actor);
    const int addCount = attacks ? RepeatHitObjectAffector::GetAddCount(*actor.affectorProcessor) : 0;
    interval = meHit->repeatInterval;
    // An interval in the description also governs the added repeats. The affector's own is used
    // only where the description has none, as for a single blow that an affector repeats.
    if (addCount > 0 && interval == 0) interval = RepeatHitObjectAffector::GetInterval(*actor.affectorProcessor);
    return addCount + meHit->repeatCount;
}

// ---- During a span

void MeRangeHitObjectSignal::OnRangeSignalStart(Animator& animator, const AnimatorStateInfo& info) {
    // Comes before OnSignal, which fires from meHit. The copy bears the flag, so later spans use
    // it again.
    if (meHit && !meHit->RangeSignal) {  // the description may be shared with others that are none
        auto own = std::make_shared<MeHitObject>(*meHit);
        own->RangeSignal = true;
        meHit = own;
    }
    OnSignal(animator, info);
}

void MeRangeHitObjectSignal::InitializeHitObject(const HitFiring& firing) {
    // What is left of an earlier span must end before the references to it are overwritten. From
    // here on, a list that is not empty means that _repeatFiring holds borrowed places.
    FinishAll();
    _firing = firing;
    _mainHitObject = Fire(firing, *meHit);
    const int count = CountRepeats(firing, _repeatInterval);
    if (count <= 0) return;
    _repeatFiring = firing;
    HoldPlace(_repeatFiring);
    _listRepeatHitObject.resize(std::size_t(count));
    _startTime = Time::now();
}

void MeRangeHitObjectSignal::OnRangeSignal(Animator&, const AnimatorStateInfo&) {
    if (!_mainHitObject || IsStunned()) return;
    Transform& spawnTransform = _firing.spawnTransform->transform;
    Transform& hitTransform = _mainHitObject->transform();
    // Computed again from the live place in each frame, so that the area follows the actor or his
    // bone; it must be moved before it is tested.
    hitTransform.SetPosition(HitObject::GetSpawnPosition(spawnTransform, *meHit, _firing.parentTransform->transform,
                                                         *_firing.parentActor, _firing.origin.hitSignalIndexInAction));
    hitTransform.SetForward(spawnTransform.forward());
    _mainHitObject->UpdateAreaOrSphereCast();
}

void MeRangeHitObjectSignal::OnRangeSignalEnd(Animator&, const AnimatorStateInfo&) {
    if (_mainHitObject) _mainHitObject->OnFinalizeByRangeSignal();
    _mainHitObject = nullptr;
    // Noted even if the main hit is already gone, because the repeats measure their own ends from
    // it.
    _endTime = Time::now();
}

void MeRangeHitObjectSignal::OnStateUpdate(Animator& animator, const AnimatorStateInfo& info) {
    MeHitObjectSignal::OnStateUpdate(animator, info);
    // Repeats outlast the span, so they are advanced with the state and not in OnRangeSignal.
    UpdateRepeats();
}

void MeRangeHitObjectSignal::OnStateExit(Animator& animator, const AnimatorStateInfo& info) {
    MeHitObjectSignal::OnStateExit(animator, info);
    FinishAll();
}

bool MeRangeHitObjectSignal::IsStunned() const {
    // A vanished actor counts as stunned, which lets callers use parentActor once this has
    // returned false.
    return !_firing.parentActor ||
           _firing.parentActor->affectorProcessor->IsContinuousAffectorType(eAffectorType::CannotAction);
}

/// Each repeat is the whole span again, so many intervals later.
void MeRangeHitObjectSignal::UpdateRepeats() {
    if (_listRepeatHitObject.empty() || IsStunned()) return;
    const int count = int(_listRepeatHitObject.size());
    for (int i = 1; i <= count; ++i) {
        Repeat& repeat = _listRepeatHitObject[std::size_t(i - 1)];
        // With an interval of 0.2, the second repeat opens 0.4 after the start of the span and
        // closes 0.4 after its end. One that falls due during a stun is fired at the first update
        // after it.
        const double late = double(_repeatInterval) * i;
        // The flag is kept apart from hitObject, which is null again after the end; without it a
        // finished repeat would be fired anew.
        if (!repeat.fired && Time::now() >= _startTime + late) {
            repeat.fired = true;
            repeat.hitObject = Fire(_repeatFiring, *meHit, i, count - meHit->repeatCount);
        }
        if (!repeat.hitObject) continue;
        // While the span is open, _endTime still has the value of an earlier one, so isOpen has to
        // be asked first.
        if (isOpen() || Time::now() < _endTime + late) {
            repeat.hitObject->UpdateAreaOrSphereCast();
        } else {
            repeat.hitObject->OnFinalizeByRangeSignal();
            repeat.hitObject = nullptr;
        }
    }
}

void MeRangeHitObjectSignal::FinishAll() {
    if (_mainHitObject) _mainHitObject->OnFinalizeByRangeSignal();
    _mainHitObject = nullptr;
    // An empty list means that no places are held, so calling this twice does no harm.
    if (_listRepeatHitObject.empty()) return;
    for (const Repeat& repeat : _listRepeatHitObject)
        if (repeat.hitObject) repeat.hitObject->OnFinalizeByRangeSignal();
    _listRepeatHitObject.clear();
    ReleasePlace(_repeatFiring);
}
