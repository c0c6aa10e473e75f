#include "data/text_format.h"
#include "data/utc_time.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/light.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/button_face.h"
#include "game/account/client_save_data.h"
#include "game/account/currency_data.h"
#include "game/account/event_manager.h"
#include "game/account/mail_data.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/account/server_time.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/dialogs/ok_canvas.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/environment_setting.h"
#include "game/battle/field/ground.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/equip/loft/time_space_portal.h"
#include "game/hero/character_info_canvas.h"
#include "game/lobby/dot_main_menu_canvas.h"
#include "game/lobby/events/event_board.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/start/main_scene_builder.h"
#include "game/lobby/start/title_canvas.h"
#include "game/lobby/treasure_chest.h"
#include "game/run/gate_pillar.h"
#include "game/run/long_play_testing.h"
#include "game/shop/boxes/character_box_result_canvas.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/test_scene_testing.h"

namespace {

constexpr const char* kRing = "DotMainMenuCanvas/Stand/Ring/";

/// Signs wait until the title is gone.
void EndTitle(TestScene& scene) {
    TitleCanvas::FadeIfShown();
    ASSERT_TRUE(scene.RunUntil([] { return !TitleCanvas::IsShown(); }, 2));
    scene.Frames(2);
}

void OpenMenu(TestScene& scene) {
    scene.Click("LobbyCanvas/Menu");
    ASSERT_TRUE(scene.RunUntil([] { return DotMainMenuCanvas::IsShown(); }, 2));
    scene.Frames(20);
}

void OpenFromMenu(TestScene& scene, const std::string& button, const std::string& screen) {
    OpenMenu(scene);
    scene.Click(kRing + button + "/Button");
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown(screen); }, 2)) << screen;
}

float Daylight() {
    const EnvironmentSetting& map = *Environment::sun->Get<EnvironmentSetting>();
    return Environment::sun->intensity / map.defaultDirectionalLightIntensity();
}

}  // namespace

TEST(Lobby, ScreensCoverTheMenuAndLeadBackOrHome) {
    TestScene scene("veteran");
    OpenFromMenu(scene, "Chapters", "ChapterCanvas");
    scene.Press(eKey::Escape);
    EXPECT_FALSE(scene.IsShown("ChapterCanvas"));
    EXPECT_TRUE(DotMainMenuCanvas::IsShown());

    scene.Click(std::string(kRing) + "Chapters/Button");
    EXPECT_TRUE(scene.IsShown("ChapterCanvas")) << "what was loaded before opens at once";
    scene.Click("ChapterCanvas/Content/Home");
    EXPECT_FALSE(DotMainMenuCanvas::IsShown());
    EXPECT_FALSE(StackCanvas::IsStacked());
}

TEST(Lobby, TheMenuGrowsWithTheRoadAndOpensAgainWhileItCloses) {
    TestScene scene("loft");
    constexpr const char* kBadge = "LobbyCanvas/Menu/Alarm/AlarmObject";
    EXPECT_TRUE(scene.IsShown(kBadge));
    OpenMenu(scene);
    EXPECT_FALSE(scene.IsShown(kBadge)) << "it would call to close the menu";
    EXPECT_TRUE(scene.IsShown(std::string(kRing) + "Chapters"));
    EXPECT_FALSE(scene.IsShown(std::string(kRing) + "Almanac")) << "opens with chapter 3";
    EXPECT_TRUE(scene.IsShown(std::string(kRing) + "Shop/Button/Alarm/AlarmObject")) << "something is free today";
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

TEST(Lobby, TheMenuIsWholeAtTheEdgeOfTheLanding) {
    TestScene scene("veteran");
    const auto& player = BattleInstanceManager::instance().playerActor;
    player->transform().SetPosition(
        BattleInstanceManager::instance().currentGround->SamplePositionInQuadBound({99, 0, -2}));
    OpenMenu(scene);
    scene.Frames(90);
    for (const Ref<SceneObject>& button : DotMainMenuCanvas::instance().mainMenuButtonTransformList) {
        const float x = Hand::PixelOf(*button).x;
        EXPECT_TRUE(x > 40 && x < float(Screen::size().x) - 40) << button->name << " at " << x;
    }
}

/// Quick displays show more frames than there are physics steps.
TEST(Lobby, TheMenuGoesEvenlyWithWhoeverWalks) {
    TestScene scene("loft");
    OpenMenu(scene);
    scene.Frames(60);
    RoadPlayer player(scene);
    const DotMainMenuCanvas& menu = DotMainMenuCanvas::instance();
    const Transform& button = menu.mainMenuButtonTransformList.front()->transform;
    Vec3 last = button.localPosition(), lastStep(0);
    for (int frame = 0; frame < 60; ++frame) {
        player.WalkTowards({0, 0, 20});
        scene.Frames(1, 1.f / 144);
        const Vec3 step = button.localPosition() - last;
        EXPECT_GE(glm::dot(step, lastStep), 0) << "it trembles in frame " << frame;
        lastStep = step;
        last = button.localPosition();
    }
    EXPECT_GT(Length(lastStep), 0);
}

/// The ring closes while the box covers it already.
TEST(Lobby, TheButtonOfTheChestHidesNobodyBeforeIt) {
    TestScene scene("veteran");
    EndTitle(scene);
    const std::string button = "TreasureChestIndicator/Box/Buttons/Use";
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(button); }, 5));
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    for (const Vec3& place : {Vec3(-2, 0, 2), Vec3(0, 0, 3), Vec3(0, 0, -2)}) {
        hero.transform().SetPosition(place);
        scene.Run(2);
        const Vec2 chest(Hand::PixelOf(*TestScene::Find(button)));
        const Vec2 head(Camera::main()->WorldToScreenPoint(place + kUp));
        EXPECT_TRUE(std::abs(chest.x - head.x) > 90 || std::abs(chest.y - head.y) > 60) << place.x << ", " << place.z;
    }
}

TEST(Lobby, AGoldenButtonHasSomethingToGive) {
    TestScene scene("loft");
    EndTitle(scene);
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
    EventBoard::instance().RefreshBoardOnOff();
    EXPECT_FALSE(isGolden(board, "EventBoardIndicator")) << "today's gift is taken";

    const SceneObject& chest = TreasureChest::instance().object();
    CurrencyData::instance().dia = 1000;
    EXPECT_TRUE(isGolden(chest, "TreasureChestIndicator"));
    CurrencyData::instance().dia = 0;
    EXPECT_FALSE(isGolden(chest, "TreasureChestIndicator")) << "no box can be paid";
}

/// What else there is comes with the next evenings.
TEST(Lobby, ANewcomerIsCalledToOneThingAtATime) {
    TestScene scene("new");
    LongPlay play(scene);
    ASSERT_TRUE(play.PlayRun());
    EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("TreasureChestIndicator/Box/Buttons/Use"); }, 5));
    EXPECT_TRUE(CashShopCanvas::CanPayCharacterBox());
    const auto calls = [] {
        return DotMainMenuCanvas::IsAlarmCashShop() + DotMainMenuCanvas::IsAlarmMail() +
               CumulativeEventData::instance().IsReceivableEvent(CumulativeEventData::NewAccount);
    };
    EXPECT_EQ(calls(), 0);
    ASSERT_TRUE(play.PlayRun());
    EXPECT_EQ(calls(), 1) << "a letter";
    scene.now += kDay;
    scene.Run(5);
    EXPECT_EQ(calls(), 3);
}

TEST(Lobby, GrowthIsSeenFromAfar) {
    TestScene scene("loft");
    EndTitle(scene);
    EXPECT_EQ(TestScene::TextOf("LobbyCanvas/Menu/Growth/Name"), "Osk can gain a level.");
    PlayerData::instance().mainCharacterId = "Actor1002";
    scene.Frames(2);
    EXPECT_EQ(TestScene::TextOf("LobbyCanvas/Menu/Growth/Name"), "Marrit can gain a level.") << "she walks now";
    EXPECT_TRUE(scene.RunUntil([&] { return scene.IsShown("TreasureChestIndicator/Box/Buttons/Use"); }, 3))
        << "he is new and has the Pearls for a box";
    scene.Frames(30);  // until it has grown
    scene.Click("TreasureChestIndicator/Box/Buttons/Use");
    scene.Click("CashShopCanvas/Content/Tabs/TodayTab");
    scene.Press(eKey::Escape);
    scene.Click("TreasureChestIndicator/Box/Buttons/Use");
    EXPECT_TRUE(scene.IsShown("CashShopCanvas/Content/Boxes")) << "wherever he was before";
    scene.Press(eKey::Escape);

    scene.Frames(60);
    scene.Click("LobbyCanvas/Menu/Growth");
    EXPECT_TRUE(scene.RunUntil([] { return CharacterInfoCanvas::IsShown(); }, 2)) << "where the level is bought";
    scene.Press(eKey::Escape);
    EXPECT_FALSE(StackCanvas::IsStacked()) << "one step back to the Landing";
    scene.Click("LobbyCanvas/Menu");
    EXPECT_TRUE(scene.RunUntil([] { return DotMainMenuCanvas::IsShown(); }, 2));
    scene.Frames(2);
    EXPECT_FALSE(scene.IsShown("LobbyCanvas/Menu/Growth")) << "the ring points to it now";
    scene.Press(eKey::Escape);
    CurrencyData::instance().gold = 0;
    scene.Frames(30);
    EXPECT_FALSE(scene.IsShown("LobbyCanvas/Menu/Growth")) << "nobody is called in vain";
}

TEST(Lobby, TheChestOpensBesideTheOpenMenu) {
    TestScene scene("veteran");
    EndTitle(scene);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("TreasureChestIndicator/Box/Buttons/Use"); }, 5));
    OpenMenu(scene);
    EXPECT_LT(Daylight(), 1);
    TestScene::Find("TreasureChestIndicator/Box/Buttons/Use")->Need<Button>().Click();
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("RandomBoxScreenCanvas"); }, 5));
    const auto goOn = [&] {
        for (const char* button : {"CharacterBoxShowCanvas/Panel/Buttons/Done", "CharacterBoxResultCanvas/Panel/Done",
                                   "RandomBoxScreenCanvas/Background"})
            if (TestScene::IsShown(button)) return TestScene::Find(button)->Need<Button>().Click();
    };
    ASSERT_TRUE(scene.RunUntil([&] { return goOn(), !TestScene::IsShown("RandomBoxScreenCanvas"); }, 60));
    scene.Run(3);
    EXPECT_FALSE(StackCanvas::IsStacked()) << "the post would start no run";
    EXPECT_EQ(Daylight(), 1);
    OpenMenu(scene);
    EXPECT_EQ(DotMainMenuCanvas::instance().transform().localScale(), Vec3(1));
}

TEST(Lobby, ANewSceneIsAsBrightAsEver) {
    TestScene scene("veteran");
    OpenMenu(scene);
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    scene.Run(1);
    EXPECT_EQ(Daylight(), 1);
    OpenMenu(scene);
    scene.Click("LobbyCanvas/Menu");
    scene.Run(3);
    EXPECT_EQ(Daylight(), 1);
}

TEST(Lobby, SignsMakeRoomForTitleAndMenuAndComeBack) {
    TestScene scene("veteran");
    const auto areSignsShown = [&] {
        return TestScene::Find("EnergyGaugeCanvas/Offset/Canvas")->Get<Canvas>()->enabled();
    };
    scene.Frames(2);
    EXPECT_FALSE(areSignsShown());
    EndTitle(scene);
    EXPECT_TRUE(areSignsShown());
    OpenMenu(scene);
    EXPECT_FALSE(areSignsShown());
    scene.Click(std::string(kRing) + "Chapters/Button");
    scene.Click("ChapterCanvas/Content/Home");
    scene.Frames(30);
    EXPECT_TRUE(areSignsShown());
}

/// The camera's way to a stage and back must not drag them along.
TEST(Lobby, SignsStandInTheirPlaceWhenAPageCloses) {
    TestScene scene("veteran");
    EndTitle(scene);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("PostSign/Box"); }, 3));
    scene.Frames(60);
    const auto place = [] { return TestScene::Find("PostSign/Box")->transform.position(); };
    const Vec3 before = place();
    UIInstanceManager::instance().ShowCanvasAsync("EquipListCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("EquipListCanvas"); }, 3));
    scene.Frames(90);
    scene.Press(eKey::Escape);
    scene.Frames(3);
    ASSERT_FALSE(TestScene::IsShown("EquipListCanvas"));
    EXPECT_LT(glm::distance(place(), before), 0.05f);
}

TEST(Lobby, AnotherChapterIsChosenAndTheLobbyMovesThere) {
    TestScene scene("loft");
    OpenFromMenu(scene, "Chapters", "ChapterCanvas");
    const auto chapter = [](int index) {
        return TestScene::Find("ChapterCanvas/Content/List/Content")->children()[std::size_t(index)];
    };
    ASSERT_NE(chapter(4), nullptr);
    Hand::Tap(Hand::PixelOf(*chapter(2)));  // the template, chapter 0, chapter 1
    scene.Frames(2);
    scene.Click("ChapterCanvas/Content/Go");
    ASSERT_TRUE(scene.RunUntil([] { return PlayerData::instance().selectedChapter == 1; }, 5));
    scene.RunUntilBuilt();
    EXPECT_EQ(StageManager::instance().playChapter, 1);
}

TEST(Lobby, WhoStrikesFromNearbyWalksUpToThePostThatIsTapped) {
    TestScene scene("loft");
    ASSERT_LT(BattleInstanceManager::instance().playerActor->playerAI->currentAttackRange(), 3);
    Hand::Tap(Vec2(Camera::main()->WorldToScreenPoint(GatePillar::instance().transform().position() + kUp)));
    EXPECT_TRUE(scene.RunUntil([] { return GatePillar::instance().processing(); }, 6));
}

TEST(Lobby, WhatIsTappedInTheWalletSaysWhatItIsFor) {
    TestScene scene("loft");
    EndTitle(scene);
    for (const char* money : {"Gold", "Pearls"}) {
        scene.Click(std::string("LobbyCanvas/Top/Wallet/") + money);
        EXPECT_TRUE(TestScene::IsShown("TooltipCanvas")) << money;
        EXPECT_FALSE(TestScene::IsShown("FullscreenYesNoCanvas")) << "he is asked whether he wants to leave";
        TooltipCanvas::Hide();
        scene.Run(1);
    }
}

TEST(Lobby, ANoteLiesOnNoWordsOfThePage) {
    TestScene scene("veteran");
    EndTitle(scene);
    UIInstanceManager::instance().ShowCanvasAsync("ResearchCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("ResearchCanvas/Panel/Hint"); }, 3));
    scene.Run(1);
    ShowToast("GameUI_NotEnoughGold");
    scene.Frames(2);
    const float note = Hand::PixelOf(*TestScene::Find("ToastCanvas/Toast")).y;
    const float words = Hand::PixelOf(*TestScene::Find("ResearchCanvas/Panel/Hint")).y;
    EXPECT_GT(std::fabs(note - words), 60 * ToastCanvas::instance().Need<Canvas>().scaleFactor());
}

TEST(Lobby, MarksOverTheHarbourSayWhatTheyAre) {
    TestScene scene("veteran");
    EndTitle(scene);
    for (const char* mark : {"EnergyGaugeCanvas/Offset/Canvas/Plate", "DailyBoxGaugeCanvas/Seals"}) {
        ASSERT_TRUE(scene.RunUntil([=] { return TestScene::IsShown(mark); }, 5)) << mark;
        Hand::Tap(Hand::PixelOf(*TestScene::Find(mark)));
        scene.Frames(2);
        EXPECT_TRUE(TestScene::IsShown("ToastCanvas")) << mark;
        EXPECT_TRUE(scene.RunUntil([] { return !TestScene::IsShown("ToastCanvas"); }, 5));
    }
}

TEST(Lobby, HeGoesToAThingWhoseNameIsTapped) {
    TestScene scene("loft");
    EndTitle(scene);
    Hand::Tap(Hand::PixelOf(*TestScene::Find("TimeSpacePortal/Name/Plate")));
    EXPECT_TRUE(scene.RunUntil([] { return TimeSpaceGround::IsShown(); }, 8));
}

TEST(Lobby, TheLoftCallsOnlyOnceForToolsThatAreNoBetter) {
    TestScene scene("loft");
    EndTitle(scene);
    TimeSpaceData& tools = TimeSpaceData::instance();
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
    EXPECT_TRUE(tools.grantNewEquip);
    tools.AutoEquip();
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("AutoEquipResultCanvas"); }, 5));
    scene.Run(2);
    scene.Click("AutoEquipResultCanvas/Dim");
    scene.Run(1);
    goThereAndBack();
    EXPECT_FALSE(tools.grantNewEquip);
}

TEST(Lobby, WhoGoesDownToTheLoftIsNotTakenToTheStageOfHeroes) {
    TestScene scene("loft");
    EndTitle(scene);
    scene.Run(2);  // until the plate has grown
    Hand::Tap(Hand::PixelOf(*TestScene::Find("TimeSpacePortal/Name/Plate")));
    ASSERT_TRUE(scene.RunUntil([] { return bool(TimeSpacePortal::instance().processing); }, 8));
    scene.Click("LobbyCanvas/Menu/Growth");
    ASSERT_TRUE(scene.RunUntil([] { return TimeSpaceGround::IsShown(); }, 8));
    EXPECT_FALSE(TestScene::IsShown("CharacterInfoCanvas"));
}

// A newcomer touches the words themselves.
TEST(Lobby, HeSetsOutWhereverTheSignOfThePostIsTapped) {
    TestScene scene("loft");
    EndTitle(scene);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("PostSign/Box/Plate"); }, 5));
    scene.Run(1);
    const SceneObject& plate = *TestScene::Find("PostSign/Box/Plate");
    const Vec3 end = plate.transform.TransformPoint({plate.Need<Rect>().width() * 0.45f, 0, 0});
    Hand::Tap(Vec2(Camera::main()->WorldToScreenPoint(end)));
    EXPECT_TRUE(scene.RunUntil([] { return GatePillar::instance().processing(); }, 8));
}

// Seen from there, the chest lies behind the end of the name and the badge.
TEST(Lobby, HeGoesFromTheChestToTheLoftWhoseBadgeIsTapped) {
    TestScene scene("loft");
    EndTitle(scene);
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    hero.transform().SetPosition(TreasureChest::instance().transform().position() - kForward * 2.f);
    scene.Run(2);
    const Vec3 badge = TimeSpacePortal::instance().worldCanvas->transform.position();
    Hand::Tap(Vec2(Camera::main()->WorldToScreenPoint(badge)));
    EXPECT_TRUE(scene.RunUntil([] { return TimeSpaceGround::IsShown(); }, 8));
}

TEST(Lobby, HeGoesToTheBoardWhoseBadgeIsTapped) {
    TestScene scene("loft");
    EndTitle(scene);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("EventBoard/News"); }, 3));
    Hand::Tap(Hand::PixelOf(*TestScene::Find("EventBoard/News")));
    EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("EventBoardIndicator/Box/Buttons/Use"); }, 5));
}

TEST(Lobby, HeGoesToTheWayToTheFlatsWhoseSignIsTapped) {
    TestScene scene("veteran");
    EndTitle(scene);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("NodeWarPortal/Panel/Plate"); }, 3));
    const Vec3 portal = TestScene::Find("NodeWarPortal")->transform.position();
    Transform& hero = BattleInstanceManager::instance().playerActor->transform();
    hero.SetPosition(portal - Vec3(2, 0, 2));
    scene.Run(2);
    Hand::Tap(Hand::PixelOf(*TestScene::Find("NodeWarPortal/Panel/Plate")));
    EXPECT_TRUE(scene.RunUntil([&] { return Length(Flat(hero.position() - portal)) < 1.3f; }, 5));
}

TEST(Lobby, OnTheWayToThePostHeWalksRoundWhatStandsThere) {
    TestScene scene("loft");
    const Vec3 post = GatePillar::instance().transform().position();
    const Vec3 hero = BattleInstanceManager::instance().playerActor->transform().position();
    const Ref<SceneObject> wall = SceneObject::Create("Wall");
    wall->Add<BoxCollider>()->SetSize({4, 2, 0.5f});
    wall->transform.SetPose((post + hero) * 0.5f, LookRotation(Flat(post - hero)));
    scene.Frames(2);
    Hand::Tap(Vec2(Camera::main()->WorldToScreenPoint(post + kUp)));
    EXPECT_TRUE(scene.RunUntil([] { return GatePillar::instance().processing(); }, 8));
}

TEST(Lobby, WhoWantsToTryAHardChapterIsAskedOnce) {
    TestScene scene("loft");
    constexpr int kHard = 7;
    const auto tapPost = [&] {
        StageManager::instance().playChapter = kHard;
        scene.Frames(30);
        Hand::Tap(Vec2(Camera::main()->WorldToScreenPoint(GatePillar::instance().transform().position() + kUp)));
        return scene.RunUntil([] { return TestScene::IsShown("FullscreenYesNoCanvas"); }, 4);
    };
    ASSERT_TRUE(tapPost());
    scene.Click("FullscreenYesNoCanvas/Panel/Answers/No");
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_FALSE(tapPost());
}

TEST(Lobby, ARefusedRunCostsNoOil) {
    TestScene scene("loft");
    const int energy = CurrencyData::instance().energy;
    scene.backend->Disturb("EnterGame", {Backend::Disturbance::eKind::Refusal});
    Hand::Tap(Vec2(Camera::main()->WorldToScreenPoint(GatePillar::instance().transform().position() + kUp)));
    ASSERT_TRUE(scene.RunUntil([&] { return CurrencyData::instance().energy < energy; }, 6));
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("ConfirmSpendCanvas"); }, 6)) << "oil is offered";
    scene.Frames(2);
    EXPECT_EQ(CurrencyData::instance().energy, energy);
}

/// The post takes a second to open, and a quick hand is at the mail meanwhile.
TEST(Lobby, ARunBeginsWithoutTheScreensOfTheLobby) {
    TestScene scene("loft");
    Hand::Tap(Vec2(Camera::main()->WorldToScreenPoint(GatePillar::instance().transform().position() + kUp)));
    ASSERT_TRUE(scene.RunUntil([] { return GatePillar::instance().processing(); }, 6));
    OpenFromMenu(scene, "Mail", "MailCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return !CurrentScene::IsInLobby(); }, 10));
    scene.Frames(10);
    EXPECT_FALSE(StackCanvas::IsStacked());
    EXPECT_FALSE(scene.IsShown("MailCanvas"));
    EXPECT_FALSE(scene.IsShown("LobbyCanvas/Menu"));
}

/// The post is opening already, and the one who touched it opens something else.
TEST(Lobby, WhatAQuickHandOpensDoesNotLieOverTheRun) {
    TestScene scene("loft");
    Hand::Tap(Vec2(Camera::main()->WorldToScreenPoint(GatePillar::instance().transform().position() + kUp)));
    ASSERT_TRUE(scene.RunUntil([] { return GatePillar::instance().processing(); }, 6));
    scene.Click("LobbyCanvas/Top/Settings");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("SettingCanvas"); }, 2));
    ASSERT_TRUE(scene.RunUntil([] { return !CurrentScene::IsInLobby(); }, 10));
    scene.Frames(10);
    EXPECT_FALSE(scene.IsShown("SettingCanvas"));
}

TEST(Lobby, AnotherCharacterTakesOver) {
    TestScene scene("loft");
    UIInstanceManager::instance().ShowCanvasAsync("SwapCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("SwapCanvas"); }, 2));
    const std::string before = BattleInstanceManager::instance().playerActor->actorId;
    scene.Click("SwapCanvas/Content/Go");
    ASSERT_TRUE(scene.RunUntil([&] { return BattleInstanceManager::instance().playerActor->actorId != before; }, 5));
    EXPECT_FALSE(scene.IsShown("SwapCanvas"));
    scene.Frames(10);
    EXPECT_EQ(PlayerData::instance().mainCharacterId, before) << "only for now";
}

/// By itself, and because somebody walks up at the same moment.
TEST(Lobby, ACalloutThatIsCalledTwiceGoesWithItsChest) {
    TestScene scene("veteran");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("TreasureChestIndicator"); }, 5));
    TreasureChest::instance().SetAutoShowIndicatorRemainTime(0.1f);
    scene.Frames(30);
    TreasureChest::instance().object().SetActive(false);
    EXPECT_FALSE(TestScene::IsShown("TreasureChestIndicator"));
}

TEST(Lobby, SealsOpenTheDailyBoxAndTheRewardIsBooked) {
    TestScene scene("veteran");
    EndTitle(scene);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("TreasureChestIndicator/Box/Buttons/Use"); }, 5));
    const int boxes = PlayerData::instance().secondDailyBoxFillCount;
    scene.Click("TreasureChestIndicator/Box/Buttons/Use");
    ASSERT_TRUE(scene.RunUntil([] { return PlayerData::instance().sharedDailyBoxOpened; }, 5));
    EXPECT_EQ(scene.CountCalls("OpenDailyBox"), 1);
    EXPECT_EQ(PlayerData::instance().sealCount, 0);
    EXPECT_NE(PlayerData::instance().secondDailyBoxFillCount, boxes);
}

TEST(Lobby, LettersBringWhatTheySay) {
    TestScene scene("loft");
    const int pearls = CurrencyData::instance().dia;
    const int letters = MailData::instance().GetReceivableMailPresentCount();
    ASSERT_GT(letters, 0);
    OpenFromMenu(scene, "Mail", "MailCanvas");
    scene.Click("Take");
    ASSERT_TRUE(scene.RunUntil([=] { return MailData::instance().GetReceivableMailPresentCount() < letters; }, 5));
    EXPECT_GT(CurrencyData::instance().dia, pearls);
}

TEST(Lobby, OneButtonTakesLetterAfterLetter) {
    TestScene scene("loft");
    OpenFromMenu(scene, "Mail", "MailCanvas");
    for (int letters = MailData::instance().GetReceivableMailPresentCount(); letters > 0; --letters) {
        scene.Click("MailCanvas/Content/TakeFirst");
        ASSERT_TRUE(scene.RunUntil([=] { return MailData::instance().GetReceivableMailPresentCount() < letters; }, 1));
    }
    EXPECT_FALSE(TestScene::IsShown("MailCanvas/Content/TakeFirst"));
    scene.Frames(60);
    EXPECT_EQ(scene.TextOf("MailCanvas/Content/Wallet/Pearls/Value"),
              FormatText("{0:N0}", {CurrencyData::instance().dia}));
}

TEST(Lobby, TheLastLetterThatLapsesLeavesAnEmptyBox) {
    TestScene scene("loft");
    std::vector<MyMailData>& letters = MailData::instance().listMyMailData;
    const auto withReward = std::find_if(letters.begin(), letters.end(), [](const MyMailData& letter) {
        const MailCreateInfo* info = MailData::instance().FindCreateMailInfo(letter.id);
        return info && !info->tp.empty();
    });
    ASSERT_NE(withReward, letters.end());
    MyMailData last = *withReward;
    const int days = MailData::instance().FindCreateMailInfo(last.id)->ti;
    last.rcvDat = UtcText(ServerTime::UtcNow() + 3 * kSecond - days * kDay);
    letters = {last};
    OpenFromMenu(scene, "Mail", "MailCanvas");
    EXPECT_FALSE(TestScene::IsShown("MailCanvas/Content/Empty"));
    scene.now += 3 * kSecond;
    EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("MailCanvas/Content/Empty"); }, 1));
    EXPECT_FALSE(TestScene::IsShown("MailCanvas/Content/TakeFirst"));
}

/// Whoever is drawn again may open a page of his, long before his points suffice for more.
TEST(Lobby, TheMenuPointsToSomebodyWhoCameAgain) {
    TestScene scene("loft");
    LobbyCanvas& lobby = LobbyCanvas::instance();
    for (int button = 0; button < DotMainMenuCanvas::kButtonCount; ++button)
        lobby.RefreshAlarmObject(DotMainMenuCanvas::eButtonType(button), false);
    const auto isMarked = [] { return TestScene::IsShown("LobbyCanvas/Menu/Alarm/AlarmObject"); };
    ASSERT_FALSE(isMarked());
    UIInstanceManager::instance().ShowCanvasAsync("CharacterBoxResultCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return CharacterBoxResultCanvas::IsShown(); }, 2));
    const std::string hero = PlayerData::instance().mainCharacterId;
    LobbyDropInfo reward;
    reward.listCharacterPpRequest = {{.pp = 20, .add = 2, .actorId = hero}};
    CharacterBoxResultCanvas::instance().RefreshInfo(reward);
    EXPECT_FALSE(isMarked());
    reward.listCharacterTrpRequest = {{.trp = 1, .actorId = hero}};
    CharacterBoxResultCanvas::instance().RefreshInfo(reward);
    EXPECT_TRUE(isMarked());
}

/// The shop can be reached without the menu.
TEST(Lobby, TheMenuCallsNoLongerForAGiftThatWasTaken) {
    TestScene scene("loft");
    EndTitle(scene);
    for (int button = DotMainMenuCanvas::Character; button < DotMainMenuCanvas::kButtonCount; ++button)
        LobbyCanvas::instance().RefreshAlarmObject(DotMainMenuCanvas::eButtonType(button), false);
    const auto isMarked = [] { return TestScene::IsShown("LobbyCanvas/Menu/Alarm/AlarmObject"); };
    ASSERT_TRUE(isMarked());
    UIInstanceManager::instance().ShowCanvasAsync("CashShopCanvas");
    scene.Run(1);
    scene.Click("CashShopCanvas/Content/Tabs/TodayTab");
    scene.Run(1);
    scene.Click("Shelves/Free");
    scene.Run(3);
    scene.Press(eKey::Escape);
    scene.Frames(5);
    EXPECT_FALSE(isMarked());
}

TEST(Lobby, AnErrandIsChosenAndPaid) {
    TestScene scene("veteran");
    QuestData& quests = QuestData::instance();
    UIInstanceManager::instance().ShowCanvasAsync("QuestSelectCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("QuestSelectCanvas"); }, 2));
    scene.Frames(2);
    scene.Click("QuestSelectCanvas/Panel/Other/Choose");
    ASSERT_TRUE(scene.RunUntil([&] { return quests.currentQuestStep == QuestData::Proceeding; }, 5));
    EXPECT_EQ(quests.currentQuestIndex, 1);
    EXPECT_FALSE(scene.IsShown("QuestSelectCanvas"));

    UIInstanceManager::instance().ShowCanvasAsync("QuestInfoCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("QuestInfoCanvas"); }, 2));
    scene.Frames(2);
    scene.Click("QuestInfoCanvas/Panel/Buttons/Claim");
    EXPECT_EQ(scene.CountCalls("CompleteQuest"), 0) << "not done yet";
}

TEST(Lobby, AfterTheLastChapterANoticeComesAndPlayGoesOn) {
    TestScene scene("veteran");
    EventManager& events = EventManager::instance();
    events.OnEventClearHighestChapter(BattleInstanceManager::instance().GetCachedGlobalConstantInt("ChaosChapterLimit"),
                                      "");
    events.OnLobby();
    ASSERT_TRUE(scene.RunUntil([] { return OkCanvas::IsShown(); }, 10));
    RoadPlayer player(scene);
    EXPECT_TRUE(player.PlayUntil([] { return !CurrentScene::IsInLobby(); }, 60));
}
