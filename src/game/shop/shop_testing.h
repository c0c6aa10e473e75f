/*
 * Brings a test from the lobby into the shop and offers the steps that its tests share: waiting
 * for a canvas, paying for a box, and counting tools and Pearls.
 */
#pragma once
#include "game/account/currency_data.h"
#include "game/account/time_space_data.h"
#include "game/test_scene_testing.h"

inline constexpr const char* kRows = "CashShopCanvas/Content/Boxes/Rows/";

/// In the shop, as a player gets there.
struct Shop : testing::Test {
    // The scene is a member and so is ready before this body runs, although it is declared last.
    Shop() { EnterBoxes(); }

    void EnterFromLobby() {
        scene.Click("LobbyCanvas/Menu");
        scene.Run(1);
        scene.Click("DotMainMenuCanvas/Stand/Ring/Shop/Button");
        EXPECT_TRUE(Shows("CashShopCanvas"));
    }
    void EnterBoxes() {
        EnterFromLobby();
        scene.Click("CashShopCanvas/Content/Tabs/BoxesTab");
    }

    bool Shows(const char* canvas) {
        // Waits up to 20 seconds, then one more, so that the canvas can settle before it is
        // tapped.
        if (!scene.RunUntil([&] { return scene.IsShown(canvas); }, 20)) return false;
        scene.Run(1);
        return true;
    }

    /// From the question to the box on the floor, and to what it spills.
    void PayAndOpen(const std::string& question, const char* result) {
        ASSERT_TRUE(Shows(question.c_str()));
        scene.Click(question + "/Panel/Pay");
        ASSERT_TRUE(Shows("RandomBoxScreenCanvas"));
        // The box gets 4 seconds to land before the tap that opens it.
        scene.Run(4);
        scene.Click("RandomBoxScreenCanvas/Background");
        ASSERT_TRUE(Shows(result));
    }

    static std::size_t CountTools() {
        std::size_t count = 0;
        for (int type = 0; type < TimeSpaceData::Amount; ++type)
            count += TimeSpaceData::instance().GetEquipListByType(type).size();
        return count;
    }

    static int Pearls() { return CurrencyData::instance().dia; }

    TestScene scene{"veteran"};
};
