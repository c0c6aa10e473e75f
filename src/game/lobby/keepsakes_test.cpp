/*
 * Loads the Landing from several prepared states and checks what stands there: keepsakes of won
 * chapters, lamps and boats of open water, and the heroes who are busy. Progress is written first
 * and the scene loaded after it, because Keepsakes counts its children when it is enabled. Where
 * something new is presented, the children are counted both before and after it has come.
 */
#include "game/lobby/keepsakes.h"

#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "engine/physics/collider.h"
#include "engine/render/mesh/mesh.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/ui/draw/sprite.h"
#include "game/account/event_manager.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/player_actor.h"
#include "game/lobby/lobby_testing.h"

namespace {

// Looks at direct children and at their own switch, so a parent that is hidden does not change the
// number.
int CountShown(const SceneObject& root) {
    return int(std::ranges::count_if(root.children(), [](const SceneObject* child) { return child->activeSelf(); }));
}

void ComeHome(TestScene& scene) {
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
}

}  // namespace

TEST(Landing, EachChapterLeavesSomethingOfItsOwn) {
    TestScene scene("new");
    PlayerData& player = PlayerData::instance();
    // Frontier 1 means that nothing is won, so 0 are expected; 18 expects 17.
    for (const int frontier : {1, 2, 9, 18}) {
        player.highestPlayChapter = player.selectedChapter = frontier;
        ComeHome(scene);
        EXPECT_EQ(CountShown(Keepsakes::instance().object()), frontier - 1);
    }
}

TEST(Landing, TheNewestComesWithTheNameOfTheNextChapter) {
    TestScene scene("loft");
    // The increment comes after the read: with 4 as the old frontier, won is 4 and the new
    // frontier 5. Count() then gives 4, of which 3 show at first, and the newest is the child at
    // index 3.
    const int won = PlayerData::instance().highestPlayChapter++;
    EventManager::instance().OnEventClearHighestChapter(won + 1, "");
    ComeHome(scene);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("NewChapterCanvas"); }, 5));
    EXPECT_EQ(CountShown(Keepsakes::instance().object()), won - 1);
    // Two seconds outlast the 0.9 of reading and the 0.7 of growing, so the scale below must be
    // whole again.
    scene.Run(2);
    EXPECT_EQ(CountShown(Keepsakes::instance().object()), won);
    EXPECT_EQ(Keepsakes::instance().object().children()[won - 1]->transform.localScale(), Vec3(1));
}

TEST(Landing, TheLastLampOfAllIsCelebratedAndKept) {
    TestScene scene("sea");
    PlayerData& player = PlayerData::instance();
    const int roads = player.highestPlayChapter - 1;
    // The win adds one to Count(), but the lamp is held back until it is presented. That is why
    // the first load still shows just the chapters.
    OpenWater::Remember(OpenWater::LastLamp(), player.mainCharacterId);
    ComeHome(scene);
    EXPECT_EQ(CountShown(Keepsakes::instance().object()), roads);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("EventInfoCanvas"); }, 15));
    EXPECT_EQ(CountShown(Keepsakes::instance().object()), roads + 1);
    // A second load finds nothing left to present: the lamp stands there from the start, and the
    // canvas must not come again.
    ComeHome(scene);
    EXPECT_EQ(CountShown(Keepsakes::instance().object()), roads + 1);
    EXPECT_FALSE(scene.RunUntil([] { return TestScene::IsShown("EventInfoCanvas"); }, 5)) << "once";
}

TEST(Landing, LightsShowHowFarOneHasComeOnOpenWater) {
    TestScene scene("veteran");
    // A light counts only if its parents are active too, so one inside a hidden lamp or boat is
    // not lit.
    const auto countLit = [](const std::string& lights) {
        const auto& all = TestScene::Find(lights)->children();
        return std::ranges::count_if(all,
                                     [](const SceneObject* one) { return one->Find("Light")->activeInHierarchy(); });
    };
    PlayerData& player = PlayerData::instance();
    EXPECT_EQ(CountShown(*TestScene::Find("GroundLanding/Lamps")), 0) << "nobody knows of it yet";
    player.highestPlayChapter = 18;
    OpenWater::Remember(7, player.mainCharacterId);
    ComeHome(scene);
    EXPECT_EQ(CountShown(*TestScene::Find("GroundLanding/Lamps")), OpenWater::LastLamp());
    EXPECT_EQ(countLit("GroundLanding/Lamps"), 7);
    EXPECT_EQ(countLit("GroundLanding/Boats"), 0);
    // Only the leader is remembered with the last lamp. Each character has a boat, but a single
    // one is lit.
    OpenWater::Remember(OpenWater::LastLamp(), player.mainCharacterId);
    ComeHome(scene);
    EXPECT_EQ(CountShown(*TestScene::Find("GroundLanding/Boats")), int(player.listCharacterData.size()));
    EXPECT_EQ(countLit("GroundLanding/Boats"), 1);
}

TEST(Landing, WhoeverDoesNotLeadIsBusyThere) {
    TestScene scene("veteran");
    const SceneObject& company = *TestScene::Find("GroundLanding/Company");
    const auto seated = [&] {
        scene.Frames(5);
        std::vector<std::string> heroes;
        for (const SceneObject* place : company.children())
            if (const Animator* hero = place->GetInChildren<Animator>()) {
                // The name of a place is also the name of the animation state that its hero must
                // be in.
                EXPECT_TRUE(hero->GetCurrentStateInfo().IsName(Animator::Hash(place->name)));
                heroes.push_back(hero->object().name);
            }
        return heroes;
    };
    const std::vector<std::string> before = seated();
    ASSERT_EQ(before.size(), company.children().size());
    EXPECT_EQ(std::ranges::count(before, "Marrit"), 0) << "she leads";
}

/// Whoever leads, and whoever stays at home.
TEST(Landing, NobodyWalksIntoWhoeverIsBusyThere) {
    // Compares bodies with colliders: the widest torso of all heroes in the table stands for both
    // who walks and who sits. With a half width of 0.3, the two radii together must exceed 0.6, or
    // the bodies could overlap.
    TestScene scene("veteran");
    float halfWidth = 0;  // of the widest
    for (const ActorTableData& row : TableDataManager::instance().actorTable.dataArray) {
        const Ref<SceneObject> hero = Instantiate(LoadNow<Sprite>(row.portraitAddress)->model);
        const MeshRenderer& body = hero->FindInTree("torso")->Need<MeshRenderer>();
        // Vertices are taken through the transform of the body, so the scale of the model is part
        // of the width.
        for (const MeshVertex& vertex : body.mesh()->data().vertices)
            halfWidth = std::max(halfWidth, body.transform().TransformPoint(vertex.position).x);
        Destroy(hero);
    }
    const auto radiusOf = [](const SceneObject& object) {
        return ColliderUtil::GetRadius(object.GetInChildren<Collider>());
    };
    const float leader = radiusOf(BattleInstanceManager::instance().playerActor->object());
    for (const SceneObject* place : TestScene::Find("GroundLanding/Company")->children())
        EXPECT_GT(radiusOf(*place) + leader, 2 * halfWidth) << place->name;
}
