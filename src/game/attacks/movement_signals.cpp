/*
 * Holds the signals that move an actor, pin it in place or make it untouchable during a span of an
 * animation. Movement goes one of two ways: Push hands a velocity to the actor's affectors and
 * Stop ends it, or the transform is set directly. Spans are given as parts of the animation's
 * length, so they are multiplied by info.length wherever seconds are needed. What a span switches
 * on at its start or while it runs, its end settles or takes back.
 */
#include "game/attacks/movement_signals.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/body.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/boss_place.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/nav_position.h"
#include "game/battle/local_player_controller.h"
#include "game/battle/monster_actor.h"
#include "game/battle/path_finder_controller.h"
#include "game/battle/shows_through.h"
#include "game/battle/targeting_processor.h"

namespace {

/// Pushes the actor for some seconds, along its own sideways and forward axes. Pushed again, it takes the new speed.
void Push(Actor& actor, float seconds, float sideways, float forwards) {
    AffectorValueLevelTableData row;
    row.fValue1 = seconds;
    row.fValue2 = sideways;
    row.fValue3 = forwards;
    actor.affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::Velocity, row, &actor);
}

/// A boss who glides along a lane goes no farther than one who leaps: at the edge he stands under the player's thumb.
bool LeavesArena(const Actor& actor, float sideways, float forwards) {
    const auto outside = [&](const Vec3& place) { return Length(BossPlace::Landing(actor, place) - place); };
    const Vec3 next = actor.transform().TransformPoint(Vec3(sideways, 0, forwards) * Time::delta());
    return outside(next) > outside(actor.transform().position());
}

void Stop(const Actor& actor) {
    if (Body* body = actor.GetRigidbody()) body->SetVelocity(Vec3(0));
}

}  // namespace

// ---- MeMoveToTarget

void MeMoveToTarget::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeMoveToTarget::distanceOffset, &MeMoveToTarget::randomPositionRadiusRange,
               &MeMoveToTarget::maxDistance, &MeMoveToTarget::useTransform, &MeMoveToTarget::transformMoveUseDelta,
               &MeMoveToTarget::updateTargetPosition, &MeMoveToTarget::useRegisterdCustomTargetPosition,
               &MeMoveToTarget::checkNavPosition, &MeMoveToTarget::useWorldPosition, &MeMoveToTarget::worldPosition>();
}

void MeMoveToTarget::OnRangeSignalStart(Animator& animator, const AnimatorStateInfo& info) {
    if (!_actor) _actor = FindActor(animator);
    // In seconds: a span from 0.2 to 0.6 of an animation of 1.5 s lasts 0.6 s. Zero or less makes
    // all three handlers do nothing, which also keeps the divisions below valid.
    _durationTime = (EndTime - StartTime) * info.length;
    if (!_actor || _durationTime <= 0) return;
    if (useTransform) {
        _targetPosition = GetGoal();
        _startPosition = _actor->transform().position();
        _speed = (_targetPosition - _startPosition) / _durationTime;
        _t = 0;
        return;
    }
    Vec3 diff;
    GetTargetPosition(diff);
    const float distance = Length(diff) + distanceOffset;
    // If the offset uses up the whole way there is no push, as a negative speed would send him
    // backwards.
    if (distance > 0) Push(*_actor, _durationTime, 0, distance / _durationTime);
}

void MeMoveToTarget::OnRangeSignal(Animator& animator, const AnimatorStateInfo&) {
    if (!useTransform || !_actor || _durationTime <= 0) return;
    Transform& transform = _actor->transform();
    const float seconds = Time::delta() * animator.speed;  // who is stunned in the air hangs there
    // Adds a step at the speed fixed at the start, so other movement during the span is kept and a
    // target that moves is not followed.
    if (transformMoveUseDelta) return transform.SetPosition(transform.position() + _speed * seconds);
    if (updateTargetPosition) _targetPosition = GetGoal();
    _t += seconds;
    // Sets the place outright from start, goal and time passed, which overrides whatever else
    // moved the actor since the last frame.
    transform.SetPosition(Lerp(_startPosition, _targetPosition, _t / _durationTime));
}

void MeMoveToTarget::OnRangeSignalEnd(Animator&, const AnimatorStateInfo&) {
    if (!_actor || _durationTime <= 0) return;
    if (!useTransform)
        Stop(*_actor);
    else if (!transformMoveUseDelta)
        _actor->transform().SetPosition(_targetPosition);
}

Vec3 MeMoveToTarget::GetGoal() const {
    Vec3 diff;
    const Vec3 goal = GetTargetPosition(diff);
    // Where the last of its kind has just fallen, there is no mesh any more.
    const bool check = checkNavPosition && !_actor->actorStatus->IsDie();
    return check ? GetNavPosition(goal, GetAgentTypeID(*_actor), "MeMoveToTarget") : goal;
}

// Returns the place to go to and gives the level way there in diff. The aim is the first that
// applies of world position, registered custom position, current target and fallback place.
Vec3 MeMoveToTarget::GetTargetPosition(Vec3& diff) const {
    const TargetingProcessor& targeting = *_actor->targetingProcessor;
    const Vec3 position = _actor->transform().position();
    const bool custom =
        useWorldPosition || (useRegisterdCustomTargetPosition && targeting.IsRegisteredCustomTargetPosition());
    Vec3 aim = useWorldPosition                 ? worldPosition
               : custom                         ? targeting.GetCustomTargetPosition(0)
               : targeting.GetTargetCount() > 0 ? targeting.GetTargetPosition()
                                                : HitObject::GetFallbackTargetPosition(_actor->transform());
    aim += RandomOffset(randomPositionRadiusRange);
    diff = Flat(aim - position);
    // Stops short of the aim by the offset: with the aim 5 away and an offset of 1 the goal is 4
    // away.
    Vec3 goal = aim - Normalize(diff) * distanceOffset;
    // Places that were set explicitly are exempt from the limits below: being rooted, maxDistance
    // and slowing.
    if (custom) return goal;

    if (_actor->affectorProcessor->IsContinuousAffectorType(eAffectorType::CannotMove)) {
        // A tiny step is left instead of none, so that diff keeps its direction.
        diff = Normalize(diff) * 0.01f;
        return position + diff;
    }
    // The limits build on each other: a way of 5 with a maxDistance of 3 becomes 3, and a speed
    // rate of -0.4 then makes it 1.8. A rate of -1 or less leaves 0, and a positive one does not
    // lengthen the way.
    if (maxDistance > 0 && Length(diff) > maxDistance) {
        diff = Normalize(diff) * maxDistance;
        goal = position + diff;
    }
    const float speedRate = _actor->actorStatus->GetValue(eActorStatus::MoveSpeedAddRate);
    if (speedRate >= 0) return goal;
    diff *= std::max(1 + speedRate, 0.f);
    return position + diff;
}

// ---- MeMovePositionCurve

void MeMovePositionCurve::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeMovePositionCurve::useLocalPositionX, &MeMovePositionCurve::curveX,
               &MeMovePositionCurve::useLocalPositionY, &MeMovePositionCurve::curveY,
               &MeMovePositionCurve::useLocalPositionZ, &MeMovePositionCurve::curveZ>();
}

void MeMovePositionCurve::OnRangeSignal(Animator& animator, const AnimatorStateInfo& info) {
    if (!_actor) _actor = FindActor(animator);
    const float time = TimeInLoop(info);
    const float progress = (time - StartTime) / (EndTime - StartTime);
    const float passed = (time - StartTime) * info.length;
    // The even speed with which it would have come as far as the curve is now.
    const auto speed = [=](bool use, const Curve& curve) {
        // Where the curve stands at 3 after half a second, the speed is 6. Right at the start no
        // time has passed, and 0 avoids the division.
        return use && passed > 0 ? curve.Evaluate(progress) / passed : 0;
    };
    const float sideways = speed(useLocalPositionX, curveX);
    const float forwards = speed(useLocalPositionZ, curveZ);
    if (_actor && (sideways != 0 || forwards != 0)) {
        // At the edge he is still pushed, with speed 0, because the push from an earlier frame
        // would otherwise carry on.
        const float pace = LeavesArena(*_actor, sideways, forwards) ? 0 : 1;
        Push(*_actor, (EndTime - time) * info.length, pace * sideways, pace * forwards);
    }
    if (!useLocalPositionY) return;
    // Taken only the first time. The curve is added to this height, so reading it again in the
    // middle of a leap would add the leap to itself.
    if (!std::exchange(_cachedBastPositionY, true)) _basePositionY = animator.transform().localPosition().y;
    SetHeight(animator, _basePositionY + curveY.Evaluate(progress));
}

void MeMovePositionCurve::OnRangeSignalEnd(Animator& animator, const AnimatorStateInfo&) {
    // Puts the model at the curve's last value, which the last frame of the span may not have
    // reached.
    if (_cachedBastPositionY) SetHeight(animator, _basePositionY + curveY.lastValue());
    if (_actor && (useLocalPositionX || useLocalPositionZ)) Stop(*_actor);
}

void MeMovePositionCurve::OnStateExit(Animator& animator, const AnimatorStateInfo& info) {
    MecanimEventBase::OnStateExit(animator, info);
    // Leaving the state brings the model back to its base height, even if the movement was broken
    // off in the air or the curve does not end at 0.
    if (_cachedBastPositionY) SetHeight(animator, _basePositionY);
}

/// Small foes that leap over him would hide the player from above, larger than anything else.
void MeMovePositionCurve::SetHeight(Animator& animator, float height) {
    constexpr float kOverHeads = 0.5f;
    Vec3 position = animator.transform().localPosition();
    position.y = height;
    animator.transform().SetLocalPosition(position);
    const MonsterActor* monster = RootOf(animator).Get<MonsterActor>();
    // Opened and closed by the same call, so each change of height, including the return to the
    // base, must go through here. Bosses are left out.
    if (monster && !monster->bossMonster) ShowsThrough::Open(animator.object(), height > kOverHeads);
}

// ---- MeDontMove

void MeDontMove::OnRangeSignalStart(Animator& animator, const AnimatorStateInfo&) {
    // Looked up once and kept. The path finder is asked for only if there is no player controller,
    // so at most one of the two is held.
    if (!_localPlayerController && !_pathFinderController) {
        _localPlayerController = RootOf(animator).Get<LocalPlayerController>();
        if (!_localPlayerController) _pathFinderController = RootOf(animator).Get<PathFinderController>();
    }
    SetDontMove(true);
}

void MeDontMove::OnRangeSignalEnd(Animator&, const AnimatorStateInfo&) {
    SetDontMove(false);
}

void MeDontMove::SetDontMove(bool dontMove) {
    if (_localPlayerController) _localPlayerController->dontMove = dontMove;
    if (_pathFinderController) _pathFinderController->SetDontMove(dontMove);
}

// ---- MeDisableActorCollider

void MeDisableActorCollider::OnRangeSignalStart(Animator& animator, const AnimatorStateInfo&) {
    if (const Actor* actor = FindActor(animator))
        HitObject::EnableRigidbodyAndCollider(false, actor->GetRigidbody(), actor->GetCollider());
}

// The actor is looked up anew, and whether he lives is asked now, since he may have died during
// the span.
void MeDisableActorCollider::OnRangeSignalEnd(Animator& animator, const AnimatorStateInfo&) {
    const Actor* actor = FindActor(animator);
    if (actor && !actor->actorStatus->IsDie())  // the dead stay untouchable
        HitObject::EnableRigidbodyAndCollider(true, actor->GetRigidbody(), actor->GetCollider());
}
