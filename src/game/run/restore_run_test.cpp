/*
 * Breaks off runs and checks in what state they are taken up. There are two ways back:
 * KillAndStartAgain followed by a yes in the lobby, and a fall in battle that sets returnScroll
 * and rebuilds the scene at an earlier stage. Many tests write into ClientSaveData or the actors
 * directly to reach a state quickly, then let the game restore it. After a fall they first wait
 * for the flag, then for the stage number, then for the finished build, because the StageManager
 * may be missing in between.
 */
#include <algorithm>

#include "data/stage_rows.h"
#include "engine/core/settings.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"

#include "game/account/client_save_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/fade_canvas.h"
#include "game/basics/dialogs_testing.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/defence_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/boss_pace.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/gauges/damage_canvas.h"
#include "game/battle/growth_lately.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/run/gate_pillar.h"
#include "game/run/pause_canvas.h"
#include "game/run/pause_canvas_list_item.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

namespace {

/// What is offered, and how often.
std::vector<std::string> Offer() {
    // The names stand for the whole offer: equal lists before and after mean the same cards in the
    // same order.
    std::vector<std::string> cards;
    for (const char* card : {"First", "Second", "Third"})
        cards.push_back(TestScene::TextOf(fmt::format("LevelUpIndicatorCanvas/Content/Cards/{}/Words/Name", card)));
    return cards;
}

}  // namespace

/// A run that was left in the middle of a choice offers the same again. Until then the post does not rise.
TEST(RestoreRun, ComesBackToAnOpenChoice) {
    TestScene scene("loft");
    RoadPlayer player(scene);
    EnterRun(scene);
    // Brings each foe close to its end, so that the choice comes after a short fight.
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
        monster->actorStatus->SetHpRatio(0.01f);
    ASSERT_TRUE(player.PlayUntil([] { return LevelUpIndicatorCanvas::IsShow(); }, 60));
    player.StandStill();
    scene.Run(2);
    const std::vector<std::string> offer = Offer();
    // Two offers without text would be equal as well and would prove nothing.
    EXPECT_NE(offer.front(), "");

    scene.KillAndStartAgain();
    scene.Run(1);
    scene.Click("YesNoCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntil([] { return LevelUpIndicatorCanvas::IsShow(); }, 20));
    scene.Run(2);
    EXPECT_EQ(Offer(), offer);
    EXPECT_EQ(StageManager::instance().playStage, 1);
    // The choice was open because the foes were beaten, so none may stand there again.
    EXPECT_TRUE(BattleInstanceManager::instance().GetLiveMonsterList().empty());
    EXPECT_FALSE(GatePillar::IsShown());
    // Playing on makes the choice, and only then may the post rise.
    ASSERT_TRUE(player.PlayUntil([] { return GatePillar::IsShown(); }, 20));
    EXPECT_TRUE(GatePillar::instance().floorText->text.starts_with("1 / ")) << "the lamp that he has lit";
}

/// The back key neither asks on the way whether to leave the game, nor does the pause tell him that he has lost all.
TEST(RestoreRun, WhoeverPausesOnArrivalSeesHisPerks) {
    TestScene scene("loft");
    EnterRun(scene);
    // Written straight into the save, without winning the perks first. The menu must show two
    // cells for these two ids.
    ClientSaveData::instance().levelPackData = R"(["AtkBest","SideShot"])";
    scene.KillAndStartAgain();
    scene.Run(1);
    scene.Click("YesNoCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntil(
        [&] {
            // No key is pressed while this dialog is up, so the test cannot dismiss it by chance;
            // if it stayed, the wait would run out.
            if (!TestScene::IsShown("FullscreenYesNoCanvas")) scene.Press(eKey::Escape);
            return PauseCanvas::IsShown();
        },
        20));
    scene.Run(1);
    std::vector<PauseCanvasListItem*> perks;
    PauseCanvas::instance().contentRootRectTransform->GetAllInChildren(perks);
    EXPECT_EQ(perks.size(), 2);
    // The hint for an empty list must have gone as well, which shows that the grid was filled
    // again after the perks were restored.
    EXPECT_FALSE(PauseCanvas::instance().emptyLevelPackObject->activeSelf());
}

/// A boss who fell before his helpers stands there again with them, and with the perk that he brings.
TEST(RestoreRun, NoPerkIsWonTwice) {
    TestScene scene("loft");
    EnterRun(scene);
    VisitStage(scene, 3);
    // A perk is owed although the foes of this stage still live. RestoreChoices sets the count to
    // zero in that case, as the perk will be dropped again.
    ClientSaveData::instance().remainLevelPackCount = 1;
    scene.KillAndStartAgain();
    scene.Run(1);
    scene.Click("YesNoCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntil([] { return !BattleInstanceManager::instance().GetLiveMonsterList().empty(); }, 20));
    EXPECT_EQ(ClientSaveData::instance().remainLevelPackCount(), 0);
}

/// It was played by another hero, and could not be taken up.
TEST(RestoreRun, ANewRunHasNothingOfTheOneThatFailed) {
    TestScene scene("veteran");
    EnterRun(scene);
    ClientSaveData::instance().battleActor = "Actor1002";
    scene.KillAndStartAgain();
    scene.Run(1);
    // Set up before the click on Yes, so that taking up the old run is what meets the refusal.
    scene.backend->Disturb("EnterGame", {Backend::Disturbance::eKind::Refusal});
    scene.Click("YesNoCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntil([&] { return scene.CountCalls("EnterGame") == 2; }, 5));
    scene.Run(1);
    ASSERT_TRUE(scene.RunUntilBuilt());
    EnterRun(scene);
    EXPECT_FALSE(CurrentScene::IsInLobby());
    // No message may be left over from the failed attempt once the new run has begun.
    EXPECT_FALSE(Dialogs::Tell());
}

TEST(RestoreRun, IsNotOfferedWhereTheMapsAreNoMore) {
    struct Case {
        std::string_view was, is;
    };
    // Each case replaces one piece of the saved map text, so that it no longer agrees with the
    // maps the game has.
    for (const Case& one : {Case{"BossBasin2", "QuayOfBoats"},               // one has another name,
                            Case{"\"12\"", "\"92\""},                        // the road has become longer,
                            Case{"\"12\"", "\"13\":\"Landing\",\"12\""}}) {  // or shorter
        TestScene scene("loft");
        EnterRun(scene);
        scene.Run(2);
        std::string maps = Settings::GetText("mapData");
        const std::size_t place = maps.find(one.was);
        // Guards the case itself: if the text were not found, nothing would be changed and the run
        // would rightly be offered.
        ASSERT_NE(place, std::string::npos) << maps;
        maps.replace(place, one.was.size(), one.is);
        Settings::Set("mapData", maps);
        // The run counts as resumable before the restart, so what is refused afterwards is due to
        // the changed maps.
        ASSERT_TRUE(ClientSaveData::instance().IsCachedInProgressGame());
        scene.KillAndStartAgain();
        scene.Run(1);
        EXPECT_FALSE(scene.IsShown("YesNoCanvas")) << one.is;
        // The run is given up for good, not just left unmentioned.
        EXPECT_FALSE(ClientSaveData::instance().IsCachedInProgressGame()) << one.is;
    }
}

/// Else the lifeline would only have bought the same fight once more. His hits are counted on. With a sliver left he
/// fell to the first blow of somebody who had just been saved twice.
TEST(RestoreRun, ALifelineLeadsBackToAHurtBossWhoHasRested) {
    constexpr int kHits = 20;
    constexpr float kRested = 0.25f;
    // One value above the rested share and one below: 0.4 stays 0.4, while 0.05 is raised to 0.25.
    for (const float left : {0.4f, 0.05f}) {
        TestScene scene("veteran");
        OpenChapter(scene, 5, false);
        EnterRun(scene);
        StageManager& stages = StageManager::instance();
        int boss = 2;
        // Looks from stage 2 on for the first whose row has a boss bar. The chapter must contain
        // one, or the search has no end.
        while (BattleInstanceManager::instance().GetCachedStageTableData(5, boss, false)->bossHpRatioPer1Line == 0)
            ++boss;
        const auto health = [] {
            const std::vector<Ref<MonsterActor>>& foes = BattleInstanceManager::instance().GetLiveMonsterList();
            return foes.empty() ? 0 : foes.front()->actorStatus->GetHPRatio();
        };
        VisitStage(scene, boss - 1);
        // Saved one stage before the boss, so the fall leads back to boss - 1 and he has to be met
        // a second time.
        stages.SaveReturnScrollPoint();
        VisitStage(scene, boss);
        EXPECT_EQ(health(), 1);
        BattleInstanceManager::instance().GetLiveMonsterList().front()->actorStatus->SetHpRatio(left);
        // Without his AI the hero does not go on shooting, which would move the boss away from the
        // chosen share.
        BattleInstanceManager::instance().playerActor->EnableAI(false);
        HitsHere::instance().Count() = kHits;
        // Not zero: he is still alive, and the next blow of the boss brings the fall about in the
        // regular way.
        BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(0.0001f);
        ASSERT_TRUE(scene.RunUntil([] { return ClientSaveData::instance().returnScroll(); }, 60));
        EXPECT_TRUE(scene.RunUntil([] { return !DamageCanvas::IsShown(); }, 1.5f)) << "dark until he is back";
        int emptyFrames = 0;
        const auto isBack = [&] {
            // A frame is empty when the curtain is almost opaque and the lantern on it almost
            // invisible.
            if (FadeCanvas::IsShown() && FadeCanvas::instance().fadeImage->color.a > 0.95f &&
                FadeCanvas::instance().lantern->color.a < 0.1f)
                ++emptyFrames;
            return StageManager::Exists() && StageManager::instance().playStage == boss - 1;
        };
        ASSERT_TRUE(scene.RunUntil(isBack, 20));
        EXPECT_LE(emptyFrames, 2) << "a screen without anything";
        ASSERT_TRUE(scene.RunUntilBuilt());
        EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("ReturnScrollPointTextIndicator"); }, 3))
            << "what it was";
        // Given only after the return, so he cannot have used it up in the first meeting. That it
        // does not help now comes from the fight being counted as the same.
        BattleInstanceManager::instance().playerActor->skillProcessor->AddLevelPack("LastLight", false, 1);
        VisitStage(scene, boss);
        scene.Run(1);
        EXPECT_FALSE(
            ImmortalWillAffector::CheckImmortal(*BattleInstanceManager::instance().playerActor->affectorProcessor))
            << "once in a fight, and this is still the same";
        // The tolerance leaves room for what little happens in the second since the boss appeared.
        EXPECT_NEAR(health(), std::max(left, kRested), 0.005f);
        // At least as many, since further hits may have fallen in the meantime.
        EXPECT_GE(HitsHere::instance().Count(), kHits);
        EXPECT_TRUE(BossMonsterGaugeCanvas::IsShow());
        EXPECT_FALSE(BossMonsterGaugeCanvas::IsArriving()) << "nobody wants to see him come a second time";
        EXPECT_GT(BattleManager::instance().GetDamageCountOnStage(), 0) << "nobody is unhurt who has fallen to him";
        // The Wrong Moon stood for 55 seconds, then for 40 more with a quarter of his bar.
        const MonsterActor& foe = *BattleInstanceManager::instance().GetLiveMonsterList().front();
        const float hp = foe.actorStatus->GetValue(eActorStatus::MaxHp);
        // Even a blow as large as his whole bar goes in as more than a fiftieth of it.
        EXPECT_GT(BossPace::instance().Soften(hp, foe), 0.02f * hp) << "he has shown what he can do";
        PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
        hero.EnableAI(false);
        // The comma expression heals the hero at each check and then yields false, so this runs
        // the full time and the hero outlives it.
        scene.RunUntil([&] { return hero.actorStatus->SetHpRatio(1), false; }, 6);
        EXPECT_GT(foe.weariness(), 1.8f);
    }
}

/// He has met no well yet, and learns from the whole fight.
TEST(RestoreRun, WhoFallsToTheFirstBossTriesAgainAtOnce) {
    constexpr int kBoss = 4;
    TestScene scene("new");
    EnterRun(scene);
    // Starts one stage early, and no return point is saved on the way. That is what sets this fall
    // apart from the one above.
    VisitStage(scene, kBoss - 1);
    RoadPlayer player(scene);
    const auto foes = [] { return BattleInstanceManager::instance().GetLiveMonsterList(); };  // each scene has its own
    ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == kBoss; }, 90));
    ASSERT_TRUE(scene.RunUntil([&] { return !foes().empty(); }, 10));
    // Half a bar is clearly apart from the 0.9 demanded at the end, so a boss who kept his wounds
    // would be noticed.
    foes().front()->actorStatus->SetHpRatio(0.5f);
    player.StandStill();
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    hero.EnableAI(false);
    hero.actorStatus->SetHpRatio(1e-6f);
    ASSERT_TRUE(scene.RunUntil([] { return ClientSaveData::instance().returnScroll(); }, 60));
    // Even without a saved point he comes back to the stage before the boss, not to the beginning.
    ASSERT_TRUE(
        scene.RunUntil([] { return StageManager::Exists() && StageManager::instance().playStage == kBoss - 1; }, 20));
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == kBoss; }, 20)) << "the way back";
    ASSERT_TRUE(scene.RunUntil([&] { return !foes().empty(); }, 10));
    scene.Run(1);
    // Not exactly 1, because the hero may have hit him during the second that has passed.
    EXPECT_GT(foes().front()->actorStatus->GetHPRatio(), 0.9f);
}

namespace {

// Puts another map in the place of the one planned for a lamp, both in the running plan and in the
// saved text. It has to be called before that stage is visited, and the lamp's present map must
// occur in the plan, since the result of find is used unchecked.
void PutOnRoad(const std::string& room, int lamp) {
    StageDataManager& plan = StageDataManager::instance();
    std::string maps = plan.GetCachedMapData(), saved = Settings::GetText("mapData");
    const std::string before = plan.GetCachedMap(lamp);
    maps.replace(maps.find(before), before.size(), room);
    plan.SetCachedMapData(maps);
    // The maps end at the first closing brace of the saved text. That part is replaced, and
    // whatever follows it is kept.
    Settings::Set("mapData", saved.replace(0, saved.find('}') + 1, maps));
}

/// Nobody fights twice for the same lamp.
void FallBehindWonFight(TestScene& scene, bool isBoss, const std::string& room = "") {
    OpenChapter(scene, 5, false);
    EnterRun(scene);
    int won = 2;
    // Takes the first stage from 2 on that has a boss bar, or has none, as isBoss asks.
    while ((BattleInstanceManager::instance().GetCachedStageTableData(5, won, false)->bossHpRatioPer1Line > 0) !=
           isBoss)
        ++won;
    VisitStage(scene, won - 1);
    StageManager::instance().SaveReturnScrollPoint();
    // After the return point is saved and before the stage is entered, so that the stage is
    // already built from the new map.
    if (!room.empty()) PutOnRoad(room, won);
    VisitStage(scene, won);
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil(
        [] {
            // Done at each check: the hero is kept at full health and the foes near their end, so
            // the fight is short and cannot be lost.
            BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(1);
            // Foes already at or below the hundredth are left alone, since setting it again would
            // heal them.
            for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
                if (monster->actorStatus->GetHPRatio() > 0.01f) monster->actorStatus->SetHpRatio(0.01f);
            return ClientSaveData::instance().gatePillar();
        },
        90));
    player.StandStill();
    // Kept from the moment of the victory, to see after the return that the same stage has not
    // paid twice.
    const int points = ClientSaveData::instance().clearPoint();
    // The fall happens farther on, in a stage without a power source, so stages that have one are
    // passed over.
    VisitStage(scene, won + 1);
    while (StageManager::instance().spawnPowerSourcePrefab) VisitStage(scene, StageManager::instance().playStage + 1);
    BattleInstanceManager::instance().playerActor->EnableAI(false);
    scene.Run(2);  // what a won stage gives back comes first
    BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(1e-6f);
    ASSERT_TRUE(scene.RunUntil([] { return ClientSaveData::instance().returnScroll(); }, 60));
    // The point was saved at won - 1, yet he comes back to the won stage itself.
    ASSERT_TRUE(
        scene.RunUntil([&] { return StageManager::Exists() && StageManager::instance().playStage == won; }, 20));
    ASSERT_TRUE(scene.RunUntilBuilt());
    ASSERT_TRUE(scene.RunUntil([] { return GatePillar::IsShown(); }, 5)) << "there is nothing left to do";
    EXPECT_TRUE(BattleInstanceManager::instance().GetLiveMonsterList().empty());
    EXPECT_EQ(BattleInstanceManager::instance().playerActor->actorStatus->GetHPRatio(), 1);
    EXPECT_EQ(ClientSaveData::instance().clearPoint(), points) << "it is won once";
    // Portals are expected only if a room was named: the other two callers pass none and must see
    // none.
    EXPECT_EQ(scene.IsShown("Portal"), !room.empty());
    EXPECT_TRUE(player.PlayUntil([&] { return StageManager::instance().playStage == won + 1; }, 30)) << "the way on";
}

}  // namespace

TEST(RestoreRun, ALifelineLeadsBackToBehindABeatenBoss) {
    TestScene scene("veteran");
    // The first stage with a boss is won and then left behind, with the road as it was planned.
    FallBehindWonFight(scene, true);
}

TEST(RestoreRun, ALifelineLeadsBackToBehindAWonRoom) {
    TestScene scene("veteran");
    // The same with the first stage that has no boss bar.
    FallBehindWonFight(scene, false);
}

/// They are made of what comes after the room.
TEST(RestoreRun, PortalsStandInARoomToWhichALifelineLeadsBack) {
    TestScene scene("veteran");
    // The named room is put on the road in place of the planned one, which also switches the check
    // for portals to expecting them.
    FallBehindWonFight(scene, false, "Piers8B");
}

/// One answer is enough for all walks.
TEST(ReturnScrollPoint, TiesTheNextLinesByItself) {
    TestScene scene("veteran");
    constexpr int kWell = 8;
    const char* button = "ReturnScrollPointIndicator/Box/Save";
    // Both walks go through the same steps, so the earlier answer is the only thing that can make
    // the second differ.
    const auto walkToWell = [&] {
        OpenChapter(scene, 9, false);
        EnterRun(scene);
        // A new run begins without a point. Otherwise the saved point at the end could be left
        // over from the walk before.
        EXPECT_FALSE(StageManager::instance().IsSavedReturnScrollPoint());
        VisitStage(scene, kWell);
        scene.Run(1);
    };
    walkToWell();
    ASSERT_TRUE(scene.IsShown(button));
    scene.Click(button);
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("ReturnScrollConfirmCanvas/Panel/Yes"); }, 5));
    scene.Click("ReturnScrollConfirmCanvas/Panel/Yes");
    EXPECT_TRUE(StageManager::instance().IsSavedReturnScrollPoint());
    // Ends the first run in the save before the scene is loaded anew, so that the second walk
    // starts as a run of its own.
    ClientSaveData::instance().OnEndGame();
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    walkToWell();
    // The button is gone because the point was already saved on arrival, without a click.
    EXPECT_FALSE(scene.IsShown(button));
    EXPECT_TRUE(StageManager::instance().IsSavedReturnScrollPoint());
}
