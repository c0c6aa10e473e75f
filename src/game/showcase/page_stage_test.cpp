/*
 * Opens real screens in a test scene and checks where the camera stands and whether the company on
 * a ground is shown. Show is the shared step: it opens a screen, lets its stage settle and hands
 * back the camera's position, so that two stages are told apart by their distance.
 */
#include "engine/render/scene/screen.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/test_scene_testing.h"

namespace {

Vec3 Show(TestScene& scene, const std::string& screen) {
    UIInstanceManager::instance().ShowCanvasAsync(screen);
    EXPECT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(screen); }, 3));
    // The company can be shown one late update after the stage was entered at the earliest, since
    // PageStage reads isEntered before it calls Enter.
    scene.Frames(2);
    return CustomFollowCamera::instance().transform().position();
}

}  // namespace

TEST(PageStage, IsSeenAgainWhenAScreenWithAnotherStageHasClosedAboveIt) {
    TestScene scene("veteran");
    const CustomFollowCamera& camera = CustomFollowCamera::instance();
    const Vec3 landing = camera.transform().position();
    const Vec3 shop = Show(scene, "CashShopCanvas");
    EXPECT_GT(glm::distance(shop, landing), 50);
    EXPECT_GT(glm::distance(Show(scene, "CharacterListCanvas"), shop), 50);

    scene.Press(eKey::Escape);
    scene.Frames(2);
    // Exactly equal, because a stage sets the camera's pose outright. Back at the landing a
    // distance below 1 is enough, as the camera is enabled again there.
    EXPECT_EQ(camera.transform().position(), shop);
    scene.Press(eKey::Escape);
    scene.Frames(2);
    EXPECT_LT(glm::distance(camera.transform().position(), landing), 1);
    EXPECT_TRUE(camera.enabled());
}

TEST(PageStage, NobodyIsSeenInSlicesBehindAFullPage) {
    TestScene scene("veteran");
    Show(scene, "CumulativeEventCanvas");
    EXPECT_TRUE(TestScene::IsShown("GiftsGround/Company"));
    Show(scene, "MailCanvas");
    // The ground has to be seen, or the missing company below would prove nothing.
    EXPECT_TRUE(TestScene::IsShown("LettersGround"));
    EXPECT_FALSE(TestScene::IsShown("LettersGround/Company"));
}

TEST(PageStage, WhoSellsStandsBesideAFullShopInAWideWindow) {
    TestScene scene("veteran");
    for (const bool isWide : {true, false}) {
        // The aspect goes from 16/9 to 9/16. Beside a full page the company needs more than 360
        // canvas units on each side.
        Screen::SetSizeWithoutWindow(isWide ? glm::ivec2(1280, 720) : glm::ivec2(540, 960));
        Show(scene, "CashShopCanvas");
        scene.Click("CashShopCanvas/Content/Tabs/BoxesTab");
        scene.Frames(3);
        EXPECT_EQ(TestScene::IsShown("ShopGround/Company"), isWide);
    }
}
