#include "engine/content/load.h"
#include "engine/core/scene.h"
#include "engine/physics/body.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/drops/uncommon_drop_object.h"
#include "game/test_scene_testing.h"

TEST(UncommonDrop, ADroneCoreWaitsUntilItIsOfUse) {
    TestScene scene;
    PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    const Ref<SceneObject> core = SceneObject::Create("Core");
    core->SetActive(false);
    core->transform.SetPosition(player.transform().position());
    core->Add<Body>();
    core->Add<UncommonDropObject>()->nameCanvasRectTransform = SceneObject::Create("Name", core.Get());
    player.actorStatus->SetSpRatio(1);
    core->SetActive(true);
    scene.Run(0.5f);
    EXPECT_TRUE(core->activeSelf());

    player.actorStatus->SetSpRatio(0.5f);
    scene.Run(0.1f);
    EXPECT_FALSE(core->activeSelf());
    EXPECT_EQ(player.actorStatus->GetSPRatio(), 1);
}

TEST(UncommonDrop, ABrokenCrateThrowsAStormThatFillsTheUltimate) {
    TestScene scene;
    PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    player.actorStatus->SetSpRatio(0);
    const Vec3 place = player.transform().position() + Vec3(3, 0, 0);
    Instantiate(*LoadNow("props/WashedCrate"), place, kNoRotation);
    UncommonDropObject* storm = nullptr;
    for (const SceneObject* root : Scene::roots())
        if (!storm) storm = root->GetInChildren<UncommonDropObject>();
    ASSERT_NE(storm, nullptr);

    ASSERT_TRUE(scene.RunUntil([&] { return storm->nameCanvasRectTransform->activeSelf(); }, 5)) << "never lies still";
    EXPECT_LT(Length(storm->transform().position() - place), 4) << "too far to be noticed";
    player.transform().SetPosition(Flat(storm->transform().position()));
    scene.Run(0.1f);
    EXPECT_FALSE(storm->object().activeSelf());
    EXPECT_EQ(player.actorStatus->GetSPRatio(), 1);
}
