/*
 * Checks the random results of growing tools by rolling many times on one account. The fixture
 * supplies the worn tool of a slot and spare ones as materials; rolling uses none of them up, so
 * the same ones serve in each round. Some rules must hold for every roll, others only show over
 * the whole run, such as an average or that a case occurs at all.
 */
#include "game/equip/equip_rolls.h"

#include <algorithm>
#include <limits>

#include "data/equip_rows.h"
#include "engine/core/random.h"
#include "game/account/account_testing.h"
#include "game/basics/table_data_manager.h"

namespace {

constexpr int kRolls = 300;
constexpr int kLastRoad = 17;  // before Open Water

class EquipRollsTest : public AccountTest {
protected:
    EquipRollsTest() { PlayAs("veteran"); }

    EquipDataPtr Worn(int slot) { return inventory().GetEquippedDataByType(slot); }
    std::vector<EquipDataPtr> Spare(int slot, std::size_t count) {
        std::vector<EquipDataPtr> items = inventory().GetEquipListByType(slot);
        std::erase(items, Worn(slot));
        // The slot must hold enough spare tools: resize would fill the gap with null pointers, and
        // the rolls dereference each material.
        items.resize(count);
        return items;
    }
};

}  // namespace

TEST_F(EquipRollsTest, MaterialsBehindTheLimitStayAndCostNothing) {
    const EquipDataPtr knife = Worn(TimeSpaceData::Dagger);  // one level below the limit
    const std::vector<EquipDataPtr> materials = Spare(TimeSpaceData::Axe, 6);
    // The price of the first material stands for all six, so they must cost the same for the check
    // on roll.price to hold.
    const int price = GetEnhancePrice(*knife, {materials.front()});
    int unlucky = 0, atOnce = 0;
    for (int i = 0; i < kRolls; ++i) {
        const EquipRoll roll = RollEnhance(*knife, materials);
        ASSERT_LE(roll.level, inventory().maxEnhanceLevel());
        ASSERT_EQ(roll.level, knife->enhanceLevel + roll.successCount);
        ASSERT_EQ(roll.price, price * roll.used);
        // Only one level is left, so a roll without success must have tried every material.
        ASSERT_TRUE(roll.successCount > 0 || roll.used == 6);
        unlucky += roll.successCount == 0;
        atOnce += roll.used == 1;
    }
    EXPECT_GT(unlucky, 0);
    // More than 30 of the 300 rolls must succeed with the very first material.
    EXPECT_GT(atOnce, kRolls / 10);
}

TEST_F(EquipRollsTest, WhatSharpeningPromisesIsWhatItBringsOnAverage) {
    const EquipDataPtr sabre = Worn(TimeSpaceData::Sword);
    const std::vector<EquipDataPtr> materials = Spare(TimeSpaceData::Axe, 4);
    const int before = sabre->GetMainStatusDisplayByEnhance(sabre->enhanceLevel);
    float gained = 0;
    constexpr int kMany = 20 * kRolls;
    for (int i = 0; i < kMany; ++i)
        gained += float(sabre->GetMainStatusDisplayByEnhance(RollEnhance(*sabre, materials).level) - before);
    const float expected = ExpectedEnhanceGain(*sabre, materials);
    EXPECT_GT(expected, 0);
    // The average of 6000 rolls may be off by a tenth: for an expected 50 it must lie between 45
    // and 55.
    EXPECT_NEAR(gained / kMany, expected, expected * 0.1f);
}

TEST_F(EquipRollsTest, OnOpenWaterNoSharpeningOutdoesALegendaryTool) {
    const TableSet& tables = TableDataManager::instance();
    float legendary = std::numeric_limits<float>::max(), sharpest = 0;
    for (const EquipTableData& row : tables.equipTable.dataArray) {
        if (row.startingDropChapter < kLastRoad) continue;
        if (EquipData::IsUseLegendKey(row)) {
            // The weakest legendary tool, not sharpened, is set against the strongest other one at
            // the highest level.
            legendary = std::min(legendary, row.min);
        } else {
            const int most = tables.GetGlobalConstantInt("MaxEquipLevel");
            sharpest = std::max(sharpest, row.max * tables.FindEnhanceTableData(row.innerGrade, most)->multi);
        }
    }
    EXPECT_GT(legendary, sharpest);
}

TEST_F(EquipRollsTest, ValuesEndAtTheirMaximum) {
    const EquipDataPtr cover = Worn(TimeSpaceData::Shield);
    const float max = cover->cachedEquipTableData()->max;
    // Starts close to the limit, at 95 of 100, so that some rolls reach it before the fourth
    // material.
    cover->mainOption = max * 0.95f;
    int left = 0;
    for (int i = 0; i < kRolls; ++i) {
        const EquipRoll roll = RollAmplifyMain(*cover, 4);
        ASSERT_LE(roll.value, max);
        // Exact equality works because RollSteps clamps to the maximum and does not truncate it.
        ASSERT_TRUE(roll.used == 4 || roll.value == max);
        left += roll.used < 4;

        const EquipRoll option = RollAmplifyRandom(*cover, 0, 20);
        const OptionTableData& row = *cover->GetOption(0)->cachedOptionTableData();
        ASSERT_LE(option.value, row.max);
        // This bound is for an option that grows by addition: from 0.10 with a smallest step of
        // -0.001 it is 0.10 - 0.02 - 0.001 = 0.079.
        ASSERT_GE(option.value, cover->GetOption(0)->value + 20 * row.amplifyMin - 0.001f);
    }
    EXPECT_GT(left, 0);
}
