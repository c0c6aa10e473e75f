// How a monster gets about: to random places, straight on, and after its target.

#include <algorithm>

#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/navigation/navigation.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/body.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/boss_place.h"
#include "game/battle/field/ground.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/hero_camp.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"
#include "game/battle/path_finder_controller.h"
#include "game/battle/targeting_processor.h"
#include "game/battle/team.h"

namespace {

// Means that no goal is set yet. A target at floor height 0 can't match it within the tolerance of
// UpdateChase, so the first frame of a chase sets a path.
const Vec3 kNoGoal{0, 1, 0};

Vec3 AnyDirection() {
    const Vec2 direction = Random::global().OnCircle();
    return {direction.x, 0, direction.y};
}

void ReportNoPosition(const char* move, const Actor& actor) {
    Log::Error("MonsterAI {} Error. {} / {}. Not found valid random position.", move,
               StageManager::Exists() ? StageManager::instance().GetCurrentSpawnFlagName() : "", actor.actorId);
}

}  // namespace

// Clears _stepsBack, so StepBack has to set it again after calling this. In a node war the goal is
// only left in two fields and the agent isn't asked.
void MonsterAI::GoTo(const Vec3& wanted) {
    _stepsBack = false;
    const Vec3 goal = BossPlace::Walking(*_actor, wanted);
    if (BattleManager::IsNodeWar()) {
        nodeWarDestinationState = true;
        nodeWarDestinationPosition = goal;
    } else if (pathFinderController && pathFinderController->agent()) {
        pathFinderController->agent()->SetDestination(goal);
    }
}

/// A boss leaves whom he has struck, and the wall to which a charge has led him. False where he need not, or cannot.
bool MonsterAI::StepBack() {
    constexpr float kThere = 0.3f, kHeld = 0.05f;  // metres; ice holds whoever gets no farther in one turn
    constexpr double kTurn = 0.25, kGivesUp = 3;   // seconds
    constexpr int kStays = 3;                      // the second of each three: some blows are for whoever is close
    if (!MonsterActor::IsBoss(*_actor)) return false;
    // _timesStruck grows when a strike ends, so a kept boss stays after 1, 4 or 7 of them, unless
    // he covers the hero.
    const bool stays = BossPlace::IsKept(*_actor) && _timesStruck % kStays == 1 && !LiesOverHero();
    if (stays) return _stepsBack = false;
    const Vec3 here = transform().position(), place = BossPlace::Striking(*_actor);
    // A turn is over and he is less than 5 cm from where it began, so something holds him. For
    // three seconds he then takes no step and may strike from where he stands.
    if (_stepsBack && Time::now() >= _turnsAt && Length(Flat(here - _stepsFrom)) < kHeld)
        _staysUntil = Time::now() + kGivesUp;
    if (Time::now() < _staysUntil || Length(Flat(place - here)) < kThere) return _stepsBack = false;
    // Within a turn of a quarter second he keeps his path and only reports that he is under way.
    // Setting it anew each frame would put off _turnsAt as well, and the check for being held
    // would never come due.
    if (_stepsBack && Time::now() < _turnsAt) return true;
    GoTo(place);
    _stepsFrom = here;
    _turnsAt = Time::now() + kTurn;
    return _stepsBack = true;
}

// A time of exactly 0 tells UpdateRandomMove and UpdateStraightMove to begin anew, so both end
// through here before NextStep.
void MonsterAI::EndMove() {
    _moveRemainTime = _moveRefreshRemainTime = 0;
    if (pathFinderController) pathFinderController->diableAnimate = false;
}

// ---- To random places

void MonsterAI::UpdateRandomMove() {
    if (_moveRemainTime == 0) {
        _moveRemainTime = Draw(moveTimeRange) * Breath();
        _moveRefreshRemainTime = Draw(refreshTickTimeRange);
        MoveRandomPosition();
    }
    // MoveRandomPosition may have found nothing and ended the move already. Its time is then 0,
    // and going on would call NextStep a second time.
    if (_moveRemainTime <= 0) return;
    _moveRemainTime -= Time::delta();
    _moveRefreshRemainTime -= Time::delta();
    // While a boss steps back both times run on, but no random goal is drawn, as it would replace
    // the path of his step.
    if (_moveRemainTime > 0 && StepBack()) return;
    if (_moveRemainTime <= 0 && KeepsComing()) _moveRemainTime = Draw(moveTimeRange);
    if (_moveRemainTime <= 0) {
        ResetPath();
        EndMove();
        NextStep();
    } else if (_moveRefreshRemainTime <= 0) {
        _moveRefreshRemainTime += Draw(refreshTickTimeRange);
        MoveRandomPosition();
    }
}

/// Nobody has to look for the last ones of a room, nor does anybody strike from the edge of the picture.
bool MonsterAI::ComesCloser() const {
    constexpr float kNear = 3.5f, kInPicture = 6;
    constexpr int kFew = 3;
    // Whoever is sought out comes within 3.5 m, others within 6 m. A boss who is not left over
    // stops at 6 m all the same, since SeeksOutHero itself turns false there.
    const bool isSoughtOut = MonsterActor::IsLeftOver(*_actor, kFew) || SeeksOutHero();
    if (!targetActor || (!isSoughtOut && (MonsterActor::IsBoss(*_actor) || BattleManager::IsNodeWar()))) return false;
    return Length(targetActor->transform().position() - transform().position()) > (isSoughtOut ? kNear : kInPicture);
}

/// No boss lets anybody stand far off: he comes to him.
bool MonsterAI::SeeksOutHero() const {
    constexpr float kLong = 2, kFar = 6;  // seconds; metres
    return targetActor && MonsterActor::IsBoss(*_actor) && HeroCamp::instance().HasLasted(kLong) &&
           Length(targetActor->transform().position() - transform().position()) > kFar;
}

/// Nor does anybody fight for long against somebody far away: that one leaves out his strikes until he is there.
bool MonsterAI::KeepsComing() const {
    constexpr float kDrags = 2;  // times as tired: after a second
    return !MonsterActor::IsBoss(*_actor) && ComesCloser() &&
           static_cast<const MonsterActor&>(*_actor).weariness() > kDrags;
}

void MonsterAI::MoveRandomPosition() {
    constexpr int kMostTries = 401, kTriesPerRadius = 21;
    if (ComesCloser()) return GoTo(targetActor->transform().position());
    const bool nodeWar = BattleManager::IsNodeWar();
    const int agentTypeId =
        pathFinderController && pathFinderController->agent() ? pathFinderController->agent()->agentTypeId : 0;
    for (int i = 0; i < kMostTries; ++i) {
        // The search radius grows by a metre every 21 tries: tries 0 to 20 look within 1 m, 21 to
        // 41 within 2 m, and the last two within 20 m.
        const int radius = 1 + i / kTriesPerRadius;
        const Vec3 candidate = Flat(transform().position() + AnyDirection() * desireDistance);
        Vec3 goal = candidate;
        // A node war takes the first candidate without asking the navigation. Otherwise he goes to
        // the point found near it.
        if (nodeWar || Navigation::SamplePosition(candidate, float(radius), agentTypeId, goal)) return GoTo(goal);
    }
    ReportNoPosition("RandomMove", *_actor);
    ResetPath();
    EndMove();
    NextStep();
}

// ---- Straight on

void MonsterAI::UpdateStraightMove() {
    if (_moveRemainTime == 0) {
        _moveRemainTime = Draw(straightMoveTimeRange);
        _moveRefreshRemainTime = Draw(straightRefreshTickTimeRange);
        CalcStraightMovePosition();
        pathFinderController->diableAnimate = true;
        _actor->actionController->PlayActionByActionName("Move");
    }
    // Only a positive time runs out. With a negative one he walks on in his first direction,
    // without refresh or end.
    if (_moveRemainTime > 0) {
        _moveRemainTime -= Time::delta();
        _moveRefreshRemainTime -= Time::delta();
        if (_moveRemainTime <= 0) {
            EndMove();
            return NextStep();
        }
        if (_moveRefreshRemainTime <= 0) {
            _moveRefreshRemainTime += Draw(straightRefreshTickTimeRange);
            CalcStraightMovePosition();
        }
    }
    MoveStraight();
}

void MonsterAI::MoveStraight() {
    Body* body = _actor->GetRigidbody();
    if (!body) return;
    if (_actor->affectorProcessor->IsContinuousAffectorType(eAffectorType::CannotMove))
        return body->SetVelocity(Vec3(0));
    const BaseCharacterController& controller = *_actor->baseCharacterController;
    // The factor is a share of the turn that is left, not an angle, so he turns fast at first and
    // then slower. He moves along the new direction at once, even while he still faces another
    // way.
    const Quat rotation = Slerp(transform().rotation(), LookRotation(_straightMoveDirection),
                                controller.angularSpeed * kDegrees * Time::delta());
    transform().SetPose(transform().position() + _straightMoveDirection * (controller.speed() * Time::delta()),
                        rotation);
}

void MonsterAI::CalcStraightMovePosition() {
    constexpr int kMostTries = 201;
    constexpr float kWallRadius = 0.3f;
    const bool anywhere = BattleManager::IsNodeWar() || (BattleInstanceManager::instance().experienceActor &&
                                                         straightMoveType == eStraightMoveType::Random);
    const int agentTypeId = pathFinderController->agent() ? pathFinderController->agent()->agentTypeId : 0;
    const Vec3 position = transform().position();
    // Zero when he need not come closer: the dot product below is then 0, and no direction is
    // passed over.
    const Vec3 wanted = ComesCloser() ? targetActor->transform().position() - position : Vec3(0);
    for (int i = 0; i < kMostTries; ++i) {
        Vec3 direction;
        switch (straightMoveType) {
            case eStraightMoveType::Random:
                direction = AnyDirection();
                break;
            case eStraightMoveType::WorldAxis:
                direction = Euler(0, 90.f * float(Random::global().Below(0, 4)), 0) * kForward;
                break;
            case eStraightMoveType::Diagonal:
                // Its length is 1.41, so the checks below look that far along a diagonal, while
                // the walk uses the normalized direction.
                direction = Euler(0, 90.f * float(Random::global().Below(0, 4)), 0) * Vec3(1, 0, 1);
                break;
        }
        _straightMoveDirection = Normalize(direction);
        if (anywhere) return;
        // The first 100 tries pass over directions that lead away from the target. After that any
        // will do, as the way towards him may be blocked.
        if (i < kMostTries / 2 && glm::dot(direction, wanted) < 0) continue;
        const Vec3 start = position + _straightMoveDirection * (_actorRadius * 0.9f);
        Vec3 found;
        if (Navigation::SamplePosition(Flat(position + direction), 1, agentTypeId, found) &&
            !TargetingProcessor::CheckWall(start, start + direction, kWallRadius))
            return;
    }
    ReportNoPosition("StraightMove", *_actor);
}

// ---- After its target

void MonsterAI::UpdateChase() {
    if (!targetActor) return ResetPath();
    InitializeChase();
    // A time of 0 means that he doesn't give up. NextStep goes on from _currentState, which is why
    // that is moved forward before LeaveChase; in a node war only the strike is passed over.
    if (_chaseCancelTime > 0 && Time::now() > _chaseCancelTime) {
        // The strike is left out, and the pause after it.
        if (!cancelLeadsToAttack) _currentState = BattleManager::IsNodeWar() ? AttackAction : AttackDelay;
        return LeaveChase();
    }
    const bool isKept = BossPlace::IsKept(*_actor);
    // A kept boss doesn't run to the target but to his striking place. He has arrived as soon as
    // StepBack has nothing to do, which also covers being held and staying close.
    if (isKept ? !StepBack() : CheckArrival()) return LeaveChase();
    if (isKept) return;
    const Vec3 target = targetActor->transform().position();
    // The path is set anew only when the target has moved by a hundredth of a millimetre or more.
    // In faraway mode this also keeps him from drawing another goal each frame.
    if (SquaredLength(target - _lastGoalPosition) < 1e-10f) return;
    _lastGoalPosition = target;
    GoTo(_appliedFarawayMode ? FarawayGoal() : target);
}

void MonsterAI::InitializeChase() {
    if (_chaseDistance == 0 && (chaseDistanceRange.x > 0 || chaseDistanceRange.y > 0))
        _chaseDistance = Draw(chaseDistanceRange);
    if (_initChaseCancelTime) return;
    _initChaseCancelTime = true;
    if (useFarawayMode && !_appliedFarawayMode && _chaseTryCount >= chaseTryCountChangeFaraway &&
        BattleManager::IsNodeWar() && !BattleManager::instance().IsSacrificePhase())
        _appliedFarawayMode = Random::global().Value() < farawayModeChangeRate &&
                              BattleManager::instance().GetSpawnCountRate(_actor->actorId) > 0.5f;
    const float cancelTime = Draw(chaseCancelTimeRange);
    _chaseCancelTime = cancelTime > 0 ? Time::now() + cancelTime : 0;
}

bool MonsterAI::CheckArrival() const {
    const float radii = _targetRadius + _actorRadius;
    // Compared as a square: with 2 m and radii of 0.8 m together it is 4 + 0.64 + 0.01 = 4.65, so
    // he stops at 2.16 m and not at 2.8 m. With a distance of 0 the radii alone count.
    const float reach = _chaseDistance * _chaseDistance + radii * radii + (_chaseDistance > 0 ? 0.01f : 0);
    return SquaredLength(targetActor->transform().position() - transform().position()) <= reach;
}

void MonsterAI::EndChase() {
    _chaseDistance = 0;
    _initChaseCancelTime = false;
    _lastGoalPosition = kNoGoal;
}

void MonsterAI::LeaveChase() {
    // EndChase comes before NextStep, so that the next chase draws its distance and its time anew.
    ResetPath();
    EndChase();
    NextStep();
    if (BattleManager::IsNodeWar() && useFarawayMode && !_appliedFarawayMode) ++_chaseTryCount;
}

Vec3 MonsterAI::FarawayGoal() const {
    const Vec3 position = transform().position();
    const Vec3 away = Normalize(position - targetActor->transform().position());
    // Measured from where he stands: straight away from the target, turned by up to 45 degrees to
    // either side, three spawn distances far.
    return position + Euler(0, Random::global().Range(-45, 45), 0) * away * (BattleMode::SpawnDistance * 3);
}
