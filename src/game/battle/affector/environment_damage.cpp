/*
 * Damage that comes from touching monsters, from traps and from ground effects, and a blow that
 * removes ordinary monsters at once. The first starts from an attack value, is raised or softened,
 * then weakened by the victim's defences and at last taken from its HP. Only after that do the
 * other effects hear of it. Players pass through additional steps that monsters skip.
 */
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/damage_affectors.h"
#include "game/battle/affector/damage_steps.h"
#include "game/battle/affector/defence_affectors.h"
#include "game/battle/affector/impact.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gentle_blows.h"
#include "game/battle/monster_actor.h"

void CollisionDamageAffector::ExecuteAffector(const Row& row, const HitParameter& hitParameter) {
    // Two monsters may touch a player in the same step, and the first one has killed him.
    if (!IsOwnerAlive() || !StageManager::Exists() || (_actor->IsPlayerActor() && BattleManager::IsWon())) return;
    const StageTableData* stage = StageManager::instance().currentStageTableData;
    AffectorProcessor& processor = *_affectorProcessor;
    // Invincibility is asked last because asking also shows its word, which should not appear
    // where no damage was due anyway.
    if (!stage || IsExcludedMonster(*_actor) || InvincibleAffector::CheckInvincible(processor)) return;

    float damage = stage->standardAtk;
    if (BattleManager::IsNodeWar())
        if (const auto* nodeWar = BattleManager::instance().GetSelectedNodeWarTableData())
            damage = nodeWar->standardAtk;
    // The attacker's own attack goes before that of the node war, which goes before that of the
    // stage.
    if (row.iValue2 == 1 && hitParameter.statusBase) damage = hitParameter.statusBase->Get(eActorStatus::Attack);
    damage *= row.fValue1;
    // The floor keeps a strongly negative sum from turning damage into healing: -1.5 gives 0, not
    // -0.5.
    damage *= std::max(1 + EnlargeDamageAffector::GetValue(processor), 0.f);
    Actor* attacker =
        BattleInstanceManager::instance().FindActorByInstanceId(hitParameter.statusStructForHitObject.actorInstanceId);
    // What a player would suffer before his protections; it stays 0 for monsters, which do not use
    // it.
    float bare = 0;
    if (_actor->IsPlayerActor()) {
        // Whatever is not an ordinary monster, a missing attacker included, is passed on with an
        // empty id and the flag set.
        const bool isSmall =
            attacker && attacker->IsMonsterActor() && !static_cast<const MonsterActor*>(attacker)->bossMonster;
        const GentleBlows::eFoe foe = GentleBlows::KindOf(isSmall ? attacker->actorId : "", !isSmall);
        bare = GentleBlows::instance().Soften(damage, *_actor->actorStatus, foe, attacker,
                                              hitParameter.statusStructForHitObject.bites);
        damage = bare * ProtectionFromMonsters(*_actor, hitParameter);
    }
    // iValue1 is 0 for touch and 1 for traps; other values get no reduction. A reduction of 3
    // turns 100 into 25.
    if (row.iValue1 == 0 || row.iValue1 == 1)
        damage /= 1 + ReduceDamageAffector::OnDamage(
                          processor, row.iValue1 == 0 ? ReduceDamageAffector::Crash : ReduceDamageAffector::Trap);
    damage = AtLeastAsPromised(damage, *_actor, hitParameter);
    if (_actor->IsPlayerActor()) {
        // Comes after the promised minimum, so the limit for a single hit has the last word.
        damage = DefenseStrongDamageAffector::OnDamage(processor, damage);
        // Receives the part that the steps since the softening have taken off: 80 before and 50
        // now make 30.
        GentleBlows::instance().GiveBack(bare - damage, *_actor->actorStatus);
        CountHitOnPlayer(*_actor, damage,
                         row.iValue1 == 0 ? eHurtBy::Touch
                         : attacker       ? eHurtBy::Ground
                                          : eHurtBy::Trap,
                         attacker);
    }

    // HP falls first, so the effects told below already find the new value.
    _actor->actorStatus->AddHP(-damage);
    ChangeActorStatusAffector::OnDamage(processor);
    CallAffectorValueAffector::OnEvent(processor, CallAffectorValueAffector::OnDamage, damage);
    TellHurt(processor, damage);
}

void TransportAttackAffector::ExecuteAffector(const Row& row, const HitParameter& hitParameter) {
    if (!IsOwnerAlive() || !_actor->IsMonsterActor()) return;
    // A boss is not removed but takes a usual base damage hit, built from these three values of
    // the row.
    if (static_cast<const MonsterActor&>(*_actor).bossMonster) {
        Row hit;
        hit.fValue1 = row.fValue1;
        hit.iValue3 = row.iValue3;
        hit.sValue4 = row.sValue4;
        Actor* attacker = BattleInstanceManager::instance().FindActorByInstanceId(
            hitParameter.statusStructForHitObject.actorInstanceId);
        _affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::BaseDamage, hit, attacker);
    } else {
        ShowWord(eFloatingDamageType::Headshot, *_actor);
        // One more than it has, so no remainder can keep it alive: 250 HP lose 251.
        _actor->actorStatus->AddHP(-_actor->actorStatus->GetHP() - 1);
    }
    Impact::ShowBlink(_affectorProcessor->object(), hitParameter);
}
