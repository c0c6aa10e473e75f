/*
 * Plays whole visits to the Flats in a test scene, from the portal in the lobby to the result
 * screen and back. The tests act through a player helper, clicks and taps, then compare screens,
 * account data and the number of calls made to the back end. Several of them load the lobby again
 * at the end to prove that the booked state survives a new login. The other cases cover entering
 * and leaving the ring, paying, falling, the sledge, screens left open and the light, and the last
 * test plays one level after another.
 */
#include "data/nodewar_rows.h"
#include "data/utc_time.h"
#include "engine/core/game_time.h"
#include "engine/core/scene.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/light.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/widgets/energy_bar.h"
#include "engine/ui/widgets/text.h"
#include "game/account/account_testing.h"
#include "game/basics/current_scene.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/widgets/hurry_button.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/gauges/player_gauge_canvas.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/battle/team.h"
#include "game/lobby/lobby_testing.h"
#include "game/nodewar/flats_player_testing.h"
#include "game/nodewar/node_war_exit_area.h"
#include "game/nodewar/node_war_ground.h"
#include "game/nodewar/node_war_portal.h"
#include "game/run/gate_pillar.h"
#include "game/run/road_player_testing.h"

namespace {

/// Back to the lobby, with an account that is read anew: what the client has booked is what the back end has.
void ExpectSameAfterLogin(TestScene& scene) {
    // Taken before the reset, since afterwards the client knows nothing of its own and must read
    // everything again.
    const std::string state = AccountTest::State();
    PlayerData::instance().ResetData();
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_EQ(AccountTest::State(), state);
}

}  // namespace

TEST(NodeWar, IsWonByTheRules) {
    TestScene scene("fog");
    FlatsPlayer player(scene);
    // Remembered before entering, so that the gains below can be checked as differences.
    const int gold = CurrencyData::instance().gold, dia = CurrencyData::instance().dia;
    ASSERT_TRUE(player.Enter());
    ASSERT_TRUE(player.ChooseLevel(true));
    const EnergyBar& health = *PlayerGaugeCanvas::instance().energyBar;
    EXPECT_EQ(health.value(), health.maxValue()) << "whatever this place lends him";
    // The exit appears only after the first task is done, so its existence marks the step to the
    // second phase.
    ASSERT_TRUE(player.FightUntil([] { return NodeWarExitArea::Exists(); }, 300)) << "ten embers";
    ASSERT_TRUE(player.FightUntil([&] { return scene.CountCalls("EndNodeWar") > 0; }, 300)) << "a hundred monsters";

    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("RandomBoxScreenCanvas"); }, 10));
    // The box gets time to play before the click that sends it away.
    scene.Run(4);
    scene.Click("RandomBoxScreenCanvas/Background");
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("NodeWarResultCanvas/Panel/Exit"); }, 20));
    EXPECT_EQ(scene.TextOf("NodeWarResultCanvas/Panel/Level"), "LEVEL 1");
    // 2.4 times 27 is 64.8, and the fraction is dropped: 64.
    EXPECT_EQ(scene.TextOf("NodeWarResultCanvas/Panel/Gains/First/Value"), "+64") << "2.4 times 27 in chapter VI";
    EXPECT_EQ(scene.TextOf("NodeWarResultCanvas/Panel/Gains/Gold/Value"), "+100");
    // Both gains shown on the result screen must be in the wallet already, 164 together, before he
    // leaves that screen.
    EXPECT_EQ(CurrencyData::instance().gold, gold + 64 + 100);
    EXPECT_EQ(CurrencyData::instance().dia, dia + 20);

    scene.Click("NodeWarResultCanvas/Panel/Exit/Button");
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(CurrentScene::IsInLobby());
    EXPECT_EQ(PlayerData::instance().nodeWarClearLevel, 1);
    // The lobby is loaded once more with an empty client. The next check then reads what was
    // stored and not what was left in memory.
    ExpectSameAfterLogin(scene);
    EXPECT_TRUE(PlayerData::instance().nodeWarCleared) << "once a day";

    // For diamonds once more.
    ASSERT_TRUE(player.WalkUntil(
        NodeWarPortal::instance().transform().position(),
        [&] { return scene.IsShown("NodeWarEnterAgainIndicator/Box/Button"); }, 10));
    scene.Click("NodeWarEnterAgainIndicator/Box/Button");
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("ConfirmSpendCanvas"); }, 3));
    scene.Frames(5);
    scene.Click("ConfirmSpendCanvas/Panel/Pay");
    scene.Frames(5);
    // Paying opens the way again by taking back the mark that today's walk is done.
    EXPECT_FALSE(PlayerData::instance().nodeWarCleared);
    EXPECT_FALSE(scene.IsShown("ConfirmSpendCanvas"));
}

TEST(NodeWar, TakesNobodyWhoStandsAtTheEdgeOfItsRing) {
    TestScene scene("veteran");
    PlayerData::instance().nodeWarCleared = false;
    NodeWarPortal& ring = NodeWarPortal::instance();
    // The ring must take over the changed mark before anyone steps on it.
    ring.RefreshRemainTime();
    // The outer place comes first, while the ring has not taken him yet: 1.1 away he is left
    // alone, 0.5 away he is taken.
    for (const auto& [aside, isTaken] : {std::pair{1.1f, false}, {0.5f, true}}) {
        BattleInstanceManager::instance().playerActor->transform().SetPosition(ring.transform().position() -
                                                                               kForward * aside);
        scene.Run(1);
        EXPECT_EQ(ring.enteredPortal, isTaken) << aside;
    }
}

/// On the Landing a tap on the ground strikes and leads nowhere.
TEST(NodeWar, WhoTapsToGetAwayIsLeftInPeaceAndToldHowToLeave) {
    TestScene scene("veteran");
    PlayerData::instance().nodeWarCleared = false;
    NodeWarPortal& ring = NodeWarPortal::instance();
    ring.RefreshRemainTime();
    BattleInstanceManager::instance().playerActor->transform().SetPosition(ring.transform().position());
    ASSERT_TRUE(scene.RunUntil([&] { return ring.enteredPortal; }, 2));
    scene.Frames(2);
    EXPECT_EQ(TestScene::TextOf("PortalGauge/Words"), "You set out soon. Drag to walk away.");
    // The tap lands beside him but does not move him, so he still stands in the ring when it lets
    // him go.
    TapAt({0, 0, -2});
    ASSERT_TRUE(scene.RunUntil([&] { return !ring.enteredPortal; }, 1));
    // For these 5 he is left in peace although he has not moved. The ring takes him again within
    // the 3 that follow, so the pause lasts between 5 and 8 in all.
    scene.Run(5);
    EXPECT_FALSE(ring.enteredPortal);
    EXPECT_TRUE(scene.RunUntil([&] { return ring.enteredPortal; }, 3)) << "he stays";
}

TEST(NodeWar, NobodyPaysForAWalkThatIsFreeAgain) {
    TestScene scene("fog");
    FlatsPlayer player(scene);
    // An entry dated now counts as today's walk, so the ring offers the paid one.
    PlayerData::instance().OnRecvNodeWarInfo(UtcText(scene.now));
    NodeWarPortal::instance().RefreshRemainTime();
    ASSERT_TRUE(player.WalkUntil(
        NodeWarPortal::instance().transform().position(),
        [&] { return scene.IsShown("NodeWarEnterAgainIndicator/Box/Button"); }, 10));
    scene.Click("NodeWarEnterAgainIndicator/Box/Button");
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("ConfirmSpendCanvas"); }, 3));
    // Start of the day plus one day less 240 seconds is 23:56. The open question must close by
    // itself this near to midnight, when the walk becomes free.
    scene.now = UtcMidnight(UtcDateOf(scene.now)) + kDay - 240 * kSecond;
    scene.Frames(5);
    EXPECT_FALSE(scene.IsShown("ConfirmSpendCanvas")) << "so little time is not worth it";
    // Once the day has changed, the offer must be gone and the walk unused, without anything
    // having been paid.
    scene.WatchMidnight();
    EXPECT_FALSE(scene.IsShown("NodeWarEnterAgainIndicator"));
    EXPECT_FALSE(PlayerData::instance().nodeWarCleared);
}

TEST(NodeWar, WhoFallsGoesHomeWithNothing) {
    TestScene scene("veteran");
    FlatsPlayer player(scene);
    const int gold = CurrencyData::instance().gold;
    // Kept to show later that accepting the offer lowers it by exactly one.
    const int level = PlayerData::instance().nodeWarCurrentLevel;
    ASSERT_TRUE(player.Enter());
    // Repeating the level instead of going for the next one is what brings up the offer to step
    // down after a defeat.
    ASSERT_TRUE(player.ChooseLevel(false));
    const Ref<PlayerActor> hero = BattleInstanceManager::instance().playerActor;
    hero->EnableAI(false);  // strikes nobody down
    // One hundredth of his health is left, so that he falls soon.
    hero->actorStatus->SetHpRatio(0.01f);
    ASSERT_TRUE(scene.RunUntil([hero] { return hero->actorStatus->IsDie(); }, 120)) << "who stands still is struck";
    scene.Run(2);  // his fall is slowed down
    // Left of the middle at half height. Only the tap itself matters here, since it is meant to
    // hurry the rest along.
    Hand::Tap(Vec2(Screen::size()) * Vec2(0.3f, 0.5f));
    scene.Frames(1);
    EXPECT_TRUE(HurryButton::IsHurried()) << "he has seen it";
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("NodeWarResultCanvas/Panel/Exit"); }, 10));
    // A defeat is reported as a cancelled walk, and only once even though he tapped during it.
    EXPECT_EQ(scene.CountCalls("CancelNodeWar"), 1);

    // He has failed where he stood already: one level down is offered.
    scene.Click("YesNoCanvas/Panel/Yes");
    scene.Frames(5);
    EXPECT_EQ(PlayerData::instance().nodeWarCurrentLevel, level - 1);
    // Neither the fall nor the lower level may bring or cost any gold.
    EXPECT_EQ(CurrencyData::instance().gold, gold);
    scene.Click("NodeWarResultCanvas/Panel/Exit/Button");
    ASSERT_TRUE(scene.RunUntilBuilt());
    ExpectSameAfterLogin(scene);
    EXPECT_FALSE(PlayerData::instance().nodeWarCleared) << "he may try again today";
}

/// Shots may still be on their way to the post while the portal takes their shooter away.
TEST(NodeWar, IsNotEnteredTogetherWithARun) {
    TestScene scene("veteran");
    FlatsPlayer player(scene);
    // Waits until the portal is already processing the entry, which is the moment when a hit on
    // the post could start a run as well.
    ASSERT_TRUE(player.WalkUntil(
        NodeWarPortal::instance().transform().position(), [] { return bool(NodeWarPortal::instance().processing); },
        15));
    GatePillar& post = GatePillar::instance();
    // The post is marked as aimed at and then struck by his own side, as if a shot fired earlier
    // had just arrived.
    BattleInstanceManager::instance().postAimedAt = true;
    post.OnStruck(Team::DefaultAlly, Time::now());
    scene.Run(2);
    // Exactly one of the two entries may reach the back end, and it is the one that began first.
    EXPECT_EQ(scene.CountCalls("EnterNodeWar"), 1);
    EXPECT_EQ(scene.CountCalls("EnterGame"), 0);
}

/// Before the first step there is time for another hero, who has everything that the first one had, and for a sledge.
TEST(NodeWar, ASledgeBringsMoreHomeWithWhomeverOneWalks) {
    TestScene scene("veteran");
    FlatsPlayer player(scene);
    ASSERT_TRUE(player.Enter());
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("NodeWarBoostIndicator/Box/Button"); }, 5));
    CurrencyData& wallet = CurrencyData::instance();
    // Read before paying: the purchase must cost 50 diamonds and add 5 sledges.
    const int dia = wallet.dia, sledges = PlayerData::instance().nodeWarBoostRemainCount;
    scene.Click("NodeWarBoostIndicator/Box/Button");
    scene.Run(0.5f);
    scene.Click("NodeWarBoostInfoCanvas/Panel/Pay");
    EXPECT_EQ(wallet.dia, dia - 50);
    EXPECT_EQ(PlayerData::instance().nodeWarBoostRemainCount, sledges + 5);

    // Held on to, so that the swap can be recognised by a different actor taking this place.
    const Ref<PlayerActor> first = BattleInstanceManager::instance().playerActor;
    scene.Click("PlayerIndicatorCanvas/Box/Swap");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("SwapCanvas"); }, 3));
    scene.Click("SwapCanvas/Content/Go");
    ASSERT_TRUE(scene.RunUntil([&] { return BattleInstanceManager::instance().playerActor != first; }, 5));
    // The new hero must hold the same three packs without having collected them himself.
    EXPECT_EQ(BattleInstanceManager::instance().playerActor->skillProcessor->GetLevelPackStackCount("AtkBest"), 3);

    const int gold = wallet.gold;
    ASSERT_TRUE(player.ChooseLevel(false));
    // Asked only after ChooseLevel, because no row is selected before he has left the circle.
    const int reward =
        PlayerData::instance().GoldOfToday(BattleManager::instance().GetSelectedNodeWarTableData()->repeatRewardGold);
    ASSERT_TRUE(player.FightUntil([&] { return scene.CountCalls("EndNodeWar") > 0; }, 600));
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("RandomBoxScreenCanvas"); }, 10));
    scene.Run(4);
    scene.Click("RandomBoxScreenCanvas/Background");
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("NodeWarResultCanvas/Panel/Exit"); }, 20));
    EXPECT_FALSE(scene.IsShown("LobbyCanvas/Top/Wallet")) << "this is not the lobby";
    // With a sledge the walk brings three times the usual gold: a reward of 100 would add 300.
    EXPECT_EQ(wallet.gold, gold + 3 * reward);
    // Five were bought and this walk used one, which leaves four more than at the start.
    EXPECT_EQ(PlayerData::instance().nodeWarBoostRemainCount, sledges + 4);
}

/// One thumb walks on while the other opens something.
TEST(NodeWar, NothingStaysOpenBeyondTheFirstStep) {
    TestScene scene("veteran");
    FlatsPlayer player(scene);
    ASSERT_TRUE(player.Enter());
    // A second helper keeps the stick pushed to the right while the loop below opens screens.
    RoadPlayer thumb(scene);
    thumb.Walk(kRight);
    scene.Frames(1);
    for (const char* screen : {"SwapCanvas", "NodeWarBoostInfoCanvas"}) {
        UIInstanceManager::instance().ShowCanvasAsync(screen);
        // The limit is short so that both screens are open before he has crossed the edge of the
        // circle.
        ASSERT_TRUE(scene.RunUntil([=] { return TestScene::IsShown(screen); }, 0.3f));
    }
    // A selected row is the sign that he has stepped out. From then on both screens must be
    // closed.
    ASSERT_TRUE(scene.RunUntil([] { return BattleManager::instance().GetSelectedNodeWarTableData(); }, 3));
    EXPECT_FALSE(scene.IsShown("SwapCanvas"));
    EXPECT_FALSE(scene.IsShown("NodeWarBoostInfoCanvas"));
}

TEST(NodeWar, WhoGoesHomeWhileTheExitAwakesFindsTheLobbyInItsOwnLight) {
    TestScene scene("veteran");
    // Measured in the lobby before the Flats change the light, since this is the value that has to
    // come back.
    const float daylight = Environment::sun->intensity;
    FlatsPlayer player(scene);
    ASSERT_TRUE(player.Enter());
    ASSERT_TRUE(player.ChooseLevel(false));
    const auto& monsters = BattleInstanceManager::instance().GetLiveMonsterList();
    // OnSacrifice below needs a living monster, so one has to appear first.
    ASSERT_TRUE(scene.RunUntil([&] { return !monsters.empty(); }, 10));
    // The exit is placed by hand to spare the test the whole first phase.
    BattleInstanceManager::instance().GetCachedObject(NodeWarGround::instance().nodeWarExitPortalPrefab, {9, 0, 9},
                                                      kNoRotation);
    // The same monster is given again and again until the exit has its full number and begins to
    // awake.
    for (int i = 0; i < NodeWarExitArea::SacrificeMax; ++i) NodeWarExitArea::instance().OnSacrifice(*monsters.front());
    scene.Run(2);
    // Proves that the light was really dimmed; otherwise the last check would pass without showing
    // anything.
    EXPECT_LT(Environment::sun->intensity, 0.7f * daylight);
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    // Some time passes in the lobby, so that a change of light still running from the Flats would
    // show.
    scene.Run(3);
    EXPECT_FLOAT_EQ(Environment::sun->intensity, daylight);
}

class EverySquare : public testing::TestWithParam<int> {};

/// Whoever comes there can be beaten out in the open, and comes near enough to be beaten.
TEST_P(EverySquare, OfTheFlatsCanBeWon) {
    TestScene scene("veteran");
    PlayerData& owned = PlayerData::instance();
    // Everything below the wanted level counts as cleared, so that going for the next one leads
    // exactly there.
    owned.nodeWarClearLevel = owned.nodeWarCurrentLevel = GetParam() - 1;
    // Strength grows with the level: 18 for level 1, 54 for level 10.
    owned.GetCharacterData(owned.mainCharacterId)->powerLevel = 14 + 4 * GetParam();  // as people are by then
    // The actor was built with the old power level and has to work out his values again.
    BattleInstanceManager::instance().playerActor->actorStatus->InitializeActorStatus();
    FlatsPlayer player(scene);
    ASSERT_TRUE(player.Enter());
    ASSERT_TRUE(player.ChooseLevel(true));
    EXPECT_EQ(BattleManager::instance().GetSelectedNodeWarTableData()->level, GetParam());
    EXPECT_TRUE(player.FightUntil([&] { return scene.CountCalls("EndNodeWar") > 0; }, 600));
}

// The end of the range is not included, so levels 1 to 10 are played.
INSTANTIATE_TEST_SUITE_P(Levels, EverySquare, testing::Range(1, 11));
