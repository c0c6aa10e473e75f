/*
 * Hurts the player through a trigger, at intervals, for as long as he stays in it. Contact arrives
 * in `OnTriggerStay`, which lets nothing but the player's own body through, and the blow then goes
 * through his affector processor. The interval is asked of that processor by id, so several traps
 * can share it.
 */
#include "game/battle/field/trap.h"

#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/hurt_causes.h"
#include "game/battle/player_actor.h"
#include "game/battle/team.h"
#include "game/looks/hit_blink.h"

void Trap::Describe(Fields& fields) {
    fields.Add<&Trap::multiAtk, &Trap::hitStayInterval, &Trap::damageIncludingFlying,
               &Trap::hitStayIdForIgnoreDuplicate, &Trap::answerId>();
}

void Trap::OnStart() {
    Team::SetTeamLayer(object(), Team::TEAM1_HITOBJECT_LAYER, true, false);
}

void Trap::OnTriggerStay(Collider& other) {
    if (other.isTrigger()) return;
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    const PlayerActor* player = battle.playerActor.Get();
    AffectorProcessor* processor = battle.GetAffectorProcessorFromCollider(&other);
    constexpr int kCreator = 99;
    // The interval is asked last, so a foe or a flying hero whom the trap spares does not get that
    // far.
    if (!player || !processor || player->affectorProcessor != processor || (player->flying && !damageIncludingFlying) ||
        !processor->CheckHitStayInterval(hitStayIdForIgnoreDuplicate, hitStayInterval, kCreator))
        return;
    constexpr int kTrapDamage = 1;
    AffectorValueLevelTableData damage;
    damage.iValue1 = kTrapDamage;
    damage.fValue1 = multiAtk;
    const float before = player->actorStatus->GetHP();
    processor->ExecuteAffectorValueWithoutTable(eAffectorType::CollisionDamage, damage, nullptr);
    // HP is compared because a blow may take nothing; then no cause is remembered and nothing
    // blinks.
    if (player->actorStatus->GetHP() >= before) return;
    HurtCauses::instance().LearnAnswer("", 0, answerId.empty() ? "GameUI_FelledLasting" : answerId);
    HitBlink::ShowHitBlink(player->object());
    HitRimBlink::ShowHitRimBlink(player->object(), kUp);
}
