/*
 * Fires shots, areas and rays into a small scene, lets time run in steps and checks what is left.
 * Live tells how many hit objects are still out, and Hits runs the scene and gives the hits of
 * just that span, one number per target in the order they were added. The expectations cover ends
 * by time, by distance, by number and by a vanished attacker, and what a pooled object may carry
 * into its next use.
 */
#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "game/battle/hitobject/hit_testing.h"

TEST(HitObjectLife, EndsByTimeOrDistance) {
    HitScene scene;
    const auto shot = HitScene::Shot();
    shot->lifeTime = 0.5f;
    scene.Fire(shot);
    scene.Run(0.45f);
    EXPECT_EQ(HitScene::Live(), 1);
    scene.Run(0.1f);
    EXPECT_EQ(HitScene::Live(), 0);

    shot->lifeTime = HitObject::kEndless;
    shot->maxDistance = 3;
    scene.Fire(shot);
    // The 3 metres are passed between 0.25 and 0.35 seconds, so this also rests on the speed the
    // scene gives its shots.
    scene.Run(0.25f);
    EXPECT_EQ(HitScene::Live(), 1);
    scene.Run(0.1f);
    EXPECT_EQ(HitScene::Live(), 0);
}

TEST(HitObjectLife, TheOldestMakesRoom) {
    HitScene scene;
    const auto area = HitScene::Area(1, 360);
    area->lifeTime = 1;
    area->mostAlive = 2;
    // Fired at 0, 0.3 and 0.6, all three are younger than 1 second at 0.9, so only the limit of
    // two can have ended one.
    for (int i = 0; i < 3; ++i) {
        scene.Fire(area);
        scene.Run(0.3f);
    }
    EXPECT_EQ(HitScene::Live(), 2);
    scene.Run(0.3f);  // the first one would be over by now, not the second
    EXPECT_EQ(HitScene::Live(), 2);
}

TEST(HitObjectLife, ALastingAreaStrikesInItsTime) {
    HitScene scene;
    scene.AddTarget({0, 0, 2});
    const auto area = HitScene::Area(4, 90);
    area->lifeTime = 2;
    area->oneHitPerTarget = true;
    area->ignoreAreaHitLifeTimeRange = {0.5f, 1};
    scene.Fire(area);
    // Stops just short of 0.5, when the window opens. The next second covers the whole window, and
    // still the target is hit once.
    EXPECT_EQ(scene.Hits(0.45f), std::vector<int>({0}));
    EXPECT_EQ(scene.Hits(1), std::vector<int>({1}));
    area->ignoreAreaHitLifeTimeRange = {0, 0};
    area->oneHitPerTarget = false;
    area->useHitStay = true;
    area->hitStayInterval = 0.5f;
    scene.Fire(area);
    // Hits at 0, 0.5, 1 and 1.5 seconds make four; the next would come at 2.
    EXPECT_EQ(scene.Hits(1.9f), std::vector<int>({4}));
}

TEST(HitObjectLife, ASpotOfLightGoesFromFoeToFoe) {
    HitScene scene;
    for (const Vec3& place : {Vec3(0, 0, 3), Vec3(2.5f, 0, 4), Vec3(-3, 0, 5)}) scene.AddTarget(place);
    const auto spot = HitScene::Area(0.5f, 360);
    spot->hitObjectPrefab = LoadNow("NoonSpot");
    spot->lifeTime = 4;
    spot->useHitStay = true;
    spot->hitStayInterval = 0.25f;
    scene.Fire(spot);
    // A radius of 0.5 cannot cover places this far apart, so hits on all three show that the spot
    // travels.
    for (const int hits : scene.Hits(4)) EXPECT_GE(hits, 2);
    scene.Run(0.5f);
    EXPECT_EQ(HitScene::Live(), 0);

    scene.Fire(spot);
    // Most of its life time is still ahead, so only the missing attacker can end it.
    scene.hero.object().SetActive(false);
    scene.Run(0.1f);
    EXPECT_EQ(HitScene::Live(), 0) << "nobody holds the lens";
}

// The end that it plays may fire hits of its own: here it bursts around itself.
TEST(HitObjectLife, PlaysItsEndAndTheHitsOnIt) {
    HitScene scene;
    scene.AddTarget({0, 0, 4});
    scene.AddTarget({2, 0, 4});  // beside the way
    const SceneObject::Prototype shell = SceneObject::CopyPrototype(*LoadNow("Shot"));
    shell->Add<Animator>()->controller = ReadController(R"({ "states": { "Standby": {}, "OnCollision": { "behaviours": [
            { "type": "MeHitObject", "StartTime": 0, "meHit": { "targetDetectType": "Area", "areaDistanceMax": 3,
              "areaAngle": 360, "areaHeightMin": -2, "areaHeightMax": 2, "affectorValueIdList": ["MonsterStrike"] } }
            ] } } })");
    const auto shot = HitScene::Shot();
    shot->hitObjectPrefab = shell.get();
    // The shot itself now deals nothing, so the hits counted below come from the burst, whose
    // radius of 3 also reaches the target 2 to the side.
    shot->affectorValueIdList.clear();
    for (int i = 0; i < 2; ++i) {  // also the second time, from the pool
        scene.Fire(shot);
        EXPECT_EQ(scene.Hits(1), std::vector<int>({1, 1}));
        EXPECT_EQ(HitScene::Live(), 0);
    }
}

TEST(HitObjectLife, NothingComesBackWithItsAttacker) {
    HitScene scene;
    MonsterActor& attacker = scene.AddTarget({0, 0, 4});
    const auto ray = HitScene::Area(0, 0);
    ray->targetDetectType = eTargetDetectType::SphereCast;
    // Never over by time, so that only the attacker's going can end it.
    ray->lifeTime = HitObject::kEndless;
    const Ref<HitObject> shown(scene.Fire(ray, attacker));
    EXPECT_EQ(shown->object().parent(), &attacker.object());
    attacker.object().SetActive(false);
    // Switching on a parent brings back each child that is still active in itself, so the ray must
    // have switched itself off.
    attacker.object().SetActive(true);
    EXPECT_FALSE(shown->object().activeSelf());
}

// Without a template, a ray and an area are the same bare object.
TEST(HitObjectLife, AnAreaStrikesInItsOwnPlaceAfterARayOfSomebodyWhoIsGone) {
    HitScene scene;
    MonsterActor& gone = scene.AddTarget({0, 0, 8});
    scene.AddTarget({0, 0, 1});
    const auto ray = HitScene::Area(0, 0);
    ray->targetDetectType = eTargetDetectType::SphereCast;
    ray->lifeTime = 0.1f;
    HitScene::Fire(ray, gone);
    scene.Run(0.2f);
    ASSERT_EQ(HitScene::Live(), 0);
    // Gone only after the ray is back in the pool. If the reused object still hung on this actor,
    // it would be inactive in the scene and the area would strike nobody.
    gone.object().SetActive(false);

    const auto area = HitScene::Area(2, 360);
    area->lifeTime = 0.5f;
    scene.Fire(area);
    // Index 1 is the target at distance 1, inside the radius of 2; the vanished actor at index 0
    // does not count.
    EXPECT_GT(scene.Hits(0.3f)[1], 0);
}
