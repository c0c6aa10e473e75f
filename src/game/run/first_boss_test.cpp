/*
 * Fights the boss of stage 4 with one fixed behaviour per test and checks who falls. The fixture
 * enters the run, seeds the random numbers and keeps the status of both sides; the tests then
 * steer the player and watch the fight from a condition that stops it when either side is dead.
 * Since IsOver doesn't tell who lost, the tests about winning ask the hero afterwards. One test
 * leaves the fixture aside and watches how time slows when the ultimate is ready.
 */
#include <set>

#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

// Old Bollard teaches one step aside and one ultimate. Who does neither has not learned them, who is late at both has.

namespace {

class FirstBoss : public testing::TestWithParam<int> {
protected:
    void SetUp() override {
        EnterRun(scene);
        VisitStage(scene, 4);
        // After the room is loaded, so that the fight starts from the same point of the random
        // sequence, whatever loading has drawn from it.
        Random::global().SetSeed(unsigned(GetParam()));
        hero = BattleInstanceManager::instance().playerActor->actorStatus;
        boss = BattleInstanceManager::instance().GetLiveMonsterList().front()->actorStatus;
    }
    bool IsOver() const { return hero->IsDie() || !boss || boss->IsDie(); }

    TestScene scene{"new"};
    RoadPlayer player{scene};
    Ref<ActorStatus> hero, boss;
};

}  // namespace

TEST_P(FirstBoss, FellsWhoStandsStill) {
    player.StandStill();
    ASSERT_TRUE(scene.RunUntil([&] { return IsOver(); }, 120));
    EXPECT_TRUE(hero->IsDie());
}

TEST_P(FirstBoss, FellsWhoHasOnlyLearntTheUltimate) {
    player.StandStill();
    ASSERT_TRUE(scene.RunUntil(
        [&] {
            if (hero->GetSPRatio() == 1) Hand::Click("SkillSlotCanvas/Slot/SkillSlotIcon");
            return IsOver();
        },
        120));
    EXPECT_TRUE(hero->IsDie()) << boss->GetHPRatio();
}

/// He moves only once he was struck, and needs a while to find the button.
TEST_P(FirstBoss, LetsTheClumsyWin) {
    float hp = 1, full = 0, walks = 0, side = 1;
    ASSERT_TRUE(scene.RunUntil(
        [&] {
            constexpr float kStruck = 0.05f, kReads = 3;
            // A drop of more than 0.05 between two looks is a strike: 1 to 0.94 sends him aside, 1
            // to 0.96 doesn't. hp follows at each look, so small losses don't add up to one.
            // Another strike turns him round and starts the walk afresh.
            if (hero->GetHPRatio() < hp - kStruck) walks = 1, side = -side;
            hp = hero->GetHPRatio();
            walks -= Time::kStep;
            // Goes on counting while he walks, but he clicks only when he stands.
            full = hero->GetSPRatio() < 1 ? 0 : full + Time::kStep;
            if (walks > 0) {
                player.Walk({side, 0, 0});
            } else {
                player.StandStill();
                if (full > kReads) Hand::Click("SkillSlotCanvas/Slot/SkillSlotIcon");
            }
            return IsOver();
        },
        120));
    EXPECT_FALSE(hero->IsDie()) << boss->GetHPRatio();
}

// Five tips came within sixteen seconds.
TEST_P(FirstBoss, TeachesInTwoLinesAndSaysWhatIsNewInHisSecondHalf) {
    std::set<std::string> lines;
    ASSERT_TRUE(player.PlayUntil(
        [&] {
            if (BattleToastCanvas::IsShown()) lines.insert(BattleToastCanvas::instance().messageText->text);
            return IsOver();
        },
        120));
    EXPECT_LE(lines.size(), 3u) << testing::PrintToString(lines);
    EXPECT_TRUE(lines.contains(GetString("MonsterHint_Aside"))) << testing::PrintToString(lines);
}

/// Until he has learnt it, and not for ever.
TEST(FirstRoad, TheWorldWaitsForTheUltimate) {
    TestScene scene("new");
    EnterRun(scene);
    VisitStage(scene, 4);
    ActorStatus& hero = *BattleInstanceManager::instance().playerActor->actorStatus;
    const auto waits = [] { return Time::pace() < 0.2f; };
    hero.AddSP(1000);
    EXPECT_TRUE(scene.RunUntil(waits, 1));
    EXPECT_TRUE(scene.RunUntil([&] { return !waits(); }, 4)) << "he does nothing";
    Hand::Click("SkillSlotCanvas/Slot/SkillSlotIcon");
    ASSERT_TRUE(scene.RunUntil([&] { return hero.GetSPRatio() < 1; }, 1));
    scene.Run(2);
    hero.AddSP(1000);
    // The gauge was filled again, but he has used the ultimate once, so time must keep its pace.
    EXPECT_FALSE(scene.RunUntil(waits, 1));
}

// The end is left out: seeds 1 to 8.
INSTANTIATE_TEST_SUITE_P(Luck, FirstBoss, testing::Range(1, 9));
