/*
 * Checks that the gain a player is promised is the gain he reads elsewhere. One test buys from the
 * card and compares its words with the note that follows; the other compares the computed HP of a
 * page with the number on the canvas where pages are read. Both run a whole scene and set purse,
 * tools and levels straight in the account, so they wait for the screen to catch up before they
 * read a text.
 */
#include "game/lobby/growth_gain.h"

#include "data/shop_rows.h"
#include "game/account/character_data.h"
#include "game/account/currency_data.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/lobby_testing.h"
#include "game/run/visit_testing.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/showcase/strength_testing.h"
#include "game/test_scene_testing.h"

/// Other tools that lie in the Loft are put up with the one that he buys.
TEST(GrowthGain, IsReadAsItWasPromised) {
    constexpr const char* kOffer = "LobbyCanvas/Menu/Offer";
    const std::string note = "AutoEquipResultCanvas/Panel/";
    for (const int gold : {1, 150}) {  // a tool for Pearls; levels
        SCOPED_TRACE(gold);
        TestScene scene("loft");
        EndTitle(scene);
        WinWithHits(40);
        MeetEverybodyInBoxes();
        CurrencyData::instance().gold = gold;
        CurrencyData::instance().dia = CashShopCanvas::CharacterBox().requiredDiamond - 1;  // for no hero
        TimeSpaceData::instance().grantNewEquip = false;
        ASSERT_TRUE(scene.RunUntil([=] { return TestScene::IsShown(kOffer); }, 5));
        scene.Run(1);
        if (gold > 1) {  // what he grows by meanwhile counts
            for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
                if (const EquipDataPtr tool = TimeSpaceData::instance().GetEquippedDataByType(slot))
                    tool->mainStatusValue *= 5;
            // The values were written straight into the tools, so the change has to be announced
            // by hand; the second after it lets the card follow before its promise is read.
            TimeSpaceData::instance().OnChangedEquippedData();
            scene.Run(1);
        }
        const std::string promise = TestScene::TextOf(std::string(kOffer) + "/Use");
        scene.Click(kOffer);
        scene.Run(0.5f);
        // Whether he is asked first depends on what is bought, so both rounds go through the same
        // lines.
        if (TestScene::IsShown("ConfirmSpendCanvas")) scene.Click("ConfirmSpendCanvas/Panel/Pay");
        std::string told;
        EXPECT_TRUE(scene.RunUntil(
            [&] {
                // Each look at the note keeps its latest words and goes on waiting; the wait ends
                // when a note that was seen has gone. If none appears, the time runs out and the
                // expectation fails.
                if (!TestScene::IsShown(note + "Gain")) return !told.empty();
                told = TestScene::TextOf(note + "Sight") + '\n' + TestScene::TextOf(note + "Gain/Final");
                return false;
            },
            8));
        EXPECT_TRUE(told.starts_with(promise)) << promise << " / " << told;
        EXPECT_EQ(promise.find('%'), std::string::npos) << "beside the hits that it saves: " << promise;
        TimeSpaceData::instance().grantNewEquip = false;  // others begin without
    }
}

/// The same page was worth +66% on the Landing and +36% in the Almanac.
TEST(GrowthGain, APageIsWorthTheSameOnTheLandingAndInTheAlmanac) {
    TestScene scene("fog");
    const int page = PlayerData::instance().researchLevel + 1;
    CharacterData& leader = *PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    for (const int levels : {0, 2}) {
        leader.powerLevel += levels;
        // The price can be 0 here, as the gain doesn't depend on it.
        const float promise = GrowthGain({GrowthOffer::Page, 0, page}).growth().more().hp;
        UIInstanceManager::instance().ShowCanvasAsync("ResearchCanvas");
        ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("ResearchCanvas"); }, 2));
        EXPECT_NEAR(promise, NumberOf(TestScene::TextOf("ResearchCanvas/Panel/Level/Gains/Life/Value/Gain")), 1);
        // Without going back, the next round would find the canvas already open and might read the
        // number from before the two added levels.
        LobbyCanvas::Home();
    }
}
