// Bonuses that depend on where the owner is, and whether it walks.

#include "engine/core/scene_object.h"
#include "engine/render/effects/particle_system.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/team.h"
#include "game/looks/disable_particle_emission.h"

float OnMoveBuffAffector::GetAttackAddRate(const AffectorProcessor& affectorProcessor) {
    const auto* own = affectorProcessor.First<OnMoveBuffAffector>();
    // Asks whether the owner moves at this very moment and not for _applied, which lags until the
    // next Update.
    return own && own->IsOwnerMoving() ? own->_row.fValue3 : 0;
}

float OnMoveBuffAffector::GetEvadeAddRate(const AffectorProcessor& affectorProcessor) {
    const auto* own = affectorProcessor.First<OnMoveBuffAffector>();
    return own && own->IsOwnerMoving() ? own->_row.fValue4 : 0;
}

void OnMoveBuffAffector::Start(const HitParameter& /*hitParameter*/) {
    StartLoopEffect(_row.sValue3);
    _movingEffect = ShowFollowingEffect(sValue4());
    if (!_movingEffect) return;
    std::vector<ParticleSystem*> systems;
    _movingEffect->GetAllInChildren(systems);
    // Systems whose emission is already off are left out, or SetMovingEffect(true) would switch
    // them on.
    for (ParticleSystem* system : systems)
        if (system->emission()) _movingParticles.push_back(system);
    SetMovingEffect(false);
}

void OnMoveBuffAffector::Update() {
    // Acts on a change only, so the effect of sValue2 shows once at each start of walking and not
    // in each frame.
    if (_applied == IsOwnerMoving()) return;
    _applied = !_applied;
    SetMovingEffect(_applied);
    if (_applied) ShowFollowingEffect(_row.sValue2);
}

void OnMoveBuffAffector::SetMovingEffect(bool on) {
    for (const Ref<ParticleSystem>& system : _movingParticles)
        if (system) system->SetEmission(on);
}

void OnMoveBuffAffector::Undo() {
    // Its pool gets it back as it was.
    SetMovingEffect(true);
    // Here _applied still tells whether the particles were showing: if so, the effect goes to
    // DisableEmission; if not, it is simply switched off. So the flag must be reset last.
    if (_movingEffect && _applied) DisableParticleEmission::DisableEmission(*_movingEffect);
    if (_movingEffect && !_applied) _movingEffect->SetActive(false);
    _movingEffect = nullptr;
    _movingParticles.clear();
    _applied = false;
}

// ---- A zone

const AffectorValueLevelTableData* PositionBuffAffector::RowInRange(const AffectorProcessor& affectorProcessor) {
    const auto* own = affectorProcessor.First<PositionBuffAffector>();
    if (!own || !own->_actor) return nullptr;
    // Height does not count and the edge does: with a radius of 5, an owner 3 m off in x and 4 m
    // in z still gets the bonus, whatever its y.
    const float distance = Length(Flat(own->_actor->transform().position() - own->_center));
    return distance <= own->_row.fValue2 ? &own->_row : nullptr;
}

float PositionBuffAffector::GetAttackAddRate(const AffectorProcessor& affectorProcessor) {
    const Row* row = RowInRange(affectorProcessor);
    return row ? row->fValue3 : 0;
}

float PositionBuffAffector::GetEvadeAddRate(const AffectorProcessor& affectorProcessor) {
    const Row* row = RowInRange(affectorProcessor);
    return row ? row->fValue4 : 0;
}

int PositionBuffAffector::GetCircularSectorCount(const AffectorProcessor& affectorProcessor) {
    const Row* row = RowInRange(affectorProcessor);
    return row ? row->iValue1 : 0;
}

int PositionBuffAffector::GetGeneratorAddCount(const AffectorProcessor& affectorProcessor) {
    const Row* row = RowInRange(affectorProcessor);
    return row ? row->iValue2 : 0;
}

void PositionBuffAffector::Start(const HitParameter& /*hitParameter*/) {
    Open();
    // Registers once; Renew calls Open and not Start, and so adds no second entry.
    BattleInstanceManager::instance().AddPositionBuffAffector(*this);
    _registered = true;
}

void PositionBuffAffector::Renew(const Row& /*row*/, const HitParameter& /*hitParameter*/) {
    if (_startEffect) _startEffect->SetActive(false);
    // The end effect belongs at the old centre, so it must come before Open moves the centre to
    // where the owner stands now.
    Finish();
    Open();
}

void PositionBuffAffector::Open() {
    // The zone stays here while the owner walks, until Open is called again.
    _center = _actor->transform().position();
    _startEffect = ShowEffect(_row.sValue3, _center, kNoRotation);
    if (_startEffect) Team::SetOwner(*_startEffect, _actor->team->teamId());
}

void PositionBuffAffector::Undo() {
    if (_startEffect) _startEffect->SetActive(false);
    _startEffect = nullptr;
    Unregister();
}

void PositionBuffAffector::Finish() {
    if (!ignoreFinalizeEffect) ShowEffect(sValue4(), _center, kNoRotation);
}

void PositionBuffAffector::Unregister() {
    // The exchange lets a second call do nothing, and at shutdown the manager may be gone before
    // its affectors.
    if (std::exchange(_registered, false) && BattleInstanceManager::Exists())
        BattleInstanceManager::instance().RemovePositionBuffAffector(*this);
}
