#include "game/battle/path_finder_controller.h"

#include <algorithm>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/navigation/navigation.h"
#include "engine/navigation/navigation_agent.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_manager.h"
#include "game/battle/drop_in.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"

void PathFinderController::Describe(Fields& fields) {
    BaseAgentController::Describe(fields);
    fields.AddOptional<&PathFinderController::splash>();
}

void PathFinderController::OnStart() {
    _actor = Get<Actor>();
    _monsterAI = Get<MonsterAI>();
}

void PathFinderController::OnEnabled() {
    _onGroundAt = Time::now();
}

void PathFinderController::OnUpdate() {
    BaseAgentController::OnUpdate();
    ReturnToGround();
}

/// A blow can carry somebody past a railing or into the sea: he finds no way back, and nobody can strike him there.
void PathFinderController::ReturnToGround() {
    constexpr double kPause = 0.5, kPatience = 3;  // some leap, some climb out of the water
    constexpr float kBeside = 1, kWholeRoom = 30;
    const double now = Time::now();
    if (now < _looksForGroundAt || !agent() || speed() <= 0 || BattleManager::IsNodeWar()) return;
    _looksForGroundAt = now + kPause;
    Vec3 ground;
    const int walker = agent()->agentTypeId;
    const Vec3 position = Flat(transform().position());
    if (Navigation::SamplePosition(position, kBeside, walker, ground)) _onGroundAt = now;
    if (now - _onGroundAt < kPatience || _dontMove || !_actor || _actor->actorStatus->IsDie() ||
        !Navigation::SamplePosition(position, kWholeRoom, walker, ground))
        return;
    const Vec3 from = transform().position();
    transform().SetPosition({ground.x, from.y, ground.z});
    agent()->Warp();
    if (splash) LeapIn(*_actor, from, splash);
}

void PathFinderController::SetSpeed(float speed) {
    BaseAgentController::SetSpeed(speed);
    if (_dontMove && agent()) agent()->speed = 0;
}

void PathFinderController::SetDontMove(bool dontMove) {
    _dontMove = dontMove;
    if (agent()) agent()->speed = dontMove ? 0 : speed();
}

Vec3 PathFinderController::CalcDesiredVelocity() {
    if (_dontMove) return Vec3(0);
    if (BattleManager::IsNodeWar()) {
        const bool hasGoal = _monsterAI && _monsterAI->nodeWarDestinationState;
        SetMoveDirection(hasGoal ? Normalize(Flat(_monsterAI->nodeWarDestinationPosition - transform().position()))
                                 : Vec3(0));
        return moveDirection() * speed();
    }
    // The ratio counts twice: monsters brake late and hard.
    return BaseAgentController::CalcDesiredVelocity() * GetBrakingRatio() * Haste();
}

/// Slow ones were on their way for half of a fight, and a boss steps back before one has turned to him. Whatever slows
/// them still does, and whoever is held stays there.
float PathFinderController::Haste() const {
    constexpr float kBrisk = 2.6f, kOfBoss = 5, kHeld = 0.1f,
                    kFar = 5;  // metres a second; metres from whom he is after
    if (!_actor || !_monsterAI || !_monsterAI->targetActor || speed() < kHeld) return 1;
    const bool isBoss = MonsterActor::IsBoss(*_actor);
    const float distance = Length(Flat(_monsterAI->targetActor->transform().position() - transform().position()));
    const bool hurries =
        isBoss ? _monsterAI->stepsBack() : _monsterAI->isChasing() && _monsterAI->strikes() && distance >= kFar;
    if (!hurries) return 1;
    const float least =
        (isBoss ? kOfBoss : kBrisk) * (1 + _actor->actorStatus->GetValue(eActorStatus::MoveSpeedAddRate));
    return std::max(least / speed(), 1.f);
}

/// A boss steps aside without turning his back on whom he fights.
void PathFinderController::UpdateRotation() {
    const Actor* foe = _monsterAI && _monsterAI->isBetweenBlows() && MonsterActor::IsBoss(*_actor)
                           ? _monsterAI->targetActor.Get()
                           : nullptr;
    RotateTowards(foe ? foe->transform().position() - transform().position() : moveDirection());
}

void PathFinderController::Animate() {
    if (diableAnimate || !_actor || !_monsterAI || !_monsterAI->enabled() || _actor->actorStatus->IsDie()) return;
    ActionController* actions = _actor->actionController.Get();
    if (!actions || !actions->animator) return;
    if (moveDirection() != Vec3(0))
        actions->PlayActionByActionName("Move");
    else if (actions->mecanimState->IsState(eMecanimState::Move))
        actions->PlayActionByActionName("Idle");
}
