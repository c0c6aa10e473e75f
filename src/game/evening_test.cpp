/*
 * Plays what lies between two runs by tapping the screen, and checks that the gains show in the
 * next run. Both tests measure the hero's attack in a run, change something in the lobby or the
 * loft, and measure it again. The fixture's helpers wait until a canvas path is shown, let it
 * settle and then tap, so the tests must follow the order in which the screens open. Scene and
 * player are shared by the helpers, and a helper expects the screen on which the step before it
 * ended.
 */
#include "engine/core/random.h"
#include "engine/ui/events/hand.h"
#include "game/account/currency_data.h"
#include "game/account/mail_data.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/equip/equip_canvas_list_item.h"
#include "game/equip/loft/time_space_altar.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/equip/loft/time_space_indicators.h"
#include "game/equip/loft/time_space_portal.h"
#include "game/hero/swap_canvas_list_item.h"
#include "game/run/road_player_testing.h"

namespace {

// Changing this value may change how the improvements turn out, and the checks of enhanceLevel
// rest on that.
constexpr std::uint64_t kLuckySeed = 32;

/// What somebody does between two runs, with a finger on the screen and nothing else.
class Evening : public testing::Test {
protected:
    // A failed ASSERT leaves only this helper, not the test that called it: the caller goes on
    // with its next step, so the first failure in the log is the one to look at.
    void Click(const std::string& path) {
        ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(path); }, 20)) << path;
        scene.Run(0.6f);  // until it has come to rest
        scene.Click(path);
    }
    // Has to start where the lobby's menu button is on screen. The second Click does its own
    // waiting, so the ring may take its time to open.
    void OpenFromMenu(const std::string& button) {
        Click("LobbyCanvas/Menu");
        Click("DotMainMenuCanvas/Stand/Ring/" + button + "/Button");
    }

    /// How hard the hero strikes on the first map of a run, which is then given up.
    float AttackInRun() {
        // EXPECT and not ASSERT, because a function that returns a value cannot use the fatal
        // macros. Both conditions are needed: the lobby has been left, and the first stage is
        // being played.
        EXPECT_TRUE(
            player.PlayUntil([] { return !CurrentScene::IsInLobby() && StageManager::instance().playStage == 1; }, 60));
        player.StandStill();
        scene.Run(1);
        // Read while the run still lasts, since the taps below give it up.
        const float attack = Hero().actorStatus->GetValue(eActorStatus::Attack);
        Click("LobbyCanvas/Top/Pause");
        Click("PauseCanvas/Panel/Home");
        Click("YesNoCanvas/Panel/Yes");
        // Returns only when the lobby stands again, so that the caller can open its menu at once.
        EXPECT_TRUE(scene.RunUntilBuilt());
        EXPECT_TRUE(CurrentScene::IsInLobby());
        return attack;
    }
    // Fetched anew at each call, so that no test holds on to an actor across a change of scene.
    static PlayerActor& Hero() { return *BattleInstanceManager::instance().playerActor; }

    // Picks the card by its actorId and not by its place, so the order of the list does not
    // matter. The tap on the card selects the hero, and only then does the button below open his
    // page.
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

    // Steers anew at every check, towards where the goal is at that moment, and asks for arrival
    // first, so that no further step is taken once it holds. The result is false if the time runs
    // out; the hero is stopped in both cases, or the finger would still be down at the next tap.
    bool WalkUntil(const SceneObject& goal, const std::function<bool()>& arrived) {
        const bool there = scene.RunUntil(
            [&] {
                if (arrived()) return true;
                player.WalkTowards(goal.transform.position());
                return false;
            },
            20);
        player.StandStill();
        scene.Frames(1);  // the finger has left the screen
        return there;
    }
    // The screen is a prefix that ends in a slash: "EquipListCanvas/Content/" leads to
    // "EquipListCanvas/Content/Well/Grid/Rows". If several visible cells hold the same equipId,
    // the first one is tapped.
    void TapTool(const std::string& screen, const std::string& equipId) {
        const std::string cells = screen + "Well/Grid/Rows";
        ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(cells); }, 5));
        scene.Run(0.6f);
        std::vector<EquipCanvasListItem*> items;
        TestScene::Find(cells)->GetAllInChildren(items);
        const auto item = std::find_if(items.begin(), items.end(), [&](const auto* one) {
            return one->object().activeInHierarchy() && one->equipData->equipId == equipId;
        });
        ASSERT_NE(item, items.end()) << equipId;
        Hand::Tap(Hand::PixelOf((*item)->object()));
        scene.Frames(2);
    }
    /// Agrees, looks at what has come of it, and goes on.
    void Improve(const std::string& window) {
        Click("EquipInfoGrowthCanvas/Content/Pages/EquipEnhanceCanvas/Price");
        // The question does not have to come up, so it is looked for without waiting: it must be
        // there right after the tap on the price, or it is passed over.
        if (TestScene::IsShown("YesNoCanvas")) Click("YesNoCanvas/Panel/Yes");
        ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(window + "/Panel/Pay"); }, 5)) << window;
        scene.Run(0.6f);
        // Set directly before the tap and after all the waiting, because frames in between could
        // draw numbers of their own and shift the result.
        Random::global().SetSeed(kLuckySeed);  // it may fail otherwise
        scene.Click(window + "/Panel/Pay");
        ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(window + "/Exit"); }, 15)) << window;
        Click(window + "/Dim");
    }

    // Declared before the player, who is built from it: members are initialised in this order.
    TestScene scene{"loft"};
    RoadPlayer player{scene};
};

/// Of the callouts of several hooks, which may be open at once; null when that one is not.
SceneObject* ButtonOfHook(int slot) {
    // A callout may hang under any root, so all of them are searched. One whose button is hidden
    // counts as not open, which lets the result serve as a test for arrival.
    for (SceneObject* root : Scene::roots()) {
        std::vector<TimeSpaceAltarIndicatorCanvas*> callouts;
        root->GetAllInChildren(callouts);
        for (const TimeSpaceAltarIndicatorCanvas* callout : callouts)
            if (callout->positionIndex == slot && callout->buttonRootObject->activeInHierarchy())
                return callout->object().Find("Box/Buttons/Use");
    }
    return nullptr;
}

}  // namespace

// Leads with one hero, empties the mail, opens a box and buys that hero growth, with a run before
// and after.
TEST_F(Evening, GiftsAndPracticeMakeTheNextRunEasier) {
    const std::string hero = "Actor0104";
    OpenHero(hero);
    Click("CharacterInfoGrowthCanvas/Top/Lead");
    Click("CharacterInfoCanvas/Panel/Home");
    const float attack = AttackInRun();
    // The attacks can only be compared if the chosen hero was the one who played.
    EXPECT_EQ(Hero().actorId, hero);

    OpenFromMenu("Mail");
    const MailData& mail = MailData::instance();
    const int pearls = CurrencyData::instance().dia;
    // The count is read anew on each turn and has to fall after each tap; a letter that stays ends
    // the test here instead of looping for ever.
    for (int letters; (letters = mail.GetReceivableMailPresentCount()) > 0;) {
        Click("Take");
        ASSERT_TRUE(scene.RunUntil([&] { return mail.GetReceivableMailPresentCount() < letters; }, 5));
    }
    EXPECT_GT(CurrencyData::instance().dia, pearls);
    Click("MailCanvas/Content/Home");

    OpenFromMenu("Shop");
    Click("CashShopCanvas/Content/Boxes/Rows/HeroBox/Open");
    Click("CharacterBoxConfirmCanvas/Panel/Pay");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("RandomBoxScreenCanvas"); }, 5));
    scene.Run(4);
    Click("RandomBoxScreenCanvas/Background");
    // How many heroes are presented is left open: the button is tapped whenever it shows, until
    // the result appears.
    ASSERT_TRUE(scene.RunUntil(
        [&] {
            const char* next = "CharacterBoxShowCanvas/Panel/Buttons/Done";
            if (TestScene::IsShown(next)) scene.Click(next);
            return TestScene::IsShown("CharacterBoxResultCanvas/Panel/Buttons/Done");
        },
        30));
    scene.Press(eKey::Escape);
    EXPECT_FALSE(TestScene::IsShown("CharacterBoxResultCanvas"));
    Click("CashShopCanvas/Content/Home");

    // Read only now, after the mail and the box, so that the comparison below covers nothing but
    // what is bought on the hero's page.
    const int level = PlayerData::instance().GetCharacterData(hero)->powerLevel;
    OpenHero(hero);
    Click("CharacterInfoGrowthCanvas/Sheet/Grow");
    Click("CharacterPowerLevelUpCanvas/Panel/Pay");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("CharacterPowerLevelUpCanvas/Exit"); }, 10));
    Click("CharacterPowerLevelUpCanvas/Dim");
    Click("CharacterInfoCanvas/Panel/Home");
    EXPECT_GT(PlayerData::instance().GetCharacterData(hero)->powerLevel, level);
    // The growth must be felt and not just be there: an attack of 100 has to become more than 110.
    EXPECT_GT(AttackInRun(), attack * 1.1f);
}

TEST_F(Evening, ToolsOfTheLoftStrikeInTheNextRun) {
    const float attack = AttackInRun();
    ASSERT_TRUE(WalkUntil(TimeSpacePortal::instance().object(), [] { return TimeSpaceGround::IsShown(); }));
    ASSERT_TRUE(scene.RunUntil([] { return !TimeSpacePortal::instance().processing; }, 5));
    const TimeSpaceGround& loft = TimeSpaceGround::instance();
    const auto button = [] { return ButtonOfHook(TimeSpaceData::Axe); };
    // The lambda returns a pointer, which WalkUntil takes as a yes or no: null means that he is
    // not there yet. It is asked again after the pause, as the callout might have closed once he
    // stood still.
    ASSERT_TRUE(WalkUntil(loft.timeSpaceAltarList[TimeSpaceData::Axe]->object(), button));
    scene.Run(0.6f);
    ASSERT_TRUE(button());
    Hand::Tap(Hand::PixelOf(*button()));

    const std::string list = "EquipListCanvas/Content/", growth = "EquipInfoGrowthCanvas/Content/";
    // Asks the account at each call, so it follows every change of the hook and still works after
    // the restart. Null while nothing hangs there.
    const auto worn = [] { return TimeSpaceData::instance().GetEquippedDataByType(TimeSpaceData::Axe); };
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(list + "Back"); }, 5));
    scene.Run(0.6f);
    Hand::Tap({360, 768});  // between the parts of the page
    scene.Frames(3);
    EXPECT_FALSE(TestScene::IsShown("BattleToastCanvas")) << "he does not strike behind it";
    TapTool(list, "Equip0001");
    Click(list + "Chosen/Equip");
    ASSERT_TRUE(scene.RunUntil([&] { return worn() != nullptr; }, 5));
    Click(list + "Reopen");
    Click(list + "Worn/Sharpen");
    for (const char* material : {"Equip0001", "Equip2001", "Equip5101"}) TapTool(growth, material);
    Improve("EquipEnhanceConfirmCanvas");
    EXPECT_GT(worn()->enhanceLevel, 1);
    Click(growth + "Back");

    TapTool(list, "Equip0101");
    Click(list + "Chosen/Sharpen");
    // From here on the picked tool is no material: the worn one gives its level to the better one
    // chosen above.
    Click(growth + "Pages/EquipEnhanceCanvas/Transfer/Switch");
    TapTool(growth, "Equip0001");
    Improve("EquipTransferConfirmCanvas");
    EXPECT_EQ(worn()->equipId, "Equip0101") << "the better hatchet takes the hook too";
    EXPECT_GT(worn()->enhanceLevel, 0);
    Click(growth + "Back");
    Click(list + "Back");
    scene.Run(0.6f);
    ASSERT_TRUE(WalkUntil(*loft.object().Find("Stair"), [] { return !TimeSpaceGround::IsShown(); }));

    const float armed = AttackInRun();
    EXPECT_GT(armed, attack);
    // What is left after this was saved and not merely held in memory. The equal attack shows that
    // the tool still counts as it did before.
    scene.KillAndStartAgain();
    ASSERT_TRUE(worn());
    EXPECT_EQ(worn()->equipId, "Equip0101");
    EXPECT_FLOAT_EQ(AttackInRun(), armed);
}
