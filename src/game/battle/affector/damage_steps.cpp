/*
 * Small steps shared by whatever deals damage: they scale it, raise it, record it and tell others
 * of it. They keep no state of their own. The two that change an amount return the new value and
 * leave the health to the caller, while records and texts are skipped when there is no
 * BattleManager.
 */
#include "game/battle/affector/damage_steps.h"

#include <algorithm>

#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_bonus_affectors.h"
#include "game/battle/affector/control_affectors.h"
#include "game/battle/affector/teleport_affectors.h"
#include "game/battle/battle_manager.h"
#include "game/battle/growth_promise.h"
#include "game/battle/monster_actor.h"
#include "game/battle/team.h"

bool IsExcludedMonster(const Actor& actor) {
    // The kind is tested first, since the cast is valid only for monsters.
    return actor.IsMonsterActor() && static_cast<const MonsterActor&>(actor).excludeMonsterCount;
}

// A factor to multiply the damage by: a decrease rate of 0.2 gives 0.8. Bosses and ordinary
// monsters have separate rates, and damage that comes from no monster keeps the full 1.
float ProtectionFromMonsters(const Actor& player, const HitParameter& hitParameter) {
    const StatusStructForHitObject& hit = hitParameter.statusStructForHitObject;
    if (!hit.monsterActor) return 1;
    return 1 - player.actorStatus->GetValue(hit.bossMonsterActor ? eActorStatus::BossMonsterDamageDecreaseAddRate
                                                                 : eActorStatus::NormalMonsterDamageDecreaseAddRate);
}

void CountHitOnPlayer(const Actor& player, float damage, eHurtBy cause, Actor* attacker, const std::string& monsterId,
                      int attackState, const std::string& answerId) {
    if (!BattleManager::Exists()) return;
    BattleManager::instance().AddDamageCountOnStage();
    // The amount is recorded as a share of full health: 30 damage at 200 MaxHp counts as 0.15.
    HurtCauses::instance().Add(cause, attacker, monsterId, attackState,
                               damage / player.actorStatus->GetValue(eActorStatus::MaxHp), answerId);
}

float AtLeastAsPromised(float damage, const Actor& defender, const HitParameter& hitParameter) {
    const bool isByPlayer = hitParameter.statusStructForHitObject.teamId == Team::DefaultAlly;
    if (damage <= 0 || !isByPlayer || !defender.IsMonsterActor() ||
        !GrowthPromise::instance().IsFelledAtOnce(static_cast<const MonsterActor&>(defender)))
        return damage;
    // Raises the hit to the health that is left, and never lowers it: 40 damage against 55 HP
    // becomes 55, while 70 stays 70. Hits of zero or less were returned above and do not kill.
    return std::max(damage, defender.actorStatus->GetHP());
}

// All but the last only learn that there was damage; ChargingActionAffector also gets the amount.
void TellHurt(AffectorProcessor& affectorProcessor, float damage) {
    MonsterSleepingAffector::OnDamage(affectorProcessor);
    CastAffector::OnDamage(affectorProcessor);
    AddAttackByContinuousKillAffector::OnDamage(affectorProcessor);
    BurrowAffector::OnDamage(affectorProcessor);
    ChargingActionAffector::OnDamage(affectorProcessor, damage);
}

void ShowWord(eFloatingDamageType word, Actor& actor) {
    if (BattleManager::Exists()) FloatingDamageTextRootCanvas::instance().ShowText(word, actor);
}
