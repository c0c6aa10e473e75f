/*
 * Checks that a drop at the player's own place stays there while his SP is full, and is used up
 * and fills them once some are missing.
 */
#include "engine/physics/body.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/rewards/uncommon_drop_object.h"
#include "game/test_scene_testing.h"

TEST(UncommonDrop, ADroneCoreWaitsUntilItIsOfUse) {
    TestScene scene;
    PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    const Ref<SceneObject> core = SceneObject::Create("Core");
    // Switched off while it is put together, so that it starts with its body and name in place.
    core->SetActive(false);
    core->transform.SetPosition(player.transform().position());
    core->Add<Body>();
    core->Add<UncommonDropObject>()->nameCanvasRectTransform = SceneObject::Create("Name", core.Get());
    player.actorStatus->SetSpRatio(1);
    core->SetActive(true);
    // The condition is never met, so the full half second passes.
    scene.RunUntil([] { return false; }, 0.5f);
    EXPECT_TRUE(core->activeSelf());

    player.actorStatus->SetSpRatio(0.5f);
    scene.RunUntil([] { return false; }, 0.1f);
    EXPECT_FALSE(core->activeSelf());
    EXPECT_EQ(player.actorStatus->GetSPRatio(), 1);
}
