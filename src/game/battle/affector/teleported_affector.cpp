/*
 * Sends actors out of the field for a while and decides which hits do so. A hit reaches OnEvent,
 * MayTeleport weighs the limits and the chance, and the effect named in the attacker's row is
 * applied to the one struck. TeleportedAffector then parks its owner high up and enters itself in
 * the BattleInstanceManager's list, from which the limits are counted. The mark kMark outlasts the
 * stay and puts off the next departure. Update calls one back when no spawned monster is left on
 * the field.
 */
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/movement_affectors.h"
#include "game/battle/affector/teleport_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"

namespace {

const std::string kMark = "Teleported";
constexpr Vec3 kEffectOffset{0, 0.8f, 0};

// Null for a missing actor and for one that is no monster; the check is what makes the cast valid.
MonsterActor* MonsterOf(const AffectorProcessor& processor) {
    return processor.actor && processor.actor->IsMonsterActor() ? static_cast<MonsterActor*>(processor.actor.Get())
                                                                : nullptr;
}

}  // namespace

// ---- Away

void TeleportedAffector::Start(const HitParameter& /*hitParameter*/) {
    const MonsterActor* monster = MonsterOf(*_affectorProcessor);
    // Settled before the effect enters the manager's list, which is counted separately for bosses
    // and others.
    bossMonster = monster && monster->bossMonster;
    Transform& place = _actor->transform();
    _prevPosition = place.position();
    _positionEffect = ShowEffect(_row.sValue2, _prevPosition, kNoRotation);
    ShowEffect(_row.sValue3, _prevPosition + kEffectOffset, place.rotation());

    HoldPose("");
    HitObject::EnableRigidbodyAndCollider(false, _actor->GetRigidbody(), _actor->GetCollider());
    SetFloating(*_actor, true);
    place.SetPosition({_prevPosition.x, kAwayHeight, _prevPosition.z});
    BattleInstanceManager::instance().AddTeleportedAffector(*this);
    // From here on Undo has something to take back, and Unregister an entry to remove.
    _applied = true;
    // Marked on leaving too, so that MayTeleport refuses another hit that lands right after this
    // one.
    DefaultContainerAffector::Mark(*_actor, kMark, 1);
    if (auto* rush = _affectorProcessor->First<RushAffector>()) rush->SetFinalized();
}

void TeleportedAffector::Undo() {
    if (!_applied) return;
    // Clears _applied, so a second Undo returns at once.
    Unregister();
    _actor->transform().SetPosition(_prevPosition);
    SetFloating(*_actor, false);
    // Switching it off gives it back to the pool. The reference is dropped as well, since the pool
    // may hand the object to somebody else.
    if (_positionEffect) _positionEffect->SetActive(false);
    _positionEffect = nullptr;
}

void TeleportedAffector::Finish() {
    HitObject::EnableRigidbodyAndCollider(true, _actor->GetRigidbody(), _actor->GetCollider());
    WakeUp();
    if (MonsterActor* monster = MonsterOf(*_affectorProcessor)) monster->monsterAI->OnFinalizeTeleportedAffector();
    ShowEffect(sValue4(), _prevPosition + kEffectOffset, _actor->transform().rotation());
    // Renews the mark for the time after the return. With 2 seconds away and fValue2 of 1, the
    // next departure is possible about 3 seconds after the first.
    DefaultContainerAffector::Mark(*_actor, kMark, _row.fValue2);
}

void TeleportedAffector::Unregister() {
    // Undo and the destructor both come here, and the exchange lets just the first of them remove
    // the entry. The manager holds plain pointers, so an affector must not vanish while listed; at
    // the end of a scene the manager itself may be gone already.
    if (std::exchange(_applied, false) && BattleInstanceManager::Exists())
        BattleInstanceManager::instance().RemoveTeleportedAffector(*this);
}

// ---- Who sends away

void TeleportingHitObjectAffector::Update() {
    // The field must never be empty.
    const int away = BattleInstanceManager::instance().GetActiveTeleportedCount();
    // With one monster spawned and one away, that one returns. The test for more than 0 keeps an
    // empty field, where both counts are 0, from asking for a return.
    if (away > 0 && BattleManager::Exists() && away == BattleManager::instance().GetSpawnedMonsterCount())
        BattleInstanceManager::instance().RestoreFirstTeleportedObject();
}

void TeleportingHitObjectAffector::OnEvent(AffectorProcessor& affectorProcessor,
                                           AffectorProcessor& defenderAffectorProcessor) {
    const auto* own = affectorProcessor.First<TeleportingHitObjectAffector>();
    if (own && own->_actor && own->MayTeleport(defenderAffectorProcessor))
        defenderAffectorProcessor.ApplyAffectorValue(
            own->_row.sValue2, AffectorProcessor::MakeHitParameter(*own->_actor, own->_row.level));
}

bool TeleportingHitObjectAffector::MayTeleport(const AffectorProcessor& defenderAffectorProcessor) const {
    const BattleInstanceManager& battle = BattleInstanceManager::instance();
    // At least two must be present, so that one remains: with 2 spawned and 1 away the difference
    // is 1 and the hit sends nobody.
    if (BattleManager::Exists() &&
        BattleManager::instance().GetSpawnedMonsterCount() - battle.GetActiveTeleportedCount() < 2)
        return false;
    if (DefaultContainerAffector::ContainsValue(defenderAffectorProcessor, kMark)) return false;
    const MonsterActor* monster = MonsterOf(defenderAffectorProcessor);
    if (monster && monster->monsterAI->enabled() && monster->monsterAI->IsLongStartDelaying()) return false;
    const bool boss = monster && monster->bossMonster;
    // Bosses and other monsters have limits of their own and don't use up each other's.
    if (battle.GetActiveTeleportedCountByType(boss) >= (boss ? _row.iValue3 : _row.iValue1)) return false;
    if (defenderAffectorProcessor.actor->actorStatus->GetHPRatio() < (boss ? _row.fValue4 : _row.fValue3)) return false;
    if (_row.iValue2 == 1 && CheckIgnore(defenderAffectorProcessor)) return false;
    // The draw comes last, after all the conditions that could refuse. Without the first test, a
    // draw of exactly 0 would pass even with a chance of 0.
    return _row.fValue2 > 0 && Random::global().Value() <= _row.fValue2;
}

// Without an actor just the question about its animation state is skipped; the affectors are still
// asked.
bool TeleportingHitObjectAffector::CheckIgnore(const AffectorProcessor& defenderAffectorProcessor) {
    return (defenderAffectorProcessor.actor &&
            defenderAffectorProcessor.actor->actionController->mecanimState->IsState(eMecanimState::DontDie)) ||
           BurrowAffector::CheckBurrow(defenderAffectorProcessor) ||
           BurrowOnStartAffector::CheckBurrow(defenderAffectorProcessor) ||
           JumpAffector::CheckJump(defenderAffectorProcessor);
}
