/*
 * Decides which animation state an attack uses, by replacing the caller's action hash when a
 * condition holds and leaving it untouched otherwise. The conditions are a count of attacks, the
 * distance to the target, or time spent walking. CheckChange only reads; the counters and the
 * charge move on in OnEventNormalAttack and are set anew in OnEventStartStage. The walking charge
 * is also shown on a gauge.
 */
#include "game/battle/affector/attack_state_affectors.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/effects/particle_system.h"
#include "game/basics/current_scene.h"
#include "game/battle/action_controller.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/teleport_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/dummy_finder.h"
#include "game/battle/gauges/player_ignore_evade_canvas.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"

namespace {

int HashOf(const std::string& stateName) {
    return BattleInstanceManager::instance().GetActionNameHash(stateName);
}

/// Effects may be given to begin each stage with the special attack.
bool HasStartMark(const AffectorProcessor& affectorProcessor, const std::string& name) {
    // A row without a mark name never counts as marked, so the name is tested before the lookup.
    return !name.empty() && DefaultContainerAffector::ContainsValue(affectorProcessor, name);
}

}  // namespace

// ---- By turns

void ChangeAttackStateAffector::Start(const HitParameter& /*hitParameter*/) {
    if (_row.sValue3.empty()) return;
    const SceneObject& bone = _actor->actionController->dummyFinder().FindTransform(_row.sValue3).object();
    std::vector<ParticleSystem*> systems;
    bone.GetAllInChildren(systems);
    // Held as Ref and tested before use in SetParticles, since the bone's systems belong to the
    // model and not to this effect.
    _particles.assign(systems.begin(), systems.end());
    SetParticles(true);
}

void ChangeAttackStateAffector::SetParticles(bool on) {
    for (const Ref<ParticleSystem>& system : _particles)
        if (system) system->SetEmission(on);
}

void ChangeAttackStateAffector::OnEventNormalAttack(AffectorProcessor& affectorProcessor) {
    auto* own = affectorProcessor.First<ChangeAttackStateAffector>();
    if (!own || own->isUltimate()) return;
    // Boosted attacks are used up first, and the count stands still meanwhile, so the round goes
    // on afterwards where it stopped.
    if (own->_remainBoostCount > 0)
        --own->_remainBoostCount;
    else if (own->isCounting() && ++own->_count >= own->_row.iValue1)
        own->_count = 0;
}

void ChangeAttackStateAffector::OnEventStartStage(AffectorProcessor& affectorProcessor) {
    auto* own = affectorProcessor.First<ChangeAttackStateAffector>();
    if (!own || own->isUltimate() || !own->isCounting()) return;
    // One short of the full round makes CheckChange choose the special attack at once; without the
    // mark the round starts from the beginning.
    own->_count = HasStartMark(affectorProcessor, own->_row.sValue2) ? own->_row.iValue1 - 1 : 0;
}

void ChangeAttackStateAffector::CheckChange(const AffectorProcessor& affectorProcessor, int& actionNameHash) {
    const auto* own = affectorProcessor.First<ChangeAttackStateAffector>();
    if (!own || own->isUltimate()) return;
    // Special while boosted, always when nothing is counted, or on the last attack of a round:
    // with iValue1 3 that is at count 2. The count rises in OnEventNormalAttack, not here.
    if (own->_remainBoostCount > 0 || !own->isCounting() || own->_count + 1 == own->_row.iValue1)
        actionNameHash = HashOf(own->_row.sValue1);
}

void ChangeAttackStateAffector::CheckChangeUltimate(const AffectorProcessor& affectorProcessor, int& actionNameHash) {
    const auto* own = affectorProcessor.First<ChangeAttackStateAffector>();
    if (own && own->isUltimate()) actionNameHash = HashOf(own->_row.sValue1);
}

int ChangeAttackStateAffector::SpecialAttack(const AffectorProcessor& affectorProcessor) {
    const auto* own = affectorProcessor.First<ChangeAttackStateAffector>();
    // 0 stands for no special attack, which includes effects that change the ultimate.
    return own && !own->isUltimate() ? HashOf(own->_row.sValue1) : 0;
}

int ChangeAttackStateAffector::CountAttacks(const AffectorProcessor& affectorProcessor) {
    const auto* own = affectorProcessor.First<ChangeAttackStateAffector>();
    return own ? own->_count : 0;
}

void ChangeAttackStateAffector::CheckUltimateCooltime(const AffectorProcessor& affectorProcessor,
                                                      float& ultimateCooltime) {
    const auto* own = affectorProcessor.First<ChangeAttackStateAffector>();
    if (own && own->isUltimate()) ultimateCooltime = own->_row.fValue2;
}

void ChangeAttackStateAffector::CheckBulletBoost(AffectorProcessor& affectorProcessor) {
    // Sets the number rather than adding to it, so a new boost during an old one brings it back to
    // 5.
    if (auto* own = affectorProcessor.First<ChangeAttackStateAffector>()) own->_remainBoostCount = 5;
}

bool ChangeAttackStateAffector::CheckBulletRemovable(const AffectorProcessor& affectorProcessor) {
    const auto* own = affectorProcessor.First<ChangeAttackStateAffector>();
    return own && own->sValue4() == "1";
}

// ---- By distance

void ChangeAttackStateByDistanceAffector::CheckChange(const AffectorProcessor& affectorProcessor, int& actionNameHash) {
    const auto* own = affectorProcessor.First<ChangeAttackStateByDistanceAffector>();
    if (!own) return;
    const TargetingProcessor& targeting = *own->_actor->targetingProcessor;
    const AffectorProcessor* target =
        BattleInstanceManager::instance().GetAffectorProcessorFromCollider(targeting.GetTarget());
    // Without a target that has a processor there is no distance to judge, and the attack stays as
    // it was.
    if (!target) return;
    const float distance = Length(Flat(targeting.GetTargetPosition() - own->_actor->transform().position()));
    // Height is ignored, and a distance of exactly fValue1 still keeps the usual attack. With
    // iValue1 1, a dug-in target brings the change at any distance.
    if ((own->_row.iValue1 == 1 && BurrowAffector::IsDugIn(*target)) || distance > own->_row.fValue1)
        actionNameHash = HashOf(own->_row.sValue1);
}

// ---- By time

void ChangeAttackStateByTimeAffector::Update() {
    // Standing still neither adds to the charge nor takes from it.
    if (!IsOwnerMoving()) return;
    // The cap keeps the gauge at no more than full and lets the charge reach exactly fValue2,
    // which CheckChange compares against.
    _movedTime = std::min(_movedTime + Time::delta(), _row.fValue2);
    if (_movedTime > 0) ShowGauge();
}

void ChangeAttackStateByTimeAffector::ShowGauge() {
    const BattleInstanceManager& battle = BattleInstanceManager::instance();
    const Ref<PlayerActor>& guided = battle.fightingActor();
    const bool hasFoes = !CurrentScene::IsInLobby() || battle.experienceActor;
    // The gauge is for the actor being guided, and in the lobby it appears only with an experience
    // actor. The charge itself grows regardless.
    if (guided != _actor || !hasFoes) return;
    PlayerIgnoreEvadeCanvas& canvas = PlayerIgnoreEvadeCanvas::instance();
    // The exchange opens the canvas once; later calls just move the percentage.
    if (!std::exchange(_canvasShowState, true)) {
        canvas.ShowIgnoreEvade(true, guided.Get());
        canvas.SetImageType(PlayerIgnoreEvadeCanvas::Charging);
    }
    // A row with no charging time shows a full gauge instead of dividing by zero.
    canvas.SetPercent(_row.fValue2 > 0 ? _movedTime / _row.fValue2 : 1);
}

void ChangeAttackStateByTimeAffector::Undo() {
    _movedTime = 0;
    // The canvas is closed only if this effect opened it, so a display opened by something else
    // isn't hidden from here.
    if (std::exchange(_canvasShowState, false) && PlayerIgnoreEvadeCanvas::Exists())
        PlayerIgnoreEvadeCanvas::instance().ShowIgnoreEvade(false);
}

void ChangeAttackStateByTimeAffector::OnEventNormalAttack(AffectorProcessor& affectorProcessor) {
    // A normal attack spends the whole charge, even a partial one, and hides the gauge until the
    // owner walks again.
    if (auto* own = affectorProcessor.First<ChangeAttackStateByTimeAffector>()) own->Undo();
}

void ChangeAttackStateByTimeAffector::OnEventStartStage(AffectorProcessor& affectorProcessor) {
    auto* own = affectorProcessor.First<ChangeAttackStateByTimeAffector>();
    if (!own || !HasStartMark(affectorProcessor, own->_row.sValue2)) return;
    // The mark gives a full charge at once, so the stage's first attack can already be the special
    // one without any walking.
    own->_movedTime = own->_row.fValue2;
    own->ShowGauge();
}

void ChangeAttackStateByTimeAffector::CheckChange(const AffectorProcessor& affectorProcessor, int& actionNameHash) {
    const auto* own = affectorProcessor.First<ChangeAttackStateByTimeAffector>();
    // With fValue2 0 this holds from the start, even right after Undo has cleared the time.
    if (own && own->_movedTime >= own->_row.fValue2) actionNameHash = HashOf(own->_row.sValue1);
}
