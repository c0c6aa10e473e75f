/*
 * Brings a player to the first stage for the perk tests and gives them ways to open offers, take a
 * card and start the next walk. Win, Hero and Offered work on the game's singletons and are
 * static, so tests without the fixture can call them too, while Choose and BeginAnew need its
 * scene.
 */
#pragma once
#include "data/json.h"
#include "game/account/client_save_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/run/road_player_testing.h"

/// On the first stage of a run.
struct LevelUpTest : testing::Test {
    void SetUp() override {
        // A fatal failure here keeps the test body from running, so bodies can count on stage 1
        // being reached.
        ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
        scene.Run(1);
    }
    static PlayerActor& Hero() { return *BattleInstanceManager::instance().playerActor; }
    static void Win(int levelUps, int packs = 0, int noHitPacks = 0) {
        LevelUpIndicatorCanvas::Show(true, levelUps, packs, noHitPacks);
    }
    void Choose() {
        scene.Run(1.5f);
        scene.Click("LevelUpIndicatorCanvas/Content/Cards/Second");
    }
    /// The next walk.
    void BeginAnew() {
        scene.KillAndStartAgain();
        scene.Run(1);
        scene.Click("YesNoCanvas/Panel/No");
        ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
    }
    static std::vector<const LevelPackTableData*> Offered() {
        std::vector<const LevelPackTableData*> offer;
        const Json saved = Json::ParseOrNull(ClientSaveData::instance().randomLevelPackData());
        for (const Json& id : saved.elements())
            offer.push_back(TableDataManager::instance().FindLevelPackTableData(id.ToText()));
        return offer;
    }
    static int Perks() { return int(Hero().skillProcessor->dicLevelPack().size()); }

    // Must stay declared before player, which is built from it.
    TestScene scene{"veteran"};
    RoadPlayer player{scene};
};
