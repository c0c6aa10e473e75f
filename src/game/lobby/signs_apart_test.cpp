#include "engine/render/scene/screen.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/lobby/lobby_testing.h"
#include "game/player_view_testing.h"

TEST(LobbySigns, NoneLiesOverAnother) {
    constexpr float kTouching = 10;  // pixels
    for (const char* account : {"fog", "thinfog"})
        for (const glm::ivec2 size : {glm::ivec2(540, 960), glm::ivec2(768, 1024), glm::ivec2(960, 540)}) {
            TestScene scene(account);
            Screen::SetSizeWithoutWindow(size);
            EndTitle(scene);
            for (const Vec3& place :
                 {Vec3(0, 0, -2), Vec3(-3.5f, 0, -3.5f), Vec3(1.5f, 0, -3.5f), Vec3(3.2f, 0, 1), Vec3(-1, 0, 5)}) {
                BattleInstanceManager::instance().playerActor->transform().SetPosition(place);
                scene.Run(2.5f);
                const std::vector<Plate> plates = FindPlates();
                EXPECT_GT(plates.size(), 4u);
                for (const Plate& one : plates)
                    for (const Plate& other : plates) {
                        const Vec2 shared = glm::min(one.max, other.max) - glm::max(one.min, other.min);
                        if (one.canvas >= other.canvas) continue;
                        EXPECT_LT(std::min(shared.x, shared.y), kTouching)
                            << one.name << " and " << other.name << " from " << place.x << ", " << place.z << " in "
                            << size.x << " x " << size.y;
                    }
            }
        }
}
