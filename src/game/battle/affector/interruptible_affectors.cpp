// States that a hit ends: sleep, casts, charges.

#include "engine/core/routine.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/control_affectors.h"
#include "game/battle/gauges/boss_monster_charging_canvas.h"
#include "game/battle/mecanim_state.h"

// ---- Sleep

float MonsterSleepingAffector::GetDamageValue(const AffectorProcessor& affectorProcessor) {
    const auto* own = affectorProcessor.First<MonsterSleepingAffector>();
    return own ? own->_row.fValue2 : 0;
}

void MonsterSleepingAffector::OnDamage(AffectorProcessor& affectorProcessor) {
    auto* own = affectorProcessor.First<MonsterSleepingAffector>();
    if (!own || !own->IsOwnerAlive()) return;
    // Finish chooses the state by this flag, so it is set before the effect is finalized.
    own->_wokenByDamage = true;
    own->SetFinalized();
}

// Leaves _wokenByDamage alone, so Finish plays sValue3 and not the state for a sleeper who was
// struck.
void MonsterSleepingAffector::EndSleep(AffectorProcessor& affectorProcessor) {
    if (auto* own = affectorProcessor.First<MonsterSleepingAffector>()) own->SetFinalized();
}

void MonsterSleepingAffector::Start(const HitParameter& /*hitParameter*/) {
    HoldPose(_row.sValue1);
}

void MonsterSleepingAffector::Finish() {
    const std::string& stateName = _wokenByDamage ? _row.sValue2 : _row.sValue3;
    // Without a state to play there is nothing to wait for. Otherwise WakeUp is left to the
    // routine, which calls it once the owner has come to idle.
    if (stateName.empty()) {
        WakeUp();
        return;
    }
    CrossFade(stateName);
    Scheduler::Run(WaitIdleState(std::static_pointer_cast<MonsterSleepingAffector>(shared_from_this())));
}

// Holds the affector by a shared pointer taken by value, because it runs on over later frames and
// must keep its object alive until then.
Routine MonsterSleepingAffector::WaitIdleState(std::shared_ptr<MonsterSleepingAffector> self) {
    while (true) {
        co_await NextFrame();
        // A sleeper who dies or is switched off meanwhile never gets WakeUp.
        if (!self->IsOwnerAlive() || !self->_actor->activeAndEnabled()) co_return;
        if (!self->_actor->actionController->mecanimState->IsState(eMecanimState::Idle)) continue;
        self->WakeUp();
        co_return;
    }
}

// ---- Casts

void CastAffector::OnDamage(AffectorProcessor& affectorProcessor) {
    // Any damage ends a cast, however small; a charge below has to take a certain sum first.
    auto* own = affectorProcessor.First<CastAffector>();
    if (!own || !own->IsOwnerAlive()) return;
    own->_onDamaged = true;
    own->SetFinalized();
}

void CastAffector::Finish() {
    CrossFade(_onDamaged ? _row.sValue2 : _row.sValue1);
}

// ---- Charges

namespace {

// Null while the canvas is not shown. Damage is then still summed, only without a gauge to move.
BossMonsterChargingCanvas* ShownGauge() {
    return BossMonsterChargingCanvas::IsShown() ? &BossMonsterChargingCanvas::instance() : nullptr;
}

}  // namespace

void ChargingActionAffector::Start(const HitParameter& /*hitParameter*/) {
    StartLoopEffect(_row.sValue3);
    if (!isBreakable()) return;
    // With 20000 maximum HP and fValue2 0.05 it takes more than 1000 damage to break the charge.
    // After 400 the gauge stands at 0.6; at exactly 1000 it is empty, but the charge still holds.
    _targetDamage = _actor->actorStatus->GetValue(eActorStatus::MaxHp) * _row.fValue2;
    // The screen may come after the charge has ended, when Undo found no gauge to hide. The
    // callback therefore asks again, through a weak pointer that does not keep the charge alive.
    UIInstanceManager::instance().ShowCanvasAsync(
        "BossMonsterChargingCanvas", [charge = std::weak_ptr<AffectorBase>(shared_from_this())] {
            const auto live = charge.lock();
            if (live && !live->finalized())
                BossMonsterChargingCanvas::instance().RefreshGauge(1, false);
            else  // over before the screen had come
                BossMonsterChargingCanvas::instance().object().SetActive(false);
        });
}

void ChargingActionAffector::OnDamage(AffectorProcessor& affectorProcessor, float damage) {
    auto* own = affectorProcessor.First<ChargingActionAffector>();
    if (!own || !own->isBreakable()) return;
    own->_sumDamage += damage;
    if (BossMonsterChargingCanvas* gauge = ShownGauge())
        gauge->RefreshGauge(std::min(1 - own->_sumDamage / own->_targetDamage, 1.f), true);
    if (own->_sumDamage <= own->_targetDamage) return;
    // Tells Finish to play sValue2, the state of a broken charge, instead of sValue1.
    own->_breaked = true;
    own->SetFinalized();
}

void ChargingActionAffector::Undo() {
    BossMonsterChargingCanvas* gauge = isBreakable() ? ShownGauge() : nullptr;
    if (gauge) gauge->object().SetActive(false);
}

void ChargingActionAffector::Finish() {
    CrossFade(_breaked ? _row.sValue2 : _row.sValue1);
}
