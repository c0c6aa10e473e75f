/*
 * Runs the daily shop inside a TestScene whose clock, scene.now, the cases move by hand, then
 * checks the offers, the draw, the purchase marks and the words on a shelf. The shop, the player
 * and the wallet are reached through shared instances, so a case sets its hero or unlock level
 * there directly before it looks. Cases about time move the clock and let frames run until the
 * shop has noticed. Cases about a shelf build the ShopOffer prefab and hand RefreshInfo an offer
 * made up on the spot, which needs no offer from the title data.
 */
#include "game/shop/daily_shop/daily_shop_data.h"

#include <fmt/core.h>

#include "data/drops.h"
#include "data/utc_time.h"
#include "engine/content/load.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/account/currency_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_processor.h"
#include "game/hero/points_gain.h"
#include "game/shop/daily_shop/daily_shop_list_item.h"
#include "game/test_scene_testing.h"

namespace {

DailyShopData& Shop() {
    return DailyShopData::instance();
}

// One entry for each slot from 0 to ShopSlotMax, both included, so twelve in all. A slot with
// nobody drawn keeps its empty string, which lets two results be compared place by place.
std::vector<std::string> Drawn() {
    std::vector<std::string> actorIds;
    for (int slot = 0; slot <= DailyShopData::ShopSlotMax; ++slot) actorIds.push_back(Shop().GetUnfixedResult(slot));
    return actorIds;
}

}  // namespace

TEST(DailyShop, TheDayHasOneDrawWhateverIsDoneInBetween) {
    TestScene scene("fog");
    scene.now += kDay;  // until the next login nothing is chosen for him
    Shop().ResetDailyShopSlotPurchaseInfo();
    scene.Frames(5);
    const std::vector<std::string> drawn = Drawn();
    // At least one slot must have drawn somebody. With twelve empty strings the comparison after
    // the reload would hold without proving anything.
    EXPECT_NE(std::count(drawn.begin(), drawn.end(), ""), std::ptrdiff_t(drawn.size()));

    // Another seed before the reload: a draw that took its chance from the global generator could
    // now come out differently.
    Random::global().SetSeed(77);
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_EQ(Drawn(), drawn);
}

TEST(DailyShop, ANewDayLeavesARewardAndChanceAsTheyWere) {
    TestScene scene("fog");
    scene.Frames(5);
    DropProcessor::DropReward(DropIds::kEquipBox8);
    const auto items = DropManager::instance().GetLobbyDropItemInfo();
    ASSERT_EQ(items.size(), 8u);
    // Taken after the reward was rolled, since that may itself use the generator. Only the reset
    // lies between this state and the one compared below.
    const std::string random = Random::global().State();
    Shop().ResetDailyShopSlotPurchaseInfo();
    EXPECT_EQ(DropManager::instance().GetLobbyDropItemInfo(), items);
    EXPECT_EQ(Random::global().State(), random);
}

TEST(DailyShop, WhatWasBoughtIsGoneUntilMidnight) {
    TestScene scene("veteran");
    // A copy, because the pointer is good only until the offers are read anew, and this case goes
    // past midnight and still needs the old day.
    const DailyShopSlotInfo offer = *Shop().GetTodayShopData(0);
    ASSERT_EQ(offer.tp, "fp");
    bool bought = false;
    // The id goes into the fourth argument, as the third is for tools, which
    // DailyShopEquipConfirmCanvas fills instead. Of the two prices the first is in diamonds, here
    // 0, and the second in gold.
    PlayFabApiManager::instance().RequestPurchaseDailyShopItem(
        offer.sl, offer.tp, "", offer.vl, 0, offer.pr,
        [&](bool, const std::string&, const std::string&) { bought = true; });
    ASSERT_TRUE(scene.RunUntil([&] { return bought; }));
    EXPECT_TRUE(Shop().IsPurchasedTodayShopData(0));
    EXPECT_FALSE(Shop().IsClearedShopSlotPurchasedInfo());

    // Two seconds before the day ends, so the running scene crosses midnight by itself instead of
    // being set down behind it.
    scene.now = UtcMidnight(UtcDateOf(scene.now)) + kDay - 2 * kSecond;
    ASSERT_TRUE(scene.RunUntil([] { return Shop().IsClearedShopSlotPurchasedInfo(); }));
    EXPECT_NE(Shop().GetTodayShopData(0)->dy, offer.dy);
}

/// Prices keep up with the road, also those that the device has had since the day before.
TEST(DailyShop, NothingIsCheapAtMidnight) {
    TestScene scene("veteran");
    // The reset time still names the coming midnight. Once it has grown beyond this value, the
    // shop has gone over to the next day.
    const std::int64_t midnight = Shop().dailyShopSlotPurchasedResetTime;
    scene.now = midnight - 2 * kSecond;
    ASSERT_TRUE(scene.RunUntil([=] { return Shop().dailyShopSlotPurchasedResetTime > midnight; }));
    const DailyShopSlotInfo offer = *Shop().GetTodayShopData(1);
    // Type and currency in one comparison: power points for gold. The price below is checked
    // against GoldOfToday, which would mean nothing for an offer in diamonds.
    ASSERT_EQ(offer.tp + offer.pt, "fpGO");
    EXPECT_EQ(offer.pr, PlayerData::instance().GoldOfToday(10));

    bool bought = false;
    PlayFabApiManager::instance().RequestPurchaseDailyShopItem(
        offer.sl, offer.tp, "", offer.vl, 0, offer.pr,
        [&](bool, const std::string&, const std::string&) { bought = true; });
    ASSERT_TRUE(scene.RunUntil([&] { return bought; }));
    // The gold after paying, as the device reckons it. The reload must arrive at the same sum, or
    // the two sides have taken different prices.
    const int gold = CurrencyData::instance().gold;
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_EQ(CurrencyData::instance().gold, gold) << "both sides took the same";
}

/// The device sleeps over midnight, with the shop open.
TEST(DailyShop, WhoWakesInTheAfternoonSeesTheNewDay) {
    TestScene scene("fog");
    scene.now = UtcMidnight(UtcDateOf(scene.now)) + kDay + 15 * 3600 * kSecond;
    // No frame has run since the clock jumped, so the shop cannot have noticed yet. It has to find
    // out while the frames below run, fifteen hours after the midnight it missed.
    EXPECT_FALSE(Shop().IsClearedShopSlotPurchasedInfo());
    EXPECT_TRUE(scene.RunUntil([] { return Shop().IsClearedShopSlotPurchasedInfo(); }, 3));
}

/// Who pays for a shelf finds something on it, and none of the others empty for it.
TEST(DailyShop, EveryShelfHasSomethingOnItEveryDay) {
    for (const char* account : {"fog", "veteran"}) {
        TestScene scene(account);
        // Three is the number of extra slots, 5 to 7, with which the inner loop ends. CheckVisible
        // does not look at this level itself; CheckVisibleByUnlock does.
        Shop().unlockLevel = 3;
        // Thirty-one steps of one day lead into the next month from whatever date the account
        // starts, so the turn of the month is covered too.
        for (int day = 0; day < 31; ++day) {
            scene.now += kDay;
            Shop().ResetDailyShopSlotPurchaseInfo();
            for (int slot = 0; slot <= 7; ++slot)
                EXPECT_TRUE(DailyShopListItem::CheckVisible(*Shop().GetTodayShopData(slot)))
                    << account << " on day " << UtcDateOf(scene.now).day << ", shelf " << slot;
        }
    }
}

TEST(DailyShop, PracticeSaysWhichLevelItOpens) {
    TestScene scene("fog");
    DailyShopListItem& shelf = Instantiate(LoadNow("ShopOffer"))->Need<DailyShopListItem>();
    CharacterData& hero = *PlayerData::instance().listCharacterData.front();
    const DailyShopSlotInfo offer{.sl = 1, .tp = "fp", .vl = hero.actorId, .cn = 18, .pt = "GO", .pr = 100};
    // With no points saved and every hero at level 1, the text depends only on the level set in
    // the loop and the 18 points offered.
    hero.pp = 0;
    for (const CharacterDataPtr& other : PlayerData::instance().listCharacterData) other->powerLevel = 1;  // no teacher
    // From level 1 the 18 points reach level 3, so the shelf names that level. At level 20 the
    // same 18 are told as a plain amount.
    for (const auto& [level, text] : {std::pair(1, "Unlocks level 3"), std::pair(20, "+18 practice")}) {
        hero.powerLevel = level;
        shelf.RefreshInfo(&offer);
        EXPECT_EQ(shelf.countText->text, text);
    }
}

TEST(DailyShop, AStepToMasterySaysWhatItLeadsTo) {
    TestScene scene("fog");
    DailyShopListItem& shelf = Instantiate(LoadNow("ShopOffer"))->Need<DailyShopListItem>();
    CharacterData& hero = *PlayerData::instance().listCharacterData.front();
    hero.transcendLevel = 1;
    const int done = CharacterData::GetTranscendPoint(1);
    const int need = CharacterData::GetTranscendPoint(2) - done;
    for (int step = 1; step <= need; ++step) {
        // An offer "flN" is shown only to a hero who holds N - 1 points, so points and offer move
        // up together. With 1 point done and 2 needed, step 1 is "fl2" for a holder of 1 and reads
        // "needs 2 of these"; step 2 is "fl3" for a holder of 2, and the line is hidden because
        // that step completes the Mastery.
        hero.transcendPoint = done + step - 1;
        const DailyShopSlotInfo offer{
            .sl = 1, .tp = fmt::format("fl{}", done + step), .vl = hero.actorId, .cn = 1, .pt = "GO", .pr = 100};
        shelf.RefreshInfo(&offer);
        EXPECT_EQ(shelf.countText->text, PointsGain::TellMastery(hero));
        EXPECT_EQ(shelf.stepsText->object().activeSelf(), step < need);
        EXPECT_EQ(shelf.stepsText->text, step < need ? fmt::format("needs {} of these", need - step + 1) : "");
    }
}

/// It was sold again at once for twice as much, with the same promise.
TEST(DailyShop, WhoeverIsReadyForAMasteryIsSoldAStepToTheOneBehindIt) {
    TestScene scene("fog");
    DailyShopListItem& shelf = Instantiate(LoadNow("ShopOffer"))->Need<DailyShopListItem>();
    CharacterData& hero = *PlayerData::instance().listCharacterData.front();
    // The points for the first Mastery are there but the level has not been raised. The shelf must
    // count from the level he is ready for, so this step is the first of two towards the second
    // Mastery.
    hero.transcendLevel = 0;
    hero.transcendPoint = CharacterData::GetTranscendPoint(1);
    const DailyShopSlotInfo offer{.sl = 1, .tp = "fl2", .vl = hero.actorId, .cn = 1, .pt = "GO", .pr = 100};
    shelf.RefreshInfo(&offer);
    EXPECT_EQ(shelf.stepsText->text, "needs 2 of these");
    EXPECT_TRUE(shelf.stepsText->object().activeSelf());
}

/// Who waits on a road lies in no box.
TEST(DailyShop, ABoxThatCanHoldNobodyIsNotForSale) {
    TestScene scene("fog");
    DailyShopListItem& shelf = Instantiate(LoadNow("ShopOffer"))->Need<DailyShopListItem>();
    // Slot 8 lies behind the extra slots 5 to 7, so the box shows whatever the unlock level is.
    const DailyShopSlotInfo box{.sl = 8, .tp = "bn", .cn = 1, .pt = "DI", .pr = 160};
    PlayerData& player = PlayerData::instance();
    // Leaves at least one normal character that the box could still hold, so the first check does
    // not depend on whom the account owns.
    std::erase_if(player.listCharacterData, [](const CharacterDataPtr& hero) { return hero->actorId == "Actor0030"; });
    shelf.RefreshInfo(&box);
    EXPECT_FALSE(shelf.cannotPurchaseObject->activeSelf());
    for (const char* hero : {"Actor0201", "Actor0104", "Actor1005", "Actor0030"})
        if (!player.ContainsActor(hero)) player.AddNewCharacter(hero, hero);
    shelf.RefreshInfo(&box);
    EXPECT_TRUE(shelf.cannotPurchaseObject->activeSelf());
}
