/*
 * Runs the life of a lasting effect and calls the hooks that its class fills in. ExecuteAffector
 * starts it, UpdateAffector carries it from frame to frame, and finalizing, dropping or a swap
 * leads to UndoAll. Two flags tie these together: _started keeps an effect that never began from
 * being undone, and _isSwappedOut makes the first update after a swap call Resume.
 */
#include "game/battle/affector/continuous_affector.h"

#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/scene_object.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/idle_animator.h"
#include "game/battle/mecanim_state.h"
#include "game/looks/disable_particle_emission.h"

AffectorValueLevelTableData ContinuousAffector::Lasting(float seconds) {
    Row row;
    row.fValue1 = seconds;
    return row;
}

void ContinuousAffector::ExecuteAffector(const Row& row, const HitParameter& hitParameter) {
    if (!IsOwnerAlive()) {
        SetFinalized();
        return;
    }
    _row = row;
    // The end is set before Start, so that Start may choose another one.
    if (rules().timed) EndIn(row.fValue1);
    // Also set before Start: one that finalizes itself in there is still undone, so each Undo must
    // cope with nothing having been done.
    _started = true;
    Start(hitParameter);
}

void ContinuousAffector::OverrideAffector(const Row& row, const HitParameter& hitParameter) {
    if (finalized()) return;
    const AffectorRules rules = this->rules();
    if (rules.refusal) return Log::Error("{}", rules.refusal);
    // Counts from now and can shorten as well: with 5 seconds left, a row of 2 ends it in 2.
    if (rules.renewable) EndIn(row.fValue1);
    Renew(row, hitParameter);
}

void ContinuousAffector::UpdateAffector() {
    if (std::exchange(_isSwappedOut, false)) Resume();
    // The order decides. Death comes before a stun, and a stunned effect that waits gets neither
    // the check of its end nor Update; its end moves by each frame's length, so 2 seconds left
    // before a stun are 2 seconds left after it.
    const AffectorRules rules = this->rules();
    if (rules.endsWithOwner && !IsOwnerAlive())
        SetFinalized();
    else if (rules.waitsWhileStunned && IsStunned())
        _endTime += Time::delta();
    else if (CheckEndTime(_endTime))
        Update();
    if (finalized()) Ended();
}

void ContinuousAffector::FinalizeAffector() {
    if (!_started) return;
    // Undone first, so that Finish starts from an owner who has been put right.
    UndoAll();
    if (IsOwnerAlive()) Finish();
}

void ContinuousAffector::DisableAffector() {
    if (!rules().undoneBySwap) return;
    UndoAll();
    _isSwappedOut = true;
}

void ContinuousAffector::DropAffector() {
    if (_started && !finalized()) UndoAll();
}

void ContinuousAffector::UndoAll() {
    Undo();
    StopLoopEffect();
}

bool ContinuousAffector::IsStunned() const {
    return _affectorProcessor->IsContinuousAffectorType(eAffectorType::CannotAction);
}

bool ContinuousAffector::IsRooted() const {
    return _affectorProcessor->IsContinuousAffectorType(eAffectorType::CannotMove);
}

bool ContinuousAffector::IsOwnerMoving() const {
    return _actor->actionController->mecanimState->IsState(eMecanimState::Move);
}

void ContinuousAffector::HoldPose(const std::string& stateName) const {
    _actor->EnableAI(false);
    if (const auto& idle = _actor->actionController->idleAnimator) idle->SetEnabled(false);
    CrossFade(stateName);
}

void ContinuousAffector::ReleasePose() const {
    if (const auto& idle = _actor->actionController->idleAnimator) idle->SetEnabled(true);
    _actor->EnableAI(true);
}

void ContinuousAffector::WakeUp() const {
    _actor->actionController->PlayActionByActionName("Idle");
    ReleasePose();
}

void ContinuousAffector::StartLoopEffect(const std::string& objectName) {
    _loopEffect = ShowFollowingEffect(objectName);
}

void ContinuousAffector::StopLoopEffect() {
    if (_loopEffect) DisableParticleEmission::DisableEmission(*_loopEffect);
    // Cleared, since UndoAll may come again after a swap.
    _loopEffect = nullptr;
}
