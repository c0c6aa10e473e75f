/*
 * Plays through whole roads with a simulated player and checks that a stage can be finished and
 * that no monster gets stuck in solid things. The hero is given attack and health to suit the
 * stage's table row, then RoadPlayer fights until the gate pillar shows or the game ends, while
 * WallWatch looks on from the end condition. Three further tests load single rooms and check the
 * ground there: that it is built anew, ends with the arena and leads round water.
 */
#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <map>

#include "engine/navigation/navigation.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"
#include "game/run/gate_pillar.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

namespace {

/// Whatever his skills make of it.
void Raise(eActorStatus status, eActorStatus addRate, float to) {
    PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    const ActorStatus& now = *player.actorStatus;
    // The addition is divided by 1 + rate because the rate raises it again: from 100 to 400 at a
    // rate of 0.5 it adds 200, which counts as 300.
    ChangeActorStatusAffector::Add(player, status, (to - now.GetValue(status)) / (1 + now.GetValue(addRate)));
}

/// A monster takes two or three of his strikes, as it is meant to, and he cannot die.
void MakeHeroOf(const StageTableData& stage) {
    ActorStatus& hero = *BattleInstanceManager::instance().playerActor->actorStatus;
    hero.powerLevel = 1 + int(TableDataManager::instance().FindChapterTableData(stage.chapter)->standardPowerLevel);
    Raise(eActorStatus::Attack, eActorStatus::AttackAddRate, stage.standardHp / 2);
    Raise(eActorStatus::MaxHp, eActorStatus::MaxHpAddRate, 1e4f * stage.standardAtk);
    // Last, so that he is full by the new maximum and not by the one he came with.
    hero.SetHpRatio(1);
}

/// Who stays in a crate, a pillar or a wall of a room. In passing he may touch it.
class WallWatch {
public:
    void Look() {
        constexpr int kTooLong = 30;  // frames
        constexpr float kHeight = 0.5f, kDeep = 0.1f;
        static std::array<Collider*, 8> s_found;
        for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
            const Body* body = monster->GetRigidbody();
            if (!body || !body->detectCollisions() || monster->transform().position().y < -1)
                continue;  // away, or below
            const Vec3 middle = Flat(monster->transform().position()) + kUp * kHeight;
            const int count = Physics::Overlap(middle, kDeep, Layers::Mask("Default"), s_found);
            // Only the first count entries belong to this look; the array is static and may hold
            // older finds behind them. Triggers and colliders that belong to a body are no walls.
            const auto solid = std::find_if(s_found.begin(), s_found.begin() + count,
                                            [](const Collider* one) { return !one->isTrigger() && !one->body(); });
            int& frames = _frames[monster.Get()];
            frames = solid == s_found.begin() + count ? 0 : frames + 1;
            // Equal, not greater, so that one long stay is told once, at its 30th look in a row. A
            // single look in the free sets the count back to 0, and a later stay is told again.
            if (frames == kTooLong) told += fmt::format("{} in {}, ", monster->actorId, (*solid)->object().name);
        }
    }

    std::string told;

private:
    std::map<const MonsterActor*, int> _frames;
};

}  // namespace

class EveryStage : public testing::TestWithParam<std::pair<int, bool>> {};

/// Whatever waits in a stage, it comes to an end.
TEST_P(EveryStage, LeadsToThePostOrToTheResult) {
    const auto [chapter, chaos] = GetParam();
    TestScene scene("new");
    EnterRun(scene);
    OpenChapter(scene, chapter, chaos);
    RoadPlayer player(scene);
    const StageManager& stage = StageManager::instance();
    for (int number = 1; number <= StageManager::GetMaxStage(chapter, chaos); ++number) {
        VisitStage(scene, number);
        // After VisitStage, since it needs the table row of the stage that is now current. The
        // watch is new too, so counts of monsters that are gone don't carry over.
        MakeHeroOf(*stage.currentStageTableData);
        const bool last = number == stage.GetCurrentMaxStage();
        WallWatch walls;
        const auto hasEnded = [&] {
            walls.Look();
            return last ? scene.CountCalls("EndGame") > 0 : GatePillar::IsShown();
        };
        EXPECT_TRUE(player.PlayUntil(hasEnded, 400)) << "stage " << number << ": " << stage.GetCurrentSpawnFlagName();
        EXPECT_EQ(walls.told, "") << "stage " << number << ": " << stage.GetCurrentSpawnFlagName();
    }
}

std::vector<std::pair<int, bool>> AllRoads() {
    // Chapters 0 to 17 come without fog and 4 to 18 with it, 33 roads in all; 4 to 17 are played
    // both ways, which is why the test names need their InFog.
    constexpr int kFirstFog = 4, kAlwaysFog = 18;
    std::vector<std::pair<int, bool>> roads;
    for (int chapter = 0; chapter < kAlwaysFog; ++chapter) roads.emplace_back(chapter, false);
    for (int chapter = kFirstFog; chapter <= kAlwaysFog; ++chapter) roads.emplace_back(chapter, true);
    return roads;
}

INSTANTIATE_TEST_SUITE_P(Chapters, EveryStage, testing::ValuesIn(AllRoads()), [](const auto& test) {
    return "Chapter" + std::to_string(test.param.first) + (test.param.second ? "InFog" : "");
});

/// Foes of the next room would walk as if the walls of the one before still stood.
TEST(VisitStage, MakesTheWaysOfTheRoomAnew) {
    TestScene scene("new");
    EnterRun(scene);
    OpenChapter(scene, 1, false);
    VisitMap(scene, "ReedCourt0A", 2);
    VisitMap(scene, "Islets1A", 3);
    const Vec3 water(0, 0, -1.8f);
    Vec3 found;
    EXPECT_FALSE(Navigation::SamplePosition(water, 0.3f, 0, found));
}

/// In the gap where the way goes on a boss stood on a hero until he fell.
TEST(VisitStage, NobodyIsCaughtWhereAnArenaEnds) {
    TestScene scene("new");
    EnterRun(scene);
    OpenChapter(scene, 16, false);
    VisitMap(scene, "BossBasin16StarMoth", 5);
    constexpr float kArena = 6;
    Transform& hero = BattleInstanceManager::instance().playerActor->transform();
    hero.SetPosition({1.6f, 0, kArena - 1.5f});
    RoadPlayer player(scene);
    // The comma makes the condition false, so he walks for the whole span. From z 4.5 he must get
    // past 4.6 but not as far as 6.8: he moves, and the edge at 6 holds him.
    scene.RunUntil([&] { return player.Walk(kForward), false; }, 2);
    EXPECT_GT(hero.position().z, kArena - 1.4f);
    EXPECT_LT(hero.position().z, kArena + 0.8f);
}

/// Two banks of a room are one fight: one strikes across, and walks over the bridge.
TEST(VisitStage, WaterHoldsWhoWalksAndNoShots) {
    TestScene scene("new");
    EnterRun(scene);
    OpenChapter(scene, 1, false);
    VisitMap(scene, "Narrows0B", 2);
    constexpr float kShore = -5;
    const Vec3 here(3.2f, 0, kShore - 1), across(3.2f, 0, 1);
    Transform& hero = BattleInstanceManager::instance().playerActor->transform();
    hero.SetPosition(here);
    EXPECT_FALSE(TargetingProcessor::CheckWall(here, across, 0.3f));
    RoadPlayer player(scene);
    scene.RunUntil([&] { return player.Walk(kForward), false; }, 1.5f);
    EXPECT_GT(hero.position().z, here.z + 0.3f);
    EXPECT_LT(hero.position().z, kShore);
    std::vector<Vec3> corners;
    EXPECT_EQ(Navigation::FindPath(here, across, 0, corners), ePath::Complete);
    // Both ends lie at x 3.2, so a corner below 2.3 shows that the path makes a detour and doesn't
    // cut across the water.
    EXPECT_TRUE(std::any_of(corners.begin(), corners.end(), [](const Vec3& corner) { return corner.x < 2.3f; }));
}
