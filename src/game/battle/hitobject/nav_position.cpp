#include "game/battle/hitobject/nav_position.h"

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/navigation/navigation.h"
#include "game/battle/battle_manager.h"

Vec3 GetNavPosition(const Vec3& desirePosition, int agentTypeID, const char* signal) {
    const Vec3 ground = Flat(desirePosition);
    if (BattleManager::IsNodeWar()) return ground;
    Vec3 found;
    for (int radius = 1; radius <= 51; ++radius)
        if (Navigation::SamplePosition(ground, float(radius), agentTypeID, found)) return found;
    Log::Error("{} NavPosition Error. Not found valid nav position.", signal);
    return ground;
}

Vec3 RandomOffset(const Vec2& radiusRange) {
    const Vec2 random = Random::global().InsideCircle() * radiusRange;
    return {random.x, 0, random.y};
}
