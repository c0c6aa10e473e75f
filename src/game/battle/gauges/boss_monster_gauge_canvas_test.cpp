/*
 * Checks the gauge that two bosses share: how their summed health fills its sliders, how lost
 * health falls off as a piece, and when notes, the name plate, the headshot word and the music
 * change. The fixture places both bosses, sets the length of a line in its own stage row and
 * passes health changes on through SetHp. To replay an entrance, a test switches the gauge's
 * object off and calls InitializeGauge again.
 */
#include "game/battle/gauges/boss_monster_gauge_canvas.h"

#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "engine/core/game_time.h"
#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/energy_bar.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/player_data.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_hud_testing.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/floating_damage_text.h"
#include "game/battle/gauges/gauge_bite.h"
#include "game/battle/gauges/monster_hp_gauge.h"
#include "game/battle/gauges/player_gauge_canvas.h"
#include "game/battle/gauges/skill_slot_icon.h"
#include "game/battle/group_monster.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

namespace {

struct BossGauge : testing::Test {
    void SetUp() override {
        // The stage manager is pointed at a copy in the fixture, so tests can change the length of
        // a line without touching the shared table.
        row = *StageManager::instance().currentStageTableData;
        StageManager::instance().currentStageTableData = &row;
        for (MonsterActor*& boss : bosses) {
            boss = &scene.AddMonster("Puddle", {4, 0, 6});
            scene.Frames(2);
            boss->bossMonster = true;
            // One line holds two thirds of one boss's health. Two unhurt bosses make 2 / (2/3) = 3
            // lines, so a pair of ratios gives (first + second) * 1.5 lines.
            row.bossHpRatioPer1Line = boss->actorStatus->GetHP() * 2 / 3 / row.standardHp;  // three lines in all
            BossMonsterGaugeCanvas::InitializeGauge(*boss);
        }
        SetHp(1, 1);
    }
    // OnChangedHP is called for one boss after the other, so a change of both ratios reaches the
    // gauge in two steps. Where a single blow matters, tests change only the first ratio.
    void SetHp(float first, float second) {
        const float ratios[] = {first, second};
        for (int i = 0; i < 2; ++i) {
            bosses[i]->actorStatus->SetHpRatio(ratios[i]);
            BossMonsterGaugeCanvas::OnChangedHP(*bosses[i]);
        }
    }

    BattleScene scene;
    StageTableData row;
    MonsterActor* bosses[2] = {};
};

}  // namespace

// The question slider shows the share of the third line: (5/6 + 1) * 1.5 = 2.75 gives 0.75. At (1
// + 1/6) * 1.5 = 1.75 its text goes, and the second line holds 0.75.
TEST_F(BossGauge, ShowsTwoLinesAndLeavesOpenWhatLiesBeyond) {
    BossMonsterGaugeCanvas& gauge = BossMonsterGaugeCanvas::instance();
    EXPECT_TRUE(gauge.questionText->activeSelf());
    EXPECT_NEAR(gauge.questionSlider->value(), 1, 1e-3);
    SetHp(5 / 6.f, 1);  // 2.75 lines
    EXPECT_NEAR(gauge.questionSlider->value(), 0.75f, 1e-3) << "each hit is seen";
    SetHp(1, 1 / 6.f);  // 1.75 lines
    EXPECT_FALSE(gauge.questionText->activeSelf());
    EXPECT_NEAR(gauge.hpRatio1Slider->value(), 1, 1e-3);
    EXPECT_NEAR(gauge.hpRatio2Slider->value(), 0.75f, 1e-3);
    SetHp(0.2f, 0);
    EXPECT_NEAR(gauge.hpRatio1Slider->value(), 0.3f, 1e-3);
    EXPECT_EQ(gauge.hpRatio2Slider->value(), 0);
    SetHp(1e-4f, 0);
    EXPECT_GT(gauge.hpRatio1Slider->value(), 0.05f) << "whoever still strikes doesn't look dead";
}

// The piece's anchors run over both lines as one width, so lines are halved: 1.75 lines end at
// 0.875, and (0.8 + 1/6) * 1.5 = 1.45 lines at 0.725. The blow between them is the piece from
// 0.725 to 0.875.
TEST_F(BossGauge, WhatABlowTookFallsOffInOnePiece) {
    const SceneObject& bite = BossMonsterGaugeCanvas::instance().bite->object();
    const auto expectPiece = [&](float from, float to) {
        ASSERT_TRUE(bite.activeSelf());
        EXPECT_NEAR(bite.Get<Rect>()->anchorMin().x, from, 1e-3);
        EXPECT_NEAR(bite.Get<Rect>()->anchorMax().x, to, 1e-3);
    };
    scene.Run(2.2f);    // his entrance
    SetHp(1, 1 / 6.f);  // 1.75 lines
    scene.Run(1);
    EXPECT_FALSE(bite.activeSelf());
    SetHp(0.8f, 1 / 6.f);
    expectPiece(0.725f, 0.875f);
    // Two small blows bring the sum down to 1.39 lines, which is 0.695. The first piece keeps its
    // place meanwhile, and theirs appears after it has fallen.
    SetHp(0.78f, 1 / 6.f);
    SetHp(0.76f, 1 / 6.f);
    expectPiece(0.725f, 0.875f);
    scene.Run(0.55f);
    expectPiece(0.695f, 0.725f);  // the small ones of a hail in one
    // A big blow replaces the small piece at once and starts where that one ended; its lower end
    // is (0.4 + 1/6) * 1.5 / 2 = 0.425.
    SetHp(0.4f, 1 / 6.f);
    expectPiece(0.425f, 0.695f);
    scene.Run(1);
    EXPECT_FALSE(bite.activeSelf());
}

// With longer lines the same health makes only 3 / 1.9, about 1.58 lines. After InitializeGauge
// both lines have to read full all the same.
TEST_F(BossGauge, IsFullForWhoeverIsUnhurt) {
    row.bossHpRatioPer1Line *= 1.9f;
    SetHp(1, 1);
    BossMonsterGaugeCanvas::InitializeGauge(*bosses[0]);
    const BossMonsterGaugeCanvas& gauge = BossMonsterGaugeCanvas::instance();
    EXPECT_FALSE(gauge.questionText->activeSelf());
    EXPECT_NEAR(gauge.hpRatio1Slider->value(), 1, 1e-3);
    EXPECT_NEAR(gauge.hpRatio2Slider->value(), 1, 1e-3);
}

TEST_F(BossGauge, NobodySeesANoteThatSaysNothing) {
    BattleToastCanvas& note = BattleToastCanvas::instance();
    note.Withdraw("Too far.");
    EXPECT_TRUE(!note.object().activeSelf() || note.canvasGroup->alpha == 0);
}

// The note has 9 seconds and is followed for 3 + 0.5 + 3 = 6.5, so it still has time left when it
// comes back after the entrance.
TEST_F(BossGauge, LeavesThePictureToABossWhoArrives) {
    BattleToastCanvas& note = BattleToastCanvas::instance();
    note.ShowToast("Fresh legs.", 9);
    scene.Run(3);
    EXPECT_EQ(note.canvasGroup->alpha, 1);
    BossMonsterGaugeCanvas::instance().object().SetActive(false);
    BossMonsterGaugeCanvas::InitializeGauge(*bosses[0]);
    scene.Run(0.5f);
    EXPECT_EQ(note.canvasGroup->alpha, 0) << "his name stands there";
    scene.Run(3);
    EXPECT_EQ(note.canvasGroup->alpha, 1);
}

// The map name of the stage picks the text: BossBasin1Scoop has to bring MonsterDesc_Scoop. The
// note stands below the name plate yet in the top quarter of the screen, and is gone 3.2 seconds
// after he came.
TEST_F(BossGauge, WhatHelpsAgainstHimGoesWithHim) {
    BossMonsterGaugeCanvas::instance().object().SetActive(false);
    PlayerData::instance().highestPlayChapter = StageManager::instance().playStage = 1;
    StageDataManager::instance().SetCachedMapData(R"({"1":"BossBasin1Scoop"})");
    BossMonsterGaugeCanvas::InitializeGauge(*bosses[0]);
    scene.Run(1);
    const BattleToastCanvas& note = BattleToastCanvas::instance();
    const SceneObject& plate = *note.messageText->object().parent();
    const float name = BossMonsterGaugeCanvas::instance().namePlate->transform().position().y;
    EXPECT_EQ(note.messageText->text, GetString("MonsterDesc_Scoop"));
    EXPECT_EQ(note.canvasGroup->alpha, 1) << "together with his name";
    EXPECT_LT(plate.transform.position().y, name);
    const float place = plate.transform.position().y;
    EXPECT_GT(place, 0.75f * float(Screen::size().y)) << "between him and the hero they fight";
    scene.Run(2.2f);
    EXPECT_FALSE(note.object().activeSelf()) << "it is said once";
    // This time a warning comes after half a second. The note has to stay, below the gauge, until
    // this boss dies, although the other one lives on.
    BossMonsterGaugeCanvas::instance().object().SetActive(false);
    BossMonsterGaugeCanvas::InitializeGauge(*bosses[0]);
    scene.Run(0.5f);
    Instantiate(LoadNow("WarningCircle"));
    scene.Run(0.5f);
    EXPECT_TRUE(note.object().activeSelf()) << "nobody has read it yet";
    EXPECT_LT(plate.transform.position().y, BossMonsterGaugeCanvas::instance().gauge->transform.position().y);
    bosses[0]->actorStatus->AddHP(-1e9f);
    scene.Run(0.1f);
    EXPECT_FALSE(note.object().activeSelf());
}

// "Asleep. Strike now!" stood over red ground that covered half of the floor.
TEST_F(BossGauge, TheCallToStrikeLeavesWithHisNextAttack) {
    Animator& animator = *bosses[0]->actionController->animator;
    const SceneObject& note = BattleToastCanvas::instance().object();
    animator.CrossFade(AnimatorHash("Pant"), 0.05f);
    ASSERT_TRUE(scene.RunUntil([&] { return note.activeSelf(); }, 1));
    animator.CrossFade(AnimatorHash("Rouse"), 0.05f);
    EXPECT_TRUE(scene.RunUntil([&] { return !note.activeSelf(); }, 0.3f));
}

TEST_F(BossGauge, HisNameLeavesTheGroundToHisFirstWarning) {
    BossMonsterGaugeCanvas& gauge = BossMonsterGaugeCanvas::instance();
    gauge.object().SetActive(false);
    BossMonsterGaugeCanvas::InitializeGauge(*bosses[0]);
    gauge.namePlate->object().SetActive(true);
    scene.Run(1);
    EXPECT_EQ(gauge.namePlate->alpha, 1);
    Instantiate(LoadNow("WarningCircle"));
    scene.Run(0.3f);
    EXPECT_EQ(gauge.namePlate->alpha, 0);
}

// Whoever ran up to him struck somebody behind a large plate.
TEST_F(BossGauge, HisNameLeavesHimOnceItIsRead) {
    AddCamera();
    BossMonsterGaugeCanvas& gauge = BossMonsterGaugeCanvas::instance();
    // Replays the entrance with both bosses at one place and tells if the plate is still visible
    // after 1.1 + 0.85 = 1.95 seconds. In both cases it must have full alpha at 1.1.
    const auto isSeenLate = [&](const Vec3& place) {
        gauge.object().SetActive(false);
        for (MonsterActor* boss : bosses) boss->transform().SetPosition(place);
        BossMonsterGaugeCanvas::InitializeGauge(*bosses[0]);
        gauge.namePlate->object().SetActive(true);
        scene.Run(1.1f);
        EXPECT_EQ(gauge.namePlate->alpha, 1);
        scene.Run(0.85f);
        return gauge.namePlate->alpha > 0;
    };
    EXPECT_TRUE(isSeenLate({0, 0, 12}));
    // The second place is the ground behind the plate on the screen, so the plate must stand where
    // the first run left it. With an origin 10 high and a direction of -0.5 in y, the ratio is
    // -20, and 20 steps along the ray reach height 0.
    const Ray ray = Camera::main()->ScreenPointToRay(Vec2(gauge.namePlate->transform().position()));
    EXPECT_FALSE(isSeenLate(ray.origin - ray.direction * (ray.origin.y / ray.direction.y)));
}

// In the same stage a note returns after the entrance. Here playStage goes up, so the note belongs
// to the stage before and must be gone after 4 of its 9 seconds.
TEST_F(BossGauge, WhatWasSaidInTheRoomBeforeGoesWhenABossComes) {
    BattleToastCanvas& note = BattleToastCanvas::instance();
    note.ShowToast("You drank from the well.", 9);
    scene.Run(0.5f);
    BossMonsterGaugeCanvas::instance().object().SetActive(false);
    ++StageManager::instance().playStage;
    BossMonsterGaugeCanvas::InitializeGauge(*bosses[0]);
    scene.Run(3.5f);
    EXPECT_FALSE(BattleToastCanvas::IsShown());
}

TEST_F(BossGauge, NobodyReadsThatTheBossFellInOneBlow) {
    FloatingDamageTextRootCanvas& root = FloatingDamageTextRootCanvas::instance();
    MonsterActor& mine = scene.AddMonster("Puddle", {3, 0, 6});
    // Asks for the word, then looks for an active child of the root. The first call is refused
    // because the gauge is shown, though mine itself is no boss.
    const auto isSaid = [&] {
        root.ShowText(eFloatingDamageType::Headshot, mine);
        const auto& words = root.object().children();
        return std::any_of(words.begin(), words.end(), [](const SceneObject* word) { return word->activeSelf(); });
    };
    EXPECT_FALSE(isSaid());
    for (MonsterActor* boss : bosses) boss->actorStatus->SetHpRatio(0), BossMonsterGaugeCanvas::OnDie(*boss);
    EXPECT_TRUE(isSaid());
}

// The last one brings the reward.
TEST_F(BossGauge, StaysUntilTheLastBossIsDead) {
    EXPECT_FALSE(BossMonsterGaugeCanvas::IsLastAliveMonster(*bosses[0]));
    SetHp(0, 1);
    BossMonsterGaugeCanvas::OnDie(*bosses[0]);
    EXPECT_TRUE(BossMonsterGaugeCanvas::IsShow());
    EXPECT_TRUE(BossMonsterGaugeCanvas::IsLastAliveMonster(*bosses[1]));
    SetHp(0, 0);
    BossMonsterGaugeCanvas::OnDie(*bosses[1]);
    EXPECT_FALSE(BossMonsterGaugeCanvas::IsShow());
}

// InitializeGauge is called again while the gauge is still on, and has to swap the common tune for
// the last one in the highest stage.
TEST_F(BossGauge, TheLastOneHasHisOwnTune) {
    const BossMonsterGaugeCanvas& gauge = BossMonsterGaugeCanvas::instance();
    EXPECT_TRUE(gauge.tune->activeSelf());
    StageManager::instance().playStage = StageManager::instance().GetCurrentMaxStage();
    BossMonsterGaugeCanvas::InitializeGauge(*bosses[0]);
    EXPECT_FALSE(gauge.tune->activeSelf());
    EXPECT_TRUE(gauge.lastTune->activeSelf());
}
