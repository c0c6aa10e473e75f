#include "engine/core/random.h"
#include "game/account/currency_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/drops/drop_ids.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_processor.h"
#include "game/test_scene_testing.h"

// What the device rolls has to lie within what the back end allows.

namespace {

const LobbyDropInfo& Roll(int seed, const char* dropId) {
    Random::global().SetSeed(std::uint64_t(seed));
    EXPECT_TRUE(DropProcessor::DropReward(dropId));
    return DropManager::instance().lobbyDraws.info;
}

}  // namespace

TEST(Boxes, TheBackEndBooksWhateverToolsTheyHold) {
    TestScene scene("veteran");
    const int itemsBefore = TimeSpaceData::instance().inventoryItemCount();
    int items = 0;
    for (int seed = 1; seed <= 12; ++seed) {
        const bool many = seed % 3 == 0;
        const auto& listEquipId = Roll(seed, many ? DropIds::kEquipBox8 : DropIds::kEquipBox1).listEquipIdRequest;
        items += int(listEquipId.size());
        bool booked = false;
        PlayFabApiManager::instance().RequestEquipBox(listEquipId, many ? 280 : 40, 0, 0, "",
                                                      [&](bool, const std::string&) { booked = true; });
        ASSERT_TRUE(scene.RunUntil([&] { return booked; }, 3)) << "seed " << seed;
    }
    EXPECT_EQ(items, 4 * 8 + 8);
    EXPECT_EQ(TimeSpaceData::instance().inventoryItemCount(), itemsBefore + items);
}

TEST(Boxes, TheBackEndBooksWhateverCharactersAndPointsTheyHold) {
    int joined = 0;
    for (const char* account : {"fog", "veteran"}) {
        TestScene scene(account);
        const PlayerData& player = PlayerData::instance();
        const std::size_t before = player.listCharacterData.size();
        const int boxes = std::min(30, CurrencyData::instance().dia / 120);
        for (int seed = 1; seed <= boxes; ++seed) {
            bool booked = false;
            PlayFabApiManager::instance().RequestCharacterBox(Roll(seed, DropIds::kCharacterBox), 120,
                                                              [&](bool) { booked = true; });
            ASSERT_TRUE(scene.RunUntil([&] { return booked; }, 3)) << account << ", seed " << seed;
        }
        joined += int(player.listCharacterData.size() - before);
    }
    EXPECT_GT(joined, 0);
}

TEST(Boxes, TheBackEndBooksWhateverTheChestHolds) {
    for (int seed = 1; seed <= 6; ++seed) {
        TestScene scene("veteran");
        ASSERT_GE(PlayerData::instance().sealCount, 6);
        const int gold = CurrencyData::instance().gold;
        const LobbyDropInfo& chest = Roll(seed, DropIds::kDailyBox);
        const int found = chest.GetLobbyGoldAmount();
        EXPECT_GE(found, 250);
        bool booked = false;
        PlayFabApiManager::instance().RequestOpenDailyBox(chest, [&](bool) { booked = true; });
        ASSERT_TRUE(scene.RunUntil([&] { return booked; }, 3)) << "seed " << seed;
        EXPECT_EQ(CurrencyData::instance().gold, gold + found);
    }
}
