/*
 * Charges that are put on an actor and strike it with base damage when their time is up. The
 * newest one runs on the effect's own end time, and older ones wait in a queue that Update works
 * off. Finish sets off whatever remains, and both go through Detonate.
 */
#include "engine/core/game_time.h"
#include "engine/core/routine.h"
#include "engine/core/scene_object.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/damage_affectors.h"
#include "game/battle/affector/teleport_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/looks/hit_blink.h"

void DelayedBaseDamageAffector::Start(const HitParameter& hitParameter) {
    // An id is kept instead of a pointer, since the attacker may be gone when the charge goes off.
    // Renewing does not change it.
    _attackerInstanceId = hitParameter.statusStructForHitObject.actorInstanceId;
    EndIn(_row.fValue2);
}

void DelayedBaseDamageAffector::Renew(const Row& row, const HitParameter& /*hitParameter*/) {
    // With 3 seconds each, charges put on at 0 and 1 leave 3 in the queue and 4 as the end of the
    // effect.
    _stackedTimes.push_back(_endTime);
    EndIn(row.fValue2);
}

void DelayedBaseDamageAffector::Update() {
    while (!_stackedTimes.empty() && Time::now() > _stackedTimes.front()) {
        _stackedTimes.erase(_stackedTimes.begin());
        Detonate();
    }
}

/// Charges may be due in the same moment.
void DelayedBaseDamageAffector::Finish() {
    // One turn more than the queue is long, for the charge that ends with the effect itself: two
    // waiting make three blasts.
    for (std::size_t i = 0; i <= _stackedTimes.size(); ++i) Detonate();
    _stackedTimes.clear();
}

/// One frame later: it may kill, and the lists of effects are being walked through now.
void DelayedBaseDamageAffector::Detonate() {
    // The captured pointer keeps the effect alive until then, even if it has been removed
    // meanwhile.
    Scheduler::After(0, [self = std::static_pointer_cast<DelayedBaseDamageAffector>(shared_from_this())] {
        if (self->IsOwnerAlive()) self->CallBaseDamageAffector();
    });
}

void DelayedBaseDamageAffector::CallBaseDamageAffector() {
    Row hit;
    hit.fValue1 = _row.fValue1;
    hit.iValue3 = _row.iValue3;
    _affectorProcessor->ExecuteAffectorValueWithoutTable(
        eAffectorType::BaseDamage, hit, BattleInstanceManager::instance().FindActorByInstanceId(_attackerInstanceId));
    const Transform& place = _affectorProcessor->transform();
    HitRimBlink::ShowHitRimBlink(_affectorProcessor->object(), place.forward());
    ShowEffect(sValue4(), place.position(), kNoRotation);
    // Whoever dies while away dies on the field.
    if (auto* teleported = _affectorProcessor->First<TeleportedAffector>(); teleported && !IsOwnerAlive())
        teleported->SetFinalized();
}
