/*
 * The common ground of generators that send out several shots over time. InitializeGenerator takes
 * over the signal, the attacker and the origin of the attack, then calls Start; afterwards the
 * helpers here tell whether to go on, move the generator, aim, and create shots through Generate.
 * Each shot gets its own copy of the stored origin, so one cannot change what the next starts
 * with. The generator switches itself off when its attacker has lost.
 */
#include "game/battle/hitobject/continuous_hit_object_generator_base.h"

#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/shot_affectors.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/ground.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/monster_actor.h"
#include "game/battle/targeting_processor.h"
#include "game/battle/team.h"

using Base = ContinuousHitObjectGeneratorBase;

void ContinuousHitObjectGeneratorBase::Describe(Fields& fields) {
    fields.Add<&Base::disableOnChangeState, &Base::ignoreMainHitObject, &Base::attachChild, &Base::createCount,
               &Base::moveType, &Base::moveSpeed, &Base::checkQuadBound>();
}

// The signal must be owned by a shared_ptr, as shared_from_this requires. Start comes last because
// signal, owner, count and parent have to be in place by then.
void ContinuousHitObjectGeneratorBase::InitializeGenerator(const MeHitObject& meHit, Actor& parentActor,
                                                           HitOrigin origin, const Transform& spawnTransform) {
    _signal = meHit.shared_from_this();
    _parentActor = parentActor;
    _origin = std::move(origin);
    _origin.parentHitObjectCreateTime = 0;  // its shots count as new
    const AffectorProcessor& processor = *parentActor.affectorProcessor;
    // Reckoned once at the start, so bonuses gained later do not change a running generator. The
    // result goes into a field of its own: adding to createCount would pile up bonuses if the
    // object were initialized again.
    _initializedCreateCount = createCount + AddGeneratorCreateCountAffector::GetAddCount(processor) +
                              PositionBuffAffector::GetGeneratorAddCount(processor);
    const Animator* animator = parentActor.actionController->animator.Get();
    const int state = animator ? animator->GetCurrentStateInfo().fullPathHash : 0;
    _fullPathHash = disableOnChangeState ? state : 0;
    // An attack state that came with the origin is kept; only 0 is replaced by the animator's
    // current state.
    if (_origin.attackState == 0) _origin.attackState = state;
    Team::SetOwner(object(), parentActor.team->teamId());
    object().SetParent(attachChild ? &spawnTransform.object() : nullptr);
    Start();
}

void ContinuousHitObjectGeneratorBase::OnLateUpdate() {
    if (MonsterActor::HasLost(_parentActor.Get())) Finish();
}

void ContinuousHitObjectGeneratorBase::Finish() {
    object().SetActive(false);
}

Quat ContinuousHitObjectGeneratorBase::Turned(float yaw, bool inWorld) const {
    const Quat turn = AngleAxis(yaw, kUp);
    // In the world the yaw counts from the world's forward; otherwise it is added to the
    // generator's own rotation.
    return inWorld ? turn : transform().rotation() * turn;
}

float ContinuousHitObjectGeneratorBase::yaw() const {
    return YawOf(transform().forward());
}

// A missing attacker counts as a change, whatever disableOnChangeState says. A transition counts
// too, even before the state itself is another one.
bool ContinuousHitObjectGeneratorBase::CheckChangeState() const {
    if (!_parentActor) return true;
    const Animator* animator = _parentActor->actionController->animator.Get();
    if (!disableOnChangeState || !animator) return false;
    return animator->IsInTransition() || animator->GetCurrentStateInfo().fullPathHash != _fullPathHash;
}

bool ContinuousHitObjectGeneratorBase::IsParentDead() const {
    // Needs a living reference to the attacker, as IsParentStunned does. CheckChangeState is the
    // one that copes with his absence, so ask it first.
    return _parentActor->actorStatus->IsDie();
}

bool ContinuousHitObjectGeneratorBase::IsParentStunned() const {
    return _parentActor->affectorProcessor->IsContinuousAffectorType(eAffectorType::CannotAction);
}

// True means that the generator has left the ground's bounds and the caller should end it. It is
// false for other move types, without the bound check and when there is no ground.
bool ContinuousHitObjectGeneratorBase::UpdateMove() {
    if (moveType != eMoveType::Forward) return false;
    transform().MoveLocal({0, 0, moveSpeed * Time::delta()});
    const auto& ground = BattleInstanceManager::instance().currentGround;
    return checkQuadBound && ground && !ground->IsInQuadBound(transform().position());
}

HitObject* ContinuousHitObjectGeneratorBase::Generate(const Vec3& position, const Quat& rotation,
                                                      bool useInitializedStatusBase) {
    HitObject* hitObject = HitObject::GetCachedHitObject(*_signal, position, rotation);
    // Callers get null when no shot could be had, DuplicateHitObject's callers included.
    if (!hitObject) return nullptr;
    HitOrigin origin = _origin;
    // Otherwise the shot would keep the attacker's values from when the generator began; here it
    // takes those of this moment, for which he must still exist.
    if (!useInitializedStatusBase) origin.statusBase = _parentActor->actorStatus->CopyStatusBase();
    hitObject->InitializeHitObject(*_signal, *_parentActor, origin);
    return hitObject;
}

Vec3 ContinuousHitObjectGeneratorBase::AimDirection() const {
    return HitObject::GetSpawnDirection(
        transform().position(), transform(), *_signal, transform(),
        HitObject::GetTargetPosition(*_signal, *_parentActor, _origin.hitSignalIndexInAction),
        _parentActor->targetingProcessor.Get());
}

HitObject* ContinuousHitObjectGeneratorBase::DuplicateHitObject() {
    Vec3 position = transform().position(), direction = AimDirection();
    // The parts of a model nod and tilt; shots from them stay level.
    if (attachChild && _signal->createPositionType == eCreatePositionType::Bone) {
        // The height is then offset.y in the world, wherever the bone is.
        if (_signal->fixedWorldPositionY) position.y = _signal->offset.y;
        if (direction.y != 0) direction = Normalize(Flat(direction));
    }
    return Generate(position, LookRotation(direction), false);
}

float ContinuousHitObjectGeneratorBase::GetShiftedAngle(int wayIndex, float baseAngle, float betweenAngle) {
    const int steps = (wayIndex + 1) / 2;
    // Odd ways go to one side, even ones to the other, each pair a step further out. From base 0
    // with 10 between them: 0, 10, -10, 20, -20.
    return baseAngle + float(wayIndex % 2 ? steps : -steps) * betweenAngle;
}

float ContinuousHitObjectGeneratorBase::FanAngle(int wayIndex, int wayNum, float centerAngle, float betweenAngle) {
    // An even number has no middle shot, so the base moves back by half a gap. Four ways around 0
    // with 10 between them give -5, 5, -15, 15, even on both sides.
    return GetShiftedAngle(wayIndex, wayNum % 2 ? centerAngle : centerAngle - betweenAngle * 0.5f, betweenAngle);
}
