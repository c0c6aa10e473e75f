/*
 * Ends the program or disturbs a backend call at an awkward moment of a run and checks what the
 * next start makes of it. The tests bring a TestScene to a chosen stage, let the hero fall or win
 * there, then call KillAndStartAgain and read the singletons and the open dialogs. Saved state and
 * the simulated backend carry over that restart, so a test compares values read before it with
 * values read after it. The wait comes before the click throughout, because a dialog needs some
 * time after a start until it stands there.
 */
#include "engine/core/settings.h"
#include "engine/ui/widgets/slider.h"
#include "game/account/character_data.h"
#include "game/account/client_save_data.h"
#include "game/account/currency_data.h"
#include "game/account/event_manager.h"
#include "game/account/open_water.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs_testing.h"
#include "game/basics/scene_news.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/drops/drop_manager.h"
#include "game/lobby/lobby_testing.h"
#include "game/run/gate_pillar.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

// The program ends, or a call fails, at a moment that suits nobody.

namespace {

using Disturbance = Backend::Disturbance;

// Looks the hero up at each call, so that no test holds on to the actor of a scene that a restart
// or a change of stage has replaced. It needs a playerActor that exists, so it is for use within a
// run.
PlayerActor& Hero() {
    return *BattleInstanceManager::instance().playerActor;
}

// Leaves the blow to the foes: with his AI off he neither strikes nor dodges, and at a ratio of
// 0.0001 the next hit ends him. The stage must therefore have somebody who attacks; otherwise the
// 60 seconds run out and the assertion fails.
void Fall(TestScene& scene) {
    Hero().EnableAI(false);
    Hero().actorStatus->SetHpRatio(0.0001f);
    ASSERT_TRUE(scene.RunUntil([] { return Hero().actorStatus->IsDie(); }, 60)) << "who stands still is struck";
}

/// Nothing of the stage can hurt him, and everything there falls with one strike.
void Win(TestScene& scene, const std::function<bool()>& won) {
    // The road player does the walking and fighting; the condition below is also where the fight
    // is rigged, since it runs again at each check until the stage is won.
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil(
        [&] {
            // Filled up at each check and not once, because he goes on being hit between two
            // checks.
            Hero().actorStatus->SetHpRatio(1);
            // Only those above 0.01 are set, so a foe whom a strike has already brought lower is
            // not healed back up to it.
            for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
                if (monster->actorStatus->GetHPRatio() > 0.01f) monster->actorStatus->SetHpRatio(0.01f);
            return won();
        },
        200));
    // Without this he might walk on to the next stage while the caller still looks at this one.
    player.StandStill();
}

// Books the find twice, as the game keeps it twice: DropManager holds what the running battle
// shows, ClientSaveData what a restart finds again. With only the first, the gold would be gone
// after KillAndStartAgain; with only the second, a run that ends normally would not know of it.
void Earn(float gold, const std::string& equipId) {
    DropManager::instance().AddDropGold(gold);
    DropManager::instance().AddDropItem(equipId);
    ClientSaveData::instance().dropGold += gold;
    ClientSaveData::instance().OnAddedDropItemId(equipId);
}

/// The run counts once, is not offered any more, and the player hears of it.
void ExpectReportedOnce(TestScene& scene, int gold, int items) {
    // A message must be open, and not a question: the run is over, so there is nothing left to
    // take up.
    EXPECT_TRUE(Dialogs::Tell());
    EXPECT_FALSE(Dialogs::Ask());
    // The first pass looks at the start that reported the run, the second at the start after it.
    // Were the run booked again, gold would be right in the first pass and too high in the second.
    // With 100 before and 45 earned, both must read 145.
    for (int start = 0; start < 2; ++start) {
        EXPECT_EQ(CurrencyData::instance().gold, gold);
        EXPECT_EQ(TimeSpaceData::instance().inventoryItemCount(), items);
        EXPECT_FALSE(ClientSaveData::instance().IsCachedInProgressGame());
        scene.KillAndStartAgain();
        scene.Run(1);
        EXPECT_FALSE(Dialogs::Ask() || Dialogs::Tell());
    }
}

}  // namespace

// The parameter names the moment at which the program ends; it also becomes the name of the test
// case.
class FallenRun : public testing::TestWithParam<const char*> {};

// "AtOnce" ends the program right after the death, "InTheCall" when EndGame has lost its reply and
// the player is asked, "AfterNo" when EndGame has failed and he has declined to try further. Each
// way must lead to the same booking.
TEST_P(FallenRun, IsReportedHoweverTheProgramEnds) {
    const std::string when = GetParam();
    TestScene scene("loft");
    const int gold = CurrencyData::instance().gold, items = TimeSpaceData::instance().inventoryItemCount();
    EnterRun(scene);
    VisitStage(scene, 3);
    Earn(45, "Equip0001");
    if (when == "InTheCall") scene.backend->Disturb("EndGame", {Disturbance::eKind::LostReply});
    if (when == "AfterNo") scene.backend->Disturb("EndGame", {Disturbance::eKind::Error});
    Fall(scene);
    if (when == "AtOnce") {
        scene.KillAndStartAgain();
    } else {
        // A lost reply and an error both end in a question to the player; the two cases part only
        // in what happens while it is open.
        ASSERT_TRUE(scene.RunUntil([] { return Dialogs::Ask(); }, 10));
        if (when == "InTheCall") {
            scene.KillAndStartAgain();
        } else {
            scene.Click("YesNoCanvas/Panel/No");
            ASSERT_TRUE(scene.RunUntilBuilt());
        }
        Log::TakeErrors();
    }
    scene.Run(1);
    // The expected sums are just what Earn gave, so nothing else may be picked up between EnterRun
    // and the fall.
    ExpectReportedOnce(scene, gold + 45, items + 1);
}

INSTANTIATE_TEST_SUITE_P(Moments, FallenRun, testing::Values("AtOnce", "InTheCall", "AfterNo"),
                         [](const auto& info) { return std::string(info.param); });

/// It is booked with the run, and as often.
TEST(InterruptedRun, WhatItDidForAnErrandCounts) {
    // Once with an EndGame that is answered and once with one whose reply is lost; the errand must
    // have advanced by the same count in both.
    for (const bool isReplyLost : {false, true}) {
        TestScene scene("fog");
        QuestData& errands = QuestData::instance();
        PlayFabApiManager::instance().RequestSelectQuest(1, {});
        scene.Frames(5);
        EnterRun(scene);
        const QuestData::QuestInfo errand = *errands.FindQuestInfoByIndex(1);
        // Raised under the id of each hero the player has, so the test need not know whose deeds
        // the errand counts. That is why the count is only required to be above zero below.
        for (const CharacterDataPtr& hero : PlayerData::instance().listCharacterData)
            errands.OnQuestEvent(QuestData::Type2ClearType(errand.tp), hero->actorId);
        if (isReplyLost) scene.backend->Disturb("EndGame", {Disturbance::eKind::LostReply});
        Fall(scene);
        // Waits for the call to go out, not for its answer, so the program is ended while the run
        // is being reported.
        ASSERT_TRUE(scene.RunUntil([&] { return scene.CountCalls("EndGame") == 1; }, 10));
        // Read before the restart, since this is the count of the run itself; afterwards it must
        // be found in the errand's lasting count.
        const int counted = ClientSaveData::instance().questTemporaryAddCount();
        EXPECT_GT(counted, 0);
        scene.KillAndStartAgain();
        Log::TakeErrors();
        EXPECT_EQ(QuestData::instance().currentQuestProceedingCount, counted);
    }
}

// The program ends as soon as the save says the run is won, without waiting for the page of
// results. The next chapter must be open and selected all the same.
TEST(InterruptedRun, AFallenBossDoesNotStandThereAgain) {
    TestScene scene("loft");
    const int chapter = PlayerData::instance().highestPlayChapter;
    EnterRun(scene);
    VisitStage(scene, StageManager::instance().GetCurrentMaxStage());
    Win(scene, [] { return ClientSaveData::instance().won(); });
    scene.KillAndStartAgain();
    scene.Run(1);
    EXPECT_EQ(PlayerData::instance().highestPlayChapter, chapter + 1);
    EXPECT_EQ(PlayerData::instance().selectedChapter, chapter + 1);
}

/// Whenever he has left the game: it begins with the page that he has not left yet, and then goes on as it would have.
TEST(InterruptedRun, AWonRoadIsReadBeforeAnythingElse) {
    const std::string exit = "BattleResultCanvas/Panel/Gains/Exit";
    // False ends the program the moment the victory is saved, true only when the page already
    // offers its exit. The page must come back in both cases.
    for (const bool hasSeenIt : {false, true}) {
        TestScene scene("loft");
        OpenChapter(scene, 3, false);
        // Who joins at chapter 4, because it is chapter 3 that is opened and won here.
        const std::string newcomer = TableDataManager::instance().FindActorJoiningAt(4)->actorId;
        EnterRun(scene);
        VisitStage(scene, StageManager::instance().GetCurrentMaxStage());
        Earn(45, "Equip0001");
        Win(scene, [&] { return hasSeenIt ? TestScene::IsShown(exit) : ClientSaveData::instance().won(); });
        const int gold = CurrencyData::instance().gold;
        // Twice, since closing the program is not the same as leaving the page: until the exit is
        // clicked, each start must show it again.
        for (int start = 0; start < 2; ++start) {
            scene.KillAndStartAgain();
            // Gold can only be compared when the page had been reached, for in the other case it
            // was read before the run was necessarily paid out.
            if (hasSeenIt) {
                EXPECT_EQ(CurrencyData::instance().gold, gold) << "it is paid once";
            }
            ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(exit); }, 20));
            scene.Run(2);
            EXPECT_NE(TestScene::TextOf("BattleResultCanvas/Panel/Walk/Gold/Value"), "");
            EXPECT_TRUE(TestScene::IsShown("BattleResultCanvas/Panel/Walk/Won"));
        }
        const std::string tryOut = GetString("GameUI_TryHero", CharacterData::GetLowNameByActorId(newcomer));
        EXPECT_EQ(TestScene::TextOf(exit + "/Label"), tryOut);
        scene.Click(exit);
        ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("RecruitCanvas/Panel/Choice/Lead"); }, 40));
        EXPECT_TRUE(PlayerData::instance().ContainsActor(newcomer));
        // A second interruption, now between the page and the choice of who walks next. The
        // newcomer is already owned, but the choice is still open and must be offered again.
        scene.KillAndStartAgain();
        SceneNews::lobbyTouched();
        ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("RecruitCanvas/Panel/Choice/Lead"); }, 10))
            << "nobody has said yet who walks next";
        scene.Run(1.5f);
        SendNext(scene, "Lead");
        EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("NewChapterCanvas"); }, 10));
        EXPECT_EQ(PlayerData::instance().mainCharacterId, newcomer);
    }
}

/// Lamps there are counted on this device alone.
TEST(InterruptedRun, LampsOnOpenWaterStayLit) {
    TestScene scene("sea");
    const std::string walker = PlayerData::instance().mainCharacterId;
    const int last = OpenWater::LastLamp();
    // The order matters, as both passes share one scene: first a fall, after which there are no
    // wins, then the win at the last lamp that makes it one.
    for (const int lit : {OpenWater::LampOfLights(), last}) {
        EnterRun(scene);
        // A lamp counts once it is left behind, so to have `lit` lamps he must fall at the one
        // after. With 10 to be lit he falls at 11. At the last lamp there is no next one, and it
        // has to be won instead.
        VisitStage(scene, std::min(lit + 1, last));
        lit == last ? Win(scene, [] { return ClientSaveData::instance().won(); }) : Fall(scene);
        scene.KillAndStartAgain();
        scene.Run(1);
        EXPECT_EQ(OpenWater::Furthest(), lit);
        EXPECT_EQ(OpenWater::Wins(), int(lit == last));
        EXPECT_TRUE(OpenWater::HasLight(*PlayerData::instance().GetCharacterData(walker)));
        EXPECT_EQ(EventManager::instance().IsKeepsakeToBePresented(), lit == last) << "the end of the story";
        ASSERT_TRUE(Dialogs::Tell());
        // Closes the message, so that the second pass can enter a run from the lobby.
        scene.Click("OkCanvas/Panel/Yes");
    }
}

/// "Go on, or lose what you found?" could be answered with "No".
TEST(InterruptedRun, WhoeverIsAskedWhetherHeGoesOnReadsWhatHeWouldLose) {
    TestScene scene("loft");
    EnterRun(scene);
    VisitStage(scene, 3);
    // An amount above a thousand, so that the message also shows how it separates the digits: 8014
    // must be read as "8,014".
    Earn(8014, "Equip0001");
    scene.KillAndStartAgain();
    ASSERT_TRUE(scene.RunUntil([] { return Dialogs::Ask(); }, 5));
    EXPECT_NE(TestScene::TextOf("YesNoCanvas/Panel/Message").find("8,014 gold and a new tool"), std::string::npos);
    EXPECT_EQ(TestScene::TextOf("YesNoCanvas/Panel/No/Label"), GetString("GameUI_ReenterGiveUp"));
    // The same canvas serves other questions. The label for giving up must not remain on it when
    // it is shown for one of them.
    YesNoCanvas::instance().ShowCanvas(true);
    EXPECT_EQ(TestScene::TextOf("YesNoCanvas/Panel/No/Label"), GetString("SystemUI_No")) << "nothing is given up there";
}

TEST(InterruptedRun, WhatAClearedStageGaveIsSavedAtOnce) {
    TestScene scene("loft");
    EnterRun(scene);
    const ClientSaveData& save = ClientSaveData::instance();
    float saved = 0;
    // Not each stage need give gold, so it goes on to the first one that does, and at most to
    // stage 9.
    for (int stage = 1; saved == 0 && stage < 10; ++stage) {
        VisitStage(scene, stage);
        Win(scene, [&] { return save.monsterAllKill(); });
        // A copy of the value, for `save` is a reference and goes on changing while the gold is
        // gathered.
        saved = save.dropGold();
    }
    ASSERT_GT(saved, 0);
    // The save is ahead here: it has the whole sum when the last foe falls, while DropManager
    // counts what has been collected.
    EXPECT_LT(DropManager::instance().GetStackedFloatDropGold(), saved) << "it still lies there";
    scene.Run(5);
    EXPECT_NEAR(DropManager::instance().GetStackedFloatDropGold(), saved, 0.01);
    // Gathering must bring DropManager up to the save without adding to the save once more;
    // otherwise this would be about twice the sum.
    EXPECT_NEAR(save.dropGold(), saved, 0.01);
}

/// Somebody who did not count falls while the gold of the others is still falling.
TEST(InterruptedRun, WhatAClearedStageGaveComesThoughSomebodyFallsLate) {
    TestScene scene("loft");
    EnterRun(scene);
    VisitStage(scene, 3);
    // Taken while he lives, because after the victory he is no longer on the list.
    const Ref<MonsterActor> late = BattleInstanceManager::instance().GetLiveMonsterList().front();
    const ClientSaveData& save = ClientSaveData::instance();
    Win(scene, [&] { return save.monsterAllKill(); });
    // Lets drops come from him after the stage has been cleared and its gold saved.
    for (int times = 0; times < 15; ++times) BattleManager::instance().DropFrom(*late);
    scene.Run(8);
    EXPECT_GT(save.dropGold(), 0);
    // How much he adds is left open; what matters is that both tallies agree in the end and that
    // nothing is left lying.
    EXPECT_NEAR(DropManager::instance().GetStackedFloatDropGold(), save.dropGold(), 0.01);
    EXPECT_FALSE(DropManager::instance().IsExistAcquirableDropObject());
}

// The failure must cost neither the run nor the offer: the message waits for the player, the lobby
// is built anew, and the same question then leads to stage 4.
TEST(InterruptedRun, IsOfferedAgainWhenItCouldNotBeTakenUp) {
    TestScene scene("loft");
    EnterRun(scene);
    VisitStage(scene, 4);
    scene.KillAndStartAgain();
    scene.Run(1);
    scene.backend->Disturb("EnterGame", {Disturbance::eKind::Error});
    scene.Click("YesNoCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntil([] { return Dialogs::Tell(); }, 5));
    Log::TakeErrors();
    // Long enough for a reload or a fading canvas to sweep the message away, if one were still
    // under way.
    scene.Run(3);
    ASSERT_TRUE(Dialogs::Tell()) << "the message stays";
    scene.Click("OkCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntilBuilt());
    scene.Run(1);
    scene.Click("YesNoCanvas/Panel/Yes");
    EXPECT_TRUE(
        scene.RunUntil([] { return !CurrentScene::IsInLobby() && StageManager::instance().playStage == 4; }, 20));
}

/// His foes stand there again. Neither does he fight them with the little that they had left him, nor is it lost what
/// he had done to a boss.
TEST(InterruptedRun, AFightGoesOnFairly) {
    // `hero` and `boss` are the health ratios when the program ends, `heroAgain` and `bossAgain`
    // those expected after the return. For an ordinary foe the fields named after the boss are
    // used as well.
    constexpr int kBoss = 4, kRoom = 3;
    constexpr float kAtDoor = 0.8f;
    struct Case {
        int stage;
        float hero, boss, heroAgain, bossAgain;
    };
    // Adds the difference to the health he has now. With a maximum of 200 and 160 left, a ratio of
    // 0.1 adds 20 - 160 = -140.
    const auto setHp = [](Actor& actor, float ratio) {
        ActorStatus& status = *actor.actorStatus;
        status.AddHP(ratio * status.GetValue(eActorStatus::MaxHp) - status.GetHP());
    };
    const auto foe = [] { return BattleInstanceManager::instance().GetLiveMonsterList().front(); };
    // Nearly dead at the boss, he returns with the 0.8 he came in with, and the boss is whole
    // again. With half his health left, both go on as they were, 0.5 against 0.2. In a common room
    // the foes begin anew, and so does he.
    for (const Case& one : {Case{kBoss, 0.1f, 0.3f, kAtDoor, 1}, Case{kBoss, 0.5f, 0.2f, 0.5f, 0.2f},
                            Case{kRoom, 0.1f, 0.3f, kAtDoor, 1}}) {
        TestScene scene("new");
        EnterRun(scene);
        VisitStage(scene, 2);
        // Set one stage earlier, so that 0.8 is what he carries through the door of the stage
        // under test.
        setHp(Hero(), kAtDoor);
        VisitStage(scene, one.stage);
        Hero().EnableAI(false);
        scene.Run(0.7f);
        setHp(*foe(), one.boss);
        setHp(Hero(), one.hero);
        scene.Run(0.6f);
        scene.KillAndStartAgain();
        scene.Run(1);
        scene.Click("YesNoCanvas/Panel/Yes");
        ASSERT_TRUE(scene.RunUntil(
            [] {
                return !CurrentScene::IsInLobby() && !BattleInstanceManager::instance().GetLiveMonsterList().empty();
            },
            20));
        Hero().EnableAI(false);
        // Two frames only: the gauge must stand at the right value from the start and not slide
        // down to it.
        scene.Frames(2);
        if (one.stage == kBoss) {
            const auto& gauge = BossMonsterGaugeCanvas::instance();
            // The gauge is split into two halves, so the mean of both sliders is the boss's ratio.
            // At 0.2 one slider stands at 0.4 and the other at 0.
            EXPECT_NEAR((gauge.hpRatio1Slider->value() + gauge.hpRatio2Slider->value()) / 2, one.bossAgain, 0.02f)
                << "it emptied before his eyes, as if he had struck";
        }
        scene.Run(0.7f);
        EXPECT_NEAR(Hero().actorStatus->GetHPRatio(), one.heroAgain, 0.02f) << one.stage << ' ' << one.hero;
        EXPECT_NEAR(foe()->actorStatus->GetHPRatio(), one.bossAgain, 0.02f) << one.stage << ' ' << one.hero;
    }
}

// Escape puts the question about leaving the game over the one about the run. Declining the first
// must leave the second open, and the run must still be on offer after another start.
TEST(InterruptedRun, TheBackKeyLosesNothingOfIt) {
    TestScene scene("loft");
    EnterRun(scene);
    VisitStage(scene, 4);
    scene.KillAndStartAgain();
    scene.Run(1);
    scene.Press(eKey::Escape);
    scene.Run(1);
    scene.Click("FullscreenYesNoCanvas/Panel/Answers/No");
    scene.Run(1);
    EXPECT_TRUE(Dialogs::Ask()) << "the question stays";
    scene.KillAndStartAgain();
    scene.Run(1);
    scene.Click("YesNoCanvas/Panel/Yes");
    EXPECT_TRUE(
        scene.RunUntil([] { return !CurrentScene::IsInLobby() && StageManager::instance().playStage == 4; }, 20));
}

TEST(InterruptedRun, PaidForItCanBeTakenUp) {
    TestScene scene("loft");
    const int energy = CurrencyData::instance().energy;
    // The entry is paid for although the game never hears that it was let in.
    scene.backend->Disturb("EnterGame", {Disturbance::eKind::LostReply});
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([&] { return scene.CountCalls("EnterGame") == 1; }, 30));
    player.StandStill();
    scene.KillAndStartAgain();
    Log::TakeErrors();
    // Read after the restart, so it is the balance that the new session was given, not what the
    // device had reckoned before.
    const int left = CurrencyData::instance().energy;
    EXPECT_LT(left, energy);
    scene.Run(1);
    scene.Click("YesNoCanvas/Panel/Yes");
    EXPECT_TRUE(
        scene.RunUntil([] { return !CurrentScene::IsInLobby() && StageManager::instance().playStage == 1; }, 20));
    // Taking up a run is not a new entry: SendEnterGame uses energy only when `inProgressGame` is
    // false.
    EXPECT_EQ(CurrencyData::instance().energy, left);
}

TEST(InterruptedRun, AtAWellItHasAWayOn) {
    constexpr int kWellWithSwap = 10;
    TestScene scene("veteran");
    EnterRun(scene);
    VisitStage(scene, kWellWithSwap);
    ASSERT_TRUE(StageManager::instance().spawnPowerSourcePrefab);
    // Puts him right on the spot instead of walking him there; the save then notes that the well
    // has been used.
    Hero().transform().SetPosition(StageManager::instance().currentPowerSourceSpawnPosition);
    ASSERT_TRUE(scene.RunUntil([] { return ClientSaveData::instance().powerSource(); }, 5));
    // Makes sure that the program ends in the gap between the use of the well and the rising of
    // the gate. After the return the gate must come, or he could not leave the stage.
    EXPECT_FALSE(GatePillar::IsShown()) << "it takes its time to rise";
    scene.KillAndStartAgain();
    scene.Run(1);
    scene.Click("YesNoCanvas/Panel/Yes");
    EXPECT_TRUE(scene.RunUntil([] { return !CurrentScene::IsInLobby() && GatePillar::IsShown(); }, 20));
}

TEST(InterruptedRun, TheFirstStepsOfAllAreNone) {
    TestScene scene("");
    ASSERT_TRUE(scene.RunUntilBuilt());
    scene.Run(6);
    // Nobody has clicked anything: this first run is entered by itself. Ended so early, it must
    // not be offered for taking up.
    ASSERT_EQ(scene.CountCalls("EnterGame"), 1);
    scene.KillAndStartAgain();
    scene.Run(1);
    EXPECT_TRUE(CurrentScene::IsInLobby());
    EXPECT_FALSE(Dialogs::Ask());
    EXPECT_FALSE(ClientSaveData::instance().IsCachedInProgressGame());
}

/// The scene at the well cannot be built: the player gets there by the lobby.
TEST(InterruptedRun, ABrokenReturnLeadsToTheLobby) {
    TestScene scene("loft");
    EnterRun(scene);
    // Stores a hero that does not exist, followed by the current enterFlag, so that building the
    // scene for the return has to fail.
    Settings::Set("cachedBattleActor", "Nobody___" + Settings::GetText("enterFlag"));
    NextScene::instance().buildReturnScrollUsedScene = true;
    Scene::Load();
    ASSERT_TRUE(scene.RunUntil([] { return Dialogs::Tell(); }, 20));
    Log::TakeErrors();
    scene.Click("OkCanvas/Panel/Yes");
    EXPECT_TRUE(scene.RunUntilBuilt());
    // The message must lead out of the failure; it would not if the broken return were tried again
    // after "Yes".
    EXPECT_TRUE(CurrentScene::IsInLobby());
}
