/*
 * Drives the cash shop through its screen: the tests tap scene objects by path, wait for canvases
 * to appear, and then compare purse, stock and the number of backend calls. Tests on the Shop
 * fixture begin with the boxes tab already open, while the plain ones build their own TestScene
 * because they need another start. Purse, offers and worn tools live in singletons, which the
 * tests read and sometimes overwrite to set up a case. A purchase goes from a row to a question
 * canvas, then to its Pay button, and ends on a result canvas. The later tests repeat that path
 * with extra taps, lost replies, restarts and midnight, where the count of calls shows that
 * nothing was bought twice.
 */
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
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/drop_manager.h"
#include "game/player_view_testing.h"
#include "game/shop/boxes/character_box_confirm_canvas.h"
#include "game/shop/boxes/character_box_result_canvas.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/daily_shop/daily_shop_character_confirm_canvas.h"
#include "game/shop/daily_shop/daily_shop_data.h"
#include "game/shop/daily_shop/daily_shop_equip_confirm_canvas.h"
#include "game/shop/random_box_screen_canvas.h"
#include "game/shop/shop_testing.h"
#include "game/showcase/strength_testing.h"
#include "game/test_scene_testing.h"

// Goes from 0 to 10000 Pearls and back to 0, so the button has to change in both directions. A
// face that was set once on opening would fail at the second or third value.
TEST_F(Shop, APriceFollowsThePurse) {
    const ButtonFace& pack = TestScene::Find(std::string(kRows) + "GoldPacks/Gold1/Buy")->Need<ButtonFace>();
    for (const int pearls : {0, 10000, 0}) {
        CurrencyData::instance().dia = pearls;
        // The purse was written directly, without a purchase, and the open shop gets two frames to
        // notice.
        scene.Frames(2);
        EXPECT_EQ(pack.flat, pearls == 0);
    }
}

// Buying on the boxes side must lead back there and not to the Today column. The second half
// leaves the shop and enters it again: with no gift waiting, Today has no reason to open by
// itself.
TEST_F(Shop, StaysWhereSomethingWasBought) {
    const std::string today = "CashShopCanvas/Content/Today";
    // Escape leads out to the ring menu, whose Shop button then opens the canvas anew.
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

// Does without the Shop fixture, whose constructor already walks into the shop and changes to the
// boxes tab. Here the gift must still be waiting when the test begins.
TEST(ShopSign, BringsTheGiftOfTheDayWithOneTouch) {
    TestScene scene("veteran");
    ASSERT_TRUE(DailyShopData::instance().IsFreeItemWaiting());
    scene.Click("LobbyCanvas/Menu");
    scene.Run(1);
    scene.Click("DotMainMenuCanvas/Stand/Ring/Shop/Button");
    // Nobody touches the gift itself: going in through the ring button has to be enough, and the
    // gift gets up to 10 seconds to be handed over.
    EXPECT_TRUE(scene.RunUntil([] { return !DailyShopData::instance().IsFreeItemWaiting(); }, 10));
    EXPECT_TRUE(scene.IsShown("CashShopCanvas/Content/Today")) << "he sees where it came from";
}

// Compares the lower ends of both columns in a wide window, with a tolerance of 4, and then checks
// that the figure stands right of the middle, at a positive local x.
TEST_F(Shop, InAWideWindowItsColumnsEndSideBySideAndWhoSellsStandsOverTheLowerOne) {
    Screen::SetSizeWithoutWindow({1280, 720});
    scene.Frames(3);
    const auto end = [](const char* column) {
        // Starts at the full screen height so that a row further down replaces it. With a height
        // of 720 and rows that end at 400, 250 and 90, the result is 90. Hidden rows are passed
        // over, as they may still have a place in the layout.
        float lowest = float(Screen::size().y);
        for (const SceneObject* row : TestScene::Find(column)->children())
            if (row->activeSelf())
                lowest = std::min(lowest, row->transform.TransformPoint({0, row->Need<Rect>().area().min.y, 0}).y);
        return lowest;
    };
    EXPECT_NEAR(end("CashShopCanvas/Content/Boxes/Rows"), end("CashShopCanvas/Content/Today/Content"), 4);
    EXPECT_GT(TestScene::Find("ShopGround/Company")->transform.localPosition().x, 0);
}

// Checks just the direction in which gold and Pearls move. The exact price is compared in
// SellsOnceAcrossALostReplyMidnightAndAKill.
TEST_F(Shop, SellsGoldInABox) {
    const int gold = CurrencyData::instance().gold, pearls = Pearls();
    scene.Click(std::string(kRows) + "GoldPacks/Gold1/Buy");
    PayAndOpen("GoldBoxConfirmCanvas", "CurrencyBoxResultCanvas");
    EXPECT_GT(CurrencyData::instance().gold, gold);
    EXPECT_LT(Pearls(), pearls);
    scene.Click("CurrencyBoxResultCanvas/Panel/Done");
    EXPECT_TRUE(Shows("CashShopCanvas"));
}

// The box has to add exactly eight tools, counted over all equipment types, since they may fall
// into different ones.
TEST_F(Shop, SellsToolsInABox) {
    const std::size_t tools = CountTools();
    scene.Click(std::string(kRows) + "ToolBoxes/Tool8/Open");
    PayAndOpen("EquipBoxConfirmCanvas", "EquipBoxResultCanvas");
    EXPECT_EQ(CountTools(), tools + 8);
    // The Done button may come later than its canvas, so it is awaited separately before the tools
    // are touched.
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("EquipBoxResultCanvas/Panel/Buttons/Done"); }, 5));
    scene.Click("EquipBoxResultCanvas/Panel/Content/Room/Tools/ItemCell");
    EXPECT_TRUE(scene.IsShown("EquipBoxResultCanvas/Touched"));
    // What a touched tool shows has to vanish by itself within 2.2 seconds, without another tap.
    scene.Run(2.2f);
    EXPECT_FALSE(scene.IsShown("EquipBoxResultCanvas/Touched"));
    scene.Click("EquipBoxResultCanvas/Panel/Buttons/Done");
    EXPECT_TRUE(Shows("CashShopCanvas"));
}

// Follows several hero boxes bought in one go, from the question, which must show a face for each
// possible character, through the presentations to the common result.
TEST_F(Shop, PresentsEverybodyWhoCameWithSeveralBoxes) {
    scene.Click(std::string(kRows) + "HeroBox/Open");
    ASSERT_TRUE(Shows("CharacterBoxConfirmCanvas"));
    int faces = 0;
    // The container can hold hidden faces too, so the active ones are counted: activeSelf() adds 1
    // or 0.
    for (const SceneObject* face : scene.Find("CharacterBoxConfirmCanvas/Panel/Faces")->children())
        faces += face->activeSelf();
    EXPECT_EQ(faces, int(DropManager::instance().ListCharacterChances(false, true, -1).size()));
    EXPECT_LE(std::ranges::count(scene.TextOf("CharacterBoxConfirmCanvas/Panel/Message"), '%'), 1)
        << "what Mastery gives; odds stand behind the button for them";
    // Sets the count to three boxes before paying; the number of calls at the end has to match it.
    scene.Find("CharacterBoxConfirmCanvas/Panel/Count/Slider")->Get<Slider>()->SetValue(3);
    scene.Click("CharacterBoxConfirmCanvas/Panel/Pay");
    ASSERT_TRUE(Shows("RandomBoxScreenCanvas"));
    scene.Run(4);
    scene.Click("RandomBoxScreenCanvas/Background");
    // How many characters get presented is not known beforehand. The condition therefore has a
    // side effect: whenever a Done button is up it is clicked, until the result canvas appears or
    // 60 seconds have passed.
    ASSERT_TRUE(scene.RunUntil(
        [&] {
            const char* goOn = "CharacterBoxShowCanvas/Panel/Buttons/Done";
            if (scene.IsShown(goOn)) scene.Click(goOn);
            return scene.IsShown("CharacterBoxResultCanvas");
        },
        60));
    // One call goes out per box, so three boxes make three calls and not a single one for the lot.
    EXPECT_EQ(scene.CountCalls("OpenCharBox"), 3);
}

// A full chest was so much gold and ten Pearls, for nothing that anybody waited for.
TEST(Chest, WhatItHeldTellsWhatThatBringsNearer) {
    // The canvas is filled by hand here, without opening a chest, so that purse and reward are
    // known numbers.
    TestScene scene("loft");
    CurrencyData::instance().gold = 100;
    const int price = CashShopCanvas::CharacterBox().requiredDiamond;
    // Leaves the purse 20 short of a hero box. If the box cost 300, the purse would hold 280 and
    // the line would have to speak of 280 out of 300.
    CurrencyData::instance().dia = price - 20;  // three digits
    // The reward is only shown, not booked: the expected text counts price - 20 Pearls, without
    // the 10 from here on top.
    LobbyDropInfo reward;
    reward.lobbyGoldAmount = 90;
    reward.lobbyDiaAmount = 10;
    UIInstanceManager::instance().ShowCanvasAsync("CharacterBoxResultCanvas");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("CharacterBoxResultCanvas"); }, 2));
    CharacterBoxResultCanvas::instance().RefreshInfo(reward);
    scene.Frames(2);
    const std::string gains = "CharacterBoxResultCanvas/Panel/Content/Gains/";
    EXPECT_EQ(scene.TextOf(gains + "Pearls/Name"), GetString("ShopUI_PearlsToHero", price - 20, price));
    // With 100 gold in the purse, the gold line has to say something other than the plain reward
    // text.
    EXPECT_NE(scene.TextOf(gains + "Gold/Name"), GetString("ShopUI_GoldReward"));
    EXPECT_TRUE(CutTexts().empty());
    // Without gold the same reward leaves nothing to press, and the canvas has to close by itself.
    // It must still be open after 2 seconds and be gone after 3, so the two checks enclose the
    // moment.
    CurrencyData::instance().gold = 0;  // no button sells a level
    CharacterBoxResultCanvas::instance().RefreshInfo(reward);
    scene.Run(2);
    EXPECT_TRUE(TestScene::IsShown("CharacterBoxResultCanvas"));
    scene.Run(1);
    EXPECT_FALSE(TestScene::IsShown("CharacterBoxResultCanvas")) << "sums need no touch";
}

// The rows appear one at a time, and a tap or Escape brings the rest at once. The same reward is
// shown twice, first left to run and then cut short.
TEST_F(Shop, TellsWhoPractisedOneAfterTheOtherUntilATap) {
    UIInstanceManager::instance().ShowCanvasAsync("CharacterBoxResultCanvas");
    ASSERT_TRUE(Shows("CharacterBoxResultCanvas"));
    LobbyDropInfo reward;
    for (const char* actorId : {"Actor0201", "Actor1002", "Actor2103"})
        reward.listCharacterPpRequest.push_back({.pp = 20, .add = 2, .actorId = actorId});
    // Counts active rows, because rows that are still to come may already be in the list.
    const auto rows = [] {
        const auto& all = TestScene::Find("CharacterBoxResultCanvas/Panel/Content/List/Content")->children();
        return std::count_if(all.begin(), all.end(), [](const SceneObject* row) { return row->activeSelf(); });
    };
    CharacterBoxResultCanvas::instance().RefreshInfo(reward);
    EXPECT_EQ(rows(), 1);
    // Done has to be there together with the third row, not merely at some time within the 2
    // seconds.
    EXPECT_TRUE(
        scene.RunUntil([&] { return rows() == 3 && scene.IsShown("CharacterBoxResultCanvas/Panel/Buttons/Done"); }, 2));

    // Filling the open canvas again must start the sequence over, so the count drops from 3 back
    // to 1.
    CharacterBoxResultCanvas::instance().RefreshInfo(reward);
    scene.Frames(2);
    EXPECT_EQ(rows(), 1);
    // While rows are still coming, Escape completes the list and leaves the canvas open. It is the
    // Done button that closes it afterwards.
    scene.Press(eKey::Escape);
    EXPECT_EQ(rows(), 3);
    scene.Click("CharacterBoxResultCanvas/Panel/Buttons/Done");
    EXPECT_FALSE(scene.IsShown("CharacterBoxResultCanvas"));
}

// Hands two characters straight to the presentation, without a purchase. The callback must wait
// for the last one: after the first Done it is still unset, after the second it has run.
TEST_F(Shop, PresentsOneCharacterAfterTheOther) {
    bool done = false;
    CharacterBoxConfirmCanvas::OnCompleteRandomBoxScreen({"Actor0201", "Actor1002"}, {}, [&] { done = true; });
    ASSERT_TRUE(Shows("CharacterBoxShowCanvas"));
    const std::string first = scene.TextOf("CharacterBoxShowCanvas/Panel/Ribbon/Title");
    scene.Click("CharacterBoxShowCanvas/Panel/Buttons/Done");
    scene.Run(1);
    // A changed title is the sign that the second character has taken the place of the first on
    // the same canvas.
    EXPECT_NE(scene.TextOf("CharacterBoxShowCanvas/Panel/Ribbon/Title"), first);
    EXPECT_FALSE(done);
    scene.Click("CharacterBoxShowCanvas/Panel/Buttons/Done");
    EXPECT_TRUE(done);
}

// The count is 1 after the first tap and must not move with the second, so a gift that was taken
// sends no further request.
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
    // The kind of offer depends on whether the account already has this character, so the test
    // holds for an account with or without it.
    const DailyShopSlotInfo offer{.tp = isOwned ? "fp" : "fc", .vl = kOtti, .cn = 1, .pr = 1};
    // The canvas gets its offer in the callback, which may run after this statement has ended. The
    // lambda therefore carries its own copy.
    UIInstanceManager::instance().ShowCanvasAsync(
        "DailyShopCharacterConfirmCanvas", [offer] { DailyShopCharacterConfirmCanvas::instance().ShowCanvas(offer); });
    ASSERT_TRUE(Shows("DailyShopCharacterConfirmCanvas/Panel/Legend"));
    const SceneObject* frame = scene.Find("DailyShopCharacterConfirmCanvas/Panel/Legend");
    // An alpha of 0 means that the frame has no filling of its own, which would otherwise cover
    // the picture beneath.
    EXPECT_EQ(frame->Get<Image>()->surface->top.a, 0) << "it lies over the picture";
}

// Compares the attack promised on a tool's card with what the leader really gains by wearing it.
// First all worn tools are made so weak that the offers are better, then so strong that no promise
// may be shown.
TEST_F(Shop, PromisesOfAToolWhatItBringsToTheLeaderAndNothingIfHisIsBetter) {
    TimeSpaceData& loft = TimeSpaceData::instance();
    const auto lookWithAll = [&](float mainStatusValue) {
        // Changes the tools that are worn at the moment and leaves empty slots alone. The strength
        // is worked out again before the shop is opened anew, so that the cards compare with the
        // changed values.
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
        // Skips empty slots, other kinds of offers and cards that show no tool. The missing offer
        // has to be ruled out first, because the next condition reads from it.
        if (!offer || offer->tp != "fe" || !scene.IsShown(card + "/Tool")) continue;
        promises.push_back(card + "/Count");
        const EquipTableData& row = *TableDataManager::instance().FindEquipTableData(offer->vl);
        const EquipDataPtr worn = loft.GetEquippedDataByType(row.equipType);
        ASSERT_TRUE(worn);
        // Must be created before the tool is put on, as growth() is measured from this moment.
        const StrengthSince leader;
        const EquipDataPtr tool = loft.Foresee(row);
        // Puts the foreseen tool on by lending its values to the worn one. The swap keeps the worn
        // tool's own list inside the other object, from where the second swap brings it back.
        std::swap(worn->equipStatusList, tool->equipStatusList);
        worn->mainStatusValue = tool->mainStatusValue;
        loft.OnChangedEquippedData();
        EXPECT_EQ(scene.TextOf(promises.back()), leader.growth().TellAttack());
        std::swap(worn->equipStatusList, tool->equipStatusList);
        // The main value was not swapped but overwritten. It goes back to the 1 that
        // lookWithAll(1) had set, so the next slot is measured from the same start.
        worn->mainStatusValue = 1;
        loft.OnChangedEquippedData();
    }
    // Without this, a day with no tools on offer would pass with nothing compared.
    ASSERT_FALSE(promises.empty());
    lookWithAll(10000);
    for (const std::string& promise : promises) EXPECT_FALSE(scene.IsShown(promise)) << "by now he has a better one";
}

// Buys the first tool among the day's offers, with a detour through its details, and then checks
// that one tool was added and the slot counts as sold.
TEST_F(Shop, SellsAToolOfTheDayOnce) {
    const DailyShopSlotInfo* offer = nullptr;
    for (int slot = 0; slot <= 20 && !offer; ++slot) {
        const DailyShopSlotInfo* there = DailyShopData::instance().GetTodayShopData(slot);
        if (there && there->tp == "fe") offer = there;
    }
    ASSERT_TRUE(offer) << "no tool on offer today";
    // Slot and offer are copied before the purchase, so nothing after it reads through the pointer
    // into the shop's data.
    const int slot = offer->sl;
    const std::size_t tools = CountTools();
    UIInstanceManager::instance().ShowCanvasAsync(
        "DailyShopEquipConfirmCanvas", [offer = *offer] { DailyShopEquipConfirmCanvas::instance().ShowCanvas(offer); });
    ASSERT_TRUE(Shows("DailyShopEquipConfirmCanvas"));
    // Going back from the details has to lead to the open question again, where the purchase can
    // go on.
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

// Taps Pay twelve times in quick succession in three kinds of sale; one request may go out for
// each.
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
        // The place is taken once, while the button is there. Later taps land on the same pixel
        // whatever lies there by then, as those of a real finger would.
        const Vec2 pay = Hand::PixelOf(*scene.Find(std::string(sale.question) + "/Panel/Pay"));
        for (int tap = 0; tap < 12; ++tap) {
            Hand::Tap(pay);
            scene.Frames(2);
        }
        EXPECT_EQ(scene.CountCalls(sale.call), 1) << sale.question;
        // A restart gives the next sale a fresh way in, whatever the extra taps have opened. The
        // sales use different calls, so their counts don't mix.
        scene.KillAndStartAgain();
        EnterBoxes();
    }
}

/// One touch closes the message about it; those that come with it must not buy again.
TEST_F(Shop, SellsNothingWhileTheGameStartsOver) {
    scene.Click(std::string(kRows) + "GoldPacks/Gold1/Buy");
    ASSERT_TRUE(Shows("GoldBoxConfirmCanvas"));
    const Vec2 pay = Hand::PixelOf(*scene.Find("GoldBoxConfirmCanvas/Panel/Pay"));
    // The disturbance has to be set before the tap that pays. The tap then sends a purchase whose
    // answer never arrives, and that ends in the message.
    scene.backend->Disturb("PurchaseItem", {Backend::Disturbance::eKind::LostReply});
    Hand::Tap(pay);
    ASSERT_TRUE(Shows("OkCanvas"));
    Log::TakeErrors();
    // No frames are asked for between these taps, so they arrive together at the place where the
    // message now lies over Pay.
    for (int tap = 0; tap < 3; ++tap) Hand::Tap(pay);
    EXPECT_TRUE(scene.RunUntilBuilt());
    EXPECT_EQ(scene.CountCalls("PurchaseItem"), 1);
}

/// The reply gets lost, midnight passes over the message, and the program is killed: paid once, and everything there.
TEST_F(Shop, SellsOnceAcrossALostReplyMidnightAndAKill) {
    const auto gold = [] { return CurrencyData::instance().gold; };
    const auto heroes = [] {  // somebody new, or points for somebody
        int sum = 0;
        // Makes one number that grows whichever way a box pays out. A hero with 50 pp and 2
        // transcend points counts 1250; a newcomer adds at least 1000, and 20 pp add 20.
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
        // Noted anew for each sale, because the sales before it have already changed purse and
        // stock.
        const int pearls = Pearls(), goods = sale.goods();
        scene.Click(std::string(kRows) + sale.open);
        ASSERT_TRUE(Shows(sale.question));
        scene.backend->Disturb(sale.call, {Backend::Disturbance::eKind::LostReply});
        scene.Click(std::string(sale.question) + "/Panel/Pay");
        scene.WatchMidnight();
        // The first start has to show the purchase complete although its reply was lost. The
        // second shows that starting again neither charges nor sends anything more.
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

TEST_F(Shop, SellsNothingOfYesterday) {
    // A copy, taken before midnight, since the day's offers are replaced then.
    const DailyShopSlotInfo offer = *DailyShopData::instance().GetTodayShopData(7);
    ASSERT_EQ(offer.tp, "fe");
    UIInstanceManager::instance().ShowCanvasAsync("DailyShopEquipConfirmCanvas",
                                                  [=] { DailyShopEquipConfirmCanvas::instance().ShowCanvas(offer); });
    ASSERT_TRUE(Shows("DailyShopEquipConfirmCanvas"));
    scene.WatchMidnight();
    // The question may already have closed at midnight or may still be open, and both are allowed.
    // If it is open, paying must close it without a purchase and without an error message.
    if (scene.IsShown("DailyShopEquipConfirmCanvas")) scene.Click("DailyShopEquipConfirmCanvas/Panel/Pay");
    scene.Frames(5);
    EXPECT_FALSE(scene.IsShown("DailyShopEquipConfirmCanvas"));
    EXPECT_FALSE(scene.IsShown("OkCanvas"));
    EXPECT_EQ(scene.CountCalls("BuyDailyShop"), 0);
}
