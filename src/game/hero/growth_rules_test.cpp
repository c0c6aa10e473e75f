/*
 * Checks the rules by which heroes grow: what the next level costs, which step is offered or
 * called for, how status follows practice, and how characters, wings and stat points are arranged.
 * Each test that needs game data starts its own TestScene, some with a named account, and then
 * writes levels, points and currency straight into the shared singletons. Expected prices come
 * from the tables or from PowerLevelCost rather than being written as numbers, so new table values
 * needn't break the tests. Where the back end is involved, the scene must run on until its answer
 * has arrived.
 */
#include <algorithm>
#include <cmath>
#include <utility>

#include "game/account/hero_levels.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/hero/growth_step.h"
#include "game/hero/power_level_cost.h"
#include "game/hero/wing_rolls.h"
#include "game/showcase/character_order.h"
#include "game/showcase/sort_button.h"
#include "game/test_scene_testing.h"

// Walks one hero through the three kinds of step: a plain level, a limit break and the end of the
// table.
TEST(PowerLevelCost, AsksForPracticeAndGoldOrForALimitBreak) {
    TestScene scene;
    const TableDataManager& tables = TableDataManager::instance();
    // Other heroes' levels can lower the price of a level, so all are put on 1 to make the full
    // gold of the table apply.
    for (const CharacterDataPtr& hero : PlayerData::instance().listCharacterData) hero->powerLevel = 1;  // no teacher
    CharacterData& pell = *PlayerData::instance().GetCharacterData("Actor0201");
    const auto cost = [&](int level, int limitBreaks, int extraPp) {
        pell.powerLevel = level;
        pell.limitBreakLevel = limitBreaks;
        // The pp of a hero add up over all levels. Starting from the sum his level requires makes
        // extraPp exactly what he has towards the next one.
        pell.pp = tables.FindPowerLevelTableData(level)->requiredAccumulatedPowerPoint + extraPp;
        return PowerLevelCost::Of("Actor0201");
    };
    const PowerLevelTableData& six = *tables.FindPowerLevelTableData(6);
    // Level 5 with one pp less than level 6 requires is not enough, and with exactly that number
    // it is. This pins the comparison to "at least".
    PowerLevelCost next = cost(5, 9, six.requiredPowerPoint - 1);
    EXPECT_EQ(next.step, PowerLevelCost::Level);
    EXPECT_EQ(next.price, six.requiredGold);
    EXPECT_FALSE(next.HasEnoughPp());
    EXPECT_TRUE(cost(5, 9, six.requiredPowerPoint).HasEnoughPp());

    // The first row that asks for a limit break. A hero one level below it who has made none
    // stands right before the barrier.
    const auto closed = std::find_if(tables.powerLevelTable.dataArray.begin(), tables.powerLevelTable.dataArray.end(),
                                     [](const PowerLevelTableData& row) { return row.requiredLimitBreak > 0; });
    next = cost(closed->powerLevel - 1, 0, 0);
    EXPECT_EQ(next.step, PowerLevelCost::LimitBreak);
    EXPECT_EQ(next.currencyType, CurrencyData::Diamond);
    EXPECT_EQ(next.price, closed->requiredLimitBreakDiamond0) << "the price of a common character";
    // breakAfter announces the price one level ahead and no sooner. If the barrier were at level
    // 20, level 19 would ask for the break, 18 would announce it and 17 would report 0.
    EXPECT_EQ(cost(closed->powerLevel - 2, 0, 0).breakAfter, next.price) << "and one level earlier it is known";
    EXPECT_EQ(cost(closed->powerLevel - 3, 0, 0).breakAfter, 0);

    // At the last level havePp counts only what goes beyond the required sum, so 40 extra points
    // give 40.
    next = cost(tables.powerLevelTable.dataArray.back().powerLevel, 9, 40);
    EXPECT_EQ(next.step, PowerLevelCost::Max);
    EXPECT_EQ(next.havePp, 40);
}

// A hero behind the best one gets his levels cheaply once he leads, and pays the full price again
// as soon as he has caught up.
TEST(PowerLevelCost, WhoeverLeadsAgainSoonCatchesUpWithTheBest) {
    TestScene scene("sea");
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData("Actor1002");
    // A reference to the live balance, so the sum before the purchases has to be kept as a copy.
    int& gold = CurrencyData::instance().gold;
    const int before = gold, wanted = HighestHeroLevel();
    const int usual = TableDataManager::instance().FindPowerLevelTableData(wanted)->requiredGold;
    ASSERT_LT(hero->powerLevel, wanted);
    PlayFabApiManager::instance().RequestSelectMainCharacter(hero->actorId, {});
    // Choosing a leader is a request. The lower price can be checked only after the answer has
    // changed mainCharacterId.
    ASSERT_TRUE(scene.RunUntil([&] { return PlayerData::instance().mainCharacterId == hero->actorId; }, 5));
    EXPECT_LT(PowerLevelCost::Of(hero->actorId).price, usual / 5);
    BuyLevels(hero, wanted, [] {});
    EXPECT_TRUE(scene.RunUntil([&] { return hero->powerLevel == wanted; }, 20));
    EXPECT_LT(before - gold, usual) << "all of them together cost less than one did";
    EXPECT_GT(PowerLevelCost::Of(hero->actorId).price, usual) << "he has learnt what there was";
    const int left = gold;
    // A restart reads the saved account again. The same gold shows that game and back end have
    // charged equal sums for the cheaper levels.
    scene.KillAndStartAgain();
    EXPECT_EQ(CurrencyData::instance().gold, left) << "the back end has asked for as much";
}

/// He comes out of a box without any practice, while others have walked for weeks.
TEST(PowerLevelCost, WhoeverIsNewStandsBesideTheBestForLessThanOneOfHisLevels) {
    for (const char* account : {"loft", "veteran", "sea"}) {
        SCOPED_TRACE(account);
        TestScene scene(account);
        // He isn't put into the player's list. His id and level 1 are all that the calculation
        // gets.
        CharacterData newcomer;
        newcomer.actorId = "Actor1039";
        newcomer.powerLevel = 1;
        const int best = HighestHeroLevel();
        const LevelsInReach all = LevelsInReach::ToTheBest(newcomer);
        EXPECT_EQ(all.last, best);
        // Compares the sum of all his levels up to the best hero's with the table gold of the
        // single level after that one.
        EXPECT_LT(all.price, TableDataManager::instance().FindPowerLevelTableData(best + 1)->requiredGold);
    }
}

TEST(GrowthStep, WhoStaysAtHomeCallsOnlyForGoldToSpare) {
    TestScene scene("loft");
    PlayerData& player = PlayerData::instance();
    // Gives a hero the pp his level can hold and plenty of limit breaks, so that gold is all his
    // next level still lacks.
    const auto train = [&](const std::string& actorId, int level) -> CharacterData& {
        CharacterData& hero = *player.GetCharacterData(actorId);
        hero.powerLevel = level;
        hero.limitBreakLevel = 9;
        hero.pp = hero.maxPp();
        return hero;
    };
    const std::string& leaderId = player.mainCharacterId;
    const auto isOther = [&](const CharacterDataPtr& one) { return one->actorId != leaderId; };
    const std::string otherId = (*std::ranges::find_if(player.listCharacterData, isOther))->actorId;
    const CharacterData& leader = train(leaderId, 30);
    CharacterData& other = train(otherId, 28);
    int& gold = CurrencyData::instance().gold;
    const int wanted = PowerLevelCost::Of(leaderId).price, price = PowerLevelCost::Of(otherId).price;

    // After the other's price is paid, exactly the leader's price is left, which still counts as
    // spare. One coin more would leave wanted - 1, and that is too little.
    gold = wanted + price;
    EXPECT_TRUE(GrowthStep::Calls(leader));
    EXPECT_TRUE(PowerLevelCost::Of(otherId).IsLevelForSale());
    EXPECT_FALSE(GrowthStep::Calls(other)) << "a level for each one would be a chore";
    EXPECT_TRUE(GrowthStep::IsSpare(otherId, price)) << "it is enough for both";
    EXPECT_FALSE(GrowthStep::IsSpare(otherId, price + 1)) << "the leader would be one coin short";
    // Now even a price of 1 can't leave enough for the leader, so only the rule for small sums can
    // say yes. It needs chapter 5, which is why 4 fails and 5 passes with the same gold.
    gold = wanted - 1;
    player.highestPlayChapter = 4;
    EXPECT_FALSE(GrowthStep::IsSpare(otherId, 1)) << "a beginner has enough to do";
    player.highestPlayChapter = 5;
    EXPECT_TRUE(GrowthStep::IsSpare(otherId, 1)) << "that is next to nothing";
    // He has the points for his first Mastery. As the leader's sum is not covered, the call also
    // shows that its price is small beside what the leader saves.
    other.transcendPoint = CharacterData::GetTranscendPoint(1);
    other.transcendLevel = 0;
    EXPECT_TRUE(GrowthStep::Calls(other)) << "a Mastery is for good";
    // With the last Mastery reached, unspent stat points are all that is left to him, and those
    // call for the leader only.
    other.transcendLevel = CharacterData::TranscendLevelMax;
    ASSERT_GT(other.remainStatPoint(), 0);
    EXPECT_FALSE(GrowthStep::Calls(other)) << "his points wait until he walks";
}

TEST(GrowthStep, IsTheCheapestThatGoldAloneBuys) {
    TestScene scene("loft");
    const std::string& leaderId = PlayerData::instance().mainCharacterId;
    CharacterData& leader = *PlayerData::instance().GetCharacterData(leaderId);
    // The high limit break rules out a Break and the last Mastery rules out another one, so just
    // the level remains to be chosen.
    leader.powerLevel = 40;
    leader.limitBreakLevel = 99;
    leader.pp = leader.maxPp();
    leader.transcendLevel = CharacterData::TranscendLevelMax;
    EXPECT_EQ(GrowthStep::NearestOf(leaderId), (GrowthStep{GrowthStep::Level, PowerLevelCost::Of(leaderId).price}));
    // Now a Mastery is within reach too. The assertion makes sure that it is the cheaper one, as
    // otherwise the test would prove nothing about the choice.
    leader.transcendLevel = 0;
    leader.transcendPoint = 1;
    ASSERT_LT(leader.transcendPrice(), PowerLevelCost::Of(leaderId).price);
    EXPECT_EQ(GrowthStep::NearestOf(leaderId), (GrowthStep{GrowthStep::Mastery, leader.transcendPrice()}));
    // Without a further Mastery and without pp, his level can be had only together with practice
    // from the shop.
    leader.transcendLevel = CharacterData::TranscendLevelMax;
    leader.pp = 0;
    EXPECT_EQ(GrowthStep::NearestOf(leaderId).kind, GrowthStep::Practice) << "the shop has some for him";
    CurrencyData::instance().gold = CurrencyData::instance().dia = 0;
    EXPECT_EQ(GrowthStep::NearestOf(leaderId), GrowthStep()) << "he can't pay for any";
}

// Somebody paid for one of two steps, and was as strong as before.
TEST(GrowthStep, AStepThatGivesNothingYetIsNotOffered) {
    constexpr int kPrice = 100;
    TestScene scene("loft");
    const std::string& leaderId = PlayerData::instance().mainCharacterId;
    CharacterData& leader = *PlayerData::instance().GetCharacterData(leaderId);
    // From Mastery 1, steps is the number of points that Mastery 2 requires.
    leader.transcendLevel = 1;
    const int steps = CharacterData::GetTranscendPoint(leader.transcendLevel + 1);
    // priceOfMeeting is static and outlives the scene, so the former function is kept and put back
    // at the end. Otherwise later tests would see a price of 100.
    const auto shop = std::exchange(GrowthStep::priceOfMeeting, [](const std::string&) { return kPrice; });
    // One meeting would bring him to steps - 1, still short, so nothing is offered. From steps - 1
    // it brings him to steps, and the offer contains both the 100 for the meeting and the price of
    // the Mastery.
    leader.transcendPoint = steps - 2;
    EXPECT_EQ(GrowthStep::MasteryOf(leaderId), GrowthStep());
    leader.transcendPoint = steps - 1;
    EXPECT_EQ(GrowthStep::MasteryOf(leaderId), (GrowthStep{GrowthStep::Meeting, kPrice + leader.transcendPrice()}));
    GrowthStep::priceOfMeeting = shop;
}

// He stands at the limit of his current break and can pay for that and for a Mastery, so only
// precedence decides. With one dia less the Break drops out and the Mastery takes its place.
TEST(GrowthStep, WhoeverCanBreakThroughIsCalledToItFirst) {
    TestScene scene("loft");
    const std::string& leaderId = PlayerData::instance().mainCharacterId;
    CharacterData& leader = *PlayerData::instance().GetCharacterData(leaderId);
    leader.powerLevel = leader.maxPowerLevelOfCurrentLimitBreak();
    leader.transcendPoint = 1;
    CurrencyData::instance().gold = leader.transcendPrice();
    CurrencyData::instance().dia = PowerLevelCost::Of(leaderId).price;
    EXPECT_EQ(GrowthStep::NearestOf(leaderId).kind, GrowthStep::Break);
    EXPECT_TRUE(GrowthStep::Calls(leader));
    --CurrencyData::instance().dia;
    EXPECT_EQ(GrowthStep::NearestOf(leaderId).kind, GrowthStep::Mastery);
}

// At the last level practice beyond it begins to count.
TEST(PowerLevel, TheLastOneGivesWhatItsPreviewPromises) {
    TestScene scene;
    const PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    ActorStatus& status = *player.actorStatus;
    CharacterData& hero = *PlayerData::instance().GetCharacterData(player.actorId);
    // One level below the last, with 300 pp more than he can use there. The preview has to include
    // what these points begin to give after the level.
    hero.powerLevel = BattleInstanceManager::instance().GetCachedGlobalConstantInt("MaxPowerLevel") - 1;
    hero.pp = hero.maxPp() + 300;
    status.InitializeActorStatus();
    float promisedAttack = 0, promisedHp = 0;
    status.GetNextPowerLevelDisplayValue(promisedAttack, promisedHp);
    ++hero.powerLevel;
    status.InitializeActorStatus();
    // Compared without tolerance: preview and real status have to come to the same number.
    EXPECT_EQ(status.GetDisplayAttack(), promisedAttack);
    EXPECT_EQ(status.GetDisplayMaxHp(), promisedHp);
}

// Starts at the last level with no surplus, then reports 300 more points the way a server update
// does. The test doesn't rebuild the status itself, so the attack rises only if receiving the
// update does that.
TEST(PowerLevel, PracticeBeyondTheLastOneCountsAtOnce) {
    TestScene scene;
    const PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    CharacterData& hero = *PlayerData::instance().GetCharacterData(player.actorId);
    hero.powerLevel = BattleInstanceManager::instance().GetCachedGlobalConstantInt("MaxPowerLevel");
    hero.pp = hero.maxPp();
    player.actorStatus->InitializeActorStatus();
    const float attack = player.actorStatus->GetDisplayAttack();
    PlayerData::instance().OnRecvUpdateCharacterStatistics({{.pp = hero.pp + 300, .actorId = hero.actorId}}, {}, 0);
    EXPECT_GT(player.actorStatus->GetDisplayAttack(), attack);
}

TEST(CharacterOrder, OwnedOnesComeFirstThenWhoeverJoinsSoonest) {
    TestScene scene("loft");  // has four of them
    for (int type = 0; type <= SortButton::Amount; ++type) {
        std::vector<CharacterInfo> all;
        for (const ActorTableData& row : TableDataManager::instance().actorTable.dataArray)
            all.push_back({&row, PlayerData::instance().GetCharacterData(row.actorId)});
        // Reversed so that an order already present in the table can't pass for the work of
        // SortCharacters.
        std::reverse(all.begin(), all.end());
        SortCharacters(all, type);
        for (std::size_t i = 0; i < all.size(); ++i) EXPECT_EQ(bool(all[i].characterData), i < 4) << type;
        // The four owned ones fill places 0 to 3. Beginning at 5 makes the first comparison 4 with
        // 5, the first two who haven't joined.
        for (std::size_t i = 5; i < all.size(); ++i)
            EXPECT_LE(all[i - 1].actorTableData->joinsAtChapter, all[i].actorTableData->joinsAtChapter) << type;
        if (type == SortButton::PowerLevelDescending) {
            EXPECT_EQ(all[0].characterData->actorId, "Actor0104");
        }
        // Ascending order puts the strongest last among the owned ones, at place 3, and not at the
        // end of the whole list.
        if (type == SortButton::PowerLevel) {
            EXPECT_EQ(all[3].characterData->actorId, "Actor0104");
        }
    }
}

TEST(WingRolls, NeverGiveTheSameLookAndAlwaysSomePower) {
    TestScene scene;
    // The rolls are random, so a single one would prove little. Each of 200 has to differ from the
    // present look, 2, and have at least one grade above 0.
    for (int i = 0; i < 200; ++i) {
        EXPECT_NE(GetWingLookId(2), 2);
        const std::array<int, 4> grades = GetWingPowerId();
        EXPECT_TRUE(std::any_of(grades.begin(), grades.end(), [](int grade) { return grade > 0; }));
    }
}

// Each Mastery gives 5 points here, and those not yet spent are shared out in the proportion of
// the earlier ones. Mastery 2 with {2, 0, 0, 3} has 10 - 5 = 5 left, which go 2 and 3 again and
// make {4, 0, 0, 6}. Without earlier points all go to the first stat.
TEST(StatPoints, GoWhereTheFormerOnesAre) {
    const auto spent = [](int mastery, std::vector<int> before) {
        CharacterData hero;
        hero.transcendLevel = mastery;
        hero.listStatPoint = std::move(before);
        return hero.statPointsWhenSpent();
    };
    using Points = std::vector<int>;
    EXPECT_EQ(spent(1, {}), (Points{5, 0, 0, 0})) << "nobody knows yet what he likes";
    EXPECT_EQ(spent(2, {2, 0, 0, 3}), (Points{4, 0, 0, 6}));
    EXPECT_EQ(spent(3, {0, 10, 0, 0}), (Points{0, 15, 0, 0}));
    EXPECT_EQ(spent(2, {0, 0, 4, 1}), (Points{0, 0, 8, 2})) << "his last ones were never spent";
    EXPECT_EQ(spent(1, {1, 1, 1, 2}), (Points{1, 1, 1, 2})) << "none is left";
}
