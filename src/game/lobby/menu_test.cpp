/*
 * Checks the ring of the menu, its badges and the signs beside its button on the Landing. The
 * tests load a named account, set gold, Pearls, levels or badges directly so that one particular
 * call is due, and give the scene some frames to take it in. Then they read the words of the sign
 * or click it and follow where it leads. Several expected values come from the same functions that
 * the game uses, such as PowerLevelCost, so they follow the tables.
 */
#include <algorithm>
#include <utility>

#include "data/text_format.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/light.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/image.h"
#include "game/account/account_news.h"
#include "game/account/currency_data.h"
#include "game/account/hero_levels.h"
#include "game/account/mail_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/environment_setting.h"
#include "game/battle/field/ground.h"
#include "game/battle/player_actor.h"
#include "game/hero/growth_step.h"
#include "game/hero/level_goal.h"
#include "game/hero/points_gain.h"
#include "game/hero/power_level_cost.h"
#include "game/hero/practice_offer.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/lobby_testing.h"
#include "game/lobby/visit_calls.h"
#include "game/player_view_testing.h"
#include "game/run/gate_pillar.h"
#include "game/run/long_play_testing.h"
#include "game/shop/boxes/character_box_result_canvas.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/daily_shop/daily_shop_data.h"
#include "game/shop/free_pearls.h"

namespace {

// 1 is the normal light of the map; an open menu brings it below that.
float Daylight() {
    const EnvironmentSetting& map = *Environment::sun->Get<EnvironmentSetting>();
    return Environment::sun->intensity / map.defaultDirectionalLightIntensity();
}

}  // namespace

// Escape goes one step back, from the chapters to the ring, whereas Home closes the ring as well
// and leaves nothing on the stack.
TEST(LobbyMenu, ScreensCoverTheMenuAndLeadBackOrHome) {
    TestScene scene("veteran");
    OpenFromMenu(scene, "Chapters", "ChapterCanvas");
    scene.Press(eKey::Escape);
    EXPECT_FALSE(scene.IsShown("ChapterCanvas"));
    EXPECT_TRUE(DotMainMenuCanvas::IsShown());

    scene.Click(kRing + "Chapters/Button");
    EXPECT_TRUE(scene.IsShown("ChapterCanvas")) << "what was loaded before opens at once";
    scene.Click("ChapterCanvas/Content/Home");
    EXPECT_FALSE(DotMainMenuCanvas::IsShown());
    EXPECT_FALSE(StackCanvas::IsStacked());
}

TEST(LobbyMenu, ADoubleClickOpensIt) {
    TestScene scene("loft");
    for (int time = 0; time < 2; ++time) {  // the second time it is there at once
        // Two clicks in a row have to count as one wish to open. If the second were taken as a
        // wish to close, the menu would be gone after the 30 frames.
        scene.Click("LobbyCanvas/Menu");
        scene.Click("LobbyCanvas/Menu");
        scene.Frames(30);
        EXPECT_TRUE(DotMainMenuCanvas::IsShown());
        scene.Click("LobbyCanvas/Menu");
        scene.Frames(30);
        EXPECT_FALSE(DotMainMenuCanvas::IsShown());
    }
}

TEST(LobbyMenu, TheMenuGrowsWithTheRoadAndOpensAgainWhileItCloses) {
    TestScene scene("loft");
    constexpr const char* kBadge = "LobbyCanvas/Menu/Alarm/AlarmObject";
    EXPECT_TRUE(scene.IsShown(kBadge));
    OpenMenu(scene);
    EXPECT_FALSE(scene.IsShown(kBadge)) << "it would call to close the menu";
    EXPECT_TRUE(scene.IsShown(kRing + "Chapters"));
    EXPECT_FALSE(scene.IsShown(kRing + "Almanac")) << "opens with chapter 3";
    EXPECT_TRUE(scene.IsShown(kRing + "Shop/Button/Alarm/AlarmObject")) << "something is free today";
    // The first click starts to close the ring and the second comes while it still shrinks. It has
    // to turn round and end at a scale of exactly 1, not somewhere between.
    scene.Click("LobbyCanvas/Menu");
    scene.Click("LobbyCanvas/Menu");
    scene.Frames(30);
    EXPECT_TRUE(DotMainMenuCanvas::IsShown());
    EXPECT_EQ(DotMainMenuCanvas::instance().scaleAniRootTransform->transform.localScale(), Vec3(1));
    scene.Press(eKey::Escape);
    scene.Frames(30);
    EXPECT_FALSE(DotMainMenuCanvas::IsShown());
    EXPECT_TRUE(scene.IsShown(kBadge));
}

TEST(LobbyMenu, TheMenuIsWholeAtTheEdgeOfTheLanding) {
    TestScene scene("veteran");
    const auto& player = BattleInstanceManager::instance().playerActor;
    // 99 to the side is meant to lie beyond the ground, so the sampled position puts him at its
    // edge, where a ring centred on him could leave the picture.
    player->transform().SetPosition(
        BattleInstanceManager::instance().currentGround->SamplePositionInQuadBound({99, 0, -2}));
    OpenMenu(scene);
    scene.Frames(90);
    for (const Ref<SceneObject>& button : DotMainMenuCanvas::instance().mainMenuButtonTransformList) {
        const float x = Hand::PixelOf(*button).x;
        // More than 40 pixels have to remain on the left and on the right.
        EXPECT_TRUE(x > 40 && x < float(Screen::size().x) - 40) << button->name << " at " << x;
    }
}

/// Quick displays show more frames than there are physics steps.
TEST(LobbyMenu, TheMenuGoesEvenlyWithWhoeverWalks) {
    TestScene scene("loft");
    OpenMenu(scene);
    scene.Frames(60);
    RoadPlayer player(scene);
    const DotMainMenuCanvas& menu = DotMainMenuCanvas::instance();
    const Transform& button = menu.mainMenuButtonTransformList.front()->transform;
    // With a last step of zero the first product is zero too, so the first frame passes whatever
    // its direction.
    Vec3 last = button.localPosition(), lastStep(0);
    for (int frame = 0; frame < 60; ++frame) {
        player.WalkTowards({0, 0, 20});
        // Frames of 1/144 of a second, so some of them pass without a physics step.
        scene.Frames(1, 1.f / 144);
        const Vec3 step = button.localPosition() - last;
        // A negative product means that the button moved back against its previous step, which the
        // eye sees as trembling. Standing still for a frame is allowed.
        EXPECT_GE(glm::dot(step, lastStep), 0) << "it trembles in frame " << frame;
        lastStep = step;
        last = button.localPosition();
    }
    // A button that had not moved at all would pass the loop, so the last step has to be a real
    // one.
    EXPECT_GT(Length(lastStep), 0);
}

TEST(LobbyMenu, GrowthIsSeenFromAfar) {
    TestScene scene("loft");
    EndTitle(scene);
    const auto pay = [&](const std::string& actorId) {  // for one level alone
        // Gold for exactly one level, so the sign can name only the next one.
        CurrencyData::instance().gold = PowerLevelCost::Of(actorId).price;
        scene.Run(0.5f);
    };
    pay(PlayerData::instance().mainCharacterId);
    EXPECT_EQ(TestScene::TextOf("LobbyCanvas/Menu/Offer/Label"), "Osk: level 5");
    // The hero who leads is changed without any screen, and the sign has to follow.
    PlayerData::instance().mainCharacterId = "Actor1002";
    pay("Actor1002");
    EXPECT_TRUE(TestScene::TextOf("LobbyCanvas/Menu/Offer/Label").starts_with("Marrit: level")) << "she walks now";
    EXPECT_TRUE(scene.RunUntil([&] { return scene.IsShown("TreasureChestIndicator/Box/Buttons/Use"); }, 3))
        << "he is new and has the Pearls for a box";
    scene.Frames(30);  // until it has grown
    scene.Click("TreasureChestIndicator/Box/Buttons/Use");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("CharacterBoxConfirmCanvas"); }, 2)) << "he is asked";
    scene.Press(eKey::Escape);
    // Leaves the shop on another tab, so that the next touch on the chest has to bring back the
    // boxes by itself.
    scene.Click("CashShopCanvas/Content/Tabs/TodayTab");
    scene.Press(eKey::Escape);
    scene.Click("TreasureChestIndicator/Box/Buttons/Use");
    EXPECT_TRUE(scene.IsShown("CashShopCanvas/Content/Boxes")) << "wherever he was before";
    scene.Frames(10);
    // The first Escape closes the question, the second the shop beneath it.
    scene.Press(eKey::Escape);
    scene.Press(eKey::Escape);

    scene.Frames(60);
    scene.Click("LobbyCanvas/Menu");
    EXPECT_TRUE(scene.RunUntil([] { return DotMainMenuCanvas::IsShown(); }, 2));
    scene.Frames(2);
    EXPECT_FALSE(scene.IsShown("LobbyCanvas/Menu/Offer")) << "the ring points to it now";
    scene.Press(eKey::Escape);
    // Without gold and with empty shelves there is nothing he could pay for, so the offer has to
    // go.
    CurrencyData::instance().gold = 0;
    DailyShopData::instance().OnRecvShopData(Json());  // no shelf has a tool for his Pearls
    scene.Frames(30);
    EXPECT_FALSE(scene.IsShown("LobbyCanvas/Menu/Offer")) << "nobody is called in vain";
    // With both counts at zero he has yet to open a box. While he has the Pearls for one, no goal
    // in gold is shown; taking them away below brings it up.
    PlayerData::instance().originOpenCount = PlayerData::instance().characterBoxOpenCount = 0;
    scene.Frames(2);
    const PowerLevelCost next = PowerLevelCost::Of("Actor1002");
    const int level = PlayerData::instance().GetCharacterData("Actor1002")->powerLevel + 1;
    EXPECT_FALSE(scene.IsShown("LobbyCanvas/Menu/Goal")) << "first he is to open a box";
    CurrencyData::instance().dia = 0;
    scene.Frames(2);
    // As he has no gold, the whole price is what he lacks. The numbers in braces refer to the
    // order of the arguments, so {1} is the level although it stands first.
    EXPECT_EQ(TestScene::TextOf("LobbyCanvas/Menu/Goal/Words"),
              FormatText("Marrit: level {1} for {0:N0} more gold", {next.price, level}));
}

TEST(LobbyMenu, TheSignLeadsToMasteryWhenThatIsNearer) {
    TestScene scene("loft");
    EndTitle(scene);
    CharacterData& leader = *PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    leader.powerLevel = 10;
    leader.pp = 0;
    CurrencyData::instance().dia = 0;
    // One coin less than the 300 that a meeting costs by the replaced price function below.
    CurrencyData::instance().gold = 299;
    DailyShopData::instance().OnRecvShopData(Json());  // no tool is for sale
    // Puts in a fixed price and keeps the former function. It is static and outlives the test, so
    // it is put back below, and no ASSERT stands between that could leave the test earlier.
    const auto priceOfMeeting = std::exchange(GrowthStep::priceOfMeeting, [](const std::string&) { return 300; });
    scene.Frames(2);
    EXPECT_EQ(TestScene::TextOf("LobbyCanvas/Menu/Goal/Words"),
              PointsGain::TellMastery(leader) + " after your next walk")
        << "a bar for one coin, and nothing to do about it";
    GrowthStep::priceOfMeeting = priceOfMeeting;
    // With a point in hand the sign turns from a goal into an offer, and one touch has to send
    // exactly one request.
    leader.transcendPoint = 1;
    scene.Frames(60);
    scene.Click("LobbyCanvas/Menu/Offer");
    EXPECT_TRUE(scene.RunUntil([&] { return scene.CountCalls("Transcend") == 1; }, 5)) << "his step was all it costs";
}

TEST(LobbyMenu, WhoLacksOnlyPearlsIsLedToFreeOnes) {
    TestScene scene("thinfog");
    EndTitle(scene);
    CharacterData& leader = *PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    // At the highest level of his present limit gold alone does not help: he has plenty of it and
    // no Pearls.
    leader.powerLevel = leader.maxPowerLevelOfCurrentLimitBreak();
    CurrencyData::instance().gold = 100000;
    CurrencyData::instance().dia = 0;
    scene.Frames(60);
    // Where free Pearls are to be had depends on the state of the account, so both the expected
    // words and the screen are taken from here.
    const FreePearls pearls = FreePearls::Find();
    ASSERT_TRUE(pearls.words);
    EXPECT_EQ(TestScene::TextOf("LobbyCanvas/Menu/Goal/Also"), GetString(pearls.words));
    scene.Click("LobbyCanvas/Menu/Goal");
    EXPECT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(pearls.screen); }, 2));
}

/// All his gold was spent, and the post led him into the defeat that it had foretold.
TEST(LobbyMenu, WhoIsTooWeakForARoadIsLedToOneThatPays) {
    TestScene scene("fog");
    EndTitle(scene);
    PlayerData& player = PlayerData::instance();
    player.chaosMode = false;
    CurrencyData::instance().gold = CurrencyData::instance().dia = 0;
    TimeSpaceData::instance().AutoEquip();
    MailData::instance().listMyMailData.clear();  // what costs nothing would come first
    scene.Run(4);
    CharacterData& leader = *player.GetCharacterData(player.mainCharacterId);
    const std::string also = "LobbyCanvas/Menu/Goal/Also";
    // The advice names the chapter before the selected one.
    const std::string way = GetString("GameUI_EasierRoad", GetChapterNumber(player.selectedChapter - 1));
    // One level short shows the goal alone, two short add the easier road. If 12 are needed, level
    // 11 has no such line and level 10 has it.
    for (const int lacking : {1, 2}) {
        leader.powerLevel = player.LevelToWin(player.selectedChapter) - lacking;
        scene.Run(1);
        ASSERT_TRUE(TestScene::IsShown("LobbyCanvas/Menu/Goal"));
        // The text is read only if the line is shown, and the comparison demands both its presence
        // at two levels and its absence at one.
        EXPECT_EQ(TestScene::IsShown(also) && TestScene::TextOf(also) == way, lacking == 2);
    }
    // The pillar has to end with the same advice, while the post leaves it out.
    EXPECT_TRUE(GatePillar::TellWhatItTakes(player.selectedChapter).ends_with(way))
        << GatePillar::TellWhatItTakes(player.selectedChapter);
    EXPECT_EQ(TestScene::TextOf("PostSign/Box/Plate/Words").find(way), std::string::npos) << "once is enough";
    EXPECT_EQ(CutTexts(), std::vector<std::string>());
    scene.Click("LobbyCanvas/Menu/Goal");
    EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("ChapterCanvas"); }, 2));
}

TEST(LobbyMenu, TheSignLeadsToPracticeAndFromThereToTheLevel) {
    TestScene scene("loft");
    EndTitle(scene);
    // A reference into the account, so the assignment in the loop changes who leads. If several
    // heroes have practice on offer, the last of them does.
    std::string& leaderId = PlayerData::instance().mainCharacterId;
    for (const CharacterDataPtr& hero : PlayerData::instance().listCharacterData)
        if (CashShopCanvas::FindPractice(hero->actorId).points > 0) leaderId = hero->actorId;
    // Looked up after the loop, as the leader may have changed there.
    CharacterData& leader = *PlayerData::instance().GetCharacterData(leaderId);
    for (const CharacterDataPtr& hero : PlayerData::instance().listCharacterData)  // nobody teaches the best
        hero->powerLevel = std::min(int(hero->powerLevel), int(leader.powerLevel));
    // Takes away the points he has towards the next level, so that he needs practice before he can
    // rise.
    leader.pp -= PowerLevelCost::Of(leaderId).havePp;
    CurrencyData::instance().gold = CurrencyData::instance().dia = 0;
    scene.Frames(2);
    const PowerLevelCost cost = PowerLevelCost::Of(leaderId);
    // The sign has to add both costs: with a price of 1000 and practice for 500 it asks for 1,500
    // more gold.
    const int both = cost.price + CashShopCanvas::FindPractice(leaderId).gold();
    // If practice cost nothing, the sum would equal the price and the check below would prove
    // nothing.
    ASSERT_GT(both, cost.price);
    EXPECT_EQ(TestScene::TextOf("LobbyCanvas/Menu/Goal/Words"),
              FormatText("{2}: level {1} for {0:N0} more gold",
                         {both, leader.powerLevel + 1, CharacterData::GetLowNameByActorId(leaderId)}))
        << "practice counts from the start";
    // Now gold is no obstacle and practice is the nearest step, so the sign becomes an offer.
    // Paying for it has to lead straight on to the page of the level.
    CurrencyData::instance().gold = 100000;
    scene.Frames(60);
    ASSERT_EQ(GrowthStep::NearestOf(leaderId).kind, GrowthStep::Practice);
    scene.Click("LobbyCanvas/Menu/Offer");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("DailyShopCharacterConfirmCanvas"); }, 2));
    scene.Frames(10);
    scene.Click("DailyShopCharacterConfirmCanvas/Panel/Pay");
    EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("CharacterPowerLevelUpCanvas"); }, 3));
}

TEST(LobbyMenu, CallsNobodyBeforeItOpens) {
    TestScene scene("new");
    scene.Run(1);
    const auto& marks = TestScene::Find("LobbyCanvas/Menu/Alarm")->children();
    // Looks at the marks themselves, so a badge of whatever kind would be found.
    EXPECT_TRUE(std::ranges::none_of(marks, &SceneObject::activeSelf));
    // The click must have no effect either: a second later there is still no ring.
    scene.Click("LobbyCanvas/Menu");
    scene.Run(1);
    EXPECT_FALSE(TestScene::IsShown("DotMainMenuCanvas"));
}

/// Whoever is drawn again may open a page of his, long before his points suffice for more.
TEST(LobbyMenu, TheMenuPointsToSomebodyWhoCameAgain) {
    TestScene scene("loft");
    LobbyCanvas& lobby = LobbyCanvas::instance();
    // Clears the badges of all buttons, so a mark seen later can only come from the result page.
    for (int button = 0; button < DotMainMenuCanvas::kButtonCount; ++button)
        lobby.RefreshAlarmObject(DotMainMenuCanvas::eButtonType(button), false);
    const auto isMarked = [] { return TestScene::IsShown("LobbyCanvas/Menu/Alarm/AlarmObject"); };
    ASSERT_FALSE(isMarked());
    UIInstanceManager::instance().ShowCanvasAsync("CharacterBoxResultCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return CharacterBoxResultCanvas::IsShown(); }, 2));
    const std::string hero = PlayerData::instance().mainCharacterId;
    LobbyDropInfo reward;
    // Points alone, 2 more on top of 20, must not light the badge.
    reward.listCharacterPpRequest = {{.pp = 20, .add = 2, .actorId = hero}};
    CharacterBoxResultCanvas::instance().RefreshInfo(reward);
    EXPECT_FALSE(isMarked());
    // Added to the same reward, so the second refresh differs from the first by this entry alone.
    reward.listCharacterTrpRequest = {{.trp = 1, .actorId = hero}};
    CharacterBoxResultCanvas::instance().RefreshInfo(reward);
    EXPECT_TRUE(isMarked());
}

/// One touch, and he stands on the Landing with all the levels that the button has named.
TEST(LobbyMenu, WhoRisesByWhatTheChestHeldIsBackOnTheLandingAtOnce) {
    TestScene scene("fog");
    EndTitle(scene);
    const CharacterDataPtr leader = PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    const int level = leader->powerLevel;
    // Three times the price of the next level, to bring at least that one within reach. How many
    // it really buys is asked of LevelsForSale below.
    CurrencyData::instance().gold = 3 * PowerLevelCost::Of(leader->actorId).price;
    UIInstanceManager::instance().ShowCanvasAsync("CharacterBoxResultCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return CharacterBoxResultCanvas::IsShown(); }, 2));
    LobbyDropInfo reward;
    reward.lobbyDiaAmount = 10;
    CharacterBoxResultCanvas::instance().RefreshInfo(reward);
    const std::string button = "CharacterBoxResultCanvas/Panel/Buttons/Level";
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(button); }, 2));
    const LevelsInReach offer = LevelsForSale(*leader);
    ASSERT_GT(offer.last, level);
    EXPECT_TRUE(TestScene::TextOf(button + "/Label").ends_with(std::to_string(offer.last)));
    // Worked out before the click, which spends the gold. The balance afterwards has to match to
    // the coin.
    const int left = CurrencyData::instance().gold - offer.price;
    scene.Click(button);
    scene.Run(1);
    EXPECT_EQ(leader->powerLevel, offer.last);
    EXPECT_EQ(CurrencyData::instance().gold, left);
    // Nothing may remain on the stack: the touch also closes the page of the chest.
    EXPECT_FALSE(StackCanvas::IsStacked());
    EXPECT_FALSE(CharacterBoxResultCanvas::IsShown());
    EXPECT_TRUE(TestScene::IsShown("AutoEquipResultCanvas")) << "nobody has told him what it brought";
}

/// The shop can be reached without the menu.
TEST(LobbyMenu, TheMenuCallsNoLongerForAGiftThatWasTaken) {
    TestScene scene("loft");
    EndTitle(scene);
    // Starts at Character, so buttons that come before it in the list keep their badges. The check
    // that follows relies on one of them being lit.
    for (int button = DotMainMenuCanvas::Character; button < DotMainMenuCanvas::kButtonCount; ++button)
        LobbyCanvas::instance().RefreshAlarmObject(DotMainMenuCanvas::eButtonType(button), false);
    const auto isMarked = [] { return TestScene::IsShown("LobbyCanvas/Menu/Alarm/AlarmObject"); };
    ASSERT_TRUE(isMarked());
    UIInstanceManager::instance().ShowCanvasAsync("CashShopCanvas");
    scene.Run(1);
    scene.Click("CashShopCanvas/Content/Tabs/TodayTab");
    scene.Run(1);
    // Takes the free item in the shop itself. The mark on the Landing has to go although the ring
    // was not opened.
    scene.Click("Shelves/Cells/Free");
    scene.Run(3);
    scene.Press(eKey::Escape);
    scene.Frames(5);
    EXPECT_FALSE(isMarked());
}

TEST(LobbyMenu, APageThatCanBeReadIsMarkedWhateverElseCalls) {
    TestScene scene("veteran");
    // IsQuiet also lets calls wait according to what was followed on this visit, so the visit is
    // ended first.
    VisitCalls::instance().OnLeaving();
    CurrencyData::instance().gold = 100'000'000;
    PlayerData::instance().researchLevel = 0;
    // The values were changed behind the back of the account, so the news has to be given by hand.
    AccountNews::heroesChanged();
    OpenMenu(scene);
    const auto calls = [](const char* button) {
        // Being active is not enough to tell: CallForOneThing leaves a waiting badge in place. The
        // alpha of its image shows whether it really calls.
        return TestScene::Find(kRing + button + "/Button/Alarm")->children().front()->Need<Image>().color.a > 0;
    };
    EXPECT_TRUE(calls("Heroes"));
    EXPECT_TRUE(calls("Almanac"));
}

TEST(LobbyMenu, ANewSceneIsAsBrightAsEver) {
    TestScene scene("veteran");
    OpenMenu(scene);
    // Loads the scene while the open menu dims the light. The new sun must not take over the
    // dimmed value, neither at once nor as the one to return to when the menu closes.
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    scene.Run(1);
    EXPECT_EQ(Daylight(), 1);
    OpenMenu(scene);
    scene.Click("LobbyCanvas/Menu");
    scene.Run(3);
    EXPECT_EQ(Daylight(), 1);
}

TEST(LobbyMenu, TheChestOpensBesideTheOpenMenu) {
    TestScene scene("veteran");
    EndTitle(scene);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("TreasureChestIndicator/Box/Buttons/Use"); }, 5));
    OpenMenu(scene);
    EXPECT_LT(Daylight(), 1);
    // Presses the button itself instead of a place in the picture, so whatever the open ring
    // covers does not matter.
    TestScene::Find("TreasureChestIndicator/Box/Buttons/Use")->Need<Button>().Click();
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("RandomBoxScreenCanvas"); }, 5));
    const auto goOn = [&] {
        // Presses the first of these that is shown and then stops. The background comes last, so
        // it is pressed only when neither page has a button to go on with.
        for (const char* button : {"CharacterBoxShowCanvas/Panel/Buttons/Done",
                                   "CharacterBoxResultCanvas/Panel/Buttons/Done", "RandomBoxScreenCanvas/Background"})
            if (TestScene::IsShown(button)) return TestScene::Find(button)->Need<Button>().Click();
    };
    const auto isDone = [] {
        return !TestScene::IsShown("RandomBoxScreenCanvas") && !TestScene::IsShown("CharacterBoxShowCanvas");
    };
    // The comma runs goOn before each look at isDone, so the pages are clicked through until the
    // reveal is over.
    ASSERT_TRUE(scene.RunUntil([&] { return goOn(), isDone(); }, 60));
    scene.Run(3);
    EXPECT_FALSE(StackCanvas::IsStacked()) << "the post would start no run";
    // The menu was open when the chest was touched, so its dimming has to be undone by the time
    // the reveal has ended.
    EXPECT_EQ(Daylight(), 1);
    OpenMenu(scene);
    // Opened once more after that, the ring has to stand at its full size.
    EXPECT_EQ(DotMainMenuCanvas::instance().transform().localScale(), Vec3(1));
}
