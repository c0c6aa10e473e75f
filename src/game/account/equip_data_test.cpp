/*
 * Checks how items are read from stored records, how random values are spread, and that automatic
 * equipping picks the strongest items and lasts. The reading tests build an item directly from a
 * Json record and a real table row. The equipping test goes through a test account, waits for the
 * answer and then compares the state across a new login.
 */
#include "game/account/equip_data.h"

#include "game/account/account_testing.h"
#include "game/account/random_option.h"
#include "game/basics/table_data_manager.h"

namespace {

class EquipTest : public AccountTest {
public:
    const EquipTableData& Row(const char* equipId) { return *TableDataManager::instance().FindEquipTableData(equipId); }
    EquipData Item(const char* equipId, const Json& data) {
        EquipData item;
        // Set before Initialize, which finds the table row and so the limits of the main value
        // through it.
        item.equipId = equipId;
        item.Initialize(data);
        return item;
    }
};

}  // namespace

/// Whatever is stored of an item, it can be read.
TEST_F(EquipTest, WhatCannotBeReadTakesItsDefault) {
    const float min = Row("Equip0101").min;
    // Each entry tests another rule: a main value above the maximum, a level that is no number, a
    // lock that is not 1, and a status that does not exist.
    const EquipData item = Item("Equip0101", Json::Object({{"mainOp", "1000000"},
                                                           {"enhan", "many"},
                                                           {"lock", "2"},
                                                           {"randOp0", "Attack:3.5"},
                                                           {"randOp1", "Luck:7"},
                                                           {"randOp2", "CriticalRate:0.25"},
                                                           {"trsmtReCnt", "-1"}}));
    EXPECT_EQ(item.mainOption, min);
    EXPECT_EQ(item.enhanceLevel, 0);
    EXPECT_FALSE(item.isLock);
    ASSERT_EQ(item.optionCount(), 2);
    // "Luck:7" is dropped, so CriticalRate from randOp2 moves up to index 1.
    EXPECT_EQ(item.GetOption(1)->statusType, eActorStatus::CriticalRate);
    EXPECT_EQ(item.equipStatusList.Get(eActorStatus::Attack), 3.5f);
    // The count has no lower limit when it is read, so a stored -1 stays -1.
    EXPECT_EQ(item.transmuteRemainCount, -1);

    const EquipData empty = Item("Equip0101", {});
    EXPECT_EQ(empty.mainOption, min);
    EXPECT_EQ(empty.optionCount(), 0);
}

/// All kinds of distribution stay within the limits, also with parameters that have no curve.
TEST_F(EquipTest, RollsStayWithinTheirLimits) {
    struct Case {
        int randType;
        float f1;
        float average;  // of 0 to 1
    };
    // The Linear averages fit 1/2 + f1/6: 1 gives 2/3 and -0.5 gives about 0.417.
    for (const Case& c : {Case{RandomOption::Uniform, 0, 0.5f},
                          {RandomOption::Curve, 8, 0.675f},
                          {RandomOption::Curve, 1, 0.5f},
                          {RandomOption::Exponential, 2, 0.75f},
                          {RandomOption::Linear, 1, 2 / 3.f},
                          {RandomOption::Linear, -0.5f, 0.417f},
                          {RandomOption::Distribution, 0, 0.5f}}) {
        double sum = 0;
        constexpr int count = 20000;
        for (int i = 0; i < count; ++i) {
            const float rolled = RandomOption::GetRandomRange(0, 1, c.randType, c.f1, 0);
            ASSERT_TRUE(rolled >= 0 && rolled <= 1) << c.randType << ' ' << rolled;
            sum += rolled;
        }
        // Values within 0 to 1 deviate by at most 0.5, so the mean of 20000 has a standard error
        // of at most 0.0036. The tolerance of 0.02 is more than five times that, and chance hardly
        // ever breaks the test.
        EXPECT_NEAR(sum / count, c.average, 0.02) << c.randType << ' ' << c.f1;
        // A range without width has to give its one value, whatever the kind.
        EXPECT_NEAR(RandomOption::GetRandomRange(5, 5, c.randType, c.f1, 1), 5, 1e-5);
    }
    // Cut to four decimals towards zero: rounding would give 1.2346, and rounding down would give
    // -1.2346 in the next line.
    EXPECT_EQ(RandomOption::GetTruncate(1.23456f), 1.2345f);
    EXPECT_EQ(RandomOption::GetTruncate(-1.23456f), -1.2345f);
}

TEST_F(EquipTest, TheBestItemsArePutOnAtOnce) {
    PlayAs("veteran");
    inventory().AutoEquip();
    Answer();
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot) {
        const EquipDataPtr worn = inventory().GetEquippedDataByType(slot);
        for (const EquipDataPtr& item : inventory().GetEquipListByType(slot))
            EXPECT_LE(item->mainStatusValue, worn->mainStatusValue);
    }
    const std::string state = State();
    // A fresh login shows that the choice is stored and not just held in memory.
    LoginAgain();
    EXPECT_EQ(State(), state);
}
