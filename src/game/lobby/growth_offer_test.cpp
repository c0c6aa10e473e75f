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
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/daily_shop/daily_shop_data.h"

namespace {

const std::string kFirst = "LobbyCanvas/Menu/Offer", kSecond = "LobbyCanvas/Menu/Offer2";

/// On the Landing, where a page of the Almanac is open.
struct GrowthOffers : testing::Test {
    TestScene scene{"fog"};
    PlayerData& player = PlayerData::instance();
    int& gold = CurrencyData::instance().gold;
    CharacterData& leader = *player.GetCharacterData(player.mainCharacterId);

    GrowthOffers() {
        KnowTheLanding();
        EndTitle(scene);
        player.sharedDailyBoxOpened = true;
        CurrencyData::instance().dia = 0;  // they buy something of their own
        TimeSpaceData::instance().grantNewEquip = false;
        DailyShopData::instance().OnRecvShopData(Json());
    }

    int PriceOfLevel() const { return PowerLevelCost::Of(leader.actorId).price; }
    void ReadAllPages() {
        player.researchLevel = TableDataManager::instance().GetGlobalConstantInt("MaxResearchLevel");
    }
    int PriceOfPage() const {
        return TableDataManager::instance().FindResearchTableData(player.researchLevel + 1)->requiredGold;
    }
    void ShowWithPurse(int amount) {
        gold = amount;
        ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kFirst); }, 5));
        scene.Run(1);
    }
};

const std::string kQuestion = "LobbyCanvas/Menu/Question/Plate";

}  // namespace

// "What will you buy?" and a price lay over "Shop".
TEST_F(GrowthOffers, TheSignOfTheChestStandsAboveThem) {
    Screen::SetSizeWithoutWindow({540, 960});
    ShowWithPurse(std::max(PriceOfLevel(), PriceOfPage()));
    int seen = 0;
    for (const Vec3& place : {Vec3(-1, 0, 2.5f), Vec3(-1.5f, 0, 3), Vec3(-2, 0, 4.5f), Vec3(-0.5f, 0, 4.5f)}) {
        BattleInstanceManager::instance().playerActor->transform().SetPosition(place);
        scene.Run(2.5f);
        for (const Plate& sign : FindPlates()) {
            if (sign.name.find("TreasureChestIndicator") == std::string::npos) continue;
            ++seen;
            for (const std::string& name : {kFirst, kSecond, kQuestion})
                EXPECT_FALSE(Overlap({sign.min, sign.max}, PixelsOf(name)))
                    << name << " from " << place.x << ", " << place.z;
        }
    }
    EXPECT_EQ(seen, 4);
}

// What a new chapter takes lay over "What will you buy?".
TEST_F(GrowthOffers, TheAdviceForANewChapterStandsAboveThem) {
    leader.powerLevel = player.LevelToWin(player.selectedChapter) - 3;
    ShowWithPurse(std::max(PriceOfLevel(), PriceOfPage()));
    ASSERT_TRUE(TestScene::IsShown(kQuestion));
    AccountNews::chapterOpened(player.selectedChapter);
    const std::string advice = "NewChapterCanvas/Banner/Advice";
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(advice); }, 2));
    scene.Frames(2);
    EXPECT_FALSE(TestScene::IsShown(kQuestion)) << "both would lie over the hero";
    EXPECT_FALSE(Overlap(PixelsOf(advice), PixelsOf(kFirst)));
    EXPECT_FALSE(TestScene::IsShown(kSecond)) << "with the advice they cover a quarter of the Landing";
    ASSERT_TRUE(scene.RunUntil([&] { return !TestScene::IsShown(advice); }, 10));
    scene.Run(1);
    EXPECT_FALSE(TestScene::IsShown(kSecond)) << "under his thumb it would take the place of the first one";
}

TEST_F(GrowthOffers, WhoCanPayForOneOfTwoChooses) {
    ShowWithPurse(std::max(PriceOfLevel(), PriceOfPage()));
    const int level = leader.powerLevel, read = player.researchLevel;
    ASSERT_TRUE(TestScene::IsShown(kSecond));
    scene.Click(kSecond);
    EXPECT_TRUE(scene.RunUntil([&] { return player.researchLevel == read + 1; }, 2));
    scene.Run(1);
    EXPECT_EQ(leader.powerLevel, level);
    EXPECT_FALSE(TestScene::IsShown(kFirst)) << "the gold is spent";
    EXPECT_FALSE(StackCanvas::IsStacked()) << "there is no window to close";
}

/// After each walk he bought a level, another one, then a page, all in the same place.
TEST_F(GrowthOffers, WhoCanPayForBothHasThemWithOneTouch) {
    ShowWithPurse(PriceOfLevel() + PriceOfPage());
    const int level = leader.powerLevel, read = player.researchLevel;
    EXPECT_FALSE(TestScene::IsShown(kSecond));
    EXPECT_EQ(CutTexts(), std::vector<std::string>());
    const std::string promise = TestScene::TextOf(kFirst + "/Use");
    const HeroScore before = HeroScore::Of(leader);
    scene.Click(kFirst);
    ASSERT_TRUE(scene.RunUntil([&] { return leader.powerLevel > level && player.researchLevel > read; }, 3));
    EXPECT_EQ(gold, 0);
    EXPECT_TRUE(promise.ends_with(HeroGrowth{before, HeroScore::Of(leader)}.TellMost())) << promise;
}

/// It took three touches after each walk.
TEST_F(GrowthOffers, AFullPurseIsSpentAtOnce) {
    constexpr int kAll = 1 << 30;
    const int level = leader.powerLevel;
    for (const int levels : {1, 2, 3, 5}) {
        SCOPED_TRACE(levels);
        leader.powerLevel = level;
        gold = LevelsInReach::UpTo(leader, level + levels, kAll).price;
        EXPECT_EQ(GrowthOffer::FindLevel().number, level + levels);
    }
    leader.powerLevel = level;
    player.GetCharacterData("Actor0104")->powerLevel = level + 4;
    gold = LevelsInReach::UpTo(leader, level + 4, kAll).price;
    EXPECT_EQ(GrowthOffer::FindLevel().number, level + 4) << "he learns from the best at once";
}

/// Gold led to a lost walk, while a page that would have won it lay there in blue.
TEST_F(GrowthOffers, WhatHelpsOnAHardRoadIsGoldenBeforeIt) {
    player.chaosMode = false;
    const int page = PriceOfPage();
    ASSERT_LT(page, PriceOfLevel());
    for (const bool isHard : {true, false}) {
        leader.powerLevel = isHard ? player.LevelToWin(player.selectedChapter) - 1 : leader.powerLevel + 1;
        ShowWithPurse(page);
        EXPECT_EQ(TestScene::Find(kFirst)->Need<ChoiceCard>().firstObject->activeSelf(), isHard);
        EXPECT_EQ(GatePillar::WaitsForGrowth(), isHard);
    }
}

/// The post was golden, and whoever followed it left with the gold for half as much attack again.
TEST_F(GrowthOffers, WhoCanPayForALevelSeesThatBeforeTheEasiestRoad) {
    ReadAllPages();
    player.chaosMode = false;
    leader.powerLevel = player.LevelToWin(player.selectedChapter) + 1;
    const std::string post = "PostSign/Box/Plate";
    for (const int lacking : {0, 1}) {
        gold = PriceOfLevel() - lacking;
        scene.Run(1);
        ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(post); }, 10));
        EXPECT_EQ(TestScene::Find(post)->Need<Image>().surface == LoadNow<Surface>("WalkSign"), lacking > 0);
        ASSERT_EQ(TestScene::IsShown(kFirst), lacking == 0);
        if (lacking == 0) {
            EXPECT_TRUE(TestScene::Find(kFirst)->Need<ChoiceCard>().firstObject->activeSelf());
        }
    }
    player.chaosMode = true;
    player.purifyCount = GatePillar::WalksToPay();
    gold = PriceOfLevel();
    scene.Run(1);
    EXPECT_EQ(TestScene::Find(post)->Need<Image>().surface, LoadNow<Surface>("WalkSign")) << "a reward costs nothing";
}

/// A question that stands there alone asks nothing.
TEST_F(GrowthOffers, TheQuestionComesWithItsCards) {
    gold = std::max(PriceOfLevel(), PriceOfPage());
    const auto sizeOf = [](const std::string& path) { return TestScene::Find(path)->transform.localScale().x; };
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kSecond); }, 5));
    for (int frame = 0; frame < 60; ++frame, scene.Frames(1))
        EXPECT_NEAR(sizeOf("LobbyCanvas/Menu/Question"), sizeOf(kSecond), 0.2f) << frame;
    EXPECT_EQ(sizeOf(kSecond), 1);
}

TEST_F(GrowthOffers, EachNewLookCanBeReadToItsEnd) {
    ReadAllPages();
    ShowWithPurse(PriceOfLevel());
    ASSERT_FALSE(TestScene::IsShown(kSecond));
    MeetEverybodyInBoxes();
    Text& use = *TestScene::Find(kFirst + "/Use")->Get<Text>();
    const auto show = [&](const std::string& words) {
        TestScene::Find(kFirst)->Need<ChoiceCard>().Show({"IconGold", "Pell: level 3", words, 170}, true);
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
            if (!UIString::instance().HasString("HeroUI_Look_" + std::to_string(level))) continue;
            show(gain + GetString("HeroUI_LookJoins", Honour::NameOfLook(level)));
            EXPECT_FALSE(IsCut(use)) << use.text;
        }
        for (const ChapterTableData& road : TableDataManager::instance().chapterTable.dataArray) {
            player.highestPlayChapter = road.chapter;
            const FoeAhead::Hero before{leader.actorId, 1, 1, 1}, now{leader.actorId, 1, 2, 1};
            for (player.highestClearStage = 0; player.highestClearStage < road.maxStage; ++player.highestClearStage) {
                show(gain + FoeAhead::TellNextBoss(before, now));
                EXPECT_FALSE(IsCut(use)) << use.text;
            }
        }
    }
}

/// What he has seen stands back for what he hasn't.
TEST(PurseChoice, OffersAnotherPairOnTheNextReturn) {
    TestScene scene("fog");
    using G = GrowthOffer;
    const G level{G::Level, 100, 2}, page{G::Page, 80, 1}, tool{G::Tool, 90, 0}, mastery{G::Other, 70, 0};
    PurseChoice choice;
    std::set<std::pair<G::eKind, G::eKind>> pairs;
    for (int walk = 0; walk < 3; ++walk) {
        choice.OnLeaving();
        const std::vector<G> cards = choice.Choose({level, tool, page, mastery}, 120);
        ASSERT_EQ(cards.size(), 2u);
        EXPECT_EQ(cards, choice.Choose({level, tool, page, mastery}, 120)) << "they stay as long as he looks at them";
        EXPECT_GT(cards[0].price + cards[1].price, 120) << "he cannot have both";
        pairs.emplace(cards[0].kind, cards[1].kind);
    }
    EXPECT_EQ(pairs.size(), 3u);
}

TEST(PurseChoice, WhatHeCannotHaveAsWellStandsBesideHisNextStep) {
    TestScene scene("fog");
    using G = GrowthOffer;
    using Cards = std::vector<G>;
    const G level{G::Level, 100, 2}, page{G::Page, 60, 1}, tool{G::Tool, 50, 0};
    const G box{G::Box, 120, 0, CurrencyData::Diamond};
    EXPECT_EQ(PurseChoice().Choose({level, tool, page}, 155), (Cards{level, page}));
    EXPECT_EQ(PurseChoice().Choose({tool, page}, 110), (Cards{tool, page}));
    PurseChoice choice;
    EXPECT_EQ(choice.Choose({level, page, box}, 110), (Cards{level, page}));
    choice.OnLeaving();
    EXPECT_EQ(choice.Choose({level, page, box}, 110), (Cards{level, box})) << "he has seen the page";
}

/// Training stood there in gold, and its page then took the Pearls for somebody who was sure to come.
TEST(PurseChoice, NothingComesBeforeANewHeroWhoIsSure) {
    TestScene scene("fog");
    using G = GrowthOffer;
    const G level{G::Level, 100, 2}, page{G::Page, 60, 1}, hero{G::Box, 120, 0, CurrencyData::Diamond, true};
    EXPECT_EQ(PurseChoice().Choose({level, page, hero}, 110), (std::vector<G>{hero, level}));
    EXPECT_EQ(PurseChoice().Choose({hero}, 0), std::vector<G>{hero});
}

/// "HP +40%" was 9% as soon as he had bought the level beside it.
TEST_F(GrowthOffers, WhicheverHeBuysFirstTheOtherOneKeepsItsPromise) {
    const std::string note = "AutoEquipResultCanvas/Panel/Gain/Final";
    for (const bool isPageFirst : {false, true}) {
        SCOPED_TRACE(isPageFirst);
        ShowWithPurse(std::max(PriceOfLevel(), PriceOfPage()));
        ASSERT_TRUE(TestScene::IsShown(kSecond));
        const std::string level = TestScene::TextOf(kFirst + "/Use"), page = TestScene::TextOf(kSecond + "/Use");
        EXPECT_EQ(CutTexts(), std::vector<std::string>());
        const int before = leader.powerLevel + player.researchLevel;
        scene.Click(isPageFirst ? kSecond : kFirst);
        ASSERT_TRUE(scene.RunUntil([&] { return leader.powerLevel + player.researchLevel > before; }, 3));
        ASSERT_TRUE(scene.RunUntil([&] { return !TestScene::TextOf(note).empty(); }, 4));
        const std::string sight = TestScene::TextOf("AutoEquipResultCanvas/Panel/Sight");
        EXPECT_EQ((sight.empty() ? "" : sight + '\n') + TestScene::TextOf(note), isPageFirst ? page : level);
        EXPECT_EQ(TestScene::TextOf("AutoEquipResultCanvas/Panel/Words"), "") << "nor does he read anything else";
        const GrowthOffer rest = isPageFirst ? GrowthOffer{GrowthOffer::Level, 0, leader.powerLevel + 1}
                                             : GrowthOffer{GrowthOffer::Page, 0, player.researchLevel + 1};
        EXPECT_TRUE((isPageFirst ? level : page).ends_with(GrowthGain(rest).growth().TellMost()));
        gold = 0;
        scene.Run(4);
    }
}

/// "HP +17%" was 7% nine seconds later: the chest had held practice for two levels.
TEST_F(GrowthOffers, APageWaitsUntilTheFullChestHasBeenOpened) {
    const auto isPageOffered = [] {
        return std::ranges::count(GrowthOffer::FindAll(), GrowthOffer::Page, &GrowthOffer::kind) > 0;
    };
    gold = PriceOfPage();
    player.sealCount = TableDataManager::instance().GetGlobalConstantInt("SealMaxCount");
    for (const bool isOpened : {false, true}) {
        player.sharedDailyBoxOpened = isOpened;
        EXPECT_EQ(isPageOffered(), isOpened);
    }
}

namespace {

/// Whoever leads may read the next page of the Almanac, and rise by a level.
struct GrowthOffersOnOpenWater : testing::Test {
    GrowthOffersOnOpenWater() {
        PlayerData& player = PlayerData::instance();
        CharacterData& leader = *player.GetCharacterData(player.mainCharacterId);
        almanac.number = player.researchLevel + 1;
        leader.powerLevel = TableDataManager::instance().FindResearchTableData(almanac.number)->requiredCharacterLevel;
        level.number = leader.powerLevel + 1;
    }

    TestScene scene{"sea"};
    GrowthOffer almanac{GrowthOffer::Page}, level{GrowthOffer::Level};
};

}  // namespace

/// "33% more HP" were 25% once he had collected a reward.
TEST_F(GrowthOffersOnOpenWater, APageSaysTheSameWhetherOrNotTheNextLevelCanBePaid) {
    EXPECT_EQ(GrowthGain(almanac).growth().TellMost(), GrowthGain(almanac, &level).growth().TellMost());
}

/// "HP +37%" was 28% as soon as he had read the page beside it.
TEST_F(GrowthOffersOnOpenWater, ALevelKeepsItsPromiseOnceThePageBesideItIsRead) {
    const std::string promise = GrowthGain(level, &almanac).growth().Tell();
    PlayerData::instance().researchLevel = almanac.number;
    EXPECT_EQ(promise, GrowthGain(level).growth().Tell());
}

/// "You survive one more hit" stood above "Attack +44%".
TEST_F(GrowthOffers, WhatHeSurvivesStandsBesideHisHp) {
    player.researchLevel = leader.powerLevel = 1;
    GrowthPromise::instance().Remember(GrowthPromise::Boss);
    GrowthPromise::instance().RememberOnTheSpot(GrowthPromise::OneHit);
    const auto promise = [&] { return GrowthGain({GrowthOffer::Level, 0, leader.powerLevel + 1}).FindPromise().kind; };
    while (leader.powerLevel < 20 && promise() != GrowthPromise::Stand) ++leader.powerLevel;
    ASSERT_EQ(promise(), GrowthPromise::Stand);
    ShowWithPurse(PriceOfLevel());
    const HeroGrowth growth = HeroGrowth::ByNextLevel(leader);
    ASSERT_GT(growth.HitsHarder(), 0);
    EXPECT_TRUE(TestScene::TextOf(kFirst + "/Use").ends_with('\n' + growth.TellHp()));
    scene.Click(kFirst);
    const std::string note = "AutoEquipResultCanvas/Panel/Gain/Final";
    EXPECT_TRUE(scene.RunUntil([&] { return TestScene::TextOf(note) == growth.TellHp(); }, 6));
}

/// "New look: a lantern on the back", said a page of the Almanac that stood beside level 10.
TEST_F(GrowthOffers, NothingPromisesWhatTheOtherOneBrings) {
    leader.powerLevel = 9;
    const GrowthOffer level{GrowthOffer::Level, 0, 10}, page{GrowthOffer::Page, 0, player.researchLevel + 1};
    EXPECT_EQ(GrowthGain(level, &page).FindPromise().kind, GrowthPromise::Look);
    EXPECT_NE(GrowthGain(page, &level).FindPromise().kind, GrowthPromise::Look);
}

TEST_F(GrowthOffers, ADoubleTouchTakesOneThing) {
    ShowWithPurse(PriceOfLevel() + PriceOfPage() - 1);
    const int before = leader.powerLevel + player.researchLevel;
    ASSERT_TRUE(TestScene::IsShown(kSecond));
    const Vec2 place = Hand::PixelOf(*TestScene::Find(kFirst));
    for (int touch = 0; touch < 2; ++touch) Hand::Tap(place), scene.Frames(4);
    scene.Run(1);
    EXPECT_EQ(leader.powerLevel + player.researchLevel, before + 1);
}

void OfferAToolForPearls(TestScene& scene) {
    MeetEverybodyInBoxes();
    EndTitle(scene);
    CurrencyData::instance().gold = 10;
    CurrencyData::instance().dia =
        CashShopCanvas::CharacterBox().requiredDiamond - 1;  // else the chest calls for a hero
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kFirst); }, 5));
    scene.Run(1);
}

TEST(GrowthOffer, PearlsBuyAToolWhereGoldBuysNothing) {
    TestScene scene("loft");
    OfferAToolForPearls(scene);
    CurrencyData& purse = CurrencyData::instance();
    EXPECT_FALSE(TestScene::IsShown(kSecond));
    EXPECT_NE(FindLandingCall(), eLandingCall::Growth) << "nobody is called to spend Pearls";

    const GrowthOffer offer = GrowthOffer::FindAll().at(0);
    const std::string tool = DailyShopData::instance().GetTodayShopData(offer.number)->vl;
    const int type = TableDataManager::instance().FindEquipTableData(tool)->equipType;
    const int pearls = purse.dia;
    const Vec2 place = Hand::PixelOf(*TestScene::Find(kFirst));
    for (int touch = 0; touch < 3; ++touch) Hand::Tap(place), scene.Run(0.5f);
    EXPECT_EQ(purse.dia, pearls) << "nobody spends them by touching the same place once more";
    if (!TestScene::IsShown("ConfirmSpendCanvas")) scene.Click(kFirst), scene.Run(0.5f);
    scene.Click("ConfirmSpendCanvas/Panel/Pay");
    EXPECT_TRUE(scene.RunUntil(
        [=] {
            const EquipDataPtr worn = TimeSpaceData::instance().GetEquippedDataByType(type);
            return worn && worn->equipId == tool;
        },
        3));
    EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("AutoEquipResultCanvas"); }, 2)) << "he reads the gain";
    EXPECT_EQ(purse.dia, pearls - offer.price);
    EXPECT_EQ(purse.gold, 10);
    TimeSpaceData::instance().grantNewEquip = false;  // others begin without
}

// The game ended when the shelves were filled anew in the moment of the touch.
TEST(GrowthOffer, WhatHasJustLeftTheShelvesIsNotSold) {
    TestScene scene("loft");
    OfferAToolForPearls(scene);
    DailyShopData::instance().OnRecvShopData(Json());
    scene.Click(kFirst);
    scene.Run(0.5f);
    EXPECT_FALSE(TestScene::IsShown("ConfirmSpendCanvas"));
    EXPECT_FALSE(TestScene::IsShown(kFirst));
}

TEST_F(GrowthOffers, PearlsSuggestABoxAsSoonAsTheyPayForIt) {
    CurrencyData& purse = CurrencyData::instance();
    const int price = CashShopCanvas::CharacterBox().requiredDiamond;
    purse.gold = 0;
    purse.dia = price - 1;
    scene.Run(1);
    EXPECT_FALSE(TestScene::IsShown(kFirst));
    const std::string goal = "LobbyCanvas/Menu/BoxGoal";
    ASSERT_TRUE(TestScene::IsShown(goal));
    EXPECT_EQ(TestScene::TextOf(goal + "/Words"), GetString("GameUI_BoxGoal", price - 1, price));
    const int pearls = purse.dia = price;
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kFirst); }, 2));
    scene.Run(1);
    EXPECT_FALSE(TestScene::IsShown(goal));
    scene.Click(kFirst);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("CharacterBoxConfirmCanvas"); }, 5));
    EXPECT_EQ(purse.dia, pearls) << "he is asked first";
    StackCanvas::Home();
    scene.Run(2);
    EXPECT_FALSE(TestScene::IsShown(kFirst));
}

/// "Attack +23%", said the card, and a hero who stayed at home was ready for a Mastery that costs gold.
TEST_F(GrowthOffers, ABoxNamesWhomItBringsNearerToWhat) {
    MeetEverybodyInBoxes();
    gold = 0;
    CurrencyData::instance().dia = CashShopCanvas::CharacterBox().requiredDiamond;
    const CharacterDataPtr other = player.GetCharacterData("Actor0104");
    ASSERT_TRUE(other && other->actorId != leader.actorId);
    other->powerLevel = leader.powerLevel + 30;  // the strongest
    other->transcendPoint = CharacterData::GetTranscendPoint(other->transcendLevel + 1) - 1;
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kFirst); }, 5));
    scene.Run(1);
    EXPECT_EQ(TestScene::TextOf(kFirst + "/Use"),
              GetString("ShopUIMore_CharacterBoxMastery", CharacterData::GetLowNameByActorId(other->actorId),
                        other->transcendLevel + 1));
    EXPECT_EQ(CutTexts(), std::vector<std::string>());
}

TEST_F(GrowthOffers, ALevelIsCelebratedBeforeTheStoryGoesOn) {
    ShowWithPurse(PriceOfLevel());
    AccountNews::chapterOpened(player.selectedChapter);
    const auto isStoryThere = [] { return TestScene::IsShown("NewChapterCanvas"); };
    ASSERT_TRUE(scene.RunUntil(isStoryThere, 2));
    scene.Click(kFirst);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("AutoEquipResultCanvas"); }, 1));
    EXPECT_FALSE(isStoryThere());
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
    EXPECT_TRUE(GrowthOffer::FindAll().empty());
    MeetEverybodyInBoxes();
    EXPECT_FALSE(GrowthOffer::FindAll().empty());
}

TEST(SureHero, IsLostForPearlsThatLeaveTooFewForHim) {
    TestScene scene("loft");
    const int price = CashShopCanvas::CharacterBox().requiredDiamond;
    const auto lackWith = [](int pearls) {
        CurrencyData::instance().dia = pearls;
        return SureHero::PearlsLackingAfter(15);
    };
    EXPECT_EQ(lackWith(price - 1), 0) << "he cannot have him yet";
    EXPECT_EQ(lackWith(price), 15);
    EXPECT_EQ(lackWith(price + 14), 1);
    EXPECT_EQ(lackWith(price + 15), 0) << "there is enough for both";
    const std::string question =
        GetString("GameUI_ConfirmTrainingSecond") + '\n' + HeroGrowth{{}, {100}}.TellAboutAttack();
    const auto ask = [&](int pearls) {
        CurrencyData::instance().dia = pearls;
        AskToSpendFor("HeroUI_TabTraining", question, "HeroUI_Train", CurrencyData::Diamond, 15, [] {});
        scene.Run(0.5f);
        return TestScene::Find("ConfirmSpendCanvas/Panel/Pay")->Need<ButtonFace>().flat;
    };
    EXPECT_TRUE(ask(price)) << "gold leads past nobody";
    EXPECT_EQ(TestScene::TextOf("ConfirmSpendCanvas/Panel/Message"),
              question + '\n' + GetString("GameUI_LackForHero", 15));
    EXPECT_EQ(CutTexts(), std::vector<std::string>());
    EXPECT_FALSE(ask(price + 15));
    MeetEverybodyInBoxes();
    EXPECT_EQ(lackWith(price), 0) << "nobody new is left";
}

// After the result page he had gold and nowhere to spend it.
TEST(FirstRoad, TheLandingSellsTheLevelThatWhoFellCanPay) {
    TestScene scene("new");
    EndTitle(scene);
    const CharacterData& hero = *PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    int& gold = CurrencyData::instance().gold;
    scene.Run(1);
    EXPECT_FALSE(scene.IsShown(kFirst)) << "nothing to buy";
    gold = PowerLevelCost::Of(hero.actorId).price + 4;
    scene.backend->ChangeAccount(Json::Object({{"balances", Json::Object({{"GO", gold}})}}));
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kFirst); }, 5));
    EXPECT_FALSE(scene.IsShown(kSecond));
    scene.Run(1);
    scene.Click(kFirst);
    scene.Run(1);
    EXPECT_EQ(hero.powerLevel, 2);
    EXPECT_EQ(gold, 4);
}
