/*
 * Runs the accuracy display of the actor that the player guides. A new target decides whether it
 * is shown: one with an evade rate above zero opens it at the share that is not evaded, another
 * closes it. While an attack or an ultimate plays, the value climbs towards 1, and it falls back
 * when that state ends. UpdateTargetMonster has to run before UpdateMecanimState, which builds on
 * the evade rate stored there.
 */
#include "engine/core/game_time.h"
#include "engine/physics/collider.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/defence_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/gauges/player_ignore_evade_canvas.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"

void IgnoreEvadeVisualAffector::Update() {
    // Only the one that the player guides has the display.
    if (BattleInstanceManager::instance().playerActor != _actor) {
        Undo();
        return;
    }
    UpdateTargetMonster();
    if (_currentIgnoreEvade != 0) UpdateMecanimState();
}

// May be called every frame, since the canvas is only touched while it is shown. Forgetting the
// collider makes the same target count as new the next time.
void IgnoreEvadeVisualAffector::Undo() {
    if (_canvasShowState) PlayerIgnoreEvadeCanvas::instance().ShowIgnoreEvade(false);
    _canvasShowState = false;
    _currentIgnoreEvade = 0;
    _lastTargetCollider = nullptr;
}

void IgnoreEvadeVisualAffector::UpdateTargetMonster() {
    PlayerActor& player = static_cast<PlayerActor&>(*_actor);
    const Ref<::Collider>& target = player.playerAI->targetCollider;
    if (target == _lastTargetCollider) return;
    _lastTargetCollider = target;
    const AffectorProcessor* processor =
        BattleInstanceManager::instance().GetAffectorProcessorFromCollider(target.Get());
    const float evade =
        processor && processor->actor ? processor->actor->actorStatus->GetValue(eActorStatus::EvadeRate) : 0;
    if (evade <= 0) {
        Undo();
        // Undo has just forgotten the target. Without putting it back, one that does not evade
        // would be looked up again each frame.
        _lastTargetCollider = target;
    } else if (!_canvasShowState) {
        _canvasShowState = true;
        _initEvade = evade;
        PlayerIgnoreEvadeCanvas::instance().ShowIgnoreEvade(true, &player);
        PlayerIgnoreEvadeCanvas::instance().SetImageType(PlayerIgnoreEvadeCanvas::Accuracy);
        SetIgnoreEvade(1 - evade);
    }
}

void IgnoreEvadeVisualAffector::UpdateMecanimState() {
    const MecanimState& state = *_actor->actionController->mecanimState;
    // Comes before the two checks below, so that an attack passing straight into an ultimate
    // starts again from the base value.
    if (_attackState && !state.IsState(_attackState)) {
        _attackState = 0;
        SetIgnoreEvade(1 - _initEvade);
    }
    if (!_attackState && _row.fValue3 > 0 && state.IsState(eMecanimState::Attack)) {
        _attackState = int(eMecanimState::Attack);
        // The missing part is filled in fValue3 seconds, sooner with faster attacks: 0.3 / 0.6 *
        // 1.2 is 0.6 a second, which takes 0.7 to 1 in half a second.
        _addSpeed = _initEvade / _row.fValue3 * _actor->actionController->attackAniSpeedRatio;
    }
    if (!_attackState && _row.fValue4 > 0 && state.IsState(eMecanimState::Ultimate)) {
        _attackState = int(eMecanimState::Ultimate);
        _addSpeed = _initEvade / _row.fValue4;
    }
    if (_attackState) SetIgnoreEvade(std::min(1.f, _currentIgnoreEvade + _addSpeed * Time::delta()));
}

void IgnoreEvadeVisualAffector::SetIgnoreEvade(float ignoreEvade) {
    _currentIgnoreEvade = ignoreEvade;
    PlayerIgnoreEvadeCanvas::instance().SetPercent(ignoreEvade);
}
