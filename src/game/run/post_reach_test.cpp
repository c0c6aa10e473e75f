/*
 * Places the hero around an open post and checks that tapping it gets him there. For each angle
 * and distance the map is built anew, its foes are felled, and the hero is set down with his back
 * to the post. Spots from which no complete path leads to the hero's place are passed over. The
 * parameter is the time between taps, so the same walk is tried with a single tap and with
 * repeated ones.
 */
#include "data/stage_rows.h"
#include "engine/navigation/navigation.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/events/hand.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/ground.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/run/gate_pillar.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

namespace {

/// Fells whatever comes, until a post stands there.
void ClearStage(TestScene& scene) {
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    const StageTableData& stage = *StageManager::instance().currentStageTableData;
    // Twice the standard health of this stage is added to his attack, which keeps the fights
    // short.
    ChangeActorStatusAffector::Add(hero, eActorStatus::Attack, stage.standardHp * 2);
    ChangeActorStatusAffector::Add(hero, eActorStatus::MaxHp, 1e4f * stage.standardAtk);
    // Comes after the larger maximum, so that the added health is filled too.
    hero.actorStatus->SetHpRatio(1);
    scene.Run(1);  // it is still dark
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([] { return GatePillar::IsShown(); }, 100));
    player.StandStill();
    scene.Run(1);
}

bool CanStandAt(const Vec3& place) {
    constexpr int kWalker = 1;
    const BattleInstanceManager& battle = BattleInstanceManager::instance();
    // Baked right before the query, so that the path is searched on the ground that stands there
    // now.
    battle.currentGround->BakeNavMesh(kWalker, true);
    std::vector<Vec3> corners;
    return Navigation::FindPath(battle.playerActor->transform().position(), place, kWalker, corners) == ePath::Complete;
}

void TapPost() {
    const Vec3 post = GatePillar::instance().transform().position();
    // Aims above the foot of the post. The screen point is computed for each tap, as the camera
    // may have moved with the hero.
    Hand::Tap(Vec2(Camera::main()->WorldToScreenPoint(post + kUp)));
}

}  // namespace

class PostReach : public testing::TestWithParam<float> {};

// Whatever he faces, and whatever stands between: on these places his shots used to end at the corner of a stall.
TEST_P(PostReach, OneTapIsEnoughAndManyDoNoHarm) {
    TestScene scene("new");
    EnterRun(scene);
    constexpr int kStalls = 7;
    OpenChapter(scene, kStalls, false);
    int tried = 0;
    for (const float angle : {154, 180, 188, 230})
        for (const float distance : {3.7f, 4.1f}) {
            VisitMap(scene, "Stalls7K", 1);
            ClearStage(scene);
            const Vec3 post = Flat(GatePillar::instance().transform().position());
            const Vec3 away = AngleAxis(angle, kUp) * kForward;
            // Tested with the post as it stands in this build of the map, before the hero is
            // moved.
            if (!CanStandAt(post + away * distance)) continue;
            constexpr const char* kStrikesFar = "Actor1005";
            if (BattleInstanceManager::instance().playerActor->actorId != kStrikesFar) TakeHero(scene, kStrikesFar);
            // Fetched only after TakeHero, which may put another actor in the place of the former.
            Transform& hero = BattleInstanceManager::instance().playerActor->transform();
            hero.SetPosition(post + away * distance);
            hero.SetForward(away);
            scene.Run(1);
            ++tried;
            // A post that is already gone counts as opened too, else a quick opening between two
            // checks would be missed.
            const auto isOpening = [] { return !GatePillar::IsShown() || GatePillar::instance().processing(); };
            // Zero lets the first tap fall in the first check.
            double nextTap = 0;
            EXPECT_TRUE(scene.RunUntil(
                [&] {
                    if (isOpening()) return true;
                    if (Time::now() < nextTap) return false;
                    // With 100 the next tap would lie beyond the limit of 8, so there is just one;
                    // with 1 they go on until the post opens.
                    nextTap = Time::now() + GetParam();
                    TapPost();
                    return false;
                },
                8))
                << "from " << angle << " degrees, " << distance << " m";
            scene.RunUntil([] { return !GatePillar::IsShown(); }, 5);  // he is on his way
        }
    // Four angles by two distances make eight spots, of which at most two may be out of reach.
    EXPECT_GT(tried, 5);
}

INSTANTIATE_TEST_SUITE_P(Seconds, PostReach, testing::Values(1, 100));
