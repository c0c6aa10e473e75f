/*
 * Drives its owner ahead at a set speed until it arrives, runs out of time or is held. Start
 * chooses the place to run to and, for some kinds, a fixed time. FixedUpdateAffector sets the
 * body's speed in each physics step and notes whether it moved, was held or came near its target.
 * Update reads the first two notes in each frame to decide about the end, and Finish picks the
 * closing animation by the third.
 */
#include "data/number_text.h"
#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/physics/collider.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/movement_affectors.h"
#include "game/battle/affector/random_places.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/nav_position.h"
#include "game/battle/monster_actor.h"
#include "game/battle/targeting_processor.h"

float RushAffector::GetCollisionDamageRate() const {
    float rate = 1;
    return ParseNumber(_row.sValue2, rate) ? rate : 1;
}

void RushAffector::Start(const HitParameter& /*hitParameter*/) {
    const Transform& place = _actor->transform();
    const TargetingProcessor& targeting = *_actor->targetingProcessor;
    _startPosition = place.position();
    _targetCollider = targeting.GetTarget();
    _targetPosition = _targetCollider ? targeting.GetTargetPosition() : HitObject::GetFallbackTargetPosition(place);
    _targetRadius = _targetCollider ? ColliderUtil::GetRadius(_targetCollider.Get()) : 0.5f;
    // The speed is a divisor below, so a row without one must not get any further.
    if (_row.fValue1 <= 0) {
        Log::Error("A rush needs a speed. AffectorValueId = {}", affectorValueId);
        SetFinalized();
        return;
    }
    // Whom it has just brushed against it must not miss.
    if (!sValue4().empty() && _actor->IsMonsterActor())
        static_cast<MonsterActor&>(*_actor).ApplyCollisionStayInterval(Time::kStep);
    const Vec3 way = ChooseWay();
    _lastDiffSqrMagnitude = SquaredLength(way);
    _minimumRushTime = _row.fValue2 / _row.fValue1;
    // These kinds run for a time reckoned once. A negative fValue3 stops short: a way of 5 m with
    // -2 at 10 m/s takes 0.3 s. The minimum holds even when the way comes to nothing.
    if (_row.iValue1 >= AsFarAsTarget && _row.iValue1 <= WorldPoint)
        EndIn(std::max(_minimumRushTime, std::max(Length(way) + _row.fValue3, 0.f) / _row.fValue1));
}

/// Sets the place that it runs to, and answers the way there.
Vec3 RushAffector::ChooseWay() {
    Transform& place = _actor->transform();
    const Vec3 position = place.position();
    switch (_row.iValue1) {
        case AsFarAsTarget:
            // Keeps the distance to the target but not its direction: the owner runs where it
            // faces.
            _targetPosition = position + place.forward() * Length(_targetPosition - position);
            break;
        case RandomAhead: {
            const auto draw = [&] { return position + place.forward() * Random::global().Range(_row.fValue2, 10); };
            if (!DrawWalkablePlace(draw, GetAgentTypeID(*_actor), _targetPosition))
                Log::Error("RushAffector RandomPosition Error. Not found valid random position.");
            break;
        }
        case WorldPoint: {
            const std::vector<float>& point =
                BattleInstanceManager::instance().GetCachedMultiHitDamageRatioList(_row.sValue3);
            // Takes x and z from the row and the height from the old target; any other count of
            // numbers leaves the target as the goal.
            if (point.size() == 2) _targetPosition = {point[0], _targetPosition.y, point[1]};
            place.SetForward(_targetPosition - position);
            break;
        }
        default:
            break;
    }
    return _targetPosition - position;
}

void RushAffector::Update() {
    if (_affectorProcessor->IsContinuousAffectorType(eAffectorType::Teleported)) return SetFinalized();
    if (IsRooted()) {
        // Time spent rooted is added to the end, so the way does not get shorter.
        _endTime += Time::delta();
    } else if (_minimumRushTime > 0) {
        // No arrival counts before the least time is over, or a rush begun beside its target would
        // end at once.
        _minimumRushTime -= Time::delta();
        return;
    }
    constexpr int kHeld = 2;  // steps: no brush with a corner
    if (HasArrived() || (_row.iValue3 == 1 && _stepsHeld >= kHeld)) SetFinalized();
}

bool RushAffector::HasArrived() {
    const Vec3 position = _actor->transform().position();
    const bool isThere = _targetCollider && _targetCollider->object().activeInHierarchy();
    const Vec3 target = isThere ? _targetCollider->transform().position() : _targetPosition;
    const float distance = SquaredLength(target - position);
    if (_row.iValue1 == PastTarget) {
        // Squared with its sign kept: 3 gives 9 and -3 gives -9, so a negative value ends it
        // before the target.
        const float beyond = _row.fValue3 * std::abs(_row.fValue3);
        if (SquaredLength(position - _startPosition) >= SquaredLength(target - _startPosition) + beyond) return true;
        // Once it has passed its target it goes on only for as long as the rest of the way takes. Quick frames may have
        // no physics step in them, and then nobody has moved.
        if (distance < _lastDiffSqrMagnitude)
            _lastDiffSqrMagnitude = distance;
        else if (_hasMoved && isEndless())
            EndIn(_row.fValue3 / _row.fValue1);
        // FixedUpdateAffector sets it again; until then an unchanged distance does not count as
        // having passed.
        _hasMoved = false;
    }
    if (_row.iValue2 == -1) return false;
    const float gap = float(_row.iValue2) * 0.01f;
    const float radii = _targetRadius + ColliderUtil::GetRadius(_actor->GetCollider());
    return distance <= radii * radii + 0.01f + gap * gap;
}

void RushAffector::FixedUpdateAffector() {
    _hasMoved = true;
    // Returns before the count below, so that standing stunned or rooted does not pass for being
    // held by a wall.
    if (IsStunned() || IsRooted()) return SetBodyVelocity(*_actor, Vec3(0));
    Transform& place = _actor->transform();
    const bool mayTurn = _row.iValue1 == Target || (_row.iValue1 == PastTarget && isEndless());
    if (mayTurn && _row.fValue4 > 0 && _targetCollider && _targetCollider->object().activeInHierarchy())
        place.SetRotation(RotateTowards(place.rotation(),
                                        LookRotation(_targetCollider->transform().position() - place.position()),
                                        _row.fValue4 * Time::kStep));
    const float speed = _row.fValue1 * SpeedFactor(*_actor);
    // Only progress along the heading counts, measured against the speed after SpeedFactor, so a
    // slowed runner is not taken for a held one.
    const float gotOn = glm::dot(place.position() - _lastPosition, place.forward());
    _stepsHeld = gotOn < 0.9f * speed * Time::kStep ? _stepsHeld + 1 : 0;  // along a wall it is slower
    _lastPosition = place.position();
    SetBodyVelocity(*_actor, place.forward() * speed);
    if (!_targetCollider) return;
    constexpr float kTouches = 0.25f;
    const float room = _targetRadius + ColliderUtil::GetRadius(_actor->GetCollider()) + kTouches;
    // Once true it stays so, since a rush past its target may be far from it again by the end.
    _hasStruck = _hasStruck || Length(Flat(_targetCollider->transform().position() - place.position())) < room;
}

void RushAffector::Undo() {
    SetBodyVelocity(*_actor, Vec3(0));
}

void RushAffector::Finish() {
    if (_affectorProcessor->IsContinuousAffectorType(eAffectorType::Teleported)) return;
    // The animation in sValue4 is for a miss; if it is empty, sValue1 serves for both.
    const std::string whenItMissed = _hasStruck ? "" : _row.sValue4.value_or("");
    CrossFade(whenItMissed.empty() ? _row.sValue1 : whenItMissed);
}
