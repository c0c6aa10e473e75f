/*
 * Plays series of walks by handing lamp counts to Remember and then checks what the records make
 * of them: goals, rooms in passing, lights, reach and the levels in the tables. Each test opens a
 * TestScene first and builds up its own records. Since every walk changes what the next one is
 * measured against, the rows of the tables of walks only hold in the order in which they stand.
 * The expected numbers rest on 36 lamps in waters of 6 and on where the tables put prizes.
 */
#include "game/account/open_water.h"

#include <set>

#include "data/json.h"
#include "data/stage_rows.h"
#include "game/account/character_data.h"
#include "game/account/event_manager.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/run/chapter_goal.h"
#include "game/run/gate_pillar.h"
#include "game/run/run_outcome.h"
#include "game/test_scene_testing.h"

TEST(OpenWater, WhoComesNearHisBestHasWonSomething) {
    TestScene scene("veteran");
    const struct {
        int lit, nextPrize;
        bool isUsual;
    } walks[] = {{5, 6, false},   {9, 12, true},  {7, 12, false}, {7, 12, true},  {17, 18, true},
                 {15, 18, false}, {17, 18, true}, {23, 24, true}, {36, 36, true}, {35, 36, true}};
    for (const auto& walk : walks) {
        // Asked before Remember, so a walk is judged by those before it. The 7 that follows 9
        // falls short, but it lowers the usual count to 7, and the next 7 is as good as usual. In
        // the last row 35 is enough after 36, because Step never exceeds the lamp before the last.
        EXPECT_EQ(walk.lit >= OpenWater::Step(), walk.isUsual) << walk.lit;
        OpenWater::Remember(walk.lit, "");
        EXPECT_EQ(OpenWater::NextPrize(OpenWater::Furthest()), walk.nextPrize);
    }
}

TEST(OpenWater, OneLuckyWalkMakesNoFailuresOfAllOthers) {
    TestScene scene("veteran");
    OpenWater::Remember(OpenWater::LastLamp(), "");
    constexpr int kUsual = 13;
    int failures = 0;
    for (; OpenWater::Step() > kUsual && failures < 10; ++failures) OpenWater::Remember(kUsual, "");
    // The last lamp makes Step 35; the walks of 13 bring it to 23 and then to 13, which ends the
    // loop. The limit of 10 only keeps a failing test from running forever.
    EXPECT_EQ(failures, 2);
    OpenWater::Remember(kUsual, "");
    EXPECT_LE(OpenWater::Step(), kUsual);
    // Upwards there is no delay: one walk of 25 makes 25 the usual count.
    OpenWater::Remember(kUsual + 12, "");
    EXPECT_GT(OpenWater::Step(), kUsual) << "he has grown";
}

TEST(OpenWater, WatersLeftBehindTakeThreeRoomsAtMostAndNoBoss) {
    TestScene scene("veteran");
    const TableDataManager& tables = TableDataManager::instance();
    const int chapter = tables.GetGlobalConstantInt("ChaosChapterLimit");
    const struct {
        // A walk of 17 gives 12 for two whole waters and 3 more, because it ended between the
        // first boss of the third water and its last one. 20 ended before the first boss of the
        // fourth, so 18 stays 18. After 36 the usual count is held at 35, which gives 30, and no 3
        // are added since he didn't fall in the last water.
        int usual, passing;
    } walks[] = {{5, 0}, {8, 6}, {11, 9}, {17, 15}, {18, 18}, {20, 18}, {23, 21}, {29, 27}, {35, 33}, {36, 30}};
    for (const auto& walk : walks) {
        OpenWater::Remember(walk.usual, "");
        ASSERT_EQ(OpenWater::LampsInPassing(), walk.passing) << walk.usual;
        int rooms = 0, lamp = OpenWater::RoomAfter(0);
        // For 15 lamps the rooms are 1 and 13, and the loop leaves with 16. For 0 lamps it isn't
        // entered, as the first room already lies beyond them.
        for (; lamp <= walk.passing; lamp = OpenWater::RoomAfter(lamp), ++rooms) {
            const int type = tables.FindStageTableData(chapter, lamp, true)->stageType;
            EXPECT_TRUE(type == EarlyFight || type == LateFight) << lamp;
            // The lamp before the next room is the last one that this room lights, so it must lead
            // back to the same room.
            EXPECT_EQ(OpenWater::RoomOf(OpenWater::RoomAfter(lamp) - 1), lamp);
        }
        EXPECT_LE(rooms, 3) << walk.usual;
        EXPECT_EQ(lamp, walk.passing + 1) << "from there on each lamp has its own";
        EXPECT_EQ(OpenWater::RoomAfter(lamp), lamp + 1);
    }
}

// Six walks in a row ended at the same lamp, whatever somebody had bought between them.
TEST(OpenWater, WhoHasGrownGetsBeyondHisBestWalk) {
    constexpr float kAttack = 1e9f, kHp = 1e10f, kPage = 1.2f;
    TestScene scene("veteran");
    OpenWater::Remember(20, "");
    OpenWater::RememberStrength(kAttack, kHp);
    // A fifth more life lifts the strength from 2187 to 2197, well past the 3 that count as
    // growth, so the whole best walk of 20 is within reach.
    EXPECT_EQ(OpenWater::Reach("", kAttack, kPage * kHp), 20);
    EXPECT_LT(OpenWater::Reach("", kAttack, kHp), 20) << "no lamp is for nothing";
    EXPECT_EQ(OpenWater::Reach("", kAttack / 10, kHp), 0) << "that was somebody stronger";
    OpenWater::Remember(17, "");
    // This walk was no record, so the strength of the 20 lamps stays and the tenfold attack isn't
    // stored. Otherwise the next call would see somebody much weaker and give 0.
    OpenWater::RememberStrength(10 * kAttack, kHp);
    EXPECT_EQ(OpenWater::Reach("", kAttack, kPage * kHp), 21)
        << "he has grown since his best walk, and tried once more";
}

TEST(OpenWater, BeginsAnewWhenMoreRoadsLieBeforeIt) {
    TestScene scene("veteran");
    OpenWater::Remember(24, "Actor0201");
    const int limit = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    // The limit is part of each record's name, so raising it by one makes the same questions look
    // for records that nobody has written yet.
    TableDataManager::OverrideGlobalConstants(Json::Object({{"ChaosChapterLimit", limit + 1}}));
    EXPECT_EQ(OpenWater::Furthest(), 0);
    EXPECT_EQ(OpenWater::Wins(), 0);
}

TEST(OpenWater, EachWaterAsksForMore) {
    TestScene scene("veteran");
    const TableDataManager& tables = TableDataManager::instance();
    const int lastRoad = tables.GetGlobalConstantInt("ChaosChapterLimit") - 1;
    // One less than the last road's level, so that the first water passes if it asks for just as
    // much as that road; each later one must ask for more than the one before.
    int before = tables.FindChapterTableData(lastRoad)->fairPowerLevel - 1;  // whoever comes from there may begin
    for (int lamp = OpenWater::kWater; lamp <= OpenWater::LastLamp(); lamp += OpenWater::kWater) {
        EXPECT_GT(OpenWater::LevelToWin(lamp), before) << lamp;
        before = OpenWater::LevelToWin(lamp);
    }
}

/// Nobody is frightened of what he can do, nor sent where he falls.
TEST(OpenWater, TheLevelOfALampIsThatWithWhichHalfOfAllWalksPassIt) {
    TestScene scene("sea");
    // What `tools/sea_wins.py` has counted: of the walks with such a level that came to the water of that lamp, how
    // many lit it. The first one asks for no less than the last road.
    const struct {
        // Both levels belong to the range: the row counts walks by heroes from fromLevel up to and
        // including toLevel.
        int lamp, fromLevel, toLevel, passed, walks;
    } counted[] = {{6, 38, 39, 0, 4},    {12, 40, 42, 3, 7},  {12, 43, 64, 79, 82}, {18, 40, 45, 1, 23},
                   {18, 46, 64, 57, 59}, {24, 45, 47, 3, 10}, {24, 48, 64, 44, 48}, {30, 46, 51, 6, 18},
                   {30, 52, 64, 26, 29}, {36, 48, 54, 3, 13}, {36, 55, 64, 15, 19}};
    for (const auto& some : counted) {
        const int level = OpenWater::LevelToWin(some.lamp);
        // Doubling avoids fractions, and exactly half counts as passing. For lamp 12, 3 of 7
        // passed up to level 42 and 79 of 82 from 43 on, so only 43 satisfies both rows.
        if (2 * some.passed < some.walks)
            EXPECT_GT(level, some.toLevel) << "lamp " << some.lamp << ": most of these fall";
        else
            EXPECT_LE(level, some.fromLevel) << "lamp " << some.lamp << ": most of these pass";
    }
    constexpr int kInSight = 10;  // levels from one boss to the next
    // One lamp past a boss already belongs to the next water, so this compares neighbouring
    // levels. The last lamp is left out because no water follows it.
    for (int lamp = OpenWater::kWater; lamp < OpenWater::LastLamp(); lamp += OpenWater::kWater)
        EXPECT_LE(OpenWater::LevelToWin(lamp + 1) - OpenWater::LevelToWin(lamp), kInSight) << lamp;
}

TEST(OpenWater, TheGoalLiesBeyondARecordAndBackInReachIfThatWasLuck) {
    TestScene scene("sea");
    const std::string& walker = PlayerData::instance().mainCharacterId;
    // The 35 is a record, so the goal lies beyond it at 36. The 20 that comes two walks later is
    // no record and leads to 21. The final 18 lowers both the usual and the sure count to 18, and
    // the goal comes back from 30 to 21.
    const struct {
        int lit, goal;
    } walks[] = {{11, 12}, {17, 18}, {17, 18}, {35, 36}, {17, 24}, {20, 21}, {23, 24}, {29, 30}, {18, 21}};
    OpenWater::Remember(OpenWater::LampOfLights(), walker);  // his own light burns
    for (const auto& walk : walks) {
        OpenWater::Remember(walk.lit, walker);
        EXPECT_EQ(OpenWater::GoalLamp(), walk.goal) << walk.lit;
    }
}

// "24 lamps light at once", and Jory had the light for which he was to reach the twelfth.
TEST(OpenWater, OnceAllLampsHaveBurntNobodyGetsHisLightInPassing) {
    TestScene scene("sea");
    const std::string& walker = PlayerData::instance().mainCharacterId;
    OpenWater::Remember(OpenWater::LastLamp(), walker);
    // Copied as text, because after the later walks WhoseTurn names somebody else.
    const std::string next = OpenWater::WhoseTurn()->actorId;
    // 35 lamps would have been plenty while the twelfth gave the light, but the win before has
    // moved that to the last one.
    OpenWater::Remember(OpenWater::LastLamp() - 1, next);
    EXPECT_FALSE(OpenWater::HasLight(*PlayerData::instance().GetCharacterData(next)));
    // With 35 as usual and latest count, 30 lamps and 3 more light in passing, which still ends
    // before the 36th.
    EXPECT_LT(OpenWater::LampsInPassing(), OpenWater::LampOfLights());
    OpenWater::Remember(OpenWater::LastLamp(), next);
    EXPECT_TRUE(OpenWater::HasLight(*PlayerData::instance().GetCharacterData(next)));
}

TEST(OpenWater, EachHeroHasALightThereLongBeforeTheLastLamp) {
    TestScene scene("veteran");
    // One lamp short of the light, so that the loop below starts with every hero still without
    // one.
    OpenWater::Remember(OpenWater::LampOfLights() - 1, PlayerData::instance().mainCharacterId);
    EXPECT_EQ(OpenWater::CountLights(), 0);
    std::set<std::string> lights;
    while (const CharacterData* next = OpenWater::WhoseTurn()) {
        EXPECT_TRUE(lights.insert(next->actorId).second) << next->actorId << " has one already";
        // Must stand before Remember, which gives him the light and makes the next turn of the
        // loop name another hero.
        EXPECT_TRUE(OpenWater::BringsLight(OpenWater::LampOfLights(), next->actorId));
        OpenWater::Remember(OpenWater::LampOfLights(), next->actorId);
    }
    EXPECT_EQ(lights.size(), PlayerData::instance().listCharacterData.size());
    // All those walks ended at 12, which is also the furthest lamp, so the goal is the next prize
    // beyond it, at 15.
    EXPECT_EQ(OpenWater::TellGoal(), OpenWater::TellPrize(15)) << "the last lamp still waits";
    // The empty id belongs to no hero: the sea is won without changing whose lights burn.
    for (int walk = 0; walk < 2; ++walk) OpenWater::Remember(OpenWater::LastLamp(), "");
    EXPECT_EQ(OpenWater::TellLights(), GetString("GameUI_OpenWaterAll"));
    EXPECT_EQ(OpenWater::TellGoal(), OpenWater::TellLights()) << "nobody is asked for what he has done";
}

TEST(OpenWater, EverybodyWhoseLampHasEverBurntComesHomeAndIsWelcomed) {
    for (const bool wasOnAnEarlierWalk : {false, true}) {
        TestScene scene("sea");
        PlayerData& player = PlayerData::instance();
        const int chapter = player.highestPlayChapter, most = OpenWater::LastLamp() - 1;
        // In the first round the 35 lamps are lit in the walk that ends here. In the second they
        // were remembered earlier and this walk lights none, so the heroes must come because of
        // the older record alone.
        const int lit = wasOnAnEarlierWalk ? 0 : most;
        std::vector<std::string> waiting;
        for (const ActorTableData& actor : TableDataManager::instance().actorTable.dataArray)
            if (actor.joinsAtStage > 0) waiting.push_back(actor.actorId);
        // With more than one hero waiting, the lobby events after the first welcome are tested as
        // well.
        ASSERT_GT(waiting.size(), 1u);
        if (wasOnAnEarlierWalk) OpenWater::Remember(most, player.mainCharacterId);
        PlayFabApiManager& backEnd = PlayFabApiManager::instance();
        backEnd.RequestEnterGame(false, "", {}, {});
        scene.Frames(5);
        backEnd.RequestEndGame(false, true, chapter, lit, 0, 0, {},
                               [&](bool, const std::string& newCharacters, const std::string&) {
                                   RunOutcome{false, lit, 0, 0, newCharacters, ""}.Apply();
                               });
        scene.Frames(5);
        std::size_t welcomes = 0;
        EventManager& events = EventManager::instance();
        // A true answer here counts as one welcome, and each event still standing by adds another.
        // Only both together give the number of heroes who came.
        if (events.OnExitBattleResult()) ++welcomes;
        for (; events.IsStandbyClientEvent(EventManager::GainNewCharacter); ++welcomes) events.OnCompleteLobbyEvent();
        EXPECT_EQ(welcomes, waiting.size());
        for (const std::string& id : waiting) EXPECT_TRUE(player.ContainsActor(id)) << id;
    }
}

TEST(OpenWater, TheLevelThatTheSignNamesIsThatOfTheLampThatItNames) {
    TestScene scene("sea");
    PlayerData& player = PlayerData::instance();
    const int chapter = player.highestPlayChapter;
    for (const CharacterDataPtr& hero : player.listCharacterData)
        for (const int level : {40, 50, 60}) {
            // The levels lie on both sides of what the first waters ask for, so a demand that
            // followed the hero's own level would show.
            hero->powerLevel = level;
            EXPECT_EQ(player.LevelToWin(chapter), OpenWater::LevelToWin(6)) << "what he buys does not move it";
        }
    OpenWater::Remember(OpenWater::LastLamp(), "");
    EXPECT_EQ(player.LevelToWin(chapter), 0) << "the sea is as strong as whoever comes";
}

TEST(OpenWater, WhoeverJoinsIsNamedOnceOnTheWay) {
    TestScene scene("sea");
    const int chapter = PlayerData::instance().highestPlayChapter;
    // A multiset keeps repeated texts, so a hero who is named at two lamps is counted twice and
    // fails the test; a set would hide it.
    std::multiset<std::string> told;
    for (int lamp = OpenWater::kWater; lamp < OpenWater::LastLamp(); lamp += OpenWater::kWater)
        told.insert(ChapterGoal::TellOfLamp(chapter, lamp));
    for (const char* id : {"Actor1141", "Actor0221"})
        EXPECT_EQ(told.count(GetString("GameUI_ComesHome", CharacterData::GetLowNameByActorId(id))), 1u) << id;
}

TEST(OpenWater, WhoWouldWalkHearsOfHisOwnLightOnceNoLampIsLeft) {
    TestScene scene("veteran");
    PlayerData& player = PlayerData::instance();
    // Without a walk the latest and the furthest count are both 0, so the goal is the first lamp
    // with a prize.
    EXPECT_EQ(OpenWater::TellGoal(), OpenWater::TellPrize(3));
    const std::string first = player.mainCharacterId;
    OpenWater::Remember(OpenWater::LampOfLights(), first);
    // Makes a hero without a light the walker. As long as nobody has won, his missing light is no
    // goal, and the prize at 15 stays.
    player.mainCharacterId = OpenWater::WhoseTurn()->actorId;
    EXPECT_EQ(OpenWater::TellGoal(), OpenWater::TellPrize(15)) << "nobody is sent back after a record";
    // Won under no hero's id, so the present walker still lacks his light, and now that it is the
    // goal the text names him.
    OpenWater::Remember(OpenWater::LastLamp(), "");
    EXPECT_EQ(OpenWater::TellGoal(), GetString("GameUI_OpenWaterTurn", OpenWater::LampOfLights(),
                                               CharacterData::GetLowNameByActorId(player.mainCharacterId)));
    player.mainCharacterId = first;
    EXPECT_EQ(OpenWater::TellGoal(), OpenWater::TellLights()) << "the next one is for somebody else";
    player.selectedChapter = player.highestPlayChapter =
        TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    // At level 1 he would fall short of any level that is asked for, so the empty text can't come
    // from his being strong enough.
    player.GetCharacterData(first)->powerLevel = 1;
    EXPECT_EQ(GatePillar::TellWhatItTakes(player.selectedChapter), "") << "he has done it";
}
