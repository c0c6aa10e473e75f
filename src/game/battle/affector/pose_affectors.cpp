// Defences that hold their owner in a pose.

#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/defence_affectors.h"

void InvincibleTortoiseAffector::Start(const HitParameter& /*hitParameter*/) {
    if (!_row.sValue1.empty()) HoldPose(_row.sValue1);
    // The invincibility is an effect of its own on the same owner; the weak handle lets Undo end
    // it, if it still exists.
    _invincible = _affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::Invincible, Lasting(-1),
                                                                       _actor.Get(), true);
}

void InvincibleTortoiseAffector::Undo() {
    if (const auto invincible = _invincible.lock()) invincible->SetFinalized();
}

void InvincibleTortoiseAffector::Finish() {
    if (_row.sValue2.empty()) return;
    ReleasePose();
    CrossFade(_row.sValue2);
}

bool ResurrectAffector::CheckResurrect(const AffectorProcessor& affectorProcessor) {
    auto* own = affectorProcessor.First<ResurrectAffector>();
    if (!own) return false;
    // The first question after death starts the rise; later ones find _processing set and do not
    // start the pose anew.
    if (!own->_processing && own->_actor->actorStatus->IsDie()) {
        own->HoldPose(own->_row.sValue1);
        own->_processing = true;
        own->_endTime = kNever;  // who has begun to rise gets up
    }
    return own->_processing;
}

bool ResurrectAffector::IsProcessingResurrect(const AffectorProcessor& affectorProcessor) {
    const auto* own = affectorProcessor.First<ResurrectAffector>();
    return own && own->_processing;
}

void ResurrectAffector::SendInfo(const std::string& arg) {
    // With the time limit gone, this message is what ends the rise. Health comes back first, so
    // that the owner wakes alive.
    if (arg != "resurrectFinish" || !_processing) return;
    _actor->actorStatus->SetHpRatio(1);
    WakeUp();
    SetFinalized();
}
