#include "data/drops.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/drops/drop_processor.h"
#include "game/shop/boxes/currency_box_result_canvas.h"
#include "game/shop/random_box_screen_canvas.h"
#include "game/test_scene_testing.h"

namespace {

void RevealGold(TestScene& scene) {
    RandomBoxScreenCanvas::Reveal(RandomBoxScreenCanvas::Gold, DropProcessor::DropReward(DropIds::kGold),
                                  [] { CurrencyBoxResultCanvas::Show(3000, 0); });
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("RandomBoxScreenCanvas"); }));
    scene.RunUntil([] { return false; }, 4);
}

}  // namespace

TEST(Reveal, TheCharacterWalksToTheBoxAndATapSpillsIt) {
    TestScene scene("veteran");
    const Ref<PlayerActor> player = BattleInstanceManager::instance().playerActor;
    ASSERT_TRUE(player);
    player->transform().SetPosition({8, 0, 8});
    RevealGold(scene);
    EXPECT_NEAR(player->transform().position().x, 0, 0.1f);
    EXPECT_NEAR(player->transform().position().z, -2, 0.1f);
    EXPECT_FALSE(scene.IsShown("CurrencyBoxResultCanvas"));

    scene.Click("RandomBoxScreenCanvas/Background");
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("CurrencyBoxResultCanvas"); }, 15));
    scene.RunUntil([] { return false; }, 1);
    EXPECT_EQ(scene.TextOf("CurrencyBoxResultCanvas/Panel/Gains/Gold/Value"), "+3,000");
    scene.Click("CurrencyBoxResultCanvas/Panel/Done");
    EXPECT_FALSE(scene.IsShown("RandomBoxScreenCanvas"));
}

TEST(Reveal, TheBackKeyOpensTheBoxAndNothingBehindIt) {
    TestScene scene("veteran");
    scene.Click("LobbyCanvas/Menu");
    RevealGold(scene);
    scene.Press(eKey::Escape);
    EXPECT_TRUE(scene.RunUntil([&] { return scene.IsShown("CurrencyBoxResultCanvas"); }, 15));
    EXPECT_TRUE(scene.IsShown("DotMainMenuCanvas"));
}
