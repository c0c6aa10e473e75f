/*
 * Builds the lobby for several test accounts and checks in screen pixels that its signs cover
 * neither the heroes nor one another. A test sets the screen size, ends the title, changes the
 * leader or puts the hero somewhere, and lets the scene run before it collects the signs with
 * FindPlates, since they need time to take their places. Rectangles are then compared by the
 * corners of what they share: as a share of the figure, as a depth in pixels or with Overlap.
 * Small overlaps are allowed, so each test names its own limit.
 */
#include <algorithm>

#include "data/utc_time.h"
#include "engine/animation/animator.h"
#include "engine/render/mesh/mesh.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/scene/screen.h"
#include "game/account/player_data.h"
#include "game/account/server_time.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/hero_picture.h"
#include "game/battle/player_actor.h"
#include "game/lobby/lobby_testing.h"
#include "game/player_view_testing.h"

namespace {

/// Where his body and his head are seen.
Plate PictureOf(SceneObject& figure) {
    // A figure is no sign, so it has no canvas. The bounds start from Plate's defaults and are
    // widened by the vertices below.
    Plate picture{.name = figure.name, .canvas = nullptr};
    for (const char* name : {"torso", "head"}) {
        // Both names must be found in the figure's tree, with a MeshRenderer on each. Limbs and
        // tools do not count towards the picture.
        const MeshRenderer& part = figure.FindInTree(name)->Need<MeshRenderer>();
        for (const MeshVertex& vertex : part.mesh()->data().vertices) {
            // Goes from the part's own space to the world and on to pixels; the depth is dropped.
            const Vec2 pixel(Camera::main()->WorldToScreenPoint(part.transform().TransformPoint(vertex.position)));
            picture.min = glm::min(picture.min, pixel);
            picture.max = glm::max(picture.max, pixel);
        }
    }
    return picture;
}

// How much of the figure the sign hides, from 0 to 1; the size of the sign does not matter. A
// figure from (100, 100) to (200, 300) and a sign from (150, 250) to (400, 400) share 50 x 50 of
// 100 x 200 pixels, which is 0.125.
float ShareCovered(const Plate& figure, const Plate& sign) {
    // Held at 0, since two negative sides, of rectangles apart on both axes, would multiply to a
    // positive share.
    const Vec2 shared = glm::max(glm::min(figure.max, sign.max) - glm::max(figure.min, sign.min), Vec2(0));
    const Vec2 all = figure.max - figure.min;
    return shared.x * shared.y / (all.x * all.y);
}

}  // namespace

// "Shop" was written across one of them.
TEST(LobbySigns, WhoeverComesHomeSeesEverybodyThereWhoeverLeads) {
    // Less than a fifth of body and head may be hidden by any one sign; signs are not added up.
    constexpr float kHem = 0.2f;
    for (const char* account : {"loft", "fog", "thinfog", "veteran"})
        for (const glm::ivec2 size : {glm::ivec2(540, 960), glm::ivec2(540, 1200), glm::ivec2(1280, 720)}) {
            TestScene scene(account);
            Screen::SetSizeWithoutWindow(size);
            EndTitle(scene);
            scene.Run(3);  // until all signs are there
            PlayerData& player = PlayerData::instance();
            for (const CharacterDataPtr& leader : player.listCharacterData) {
                // Everybody on the account leads once, and the signs are collected anew after half
                // a second with him.
                player.mainCharacterId = leader->actorId;
                scene.Run(0.5f);
                const std::vector<Plate> plates = FindPlates();
                for (const SceneObject* place : TestScene::Find("GroundLanding/Company")->children()) {
                    const Animator* hero = place->GetInChildren<Animator>();
                    if (!hero) continue;
                    const Plate figure = PictureOf(hero->object());
                    for (const Plate& plate : plates)
                        EXPECT_LT(ShareCovered(figure, plate), kHem) << plate.name << " over " << figure.name << ", "
                                                                     << account << " in " << size.x << " x " << size.y;
                }
            }
        }
}

// "Gifts" hid the one who sat behind the board.
TEST(LobbySigns, WhoeverWalksUpToTheBoardStillSeesTheOthers) {
    constexpr float kHem = 0.2f;
    TestScene scene("veteran");
    Screen::SetSizeWithoutWindow({540, 960});
    EndTitle(scene);
    // He is put there without walking, so the scene needs the time below to settle before anything
    // is measured.
    BattleInstanceManager::instance().playerActor->transform().SetPosition({2.3f, 0, 2.9f});
    scene.Run(2.5f);
    const std::vector<Plate> plates = FindPlates();
    for (const SceneObject* place : TestScene::Find("GroundLanding/Company")->children())
        for (const Plate& plate : plates) {
            // A place without an Animator has nobody to be hidden.
            const Animator* hero = place->GetInChildren<Animator>();
            if (!hero) continue;
            EXPECT_LT(ShareCovered(PictureOf(hero->object()), plate), kHem) << plate.name << " over " << place->name;
        }
}

// "Gifts" lay on him, and "Shop" on the staff that he carries.
TEST(LobbySigns, NoButtonLiesOnWhoeverStandsAtIt) {
    TestScene scene("veteran");
    Screen::SetSizeWithoutWindow({540, 960});
    EndTitle(scene);
    int buttons = 0;
    for (const Vec3& place :
         {Vec3(2.3f, 0, 2.9f), Vec3(1.2f, 0, 2.6f), Vec3(2, 0, 1.8f), Vec3(-2, 0, 2.2f), Vec3(-0.9f, 0, 3.2f)}) {
        BattleInstanceManager::instance().playerActor->transform().SetPosition(place);
        scene.Run(2);
        for (const Plate& plate : FindPlates()) {
            // The other signs are left to the other tests.
            if (plate.name.find("Indicator/Box") == std::string::npos) continue;
            ++buttons;
            constexpr Vec2 kTouching{3, 3};  // he breathes
            // Drawn in by 3 pixels on each side: a button from 100 to 200 is tested from 103 to
            // 197.
            const Area inside{plate.min + kTouching, plate.max - kTouching};
            // Tested against the single areas of his picture, so a button may lie in a gap between
            // them.
            EXPECT_TRUE(std::ranges::none_of(HeroPicture(), [&](const Area& part) { return Overlap(inside, part); }))
                << plate.name << " at " << place.x << ", " << place.z;
        }
    }
    // Counted over all five places. Without it the test would also pass if no button ever
    // appeared.
    EXPECT_GT(buttons, 4);
}

// The signs of different canvases are compared pair by pair, from five places in three shapes of
// screen.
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
                // With too few signs the pairs below would prove little.
                EXPECT_GT(plates.size(), 4u);
                for (const Plate& one : plates)
                    for (const Plate& other : plates) {
                        // A side is negative where the two are apart, so the smaller side tells
                        // how deep they overlap. A shared strip of 200 x 6 pixels passes with 6,
                        // one of 200 x 12 fails with 12.
                        const Vec2 shared = glm::min(one.max, other.max) - glm::max(one.min, other.min);
                        // Takes each pair of canvases in one order only, and leaves out signs of
                        // the same canvas, with them a sign and itself.
                        if (one.canvas >= other.canvas) continue;
                        EXPECT_LT(std::min(shared.x, shared.y), kTouching)
                            << one.name << " and " << other.name << " from " << place.x << ", " << place.z << " in "
                            << size.x << " x " << size.y;
                    }
            }
        }
}

// "Shop" read "Sho".
TEST(LobbySigns, TheButtonThatLeadsOnCutsNone) {
    constexpr float kTouching = 3;
    for (const char* leader : {"Actor0201", "Actor1017"})  // his tools reach far
        for (const glm::ivec2 size : {glm::ivec2(540, 960), glm::ivec2(540, 1200), glm::ivec2(960, 540)}) {
            TestScene scene("veteran");
            Screen::SetSizeWithoutWindow(size);
            PlayerData::instance().mainCharacterId = leader;
            // Loaded again so that the scene is built with the chosen leader; the title can be
            // ended once that is done.
            Scene::Load();
            ASSERT_TRUE(scene.RunUntilBuilt());
            EndTitle(scene);
            for (const Vec3& place : {Vec3(0, 0, -2), Vec3(-2, 0, 2.2f), Vec3(-2, 0, 3), Vec3(-1.6f, 0, 3.3f),
                                      Vec3(-0.9f, 0, 3.2f), Vec3(1.2f, 0, 2.6f), Vec3(2, 0, 1.8f), Vec3(-1, 0, 5)}) {
                BattleInstanceManager::instance().playerActor->transform().SetPosition(place);
                scene.Run(2);
                // The button has to be there at each place, or its area below would mean nothing.
                ASSERT_TRUE(TestScene::IsShown("LobbyCanvas/Menu/Walk")) << place.x << ", " << place.z;
                const Area button = PixelsOf("LobbyCanvas/Menu/Walk");
                for (const Plate& plate : FindPlates()) {
                    if (plate.name == "LobbyCanvas/Menu") continue;  // it belongs to that
                    const Vec2 shared = glm::min(plate.max, button.max) - glm::max(plate.min, button.min);
                    EXPECT_LT(std::min(shared.x, shared.y), kTouching)
                        << plate.name << " from " << place.x << ", " << place.z << " in " << size.x << " x " << size.y;
                }
            }
        }
}

// "Try Osk" was written across "Next chest".
TEST(LobbySigns, WhoeverMayBeTriedOutKeepsStillWhileTheChestIsRead) {
    TestScene scene("loft");
    Screen::SetSizeWithoutWindow({540, 960});
    PlayerData& player = PlayerData::instance();
    // Taken before the newcomer is added, so that he is not in the number.
    player.companyOnLeaving = player.listCharacterData.size();
    player.AddNewCharacter("Actor1039", "", 1, false);
    player.sharedDailyBoxOpened = true;
    // Half a day ahead, so the chest stays opened for the whole test.
    player.dailyBoxResetTime = ServerTime::UtcNow() + kDay / 2;
    EndTitle(scene);
    const auto isSignSeen = [] {
        return std::ranges::any_of(FindPlates(), [](const Plate& plate) { return plate.name == "CompanySign/Plate"; });
    };
    // Away, at the chest and away again: the last step proves that the sign comes back.
    for (const bool isAtChest : {false, true, false}) {
        const Vec3 place = isAtChest ? Vec3(-1.5f, 0, 3) : Vec3(0);
        BattleInstanceManager::instance().playerActor->transform().SetPosition(place);
        scene.Run(2.5f);
        EXPECT_EQ(isSignSeen(), !isAtChest);
    }
}
