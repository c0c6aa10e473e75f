/*
 * Rolls twelve seeded equipment boxes on the device, has each booked by the back end, and checks
 * that the inventory grows by just as many items as were rolled.
 */
#include "engine/core/random.h"
#include "game/rewards/drop_manager.h"
#include "game/rewards/drop_processor.h"
#include "game/state/play_fab_api_manager.h"
#include "game/state/time_space_data.h"
#include "game/test_scene_testing.h"

/// What the device rolls has to lie within what the back end allows.
TEST(Boxes, TheBackEndBooksWhateverTheyRoll) {
    TestScene scene("veteran");
    PlayFabApiManager& api = PlayFabApiManager::instance();
    const DropManager& drops = DropManager::instance();
    const int itemsBefore = TimeSpaceData::instance().inventoryItemCount();
    int items = 0;
    for (int seed = 1; seed <= 12; ++seed) {
        Random::global().SetSeed(std::uint64_t(seed));
        const bool many = seed % 3 == 0;
        ASSERT_TRUE(DropProcessor::DropReward(many ? "Wkdwkdql" : "Wkdql"));
        items += int(drops.GetLobbyDropItemInfo().size());
        bool booked = false;
        api.RequestEquipBox(drops.GetLobbyDropItemInfo(), many ? 280 : 40, 0, 0, "",
                            [&](bool, const std::string&) { booked = true; });
        ASSERT_TRUE(scene.RunUntil([&] { return booked; }, 3)) << "seed " << seed;
    }
    // Every third seed (3, 6, 9, 12) opens the big box of eight items, the other eight seeds bring
    // one item each: 32 + 8 = 40.
    EXPECT_EQ(items, 4 * 8 + 8);
    EXPECT_EQ(TimeSpaceData::instance().inventoryItemCount(), itemsBefore + items);
}
