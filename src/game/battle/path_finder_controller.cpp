#include "game/battle/path_finder_controller.h"

#include "engine/core/scene_object.h"
#include "engine/navigation/navigation_agent.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_manager.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_ai.h"

void PathFinderController::OnStart() {
    _actor = Get<Actor>();
    _monsterAI = Get<MonsterAI>();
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
    return BaseAgentController::CalcDesiredVelocity() * GetBrakingRatio();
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
