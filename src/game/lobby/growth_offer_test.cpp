/*
 * Checks which offers a given purse brings to the Landing, what their cards say, and what a touch
 * on them takes. Much of it runs in a whole scene: a test sets gold, Pearls or levels straight in
 * the account, waits until the card has followed, reads or touches it, and compares the account
 * afterwards. The fixture starts with empty shelves and without Pearls, so that gold for levels
 * and pages is what counts; tests about tools and Pearls begin with another account. The account
 * is shared and live, so values from before a purchase are copied first.
 */
#include "game/lobby/growth_offer.h"

#include <algorithm>
#include <set>
#include <utility>

#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/account_news.h"
#include "game/account/currency_data.h"
#include "game/account/hero_levels.h"
#include "game/account/lost_tries.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/account/wallet/spending.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/foe_ahead.h"
#include "game/battle/hero_picture.h"
#include "game/battle/honour.h"
#include "game/battle/player_actor.h"
#include "game/drops/sure_hero.h"
#include "game/hero/power_level_cost.h"
#include "game/lobby/choice_card.h"
#include "game/lobby/growth_gain.h"
#include "game/lobby/landing_call.h"
#include "game/lobby/level_sign.h"
#include "game/lobby/lobby_testing.h"
#include "game/lobby/purse_choice.h"
#include "game/player_view_testing.h"
#include "game/run/gate_pillar.h"
#include "game/run/visit_testing.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/daily_shop/daily_shop_data.h"

namespace {

const std::string kCard = "LobbyCanvas/Menu/Offer", kOther = "LobbyCanvas/Menu/Offer2";

/// On the Landing, where a page of the Almanac is open.
struct GrowthOffers : testing::Test {
    // The scene has to stay the first member: the references below are bound to the account after
    // it has been set up.
    TestScene scene{"fog"};
    PlayerData& player = PlayerData::instance();
    int& gold = CurrencyData::instance().gold;
    CharacterData& leader = *player.GetCharacterData(player.mainCharacterId);

    GrowthOffers() {
        KnowTheLanding();
        EndTitle(scene);
        // A full chest would hold the page back, so it counts as opened already.
        player.sharedDailyBoxOpened = true;
        CurrencyData::instance().dia = 0;  // they buy something of their own
        TimeSpaceData::instance().grantNewEquip = false;
        // An empty answer clears the shelves, so that no tool competes with levels and pages.
        DailyShopData::instance().OnRecvShopData(Json());
    }

    int PriceOfLevel() const { return PowerLevelCost::Of(leader.actorId).price; }
    void ReadAllPages() {
        player.researchLevel = TableDataManager::instance().GetGlobalConstantInt("MaxResearchLevel");
    }
    int PriceOfPage() const {
        return TableDataManager::instance().FindResearchTableData(player.researchLevel + 1)->requiredGold;
    }
    // A failed wait leaves only this function, not the test that called it. The extra second lets
    // the card come to rest before its words or its place are read.
    void ShowWithPurse(int amount) {
        gold = amount;
        ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kCard); }, 5));
        scene.Run(1);
    }
};

}  // namespace

TEST(ScalesOffer, GivesThePracticeThatTheNextLevelLacksAndTheLevel) {
    TestScene scene("veteran");
    const PlayerData& player = PlayerData::instance();
    const CharacterData& leader = *player.GetCharacterData(player.mainCharacterId);
    // If he had enough practice, the offer would come from gold alone and the Scales would not be
    // tested.
    ASSERT_FALSE(PowerLevelCost::Of(leader.actorId).HasEnoughPp());
    // Copies, because the hero, the player and the purse change under these references as soon as
    // the offer is taken.
    const int level = leader.powerLevel, onScales = player.balancePp, gold = CurrencyData::instance().gold;
    const GrowthOffer offer = GrowthOffer::FindLevel();
    ASSERT_GT(offer.practice, 0);
    bool isTaken = false;
    offer.Take([&] { isTaken = true; });
    ASSERT_TRUE(scene.RunUntil([&] { return isTaken; }, 5));
    EXPECT_EQ(leader.powerLevel, level + 1);
    EXPECT_EQ(player.balancePp, onScales - offer.practice);
    EXPECT_EQ(CurrencyData::instance().gold, gold - offer.price) << "as the card has said";
}

// A price lay over "Shop".
TEST_F(GrowthOffers, TheSignOfTheChestStandsAboveThem) {
    Screen::SetSizeWithoutWindow({540, 960});
    ShowWithPurse(std::max(PriceOfLevel(), PriceOfPage()));
    int seen = 0;
    // The sign moves on the screen with the place where the hero stands, so several places are
    // tried; each gets time to settle before it is measured.
    for (const Vec3& place : {Vec3(-1, 0, 2.5f), Vec3(-1.5f, 0, 3), Vec3(-2, 0, 4.5f), Vec3(-0.5f, 0, 4.5f)}) {
        BattleInstanceManager::instance().playerActor->transform().SetPosition(place);
        scene.Run(2.5f);
        for (const Plate& sign : FindPlates()) {
            if (sign.name.find("TreasureChestIndicator") == std::string::npos) continue;
            ++seen;
            EXPECT_FALSE(Overlap({sign.min, sign.max}, PixelsOf(kCard))) << "from " << place.x << ", " << place.z;
        }
    }
    // One sign at each of the four places. Without this count the test would also pass if no sign
    // was ever found and nothing was compared.
    EXPECT_EQ(seen, 4);
}

TEST_F(GrowthOffers, TheAdviceForANewChapterStandsAboveThem) {
    leader.powerLevel = player.LevelToWin(player.selectedChapter) - 3;
    ShowWithPurse(std::max(PriceOfLevel(), PriceOfPage()));
    AccountNews::chapterOpened(player.selectedChapter);
    const std::string advice = "NewChapterCanvas/Banner/Advice";
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(advice); }, 2));
    // The advice has just appeared; two more frames let it be laid out before its pixels are
    // compared with the card.
    scene.Frames(2);
    EXPECT_FALSE(Overlap(PixelsOf(advice), PixelsOf(kCard)));
}

/// "What will you buy?" set a level with "Attack +336%" against a page with "HP +6%".
TEST_F(GrowthOffers, WhoCanPayForOneOfTwoIsOfferedTheLevelAndThenTheRest) {
    const int page = PriceOfPage();
    // The page has to be the cheaper one, or the purse that is set to its price further down could
    // pay for a level as well.
    ASSERT_LT(page, PriceOfLevel());
    // One gold short of both. With a level at 100 and a page at 80 this is 179: either can be
    // paid, but they are not joined into one offer.
    ShowWithPurse(PriceOfLevel() + page - 1);
    const int level = leader.powerLevel, read = player.researchLevel;
    EXPECT_FALSE(TestScene::IsShown(kOther));
    EXPECT_TRUE(TestScene::Find(kCard)->Need<ChoiceCard>().firstObject->activeSelf());
    scene.Click(kCard);
    ASSERT_TRUE(scene.RunUntil([&] { return leader.powerLevel == level + 1; }, 2));
    // The purse is filled anew with just the price of the page, which leaves the page as the next
    // offer.
    gold = page;
    leader.powerLevel = player.LevelToWin(player.selectedChapter) - 1;  // else he has bought enough for now
    player.chaosMode = false;
    ASSERT_TRUE(scene.RunUntil(
        [&] { return TestScene::TextOf(kCard + "/Label") == GetString("GameUI_OfferPage", read + 1); }, 8));
}

/// After each walk he bought a level, another one, then a page, all in the same place.
TEST_F(GrowthOffers, WhoCanPayForBothHasThemWithOneTouch) {
    WinWithHits(40);
    // Exactly enough for both, the smallest purse with which they become one offer; an empty purse
    // afterwards shows that both prices were taken.
    ShowWithPurse(PriceOfLevel() + PriceOfPage());
    const int level = leader.powerLevel, read = player.researchLevel;
    EXPECT_FALSE(TestScene::IsShown(kOther));
    EXPECT_EQ(CutTexts(), std::vector<std::string>());
    const std::string promise = TestScene::TextOf(kCard + "/Use");
    // Taken before the touch, since the leader is changed in place. The promise must match what is
    // told from the hero as he was and as he really became.
    const FoeAhead::Hero before = FoeAhead::Hero::Of(leader);
    scene.Click(kCard);
    ASSERT_TRUE(scene.RunUntil([&] { return leader.powerLevel > level && player.researchLevel > read; }, 3));
    EXPECT_EQ(gold, 0);
    EXPECT_EQ(promise, FoeAhead::TellBoss(before, FoeAhead::Hero::Of(leader)));
}

/// It took three touches after each walk.
TEST_F(GrowthOffers, AFullPurseIsSpentAtOnce) {
    constexpr int kAll = 1 << 30;
    const int level = leader.powerLevel;
    for (const int levels : {1, 2, 3, 5}) {
        SCOPED_TRACE(levels);
        leader.powerLevel = level;
        // The purse is the exact price of the whole way, so the offer must end just there: for
        // three levels it has to reach the third, and no coin is left for a fourth.
        gold = LevelsInReach::UpTo(leader, level + levels, kAll).price;
        EXPECT_EQ(GrowthOffer::FindLevel().number, level + levels);
    }
    leader.powerLevel = level;
    // Another hero stands four levels higher, which is how far the leader must then be able to go
    // in one purchase.
    player.GetCharacterData("Actor0104")->powerLevel = level + 4;
    gold = LevelsInReach::UpTo(leader, level + 4, kAll).price;
    EXPECT_EQ(GrowthOffer::FindLevel().number, level + 4) << "he learns from the best at once";
}

/// Gold led to a lost walk, while a page that would have won it lay there in blue.
TEST_F(GrowthOffers, WhatHelpsOnAHardRoadIsGoldenBeforeIt) {
    player.chaosMode = false;
    const int page = PriceOfPage();
    ASSERT_LT(page, PriceOfLevel());
    // The order matters, as the second round builds on the first. If 10 is the level to win, the
    // hard round is played at 9 and the easy one, one level higher, at 10.
    for (const bool isHard : {true, false}) {
        leader.powerLevel = isHard ? player.LevelToWin(player.selectedChapter) - 1 : leader.powerLevel + 1;
        ShowWithPurse(page);
        EXPECT_EQ(TestScene::Find(kCard)->Need<ChoiceCard>().firstObject->activeSelf(), isHard);
        EXPECT_EQ(GatePillar::WaitsForGrowth(), isHard);
    }
}

/// The post was golden, and whoever followed it left with the gold for half as much attack again.
TEST_F(GrowthOffers, WhoCanPayForALevelSeesThatBeforeTheEasiestRoad) {
    ReadAllPages();
    player.chaosMode = false;
    leader.powerLevel = player.LevelToWin(player.selectedChapter) + 1;
    const std::string post = "PostSign/Box/Plate", walk = "LobbyCanvas/Menu/Walk";
    for (const int lacking : {0, 1}) {
        // Exactly enough for a level, then one gold too few. In the second round the card is gone
        // and the golden surface has passed to the walk.
        gold = PriceOfLevel() - lacking;
        scene.Run(1);
        ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(post); }, 10));
        EXPECT_EQ(TestScene::Find(walk)->Need<Image>().surface == LoadNow<Surface>("WalkSign"), lacking > 0);
        ASSERT_EQ(TestScene::IsShown(kCard), lacking == 0);
        if (lacking == 0) {
            EXPECT_TRUE(TestScene::Find(kCard)->Need<ChoiceCard>().firstObject->activeSelf());
        }
    }
    player.chaosMode = true;
    // The walks are set to the number that pays, so a reward waits at the post. It is golden now
    // although the purse still buys a level.
    player.purifyCount = GatePillar::WalksToPay();
    gold = PriceOfLevel();
    scene.Run(1);
    EXPECT_EQ(TestScene::Find(post)->Need<Image>().surface, LoadNow<Surface>("WalkSign")) << "a reward costs nothing";
}

TEST_F(GrowthOffers, EachNewLookCanBeReadToItsEnd) {
    ReadAllPages();
    ShowWithPurse(PriceOfLevel());
    ASSERT_FALSE(TestScene::IsShown(kOther));
    MeetEverybodyInBoxes();
    Text& use = *TestScene::Find(kCard + "/Use")->Get<Text>();
    // Puts words on the card without an offer behind them, so that texts from quite different
    // situations can be measured in one scene.
    const auto show = [&](const std::string& words) {
        TestScene::Find(kCard)->Need<ChoiceCard>().Show({"IconGold", "Pell: level 3", words, 170}, true);
    };
    for (const char* language : {"ENG", "KOR"}) {
        UIString::instance().Initialize(language);
        for (const CharacterDataPtr& hero : player.listCharacterData) {
            show(GetString("ShopUIMore_CharacterBoxesMastery", CharacterData::GetLowNameByActorId(hero->actorId), 3,
                           12));
            EXPECT_FALSE(IsCut(use)) << use.text;
        }
        const std::string gain = HeroGrowth{{540}, {1130}}.TellAttack() + '\n';  // five digits
        for (int level = 1; level <= TableDataManager::instance().GetGlobalConstantInt("MaxPowerLevel"); ++level) {
            // Levels without a look of their own have no text and are passed over.
            if (!UIString::instance().HasString("HeroUI_Look_" + std::to_string(level))) continue;
            show(gain + GetString("HeroUI_LookJoins", Honour::NameOfLook(level)));
            EXPECT_FALSE(IsCut(use)) << use.text;
        }
        LostTries::Add();  // the one who has felled him is the one he thinks of
        for (const ChapterTableData& road : TableDataManager::instance().chapterTable.dataArray) {
            // A road may lack its last stage or the map of it. Then nothing new is shown, and the
            // text from before is measured once more.
            const StageTableData* end =
                TableDataManager::instance().FindStageTableData(road.chapter, road.maxStage, false);
            if (const auto* arena = end ? TableDataManager::instance().FindMapTableData(end->firstFixedMap) : nullptr)
                show(gain + GetString("GameUI_BossTook", GetString(arena->nameId), 99, 88));
            EXPECT_FALSE(IsCut(use)) << use.text;
            player.highestPlayChapter = road.chapter;
            const FoeAhead::Hero before{leader.actorId, 1, 1, 1}, now{leader.actorId, 1, 2, 1};
            // The loop counts in the account itself, so that the boss is told anew with each stage
            // of the road as the last one cleared.
            for (player.highestClearStage = 0; player.highestClearStage < road.maxStage; ++player.highestClearStage) {
                show(gain + FoeAhead::TellBoss(before, now));
                EXPECT_FALSE(IsCut(use)) << use.text;
            }
        }
    }
}

/// What he has seen stands back for what he hasn't, but neither a sure hero nor his next step waits for anything.
TEST(PurseChoice, OffersWhatIsWorthMostThenWhatHasWaited) {
    TestScene scene("fog");
    using G = GrowthOffer;
    // The account plays no part in these offers: they are made up, and what is tested is how the
    // choice falls among them.
    const G level{G::Level, 100, 2}, page{G::Page, 80, 1}, tool{G::Tool, 90, 0}, mastery{G::Other, 70, 0};
    const G hero{G::Box, 120, 0, CurrencyData::Diamond, true};
    PurseChoice choice;
    std::set<G::eKind> kinds;
    for (int walk = 0; walk < 3; ++walk) {
        // Leaving marks the end of a visit, after which something else may have its turn. Three
        // walks must bring three different kinds, so none comes twice before the others have been
        // seen.
        choice.OnLeaving();
        const std::optional<G> card = choice.Choose({tool, page, mastery});
        ASSERT_TRUE(card);
        EXPECT_EQ(card, choice.Choose({tool, page, mastery})) << "it stays as long as he looks at it";
        kinds.insert(card->kind);
        // A level beats whatever waits, and a sure hero beats the level. These questions come
        // between the walks on purpose: they must not disturb whose turn is next.
        EXPECT_EQ(choice.Choose({tool, page, level}), level);
        EXPECT_EQ(choice.Choose({level, page, hero}), hero);
    }
    EXPECT_EQ(kinds.size(), 3u);
    EXPECT_EQ(choice.Choose({}), std::nullopt);
}

/// "HP +17%" was 7% nine seconds later: the chest had held practice for two levels.
TEST_F(GrowthOffers, APageWaitsUntilTheFullChestHasBeenOpened) {
    const auto isPageOffered = [] {
        return std::ranges::count(GrowthOffer::FindAll(), GrowthOffer::Page, &GrowthOffer::kind) > 0;
    };
    gold = PriceOfPage();
    // With the seals at their maximum the chest is full, so the two rounds differ only in whether
    // it has been opened.
    player.sealCount = TableDataManager::instance().GetGlobalConstantInt("SealMaxCount");
    for (const bool isOpened : {false, true}) {
        player.sharedDailyBoxOpened = isOpened;
        EXPECT_EQ(isPageOffered(), isOpened);
    }
}

/// "You survive one more hit" stood above "Attack +44%".
TEST_F(GrowthOffers, WhatHeSurvivesStandsBesideHisHp) {
    player.researchLevel = leader.powerLevel = 1;
    ++player.highestPlayChapter;  // where nobody falls sooner by that level
    // Other promises are remembered beforehand, so that the search below can arrive at the one
    // about surviving.
    GrowthPromise::instance().Remember(GrowthPromise::Boss);
    GrowthPromise::instance().RememberOnTheSpot(GrowthPromise::OneHit);
    // Reads the level anew at each call, so the loop can raise it until the promise fits.
    const auto promise = [&] { return GrowthGain({GrowthOffer::Level, 0, leader.powerLevel + 1}).FindPromise().kind; };
    while (leader.powerLevel < 20 && promise() != GrowthPromise::Stand) ++leader.powerLevel;
    // The loop also ends at level 20 without success, and this tells the two endings apart.
    ASSERT_EQ(promise(), GrowthPromise::Stand);
    ShowWithPurse(PriceOfLevel());
    // Worked out before the touch: afterwards the next level would be another one, and the note
    // could not be compared with it.
    const HeroGrowth growth = HeroGrowth::ByNextLevel(leader);
    ASSERT_GT(growth.HitsHarder(), 0);
    EXPECT_TRUE(TestScene::TextOf(kCard + "/Use").ends_with('\n' + growth.TellHp()));
    scene.Click(kCard);
    const std::string note = "AutoEquipResultCanvas/Panel/Gain/Final";
    EXPECT_TRUE(scene.RunUntil([&] { return TestScene::TextOf(note) == growth.TellHp(); }, 6));
}

TEST_F(GrowthOffers, ADoubleTouchTakesOneThing) {
    ShowWithPurse(PriceOfLevel() + PriceOfPage() - 1);
    const int before = leader.powerLevel + player.researchLevel;
    // The place is fixed before the first touch, so the second one lands on the same pixel,
    // whatever stands there by then.
    const Vec2 place = Hand::PixelOf(*TestScene::Find(kCard));
    for (int touch = 0; touch < 2; ++touch) Hand::Tap(place), scene.Frames(4);
    scene.Run(1);
    // Level and pages are added up, so it doesn't matter which of them was bought, only that it
    // was one.
    EXPECT_EQ(leader.powerLevel + player.researchLevel, before + 1);
}

// Sets up a Landing whose card sells a tool for Pearls. Everybody has been met, so no Pearls are
// kept for a new hero, and a single gold leaves the Pearls as the means to pay.
void OfferAToolForPearls(TestScene& scene) {
    MeetEverybodyInBoxes();
    EndTitle(scene);
    CurrencyData::instance().gold = 1;
    CurrencyData::instance().dia =
        CashShopCanvas::CharacterBox().requiredDiamond - 1;  // else the chest calls for a hero
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kCard); }, 5));
    scene.Run(1);
}

TEST(GrowthOffer, PearlsBuyAToolWhereGoldBuysNothing) {
    TestScene scene("loft");
    OfferAToolForPearls(scene);
    CurrencyData& purse = CurrencyData::instance();
    EXPECT_FALSE(TestScene::IsShown(kOther));
    EXPECT_NE(FindLandingCall(), eLandingCall::Growth) << "nobody is called to spend Pearls";

    // The offer, the tool and the Pearls are noted before anything is bought, to be compared with
    // what is worn and left afterwards.
    const GrowthOffer offer = GrowthOffer::FindAll().at(0);
    const std::string tool = DailyShopData::instance().GetTodayShopData(offer.number)->vl;
    const int type = TableDataManager::instance().FindEquipTableData(tool)->equipType;
    const int pearls = purse.dia;
    const Vec2 place = Hand::PixelOf(*TestScene::Find(kCard));
    // Half a second apart, the later touches can meet the question that the first has opened. The
    // button that pays must not lie where the card was.
    for (int touch = 0; touch < 3; ++touch) Hand::Tap(place), scene.Run(0.5f);
    EXPECT_EQ(purse.dia, pearls) << "nobody spends them by touching the same place once more";
    // The touches may have closed the question again, so it is opened once more if needed.
    if (!TestScene::IsShown("ConfirmSpendCanvas")) scene.Click(kCard), scene.Run(0.5f);
    scene.Click("ConfirmSpendCanvas/Panel/Pay");
    EXPECT_TRUE(scene.RunUntil(
        [=] {
            const EquipDataPtr worn = TimeSpaceData::instance().GetEquippedDataByType(type);
            return worn && worn->equipId == tool;
        },
        3));
    EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("AutoEquipResultCanvas"); }, 2)) << "he reads the gain";
    EXPECT_EQ(purse.dia, pearls - offer.price);
    // The gold is untouched, so the tool was paid in Pearls alone.
    EXPECT_EQ(purse.gold, 1);
    TimeSpaceData::instance().grantNewEquip = false;  // others begin without
}

// The game ended when the shelves were filled anew in the moment of the touch.
TEST(GrowthOffer, WhatHasJustLeftTheShelvesIsNotSold) {
    TestScene scene("loft");
    OfferAToolForPearls(scene);
    // The shelves are emptied while the card still shows its tool, so the touch meets an offer
    // whose shelf holds nothing.
    DailyShopData::instance().OnRecvShopData(Json());
    scene.Click(kCard);
    scene.Run(0.5f);
    EXPECT_FALSE(TestScene::IsShown("ConfirmSpendCanvas"));
    EXPECT_FALSE(TestScene::IsShown(kCard));
}

TEST_F(GrowthOffers, PearlsSuggestABoxAsSoonAsTheyPayForIt) {
    CurrencyData& purse = CurrencyData::instance();
    const int price = CashShopCanvas::CharacterBox().requiredDiamond;
    purse.gold = 0;
    // One Pearl short: in place of the card, the goal tells how many he has and how many it takes.
    purse.dia = price - 1;
    scene.Run(1);
    EXPECT_FALSE(TestScene::IsShown(kCard));
    const std::string goal = "LobbyCanvas/Menu/BoxGoal";
    ASSERT_TRUE(TestScene::IsShown(goal));
    EXPECT_EQ(TestScene::TextOf(goal + "/Words"), GetString("GameUI_BoxGoal", price - 1, price));
    // The same number goes into the purse and into the copy, against which the purse is compared
    // after the touch.
    const int pearls = purse.dia = price;
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kCard); }, 2));
    scene.Run(1);
    EXPECT_FALSE(TestScene::IsShown(goal));
    scene.Click(kCard);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("CharacterBoxConfirmCanvas"); }, 5));
    EXPECT_EQ(purse.dia, pearls) << "he is asked first";
    // He has seen the shop and bought nothing. The Pearls would still pay for a box, yet the card
    // must not come back at once.
    StackCanvas::Home();
    scene.Run(2);
    EXPECT_FALSE(TestScene::IsShown(kCard));
}

/// "Attack +23%", said the card, and a hero who stayed at home was ready for a Mastery that costs gold.
TEST_F(GrowthOffers, ABoxNamesWhomItBringsNearerToWhat) {
    // With nobody new left in the boxes, the card has to speak of the heroes he already has.
    MeetEverybodyInBoxes();
    gold = 0;
    CurrencyData::instance().dia = CashShopCanvas::CharacterBox().requiredDiamond;
    const CharacterDataPtr other = player.GetCharacterData("Actor0104");
    ASSERT_TRUE(other && other->actorId != leader.actorId);
    other->powerLevel = leader.powerLevel + 30;  // the strongest
    // One point below the next step, so that a box brings this hero to it. The card must name him
    // and that step, although another one leads.
    other->transcendPoint = CharacterData::GetTranscendPoint(other->transcendLevel + 1) - 1;
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kCard); }, 5));
    scene.Run(1);
    EXPECT_EQ(TestScene::TextOf(kCard + "/Use"),
              GetString("ShopUIMore_CharacterBoxMastery", CharacterData::GetLowNameByActorId(other->actorId),
                        other->transcendLevel + 1));
    EXPECT_EQ(CutTexts(), std::vector<std::string>());
}

TEST_F(GrowthOffers, ALevelIsCelebratedBeforeTheStoryGoesOn) {
    ShowWithPurse(PriceOfLevel());
    // The chapter is announced while the card is already there, so both are on the screen when the
    // card is touched.
    AccountNews::chapterOpened(player.selectedChapter);
    const auto isStoryThere = [] { return TestScene::IsShown("NewChapterCanvas"); };
    ASSERT_TRUE(scene.RunUntil(isStoryThere, 2));
    scene.Click(kCard);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("AutoEquipResultCanvas"); }, 1));
    EXPECT_FALSE(isStoryThere());
    // The level has been bought by now, so the title is compared with the new one.
    EXPECT_EQ(TestScene::TextOf("AutoEquipResultCanvas/Panel/Ribbon/Title"),
              GetString("HeroUI_OtherGoal", CharacterData::GetLowNameByActorId(leader.actorId), leader.powerLevel));
    EXPECT_TRUE(scene.RunUntil(isStoryThere, 5)) << "it comes back";
    EXPECT_FALSE(TestScene::IsShown("AutoEquipResultCanvas"));
}

TEST(GrowthOffer, PearlsAreKeptAsLongAsABoxHoldsSomebodyNew) {
    TestScene scene("loft");
    EndTitle(scene);
    CurrencyData& purse = CurrencyData::instance();
    purse.gold = 0;
    purse.dia = CashShopCanvas::CharacterBox().requiredDiamond - 1;
    // The Pearls might buy a tool, but the whole price of a box is set aside first. With a box at
    // 100 he holds 99, which leaves less than nothing to spend.
    EXPECT_TRUE(GrowthOffer::FindAll().empty());
    // Once nobody new is left, nothing is set aside, and the same purse finds an offer.
    MeetEverybodyInBoxes();
    EXPECT_FALSE(GrowthOffer::FindAll().empty());
}

TEST(SureHero, IsLostForPearlsThatLeaveTooFewForHim) {
    TestScene scene("loft");
    const int price = CashShopCanvas::CharacterBox().requiredDiamond;
    // Asks how many Pearls would be missing for the box once 15 are spent. With 18 there are 3
    // left, so all but 3 of the price are missing; with the price and 14 more it is one.
    const auto lackWith = [](int pearls) {
        CurrencyData::instance().dia = pearls;
        return SureHero::PearlsLackingAfter(15);
    };
    EXPECT_EQ(lackWith(18), price - 3) << "he saves for him";
    EXPECT_EQ(lackWith(price), 15);
    EXPECT_EQ(lackWith(price + 14), 1);
    EXPECT_EQ(lackWith(price + 15), 0) << "there is enough for both";
    const std::string question =
        GetString("GameUI_ConfirmTrainingSecond") + '\n' + HeroGrowth{{}, {100}}.TellAboutAttack();
    // Returns whether the button that pays is flat, which is how the question holds back when a
    // new hero would be lost by it.
    const auto ask = [&](int pearls) {
        CurrencyData::instance().dia = pearls;
        AskToSpendFor("HeroUI_TabTraining", question, "HeroUI_Train", CurrencyData::Diamond, 15, [] {});
        scene.Run(0.5f);
        return TestScene::Find("ConfirmSpendCanvas/Panel/Pay")->Need<ButtonFace>().flat;
    };
    EXPECT_TRUE(ask(price)) << "gold leads past nobody";
    // The warning is a line added below the question and names the 15 Pearls that would then be
    // missing.
    EXPECT_EQ(TestScene::TextOf("ConfirmSpendCanvas/Panel/Message"),
              question + '\n' + GetString("GameUI_LackForHero", 15));
    EXPECT_EQ(CutTexts(), std::vector<std::string>());
    EXPECT_FALSE(ask(price + 15));
    MeetEverybodyInBoxes();
    // The same purse lacked 15 a moment ago; without a new hero to save for, it lacks nothing.
    EXPECT_EQ(lackWith(price), 0) << "nobody new is left";
}

// After the result page he had gold and nowhere to spend it.
TEST(FirstRoad, TheLandingSellsTheLevelThatWhoFellCanPay) {
    TestScene scene("new");
    EndTitle(scene);
    const CharacterData& hero = *PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    int& gold = CurrencyData::instance().gold;
    scene.Run(1);
    EXPECT_FALSE(scene.IsShown(kCard)) << "nothing to buy";
    // Four more than the price: these must be left at the end, which shows that the level cost
    // just what it should.
    gold = PowerLevelCost::Of(hero.actorId).price + 4;
    // The backend is given the same balance, so that both sides agree on the gold when the level
    // is bought.
    scene.backend->ChangeAccount(Json::Object({{"balances", Json::Object({{"GO", gold}})}}));
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kCard); }, 5));
    EXPECT_FALSE(scene.IsShown(kOther));
    scene.Run(1);
    scene.Click(kCard);
    scene.Run(1);
    EXPECT_EQ(hero.powerLevel, 2);
    EXPECT_EQ(gold, 4);
}
