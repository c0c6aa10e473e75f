/*
 * Plays hero trials in whole test scenes, from the result of a road to the choice of who walks
 * next. A RoadPlayer plays on until a condition holds or the time is up, while the tests watch
 * experienceActor, the live monsters and the visible canvases. Some tests reach the trial through
 * the buttons, others call HeroTrialCanvas::Begin themselves, and the last one opens the choice
 * without any fight.
 */
#include "game/lobby/hero_trial_canvas.h"

#include <algorithm>

#include "data/json.h"
#include "engine/render/scene/environment.h"
#include "game/account/currency_data.h"
#include "game/account/event_manager.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/lobby/lobby_testing.h"
#include "game/lobby/recruit_canvas.h"
#include "game/run/result/battle_result_canvas.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

namespace {

// The buttons under it are reached by adding "Lead" or "Stay".
const std::string kChoice = "RecruitCanvas/Panel/Choice/";

// The id has to be in the table, as the pointer that was found is dereferenced unasked.
const ActorTableData& RowOf(const std::string& actorId) {
    return *TableDataManager::instance().FindActorTableData(actorId);
}

// ASSERT_TRUE needs a function that returns void and leaves only that function when it fails.
void SetOut(RoadPlayer& player) {
    ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
}

/// His walk has just won that road, on which somebody has waited.
void WinRoadBefore(int chapter) {
    // The stage is set to the last one first, so the event and the refreshed result both meet a
    // road walked to its end.
    StageManager::instance().playStage = StageManager::instance().GetCurrentMaxStage();
    EventManager::instance().OnEventClearHighestChapter(chapter, "");
    BattleResultCanvas::instance().RefreshChapterInfo("");
}

}  // namespace

TEST(HeroTrial, WhoeverJoinsFightsAtOnceAndThenThePlayerSaysWhoWalks) {
    for (const char* answer : {"Lead", "Stay"}) {
        SCOPED_TRACE(answer);
        // Each answer gets its own scene, because "Lead" changes who the main character is.
        TestScene scene("loft");
        RoadPlayer player(scene);
        SetOut(player);
        PlayerData& account = PlayerData::instance();
        // The leader is a copy, so it still names the old one after the account has changed.
        const std::string leader = account.mainCharacterId, newcomer = "Actor0211";
        scene.backend->ChangeAccount(Json::Object({{"characters", Json::Object({{newcomer, Json::Object()}})}}));
        CurrencyData::instance().gold = 100'000;
        WinRoadBefore(RowOf(newcomer).joinsAtChapter);
        ASSERT_TRUE(player.PlayUntil([] { return TestScene::IsShown("BattleResultCanvas/Panel/Gains/Exit"); }, 20));
        scene.Run(0.5f);
        EXPECT_FALSE(TestScene::IsShown("BattleResultCanvas/Panel/Gains/Next/Lead"))
            << "he would choose a level and get a fight, and then the level of somebody else";
        scene.Click("BattleResultCanvas/Panel/Gains/Exit");
        // Both are needed: experienceActor is set in Enter, but the foes are called only
        // afterwards, in Fight.
        const auto strikes = [] {
            const auto& foes = BattleInstanceManager::instance().GetLiveMonsterList();
            return BattleInstanceManager::instance().experienceActor && !foes.empty();
        };
        ASSERT_TRUE(scene.RunUntil(strikes, 1)) << "nobody wants to wait for that";
        EXPECT_EQ(BattleInstanceManager::instance().experienceActor->actorId, newcomer);
        // The trial puts him on the field without touching the account; that waits for the answer.
        EXPECT_EQ(account.mainCharacterId, leader) << "he was not asked yet";
        ASSERT_TRUE(player.PlayUntil(
            [] {
                // The toast is shown again at each check while he fights, so one is up until the
                // very end of the trial. Leave has to switch it off before the next canvas comes.
                const bool fights = bool(BattleInstanceManager::instance().experienceActor);
                if (fights) BattleToastCanvas::instance().ShowToast("Too far", 60);
                return TestScene::IsShown("RecruitCanvas");
            },
            30));
        EXPECT_LT(Environment::lamps, 0.5f) << "he is revealed in a moment";
        EXPECT_FALSE(TestScene::IsShown("BattleToastCanvas")) << "it would hang over his face";
        ASSERT_TRUE(player.PlayUntil([] { return TestScene::IsShown(kChoice + "Lead"); }, 30));
        scene.Run(1.5f);
        SendNext(scene, answer);
        ASSERT_TRUE(scene.RunUntil([] { return CurrentScene::IsInLobby(); }, 10));
        // The answer is made a std::string, since comparing two const char* would compare
        // addresses and not letters.
        EXPECT_EQ(account.mainCharacterId, std::string(answer) == "Lead" ? newcomer : leader);
    }
}

/// The trial was the only button.
TEST(HeroTrial, WhoWantsToTryThemLaterSaysAtOnceWhoWalks) {
    TestScene scene("loft");
    RoadPlayer player(scene);
    SetOut(player);
    PlayerData& account = PlayerData::instance();
    // Assigned from right to left, so all three chapters of account and stage are 3, and the
    // company is recalled for chapter 4 below.
    const int chapter = account.highestPlayChapter = account.selectedChapter = StageManager::instance().playChapter = 3;
    // He must not be among the account's heroes already, or there would be nobody left to join.
    std::erase_if(account.listCharacterData, [](const CharacterDataPtr& hero) { return hero->actorId == "Actor0211"; });
    StageManager::instance().playStage = StageManager::instance().GetCurrentMaxStage();
    BattleResultCanvas::instance().RefreshChapterInfo("");
    EventManager::instance().RecallCompany(chapter + 1);
    // The button is named Keep, but in this case it has to carry the label for later.
    const std::string later = "BattleResultCanvas/Panel/Gains/Keep";
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(later); }, 20));
    EXPECT_EQ(TestScene::TextOf(later + "/Label"), GetString("SystemUI_Later"));
    scene.Run(1.5f);
    scene.Click(later);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kChoice + "Lead"); }, 5));
    // Enter would have set it, so an empty one at the choice shows that no trial is running.
    EXPECT_FALSE(BattleInstanceManager::instance().experienceActor);
}

TEST(HeroTrial, EverybodyHasShownWhatHeDoesBeforeItGetsLong) {
    // Two fights of 12 with pauses of 0.3 and 0.6 would take 24.9, so a hero passes only if at
    // least one fight ends early, by fallen foes or by his ultimate.
    constexpr float kInTime = 15;
    TestScene scene("veteran");
    RoadPlayer player(scene);
    SetOut(player);
    for (const ActorTableData& hero : TableDataManager::instance().actorTable.dataArray) {
        // Begin may not be called for a row without foes.
        if (!HeroTrialCanvas::IsFor(hero)) continue;
        SCOPED_TRACE(hero.actorId);
        bool isOver = false;
        HeroTrialCanvas::Begin(hero, [&] { isOver = true; });
        // EXPECT and not ASSERT, so that one slow hero does not keep the others from their turn;
        // the trace names him.
        EXPECT_TRUE(player.PlayUntil([&] { return isOver; }, kInTime));
        // The callback comes after Leave, which has cleared the field, so none of the flock may be
        // left for the next hero.
        EXPECT_TRUE(BattleInstanceManager::instance().GetLiveMonsterList().empty());
    }
}

TEST(HeroTrial, NobodyComesWhoWasStillOnHisWayToTheWalk) {
    TestScene scene("veteran");
    RoadPlayer player(scene);
    EnterRun(scene);
    // The trial begins in the middle of a visited map, where monsters of the walk may still be
    // due.
    VisitMap(scene, "BellPit1", 2);
    bool isOver = false;
    HeroTrialCanvas::Begin(RowOf("Actor0211"), [&] { isOver = true; });
    // Call marks its own foes with summonMonster, so a live one without the mark belongs to the
    // walk. Before experienceActor is set such monsters are no disturbance, as the field may not
    // have been cleared yet.
    const auto isDisturbed = [] {
        const BattleInstanceManager& battle = BattleInstanceManager::instance();
        return battle.experienceActor &&
               std::ranges::any_of(battle.GetLiveMonsterList(), [](const auto& foe) { return !foe->summonMonster; });
    };
    // Stops at whichever comes first. A disturbance ends the wait with isOver still false, and the
    // next line then fails.
    EXPECT_TRUE(player.PlayUntil([&] { return isOver || isDisturbed(); }, 15));
    EXPECT_TRUE(isOver);
}

/// "The new hero is a teaser of six seconds, then back to the old one": one touch goes on with him, and none is
/// advised.
TEST(HeroTrial, OneTouchGoesOnWithEitherOfBoth) {
    TestScene scene("loft");
    EndTitle(scene);
    PlayerData& player = PlayerData::instance();
    const std::string newcomer = "Actor0201";
    // The newcomer is made one level stronger than the leader, so there would be a reason to
    // advise him, and still neither button may do so.
    player.GetCharacterData(newcomer)->powerLevel = player.GetCharacterData(player.mainCharacterId)->powerLevel + 1;
    UIInstanceManager::instance().ShowCanvasAsync("RecruitCanvas",
                                                  [=] { RecruitCanvas::instance().ShowCanvas(newcomer); });
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kChoice + "Lead"); }, 10));
    scene.Run(1);
    for (const char* who : {"Stay", "Lead"}) EXPECT_FALSE(TestScene::IsShown(kChoice + who + "/Advised")) << who;
    EXPECT_NE(player.mainCharacterId, newcomer) << "unasked";
    scene.Click(kChoice + "Lead");
    // Both must come from the single click: he is the main character, and the canvas has closed.
    EXPECT_TRUE(scene.RunUntil([&] { return player.mainCharacterId == newcomer && !RecruitCanvas::IsShown(); }, 5));
}
