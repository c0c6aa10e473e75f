#include "data/drops.h"
#include "data/equip_rows.h"
#include "engine/core/settings.h"
#include "engine/device/purchases.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/slider.h"
#include "game/account/currency_data.h"
#include "game/account/hero_levels.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_processor.h"
#include "game/player_view_testing.h"
#include "game/shop/boxes/character_box_confirm_canvas.h"
#include "game/shop/boxes/character_box_result_canvas.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/daily_shop/daily_shop_character_confirm_canvas.h"
#include "game/shop/daily_shop/daily_shop_data.h"
#include "game/shop/daily_shop/daily_shop_equip_confirm_canvas.h"
#include "game/shop/random_box_screen_canvas.h"
#include "game/showcase/strength_testing.h"
#include "game/test_scene_testing.h"

namespace {

constexpr const char* kRows = "CashShopCanvas/Content/Boxes/Rows/";

/// The shop of a platform, which takes its time.
struct SlowStore final : PurchaseProvider {
    inline static int s_asked = 0;
    inline static Answered s_answered;
    inline static std::string s_product;

    void Buy(const std::string& product, Answered answered) override {
        ++s_asked;
        s_product = product;
        s_answered = std::move(answered);
    }
    static void TakeMoney(const char* receipt) { s_answered({PurchaseAnswer::eKind::Bought, s_product, receipt}); }
};

/// In the shop, as a player gets there.
class Shop : public ::testing::Test {
protected:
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
        if (!scene.RunUntil([&] { return scene.IsShown(canvas); }, 20)) return false;
        scene.Run(1);
        return true;
    }

    /// From the question to the box on the floor, and to what it spills.
    void PayAndOpen(const std::string& question, const char* result) {
        ASSERT_TRUE(Shows(question.c_str()));
        scene.Click(question + "/Panel/Pay");
        ASSERT_TRUE(Shows("RandomBoxScreenCanvas"));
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

    /// Pearls for money, with somebody who taps on and on while the store is asked.
    void BuyPearls() {
        scene.Click("CashShopCanvas/Content/Tabs/PearlsTab");
        scene.Run(1);
        const Vec2 buy = Hand::PixelOf(*scene.Find("CashShopCanvas/Content/Pearls/Content/Packs/Pearls1/Buy"));
        for (int tap = 0; tap < 12; ++tap) {
            Hand::Tap(buy);
            scene.Frames(3);
        }
        ASSERT_EQ(SlowStore::s_asked, 1);
    }
    void OpenSlowStore() {
        SlowStore::s_asked = 0;
        Purchases::SetProvider(std::make_unique<SlowStore>());
        scene.Press(eKey::Escape);
        scene.Click("DotMainMenuCanvas/Stand/Ring/Shop/Button");
        ASSERT_TRUE(Shows("CashShopCanvas"));
    }

    static int Pearls() { return CurrencyData::instance().dia; }

    TestScene scene{"veteran"};
};

}  // namespace

TEST_F(Shop, APriceFollowsThePurse) {
    const ButtonFace& pack = TestScene::Find(std::string(kRows) + "GoldPacks/Gold1/Buy")->Need<ButtonFace>();
    for (const int pearls : {0, 10000, 0}) {
        CurrencyData::instance().dia = pearls;
        scene.Frames(2);
        EXPECT_EQ(pack.flat, pearls == 0);
    }
}

TEST_F(Shop, StaysWhereSomethingWasBought) {
    const std::string today = "CashShopCanvas/Content/Today";
    const auto openAgain = [&] {
        scene.Press(eKey::Escape);
        scene.Click("DotMainMenuCanvas/Stand/Ring/Shop/Button");
        EXPECT_TRUE(Shows("CashShopCanvas"));
    };
    scene.Click(std::string(kRows) + "GoldPacks/Gold1/Buy");
    PayAndOpen("GoldBoxConfirmCanvas", "CurrencyBoxResultCanvas");
    scene.Click("CurrencyBoxResultCanvas/Panel/Done");
    EXPECT_TRUE(Shows("CashShopCanvas"));
    EXPECT_FALSE(scene.IsShown(today));

    openAgain();
    EXPECT_FALSE(scene.IsShown(today)) << "the gift is taken";
}

TEST(ShopSign, BringsTheGiftOfTheDayWithOneTouch) {
    TestScene scene("veteran");
    ASSERT_TRUE(DailyShopData::instance().IsFreeItemWaiting());
    scene.Click("LobbyCanvas/Menu");
    scene.Run(1);
    scene.Click("DotMainMenuCanvas/Stand/Ring/Shop/Button");
    EXPECT_TRUE(scene.RunUntil([] { return !DailyShopData::instance().IsFreeItemWaiting(); }, 10));
    EXPECT_TRUE(scene.IsShown("CashShopCanvas/Content/Today")) << "he sees where it came from";
}

TEST_F(Shop, InAWideWindowItsColumnsEndSideBySideAndWhoSellsStandsOverTheLowerOne) {
    Screen::SetSizeWithoutWindow({1280, 720});
    scene.Frames(3);
    const auto end = [](const char* column) {
        float lowest = float(Screen::size().y);
        for (const SceneObject* row : TestScene::Find(column)->children())
            if (row->activeSelf())
                lowest = std::min(lowest, row->transform.TransformPoint({0, row->Need<Rect>().area().min.y, 0}).y);
        return lowest;
    };
    EXPECT_NEAR(end("CashShopCanvas/Content/Boxes/Rows"), end("CashShopCanvas/Content/Today/Content"), 4);
    EXPECT_GT(TestScene::Find("ShopGround/Company")->transform.localPosition().x, 0);
}

TEST_F(Shop, SellsGoldInABox) {
    const int gold = CurrencyData::instance().gold, pearls = Pearls();
    scene.Click(std::string(kRows) + "GoldPacks/Gold1/Buy");
    PayAndOpen("GoldBoxConfirmCanvas", "CurrencyBoxResultCanvas");
    EXPECT_GT(CurrencyData::instance().gold, gold);
    EXPECT_LT(Pearls(), pearls);
    scene.Click("CurrencyBoxResultCanvas/Panel/Done");
    EXPECT_TRUE(Shows("CashShopCanvas"));
}

TEST_F(Shop, SellsToolsInABox) {
    const std::size_t tools = CountTools();
    scene.Click(std::string(kRows) + "ToolBoxes/Tool8/Open");
    PayAndOpen("EquipBoxConfirmCanvas", "EquipBoxResultCanvas");
    EXPECT_EQ(CountTools(), tools + 8);
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("EquipBoxResultCanvas/Panel/Buttons/Done"); }, 5));
    scene.Click("EquipBoxResultCanvas/Panel/Content/Room/Tools/ItemCell");
    EXPECT_TRUE(scene.IsShown("EquipBoxResultCanvas/Touched"));
    scene.Run(2.2f);
    EXPECT_FALSE(scene.IsShown("EquipBoxResultCanvas/Touched"));
    scene.Click("EquipBoxResultCanvas/Panel/Buttons/Done");
    EXPECT_TRUE(Shows("CashShopCanvas"));
}

TEST_F(Shop, PresentsEverybodyWhoCameWithSeveralBoxes) {
    scene.Click(std::string(kRows) + "HeroBox/Open");
    ASSERT_TRUE(Shows("CharacterBoxConfirmCanvas"));
    scene.Find("CharacterBoxConfirmCanvas/Panel/Count/Slider")->Get<Slider>()->SetValue(3);
    scene.Click("CharacterBoxConfirmCanvas/Panel/Pay");
    ASSERT_TRUE(Shows("RandomBoxScreenCanvas"));
    scene.Run(4);
    scene.Click("RandomBoxScreenCanvas/Background");
    ASSERT_TRUE(scene.RunUntil(
        [&] {
            const char* goOn = "CharacterBoxShowCanvas/Panel/Buttons/Done";
            if (scene.IsShown(goOn)) scene.Click(goOn);
            return scene.IsShown("CharacterBoxResultCanvas");
        },
        60));
    EXPECT_EQ(scene.CountCalls("OpenCharBox"), 3);
}

namespace {

bool BuyHeroBoxWith(TestScene& scene, const std::string& newcomer) {
    DropManager::instance().AddOrigin(newcomer);
    bool booked = false;
    PlayFabApiManager::instance().RequestCharacterBox(DropManager::instance().lobbyDraws.info,
                                                      CashShopCanvas::CharacterBox().requiredDiamond,
                                                      [&](bool) { booked = true; });
    return scene.RunUntil([&] { return booked; }, 3);
}

}  // namespace

/// He is welcome, and whoever leads goes on.
TEST(HeroBox, WhoeverComesOutOfItAsksForNothing) {
    TestScene scene("fog");
    const std::string newcomer = "Actor1039";
    PlayerData& player = PlayerData::instance();
    const std::string leader = player.mainCharacterId;
    ASSERT_FALSE(player.ContainsActor(newcomer));
    ASSERT_TRUE(BuyHeroBoxWith(scene, newcomer));
    CharacterBoxConfirmCanvas::OnCompleteRandomBoxScreen({newcomer}, {}, &CharacterBoxConfirmCanvas::EndWithHero);
    const SceneObject* buttons = nullptr;
    ASSERT_TRUE(scene.RunUntil(
        [&] {
            buttons = TestScene::Find("CharacterBoxShowCanvas/Panel/Buttons");
            return buttons && buttons->activeInHierarchy();
        },
        5));
    EXPECT_EQ(scene.TextOf("CharacterBoxShowCanvas/Panel/Buttons/Rise/Label"),
              GetString("GameUI_TryHero", CharacterData::GetLowNameByActorId(newcomer)))
        << "which costs nothing";
    scene.Click("CharacterBoxShowCanvas/Panel/Buttons/Done");
    scene.Run(1);
    EXPECT_FALSE(scene.IsShown("CharacterBoxShowCanvas"));
    EXPECT_EQ(player.mainCharacterId, leader);
}

/// The purse had 13,000 more, and nobody had seen a sum; then it was a grey line after him.
TEST(HeroBox, WhatLiesInTheChestBesideAHeroIsCountedBeforeHeStepsOut) {
    TestScene scene("fog");
    const Ref<DropProcessor> reward = DropProcessor::DropReward(DropIds::kQuestGold);
    DropManager::instance().ClearLobbyDropInfo();
    DropManager::instance().AddLobbyGold(1200);
    DropManager::instance().AddLobbyDia(80);
    DropManager::instance().AddOrigin("Actor1039");
    bool hasComeOut = false;
    RandomBoxScreenCanvas::Reveal(RandomBoxScreenCanvas::Origin, reward, [&] { hasComeOut = true; });
    const std::string money = "RandomBoxScreenCanvas/Money/";
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(money + "Gold"); }, 10));
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::TextOf(money + "Gold/Value") == "+1,200"; }, 2));
    EXPECT_EQ(TestScene::TextOf(money + "Pearls/Value"), "+80");
    scene.Run(0.5f);
    EXPECT_FALSE(hasComeOut) << "nobody has read it";
    EXPECT_TRUE(scene.RunUntil([&] { return hasComeOut; }, 3));
}

// After his entrance a second page said it again as a line.
TEST(HeroBox, WhoeverCameAloneIsNotShownTwice) {
    TestScene scene("fog");
    for (const int practice : {0, 5}) {
        SCOPED_TRACE(practice);
        LobbyDropInfo reward;
        reward.listGrantCharacterRequest = {"Actor1039"};
        if (practice > 0) reward.listCharacterPpRequest = {{.pp = 20, .add = practice, .actorId = "Actor0201"}};
        CharacterBoxConfirmCanvas::ShowRest(reward);
        EXPECT_EQ(scene.RunUntil([] { return TestScene::IsShown("CharacterBoxResultCanvas"); }, 2), practice > 0);
    }
}

// A step that changes nothing yet had an entrance, then a second page said it again.
TEST(HeroBox, OnlyTheLastStepToAMasteryHasAnEntrance) {
    TestScene scene("veteran");  // whose next Mastery has the longest words
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    const int first = CharacterData::GetTranscendPoint(hero->transcendLevel) + 1;
    const int last = CharacterData::GetTranscendPoint(hero->transcendLevel + 1);
    ASSERT_LT(first, last);
    CurrencyData::instance().gold = 0;  // or the list offers a level, and waits
    for (const int points : {first, last}) {
        SCOPED_TRACE(points);
        hero->transcendPoint = points;
        LobbyDropInfo reward;
        reward.listCharacterTrpRequest = {{.trp = points, .actorId = hero->actorId}};
        CharacterBoxConfirmCanvas::OnCompleteRandomBoxScreen({}, reward.listCharacterTrpRequest,
                                                             [=] { CharacterBoxConfirmCanvas::ShowRest(reward); });
        const std::string entrance = "CharacterBoxShowCanvas/Panel/Buttons/Done";
        const auto isList = [] { return TestScene::IsShown("CharacterBoxResultCanvas"); };
        ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(entrance) || isList(); }, 5));
        EXPECT_EQ(isList(), points < last);
        scene.Run(1);
        EXPECT_EQ(CutTexts(), std::vector<std::string>());
        if (!isList()) scene.Click(entrance);
        scene.Run(4);
        EXPECT_FALSE(isList());
        EXPECT_FALSE(TestScene::IsShown("CharacterBoxShowCanvas"));
    }
}

TEST(HeroBox, WhoeverCameOutOfItUnseenIsIntroducedTheNextTime) {
    TestScene scene("fog");
    const std::string newcomer = "Actor1039";
    ASSERT_TRUE(BuyHeroBoxWith(scene, newcomer));
    for (const bool isFirst : {true, false}) {
        scene.KillAndStartAgain();
        SceneNews::lobbyTouched();
        const std::string done = "CharacterBoxShowCanvas/Panel/Buttons/Done";
        ASSERT_EQ(scene.RunUntil([&] { return scene.IsShown(done); }, 8), isFirst);
        if (!isFirst) break;
        EXPECT_EQ(scene.TextOf("CharacterBoxShowCanvas/Panel/Ribbon/Title"), CharacterData::GetNameByActorId(newcomer));
        scene.Click(done);
        scene.Run(1);
        EXPECT_FALSE(scene.IsShown("CharacterBoxShowCanvas"));
    }
}

/// Who joined on a road was tried out there, who had cost 120 Pearls was not.
TEST(HeroBox, WhoeverCameOutOfItCanBeTriedOutAtOnce) {
    TestScene scene("fog");
    const std::string newcomer = "Actor1039", page = "CharacterBoxShowCanvas/Panel/Buttons/";
    ASSERT_TRUE(BuyHeroBoxWith(scene, newcomer));
    scene.KillAndStartAgain();
    SceneNews::lobbyTouched();
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown(page + "Rise"); }, 8));
    EXPECT_EQ(scene.TextOf(page + "Done/Label"), GetString("SystemUI_Later"));
    scene.Run(1);
    scene.Click(page + "Rise");
    ASSERT_TRUE(scene.RunUntil([] { return bool(BattleInstanceManager::instance().experienceActor); }, 6));
    EXPECT_EQ(BattleInstanceManager::instance().experienceActor->actorId, newcomer);
    EXPECT_FALSE(CurrentScene::IsInLobby()) << "three dummies on bare planks were no fight";
    EXPECT_TRUE(scene.RunUntil([] { return !BattleInstanceManager::instance().GetLiveMonsterList().empty(); }, 2));
    scene.Run(1);
    scene.Click("HeroTrialCanvas/Enough");
    const std::string lead = "RecruitCanvas/Panel/Choice/Lead";
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown(lead); }, 10)) << "he was forgotten at home";
    scene.Run(1.5f);
    scene.Click(lead);
    ASSERT_TRUE(scene.RunUntil(
        [] { return StageManager::Exists() && StageManager::instance().playStage == 1 && !CurrentScene::IsBuilding(); },
        15));
    EXPECT_EQ(BattleInstanceManager::instance().playerActor->actorId, newcomer) << "he walks at once";
}

/// In the dark before her buttons came it asked whether the game should end.
TEST(HeroBox, TheBackKeyLeavesWhoeverCameOutOfItFromTheFirstMomentOn) {
    TestScene scene("fog");
    ASSERT_TRUE(BuyHeroBoxWith(scene, "Actor1039"));
    scene.KillAndStartAgain();
    SceneNews::lobbyTouched();
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("CharacterBoxShowCanvas"); }, 8));
    scene.Frames(2);
    ASSERT_FALSE(scene.IsShown("CharacterBoxShowCanvas/Panel/Buttons"));
    scene.Press(eKey::Escape);
    scene.Run(0.5f);
    EXPECT_FALSE(scene.IsShown("FullscreenYesNoCanvas"));
    EXPECT_FALSE(scene.IsShown("CharacterBoxShowCanvas"));
}

// A full chest was so much gold and ten Pearls, for nothing that anybody waited for.
TEST(Chest, WhatItHeldTellsWhatThatBringsNearer) {
    TestScene scene("loft");
    CurrencyData::instance().gold = 100;
    const int price = CashShopCanvas::CharacterBox().requiredDiamond;
    CurrencyData::instance().dia = price - 20;  // three digits
    LobbyDropInfo reward;
    reward.lobbyGoldAmount = 90;
    reward.lobbyDiaAmount = 10;
    UIInstanceManager::instance().ShowCanvasAsync("CharacterBoxResultCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("CharacterBoxResultCanvas"); }, 2));
    CharacterBoxResultCanvas::instance().RefreshInfo(reward);
    scene.Frames(2);
    const std::string gains = "CharacterBoxResultCanvas/Panel/Content/Gains/";
    EXPECT_EQ(scene.TextOf(gains + "Pearls/Name"), GetString("ShopUI_PearlsToHero", price - 20, price));
    EXPECT_NE(scene.TextOf(gains + "Gold/Name"), GetString("ShopUI_GoldReward"));
    EXPECT_TRUE(CutTexts().empty());
    CurrencyData::instance().gold = 0;  // no button sells a level
    CharacterBoxResultCanvas::instance().RefreshInfo(reward);
    scene.Run(2);
    EXPECT_TRUE(TestScene::IsShown("CharacterBoxResultCanvas"));
    scene.Run(1);
    EXPECT_FALSE(TestScene::IsShown("CharacterBoxResultCanvas")) << "sums need no touch";
}

TEST_F(Shop, TellsWhoPractisedOneAfterTheOtherUntilATap) {
    UIInstanceManager::instance().ShowCanvasAsync("CharacterBoxResultCanvas");
    ASSERT_TRUE(Shows("CharacterBoxResultCanvas"));
    LobbyDropInfo reward;
    for (const char* actorId : {"Actor0201", "Actor1002", "Actor2103"})
        reward.listCharacterPpRequest.push_back({.pp = 20, .add = 2, .actorId = actorId});
    const auto rows = [] {
        const auto& all = TestScene::Find("CharacterBoxResultCanvas/Panel/Content/List/Content")->children();
        return std::count_if(all.begin(), all.end(), [](const SceneObject* row) { return row->activeSelf(); });
    };
    CharacterBoxResultCanvas::instance().RefreshInfo(reward);
    EXPECT_EQ(rows(), 1);
    EXPECT_TRUE(
        scene.RunUntil([&] { return rows() == 3 && scene.IsShown("CharacterBoxResultCanvas/Panel/Buttons/Done"); }, 2));

    CharacterBoxResultCanvas::instance().RefreshInfo(reward);
    scene.Frames(2);
    EXPECT_EQ(rows(), 1);
    scene.Press(eKey::Escape);
    EXPECT_EQ(rows(), 3);
    scene.Click("CharacterBoxResultCanvas/Panel/Buttons/Done");
    EXPECT_FALSE(scene.IsShown("CharacterBoxResultCanvas"));
}

TEST_F(Shop, PresentsOneCharacterAfterTheOther) {
    bool done = false;
    CharacterBoxConfirmCanvas::OnCompleteRandomBoxScreen({"Actor0201", "Actor1002"}, {}, [&] { done = true; });
    ASSERT_TRUE(Shows("CharacterBoxShowCanvas"));
    const std::string first = scene.TextOf("CharacterBoxShowCanvas/Panel/Ribbon/Title");
    scene.Click("CharacterBoxShowCanvas/Panel/Buttons/Done");
    scene.Run(1);
    EXPECT_NE(scene.TextOf("CharacterBoxShowCanvas/Panel/Ribbon/Title"), first);
    EXPECT_FALSE(done);
    scene.Click("CharacterBoxShowCanvas/Panel/Buttons/Done");
    EXPECT_TRUE(done);
}

TEST_F(Shop, GivesSomethingAwayOnceADay) {
    scene.Click("CashShopCanvas/Content/Tabs/TodayTab");
    scene.Run(0.5f);
    const std::string shelves = "CashShopCanvas/Content/Today/Content/Shelves/Cells/";
    scene.Click(shelves + "Free");
    scene.Run(2);
    EXPECT_EQ(scene.CountCalls("GetFreeItem"), 1);
    scene.Click(shelves + "Free");
    scene.Run(2);
    EXPECT_EQ(scene.CountCalls("GetFreeItem"), 1);
}

TEST_F(Shop, ShowsALegendInItsFrame) {
    constexpr const char* kOtti = "Actor1141";
    const bool isOwned = PlayerData::instance().ContainsActor(kOtti);
    const DailyShopSlotInfo offer{.tp = isOwned ? "fp" : "fc", .vl = kOtti, .cn = 1, .pr = 1};
    UIInstanceManager::instance().ShowCanvasAsync(
        "DailyShopCharacterConfirmCanvas", [offer] { DailyShopCharacterConfirmCanvas::instance().ShowCanvas(offer); });
    ASSERT_TRUE(Shows("DailyShopCharacterConfirmCanvas/Panel/Legend"));
    const SceneObject* frame = scene.Find("DailyShopCharacterConfirmCanvas/Panel/Legend");
    EXPECT_EQ(frame->Get<Image>()->surface->top.a, 0) << "it lies over the picture";
}

TEST_F(Shop, PromisesOfAToolWhatItBringsToTheLeaderAndNothingIfHisIsBetter) {
    TimeSpaceData& loft = TimeSpaceData::instance();
    const auto lookWithAll = [&](float mainStatusValue) {
        for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
            if (const EquipDataPtr worn = loft.GetEquippedDataByType(slot)) worn->mainStatusValue = mainStatusValue;
        loft.OnChangedEquippedData();
        scene.Press(eKey::Escape);
        scene.Click("DotMainMenuCanvas/Stand/Ring/Shop/Button");
        ASSERT_TRUE(Shows("CashShopCanvas"));
        scene.Click("CashShopCanvas/Content/Tabs/TodayTab");
    };
    lookWithAll(1);
    std::vector<std::string> promises;
    for (int slot = 0; slot < 8; ++slot) {
        const DailyShopSlotInfo* offer = DailyShopData::instance().GetTodayShopData(slot);
        const std::string card = fmt::format("CashShopCanvas/Content/Today/Content/Shelves/Cells/Offer{}", slot);
        if (!offer || offer->tp != "fe" || !scene.IsShown(card + "/Tool")) continue;
        promises.push_back(card + "/Count");
        const EquipTableData& row = *TableDataManager::instance().FindEquipTableData(offer->vl);
        const EquipDataPtr worn = loft.GetEquippedDataByType(row.equipType);
        ASSERT_TRUE(worn);
        const StrengthSince leader;
        const EquipDataPtr tool = loft.Foresee(row);
        std::swap(worn->equipStatusList, tool->equipStatusList);
        worn->mainStatusValue = tool->mainStatusValue;
        loft.OnChangedEquippedData();
        EXPECT_EQ(scene.TextOf(promises.back()), leader.growth().TellAttack());
        std::swap(worn->equipStatusList, tool->equipStatusList);
        worn->mainStatusValue = 1;
        loft.OnChangedEquippedData();
    }
    ASSERT_FALSE(promises.empty());
    lookWithAll(10000);
    for (const std::string& promise : promises) EXPECT_FALSE(scene.IsShown(promise)) << "by now he has a better one";
}

TEST_F(Shop, SellsAToolOfTheDayOnce) {
    const DailyShopSlotInfo* offer = nullptr;
    for (int slot = 0; slot <= 20 && !offer; ++slot) {
        const DailyShopSlotInfo* there = DailyShopData::instance().GetTodayShopData(slot);
        if (there && there->tp == "fe") offer = there;
    }
    ASSERT_TRUE(offer) << "no tool on offer today";
    const int slot = offer->sl;
    const std::size_t tools = CountTools();
    UIInstanceManager::instance().ShowCanvasAsync(
        "DailyShopEquipConfirmCanvas", [offer = *offer] { DailyShopEquipConfirmCanvas::instance().ShowCanvas(offer); });
    ASSERT_TRUE(Shows("DailyShopEquipConfirmCanvas"));
    scene.Click("DailyShopEquipConfirmCanvas/Panel/Info");
    ASSERT_TRUE(Shows("DailyShopEquipDetailCanvas"));
    scene.Click("DailyShopEquipDetailCanvas/Content/Back");
    ASSERT_TRUE(Shows("DailyShopEquipConfirmCanvas"));
    scene.Click("DailyShopEquipConfirmCanvas/Panel/Pay");
    ASSERT_TRUE(Shows("DailyShopEquipShowCanvas"));
    EXPECT_EQ(CountTools(), tools + 1);
    EXPECT_TRUE(DailyShopData::instance().IsPurchasedTodayShopData(slot));
    scene.Click("DailyShopEquipShowCanvas/Content/Buttons/Done");
    EXPECT_TRUE(Shows("CashShopCanvas"));
}

TEST_F(Shop, TakesNoMoneyUnlessTheTestStoreIsOpen) {
    const std::string pearlsTab = "CashShopCanvas/Content/Tabs/PearlsTab";
    const std::string packs = "CashShopCanvas/Content/Pearls/Content/Packs";
    EXPECT_TRUE(scene.IsShown(std::string(kRows) + "PearlSource"));
    scene.Click(pearlsTab);  // Pearls by the Day last for a while
    EXPECT_FALSE(scene.IsShown(packs));

    Settings::Set("_test_store", 1);
    scene.Press(eKey::Escape);
    scene.Click("DotMainMenuCanvas/Stand/Ring/Shop/Button");
    ASSERT_TRUE(Shows("CashShopCanvas"));
    const int pearls = Pearls();
    scene.Click(pearlsTab);
    scene.Run(1);
    scene.Click(packs + "/Pearls1/Buy");
    scene.Run(3);
    EXPECT_EQ(Pearls(), pearls + 100);
}

/// The game ends between paying and opening.
TEST_F(Shop, OpensThePackageThatWasPaidFor) {
    PlayFabApiManager::instance().RequestCreditProduct("package_6", "receipt", {});
    scene.Frames(2);
    scene.KillAndStartAgain();
    const int energy = CurrencyData::instance().energy;
    EnterFromLobby();
    ASSERT_TRUE(Shows("OkCanvas"));
    scene.Click("OkCanvas/Panel/Yes");
    ASSERT_TRUE(Shows("RandomBoxScreenCanvas"));
    scene.Run(4);
    scene.Click("RandomBoxScreenCanvas/Background");
    ASSERT_TRUE(Shows("EquipBoxResultCanvas"));
    EXPECT_EQ(PlayerData::instance().listLevelPackage, std::vector{6});
    EXPECT_EQ(CurrencyData::instance().energy, energy) << "the login has brought it already";
}

TEST_F(Shop, SellsOnceToANervousFinger) {
    struct Sale {
        const char* open;
        const char* question;
        const char* call;
    };
    const Sale sales[] = {{"GoldPacks/Gold1/Buy", "GoldBoxConfirmCanvas", "PurchaseItem"},
                          {"ToolBoxes/Tool8/Open", "EquipBoxConfirmCanvas", "OpenEquipBox"},
                          {"HeroBox/Open", "CharacterBoxConfirmCanvas", "OpenCharBox"}};
    for (const Sale& sale : sales) {
        scene.Click(std::string(kRows) + sale.open);
        ASSERT_TRUE(Shows(sale.question));
        const Vec2 pay = Hand::PixelOf(*scene.Find(std::string(sale.question) + "/Panel/Pay"));
        for (int tap = 0; tap < 12; ++tap) {
            Hand::Tap(pay);
            scene.Frames(2);
        }
        EXPECT_EQ(scene.CountCalls(sale.call), 1) << sale.question;
        scene.KillAndStartAgain();
        EnterBoxes();
    }
}

/// One touch closes the message about it; those that come with it must not buy again.
TEST_F(Shop, SellsNothingWhileTheGameStartsOver) {
    scene.Click(std::string(kRows) + "GoldPacks/Gold1/Buy");
    ASSERT_TRUE(Shows("GoldBoxConfirmCanvas"));
    const Vec2 pay = Hand::PixelOf(*scene.Find("GoldBoxConfirmCanvas/Panel/Pay"));
    scene.backend->Disturb("PurchaseItem", {Backend::Disturbance::eKind::LostReply});
    Hand::Tap(pay);
    ASSERT_TRUE(Shows("OkCanvas"));
    Log::TakeErrors();
    for (int tap = 0; tap < 3; ++tap) Hand::Tap(pay);
    EXPECT_TRUE(scene.RunUntilBuilt());
    EXPECT_EQ(scene.CountCalls("PurchaseItem"), 1);
}

/// The reply gets lost, midnight passes over the message, and the program is killed: paid once, and everything there.
TEST_F(Shop, SellsOnceAcrossALostReplyMidnightAndAKill) {
    const auto gold = [] { return CurrencyData::instance().gold; };
    const auto heroes = [] {  // somebody new, or points for somebody
        int sum = 0;
        for (const CharacterDataPtr& hero : PlayerData::instance().listCharacterData)
            sum += 1000 + hero->pp + 100 * hero->transcendPoint;
        return sum;
    };
    const TableDataManager& tables = TableDataManager::instance();
    struct Sale {
        const char* open;
        const char* question;
        const char* call;
        int price;
        std::function<int()> goods;
    };
    const Sale sales[] = {
        {"GoldPacks/Gold1/Buy", "GoldBoxConfirmCanvas", "PurchaseItem",
         tables.shopGoldTable.dataArray[0].requiredDiamond, gold},
        {"ToolBoxes/Tool8/Open", "EquipBoxConfirmCanvas", "OpenEquipBox",
         tables.FindShopBoxTableData("EquipmentBox8")->requiredDiamond, [] { return int(CountTools()); }},
        {"HeroBox/Open", "CharacterBoxConfirmCanvas", "OpenCharBox",
         tables.FindShopBoxTableData("CharacterBox")->requiredDiamond, heroes}};
    for (const Sale& sale : sales) {
        SCOPED_TRACE(sale.call);
        const int pearls = Pearls(), goods = sale.goods();
        scene.Click(std::string(kRows) + sale.open);
        ASSERT_TRUE(Shows(sale.question));
        scene.backend->Disturb(sale.call, {Backend::Disturbance::eKind::LostReply});
        scene.Click(std::string(sale.question) + "/Panel/Pay");
        scene.WatchMidnight();
        for (int start = 0; start < 2; ++start) {
            scene.KillAndStartAgain();
            EXPECT_EQ(Pearls(), pearls - sale.price);
            EXPECT_GT(sale.goods(), goods);
        }
        EXPECT_EQ(scene.CountCalls(sale.call), 1);
        Log::TakeErrors();
        EnterBoxes();
    }
}

TEST_F(Shop, TakesMoneyOnceWhileTheStoreIsAsked) {
    OpenSlowStore();
    const int pearls = Pearls();
    BuyPearls();
    SlowStore::TakeMoney("paid");
    ASSERT_TRUE(Shows("RandomBoxScreenCanvas"));
    EXPECT_EQ(Pearls(), pearls + 100);
    EXPECT_EQ(scene.CountCalls("CreditProduct"), 1);
}

TEST_F(Shop, LetsThePlayerGoWhenTheStoreNeverAnswers) {
    OpenSlowStore();
    BuyPearls();
    const int before = Pearls();
    scene.Run(61);
    EXPECT_TRUE(Hand::CanTouch(*scene.Find("CashShopCanvas/Content/Back")));
    SlowStore::TakeMoney("late");
    EXPECT_TRUE(scene.RunUntil([=] { return Pearls() > before; }, 10)) << "he has paid";
}

TEST_F(Shop, AStoreThatNeverAnswersIsAskedAgainAfterANewStart) {
    OpenSlowStore();
    BuyPearls();
    Scene::Load();
    scene.Run(61);
    EnterFromLobby();
    SlowStore::s_asked = 0;
    BuyPearls();
}

/// However the game ends after the payment, the goods are there at the next start, once.
TEST_F(Shop, GivesWhatWasPaidForHoweverTheGameEnds) {
    using enum Backend::Disturbance::eKind;
    struct Case {
        const char* name;
        Backend::Disturbance disturbance;
        bool inLobby = true;
        bool overMidnight = false;
    };
    const Case cases[] = {{"no connection", {Error}},
                          {"lost reply", {LostReply}},
                          {"killed before the answer", {Delay, 1000}},
                          {"lost reply at midnight", {LostReply}, true, true},
                          {"paid while on a walk", {}, false}};
    OpenSlowStore();
    for (const auto& [name, disturbance, inLobby, overMidnight] : cases) {
        SCOPED_TRACE(name);
        const int pearls = Pearls();
        SlowStore::s_asked = 0;
        BuyPearls();
        if (inLobby) scene.backend->Disturb("CreditProduct", disturbance);
        CurrentScene::instance().lobby = inLobby;
        SlowStore::TakeMoney(name);
        scene.Frames(10);
        if (overMidnight) scene.WatchMidnight();
        scene.KillAndStartAgain();
        scene.Frames(10);
        EXPECT_EQ(Pearls(), pearls + 100);
        UIInstanceManager::instance().ShowCanvasAsync("CashShopCanvas");  // the button would bring a new day's gift too
        ASSERT_TRUE(Shows("CashShopCanvas"));
        EXPECT_EQ(Pearls(), pearls + 100);
    }
}

TEST_F(Shop, SellsNothingOfYesterday) {
    const DailyShopSlotInfo offer = *DailyShopData::instance().GetTodayShopData(7);
    ASSERT_EQ(offer.tp, "fe");
    UIInstanceManager::instance().ShowCanvasAsync("DailyShopEquipConfirmCanvas",
                                                  [=] { DailyShopEquipConfirmCanvas::instance().ShowCanvas(offer); });
    ASSERT_TRUE(Shows("DailyShopEquipConfirmCanvas"));
    scene.WatchMidnight();
    if (scene.IsShown("DailyShopEquipConfirmCanvas")) scene.Click("DailyShopEquipConfirmCanvas/Panel/Pay");
    scene.Frames(5);
    EXPECT_FALSE(scene.IsShown("DailyShopEquipConfirmCanvas"));
    EXPECT_FALSE(scene.IsShown("OkCanvas"));
    EXPECT_EQ(scene.CountCalls("BuyDailyShop"), 0);
}
