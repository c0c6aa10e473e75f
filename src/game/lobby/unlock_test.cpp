/*
 * Plays through what opens for a player over time and checks which screens tell him of it, in what
 * order and how often. Tests report progress or server events to EventManager, build the lobby
 * anew with GoToLobby and often follow a presentation through TouchLockAndConfirm; others walk to
 * the Loft or open the chapter pages. Account values are set straight in the shared singletons, so
 * they must be set before the lobby or the frame that is to notice them. Days pass only by moving
 * scene.now.
 */
#include "data/utc_time.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/account/event_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/common_canvas_group.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/equip/loft/time_space_altar.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/equip/loft/time_space_indicators.h"
#include "game/equip/loft/time_space_portal.h"
#include "game/lobby/events/event_board.h"
#include "game/lobby/lobby_testing.h"
#include "game/lobby/new_chapter_canvas.h"
#include "game/nodewar/node_war_portal.h"
#include "game/player_view_testing.h"
#include "game/run/gate_pillar.h"
#include "game/test_scene_testing.h"

namespace {

EventManager& Events() {
    return EventManager::instance();
}

/// As after a run: the lobby is built anew, and presents what is due.
void GoToLobby(TestScene& scene) {
    Scene::Load();
    // A failed ASSERT leaves this helper alone; the test that called it goes on with its next
    // line.
    ASSERT_TRUE(scene.RunUntilBuilt());
}

// Expects the lock to appear within 5 seconds and the note within 15 after the click, and ends
// with a click on the note. The title is compared with the ribbon and also names the presentation
// in a failure.
void TouchLockAndConfirm(TestScene& scene, const std::string& title) {
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("EventInputLockCanvas"); }, 5)) << title;
    scene.Click("EventInputLockCanvas/Background");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("EventInfoCanvas"); }, 15)) << title;
    EXPECT_FALSE(scene.IsShown("EventInputLockCanvas"));
    EXPECT_EQ(scene.TextOf("EventInfoCanvas/Panel/Ribbon/Title"), title);
    scene.Click("EventInfoCanvas/Panel");
}

}  // namespace

TEST(Unlocks, WhatARunHasOpenedIsPresentedOneAfterTheOther) {
    TestScene scene("loft");
    // Two things fall due before one visit. The Loft has to come first, and the chapter follows
    // once the note of the Loft has been clicked.
    Events().OnEventPlayHighestStage(2, 9, 50);
    Events().OnEventClearHighestChapter(3, "");
    GoToLobby(scene);
    TimeSpaceData::instance().grantNewEquip = true;
    Destroy(&CommonCanvasGroup::instance().object());  // nothing else has a badge
    ASSERT_TRUE(TimeSpaceData::instance().HasBetterEquip());
    TouchLockAndConfirm(scene, "The Loft");
    // HasBetterEquip was asserted to be true before the note, so a false here is a change that
    // came with it.
    EXPECT_TRUE(scene.RunUntil([] { return !TimeSpaceData::instance().HasBetterEquip(); }, 1)) << "as the note says";
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("NewChapterCanvas"); }, 5));
    EXPECT_EQ(scene.TextOf("NewChapterCanvas/Banner/Title/Number"), "Chapter III");
    EXPECT_TRUE(Events().IsWaiting(EventManager::research)) << "for another evening";
    scene.Run(1.5f);
    const SceneObject* sign = TestScene::Find("PostSign");
    ASSERT_TRUE(sign);
    // The canvas is switched off while the object stays, so the same pointer can be asked again
    // after the banner has gone.
    EXPECT_FALSE(sign->Get<Canvas>()->enabled()) << "it stands where the name is written";
    EXPECT_TRUE(scene.RunUntil([] { return !TestScene::IsShown("NewChapterCanvas"); }, 9)) << "goes by itself";
    // The banner is gone at this point; one more frame lets the sign react to that.
    scene.Frames(1);
    EXPECT_TRUE(sign->Get<Canvas>()->enabled());
}

/// He may set out before any sign at the post tells him.
TEST(Unlocks, ANewChapterSaysBesideItsStoryWhatItTakes) {
    TestScene scene("veteran");
    GoToLobby(scene);
    PlayerData& player = PlayerData::instance();
    CharacterData& leader = *player.GetCharacterData(player.mainCharacterId);
    const int chapter = player.highestPlayChapter, level = player.LevelToWin(chapter);
    // Five levels short, so the advice is due. Further down the leader has exactly the level
    // wanted, which must be enough to silence it.
    leader.powerLevel = level - 5;
    CurrencyData::instance().gold = 0;  // else a button sells what it takes
    UIInstanceManager::instance().ShowCanvasAsync(
        "NewChapterCanvas", [chapter] { NewChapterCanvas::instance().RefreshChapterInfo(chapter); }, false);
    const std::string advice = "NewChapterCanvas/Banner/Advice/Words";
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown("NewChapterCanvas/Banner/Story"); }, 5));
    const auto tells = [&] {
        // Compares the beginning alone, so whatever follows the phrase does not matter. The text
        // is not read while the advice is hidden.
        return TestScene::IsShown(advice) && scene.TextOf(advice).starts_with(GetString("GameUI_EnterInfoDesc"));
    };
    EXPECT_TRUE(tells()) << scene.TextOf(advice);
    Text& words = *TestScene::Find(advice)->Get<Text>();
    EXPECT_FALSE(IsCut(words)) << words.text;
    leader.powerLevel = level;
    // A single frame has to do, without opening the banner again: the advice follows the leader's
    // level while it is shown.
    scene.Frames(1);
    EXPECT_FALSE(tells()) << "he has grown meanwhile";
}

TEST(Unlocks, TheNameOfAChapterIsNoHeadingOfAPage) {
    TestScene scene("loft");
    UIInstanceManager::instance().ShowCanvasAsync("NewChapterCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("NewChapterCanvas"); }, 2));
    UIInstanceManager::instance().ShowCanvasAsync("MailCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("MailCanvas"); }, 2));
    // Both canvases were asked for, and the later page must make the chapter's name give way by
    // the next frame.
    scene.Frames(1);
    EXPECT_FALSE(TestScene::IsShown("NewChapterCanvas"));
}

TEST(Unlocks, WhatAScreenHasStillToAnnounceOutlivesTheProgram) {
    TestScene scene("loft");
    Events().OnRecvServerEvent(R"({"research": 1})");
    CurrencyData::instance().gold = 100000;
    PlayerData::instance().listCharacterData.front()->powerLevel = 30;
    GoToLobby(scene);
    ASSERT_TRUE(Events().reservedOpenResearchEvent);
    // Another event is completed here, which must leave the reservation for research as it is,
    // both now and after the restart.
    Events().CompleteServerEvent(EventManager::chaos);
    scene.Frames(5);
    scene.KillAndStartAgain();
    EXPECT_TRUE(Events().reservedOpenResearchEvent);
}

// He left the game on the page that tells of his victory.
TEST(Unlocks, WhoJoinedAndWhatOpenedWithTheLastWalkIsPresentedAtTheNextStartOnce) {
    TestScene scene("loft");
    const std::string newcomer = "Actor0211", introduction = "RecruitCanvas/Panel/Choice/Stay";
    // The newcomer is added to the account at the back end and not to PlayerData, so the game
    // learns of him when it starts again.
    scene.backend->ChangeAccount(Json::Object({{"characters", Json::Object({{newcomer, Json::Object()}})}}));
    Events().OnEventPlayHighestStage(2, 9, 50);
    Events().OnEventClearHighestChapter(4, "");
    scene.KillAndStartAgain();
    SceneNews::lobbyTouched();
    // The order is part of the test: first the one who joined, then the Loft, then the chapter.
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(introduction); }, 8));
    EXPECT_EQ(scene.TextOf("RecruitCanvas/Panel/Ribbon/Title"), CharacterData::GetNameByActorId(newcomer));
    scene.Run(1.5f);
    SendNext(scene, "Stay");
    TouchLockAndConfirm(scene, "The Loft");
    EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("NewChapterCanvas"); }, 5));

    // After a second start the wait must run through its five seconds without any of the three
    // screens, which shows that what has been presented is remembered beyond the program's end.
    scene.KillAndStartAgain();
    SceneNews::lobbyTouched();
    EXPECT_FALSE(scene.RunUntil(
        [&] {
            return TestScene::IsShown(introduction) || TestScene::IsShown("EventInputLockCanvas") ||
                   TestScene::IsShown("NewChapterCanvas");
        },
        5));
}

TEST(Unlocks, TheFogIsPresentedOnceForTheWholeAccount) {
    TestScene scene("fog");
    // Little gold is a condition here: whoever can pay for the level is not told of the fog.
    CurrencyData::instance().gold = 10;
    // The checks tell the numbers apart: chaos at 1 waits to be presented, node at 2 is complete
    // and balance at 3 is not.
    Events().OnRecvServerEvent(R"({"chaos": 1, "node": 2, "Research": 1, "balance": 3})");
    EXPECT_TRUE(Events().IsStandbyServerEvent(EventManager::chaos));
    EXPECT_FALSE(Events().IsCompleteServerEvent(EventManager::balance));
    GoToLobby(scene);
    TouchLockAndConfirm(scene, "The Fog");
    EXPECT_TRUE(GatePillar::IsShown());
    scene.Frames(5);

    // The completion of the fog has to outlast this reset and the second building of the lobby.
    PlayerData::instance().ResetData();  // everything is read anew
    GoToLobby(scene);
    EXPECT_TRUE(Events().IsCompleteServerEvent(EventManager::chaos));
    EXPECT_TRUE(Events().IsCompleteServerEvent(EventManager::node));
    EXPECT_FALSE(Events().IsStandbyServerEvent());
    // The text is no valid JSON. It must not stop the game, and chaos, complete a moment ago, no
    // longer counts as such.
    Events().OnRecvServerEvent("{broken");
    EXPECT_FALSE(Events().IsCompleteServerEvent(EventManager::chaos)) << "what cannot be read counts as nothing";
}

TEST(Unlocks, WhoCanBuyTheLevelThatLiftsTheFogIsNotToldOfIt) {
    TestScene scene("fog");
    Events().OnRecvServerEvent(R"({"chaos": 1})");
    // With the gold the scene begins with, the event does not stand by. Lowering it to 10 turns
    // the answer without a new server event, so the gold is weighed when the question is asked.
    EXPECT_FALSE(Events().IsStandbyServerEvent());
    CurrencyData::instance().gold = 10;
    EXPECT_TRUE(Events().IsStandbyServerEvent(EventManager::chaos));
}

TEST(Unlocks, TheFogWaitsForNobodysTurnAfterTheFirstEvening) {
    TestScene scene("fog");
    CurrencyData::instance().gold = 10;
    Events().OnEventClearHighestChapter(1, "");
    Events().OnRecvServerEvent(R"({"chaos": 1})");
    // The gold is low enough, yet chaos has to wait on the evening on which the chapter was
    // cleared.
    EXPECT_FALSE(Events().IsStandbyServerEvent());
    scene.now += kDay;
    Events().OnRecvServerEvent(R"({"powers": 1})");
    GoToLobby(scene);
    ASSERT_TRUE(Events().reservedOpenEquipOptionEvent) << "something else is new today";
    // Powers has already taken the turn of this day. Chaos arrives together with one more event
    // and must stand by nevertheless.
    Events().OnRecvServerEvent(R"({"reconstruct": 1, "chaos": 1})");
    PlayerData::instance().chaosMode = true;  // he has fallen
    EXPECT_TRUE(Events().IsStandbyServerEvent(EventManager::chaos));
}

TEST(Unlocks, GiftsWaitUntilTheNewIsKnown) {
    TestScene scene("fog");
    CurrencyData::instance().gold = 10;
    Events().OnRecvServerEvent(R"({"chaos": 1})");
    // Refreshes the alarm before reading it, so the answer belongs to this moment and not to an
    // earlier refresh.
    const auto isCalled = [] {
        EventBoard::instance().RefreshAlarmObject(CumulativeEventData::OpenChaos, true);
        return EventBoard::instance().isCalling();
    };
    GoToLobby(scene);
    TouchLockAndConfirm(scene, "The Fog");
    // The visit that presents the fog stays quiet about its gifts, even after the note was
    // clicked. Only the next building of the lobby lets the board call.
    EXPECT_FALSE(isCalled());
    GoToLobby(scene);
    EXPECT_TRUE(isCalled()) << "he has come home from a walk";
}

TEST(Unlocks, ThePoolToTheFlatsRisesWhenItIsPresented) {
    TestScene scene("veteran");
    Events().OnRecvServerEvent(R"({"chaos": 2, "node": 1, "Research": 2, "balance": 2})");
    GoToLobby(scene);
    // Looked at on both sides of the presentation: the event is already known to the game here,
    // but the portal must wait for the note.
    EXPECT_FALSE(NodeWarPortal::IsShown());
    TouchLockAndConfirm(scene, "The Far Flats");
    EXPECT_TRUE(NodeWarPortal::IsShown());
}

TEST(Unlocks, NothingIsNewOnTheFirstEveningAndOneThingOnEachOther) {
    using C = ContentsManager;
    TestScene scene("loft");
    PlayerData& player = PlayerData::instance();
    // Counts how many of six contents are known; each answer adds 0 or 1. The result is compared
    // with the number of evenings below.
    const auto known = [] {
        int count = 0;
        for (const auto content :
             {C::Research, C::NodeWar, C::EquipOption, C::Balance, C::SecondDailyBox, C::Reconstruct})
            count += C::IsKnown(content);
        return count;
    };
    // The clock stands still in this loop, so clearing chapters up to the ninth happens on one
    // evening and must make none of the six known.
    for (int chapter : {1, 3, 4, 5, 6, 7, 8, 9}) {
        player.highestPlayChapter = chapter;
        Events().OnEventClearHighestChapter(chapter, "");
        GoToLobby(scene);
        ASSERT_EQ(known(), 0) << chapter;
        EXPECT_FALSE(NodeWarPortal::IsShown()) << chapter;
    }
    // Gives the second daily box its seals and filling, and research its character level, so that
    // what still holds them back is their turn.
    player.sealCount = 6;
    player.secondDailyBoxFillCount = 2;
    player.listCharacterData.front()->powerLevel =
        TableDataManager::instance().FindResearchTableData(1)->requiredCharacterLevel;
    // One more becomes known with each day: 1 on the second evening, 2 on the third and 5 on the
    // sixth. That is all six but Balance, which is checked at the end.
    for (int evening = 2; evening <= 6; ++evening) {
        scene.now += kDay;
        // Three visits on the same evening must give the same count, so coming home again does not
        // use up another turn.
        for (int walk = 0; walk < 3; ++walk) {
            player.sharedDailyBoxOpened = false;
            CurrencyData::instance().gold = 100000;
            GoToLobby(scene);
            EXPECT_EQ(known(), evening - 1) << walk;
        }
    }
    EXPECT_FALSE(C::IsKnown(C::Balance)) << "nobody lacks practice";
}

// The back end calls them due until their own page has been opened.
TEST(Unlocks, WhatHadItsEveningStaysAndLetsTheOthersHaveTheirs) {
    using C = ContentsManager;
    TestScene scene("veteran");
    CurrencyData::instance().gold = 100000;
    PlayerData::instance().researchLevel = 0;
    for (int evening = 1; evening <= 4; ++evening) {
        scene.now += kDay;
        // Forgets the account and receives all three as due again, as a fresh start would. Those
        // that had their evening must still be known, and must not take the turn of the next one.
        Events().ForgetAccount();  // the program has ended meanwhile
        Events().OnRecvServerEvent(R"({"research": 1, "powers": 1, "reconstruct": 1})");
        GoToLobby(scene);
        // The sum is 1, 2 and 3 on the first three evenings and stays at 3 on the fourth, when
        // nothing is left to open.
        EXPECT_EQ(C::IsKnown(C::Research) + C::IsKnown(C::EquipOption) + C::IsKnown(C::Reconstruct),
                  std::min(evening, 3));
    }
}

TEST(Unlocks, WhoJoinsLateCanRiseTwiceAtOnce) {
    TestScene scene("veteran");
    constexpr int kLate = 60;  // practice counts there
    PlayerData::instance().listCharacterData.front()->powerLevel = kLate;
    Events().OnEventClearHighestChapter(10, "");
    const CharacterDataPtr corm = PlayerData::instance().GetCharacterData("Actor2116");
    ASSERT_TRUE(corm);
    corm->powerLevel = kLate;
    corm->OnJoined();
    // The alarm has to be there before each of two level-ups and gone after the second, so neither
    // one nor three would pass.
    for (int i = 0; i < 2; ++i) {
        EXPECT_TRUE(corm->IsPlusAlarmState()) << i;
        corm->OnPowerLevelUp();
    }
    EXPECT_FALSE(corm->IsPlusAlarmState());
}

TEST(Unlocks, TheLetterOfAChapterIsThereWhenHeComesHome) {
    TestScene scene("loft");
    // Only the difference counts, since the start of the scene may have fetched mail already. The
    // sum of one more also fails if the letter is fetched repeatedly.
    const int before = scene.CountCalls("RefreshMail");
    Events().OnEventClearHighestChapter(3, "");
    scene.now += kSecond;
    scene.Run(1);
    EXPECT_EQ(scene.CountCalls("RefreshMail"), before + 1);
}

TEST(Unlocks, WhatHasOpenedIsToldWithoutAStop) {
    TestScene scene("loft");
    Events().OnEventPlayHighestStage(2, 9, 50);
    GoToLobby(scene);
    // TouchLockAndConfirm would click the lock away; here nothing is touched, and the note has to
    // follow by itself.
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("EventInfoCanvas"); }, 15)) << "nobody has touched it";
    // Two further seconds show that the note does not close on its own, so its end below is owed
    // to the tap.
    scene.Run(2);
    EXPECT_TRUE(TestScene::IsShown("EventInfoCanvas"));
    Hand::Tap({360, 300});
    scene.Frames(2);
    EXPECT_FALSE(TestScene::IsShown("EventInfoCanvas")) << "he has gone on";
}

TEST(Unlocks, TheBigChestIsToldOfWhenItStandsThere) {
    TestScene scene("veteran");
    PlayerData& player = PlayerData::instance();
    player.sharedDailyBoxOpened = false;
    player.sealCount = 6;
    player.secondDailyBoxFillCount = 0;
    Events().OnRecvServerEvent(R"({"bigChest": 1})");
    // The seals are there but the filling is 0, so the chest is not due. A filling of 2 is the one
    // thing changed before it is presented.
    EXPECT_FALSE(Events().IsStandbyServerEvent());
    player.secondDailyBoxFillCount = 2;
    GoToLobby(scene);
    TouchLockAndConfirm(scene, "The Big Chest");
    EXPECT_TRUE(Events().IsCompleteServerEvent(EventManager::bigChest));
}

TEST(Unlocks, ThePlayerWalksToTheLoftAndBack) {
    TestScene scene("loft");
    const auto walk = [&](const Vec3& place) {
        BattleInstanceManager::instance().playerActor->transform().SetPosition(place);
    };
    walk(TimeSpacePortal::instance().transform().position());
    ASSERT_TRUE(scene.RunUntil([] { return TimeSpaceGround::IsShown(); }, 5));
    const auto place = [] { return BattleInstanceManager::instance().playerActor->transform().position(); };
    // The two places are told apart by z: below -60 is the Loft, above -10 the lobby again.
    EXPECT_LT(place().z, -60);
    // The portal is still at work when the ground appears; the walk has to be over before the test
    // goes on.
    ASSERT_TRUE(scene.RunUntil([] { return !TimeSpacePortal::instance().processing; }, 5));

    TimeSpaceData& inventory = TimeSpaceData::instance();
    // A hook without children counts as unmarked, and so does one whose first mark is inactive.
    const auto isHookMarked = [] {
        const auto& hook = TimeSpaceGround::instance().timeSpaceAltarList[TimeSpaceData::Sword];
        const auto& marks = hook->alarmRootTransform->children();
        return !marks.empty() && marks.front()->activeSelf();
    };
    // Sets two flags at once, the one of the whole inventory and the one of the first sword. The
    // marks are refreshed by hand afterwards, because the fields were written directly.
    inventory.grantNewEquip = inventory.GetEquipListByType(TimeSpaceData::Sword).front()->newEquip = true;
    TimeSpaceGround::instance().RefreshAlarmObjectList();
    EXPECT_TRUE(isHookMarked());
    // No refresh is called after this, so taking back the new flags has to remove the mark by
    // itself.
    inventory.ResetNewEquip();
    EXPECT_FALSE(isHookMarked()) << "its new tool was seen";
    scene.Frames(30);
    scene.Click("LobbyCanvas/Top/Leave");
    EXPECT_FALSE(TimeSpaceGround::IsShown());
    EXPECT_GT(place().z, -10);
    // Standing on the portal would set it to work again within these frames.
    scene.Frames(60);
    EXPECT_FALSE(TimeSpacePortal::instance().processing) << "he stands beside the stair, not on it";
}

TEST(Loft, BestToolsAreGoldenAsLongAsThereAreBetterOnes) {
    TestScene scene("loft");
    BattleInstanceManager::instance().playerActor->transform().SetPosition(
        TimeSpacePortal::instance().transform().position());
    const std::string button = "TimeSpaceObjectIndicator/Box/Buttons/Use";
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(button); }, 5));
    // Flat is the opposite of golden, as in the callout of the chest.
    const auto isGolden = [&] { return !TestScene::Find(button)->Need<ButtonFace>().flat; };
    scene.Frames(2);
    EXPECT_TRUE(isGolden());
    // Nothing else changes between the two checks, so the open callout itself must notice that no
    // better tool is left.
    TimeSpaceData::instance().AutoEquip();
    EXPECT_TRUE(scene.RunUntil([&] { return !isGolden(); }, 5)) << "they are all in use";
}

TEST(Loft, OffersTheToolsOfOneHookAtATime) {
    TestScene scene("veteran");
    const auto walk = [&](const Vec3& place) {
        BattleInstanceManager::instance().playerActor->transform().SetPosition(place);
        scene.Frames(30);
    };
    walk(TimeSpacePortal::instance().transform().position());
    ASSERT_TRUE(
        scene.RunUntil([] { return TimeSpaceGround::IsShown() && !TimeSpacePortal::instance().processing; }, 5));
    const auto hook = [](int slot) {
        return TimeSpaceGround::instance().timeSpaceAltarList[std::size_t(slot)]->transform().position();
    };
    // Collects the hook of each open callout. Comparing with a list of one entry fails when none
    // is open as well as when two are.
    const auto offered = [] {
        std::vector<int> slots;
        for (const Canvas* canvas : Canvas::all())
            if (const auto* callout = canvas->Get<TimeSpaceAltarIndicatorCanvas>())
                slots.push_back(callout->positionIndex);
        return slots;
    };
    // At 0.3 of the way he is nearer to hook 3, at 0.7 nearer to hook 4. He then returns to 0.3,
    // so the change is tested in both directions.
    const Vec3 way = hook(4) - hook(3);
    walk(hook(3) + way * 0.3f);
    EXPECT_EQ(offered(), std::vector<int>{3});
    walk(hook(3) + way * 0.7f);
    EXPECT_EQ(offered(), std::vector<int>{4});
    walk(hook(3) + way * 0.3f);
    EXPECT_EQ(offered(), std::vector<int>{3});
}

TEST(Loft, OpensTheStandWhoseToolIsTouched) {
    // The tap aims 1.5 above the foot of the stand, and that point is turned into a place on the
    // screen by the main camera.
    constexpr Vec3 kTool = kUp * 1.5f;
    TestScene scene("veteran");
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    hero.transform().SetPosition(TimeSpacePortal::instance().transform().position());
    ASSERT_TRUE(
        scene.RunUntil([] { return TimeSpaceGround::IsShown() && !TimeSpacePortal::instance().processing; }, 5));
    scene.Run(1);
    // He is put back here before each tap, so every stand is tried from the same spot and none
    // profits from the walk to the one before.
    const Vec3 entrance = hero.transform().position();
    for (const Ref<TimeSpaceAltar>& stand : TimeSpaceGround::instance().timeSpaceAltarList) {
        hero.transform().SetPosition(entrance);
        scene.Run(1);
        Hand::Tap(Vec2(Camera::main()->WorldToScreenPoint(stand->transform().position() + kTool)));
        EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("EquipListCanvas"); }, 8)) << stand->object().name;
        if (TestScene::IsShown("EquipListCanvas")) scene.Press(eKey::Escape);  // else it leads out of the Loft
        scene.Run(0.5f);
    }
}

// It was an empty panel beside an empty frame.
TEST(ChapterCanvas, TellsANewcomerOfHisFirstRoad) {
    TestScene scene("new");
    ASSERT_TRUE(scene.RunUntilBuilt());
    SceneNews::lobbyTouched();
    // The title must have gone before the page is opened, and the touch reported above is what
    // sends it away.
    ASSERT_TRUE(scene.RunUntil([] { return !CurrentScene::instance().title; }));
    UIInstanceManager::instance().ShowCanvasAsync("ChapterCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("ChapterCanvas"); }, 3));
    scene.Run(0.5f);
    EXPECT_TRUE(TestScene::IsShown("ChapterCanvas/Content/Info/Goal"));
    scene.Click("ChapterCanvas/Content/Go");
    EXPECT_TRUE(scene.RunUntil([] { return !TestScene::IsShown("ChapterCanvas"); }, 3)) << "he is on it already";
}
