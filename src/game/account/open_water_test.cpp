#include "game/account/open_water.h"

#include <set>

#include "data/json.h"
#include "game/account/character_data.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/test_scene_testing.h"

TEST(OpenWater, WhoComesNearHisBestHasWonSomething) {
    TestScene scene("veteran");
    const struct {
        int furthest, nextPrize, step;
    } records[] = {{0, 6, 6}, {5, 6, 6}, {9, 12, 6}, {12, 18, 6}, {23, 24, 12}, {24, 30, 18}, {36, 36, 24}};
    for (const auto& record : records) {
        OpenWater::Remember(record.furthest, "");
        EXPECT_EQ(OpenWater::NextPrize(), record.nextPrize);
        EXPECT_FALSE(OpenWater::IsStep(record.step - 1)) << record.furthest;
        EXPECT_TRUE(OpenWater::IsStep(record.step)) << record.furthest;
    }
}

TEST(OpenWater, OneLuckyWalkMakesNoFailuresOfAllOthers) {
    TestScene scene("veteran");
    OpenWater::Remember(OpenWater::LastLamp(), "");
    constexpr int kUsual = 13;
    int failures = 0;
    for (; !OpenWater::IsStep(kUsual) && failures < 10; ++failures) OpenWater::Remember(kUsual, "");
    EXPECT_EQ(failures, 2);
    OpenWater::Remember(kUsual, "");
    EXPECT_TRUE(OpenWater::IsStep(kUsual));
    OpenWater::Remember(kUsual + 12, "");
    EXPECT_FALSE(OpenWater::IsStep(kUsual)) << "he has grown";
}

TEST(OpenWater, BeginsAnewWhenMoreRoadsLieBeforeIt) {
    TestScene scene("veteran");
    OpenWater::Remember(24, "Actor0201");
    const int limit = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    TableDataManager::OverrideGlobalConstants(Json::Object({{"ChaosChapterLimit", limit + 1}}));
    EXPECT_EQ(OpenWater::Furthest(), 0);
    EXPECT_EQ(OpenWater::Wins(), 0);
}

TEST(OpenWater, EachWaterAsksForMore) {
    TestScene scene("veteran");
    const TableDataManager& tables = TableDataManager::instance();
    int before = tables.FindChapterTableData(tables.GetGlobalConstantInt("ChaosChapterLimit") - 1)->winningPowerLevel;
    for (int lamp = 1; lamp <= OpenWater::LastLamp(); lamp = OpenWater::NextPrize(lamp) + 1) {
        EXPECT_GT(OpenWater::LevelToWin(lamp), before) << lamp;
        before = OpenWater::LevelToWin(lamp);
        if (OpenWater::NextPrize(lamp) == OpenWater::LastLamp()) break;
    }
}

TEST(OpenWater, EachHeroHasALightThereLongBeforeTheLastLamp) {
    TestScene scene("veteran");
    OpenWater::Remember(OpenWater::kLampOfLights - 1, PlayerData::instance().mainCharacterId);
    EXPECT_EQ(OpenWater::CountLights(), 0);
    std::set<std::string> lights;
    while (const CharacterData* next = OpenWater::WhoseTurn()) {
        EXPECT_TRUE(lights.insert(next->actorId).second) << next->actorId << " has one already";
        EXPECT_TRUE(OpenWater::BringsLight(OpenWater::kLampOfLights, next->actorId));
        OpenWater::Remember(OpenWater::kLampOfLights, next->actorId);
    }
    EXPECT_EQ(lights.size(), PlayerData::instance().listCharacterData.size());
    EXPECT_EQ(OpenWater::TellGoal(), OpenWater::TellPrize(18)) << "the last lamp still waits";
    OpenWater::Remember(OpenWater::LastLamp(), "");
    EXPECT_EQ(OpenWater::TellGoal(), GetString("GameUI_OpenWaterAll"));
}

TEST(OpenWater, WhoWouldWalkHearsOfHisOwnLightOnceSomebodyHasOne) {
    TestScene scene("veteran");
    PlayerData& player = PlayerData::instance();
    EXPECT_EQ(OpenWater::TellGoal(), OpenWater::TellPrize(6));
    OpenWater::Remember(OpenWater::kLampOfLights, player.mainCharacterId);
    EXPECT_EQ(OpenWater::TellGoal(), OpenWater::TellPrize(18));
    player.mainCharacterId = OpenWater::WhoseTurn()->actorId;
    EXPECT_EQ(OpenWater::TellGoal(), GetString("GameUI_OpenWaterTurn", OpenWater::kLampOfLights,
                                               CharacterData::GetLowNameByActorId(player.mainCharacterId)));
}
