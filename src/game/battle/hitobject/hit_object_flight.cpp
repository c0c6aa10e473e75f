// How hit objects fly on, frame by frame and step by step.
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/hit_object_movement.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/hitobject/projectile_helper.h"

// Runs the timers and decides; velocity is mostly left to OnPhysicsStep. With collisions switched
// off the shot has been stopped, and nothing here moves on.
void HitObjectMovement::OnUpdate() {
    if (!_signal || !_rigidbody->detectCollisions()) return;
    const float seconds = Time::delta();
    // Until the delay is over neither speed, ricochet nor pursuit advances, and the physics step
    // waits too.
    if (_remainStartDelay > 0) {
        _remainStartDelay -= seconds;
        if (_remainStartDelay <= 0) Launch();
        return;
    }
    UpdateSpeed(seconds);
    // Below 0 the shot is on its way out; from 0 on it is returning, and only the arrival matters.
    if (_secondsBack >= 0) return UpdateArrival();
    if (_nextReservedRicochetRemainTime > 0) UpdateTimerRicochet(seconds);
    // The signal is asked for again because a timed ricochet just above may have ended the shot.
    if (_signal && _follows) UpdateFollowTarget(seconds);
}

void HitObjectMovement::UpdateSpeed(float seconds) {
    if (_speedChange.running()) _speed = _speedChange.Step(seconds);
    if (_overrideSpeedRemainTime <= 0) return;
    _overrideSpeedRemainTime -= seconds;
    if (_overrideSpeedRemainTime > 0) return;
    _speed = _origSpeed;
    // The body keeps its old velocity until a physics step writes the restored speed to it.
    _needApplySpeed = true;
}

void HitObjectMovement::UpdateTimerRicochet(float seconds) {
    _nextReservedRicochetRemainTime -= seconds;
    if (_nextReservedRicochetRemainTime > 0) return;
    // Set to 0 before the touch is reported, so that a new time reserved during that call is not
    // wiped out.
    _nextReservedRicochetRemainTime = 0;
    if (_nextReservedRicochetTargetCollider) _hitObject->OnCollisionByCollider(*_nextReservedRicochetTargetCollider);
}

void HitObjectMovement::UpdateFollowTarget(float seconds) {
    if (_remainCurveStartDelayTime > 0) {
        _remainCurveStartDelayTime -= seconds;
        if (_remainCurveStartDelayTime <= 0) StartCurveChange();
    }
    if (_curveChange.running()) _currentCurve = _curveChange.Step(seconds);
    if (!_followTargetActor || !_followTargetActor->actorStatus->IsDie()) return;
    // When the target dies, the shot either flies on to the place where it fell, with the actor
    // let go, or stops steering and keeps its course.
    if (_signal->followLastPositionWhenDieTarget) {
        _followTargetPosition = _followTargetActor->transform().position();
        _followTargetActor = nullptr;
    } else {
        _follows = false;
    }
}

void HitObjectMovement::OnPhysicsStep() {
    if (!_signal || _remainStartDelay > 0 || !_rigidbody->detectCollisions()) return;
    switch (_signal->movementType) {
        case eMovementType::Direct:
            if (_follows) return StepFollowTarget();
            // A direct shot coasts on the velocity its body already has, so it is written again
            // only when the speed may have changed.
            if (_signal->useSpeedChange || _needApplySpeed) FlyForward();
            _needApplySpeed = false;
            break;
        case eMovementType::FollowTarget:
            StepFollowTarget();
            break;
        case eMovementType::Turn:
            transform().TurnLocal(kUp, _turnPower * Time::kStep);
            FlyForward();
            break;
        case eMovementType::Howitzer:
            _rigidbody->SetVelocity(ProjectileHelper::UpdateProjectile(_velocity, _signal->gravity, Time::kStep));
            // Keeps the nose along the arc as gravity bends the path.
            FaceVelocity();
            break;
        case eMovementType::ZigZag:
            StepZigZag();
            break;
        case eMovementType::ThereAndBack:
            StepThereAndBack();
            break;
    }
}

void HitObjectMovement::StepFollowTarget() {
    // Comes before the early return, so a changed speed takes effect even while the shot is not
    // steering yet.
    if (std::exchange(_needApplySpeed, false)) FlyForward();
    if (!_follows || _remainCurveStartDelayTime > 0) return;
    const Vec3 way = AimOfFollowTarget() - transform().position();
    if (_signal->curveLockY) {
        const Vec3 flat = Flat(way);
        // A zero vector has no direction to look in, so right above or below the target the shot
        // keeps its heading.
        if (flat != Vec3(0))
            transform().SetRotation(
                RotateTowards(transform().rotation(), LookRotation(flat), _currentCurve * Time::kStep));
    } else if (way != Vec3(0)) {
        transform().SetForward(RotateTowards(transform().forward(), Normalize(way), _currentCurve * Time::kStep));
    }
    FlyForward();
}

/// A target too close to where it began is replaced by a point on the same line from the shooter.
Vec3 HitObjectMovement::AimOfFollowTarget() const {
    const Vec3 aim = _followTargetActor ? _followTargetActor->transform().position() : _followTargetPosition;
    const float range = _signal->followMinRange;
    // Nearness is measured from where the shot began, but the new point from the shooter. With a
    // range of 5, the shooter at z 0, the start at 1 and the target at 3, the gap of 2 is too
    // small and the aim becomes z 5.
    if (range <= 0 || SquaredLength(aim - _createPosition) >= range * range) return aim;
    if (!_parentActor || !_parentActor->object().activeInHierarchy()) return aim;
    const Vec3 shooter = _parentActor->transform().position();
    return shooter + Normalize(aim - shooter) * range;
}

void HitObjectMovement::StepZigZag() {
    _zigZagRemainTime -= Time::kStep;
    if (_zigZagRemainTime >= 0) return;
    // Added rather than set, so that the overshoot of one step is taken off the next interval and
    // the rhythm does not drift.
    _zigZagRemainTime += _signal->zigZagIntervalTime;
    transform().TurnLocal(kUp, _zigZagLeftOrRight ? 90 : -90);
    _zigZagLeftOrRight = !_zigZagLeftOrRight;
    FlyForward();
}

/// Slower and slower on its way out, faster and faster on its way back, and always with its tail to the hand.
void HitObjectMovement::StepThereAndBack() {
    constexpr float kSlowest = 0.22f, kHaste = 1.15f, kPull = 3.2f;
    if (_secondsBack < 0) {
        // The share of the reach still ahead. At speed 10 and 3 out of 4, 0.25 is left, its root
        // is 0.5 and the shot flies at 5. The floor of 0.22 keeps it from creeping forever towards
        // the end, and at 99 percent of the reach it turns.
        const float left = 1 - Length(Flat(transform().position() - _createPosition)) / _reach;
        if (left > 0.01f) return SetVelocity(transform().forward() * (_speed * std::max(std::sqrt(left), kSlowest)));
        TurnBack();
    }
    _secondsBack += Time::kStep;
    // Without a thrower the way is zero and the velocity stays as it is; UpdateArrival then ends
    // the shot.
    const Vec3 way = Flat(_parentActor ? _parentActor->transform().position() - transform().position() : Vec3(0));
    if (way == Vec3(0)) return;
    const Vec3 home = Normalize(way);
    transform().SetForward(-home);
    // Grows from 0.22 of the speed to 1.15 of it, which it reaches after about 0.29 seconds.
    SetVelocity(home * (_speed * std::min(kSlowest + kPull * _secondsBack, kHaste)));
}

void HitObjectMovement::TurnBack() {
    // From here on the other methods take the shot as returning, so PassesWall cannot turn it a
    // second time.
    _secondsBack = 0;
    _hitObject->StrikeAnew();
    if (_parentActor) AddAttackRangeAffector::OnTurnBack(*_parentActor, transform());
}

// True for each wall a there-and-back shot meets. On its way out, one struck within 60 degrees of
// head-on also sends it home: a product of -0.9 turns it, while -0.3 only grazes.
bool HitObjectMovement::PassesWall(const Vec3& wallNormal) {
    if (!_signal || _signal->movementType != eMovementType::ThereAndBack) return false;
    constexpr float kHeadOn = -0.5f;
    if (_secondsBack < 0 && glm::dot(transform().forward(), wallNormal) < kHeadOn) TurnBack();
    return true;
}

void HitObjectMovement::UpdateArrival() {
    constexpr float kCaught = 0.6f;
    const bool isHeld = _parentActor && _parentActor->object().activeInHierarchy();
    // Caught within 0.6 of the thrower, height left out, or ended at once if nobody is there to
    // catch it. It skips the animator's end.
    if (!isHeld || Length(Flat(_parentActor->transform().position() - transform().position())) < kCaught)
        _hitObject->FinalizeHitObject(true);
}
