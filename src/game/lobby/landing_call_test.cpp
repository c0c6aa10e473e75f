/*
 * Plays the Landing with prepared states and checks that it calls to one thing at a time and in
 * the right order. The tests change account data directly, let some frames or seconds pass so that
 * the signs follow, and then look at buttons, marks and texts. A button whose face is not flat is
 * the golden one. VisitCalls::OnLeaving stands for a walk: tests that are not about the first
 * visit of an evening call it before they look.
 */
#include "game/lobby/landing_call.h"

#include <set>

#include "data/record_names.h"
#include "data/utc_time.h"
#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/renderer.h"
#include "engine/render/scene/screen.h"
#include "engine/render/shader_property.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/currency_data.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/account/server_time.h"
#include "game/account/time_space_data.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/equip/loft/time_space_portal.h"
#include "game/lobby/choice_card.h"
#include "game/lobby/events/event_board.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/lobby_testing.h"
#include "game/lobby/treasure_chest.h"
#include "game/lobby/treasure_chest_indicator_canvas.h"
#include "game/lobby/visit_calls.h"
#include "game/lobby/walk_button.h"
#include "game/run/long_play_testing.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/chest_shield.h"
#include "game/shop/daily_shop/daily_shop_data.h"
#include "game/showcase/strength_testing.h"

// The full chest calls from afar and is golden at first. Once he stands at the board, its button
// takes the gold, and that of the chest stays visible but turns flat.
TEST(LandingCalls, WhereHeStandsTheOtherGoldenButtonIsQuiet) {
    TestScene scene("veteran");
    EndTitle(scene);
    const std::string open = "TreasureChestIndicator/Box/Buttons/Use", gifts = "EventBoardIndicator/Box/Buttons/Use";
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(open); }, 5));
    EXPECT_FALSE(TestScene::Find(open)->Need<ButtonFace>().flat);
    ASSERT_TRUE(EventBoard::instance().hasGift());
    // One step in front of the board, near enough for its callout to open.
    BattleInstanceManager::instance().playerActor->transform().SetPosition(
        EventBoard::instance().transform().position() - kForward);
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(gifts); }, 5));
    scene.Frames(2);
    EXPECT_FALSE(TestScene::Find(gifts)->Need<ButtonFace>().flat);
    EXPECT_TRUE(TestScene::Find(open)->Need<ButtonFace>().flat);
}

TEST(LandingCalls, AGoldenButtonHasSomethingToGive) {
    TestScene scene("loft");
    EndTitle(scene);
    // Walks him up to the thing and waits for its callout. Two more frames pass before the face is
    // read, as the button can be visible before its colour is decided.
    const auto isGolden = [&](const SceneObject& thing, const std::string& callout) {
        BattleInstanceManager::instance().playerActor->transform().SetPosition(thing.transform.position() - kForward);
        const std::string button = callout + "/Box/Buttons/Use";
        EXPECT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(button); }, 5)) << button;
        scene.Frames(2);
        return !TestScene::Find(button)->Need<ButtonFace>().flat;
    };
    const SceneObject& board = EventBoard::instance().object();
    EXPECT_TRUE(isGolden(board, "EventBoardIndicator"));
    CumulativeEventData::instance().OnRecvGetEventReward(CumulativeEventData::NewAccount,
                                                         UtcText(ServerTime::UtcNow()));
    EventBoard::instance().RefreshAlarmObject(CumulativeEventData::NewAccount, false);
    EXPECT_FALSE(TestScene::IsShown("EventBoardIndicator")) << "he has it, and still stands there";
    // He has to step away first: the callout closed when the gift was taken, and walking up again
    // shows it in its new state.
    BattleInstanceManager::instance().playerActor->transform().SetPosition({});
    scene.Run(0.2f);
    EXPECT_FALSE(isGolden(board, "EventBoardIndicator")) << "today's gift is taken";

    const SceneObject& chest = TreasureChest::instance().object();
    const MaterialRef shield = ChestShield::instance().topRenderer->materials().at(0);
    EXPECT_EQ(shield->GetColor(ShaderPropertyId("_TintColor")).a, 0) << "nothing is in the chest";
    // The same chest is asked with three kinds of purse and company: pearls and a hero to win, no
    // pearls, and pearls with nobody left to win. Only the first is golden, so both the price and
    // the gain matter.
    CurrencyData::instance().dia = 1000;
    EXPECT_TRUE(isGolden(chest, "TreasureChestIndicator")) << "a new hero is in the next box";
    CurrencyData::instance().dia = 0;
    EXPECT_FALSE(isGolden(chest, "TreasureChestIndicator")) << "no box can be paid";
    CurrencyData::instance().dia = 1000;
    MeetEverybodyInBoxes();
    EXPECT_FALSE(isGolden(chest, "TreasureChestIndicator")) << "all are there";
}

TEST(LandingCalls, AnErrandCallsForItsRewardAndOnOpenWaterToBeChosen) {
    TestScene scene("fog");
    VisitCalls::instance().OnLeaving();  // it is not his first walk this evening
    EndTitle(scene);
    PlayerData& player = PlayerData::instance();
    player.sharedDailyBoxOpened = player.chaosModeOpened = true;
    ASSERT_TRUE(player.currentChaosMode());
    const std::string button = "TreasureChestIndicator/Box/Buttons/Use";
    BattleInstanceManager::instance().playerActor->transform().SetPosition(
        TreasureChest::instance().transform().position() - kForward);
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(button); }, 5));
    scene.Frames(2);
    const auto isGolden = [&] {
        scene.Frames(2);
        return !TestScene::Find(button)->Need<ButtonFace>().flat;
    };
    EXPECT_FALSE(isGolden()) << "one can be chosen";
    // The old chapter is kept here and put back once the choice has been checked; the last two
    // checks are about an errand that is under way.
    const int chapter = std::exchange(player.highestPlayChapter,
                                      TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit"));
    QuestData& quests = QuestData::instance();
    const int grade = TableDataManager::instance().FindActorTableData(player.mainCharacterId)->grade;
    // Fills the list with errands that ask for two grades in turn: even places get the first, odd
    // places the second. With a leader of grade 2, offer(3, 2) leaves him every other errand, and
    // offer(3, 4) leaves him none.
    const auto offer = [&](int first, int second) {  // for heroes of which grade
        std::vector<QuestData::QuestInfo> list;
        for (int i = 0; i < 2 * QuestData::DailyMaxCount; ++i)
            list.push_back({i, "1", 10, 100, QuestData::Grade, i % 2 == 0 ? first : second});
        quests.OnRecvQuestData(
            Json::Object({{Record::kQuests, Json::Object({{"Value", QuestData::ToJson(list).Dump()}})},
                          {Record::kLastQuests, Json::Object({{"Value", UtcText(ServerTime::UtcNow())}})}}));
        quests.LateInitialize();
    };
    offer(grade + 1, grade);
    EXPECT_TRUE(isGolden());
    // Looking at the choice is enough to quiet the button, even if nothing is chosen.
    quests.SeeChoice();
    EXPECT_FALSE(isGolden()) << "he has looked";
    offer(grade + 1, grade + 2);
    EXPECT_FALSE(isGolden()) << "he can do neither";
    player.highestPlayChapter = chapter;
    quests.currentQuestStep = QuestData::Proceeding;
    EXPECT_FALSE(isGolden());
    // The count is raised to exactly what the errand asks for, which is the least that makes its
    // reward ready.
    quests.currentQuestProceedingCount = quests.FindQuestInfoByIndex(quests.currentQuestIndex)->cnt;
    EXPECT_TRUE(isGolden());
}

TEST(LandingCalls, OneMarkCallsAtATime) {
    TestScene scene("veteran");
    VisitCalls::instance().OnLeaving();  // it is not his first walk this evening
    EndTitle(scene);
    scene.Run(3);
    // Lets a second pass, then counts the red marks. The two signs of the menu count as one
    // together, and the board, the menu and the portal add one each.
    const auto calls = [&] {
        scene.Run(1);
        int red = TestScene::IsShown("LobbyCanvas/Menu/Growth") || TestScene::IsShown("LobbyCanvas/Menu/Offer");
        // A mark that waits may still be active, so its image must also have some alpha to be
        // counted.
        for (const Ref<SceneObject>& holder :
             {EventBoard::instance().alarmRootTransform, LobbyCanvas::instance().alarmRootTransform,
              TimeSpacePortal::instance().alarmRootTransform})
            red += AlarmObject::IsShown(*holder) && holder->children().front()->Need<Image>().color.a > 0;
        return red;
    };
    EXPECT_EQ(calls(), 0) << "the chest is full";
    // With the chest out of the way the next in line gets its turn, and still only one of those
    // that wait.
    PlayerData::instance().sharedDailyBoxOpened = true;
    EXPECT_EQ(calls(), 1) << "gifts, letters and new tools wait";
}

/// Following every mark took a minute between two walks.
TEST(LandingCalls, WhoHasFollowedEnoughIsCalledToTheRestOnHisNextReturnsOneByOne) {
    TestScene scene("veteran");
    const std::set<int> things{VisitCalls::kGifts, DotMainMenuCanvas::Character, DotMainMenuCanvas::Mail};
    VisitCalls& visit = VisitCalls::instance();
    // Gives those of the three things that this visit does not hold back. VisitCalls is asked
    // directly, so no frames have to pass.
    const auto findCalls = [&] {
        std::set<int> calls = things;
        std::erase_if(calls, [&](int thing) { return visit.LetsWait(thing); });
        return calls;
    };
    // The first walk of the evening is over after this. Nothing has been followed since, so all
    // three may call.
    visit.OnLeaving();
    EXPECT_EQ(findCalls(), things);
    std::set<int> seen;
    // Each round uses up what one visit allows, notes what may still call, and leaves. At most one
    // thing is left per visit, and ten visits are enough for all three to have been that one.
    for (int visits = 0; visits < 10; ++visits) {
        while (!visit.AreEnough()) visit.OnFollowed();
        const std::set<int> calls = findCalls();
        EXPECT_LE(calls.size(), 1u);
        seen.insert(calls.begin(), calls.end());
        visit.OnLeaving();
    }
    EXPECT_EQ(seen, things) << "each has its turn";
}

/// A box, its hero, the gifts and the harbour came before the first fight.
TEST(LandingCalls, TheEveningBeginsWithAWalkAndTheRestCallsWhenHeIsBack) {
    TestScene scene("veteran");
    PlayerData::instance().sharedDailyBoxOpened = true;
    // Chest, level and tools are all taken out of the way, because they would call even before the
    // first walk. What remains has to wait for it.
    CurrencyData::instance().gold = 0;  // the road asks for no level
    TimeSpaceData::instance().grantNewEquip = false;
    EndTitle(scene);
    scene.Run(3);
    EXPECT_EQ(FindLandingCall(), eLandingCall::None);
    EXPECT_FALSE(LobbyCanvas::instance().dotMainMenuButton->Need<WalkButton>().waits) << "it is golden";
    // Nothing but the walk changes between the two checks, so the new call can only come from his
    // return.
    VisitCalls::instance().OnLeaving();
    scene.Run(2);
    EXPECT_NE(FindLandingCall(), eLandingCall::None);
}

/// After a chest and a level it was one more page before the walk.
TEST(LandingCalls, AnErrandWaitsForTheNextReturnOfWhoHasFollowedEnough) {
    // The errand calls at first, falls silent when enough has been followed, and calls again after
    // he leaves. No frame passes between these last checks, so IsErrandCalling must follow
    // VisitCalls at once.
    TestScene scene("sea");
    EndTitle(scene);
    PlayerData::instance().sharedDailyBoxOpened = true;
    VisitCalls& visit = VisitCalls::instance();
    visit.OnLeaving();
    ASSERT_TRUE(scene.RunUntil(&TreasureChestIndicatorCanvas::IsErrandCalling, 5));
    while (!visit.AreEnough()) visit.OnFollowed();
    EXPECT_FALSE(TreasureChestIndicatorCanvas::IsErrandCalling());
    visit.OnLeaving();
    EXPECT_TRUE(TreasureChestIndicatorCanvas::IsErrandCalling());
}

// Escape on the Landing asks whether to quit. The Yes must stay flat, since gold is kept for what
// leads on.
TEST(LandingCalls, NobodyIsLedOutOfTheGame) {
    TestScene scene("veteran");
    EndTitle(scene);
    scene.Press(eKey::Escape);
    scene.Frames(2);
    EXPECT_TRUE(TestScene::Find("FullscreenYesNoCanvas/Panel/Answers/Yes")->Need<ButtonFace>().flat);
}

/// What else there is comes with the next evenings.
TEST(LandingCalls, ANewcomerIsCalledToOneThingAtATime) {
    // Follows a new player through three runs and one more day. After each step it checks what has
    // begun to call and what is still silent, so the order of the steps matters: each builds on
    // the state that the one before has left.
    TestScene scene("new");
    LongPlay play(scene);
    const auto chestCalls = [&] {
        return scene.RunUntil([] { return TestScene::IsShown("TreasureChestIndicator/Box/Buttons/Use"); }, 5);
    };
    ASSERT_TRUE(play.PlayRun());
    EndTitle(scene);
    EXPECT_FALSE(chestCalls());
    EXPECT_TRUE(TestScene::IsShown("LobbyCanvas/Menu/Offer")) << "he can gain a level";
    // Adds up three yes-or-no answers: shop, letters and the gift for new accounts. They are
    // counted whether or not the Landing shows them at that moment.
    const auto calls = [] {
        return DotMainMenuCanvas::IsAlarmCashShop() + DotMainMenuCanvas::IsAlarmMail() +
               CumulativeEventData::instance().IsReceivableEvent(CumulativeEventData::NewAccount);
    };
    EXPECT_EQ(calls(), 0);
    ASSERT_TRUE(play.PlayRun());
    EXPECT_EQ(calls(), 1) << "a letter";
    // He gets exactly the price of a box, so a lack of pearls cannot be why it is not offered.
    CurrencyData::instance().dia = CashShopCanvas::CharacterBox().requiredDiamond;
    EXPECT_FALSE(CashShopCanvas::IsBoxForBeginner()) << "somebody has just joined";
    // A reference into the data of the leader: setting it to zero makes him one whom nothing else
    // helps. The old value goes back before the next run, so that the run starts from what he
    // really had.
    int& practice = PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId)->pp;
    const int joinedWith = std::exchange(practice, 0);
    EXPECT_TRUE(CashShopCanvas::IsBoxForBeginner()) << "nothing else helps who keeps his first hero";
    practice = joinedWith;
    ASSERT_TRUE(play.PlayRun());
    scene.Run(3);
    while (StackCanvas::IsStacked()) scene.Press(eKey::Escape), scene.Run(1);  // he was led to a level
    EXPECT_FALSE(chestCalls()) << "the Loft is new enough for one return";
    KnowTheLanding();
    CurrencyData::instance().gold = 0;  // the road asks for a level, and that would come first
    EXPECT_TRUE(chestCalls());
    // The growth sign is shared with other calls, such as new tools, so its text is compared as
    // well.
    const auto doLettersCall = [&] {
        scene.Frames(4);
        return TestScene::IsShown("LobbyCanvas/Menu/Growth") &&
               TestScene::TextOf("LobbyCanvas/Menu/Growth/Name") == GetString("GameUI_LettersWait");
    };
    EXPECT_FALSE(doLettersCall()) << "letters wait until the chest and the first box are open";
    PlayerData::instance().sharedDailyBoxOpened = true;
    // Without pearls no box can be paid and the chest has nothing more to offer, so the letters
    // get their turn. The pearls are put back for the count on the next day.
    const int pearls = std::exchange(CurrencyData::instance().dia, 0);
    EXPECT_TRUE(doLettersCall());
    CurrencyData::instance().dia = pearls;
    // A day later all three answers must be yes, as 3 is the highest sum there is.
    scene.now += kDay;
    scene.Run(5);
    EXPECT_EQ(calls(), 3);
}

/// He went past the level that he could pay, and fell. Then he bought one, opened the chest, and bought another.
TEST(LandingCalls, WhatARoadAsksForIsOfferedOnceWithAllThatTheChestHeld) {
    // Chest and level could both call here: the seals are at their maximum, and there is gold for
    // a hero of level 3. The chest must come first and alone, and the level only after it is open.
    TestScene scene("thinfog");
    EndTitle(scene);
    KnowTheLanding();
    PlayerData& player = PlayerData::instance();
    player.sharedDailyBoxOpened = false;
    player.sealCount = TableDataManager::instance().GetGlobalConstantInt("SealMaxCount");
    TimeSpaceData::instance().grantNewEquip = false;
    player.GetCharacterData(player.mainCharacterId)->powerLevel = 3;
    CurrencyData::instance().gold = 100000;
    const std::string chest = "TreasureChestIndicator/Box/Buttons/Use", offer = "LobbyCanvas/Menu/Offer";
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(chest); }, 2));
    EXPECT_FALSE(TestScene::Find(chest)->Need<ButtonFace>().flat);
    EXPECT_FALSE(TestScene::IsShown(offer));
    // Setting the flag stands in for opening the chest, so the gold does not change and the offer
    // follows from the order alone.
    player.sharedDailyBoxOpened = true;
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(offer); }, 2));
    EXPECT_TRUE(TestScene::Find(offer)->Need<ChoiceCard>().firstObject->activeSelf()) << "before the road";
    EXPECT_FALSE(TreasureChest::instance().isCalling);
}

TEST(LandingCalls, NewToolsArePutUpWhereTheyAreToldOf) {
    TestScene scene("loft");
    EndTitle(scene);
    TimeSpaceData& tools = TimeSpaceData::instance();
    ASSERT_TRUE(tools.HasBetterEquip());
    // Better tools alone are not enough for this test: the sign tells of them once new ones are
    // marked as granted.
    tools.grantNewEquip = true;
    scene.Run(2);
    scene.Click("LobbyCanvas/Menu/Growth");
    // The click itself must put the tools on, without a way through the Loft. Afterwards the offer
    // of a level takes the place of the sign.
    EXPECT_TRUE(scene.RunUntil([&] { return !tools.HasBetterEquip(); }, 3));
    scene.Run(3);
    EXPECT_TRUE(TestScene::TextOf("LobbyCanvas/Menu/Offer/Label").starts_with("Osk: level")) << "one thing at a time";
}

TEST(LandingCalls, ToolsThatAreHardlyBetterWaitForMore) {
    TestScene scene("loft");
    EndTitle(scene);
    TimeSpaceData& tools = TimeSpaceData::instance();
    // The best tools are put on first, so that there is something worn to measure the spare ones
    // against.
    tools.AutoEquip();
    scene.Run(3);
    // Makes each spare tool better than the worn one of its type by the given share. A worn value
    // of 100 gives 100.1 at 0.001, and 300 at 2. HasBetterEquip is true for both, so the
    // difference lies in what is told, not in what counts as better. Types without a worn tool are
    // left as they are.
    const auto isTold = [&](float share) {
        for (int type = 0; type < TimeSpaceData::Amount; ++type)
            for (const EquipDataPtr& spare : tools.GetEquipListByType(type))
                if (const EquipDataPtr worn = tools.GetEquippedDataByType(type); worn && spare != worn)
                    spare->mainStatusValue = worn->mainStatusValue * (1 + share);
        EXPECT_TRUE(tools.HasBetterEquip());
        tools.grantNewEquip = true;
        scene.Run(1);
        return TestScene::IsShown("LobbyCanvas/Menu/Growth") &&
               TestScene::TextOf("LobbyCanvas/Menu/Growth/Name").starts_with("New tools");
    };
    EXPECT_FALSE(isTold(0.001f));
    EXPECT_TRUE(isTold(2));
}

TEST(LandingCalls, TheLoftCallsOnlyOnceForToolsThatAreNoBetter) {
    TestScene scene("loft");
    EndTitle(scene);
    TimeSpaceData& tools = TimeSpaceData::instance();
    // Marks new tools, walks into the Loft by a tap on its name plate, and leaves again. What is
    // left of grantNewEquip afterwards tells whether the Loft would go on calling.
    const auto goThereAndBack = [&] {
        tools.grantNewEquip = true;
        Hand::Tap(Hand::PixelOf(*TestScene::Find("TimeSpacePortal/Name/Plate")));
        ASSERT_TRUE(scene.RunUntil([] { return TimeSpaceGround::IsShown(); }, 8));
        scene.Run(1);
        scene.Click("LobbyCanvas/Top/Leave");
        scene.Run(2);
    };
    ASSERT_TRUE(tools.HasBetterEquip());
    goThereAndBack();
    // Better tools were there and he did not put them on, so the visit does not settle it.
    EXPECT_TRUE(tools.grantNewEquip);
    // Must be made before AutoEquip, because it measures growth from this point on. The panel has
    // to show the same gain.
    const StrengthSince leader;
    tools.AutoEquip();
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("AutoEquipResultCanvas"); }, 5));
    scene.Run(1);
    EXPECT_EQ(TestScene::TextOf("AutoEquipResultCanvas/Panel/Gain/Final"), leader.growth().TellAttack());
    EXPECT_TRUE(scene.RunUntil([] { return !TestScene::IsShown("AutoEquipResultCanvas"); }, 3)) << "without a touch";
    scene.Run(1);
    // Now nothing in the Loft is better than what he wears, and one visit is enough to clear the
    // mark.
    goThereAndBack();
    EXPECT_FALSE(tools.grantNewEquip);
}

/// By itself, and because somebody walks up at the same moment.
TEST(LandingCalls, ACalloutThatIsCalledTwiceGoesWithItsChest) {
    // Two calls for the same callout meet: the chest brings it back by itself soon after it was
    // hidden, and the hero arrives in front of it. If that left two of them, or one that the chest
    // no longer knew, something would stay behind when the chest goes.
    TestScene scene("veteran");
    TreasureChest& chest = TreasureChest::instance();
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("TreasureChestIndicator"); }, 5));
    chest.HideIndicator();
    scene.Frames(2);  // soon it comes back
    BattleInstanceManager::instance().playerActor->transform().SetPosition(chest.transform().position() - kForward);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("TreasureChestIndicator"); }, 0.5f));
    scene.Run(1);
    // No frame runs between this and the check, so the callout has to vanish together with the
    // chest.
    chest.object().SetActive(false);
    EXPECT_FALSE(TestScene::IsShown("TreasureChestIndicator"));
}
