/*
 * Leads a StageDataManager along walk after walk and checks which maps, rooms, groups and bosses
 * it picks. The first CalcNextStageInfo of a walk plans every lamp from there on; later calls read
 * that plan and record the room just left, so lamps are asked for in rising order. Between walks
 * DestroyInstance drops the plan and one frame runs, while OwnRecords carries over and steers the
 * next plan. That call never counts a boss as met, so tests that depend on past meetings call
 * MeetBoss themselves.
 */
#include "game/battle/field/stage_data_manager.h"

#include <algorithm>
#include <map>
#include <ranges>
#include <set>

#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/test_scene_testing.h"

namespace {

/// The number of that chapter.
int GoToOpenWater() {
    // Needs a TestScene first, as it writes to the running PlayerData. The chaos flag decides
    // which stage rows are looked up and makes Plan draw from map sets.
    const int openWater = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    PlayerData& player = PlayerData::instance();
    player.highestPlayChapter = player.selectedChapter = openWater;
    player.chaosMode = true;
    return openWater;
}

}  // namespace

TEST(StageDataManager, HardlyEverLeadsOverOpenWaterTheSameWayTwice) {
    TestScene scene("veteran");
    const int limit = GoToOpenWater();
    std::set<std::string> ways;
    std::string bossBefore;
    for (int walk = 0; walk < 40; ++walk) {
        StageDataManager::DestroyInstance();
        scene.Frames(1);
        std::string way;
        for (int lamp = 1; lamp <= 6; ++lamp) {
            // The progress arguments play no part here: in chaos mode Plan overwrites both with
            // -1.
            ASSERT_TRUE(StageDataManager::instance().CalcNextStageInfo(limit, lamp, limit, 0));
            // The space keeps two ids from running together, so different ways can't give the same
            // text.
            way += StageDataManager::instance().reservedNextMap + ' ';
        }
        ways.insert(way);
        const std::string boss = StageDataManager::instance().reservedNextMap;
        // No boss is marked as met in this test, so what changes from walk to walk is the record
        // of rooms and foes, and the draw.
        EXPECT_NE(boss, bossBefore);
        bossBefore = boss;
    }
    EXPECT_GE(ways.size(), 34u);
}

// The third walk began with the room of the first, foe for foe.
TEST(StageDataManager, BeginsEachWalkOverKnownWatersElsewhere) {
    constexpr std::size_t kLately = 4;
    TestScene scene("veteran");
    const int limit = GoToOpenWater();
    OpenWater::Remember(OpenWater::LastLamp(), "");
    // With all others met, a MothQueen whom the save has never met scores 25 in OthersSince, where
    // the rest get 24 at most, so she is preferred wherever a set has her.
    for (const MapTableData& map : TableDataManager::instance().mapTable.dataArray)
        if (!map.bossName.empty() && map.bossName != "MothQueen") StageDataManager::MeetBoss(map.bossName);
    std::vector<std::string> rooms;
    for (int walk = 0; walk < 12; ++walk) {
        StageDataManager::DestroyInstance();
        scene.Frames(1);
        StageDataManager& stages = StageDataManager::instance();
        // Steps from room to room and skips the lamps that are only passed, though Plan has given
        // those a map, too. The body already asks for the next room, so the last lamp is still
        // reached.
        for (int lamp = 0; lamp < OpenWater::LastLamp(); lamp = OpenWater::RoomAfter(lamp)) {
            ASSERT_TRUE(stages.CalcNextStageInfo(limit, OpenWater::RoomAfter(lamp), limit, 0));
            const MapTableData& map = *TableDataManager::instance().FindMapTableData(stages.reservedNextMap);
            if (!map.bossName.empty()) StageDataManager::MeetBoss(map.bossName);
            // Only the first room is compared, but the walk goes on to its end because its later
            // rooms and bosses are recorded as well and weigh on the next plan.
            if (lamp == 0) rooms.push_back(map.ground);
        }
        // Start of the last four walks, or of all while there are fewer. After six walks it is 2,
        // and rooms 2 to 5 must be four different ones.
        const std::size_t first = rooms.size() - std::min(rooms.size(), kLately);
        EXPECT_EQ(std::set<std::string>(rooms.begin() + std::ptrdiff_t(first), rooms.end()).size(),
                  rooms.size() - first)
            << walk;
    }
}

// The same five stood in the same places on two walks of one evening.
TEST(StageDataManager, OnOpenWaterOthersWaitThanOnTheLastWalks) {
    constexpr std::size_t kLately = 2;
    constexpr int kWalks = 24, kSeldom = kWalks / 8;
    TestScene scene("veteran");
    const int limit = GoToOpenWater();
    OpenWater::Remember(OpenWater::LastLamp(), "");
    std::vector<std::set<std::string>> met;
    int again = 0;
    for (int walk = 0; walk < kWalks; ++walk) {
        StageDataManager::DestroyInstance();
        scene.Frames(1);
        StageDataManager& stages = StageDataManager::instance();
        std::set<std::string> here;
        for (int lamp = 0; lamp < OpenWater::LastLamp(); lamp = OpenWater::RoomAfter(lamp)) {
            ASSERT_TRUE(stages.CalcNextStageInfo(limit, OpenWater::RoomAfter(lamp), limit, 0));
            const MapTableData& map = *TableDataManager::instance().FindMapTableData(stages.reservedNextMap);
            if (!map.bossName.empty()) StageDataManager::MeetBoss(map.bossName);
            // Groups of the lamps before LampsInPassing are left out, and so are maps that have
            // none.
            if (lamp >= OpenWater::LampsInPassing() && !map.group.empty()) here.insert(map.group);
        }
        // Compares with the two walks before this one; a group that was in both counts twice. This
        // walk is added only afterwards, else it would be compared with itself.
        for (std::size_t i = met.size() - std::min(met.size(), kLately); i < met.size(); ++i)
            again += int(std::ranges::count_if(here, [&](const std::string& foes) { return met[i].contains(foes); }));
        met.push_back(here);
    }
    EXPECT_LE(again, kSeldom);
}

/// Whoever wins meets every boss of his walk once, and none of the last one but for who always waits at the end.
TEST(StageDataManager, BringsNoBossOfOpenWaterBackSoon) {
    TestScene scene("veteran");
    const int limit = GoToOpenWater();
    std::set<std::string> before;
    for (int walk = 0; walk < 10; ++walk) {
        StageDataManager::DestroyInstance();
        scene.Frames(1);
        std::set<std::string> bosses;
        for (int lamp = 1; lamp <= 36; ++lamp) {
            StageDataManager& stages = StageDataManager::instance();
            ASSERT_TRUE(stages.CalcNextStageInfo(limit, lamp, limit, 0));
            const std::string boss = TableDataManager::instance().FindMapTableData(stages.reservedNextMap)->bossName;
            if (boss.empty()) continue;
            StageDataManager::MeetBoss(boss);
            EXPECT_TRUE(bosses.insert(boss).second) << boss;
            // Checks both directions at once: from the second walk on the boss of lamp 36 must be
            // one of the last walk's, and no other may be. FindKnownArena can keep that lamp for
            // the first arena of its set as long as OpenWater::Wins() is 0.
            EXPECT_EQ(before.contains(boss), lamp == 36 && walk > 0) << boss;
        }
        EXPECT_EQ(bosses.size(), 12u);
        before = bosses;
    }
}

/// Somebody else at the same lamp each time could never be learned, and one boss ended three walks in a row.
TEST(StageDataManager, WhoeverBeatsThePlayerOnOpenWaterWaitsThereOnceMore) {
    TestScene scene("sea");
    const auto bosses = [&] {
        const int limit = GoToOpenWater();
        StageDataManager::DestroyInstance();
        scene.Frames(1);
        std::map<int, std::string> found;
        for (int lamp = 1; lamp <= OpenWater::LastLamp(); ++lamp) {
            // EXPECT and not ASSERT: a fatal assertion returns without a value, which a lambda
            // that returns a map can't do.
            EXPECT_TRUE(StageDataManager::instance().CalcNextStageInfo(limit, lamp, limit, 0));
            const std::string map = StageDataManager::instance().reservedNextMap;
            const std::string boss = TableDataManager::instance().FindMapTableData(map)->bossName;
            if (!boss.empty()) found[lamp] = boss;
        }
        return found;
    };
    for (const int lamp : {3, 12, 24, 27, 30, 33, 36}) {
        const std::string winner = bosses()[lamp];
        // Makes him the one met last, so OthersSince gives 0 and freshness alone would put him
        // behind the others. If he is back after the restart, it is because WhoWaitsAt names him
        // for this lamp.
        StageDataManager::MeetBoss(winner);
        OpenWater::MeetBoss(winner, lamp);
        OpenWater::Remember(lamp - 1, "");
        scene.KillAndStartAgain();
        const std::map<int, std::string> waiting = bosses();
        EXPECT_EQ(waiting.at(lamp), winner) << lamp;
        // SuitsWhoWaits gives -1 to a set with his arena when it is drawn for an earlier lamp, so
        // he shouldn't turn up before his place either.
        EXPECT_EQ(std::ranges::count(waiting | std::views::values, winner), 1) << lamp << ' ' << winner;
        OpenWater::MeetBoss(winner, lamp);
        // Both ends of the second meeting are covered, depending on the lamp: a multiple of kWater
        // is remembered as reached, any other stops one short. Either way nobody may be left
        // waiting, which also clears the place for the next round.
        const bool hasBeatenHim = lamp % OpenWater::kWater == 0;
        OpenWater::Remember(hasBeatenHim ? lamp : lamp - 1, "");
        EXPECT_EQ(OpenWater::WhoWaitsAt(lamp), "") << lamp;
    }
}

/// Two wait in each walk. Those whom the player has never met come first.
TEST(StageDataManager, BringsNoBossOfTheFogBackWithinFourWalks) {
    TestScene scene("veteran");
    PlayerData& player = PlayerData::instance();
    player.chaosMode = true;
    for (const int chapter : {4, 5, 9, 17}) {
        player.highestPlayChapter = player.selectedChapter = chapter;
        // Gives each chapter the same start: the list below begins anew, but the records of
        // earlier chapters remain.
        StageDataManager::MeetBoss("FogWarden");
        std::vector<std::string> met = {"FogWarden"};
        for (int walk = 0; walk < 12; ++walk) {
            StageDataManager::DestroyInstance();
            scene.Frames(1);
            for (int lamp = 1; lamp <= StageManager::GetMaxStage(chapter, true); ++lamp) {
                StageDataManager& stages = StageDataManager::instance();
                ASSERT_TRUE(stages.CalcNextStageInfo(chapter, lamp, chapter, 0));
                const std::string boss =
                    TableDataManager::instance().FindMapTableData(stages.reservedNextMap)->bossName;
                if (boss.empty()) continue;
                constexpr std::size_t kOthers = 6;
                // Six meetings are three walks of two bosses. The search comes before push_back,
                // or he would find himself.
                const auto lately = met.end() - std::ptrdiff_t(std::min(met.size(), kOthers));
                EXPECT_EQ(std::find(lately, met.end(), boss), met.end()) << chapter << ' ' << walk << ' ' << boss;
                met.push_back(boss);
                StageDataManager::MeetBoss(boss);
            }
        }
    }
}

/// Whoever is stuck walks there again and again, and knows his own road by heart.
TEST(StageDataManager, FogDriftsOverManyPlaces) {
    TestScene scene("veteran");
    PlayerData& player = PlayerData::instance();
    player.chaosMode = true;
    for (const int chapter : {9, 12, 17}) {
        player.highestPlayChapter = player.selectedChapter = chapter;
        std::map<std::string, int> visits;
        for (int walk = 0; walk < 5; ++walk) {  // of ten: each follows on a lost one
            StageDataManager::DestroyInstance();
            scene.Frames(1);
            for (int lamp = 1; lamp <= StageManager::GetMaxStage(chapter, true); ++lamp) {
                StageDataManager& stages = StageDataManager::instance();
                ASSERT_TRUE(stages.CalcNextStageInfo(chapter, lamp, chapter, 0));
                // Skipped only after the question, which has to be asked for each lamp so that the
                // room before it is recorded.
                if (stages.nextStageTableData->grouping > 2) continue;  // wells and bosses
                const MapTableData* map = TableDataManager::instance().FindMapTableData(stages.reservedNextMap);
                EXPECT_LE(++visits[map->ground], 2) << map->ground << " in walk " << walk;
                EXPECT_FALSE(map->ground.ends_with(std::to_string(chapter))) << map->ground;
            }
        }
    }
}

TEST(StageDataManager, LeadsWhoHasFallenToOthers) {
    TestScene scene("veteran");
    const std::set<int> fights = {1, 2, 3};  // of chapter 4, before its first well
    std::set<std::string> seen;
    for (int walk = 0; walk < 2; ++walk) {
        StageDataManager::DestroyInstance();
        scene.Frames(1);
        // Goes on past the third fight because a room is recorded only when a later lamp is asked
        // for; otherwise the second walk wouldn't know where the third fight was.
        for (int lamp = 1; lamp <= 5; ++lamp) {
            ASSERT_TRUE(StageDataManager::instance().CalcNextStageInfo(4, lamp, 8, 0));
            const std::string map = StageDataManager::instance().reservedNextMap;
            // The insertion runs for fights alone, so lamps 4 and 5 may show the same map again.
            EXPECT_TRUE(!fights.contains(lamp) || seen.insert(map).second) << map;
        }
    }
}

/// Whoever has fallen to the last boss has seen all of his road.
TEST(StageDataManager, ATryAfterALostOneLeadsThroughOtherRooms) {
    TestScene scene("veteran");
    for (int chapter = 1; chapter < 18; ++chapter) {
        const int last = StageManager::GetMaxStage(chapter, false);
        std::set<std::string> before;
        for (int walk = 0; walk < 4; ++walk) {
            StageDataManager::DestroyInstance();
            scene.Frames(1);
            std::set<std::string> rooms;
            int again = 0;
            for (int lamp = 1; lamp <= last; ++lamp) {
                StageDataManager& stages = StageDataManager::instance();
                // With 0 the whole chapter is beyond progress and uses its fixed or own random
                // maps. With last - 1 everything before the last lamp is dealt from the decks that
                // stages of one grouping share.
                ASSERT_TRUE(stages.CalcNextStageInfo(chapter, lamp, chapter, walk == 0 ? 0 : last - 1));
                if (stages.nextStageTableData->grouping > 2) continue;  // wells and bosses
                const std::string room = TableDataManager::instance().FindMapTableData(stages.reservedNextMap)->ground;
                rooms.insert(room);
                again += int(before.contains(room));
            }
            // One is allowed because a room of the last walk is only a flaw of 4, less than the 8
            // for a repeat within the walk, and Plan ignores it from its twelfth try on.
            EXPECT_LE(again, 1) << "chapter " << chapter << ", walk " << walk;
            before = rooms;
        }
    }
}

/// Whoever falls soon tries again soon.
TEST(StageDataManager, NoTwoTriesOfARoadBeginTheSameWay) {
    TestScene scene("veteran");
    constexpr int kTries = 12, kFallsAt = 4;
    for (int chapter = 1; chapter <= 5; ++chapter) {
        std::set<std::string> ways;
        for (int walk = 0; walk < kTries; ++walk) {
            StageDataManager::DestroyInstance();
            scene.Frames(1);
            std::string way;
            for (int lamp = 1; lamp <= kFallsAt; ++lamp) {
                // Three lamps count as cleared, so they share decks. The fourth is beyond progress
                // and may have a fixed map, which leaves the variety to the first three.
                ASSERT_TRUE(StageDataManager::instance().CalcNextStageInfo(chapter, lamp, chapter, kFallsAt - 1));
                way += StageDataManager::instance().reservedNextMap + ' ';
            }
            ways.insert(way);
        }
        EXPECT_GE(ways.size(), std::size_t(kTries - 2)) << "chapter " << chapter;
    }
}

TEST(StageDataManager, LeadsFromOneGroundToAnother) {
    TestScene scene("veteran");
    int same = 0, fights = 0;
    for (int walk = 0; walk < 20; ++walk) {
        StageDataManager::DestroyInstance();
        scene.Frames(1);
        std::string before;
        // Planning starts at the lamp asked for first, so lamp 1 has no map in these walks.
        for (int lamp = 2; lamp <= StageManager::GetMaxStage(5, false); ++lamp) {
            StageDataManager& stages = StageDataManager::instance();
            ASSERT_TRUE(stages.CalcNextStageInfo(5, lamp, 8, 0));
            if (stages.nextStageTableData->grouping > 2) continue;
            const std::string ground = TableDataManager::instance().FindMapTableData(stages.reservedNextMap)->plane;
            same += int(ground == before);
            ++fights;
            // Wells and bosses don't change this, so the fights on either side of one are compared
            // with each other.
            before = ground;
        }
    }
    // The same plane is the smallest flaw, 1, and gives way to a new room or group; hence a share
    // and not zero.
    EXPECT_LT(same, fights / 10);
}

/// Whoever falls at any lamp has other rooms before him, each of them once.
TEST(StageDataManager, BringsNoRoomTwiceInAWalk) {
    TestScene scene("veteran");
    for (int chapter = 1; chapter < 18; ++chapter)
        for (int lit = 0; lit < 12; ++lit) {
            StageDataManager::DestroyInstance();
            scene.Frames(1);
            std::set<std::string> rooms;
            for (int lamp = 1; lamp <= StageManager::GetMaxStage(chapter, false); ++lamp) {
                StageDataManager& stages = StageDataManager::instance();
                // Moves the border between shared decks and the maps of uncleared stages through
                // the chapter. Plan starts over, up to 20 tries, when a deck had to repeat a room.
                ASSERT_TRUE(stages.CalcNextStageInfo(chapter, lamp, chapter, lit));
                if (stages.nextStageTableData->grouping > 2) continue;  // wells and bosses
                const std::string room = TableDataManager::instance().FindMapTableData(stages.reservedNextMap)->ground;
                EXPECT_TRUE(rooms.insert(room).second) << room << " at lamp " << lamp << " after a try to " << lit;
            }
        }
}

/// Neither in another room nor with other small ones who come in the same way.
TEST(StageDataManager, BringsHardlyAnyGroupTwiceInAWalkOverOpenWater) {
    TestScene scene("veteran");
    const int limit = GoToOpenWater();
    int fights = 0, again = 0;
    std::string twice;
    for (int walk = 0; walk < 10; ++walk) {
        StageDataManager::DestroyInstance();
        scene.Frames(1);
        std::set<std::string> groups;
        for (int lamp = 1; lamp <= StageManager::GetMaxStage(limit, true); ++lamp) {
            StageDataManager& stages = StageDataManager::instance();
            ASSERT_TRUE(stages.CalcNextStageInfo(limit, lamp, limit, 0));
            const std::string& group = TableDataManager::instance().FindMapTableData(stages.reservedNextMap)->group;
            if (group.empty()) continue;
            ++fights;
            if (groups.insert(group).second) continue;
            ++again;
            twice += ' ' + stages.reservedNextMap;
        }
    }
    // Makes sure that the share below is taken from enough fights to mean something.
    EXPECT_GT(fights, 100);
    // In chaos mode Plan keeps its first try, and a known group weighs 2 against 8 for a known
    // room, so some repeats remain. Of 120 fights, 15 may be such.
    EXPECT_LE(again, fights / 8) << twice;
}
