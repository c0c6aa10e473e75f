/*
 * Sets up the flight of a hit object and steers it when others ask. InitializeSignal keeps what
 * the object was fired with, then either launches at once or leaves the body at rest with the
 * delay still to run. Launch wipes the state of the previous flight, settles the speed and hands
 * over to the launcher for the movement type. The speed has to come first, because the launchers
 * build their velocity from it. OnDisabled lets go of the description, so another InitializeSignal
 * must precede the next flight.
 */
#include "game/battle/hitobject/hit_object_movement.h"

#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/shot_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/hitobject/projectile_helper.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/battle/targeting_processor.h"

namespace {

constexpr float kHalfSwing = 45;
constexpr float kFullScatterDistance = 10;

}  // namespace

void HitObjectMovement::InitializeSignal(HitObject& hitObject, const MeHitObject& meHit, Actor& parentActor,
                                         Body& rigidbody, int hitSignalIndexInAction) {
    _hitObject = hitObject;
    // The description must already be owned by a shared_ptr, or shared_from_this throws. The share
    // taken here keeps it alive until OnDisabled.
    _signal = meHit.shared_from_this();
    _parentActor = parentActor;
    _hitSignalIndexInAction = hitSignalIndexInAction;
    _rigidbody = rigidbody;
    // Cleared ahead of the delay check, so a reused object that waits for its start carries no
    // chain over from its last flight.
    _nextReservedRicochetRemainTime = 0;
    _listRicochet.clear();
    _remainStartDelay = meHit.moveStartDelay;
    if (_remainStartDelay <= 0) return Launch();
    _speed = 0;
    SetVelocity(Vec3(0));
}

void HitObjectMovement::Launch() {
    // Taken at launch and not at initialisation, so an object that was moved during its delay
    // counts from where it really sets off.
    _createPosition = transform().position();
    // Minus one stands for no bounce yet and keeps the corner guard in Bounce from acting on the
    // first wall.
    _lastBounceFrame = -1;
    _secondsBack = -1;
    _needApplySpeed = false;
    _origSpeed = 0;
    _overrideSpeedRemainTime = 0;
    _followTargetActor = nullptr;
    _follows = false;
    _curveChange.Stop();
    const TargetingProcessor& targeting = *_parentActor->targetingProcessor;
    _parentActorSphereCastRadiusForCheckWall = targeting.sphereCastRadiusForCheckWall;
    _overrideRicochetDistanceByAffector =
        RicochetDistanceHitObjectAffector::GetRicochetDistance(*_parentActor->affectorProcessor);
    StartSpeed();
    switch (_signal->movementType) {
        case eMovementType::Direct:
            FlyForward();
            break;
        case eMovementType::FollowTarget:
            LaunchFollowTarget();
            break;
        case eMovementType::Turn:
            LaunchTurn();
            break;
        case eMovementType::Howitzer:
            LaunchHowitzer();
            break;
        case eMovementType::ZigZag:
            LaunchZigZag();
            break;
        case eMovementType::ThereAndBack:
            LaunchThereAndBack();
            break;
    }
    // TakeFirstTarget leaves _follows alone, so a direct shot still flies straight and uses this
    // target only when it bounces.
    if (_signal->bounceWallQuadCount > 0 && _signal->bounceToTarget) TakeFirstTarget();
}

void HitObjectMovement::StartSpeed() {
    // The player may have something that slows down hostile shots.
    float slowDown = 0;
    const auto& player = BattleInstanceManager::instance().playerActor;
    if (player && _parentActor->team->teamId() == Team::DefaultMonster)
        slowDown = SlowHitObjectSpeedAffector::OnShot(*player->affectorProcessor, transform().position());
    // A slowDown of 0.25 turns a speed of 8 into 6. The target speed below is cut by the same
    // share, so the change keeps its proportions.
    _speed = _signal->speed * (1 - slowDown);
    _speedChange.Stop();
    if (!_signal->useSpeedChange) return;
    // The clash is only logged; the speed change starts all the same.
    if (_signal->overrideSpeedOnCollision > 0)
        Log::Error(
            "Invalid Setting. overrideSpeedOnCollision and useSpeedChange Both values cannot be used at the same "
            "time.");
    _speedChange.Start(_speed, _signal->targetSpeed * (1 - slowDown), _signal->speedChangeTime,
                       _signal->speedChangeEase, _signal->repeatSpeedChange);
}

/// The attacker's first target; false without one.
bool HitObjectMovement::TakeFirstTarget() {
    Collider* target = _parentActor->targetingProcessor->GetTarget(0);
    if (!target) return false;
    const auto* processor = BattleInstanceManager::instance().GetAffectorProcessorFromCollider(target);
    if (processor) _followTargetActor = processor->actor;
    // The position is kept even if the collider has no actor, but the result is then false.
    _followTargetPosition = target->transform().position();
    return bool(_followTargetActor);
}

void HitObjectMovement::LaunchFollowTarget() {
    const TargetingProcessor& targeting = *_parentActor->targetingProcessor;
    _follows = TakeFirstTarget();
    // A target with an actor wins over a custom position. With neither, _follows stays false and
    // the shot flies straight on.
    if (!_follows && targeting.IsRegisteredCustomTargetPosition()) {
        _followTargetPosition = targeting.GetCustomTargetPosition(0);
        _follows = true;
    }
    // Has to be set before StartCurveChange, which takes it as its starting value.
    _currentCurve = _signal->curve;
    _remainCurveStartDelayTime = _signal->curveStartDelayTime;
    if (_remainCurveStartDelayTime <= 0) StartCurveChange();
    FlyForward();
}

void HitObjectMovement::CurveTo(Actor& foe, float radius) {
    if (_signal->movementType != eMovementType::Direct) return;
    _followTargetActor = foe;
    // Turning at speed / radius radians a second traces a circle of that radius: 10 / 5 gives 2
    // radians, about 115 degrees a second. The radius must not be 0.
    _currentCurve = glm::degrees(_speed / radius);
    _remainCurveStartDelayTime = 0;
    _follows = true;
}

void HitObjectMovement::EndCurve() {
    // Undoes only what CurveTo began; a FollowTarget shot keeps following.
    if (_signal->movementType == eMovementType::Direct) _follows = false;
}

void HitObjectMovement::StartCurveChange() {
    if (_signal->useCurveChange)
        _curveChange.Start(_currentCurve, _signal->targetCurve, _signal->curveChangeTime, _signal->curveChangeEase);
}

void HitObjectMovement::LaunchTurn() {
    _turnPower = _signal->accelTurn;
    if (_signal->useRandomTurn) {
        // It starts against the way that it is going to turn.
        Random& dice = Random::global();
        _turnPower = dice.Range(-_signal->accelTurn, _signal->accelTurn);
        // How hard it turns, from 0 to 1. With an accelTurn of 90 and a roll of -45 the share is
        // 0.5, so the yaw lies midway in its range, give or take a tenth. The test for 0 avoids
        // dividing by it.
        const float share = _signal->accelTurn == 0 ? 0 : std::fabs(_turnPower / _signal->accelTurn);
        const Vec2& range = _signal->randomTurnRotateYawRange;
        const float yaw = Lerp(range.x, range.y, share) * dice.Range(0.9f, 1.1f);
        transform().TurnLocal(kUp, _turnPower > 0 ? -yaw : yaw);
    }
    FlyForward();
}

void HitObjectMovement::LaunchZigZag() {
    // The first leg lasts half an interval, which centres the swings on the line of aim instead of
    // putting them all on one side.
    _zigZagRemainTime = _signal->zigZagIntervalTime * 0.5f;
    _zigZagLeftOrRight = Random::global().Value() < 0.5f;
    transform().TurnLocal(kUp, _zigZagLeftOrRight ? -kHalfSwing : kHalfSwing);
    FlyForward();
}

/// Whoever strikes faster and farther also throws so: it has to be back for the next time.
void HitObjectMovement::LaunchThereAndBack() {
    _reach = _signal->maxDistance;
    _speed *= _parentActor->actionController->attackAniSpeedRatio;
    if (_parentActor->IsPlayerActor())
        if (const auto& playerAI = static_cast<const PlayerActor&>(*_parentActor).playerAI)
            _reach += playerAI->addAttackRange;
    FlyForward();
}

void HitObjectMovement::LaunchHowitzer() {
    const Transform& shooter = _parentActor->transform();
    const bool aims = _signal->startDirectionType == eStartDirectionType::ToFirstTarget ||
                      _signal->startDirectionType == eStartDirectionType::ToMultiTarget;
    Vec3 target = aims ? HitObject::GetTargetPosition(*_signal, *_parentActor, _hitSignalIndexInAction)
                       : HitObject::GetFallbackTargetPosition(shooter);
    // The target's own height is dropped: the shot comes down level with the shooter's position.
    target.y = shooter.position().y;
    if (_signal->howitzerKeepsDirection) {
        const Vec3 from{_createPosition.x, target.y, _createPosition.z};
        // Only the distance to the target survives. If the target is 6 ahead and the object faces
        // right, it lands 6 to the right.
        target = from + Normalize(Flat(transform().forward())) * Length(target - from);
    }
    const Vec2& offset = _signal->howitzerTargetPositionOffset;
    target += shooter.TransformVector({offset.x, 0, offset.y});

    const Vec2& scatter = _signal->howitzerRandomPositionRadiusRange;
    if (scatter != Vec2(0)) {
        // Farther shots scatter more: up to a player's range, or without an end.
        const float distance = Length(Flat(target - _createPosition));
        float range = 0;
        if (_parentActor->IsPlayerActor())
            if (const auto& playerAI = static_cast<const PlayerActor&>(*_parentActor).playerAI)
                range = playerAI->currentAttackRange();
        // With scatter from 1 to 3 and a target 5 away, a player's range of 10 gives a radius of
        // 2. Without a range it is 1 + 5 / 10 * 2, also 2, but at 20 away it grows to 5.
        const float radius = range != 0 ? Lerp(scatter.x, scatter.y, distance / range)
                                        : scatter.x + distance / kFullScatterDistance * (scatter.y - scatter.x);
        const Vec2 stray = Random::global().InsideCircle() * radius;
        target += Vec3(stray.x, 0, stray.y);
    }
    howitzerTargetPosition = target;
    _velocity = transform().forward() * _speed;
    ComputeHowitzer();
}

void HitObjectMovement::ComputeHowitzer() {
    const Vec3 from = transform().position();
    float time = _signal->lifeTime;
    // The time comes from the straight distance: 9 away at a speed of 10 takes 0.9. Other types
    // take lifeTime as it is.
    if (_signal->howitzerType == eHowitzerType::FixedSpeed)
        time = _speed > 0 ? Length(howitzerTargetPosition - from) / _speed : 0;
    const Vec3 velocity =
        ProjectileHelper::ComputeVelocityToHitTargetAtTime(from, howitzerTargetPosition, _signal->gravity, time);
    if (velocity != Vec3(0)) _velocity = velocity;  // without a time it goes on as it began
    SetVelocity(_velocity);
    FaceVelocity();
}

void HitObjectMovement::FlyForward() {
    SetVelocity(transform().forward() * _speed);
}

void HitObjectMovement::SetVelocity(const Vec3& velocity) {
    // Bounce and FaceVelocity read this copy and not the body, so both have to change together.
    _velocity = velocity;
    _rigidbody->SetVelocity(velocity);
}

void HitObjectMovement::FaceVelocity() {
    transform().SetForward(_velocity);
}

void HitObjectMovement::ChangeOverrideSpeed(float speed, float remainTime) {
    // Only the first of overlapping overrides saves the speed: going from 10 to 4 and then to 2
    // still remembers 10.
    if (_origSpeed == 0) _origSpeed = _speed;
    _speed = speed;
    _overrideSpeedRemainTime = remainTime;
    // The body keeps its old velocity for now; the flag marks the new speed as still to be
    // applied.
    _needApplySpeed = true;
}

void HitObjectMovement::OnDisabled() {
    _signal = nullptr;
    _speedChange.Stop();
    _curveChange.Stop();
}
