/*
 * Rolls boxes and chests with fixed seeds on prepared accounts and checks what comes out. Some
 * tests send the rolled contents to the test back end and wait for its answer, others compare many
 * rolls with the odds that DropProcessor tells, and others change the player's counters or heroes
 * and look at how the contents follow. All rolls go through one helper and land in the draws that
 * DropManager keeps, so tests that roll repeatedly without booking clear these draws in between.
 */
#include <fmt/format.h>

#include "data/drops.h"
#include "data/json.h"
#include "engine/core/random.h"
#include "game/account/currency_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_processor.h"
#include "game/equip/leader_score.h"
#include "game/test_scene_testing.h"

// What the device rolls has to lie within what the back end allows.

namespace {

// The same seed on the same account state gives the same box, so a failure can be repeated from
// the seed in its message. The result is a reference into DropManager's own draws, not a copy:
// whatever is needed after the next roll or clearing has to be read before it.
const LobbyDropInfo& Roll(int seed, const char* dropId) {
    Random::global().SetSeed(std::uint64_t(seed));
    EXPECT_TRUE(DropProcessor::DropReward(dropId));
    return DropManager::instance().lobbyDraws.info;
}

}  // namespace

TEST(Boxes, TheBackEndBooksWhateverToolsTheyHold) {
    TestScene scene("veteran");
    scene.backend->ChangeAccount(Json::Object({{"balances", Json::Object({{"DI", 5000}})}}));
    scene.KillAndStartAgain();
    const int itemsBefore = TimeSpaceData::instance().inventoryItemCount();
    int items = 0;
    for (int seed = 1; seed <= 12; ++seed) {
        // Every third seed takes the large box: 3, 6, 9 and 12, which makes four large boxes and
        // eight single ones.
        const bool many = seed % 3 == 0;
        const auto& listEquipId = Roll(seed, many ? DropIds::kEquipBox8 : DropIds::kEquipBox1).listEquipIdRequest;
        // Counted before the request, since the list belongs to the shared draws and may look
        // different once the box is booked.
        items += int(listEquipId.size());
        bool booked = false;
        PlayFabApiManager::instance().RequestEquipBox(listEquipId, many ? 420 : 60, 0, 0, "",
                                                      [&](bool, const std::string&) { booked = true; });
        // The callback writes to a local variable, so the round must not go on before the answer
        // has come. The assertion ends the test if it stays away.
        ASSERT_TRUE(scene.RunUntil([&] { return booked; }, 3)) << "seed " << seed;
    }
    // Four boxes with 8 tools each and 8 boxes with one each make 40 tools, all of which the
    // inventory must have gained.
    EXPECT_EQ(items, 4 * 8 + 8);
    EXPECT_EQ(TimeSpaceData::instance().inventoryItemCount(), itemsBefore + items);
}

TEST(Boxes, TheBackEndBooksWhateverCharactersAndPointsTheyHold) {
    int joined = 0;
    for (const char* account : {"fog", "veteran"}) {
        TestScene scene(account);
        const PlayerData& player = PlayerData::instance();
        const std::size_t before = player.listCharacterData.size();
        // Settled once before the first purchase, because each box costs 120: with 1000 diamonds
        // the division gives 8 boxes, and 30 is the most.
        const int boxes = std::min(30, CurrencyData::instance().dia / 120);
        for (int seed = 1; seed <= boxes; ++seed) {
            bool booked = false;
            PlayFabApiManager::instance().RequestCharacterBox(Roll(seed, DropIds::kCharacterBox), 120,
                                                              [&](bool) { booked = true; });
            ASSERT_TRUE(scene.RunUntil([&] { return booked; }, 3)) << account << ", seed " << seed;
        }
        joined += int(player.listCharacterData.size() - before);
    }
    // Summed over both accounts, so one of them may go without anybody new.
    EXPECT_GT(joined, 0);
}

TEST(Boxes, TheBackEndBooksWhateverTheChestHolds) {
    for (int seed = 1; seed <= 6; ++seed) {
        // A new scene for each seed, so every chest is opened by an account in the same state and
        // the gold of one does not count for the next.
        TestScene scene("veteran");
        ASSERT_GE(PlayerData::instance().sealCount, 6);
        const int gold = CurrencyData::instance().gold;
        const LobbyDropInfo& chest = Roll(seed, DropIds::kDailyBox);
        // Taken as a plain number before the booking, because chest refers to the shared draws.
        const int found = chest.GetLobbyGoldAmount();
        EXPECT_GE(found, 250);
        bool booked = false;
        PlayFabApiManager::instance().RequestOpenDailyBox(chest, [&](bool) { booked = true; });
        ASSERT_TRUE(scene.RunUntil([&] { return booked; }, 3)) << "seed " << seed;
        EXPECT_EQ(CurrencyData::instance().gold, gold + found);
    }
}

/// What the shop tells about a box is what that player gets out of it.
TEST(Boxes, TellTheOddsOfTheAccountThatReadsThem) {
    // The same account appears with different numbers of opened boxes, and twice also with every
    // hero known, since the odds depend on the state of the account.
    const struct {
        const char* account;
        int boxesBefore;
        bool everybody;
    } cases[] = {{"loft", 1, false}, {"loft", 20, false},    {"fog", 4, false},    {"fog", 20, false},
                 {"fog", 4, true},   {"veteran", 12, false}, {"veteran", 12, true}};
    for (const auto& [account, boxesBefore, everybody] : cases) {
        SCOPED_TRACE(fmt::format("{} after {} boxes{}", account, boxesBefore, everybody ? ", with everybody" : ""));
        TestScene scene(account);
        PlayerData& player = PlayerData::instance();
        player.characterBoxOpenCount = boxesBefore;
        if (everybody)
            for (const ActorTableData& row : TableDataManager::instance().actorTable.dataArray)
                if (!player.ContainsActor(row.actorId)) player.AddNewCharacter(row.actorId, 'C' + row.actorId);
        // Asked for before the first roll, so that the odds belong to the state in which all the
        // boxes are rolled.
        const DropProcessor::CharacterOdds odds = DropProcessor::GetOriginProbability(DropIds::kCharacterBox);

        // With a true share of one half, 4000 rolls scatter by about sqrt(0.25 / 4000) = 0.008, so
        // the tolerance of 0.025 leaves roughly three times that. Fewer boxes would need a wider
        // tolerance.
        constexpr int boxes = 4000;
        DropProcessor::CharacterOdds found;
        for (int seed = 1; seed <= boxes; ++seed) {
            // Without this the draws of earlier boxes could be counted again with each later one.
            DropManager::instance().ClearLobbyDropInfo();
            const LobbyDropInfo& box = Roll(seed, DropIds::kCharacterBox);
            for (const std::string& actorId : box.listGrantCharacterRequest)
                found.newByGrade.at(std::size_t(TableDataManager::instance().FindActorTableData(actorId)->grade)) +=
                    1.f / boxes;
            // Each request adds 1 / 4000, so 1000 of them come to a share of 0.25, which compares
            // directly with the odds.
            found.known += float(box.listCharacterTrpRequest.size()) / boxes;
        }
        for (std::size_t grade = 0; grade < 3; ++grade)
            EXPECT_NEAR(found.newByGrade[grade], odds.newByGrade[grade], 0.025) << "grade " << grade;
        EXPECT_NEAR(found.known, odds.known, 0.025);
        // Once everybody is known, the chance of somebody new has to be exactly zero, not merely
        // close to it.
        EXPECT_TRUE(!everybody || odds.anybodyNew() == 0);
    }
}

/// Who joins at the end of a road takes nobody's place in a box before.
TEST(Boxes, BringSomebodyNewAsOftenAsIfNobodyWaitedOnTheRoads) {
    TestScene scene("fog");
    // Asks anew at each call and hands back a copy, so the value taken before the table changes
    // stays as it was.
    const auto chance = [] { return DropProcessor::GetOriginProbability(DropIds::kCharacterBox).newByGrade; };
    const auto before = chance();
    Table<ActorTableData>& actors = TableDataManager::instance().actorTable;
    std::vector<ActorTableData> known;
    for (const ActorTableData& row : actors.dataArray)
        if (row.joinsAtChapter == 0 || PlayerData::instance().ContainsActor(row.actorId)) known.push_back(row);
    // Somebody must really have been taken out of the table, else the test would compare the odds
    // with themselves.
    EXPECT_LT(known.size(), actors.dataArray.size());
    // From here on the table holds only heroes without a chapter to join at and those the player
    // already has. The chance for each grade must come out as before.
    actors = known;
    for (std::size_t grade = 0; grade < before.size(); ++grade)
        EXPECT_NEAR(before.at(grade), chance().at(grade), 0.001) << "grade " << grade;
}

/// The first one is saved for.
TEST(Boxes, NoChestHoldsAHeroBeforeTheFirstBoxIsOpen) {
    TestScene scene("loft");
    PlayerData& player = PlayerData::instance();
    // Opens the same hundred seeds for a given number of earlier boxes, so that the two calls
    // below differ in nothing but that number.
    const auto heroesInChests = [&](int boxesBefore) {
        player.originOpenCount = 0;
        player.characterBoxOpenCount = boxesBefore;
        std::size_t heroes = 0;
        for (int seed = 1; seed <= 100; ++seed) {
            DropManager::instance().ClearLobbyDropInfo();
            heroes += Roll(seed, DropIds::kDailyBox).listGrantCharacterRequest.size();
        }
        return heroes;
    };
    EXPECT_EQ(heroesInChests(0), 0u);
    // The counterpart keeps the check above from passing merely because chests never hold heroes.
    EXPECT_GT(heroesInChests(1), 0u);
}

/// Others are behind him, and would get all of it until one of them could go further than he.
TEST(Boxes, WhoeverLeadsGetsHisShareOfEachChestBeforeHeLacksPractice) {
    TestScene scene("fog");
    PlayerData& player = PlayerData::instance();
    player.originOpenCount = 5;
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    const TableDataManager& tables = TableDataManager::instance();
    // Gives the leader the practice that the row two levels above his own asks for: at level 7
    // that is the row of level 9. That row has to exist in the table, as the result is used at
    // once.
    leader->pp = tables.FindPowerLevelTableData(leader->powerLevel + 2)->requiredAccumulatedPowerPoint;
    // Puts everybody else at zero, so all of them are behind the leader.
    for (const CharacterDataPtr& hero : player.listCharacterData)
        if (hero != leader) hero->pp = 0;
    for (int seed = 1; seed <= 20; ++seed) {
        DropManager::instance().ClearLobbyDropInfo();
        const auto& shares = Roll(seed, DropIds::kDailyBox).listCharacterPpRequest;
        // Exactly one share for the leader in each chest: none would mean the others took it all,
        // two that he was drawn twice. Shares for others do not matter here.
        EXPECT_EQ(std::ranges::count(shares, leader->actorId, &CharacterPpRequest::actorId), 1) << "chest " << seed;
    }
}

/// However many boxes bring nobody, and however many heroes one knows by then.
TEST(Boxes, WhoWaitsForTheLastHeroHasNeverLessOfAChance) {
    TestScene scene("veteran");
    PlayerData& player = PlayerData::instance();
    for (const ActorTableData& row : TableDataManager::instance().actorTable.dataArray)
        if (!player.ContainsActor(row.actorId)) player.AddNewCharacter(row.actorId, 'C' + row.actorId);
    // Everybody is added first and one removed afterwards, so exactly this hero is lacking whether
    // or not the account knew him before.
    std::erase_if(player.listCharacterData, [](const CharacterDataPtr& hero) { return hero->actorId == "Actor1108"; });
    float chance = 0;
    player.notStreakCharCount = 0;
    // The loop counts in the player's own field, so each round asks for the odds of somebody who
    // has opened one box more, from 1 to 29.
    for (player.characterBoxOpenCount = 1; player.characterBoxOpenCount < 30; ++player.characterBoxOpenCount) {
        const float now = DropProcessor::GetOriginProbability(DropIds::kCharacterBox).anybodyNew();
        EXPECT_GE(now, chance) << "after " << player.characterBoxOpenCount << " boxes";
        chance = now;
        // Two more for each box without anybody new: the first round asks with 0, the second with
        // 2 and the last with 56.
        player.notStreakCharCount += 2;
    }
    // A chance that stayed flat would pass every round above, so it must also have climbed beyond
    // one half by the end.
    EXPECT_GT(chance, 0.5f);
}

/// A step to Mastery goes to the leader when it lifts him at once.
TEST(Boxes, EachBringsANewHeroAndOnceAllAreThereAStepToMastery) {
    // Counted over both accounts, to make sure at the end that both kinds of boxes were really
    // met.
    int strangers = 0, risen = 0;
    for (const char* account : {"fog", "veteran"}) {
        TestScene scene(account);
        PlayerData& player = PlayerData::instance();
        player.mainCharacterId = "Actor1039";
        if (!player.ContainsActor(player.mainCharacterId)) player.mainCharacterId = "Actor0201";
        const int boxes = std::min(12, CurrencyData::instance().dia / 120);
        for (int seed = 1; seed <= boxes; ++seed) {
            SCOPED_TRACE(fmt::format("{}, box {}", account, seed));
            // Read before the roll. The chance is a sum of floats, so almost one counts as
            // certain.
            const bool isAnybodyNew = DropProcessor::GetOriginProbability(DropIds::kCharacterBox).anybodyNew() > 0.999f;
            // Looked up again in every round, because the box booked before may have changed the
            // hero.
            const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
            // One point more must reach exactly what the next level asks for: if that takes 10
            // points, this is true at 9 and false at 8.
            const bool canLeaderRise =
                leader->transcendPoint + 1 == CharacterData::GetTranscendPoint(leader->transcendLevel + 1);
            const LobbyDropInfo& box = Roll(seed, DropIds::kCharacterBox);
            // The flag counts as 1 or 0 here: a box holds either one new hero and no step to
            // Mastery, or one step and nobody new.
            EXPECT_EQ(box.listGrantCharacterRequest.size(), isAnybodyNew);
            // An assertion, not an expectation, because the first entry is read below.
            ASSERT_EQ(box.listCharacterTrpRequest.size(), !isAnybodyNew);
            strangers += isAnybodyNew;
            if (!isAnybodyNew && canLeaderRise) {
                EXPECT_EQ(box.listCharacterTrpRequest[0].actorId, leader->actorId);
                ++risen;
            }
            bool booked = false;
            PlayFabApiManager::instance().RequestCharacterBox(box, 120, [&](bool) { booked = true; });
            ASSERT_TRUE(scene.RunUntil([&] { return booked; }, 3));
            // Last in the round, since box refers to the draws that are cleared here.
            DropManager::instance().ClearLobbyDropInfo();
        }
    }
    EXPECT_GT(strangers, 0);
    EXPECT_GT(risen, 0);
}

/// Nobody waits longer for something legendary because the back end could not be reached.
TEST(Boxes, ARewardThatWasNotBookedChangesNoOdds) {
    TestScene scene("veteran");
    PlayerData& player = PlayerData::instance();
    player.notStreakCount = player.notStreakLegendCharCount = 40;
    for (int seed = 1; seed <= 300; ++seed)
        for (const char* box : {DropIds::kEquipBox8, DropIds::kCharacterBox}) Roll(seed, box);
    // None of the 600 rolls above was sent to the back end. Once they are forgotten, both counters
    // have to read the 40 they started with.
    DropProcessor::ForgetReward();
    EXPECT_EQ(DropManager::instance().GetCurrentNotSteakCount(), 40);
    EXPECT_EQ(DropManager::instance().GetCurrentNotStreakLegendCharCount(), 40);
}

TEST(Boxes, HoldPracticeForALeaderWhoseLevelWaitsForIt) {
    for (int seed = 1; seed <= 8; ++seed) {
        TestScene scene("fog");
        const std::string& leader = PlayerData::instance().mainCharacterId;
        // Without any practice of his own the leader needs some, so each box must hold a share for
        // him, whoever else gets one.
        PlayerData::instance().GetCharacterData(leader)->pp = 0;
        const auto& points = Roll(seed, DropIds::kCharacterBox).listCharacterPpRequest;
        EXPECT_TRUE(std::any_of(points.begin(), points.end(),
                                [&](const CharacterPpRequest& one) { return one.actorId == leader; }))
            << "seed " << seed;
    }
}

TEST(Boxes, HoldToolsAsTheyFallOnLateRoads) {
    TestScene scene("veteran");
    // Finds the highest max among the tools of 40 large boxes for a given chapter. Both calls use
    // the same seeds, so the chapter is what makes the difference.
    const auto best = [](int chapter) {
        PlayerData::instance().highestPlayChapter = chapter;
        float most = 0;
        for (int seed = 1; seed <= 40; ++seed) {
            DropManager::instance().ClearLobbyDropInfo();
            for (const std::string& equipId : Roll(seed, DropIds::kEquipBox8).listEquipIdRequest)
                most = std::max(most, TableDataManager::instance().FindEquipTableData(equipId)->max);
        }
        return most;
    };
    EXPECT_GT(best(18), 3 * best(8));
}

/// Also for whoever is well armed.
TEST(Boxes, HoldToolsThatAreBetterThanHisOwn) {
    for (const char* account : {"loft", "fog", "veteran"}) {
        TestScene scene(account);
        // The premise of the test: if it does not hold for an account, the rolls below would say
        // nothing, so the test ends here.
        ASSERT_TRUE(DropManager::AreToolsInBoxesBetter());
        for (int seed = 1; seed <= 60; ++seed) {
            DropManager::instance().ClearLobbyDropInfo();
            for (const std::string& id : Roll(seed, DropIds::kEquipBox1).listEquipIdRequest) {
                const EquipTableData& tool = *TableDataManager::instance().FindEquipTableData(id);
                // Measured against the leader of each account, so the same tool can be enough for
                // one and too little for another.
                EXPECT_GE(LeaderGainByToolForSale(tool), 4) << account << ", " << id;
            }
        }
    }
}
