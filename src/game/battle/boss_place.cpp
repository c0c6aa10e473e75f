#include "game/battle/boss_place.h"

#include <algorithm>
#include <cmath>

#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/ground.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"
#include "game/battle/team.h"

namespace {

struct Room {
    Vec3 middle, half;

    static Room Here() {
        constexpr float kFar = 50;
        const Ground& ground = *BattleInstanceManager::instance().currentGround;
        const Vec3 least = ground.SamplePositionInQuadBound({-kFar, 0, -kFar}),
                   most = ground.SamplePositionInQuadBound({kFar, 0, kFar});
        return {(most + least) / 2.f, (most - least) / 2.f};
    }
};

/// On the very first road one learns to step away from whoever comes close.
bool IsBound(const Actor& actor) {
    const bool isFirstRoad = StageManager::Exists() && StageManager::instance().playChapter == 0;
    return BattleInstanceManager::instance().currentGround && !isFirstRoad &&
           actor.team->teamId() != Team::DefaultAlly && actor.IsMonsterActor() &&
           static_cast<const MonsterActor&>(actor).bossMonster;
}

/// Along one axis, all from the middle of the room.
float Between(float goal, float half, float hero) {
    constexpr float kReach = 0.4f, kAtWall = 0.55f;  // of the way from the middle to a wall
    const float reach = kReach * half;
    return std::clamp(goal, hero < -kAtWall * half ? 0 : -reach, hero > kAtWall * half ? 0 : reach);
}

}  // namespace

Vec3 BossPlace::Walking(const Actor& boss, const Vec3& goal) {
    constexpr float kBeside = 0.45f;  // of the way from the middle to a wall
    if (!IsBound(boss)) return goal;
    const auto [middle, half] = Room::Here();
    const Actor* hero = static_cast<const MonsterActor&>(boss).monsterAI->targetActor.Get();
    const Vec3 wanted = goal - middle, stands = hero ? hero->transform().position() - middle : Vec3(0);
    Vec3 place = middle + Vec3(Between(wanted.x, half.x, stands.x), 0, Between(wanted.z, half.z, stands.z));
    place.y = goal.y;
    const float x = boss.transform().position().x;
    for (const Ref<MonsterActor>& other : BattleInstanceManager::instance().GetLiveMonsterList())
        if (other && other.Get() != &boss && other->bossMonster && !other->actorStatus->IsDie())
            place.x = middle.x + kBeside * half.x * (x < other->transform().position().x ? -1.f : 1.f);
    return place;
}

Vec3 BossPlace::Landing(const Actor& boss, const Vec3& goal) {
    constexpr float kWay = 2.8f;  // metres: half of the wall, his own half, and a hero
    if (!IsBound(boss)) return goal;
    const auto [middle, half] = Room::Here();
    const Vec3 reach = glm::max(half - kWay, Vec3(0)), place = middle + glm::clamp(goal - middle, -reach, reach);
    return {place.x, goal.y, place.z};
}
