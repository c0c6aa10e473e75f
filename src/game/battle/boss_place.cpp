/*
 * Corrects where a boss goes, strikes from and lands, so that he keeps off the walls of the
 * current ground. Walking limits a goal along x and z by the middle and half size of the room.
 * Striking tries places around his target, sends each through Walking and takes the cheapest,
 * while Landing only leaves a way free along the walls. Nothing is stored between calls.
 */
#include "game/battle/boss_place.h"

#include <algorithm>
#include <cmath>

#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/field/ground.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"
#include "game/battle/player_ai.h"
#include "game/battle/team.h"

namespace {

struct Room {
    Vec3 middle, half;

    // Two far corners are pulled back onto the ground, which gives its least and greatest x and z.
    // This holds for grounds within 50 metres of the origin. IsBossInRoom has to be asked first,
    // as a current ground must exist.
    static Room Here() {
        constexpr float kFar = 50;
        const Ground& ground = *BattleInstanceManager::instance().currentGround;
        const Vec3 least = ground.SamplePositionInQuadBound({-kFar, 0, -kFar}),
                   most = ground.SamplePositionInQuadBound({kFar, 0, kFar});
        return {(most + least) / 2.f, (most - least) / 2.f};
    }
};

bool IsFirstRoad() {
    return StageManager::Exists() && StageManager::instance().playChapter == 0;
}

bool IsBossInRoom(const Actor& actor) {
    return BattleInstanceManager::instance().currentGround && actor.team->teamId() != Team::DefaultAlly &&
           MonsterActor::IsBoss(actor);
}

/// So that there is a way between him and each wall.
Vec3 OffWalls(const Vec3& goal) {
    constexpr float kWay = 2.8f;  // metres: half of the wall, his own half, and a hero
    const auto [middle, half] = Room::Here();
    // In a room with a half of 6 he may stand up to 3.2 from the middle. A half below 2.8 would
    // turn the limits round, so the reach becomes 0 and leaves just the middle.
    const Vec3 reach = glm::max(half - kWay, Vec3(0)), place = middle + glm::clamp(goal - middle, -reach, reach);
    return {place.x, goal.y, place.z};
}

/// Along one axis, all from the middle of the room.
float Between(float goal, float half, float hero) {
    constexpr float kReach = 0.4f, kAtWall = 0.55f;  // of the way from the middle to a wall
    constexpr float kWayOut = 6.5f;                  // metres: in a long room nobody is left alone at its end
    const float reach = kReach * half;
    // With a half of 10 the reach is 4. A hero at -7 is beyond -5.5, so low rises to -0.5 and the
    // boss keeps to the other side. Low never gets above 0 nor high below it, as the clamp needs.
    const float low = hero < -kAtWall * half ? std::clamp(hero + kWayOut, -reach, 0.f) : -reach;
    const float high = hero > kAtWall * half ? std::clamp(hero - kWayOut, 0.f, reach) : reach;
    return std::clamp(goal, low, high);
}

/// From the middle of one to that of the other.
float Apart(const Actor& boss, const Actor& hero) {
    constexpr float kSeen = 4.9f, kOfRange = 0.85f;  // metres
    const auto* mind = hero.Get<PlayerAI>();
    const float range = mind ? mind->currentAttackRange() : 0;
    return range > 0 ? std::min(kSeen, ColliderUtil::GetRadius(boss.GetCollider()) + kOfRange * range) : kSeen;
}

/// Nobody walks through whom he fights.
bool LeadsThrough(const Vec3& from, const Vec3& to, const Vec3& hero) {
    constexpr float kBodies = 1.8f;
    const Vec3 way = Flat(to - from), there = Flat(hero - from);
    const float share = Clamp01(glm::dot(there, way) / std::max(SquaredLength(way), 0.01f));
    // Who already stands closer than 1.8 is measured by his own distance instead, so that a way
    // straight off from the hero does not count as leading through him.
    return Length(there - way * share) < std::min(kBodies, Length(there) - 0.01f);
}

}  // namespace

bool BossPlace::IsKept(const Actor& actor) {
    return IsBossInRoom(actor) && !IsFirstRoad();
}

Vec3 BossPlace::Walking(const Actor& boss, const Vec3& goal) {
    constexpr float kBeside = 0.45f;  // of the way from the middle to a wall
    if (!IsKept(boss)) return goal;
    const auto [middle, half] = Room::Here();
    const Actor* hero = static_cast<const MonsterActor&>(boss).monsterAI->targetActor.Get();
    const Vec3 wanted = goal - middle, stands = hero ? hero->transform().position() - middle : Vec3(0);
    Vec3 place = middle + Vec3(Between(wanted.x, half.x, stands.x), 0, Between(wanted.z, half.z, stands.z));
    place.y = goal.y;
    const float x = boss.transform().position().x;
    // Another live boss overrules x: with a half of 6 the one further left goes to -2.7 from the
    // middle, the other to 2.7.
    for (const Ref<MonsterActor>& other : BattleInstanceManager::instance().GetLiveMonsterList())
        if (other && other.Get() != &boss && other->bossMonster && !other->actorStatus->IsDie())
            place.x = middle.x + kBeside * half.x * (x < other->transform().position().x ? -1.f : 1.f);
    return place;
}

Vec3 BossPlace::Striking(const Actor& boss) {
    constexpr int kPlaces = 16;
    constexpr float kNearly = 0.4f, kFarther = 1.6f, kOffMiddle = 0.8f;  // metres
    constexpr float kTooClose = 3, kThrough = 4, kBelow = 1;             // as long as so many metres of way
    const Vec3 here = boss.transform().position();
    if (!IsBossInRoom(boss)) return here;
    if (IsFirstRoad()) return OffWalls(here);
    const Actor* hero = static_cast<const MonsterActor&>(boss).monsterAI->targetActor.Get();
    if (!hero) return here;
    const Vec3 there = hero->transform().position();
    const float apart = Apart(boss, *hero), distance = Length(Flat(here - there));
    if (distance > apart - kNearly && distance < apart + kFarther &&
        Length(Flat(Walking(boss, here) - here)) < kOffMiddle)
        return here;
    Vec3 best = here;
    float least = 1e9f;
    for (int i = 0; i < kPlaces; ++i) {
        const Vec3 around = AngleAxis(360.f / kPlaces * float(i), kUp) * kForward;
        const Vec3 place = Walking(boss, there + around * apart);
        // Walking may push a place closer to the hero than wanted: ending 1 metre too close costs
        // as much as 3 metres of way. Of equal costs the first stays.
        const float cost = Length(Flat(place - here)) + kTooClose * std::max(apart - Length(Flat(place - there)), 0.f) +
                           (LeadsThrough(here, place, there) ? kThrough : 0) + (place.z < there.z ? kBelow : 0);
        if (cost >= least) continue;
        least = cost;
        best = place;
    }
    return {best.x, here.y, best.z};
}

// With a half of 10 a leap gets up to 7.2 from the middle, where Walking stops at 4.
Vec3 BossPlace::Landing(const Actor& boss, const Vec3& goal) {
    return IsKept(boss) ? OffWalls(goal) : goal;
}
