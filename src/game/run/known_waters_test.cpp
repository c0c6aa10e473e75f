#include "data/json.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "game/account/client_save_data.h"
#include "game/account/open_water.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/lobby_exp_gauge.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/drops/drop_manager.h"
#include "game/run/gate_pillar.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

namespace {

/// What the first room leaves to whoever has come that far.
float GoldOfFirstRoom(int lampsLit) {
    TestScene scene("sea");
    if (lampsLit > 0) OpenWater::Remember(lampsLit, "");
    EnterRun(scene);
    VisitMap(scene, "Fair7E", 1);  // so many wait there that one of them surely has gold
    RoadPlayer player(scene);
    EXPECT_TRUE(player.PlayUntil(&GatePillar::IsShown, 90));
    const int lit = OpenWater::RoomAfter(1) - 1;
    EXPECT_TRUE(GatePillar::instance().floorText->text.starts_with(std::to_string(lit) + " / "));
    EXPECT_EQ(StageManager::instance().NextStage(), lit + 1);
    player.StandStill();
    scene.Run(3);  // until all of it has come to him
    return DropManager::instance().GetStackedFloatDropGold();
}

}  // namespace

/// Nobody loses gold by having been far out: what the boss kept lies in the room before him.
TEST(KnownWaters, OneRoomLightsAndPaysForItsNeighbours) {
    EXPECT_GT(GoldOfFirstRoom(18), 3 * GoldOfFirstRoom(0));
}

// Whoever fell to the last boss had four fifths of the gold all the same.
TEST(KnownWaters, OnceTheSeaIsWonMostOfItsGoldLiesWithTheLastBoss) {
    const float before = GoldOfFirstRoom(35), since = GoldOfFirstRoom(36);
    EXPECT_LT(since, before / 2);
    EXPECT_GT(since, 0);
}

/// Nobody reads a second choice in a row, and none is lost.
TEST(KnownWaters, SkillsOfManyLampsComeInTheNextFightsToo) {
    TestScene scene("sea");
    OpenWater::Remember(23, "");
    EnterRun(scene);
    StageManager& stage = StageManager::instance();
    stage.AddExp(430);
    ClientSaveData::instance().exp = stage.playerExp();
    ClientSaveData::instance().heldExp = stage.heldExp();
    EXPECT_EQ(stage.playerLevel(), 2);
    const int earned = stage.playerExp() + stage.heldExp();
    EXPECT_EQ(earned, 430);
    scene.KillAndStartAgain();
    scene.Run(1);
    scene.Click("YesNoCanvas/Panel/Yes");
    ASSERT_TRUE(scene.RunUntil([] { return StageManager::Exists() && StageManager::instance().playStage > 0; }, 20));
    VisitStage(scene, 19);
    StageManager& later = StageManager::instance();
    const auto bar = [] { return LobbyExpGauge::instance().expGaugeSlider->value(); };
    EXPECT_LT(bar(), 0.9f) << "always nearly full, it would tell nothing";
    for (int fight = 0; later.heldExp() > 0; ++fight) {
        ASSERT_LT(fight, 6);
        const int before = later.playerLevel();
        later.AddExp(0);
        EXPECT_LE(later.playerLevel(), before + 1);
    }
    EXPECT_EQ(later.playerExp(), earned);
}

// For four skills in a row it looked as if one were due and didn't come.
TEST(KnownWaters, TheBarIsNotFullWhileSkillsAreStillToCome) {
    TestScene scene("sea");
    OpenWater::Remember(OpenWater::LastLamp(), "");
    EnterRun(scene);
    StageManager& stage = StageManager::instance();
    stage.AddExp(100000);
    const Slider& bar = *LobbyExpGauge::instance().expGaugeSlider;
    float before = 0;
    for (int fight = 0; stage.heldExp() > 0; ++fight) {
        ASSERT_LT(fight, 12);
        scene.Run(1);
        EXPECT_LT(bar.value(), 0.97f) << fight;
        EXPECT_GT(bar.value(), before) << fight;
        before = bar.value();
        stage.AddExp(0);
    }
}

// About eighteen choices stood in two and a half minutes.
TEST(KnownWaters, ManyLampsInOneRoomBringOneChoice) {
    TestScene scene("sea");
    OpenWater::Remember(OpenWater::LastLamp(), "");
    EnterRun(scene);
    StageManager& stage = StageManager::instance();
    stage.AddExp(100000);
    ASSERT_GT(stage.heldExp(), 0);
    EXPECT_EQ(stage.needLevelUpCount, 1);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("LevelUpIndicatorCanvas/Content/Cards"); }, 8));
    const Json offer = Json::ParseOrNull(ClientSaveData::instance().randomLevelPackData());
    LevelUpIndicatorCanvas::OnSelectLevelPack(offer.elements().front().ToText());
    EXPECT_FALSE(LevelUpIndicatorCanvas::IsShow());
}
