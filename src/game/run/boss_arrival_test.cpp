/*
 * Checks that a boss leaves the player time to read his card when he arrives. The tests bring a
 * hero to a boss by different ways: straight to his map, lamp by lamp, or a second time after a
 * return scroll. Most then hand over to one shared check, which lets the hero play on and looks in
 * every frame at what is on screen while the card is visible. Another test looks only at the words
 * of the message.
 */
#include <algorithm>
#include <set>

#include "data/stage_rows.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/account/client_save_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/gauges/head_place.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

namespace {

// Looked up anew at each call, so the checks get the present hero even after the run has led back
// to an earlier stage.
PlayerActor& Hero() {
    return *BattleInstanceManager::instance().playerActor;
}

// Compares heights only, so a box beside the figure counts as covering it too. With a box from 600
// to 700 and a figure from 300 to 620, 600 lies below the head and 700 above the feet, which makes
// an overlap.
bool Covers(const Rect& box, const FigureOnScreen& figure) {
    const float low = box.transform().TransformPoint({0, box.area().min.y, 0}).y;
    const float high = box.transform().TransformPoint({0, box.area().max.y, 0}).y;
    return low < figure.head.y && high > figure.feet.y;
}

// Ground that is marked counts as danger before any blow falls, and so does a monster in its
// attack state without a mark.
bool IsDanger() {
    return WarnedGround::instance().IsAny() ||
           std::ranges::any_of(BattleInstanceManager::instance().GetLiveMonsterList(), [](const auto& monster) {
               return monster && monster->actionController->mecanimState->IsState(eMecanimState::Attack);
           });
}

/// What to do about him, while it is read. It may touch his hat.
bool IsTrickOnBoss() {
    const BattleToastCanvas& trick = BattleToastCanvas::instance();
    // A message that is up but wholly transparent hides nothing.
    if (!trick.IsShown() || trick.canvasGroup->alpha == 0) return false;
    return std::ranges::any_of(BattleInstanceManager::instance().GetLiveMonsterList(), [&](const auto& monster) {
        constexpr float kBelowHat = 0.75f;
        if (!monster || !monster->bossMonster) return false;
        FigureOnScreen boss(*monster);
        // Lowers the head to three quarters of his height, which is what leaves the hat free: with
        // feet at 400 and head at 600, only a box that begins below 550 counts.
        boss.head = Lerp(boss.feet, boss.head, kBelowHat);
        return Covers(*Rect::Around(*trick.messageText->object().parent()), boss);
    });
}

/// He walks up to the boss of the stage, who is to strike soon after his card has gone, and not before.
void ExpectTimeToRead(RoadPlayer& player) {
    constexpr float kLeastRead = 1.2f, kMostUntilDanger = 5;
    ArmHero(*StageManager::instance().currentStageTableData, 100);
    ChangeActorStatusAffector::Add(Hero(), eActorStatus::AttackAddRate, -0.99f);
    ASSERT_TRUE(player.PlayUntil(&BossMonsterGaugeCanvas::IsShow, 20));
    const CanvasGroup& name = *BossMonsterGaugeCanvas::instance().namePlate;
    const CanvasGroup& skills = TestScene::Find("LobbyCanvas/Top/Level")->Need<CanvasGroup>();
    const CanvasGroup& card = *name.object().parent()->Get<CanvasGroup>();
    const BattleToastCanvas& trick = BattleToastCanvas::instance();
    float read = 0;
    bool isDangerBelow = false, isHeroBelow = false, isBossBelow = false, isBarBelow = false, hasBegun = false;
    // Runs once per frame and does two jobs: while the card is visible it gathers what must not
    // happen, and afterwards it waits for the first danger. The flags are only ever set, so a
    // single bad frame is enough to fail the checks below.
    const auto isStruckAfterwards = [&] {
        // Both alphas have to be above zero, as the name vanishes with the card around it even if
        // its own alpha stays at 1.
        const bool isRead = name.alpha * card.alpha > 0;
        // Until the card has been seen, read is 0 and danger does not end the wait. Without that
        // condition an early mark on the ground would pass for the strike that should follow the
        // reading.
        if (!isRead) return read > 0 && IsDanger();
        read += Time::delta();
        isDangerBelow |= IsDanger();
        isBossBelow |= IsTrickOnBoss();
        isBarBelow |= skills.alpha > 0;
        hasBegun |= Hero().actionController->mecanimState->IsState(eMecanimState::Attack) ||
                    BossMonsterGaugeCanvas::instance().gauge->activeSelf();
        const FigureOnScreen hero(Hero());
        isHeroBelow |= Covers(name.Need<Rect>(), hero) ||
                       (trick.IsShown() && Covers(*Rect::Around(*trick.messageText->object().parent()), hero));
        return false;
    };
    // The limit includes the time of reading: if the card stays for 2 seconds, the boss has 3 left
    // in which to become dangerous.
    EXPECT_TRUE(player.PlayUntil(isStruckAfterwards, kMostUntilDanger));
    EXPECT_GT(read, kLeastRead);
    EXPECT_FALSE(isDangerBelow);
    EXPECT_FALSE(isHeroBelow);
    EXPECT_FALSE(isBossBelow);
    EXPECT_FALSE(isBarBelow);
    EXPECT_FALSE(hasBegun) << "his health comes with the fight, and both when his name has left";
    // The gauge was forbidden while the card could be read, but has to be there by the time he
    // strikes.
    EXPECT_TRUE(BossMonsterGaugeCanvas::instance().gauge->activeSelf());
}

/// Each boss once, where he waits first.
std::vector<std::string> MapsOfBosses() {
    TestScene scene;
    std::vector<std::string> maps;
    std::set<std::string> known;
    // The insertion succeeds only for a name not met before, so of several maps with the same boss
    // the first in the table is taken.
    for (const MapTableData& map : TableDataManager::instance().mapTable.dataArray)
        if (!map.bossName.empty() && known.insert(map.bossName).second) maps.push_back(map.mapId);
    return maps;
}

}  // namespace

// The ground turned red below the words that said what to do about it, and they lay over the hero.
TEST(BossArrival, NobodyStrikesWhileTheCardOfABossIsRead) {
    constexpr int kRoad = 11, kBossStage = 4;
    const std::vector<std::string> maps = MapsOfBosses();
    // Guards against a list that has come out short, with which the loop would pass while testing
    // next to nothing.
    EXPECT_GT(maps.size(), 40u);
    for (const std::string& map : maps) {
        SCOPED_TRACE(map);
        TestScene scene("new");
        Screen::SetSizeWithoutWindow({540, 960});
        EnterRun(scene);
        OpenChapter(scene, kRoad, false);
        RoadPlayer player(scene);
        VisitMap(scene, map, kBossStage);
        ExpectTimeToRead(player);
    }
}

TEST(BossArrival, NorOnOpenWater) {
    constexpr int kOpenWater = 18, kBossLamp = 6;
    TestScene scene("new");
    Screen::SetSizeWithoutWindow({540, 960});
    EnterRun(scene);
    OpenChapter(scene, kOpenWater, true);
    // Goes through the lamps in order, the last of them being the boss's own, instead of jumping
    // to his map.
    for (int lamp = 1; lamp <= kBossLamp; ++lamp) VisitStage(scene, lamp);
    RoadPlayer player(scene);
    ExpectTimeToRead(player);
}

// "Level 57 advised. Floods all but the light of…" stood there.
TEST(BossArrival, WhoeverIsTooWeakForHimReadsNothingButWhatToDo) {
    constexpr int kOpenWater = 18, kBossLamp = 6;
    TestScene scene("new");
    EnterRun(scene);
    OpenChapter(scene, kOpenWater, true);
    for (int lamp = 1; lamp <= kBossLamp; ++lamp) VisitStage(scene, lamp);
    ASSERT_TRUE(RoadPlayer(scene).PlayUntil(&BossMonsterGaugeCanvas::IsShow, 20));
    const std::string words = TestScene::TextOf("BattleToastCanvas/Toast/Message");
    EXPECT_NE(words, "");
    // A line break would mean that something else stands below the advice, so the text has to be a
    // single line as well as not empty.
    EXPECT_EQ(words.find('\n'), std::string::npos) << words;
}

TEST(BossArrival, NorWhenALifelineHasLedBackToHim) {
    constexpr int kRoad = 5, kBossStage = 9;
    TestScene scene("veteran");
    Screen::SetSizeWithoutWindow({540, 960});
    OpenChapter(scene, kRoad, false);
    EnterRun(scene);
    VisitStage(scene, kBossStage - 1);
    // The point is saved one stage before the boss, at stage 8, and that is the stage the test
    // later waits to be led back to.
    StageManager::instance().SaveReturnScrollPoint();
    VisitStage(scene, kBossStage);
    Hero().EnableAI(false);
    // Leaves him a ten-thousandth of his health, and with his AI off he does not fight for it, so
    // the fall that calls for the return scroll comes soon.
    Hero().actorStatus->SetHpRatio(1e-4f);
    ASSERT_TRUE(scene.RunUntil([] { return ClientSaveData::instance().returnScroll(); }, 60));
    // Exists is asked first, because the condition is also tried in frames in which there may be
    // no stage manager.
    const auto isBack = [] { return StageManager::Exists() && StageManager::instance().playStage == kBossStage - 1; };
    ASSERT_TRUE(scene.RunUntil(isBack, 20));
    ASSERT_TRUE(scene.RunUntilBuilt());
    // This is the second arrival at the same boss within one run, and the card has to be given as
    // much time as at the first.
    VisitStage(scene, kBossStage);
    RoadPlayer player(scene);
    ExpectTimeToRead(player);
}
