/*
 * Tests the ways out of the lobby against whatever the player has open at that moment. One table
 * of ways is crossed with a list of screens, so that every way meets every screen. The other tests
 * follow the slow portal through an interruption, the back key through the loft, and the way back
 * of several pages in a wide window. Each test builds its own TestScene and drives it by frames or
 * seconds.
 */
#include "engine/content/load.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/input/input.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/events/hand.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/battle/team.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/equip/loft/time_space_portal.h"
#include "game/nodewar/node_war_portal.h"
#include "game/run/gate_pillar.h"
#include "game/test_scene_testing.h"

namespace {

// Puts the hero right on the place without walking, so that the place itself has to notice him.
void StandAt(const Component& place) {
    BattleInstanceManager::instance().playerActor->transform().SetPosition(place.transform().position());
}

// Plain function pointers are enough here because the lambdas below capture nothing.
struct WayOut {
    const char* name;
    void (*take)();
    bool (*isOpen)();
};

// The order is free, but the range of indices in the instantiation below has to match the number
// of entries.
const WayOut kWays[] = {
    {"Post",
     [] {
         // Set before the strike is announced, so that whoever hears the news already finds the
         // post aimed at.
         BattleInstanceManager::instance().postAimedAt = true;
         SceneNews::postStruck(Team::DefaultAlly, Time::now());
     },
     [] { return GatePillar::instance().processing(); }},
    {"Stair", [] { StandAt(TimeSpacePortal::instance()); },
     [] { return bool(TimeSpacePortal::instance().processing); }},
    {"Portal", [] { StandAt(NodeWarPortal::instance()); }, [] { return NodeWarPortal::instance().enteredPortal; }},
};

}  // namespace

class WaysOut : public testing::TestWithParam<std::tuple<int, std::string>> {};

/// Somebody who reads or opens something is not taken away under it.
TEST_P(WaysOut, WaitForWhatThePlayerIsDoing) {
    const WayOut& way = kWays[std::get<0>(GetParam())];
    const std::string& screen = std::get<1>(GetParam());
    TestScene scene("veteran");
    if (!screen.empty()) {
        UIInstanceManager::instance().ShowCanvasAsync(screen);
        ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(screen); }, 3));
    }
    way.take();
    scene.Frames(5);
    // Both directions are checked: without a screen the way must have opened within five frames,
    // with one it must not.
    EXPECT_EQ(way.isOpen(), screen.empty()) << way.name;
}

// Three ways times six screens make 18 cases.
INSTANTIATE_TEST_SUITE_P(Lobby, WaysOut,
                         testing::Combine(testing::Range(0, 3),
                                          testing::Values("", "QuestSelectCanvas", "QuestInfoCanvas", "QuestEndCanvas",
                                                          "RandomBoxScreenCanvas", "SettingCanvas")));

/// The portal takes its time, and somebody may look into the shop meanwhile.
TEST(WaysOut, ThePortalWaitsForWhatIsOpenedInIt) {
    TestScene scene("veteran");
    StandAt(NodeWarPortal::instance());
    ASSERT_TRUE(scene.RunUntil([] { return NodeWarPortal::instance().enteredPortal; }, 1));
    // These three seconds must be shorter than the portal's wait, or the entry would already be
    // counted below.
    scene.Run(3);
    UIInstanceManager::instance().ShowCanvasAsync("CashShopCanvas");
    scene.Run(6);
    EXPECT_TRUE(scene.IsShown("CashShopCanvas"));
    EXPECT_EQ(scene.CountCalls("EnterNodeWar"), 0);
    TestScene::Find("CashShopCanvas")->SetActive(false);
    // Closing the shop is enough: he need not step out and in again, and the entry is made once,
    // not once for each wait.
    scene.Run(6);
    EXPECT_EQ(scene.CountCalls("EnterNodeWar"), 1) << "he still stands there";
}

TEST(WaysOut, TheBackKeyLeadsOutOfTheLoftBeforeItEndsTheGame) {
    TestScene scene("veteran");
    const auto pressBack = [&] {
        // Press and release are fed before the next frame, which makes one short tap.
        Input::FeedKey(eKey::Escape, true);
        Input::FeedKey(eKey::Escape, false);
        scene.Run(1);
    };
    StandAt(TimeSpacePortal::instance());
    ASSERT_TRUE(scene.RunUntil([] { return TimeSpaceGround::IsShown(); }, 5));
    scene.Run(1);
    pressBack();
    EXPECT_FALSE(TimeSpaceGround::IsShown());
    EXPECT_FALSE(TestScene::IsShown("FullscreenYesNoCanvas"));
    pressBack();
    EXPECT_TRUE(TestScene::IsShown("FullscreenYesNoCanvas"));
}

/// In wide windows it stood in the middle of the lower edge.
TEST(WaysOut, TheWayBackFromAStageStandsInTheCorner) {
    TestScene scene;
    Screen::SetSizeWithoutWindow({1280, 800});
    const Ref<SceneObject> asleep = SceneObject::Create("Asleep");  // most of these need a stage
    asleep->SetActive(false);
    for (const char* back : {"HeroTrialCanvas/Enough", "ExperienceCanvas/Back", "CharacterInfoDetailCanvas/Back",
                             "EquipInfoDetailCanvas/Back", "DailyShopEquipDetailCanvas/Content/Back"}) {
        // "DailyShopEquipDetailCanvas/Content/Back" splits at its first slash: the front part
        // names the asset to load, and "Content/Back" is looked up inside the page.
        const std::string path = back, screen = path.substr(0, path.find('/'));
        SceneObject& page = *Instantiate(LoadNow(screen), asleep.Get());
        EXPECT_LT(Hand::PixelOf(*page.Find(path.substr(screen.size() + 1))).x, 100) << path;
    }
}
