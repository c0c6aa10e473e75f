/*
 * Follows one account through spending, growth and a refill, with the clock moved by hand and
 * Answer letting the program catch up.
 */
#include "data/utc_time.h"
#include "game/account/account_testing.h"
#include "game/basics/table_data_manager.h"

namespace {
class EnergyTest : public AccountTest {};
}  // namespace

/// Device and back end count the same energy, each for itself.
TEST_F(EnergyTest, GrowsAsAtTheBackEnd) {
    PlayAs("fog");
    const int cost = TableDataManager::instance().GetGlobalConstantInt("RequiredEnergyToPlay");
    const std::int64_t unit = TableDataManager::instance().GetGlobalConstantInt("TimeSecToGetOneEnergy") * kSecond;
    const int full = wallet().energyMax;
    ASSERT_EQ(wallet().energy, full);
    EXPECT_FALSE(wallet().UseEnergy(full + 1));
    // The device pays here and the back end with the request below; the later sync would show a
    // difference if only one had paid.
    ASSERT_TRUE(wallet().UseEnergy(cost));
    api().RequestEnterGame(false, "", {});
    Answer();

    // Two and a half units of time give two units of energy.
    now += 2 * unit + unit / 2;
    Answer();
    EXPECT_EQ(wallet().energy, full - cost + 2);
    api().RequestSyncEnergyRechargeTime();
    Answer();
    EXPECT_EQ(wallet().energy, full - cost + 2);

    now += 1000 * unit;
    Answer();
    EXPECT_EQ(wallet().energy, full);
    wallet().OnRecvRefillEnergy(5);
    // Above the maximum, time adds nothing.
    now += 10 * unit;
    Answer();
    EXPECT_EQ(wallet().energy, full + 5);
}
