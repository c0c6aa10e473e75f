/*
 * Finds places on the ground where agents can walk, and random offsets to scatter points.
 */
#include "game/battle/hitobject/nav_position.h"

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/navigation/navigation.h"
#include "engine/navigation/navigation_agent.h"
#include "game/battle/battle_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/path_finder_controller.h"

int GetAgentTypeID(const Actor& actor) {
    const auto* monster = dynamic_cast<const MonsterActor*>(&actor);
    const NavigationAgent* agent =
        monster && monster->pathFinderController ? monster->pathFinderController->agent() : nullptr;
    // 0 serves for whoever is no monster, or has no path finder or agent.
    return agent ? agent->agentTypeId : 0;
}

Vec3 GetNavPosition(const Vec3& desirePosition, int agentTypeID, const char* signal) {
    const Vec3 ground = Flat(desirePosition);
    if (BattleManager::IsNodeWar()) return ground;
    Vec3 found;
    // Growing radii try the close surroundings first. A point with nothing near costs 51 searches
    // before the error.
    for (int radius = 1; radius <= 51; ++radius)
        if (Navigation::SamplePosition(ground, float(radius), agentTypeID, found)) return found;
    Log::Error("{} NavPosition Error. Not found valid nav position.", signal);
    return ground;
}

Vec3 RandomOffset(const Vec2& radiusRange) {
    // Multiplied per axis, so {3, 1} stretches the disc along x; y of the range becomes z.
    const Vec2 random = Random::global().InsideCircle() * radiusRange;
    return {random.x, 0, random.y};
}
