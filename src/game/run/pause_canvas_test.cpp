/*
 * Plays a walk into its first stage, opens the pause menu there and checks what it shows and how
 * time goes on afterwards. The fixture brings the hero to stage 1. Its tests then change the hero
 * or his perks directly, and click through the canvases by their paths. The menu is opened by its
 * button in some tests and by sending the game to the background in others. The time scale is
 * shared by the whole program, so several tests read it to see whether the fight is held or
 * released.
 */
#include "game/run/pause_canvas.h"

#include "engine/core/game_time.h"
#include "engine/device/foreground.h"
#include "engine/ui/layout/rect.h"
#include "game/account/character_data.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/run/gate_pillar.h"
#include "game/run/pause_canvas_list_item.h"
#include "game/run/road_player_testing.h"

namespace {

struct PauseTest : testing::Test {
    void SetUp() override {
        // A fatal failure in SetUp skips the body of the test, so no test runs against a lobby in
        // which the walk never began.
        ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
        scene.Run(1);
    }
    // Declared before the player, who is built from it: members are constructed in the order of
    // their declaration.
    TestScene scene{"veteran"};
    RoadPlayer player{scene};
};

}  // namespace

TEST_F(PauseTest, HoldsTheFightAndGivesItsOwnTimeBack) {
    // Any value but 1 will do: it tells a menu that restores the scale it found from one that
    // simply sets 1.
    Time::SetScale(0.5f);
    scene.Click("LobbyCanvas/Top/Pause");
    EXPECT_LT(Time::scale(), 0.001f);
    scene.Run(0.5f);
    scene.Click("PauseCanvas/Panel/Back");
    EXPECT_EQ(Time::scale(), 0.5f);
    EXPECT_TRUE(TestScene::IsShown("LobbyCanvas/Top/Pause"));
}

// "Thick air" was told for somebody at home, and how to drag a button to whoever had touched none.
TEST_F(PauseTest, TellsOnlyWhatConcernsWhoWalks) {
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    int felt = 0, others = 0;
    for (const CharacterDataPtr& one : PlayerData::instance().listCharacterData) one->powerLevel = 20;
    for (const CharacterDataPtr& walker : PlayerData::instance().listCharacterData) {
        const StagePenaltyTableData* row = TableDataManager::instance().FindStagePenaltyTableData("ThickAir");
        hero.currentStagePenaltyTableData = row;
        // Only the id is exchanged. The actor stays the same object, so one fight serves for the
        // whole list of characters.
        hero.actorId = walker->actorId;
        scene.Click("LobbyCanvas/Top/Pause");
        scene.Run(0.2f);
        EXPECT_FALSE(TestScene::IsShown("ToastCanvas"));
        const bool isFelt = PlayerActor::IsPenaltyForPowerSource(*row, hero.actorId);
        EXPECT_EQ(PauseCanvas::instance().stagePenaltyObject->activeSelf(), isFelt) << hero.actorId;
        ++(isFelt ? felt : others);
        scene.Click("PauseCanvas/Panel/Back");
        scene.Run(0.2f);
    }
    // With only one kind of character in the list, the comparison above would pass without having
    // shown a difference.
    EXPECT_GT(felt, 0);
    EXPECT_GT(others, 0);
}

TEST_F(PauseTest, ListsPerksByHowMuchTheyMean) {
    SkillProcessor& skills = *BattleInstanceManager::instance().playerActor->skillProcessor;
    // Four additions make three cells, since BackShot is added twice and is stacked in one.
    for (const char* id : {"SideShot", "BackShot", "BackShot", "AtkBest"}) skills.AddLevelPack(id, false, 0);
    scene.Click("LobbyCanvas/Top/Pause");
    scene.Run(0.5f);
    // Nothing in the list was clicked yet: the menu opens with a perk already described.
    EXPECT_EQ(TestScene::TextOf("PauseCanvas/Panel/Line/Name"), "Strikes Behind");
    std::vector<PauseCanvasListItem*> items;
    PauseCanvas::instance().contentRootRectTransform->GetAllInChildren(items);
    ASSERT_EQ(items.size(), 3);
    items[1]->OnClickButton();
    EXPECT_EQ(TestScene::TextOf("PauseCanvas/Panel/Line/Name"), "More Damage");
}

/// The eleventh was cut through by the description below it.
TEST_F(PauseTest, ShowsThePerksOfALongWalkAsAWhole) {
    SkillProcessor& skills = *BattleInstanceManager::instance().playerActor->skillProcessor;
    for (const char* id : {"Parallel", "Repeat", "AtkBest", "AtkSpeedBest", "CritBetter", "MaxHpBest", "JumpOn",
                           "Pierce", "Leech", "ThickCoat", "LastLight", "Diagonal", "SideShot", "BackShot"})
        skills.AddLevelPack(id, false, 0);
    scene.Click("LobbyCanvas/Top/Pause");
    scene.Run(0.5f);
    // The lower edge in world space, so that a cell and the parent of its list can be compared
    // although their local coordinates differ.
    const auto bottom = [](const SceneObject& part) {
        return part.transform.TransformPoint({part.Need<Rect>().area().min, 0}).y;
    };
    std::vector<PauseCanvasListItem*> items;
    const Ref<SceneObject>& list = PauseCanvas::instance().contentRootRectTransform;
    list->GetAllInChildren(items);
    // Fourteen perks were added. With ten or fewer the crowded case would not be reached and the
    // check below would prove little.
    ASSERT_GT(items.size(), 10);
    EXPECT_GE(bottom(items.back()->object()), bottom(*list->parent()));
}

/// The white over everything waits for the clock that the menu holds.
TEST_F(PauseTest, CanBeLeftWhileAPostOpens) {
    ASSERT_TRUE(player.PlayUntil([] { return GatePillar::IsShown() && GatePillar::instance().processing(); }, 60));
    player.StandStill();
    scene.Run(0.8f);
    // Losing the foreground opens the menu with its simple part, whose play button is clicked
    // below.
    Foreground::Set(false);
    scene.Run(2);
    Foreground::Set(true);
    scene.Click("PauseCanvas/Simple/Play");
    // Stage 2 comes only if the opening that was under way goes on once the clock runs again.
    EXPECT_TRUE(scene.RunUntil([] { return StageManager::instance().playStage == 2; }, 5));
}

/// Nobody is there any more when the run begins.
TEST(Pause, HoldsARunThatBeginsUnseen) {
    TestScene scene("veteran");
    RoadPlayer player(scene);
    // Stops while the post is still opening, so the foreground is lost before the fight scene
    // exists.
    ASSERT_TRUE(player.PlayUntil([] { return GatePillar::instance().processing(); }, 30));
    Foreground::Set(false);
    ASSERT_TRUE(scene.RunUntil([] { return !CurrentScene::IsInLobby(); }, 10));
    scene.Frames(10);
    EXPECT_TRUE(PauseCanvas::IsShown());
    Foreground::Set(true);
    scene.Click("PauseCanvas/Simple/Play");
    EXPECT_EQ(Time::scale(), 1);
}

TEST_F(PauseTest, LeadsBackToTheLobby) {
    scene.Click("LobbyCanvas/Top/Pause");
    scene.Run(0.5f);
    scene.Click("PauseCanvas/Panel/Home");
    scene.Run(0.3f);
    scene.Click("YesNoCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(CurrentScene::IsInLobby());
    EXPECT_EQ(Time::scale(), 1);
    // Leaving tells the server exactly once, neither never nor again after the rebuild.
    EXPECT_EQ(scene.CountCalls("CancelGame"), 1);
}
