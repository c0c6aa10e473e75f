/*
 * Moves all foes of a jetty map off the bridge and gives them time to return. The first one is
 * watched on his way, since his model has to be seen travelling; at the end everybody must stand
 * on navigable ground.
 */
#include "engine/navigation/navigation.h"
#include "game/battle/action_controller.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/monster_actor.h"
#include "game/run/visit_testing.h"

/// Nobody could strike them there, and the walk ended in that room.
TEST(Stranded, FoesWhoWereCarriedIntoTheSeaComeBack) {
    TestScene scene("new");
    EnterRun(scene);
    constexpr int kJetties = 8;
    OpenChapter(scene, kJetties, false);
    VisitMap(scene, "Jetty8M", 2);
    scene.Run(4);  // longer than anybody leaps
    const std::vector<Ref<MonsterActor>> foes = BattleInstanceManager::instance().GetLiveMonsterList();
    ASSERT_GT(foes.size(), 3u);
    const Vec3 besideBridge(5, 0, -3);
    // Even ones go to x = -5 and odd ones to 5, so the first foe is back once his x is above -4.
    for (std::size_t i = 0; i < foes.size(); ++i)
        foes[i]->transform().SetPosition({i % 2 ? besideBridge.x : -besideBridge.x, 0, besideBridge.z});
    scene.Run(2);
    EXPECT_LT(foes[0]->transform().position().x, -4) << "he may be leaping there";
    const auto jumps = [&](const Ref<MonsterActor>& foe) {
        // In a leap the actor's own place is already the new one while the model is still on its
        // way, so a flat gap of more than 0.5 between them tells it.
        const Vec3 model = foe->actionController->cachedAnimatorTransform().position();
        return foe->transform().position().x > -4 && Length(Flat(model - foe->transform().position())) > 0.5f;
    };
    EXPECT_TRUE(scene.RunUntil([&] { return jumps(foes[0]); }, 5)) << "nobody sees how he gets there";
    scene.Run(5);
    EXPECT_FALSE(jumps(foes[0]));
    for (const Ref<MonsterActor>& foe : foes) {
        const Vec3 place = foe->transform().position();
        Vec3 ground;
        EXPECT_TRUE(Navigation::SamplePosition(place, 0.5f, 0, ground))
            << foe->object().name << " at " << place.x << ", " << place.z;
    }
}
