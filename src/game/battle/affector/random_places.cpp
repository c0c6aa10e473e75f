/*
 * Both functions draw a place, test it against the walkable mesh and draw again, up to a fixed
 * number of times, so that a map without a fitting place cannot hang the game.
 */
#include "game/battle/affector/random_places.h"

#include "engine/navigation/navigation.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/ground.h"
#include "game/battle/player_actor.h"

bool DrawWalkablePlace(const std::function<Vec3()>& draw, int agentTypeID, Vec3& place) {
    // The whole-number division widens the search by 1 m after 21 tries: 1 m for tries 0 to 20, 2
    // m from 21, 20 m at the last.
    constexpr int kMostTries = 401, kTriesPerMetre = 21;
    for (int i = 0; i < kMostTries; ++i) {
        place = Flat(draw());
        if (BattleManager::IsNodeWar() ||
            Navigation::SamplePosition(place, float(1 + i / kTriesPerMetre), agentTypeID, place))
            return true;
    }
    return false;
}

bool DrawPlaceOnGround(int agentTypeID, float distanceFromPlayer, Vec3& place) {
    const Ref<Ground>& ground = BattleInstanceManager::instance().currentGround;
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    // The arena has no mesh.
    const bool isArena = bool(BattleInstanceManager::instance().experienceActor);
    for (int i = 0; i < 201; ++i) {
        place = ground ? ground->GetRandomPositionInQuadBound(1) : Vec3(0);
        // Returns before the distance to the player is looked at.
        if (isArena) return true;
        if (Navigation::SamplePosition(place, 1, agentTypeID, place) &&
            (!player || Length(Flat(place - player->transform().position())) > distanceFromPlayer))
            return true;
    }
    return false;
}
