/*
 * Asks the battle for the affector processor registered to a collider, takes its actor and drops
 * actors of the default monster team, so callers need a single null check.
 */
#include "game/battle/field/player_side.h"

#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/team.h"

Actor* FindPlayerSideActor(const Collider& collider) {
    const AffectorProcessor* processor = BattleInstanceManager::instance().GetAffectorProcessorFromCollider(&collider);
    Actor* actor = processor ? processor->actor.Get() : nullptr;
    return actor && actor->team->teamId() != Team::DefaultMonster ? actor : nullptr;
}
