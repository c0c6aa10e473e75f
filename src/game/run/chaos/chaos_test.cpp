/*
 * Plays through the fog on saved accounts: its reward, the ways in which it lifts, and the help
 * that lost tries bring. Some tests walk and click as a player would, others set the account's
 * fields and load the scene again or apply a RunOutcome. Most turn on whether the hero's power
 * level reaches what the chapter asks, so they set that level before the moment at which the game
 * looks at it.
 */
#include <utility>

#include "data/utc_time.h"
#include "engine/content/load.h"
#include "engine/ui/widgets/image.h"
#include "game/account/account_testing.h"
#include "game/account/character_data.h"
#include "game/account/lost_tries.h"
#include "game/account/newest_road.h"
#include "game/basics/current_scene.h"
#include "game/basics/scene_news.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/run/chaos/chaos_purifier.h"
#include "game/run/gate_pillar.h"
#include "game/run/road_player_testing.h"
#include "game/run/run_outcome.h"

namespace {

/// Up to the post, and a tap on it: nobody is asked whether he wants what he has earned.
void TakeReward(TestScene& scene) {
    // Noted before the box opens, to show below that the reward has been paid.
    const int gold = CurrencyData::instance().gold;
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([&] { return scene.IsShown("RandomBoxScreenCanvas"); }, 30));
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("EquipBoxResultCanvas/Panel/Buttons/Done"); }, 20));
    EXPECT_TRUE(PlayerData::instance().chaosMode) << "he reads what he got, and would not see it lift";
    scene.Click("EquipBoxResultCanvas/Panel/Buttons/Done");
    EXPECT_GT(CurrencyData::instance().gold, gold);
    // The click on Done pays, but has not yet lifted the fog in the same moment. The callers wait
    // for what comes after.
    EXPECT_EQ(PlayerData::instance().purifyCount, 0);
}

}  // namespace

TEST(Chaos, ThinFogPaysAndCanThenBeBurntOff) {
    TestScene scene("thinfog");
    // A reference into the account, so that setting it changes the hero at once and his own level
    // can be put back further down.
    int& level = PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId)->powerLevel;
    const int ownLevel = std::exchange(level, 1);  // else it would lift by itself
    TakeReward(scene);
    EXPECT_TRUE(PlayerData::instance().chaosMode) << "the fog has stayed";
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("PostSign/Box/Plate/Words"); }, 5));
    EXPECT_EQ(TestScene::TextOf("PostSign/Box/Plate/Words").find(GetString("GameUI_FogRevert")), std::string::npos)
        << "he has it";

    ASSERT_TRUE(scene.RunUntil([] { return ChaosPurifier::IsShown(); }, 5));
    const int paid = CurrencyData::instance().gold;
    // One step from the lever, near enough to set off its trigger. The callout comes from there,
    // and not from a click on the sign.
    BattleInstanceManager::instance().playerActor->transform().SetPosition(
        ChaosPurifier::instance().transform().position() - kForward);
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("ChaosPurifierIndicator/Box/Buttons/Use"); }, 3));
    scene.Click("ChaosPurifierIndicator/Box/Buttons/Use");
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("ChaosPurifierConfirmCanvas"); }, 3));
    scene.Frames(5);
    scene.Click("ChaosPurifierConfirmCanvas/Panel/Pay");
    ASSERT_TRUE(scene.RunUntil([] { return !PlayerData::instance().chaosMode; }, 3));
    scene.Frames(2);
    EXPECT_EQ(CurrencyData::instance().gold, paid) << "once a day it costs nothing";
    EXPECT_TRUE(GatePillar::IsShown()) << "another post, for clear weather";
    EXPECT_FALSE(ChaosPurifier::IsShown());
    EXPECT_FALSE(scene.IsShown("ChaosPurifierConfirmCanvas"));

    // His own level returns before the state is noted. Then the account is emptied and loaded
    // anew, and must come out the same: the reward and the lifted fog have been saved, not just
    // shown.
    level = ownLevel;
    const std::string state = AccountTest::State();
    PlayerData::instance().ResetData();
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_EQ(AccountTest::State(), state);
}

TEST(Chaos, WhoIsStrongEnoughLeavesTheFogWithItsReward) {
    TestScene scene("thinfog");
    PlayerData& player = PlayerData::instance();
    // Just the level that the chapter asks, so this also tests that the bound itself is enough.
    player.GetCharacterData(player.mainCharacterId)->powerLevel =
        TableDataManager::instance().FindChapterTableData(player.selectedChapter)->winningPowerLevel;
    TakeReward(scene);
    ASSERT_TRUE(scene.RunUntil([] { return !PlayerData::instance().chaosMode; }, 3));
    scene.Frames(2);
    EXPECT_TRUE(player.currentChallengeMode());
    EXPECT_FALSE(scene.IsShown("FullChaosSelectCanvas"));
    EXPECT_TRUE(GatePillar::IsShown());
}

/// However often he has done so today, and without a question. Until then the road has one sign.
TEST(Chaos, TheFogLiftsOnceHeIsStrongEnough) {
    TestScene scene("fog");
    PlayerData& player = PlayerData::instance();
    // With the free one used, Price() is what the chapter itself asks, and the lever lifts the fog
    // by itself only if that is nothing. The reset lies a day ahead, so that the day does not turn
    // during the test.
    player.todayFreePurifyApplied = true;
    player.todayFreePurifyResetTime = scene.now + kDay;
    CurrencyData::instance().gold = 0;  // his next level would come first
    ASSERT_TRUE(scene.RunUntil([] { return ChaosPurifier::IsShown(); }, 5));
    SceneNews::lobbyTouched();
    const char* post = "PostSign/Box/Plate";
    const auto isGolden = [] {
        return TestScene::Find("LobbyCanvas/Menu/Walk")->Need<Image>().surface == LoadNow<Surface>("WalkSign");
    };
    ASSERT_TRUE(scene.RunUntil([=] { return TestScene::IsShown(post); }, 10));
    EXPECT_TRUE(isGolden());
    EXPECT_TRUE(TestScene::IsShown("ChaosPurifierLever/Badge/Sign")) << "he may try again at once";

    // Noted after it was set to 0 above, to show that the fog lifts without a payment.
    const int gold = CurrencyData::instance().gold;
    // The lever has been enabled while he was too weak, so it is waiting for this change.
    player.GetCharacterData(player.mainCharacterId)->powerLevel =
        TableDataManager::instance().FindChapterTableData(player.selectedChapter)->winningPowerLevel;
    ASSERT_TRUE(scene.RunUntil([&] { return player.currentChallengeMode() && TestScene::IsShown(post); }, 10));
    EXPECT_EQ(CurrencyData::instance().gold, gold);
    EXPECT_TRUE(isGolden()) << "the road itself";
    EXPECT_FALSE(ChaosPurifier::IsShown());
}

TEST(Chaos, WhoCanWinComesHomeToClearWeather) {
    TestScene scene("fog");
    PlayerData& player = PlayerData::instance();
    // One level short, so that strength alone never lifts the fog in this test. What changes
    // between the homecomings is how far he came and how often he fell.
    player.GetCharacterData(player.mainCharacterId)->powerLevel = player.LevelToWin(player.selectedChapter) - 1;
    // The fog is put back each time, and the whole scene built anew, since it is on coming home
    // that the fog is lifted or left.
    const auto comeHome = [&] {
        player.chaosMode = true;  // he has fallen
        Scene::Load();
        ASSERT_TRUE(scene.RunUntilBuilt());
    };
    comeHome();
    EXPECT_TRUE(player.chaosMode) << "he had better grow";
    // All but the last lamp: on a road of 12 this is 11. It makes up for the missing level.
    player.highestClearStage = StageManager::GetMaxStage(player.selectedChapter, false) - 1;
    comeHome();
    EXPECT_FALSE(player.chaosMode) << "one lamp was missing";
    LostTries::Add();
    comeHome();
    EXPECT_FALSE(player.chaosMode) << "he may try once more";
    // The second lost try is the one that turns it: after the first the fog still lifted.
    LostTries::Add();
    comeHome();
    EXPECT_TRUE(player.chaosMode) << "as strong as he is, he falls again";
    // Takes away the reason from above, so that only the walk below can lift the fog. chaosMode is
    // still true from the last homecoming, so the outcome counts as one in the fog.
    player.highestClearStage = 0;
    RunOutcome{false, 2, 0, 0}.Apply();
    comeHome();
    EXPECT_FALSE(player.chaosMode) << "here one walk through the fog is enough, won or lost";
}

/// Its foes come as in the fog, but it can be entered at any time.
TEST(Chaos, OpenWaterIsNeverClosed) {
    TestScene scene("fog");
    PlayerData& player = PlayerData::instance();
    const int water = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    // The two sides of the limit: the chapter just before it can be closed to him, the one at the
    // limit cannot.
    for (const int chapter : {water - 1, water}) {
        player.selectedChapter = player.highestPlayChapter = chapter;
        EXPECT_EQ(LevelForChallenge() > 0, chapter < water) << chapter;
    }
}

TEST(Chaos, EachFallInARowHelpsMoreUntilAVictory) {
    TestScene scene("fog");
    PlayerData& player = PlayerData::instance();
    player.selectedChapter = player.highestPlayChapter = 15;
    const auto walk = [&](bool inFog, bool won) {
        player.chaosMode = inFog;
        RunOutcome{won, 2, 0, 0}.Apply();
    };
    // The weather is set before the question, because the answer depends on it: the same falls
    // give different help in fog and in clear weather.
    const auto help = [&](bool inFog) {
        player.chaosMode = inFog;
        return LostTries::Help();
    };
    // The steps build on one another. One fall helps only in clear weather, a second more than
    // doubles that and helps in the fog too, and a third adds more. The victory in the fog then
    // ends the help there, and in clear weather leaves less than after two falls.
    walk(false, false);
    EXPECT_EQ(help(true), 0) << "fog suits him";
    const float first = help(false);
    walk(true, false);
    const float second = help(false);
    EXPECT_GT(second, 2 * first);
    EXPECT_GT(help(true), 0);
    walk(false, false);
    EXPECT_GT(help(false), second);
    walk(true, true);
    EXPECT_EQ(help(true), 0);
    EXPECT_LT(help(false), second);
}

TEST(Chaos, TheNextWalkHasAnotherLight) {
    TestScene scene("fog");
    const Ref<SceneObject> fog = Instantiate(LoadNow("EnvironmentFog"));
    // Switching the fog off and on makes it choose its light again. The names of all active lights
    // are joined, so two at once would give another string than one.
    const auto light = [&] {
        fog->SetActive(false);
        fog->SetActive(true);
        std::string shown;
        for (const char* name : {"Dusk", "Sea", "Night", "Dawn"})
            if (fog->Find(name)->activeSelf()) shown += name;
        return shown;
    };
    const std::string first = light();
    EXPECT_EQ(light(), first) << "each stage of a walk has the same";
    // Stands for the next walk: nothing else changes between the two looks, so the light must
    // follow from this count.
    ++PlayerData::instance().purifyCount;
    EXPECT_NE(light(), first);
}
