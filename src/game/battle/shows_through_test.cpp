#include "game/battle/shows_through.h"

#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/render/effects/soft_shape.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/mesh_renderer.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/crowd_ring.h"
#include "game/battle/hitobject/hit_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

namespace {

void AddCamera() {
    const Ref<SceneObject> camera = SceneObject::Create("Camera");
    camera->Add<Camera>();
    camera->transform.SetPose({0, 20, -20}, Euler(45, 0, 0));
}

}  // namespace

TEST(ShowsThrough, OnlyBehindSomething) {
    HitScene scene;
    AddCamera();
    const MeshRenderer& part = *scene.hero.object().GetInChildren<MeshRenderer>();
    scene.Hits(0.1f);
    EXPECT_FALSE(part.showsThrough);
    MonsterActor& boss = scene.AddTarget({0, 0, -1.5f});
    scene.Hits(0.1f);
    EXPECT_TRUE(part.showsThrough);
    boss.transform().SetPosition({6, 0, 3});
    scene.Hits(0.1f);
    EXPECT_FALSE(part.showsThrough);
    boss.transform().SetPosition({0, 0, -1.5f});
    scene.Hits(0.1f);
    boss.actorStatus->AddHP(-boss.actorStatus->GetHP());
    scene.Hits(0.1f);
    EXPECT_FALSE(part.showsThrough);
}

// Nobody can touch them any more, and each lay on him for a second.
TEST(ShowsThrough, WhoeverHasFallenBeforeHimIsSeenThrough) {
    HitScene scene;
    AddCamera();
    MonsterActor& foe = scene.AddTarget({0, 0, -1.5f});
    const MeshRenderer& part = *foe.object().GetInChildren<MeshRenderer>();
    scene.Hits(0.1f);
    EXPECT_FALSE(part.opens);
    foe.actorStatus->AddHP(-foe.actorStatus->GetHP());
    EXPECT_TRUE(part.opens);
}

// Coins, areas and shots lie around him by the dozen.
TEST(ShowsThrough, AlsoInTheMidstOfThingsThatHideNobody) {
    HitScene scene;
    AddCamera();
    for (int i = 0; i < 30; ++i) {
        const Ref<SceneObject> thing = SceneObject::Create("Thing");
        thing->transform.SetPosition({0.02f * float(i), 0.5f, 0});
        thing->Add<BoxCollider>()->SetTrigger(true);
    }
    scene.AddTarget({0, 0, -1.5f});
    scene.Hits(0.1f);
    EXPECT_TRUE(scene.hero.object().GetInChildren<MeshRenderer>()->showsThrough);
}

TEST(ShowsThrough, WhoFallsIsSeenThroughWhoeverStandsBeforeHim) {
    HitScene scene;
    AddCamera();
    const MeshRenderer& cover = *scene.AddTarget({0, 0, -1.5f}).object().GetInChildren<MeshRenderer>();
    scene.Hits(0.1f);
    EXPECT_FALSE(cover.opens) << "nothing of it would be left";
    scene.hero.actorStatus->SetHpRatio(0);
    scene.Hits(0.1f);
    EXPECT_TRUE(cover.opens);
    scene.Hits(0.1f);
    EXPECT_FALSE(scene.hero.object().GetInChildren<MeshRenderer>()->showsThrough) << "he would be speckled";
}

// With a hole in his head a boss had no face, and the hero stood on it. Wings and horns hide as well as what can be
// touched.
TEST(ShowsThrough, ABossStaysWholeAndTheHeroIsSeenThroughAllOfHim) {
    HitScene scene;
    AddCamera();
    MonsterActor& boss = scene.AddMonster("BellDiver", {2.5f, 0, -3});
    scene.Hits(0.2f);
    EXPECT_FALSE(boss.object().GetInChildren<MeshRenderer>()->opens);
    EXPECT_TRUE(scene.hero.object().GetInChildren<MeshRenderer>()->showsThrough);
}

// The hero was a pale ghost on a boss in full colours.
TEST(ShowsThrough, ABossWhoCoversTheHeroIsTheOneWhoIsSeenThrough) {
    BattleScene scene;
    AddCamera();
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, 1.2f});
    hero.EnableAI(false);
    BattleInstanceManager::instance().playerActor = &hero;
    MonsterActor& boss = scene.AddMonster("BellDiver", Vec3(0));
    scene.Frames(2);
    boss.EnableAI(false);
    scene.Run(1.2f);  // he comes down from above
    const MeshRenderer& part = *boss.object().GetInChildren<MeshRenderer>();
    const auto isFaintWith = [&](const Vec3& place) {
        const auto keepBoth = [&] {
            hero.transform().SetPosition(place);
            boss.transform().SetPosition(Vec3(0));
            return false;
        };
        scene.RunUntil(keepBoth, 0.5f);
        return part.faint > 0;
    };
    EXPECT_TRUE(isFaintWith({0, 0, 1.2f}));
    EXPECT_FALSE(isFaintWith({0, 0, -2})) << "he stands before him";
    EXPECT_TRUE(isFaintWith({0, 0, 1.2f}));
    EXPECT_FALSE(isFaintWith({5, 0, 0}));
}

// His feet decide whether he stands on red ground.
TEST(ShowsThrough, BehindABossARingShowsWhereHeStands) {
    HitScene scene;
    AddCamera();
    const CrowdRing& ring = *scene.hero.object().GetInChildren<CrowdRing>();
    MonsterActor& boss = scene.AddTarget({0, 0, -1.5f});
    boss.bossMonster = true;
    scene.Hits(0.4f);
    EXPECT_TRUE(ring.Need<MeshRenderer>().enabled());
    EXPECT_EQ(ring.crowd(), 0) << "one is no crowd";
    boss.transform().SetPosition({6, 0, 3});
    scene.Hits(0.4f);
    EXPECT_FALSE(ring.Need<MeshRenderer>().enabled());
}

// Juno is as red as what she stood on. A pale disc below the feet hid that there was danger at all.
TEST(ShowsThrough, ARingShowsWhoStandsOnRedGroundAndCoversNoneOfIt) {
    HitScene scene;
    const CrowdRing& ring = *scene.hero.object().GetInChildren<CrowdRing>();
    Instantiate(LoadNow("FireRing"), Vec3(0), kNoRotation);
    const auto isShownAt = [&](const Vec3& place) {
        scene.hero.transform().SetPosition(place);
        scene.Hits(0.4f);
        return ring.Need<MeshRenderer>().enabled() && !ring.shade->enabled();
    };
    EXPECT_FALSE(isShownAt(Vec3(0))) << "it is free in its middle";
    EXPECT_TRUE(isShownAt({2, 0, 0}));
    EXPECT_FALSE(isShownAt({5, 0, 0}));
}

// Only the hats of foes were seen over low walls.
TEST(SeenOverWalls, FoesBehindThem) {
    HitScene scene;
    AddCamera();
    scene.AddWall({0, 0.5f, 3}, {4, 1, 0.5f});
    MonsterActor& foe = scene.AddTarget({0, 0, 3.8f});
    const MeshRenderer& part = *foe.object().GetInChildren<MeshRenderer>();
    scene.Hits(0.3f);
    EXPECT_TRUE(part.overScenery);
    foe.transform().SetPosition({0, 0, 2});
    scene.Hits(0.3f);
    EXPECT_FALSE(part.overScenery) << "he stands before it";
}
