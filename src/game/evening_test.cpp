#include "engine/ui/events/hand.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/lobby/swap_canvas_list_item.h"
#include "game/shell/start/main_scene_builder.h"
#include "game/stage/road_player_testing.h"
#include "game/stage/stage_manager.h"
#include "game/state/currency_data.h"
#include "game/state/mail_data.h"
#include "game/state/player_data.h"

namespace {

/// What somebody does between two runs, with a finger on the screen and nothing else.
class Evening : public testing::Test {
protected:
    void Click(const std::string& path) {
        ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(path); }, 20)) << path;
        scene.Run(0.6f);  // until it has come to rest
        scene.Click(path);
    }
    void OpenFromMenu(const std::string& button) {
        Click("LobbyCanvas/Menu");
        Click("DotMainMenuCanvas/Stand/Ring/" + button + "/Button");
    }

    /// How hard the hero strikes on the first map of a run, which is then given up.
    float AttackInRun() {
        EXPECT_TRUE(player.PlayUntil(
            [] { return !MainSceneBuilder::IsInLobby() && StageManager::instance().playStage == 1; }, 60));
        player.StandStill();
        scene.Run(1);
        const float attack = Hero().actorStatus->GetValue(eActorStatus::Attack);
        Click("LobbyCanvas/Top/Pause");
        Click("PauseCanvas/Panel/Home");
        Click("YesNoCanvas/Panel/Yes");
        EXPECT_TRUE(scene.RunUntilBuilt());
        EXPECT_TRUE(MainSceneBuilder::IsInLobby());
        return attack;
    }
    static PlayerActor& Hero() { return *BattleInstanceManager::instance().playerActor; }

    void OpenHero(const std::string& actorId) {
        OpenFromMenu("Heroes");
        ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("CharacterListCanvas"); }, 5));
        scene.Run(0.6f);
        std::vector<SwapCanvasListItem*> cards;
        TestScene::Find("CharacterListCanvas/Panel/List")->GetAllInChildren(cards);
        const auto card = std::find_if(cards.begin(), cards.end(), [&](const auto* one) {
            return one->object().activeInHierarchy() && one->actorId == actorId;
        });
        ASSERT_NE(card, cards.end());
        Hand::Tap(Hand::PixelOf((*card)->object()));
        Click("CharacterListCanvas/Panel/Show");
    }

    TestScene scene{"loft"};
    RoadPlayer player{scene};
};

}  // namespace

TEST_F(Evening, GiftsAndPracticeMakeTheNextRunEasier) {
    const std::string hero = "Actor0104";
    OpenHero(hero);
    Click("CharacterInfoGrowthCanvas/Top/Lead");
    Click("CharacterInfoCanvas/Panel/Home");
    const float attack = AttackInRun();
    EXPECT_EQ(Hero().actorId, hero);

    OpenFromMenu("Mail");
    const MailData& mail = MailData::instance();
    const int pearls = CurrencyData::instance().dia;
    for (int letters; (letters = mail.GetReceivableMailPresentCount()) > 0;) {
        Click("Take");
        ASSERT_TRUE(scene.RunUntil([&] { return mail.GetReceivableMailPresentCount() < letters; }, 5));
    }
    EXPECT_GT(CurrencyData::instance().dia, pearls);
    Click("MailCanvas/Panel/Home");

    OpenFromMenu("Shop");
    Click("CashShopCanvas/Content/Boxes/Rows/HeroBox/Open");
    Click("CharacterBoxConfirmCanvas/Panel/Pay");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("RandomBoxScreenCanvas"); }, 5));
    scene.Run(4);
    Click("RandomBoxScreenCanvas/Background");
    ASSERT_TRUE(scene.RunUntil(
        [&] {
            if (TestScene::IsShown("CharacterBoxShowCanvas")) scene.Click("CharacterBoxShowCanvas/Panel/Buttons/Done");
            return TestScene::IsShown("CharacterBoxResultCanvas/Panel/Done");
        },
        30));
    Click("CharacterBoxResultCanvas/Panel/Done");
    Click("CashShopCanvas/Content/Home");

    const int level = PlayerData::instance().GetCharacterData(hero)->powerLevel;
    OpenHero(hero);
    Click("CharacterInfoGrowthCanvas/Sheet/Grow");
    Click("CharacterPowerLevelUpCanvas/Panel/Pay");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("CharacterPowerLevelUpCanvas/Exit"); }, 10));
    Click("CharacterPowerLevelUpCanvas/Dim");
    Click("CharacterInfoCanvas/Panel/Home");
    EXPECT_EQ(PlayerData::instance().GetCharacterData(hero)->powerLevel, level + 1);
    EXPECT_GT(AttackInRun(), attack * 1.1f);
}
