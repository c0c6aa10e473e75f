/*
 * Lets a simulated player walk to the bosses of a road and measures how much HP they take from
 * him, then how many blows foes stand when his power level changes. ExpectLoss does the measuring
 * for three parameterised suites, which take the road from GetParam() and differ only in person,
 * share, time and range. The two tests at the end set the level by hand and initialise the hero's
 * status again before they visit a stage, so that the foes there meet him at that level.
 */
#include <algorithm>

#include "data/stage_rows.h"
#include "game/account/character_data.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/damage_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/recent_losses.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

namespace {

// Null while no living monster is a boss. It therefore serves as a condition for PlayUntil and
// RunUntil too, where a pointer that is not null counts as true.
const MonsterActor* FindBoss() {
    const auto& monsters = BattleInstanceManager::instance().GetLiveMonsterList();
    const auto found = std::ranges::find_if(monsters, [](const auto& monster) { return monster->bossMonster; });
    return found == monsters.end() ? nullptr : found->Get();
}

}  // namespace

// The parameter is the chapter. The fixtures below inherit ExpectLoss, and have types of their own
// so that each can be given its own range.
struct CarelessPlayer : testing::TestWithParam<int> {
    /// Meets each boss of the road, and fights him until he is as good as fallen, or that much of the hero's HP is
    /// gone. A boss in the middle of a road has less than half of the time for that. Health goes in bites: somebody
    /// sees what has struck him before half of it is gone, and loses no more than two blows at once if he stays there.
    static void ExpectLoss(const char* person, float shareAtLast, float seconds) {
        constexpr float kInMiddle = 0.24f;       // a great blow
        constexpr float kAsGoodAsFallen = 0.1f;  // the last blow would bring a level
        constexpr float kNearlyFallen = 0.46f;   // no blow takes more, and he is healed there and plays on
        constexpr int kRoadsOfSmallBites = 8;
        constexpr float kSmallBite = 0.22f, kOneBlow = 0.26f, kOneBlowOfTheLast = 0.31f, kAtOnce = 0.39f;
        constexpr double kSeconds = 3;
        TestScene scene("new");
        EnterRun(scene);
        OpenChapter(scene, GetParam(), false);
        const TableDataManager& tables = TableDataManager::instance();
        RoadPlayer player(scene, kPeople.at(person));
        for (const StageTableData& stage : tables.stageTable.dataArray) {
            const MapTableData* map = tables.FindMapTableData(stage.firstFixedMap);
            // Leaves the rows of this road, in clear weather, that have a boss. The map is tested
            // before its name is read, since a row may have none.
            if (stage.chapter != GetParam() || stage.chaos || !map || map->bossName.empty()) continue;
            ArmHero(stage, 1);
            VisitStage(scene, stage.stage);
            // With 0.67 at the last boss, one in the middle has to take 0.67 * 0.24 = 0.16 of his
            // HP. With 0 both ask only for some loss.
            const float share = shareAtLast * (StageManager::instance().isBossInMiddle() ? kInMiddle : 1);
            ASSERT_TRUE(player.PlayUntil(&FindBoss, 20)) << map->bossName;
            ActorStatus& health = *BattleInstanceManager::instance().playerActor->actorStatus;
            // What he lost on the way does not count: he starts full, as hp does below.
            health.SetHpRatio(1);
            float hp = 1, lost = 0, hardest = 0, atOnce = 0;
            RecentLosses losses;
            player.PlayUntil(
                [&] {
                    // Healing would give a negative loss, and is cut to 0 so that it takes nothing
                    // off the sum.
                    const float loss = std::max(hp - health.GetHPRatio(), 0.f);
                    lost += loss;
                    losses.Add(loss);
                    hardest = std::max(hardest, loss);
                    atOnce = std::max(atOnce, losses.Sum(kSeconds));
                    hp = health.GetHPRatio();
                    // hp has to follow the refill: measured from the low value, a blow in the next
                    // frame would be cut to nothing. Because of the refills the sum can pass a
                    // whole bar, as a share of 1 demands: 0.6 lost, healed, and 0.6 again make
                    // 1.2.
                    if (hp < kNearlyFallen) health.SetHpRatio(hp = 1);
                    const MonsterActor* boss = FindBoss();
                    return lost > share || !boss || boss->actorStatus->GetHPRatio() < kAsGoodAsFallen;
                },
                seconds);
            // The wait also ends when the boss is nearly felled or gone, so its result says
            // nothing, and the sum is what counts.
            EXPECT_GT(lost, share) << map->bossName;
            // Up to road 8 the limit is 0.22 for each boss. From road 9 on it is 0.31 at the end
            // of the road and 0.26 before it.
            const float most = GetParam() <= kRoadsOfSmallBites   ? kSmallBite
                               : StageManager::IsEndOfRoad(stage) ? kOneBlowOfTheLast
                                                                  : kOneBlow;
            EXPECT_LE(hardest, most) << map->bossName;
            // Whoever stands still may lose two blows within three seconds, on an early road 2 *
            // 0.22 = 0.44. The others may lose 0.39, whatever the road.
            EXPECT_LE(atOnce, kPeople.at(person).stands ? 2 * most : kAtOnce) << map->bossName;
        }
    }
};

TEST_P(CarelessPlayer, IsStruckByEachBossOfTheFirstRoads) {
    ExpectLoss("careless", 0, 15);
}

struct StillPlayer : CarelessPlayer {};

TEST_P(StillPlayer, FallsToEachBossFromTheSecondRoadOn) {
    ExpectLoss("still", 1, 60);
}

struct StillPlayerOnLateRoads : CarelessPlayer {};

TEST_P(StillPlayerOnLateRoads, LosesTwoThirdsToEachBoss) {
    ExpectLoss("still", 0.67f, 60);
}

// Range leaves out its end: these are roads 1 to 11, then 2 to 9 and 10 to 17, so the still player
// meets each road from 2 to 17 in just one of his suites.
INSTANTIATE_TEST_SUITE_P(Chapters, CarelessPlayer, testing::Range(1, 12));
INSTANTIATE_TEST_SUITE_P(Chapters, StillPlayer, testing::Range(2, 10));
INSTANTIATE_TEST_SUITE_P(Chapters, StillPlayerOnLateRoads, testing::Range(10, 18));

TEST(StrongPlayer, FindsAMatchOnANewRoadAndFewBlowsOnAnOldOne) {
    constexpr int kChapter = 9, kFarBeyond = 50;
    TestScene scene("new");
    EnterRun(scene);
    OpenChapter(scene, kChapter, false);
    const PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    PlayerData::instance().GetCharacterData(hero.actorId)->powerLevel = kFarBeyond;
    hero.actorStatus->InitializeActorStatus();
    const auto countBlows = [&] {
        VisitStage(scene, StageManager::GetMaxStage(kChapter, false));
        EXPECT_TRUE(scene.RunUntil(&FindBoss, 20));
        return FindBoss()->actorStatus->GetHP() / hero.actorStatus->GetValue(eActorStatus::Attack);
    };
    const float blows = countBlows();
    // The same chapter now lies behind the frontier, and only this differs between the two counts.
    // The first must therefore be taken before this line.
    PlayerData::instance().highestPlayChapter = kChapter + 1;
    EXPECT_GT(blows, 3 * countBlows());
    EXPECT_GT(blows, 15);
}

TEST(WeakPlayer, IsHeldUpOnALateRoadHardlyLongerThanAStrongOne) {
    constexpr int kChapter = 14, kMissing = 5;  // levels that make him ten times as weak
    TestScene scene("new");
    EnterRun(scene);
    OpenChapter(scene, kChapter, false);
    const TableDataManager& tables = TableDataManager::instance();
    const PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    // The level is written to the account first, then the status is built from it, and only then
    // is the stage visited.
    const auto countHits = [&](int lamp, int level) {
        PlayerData::instance().GetCharacterData(hero.actorId)->powerLevel = level;
        hero.actorStatus->InitializeActorStatus();
        VisitStage(scene, lamp);
        const auto& foes = BattleInstanceManager::instance().GetLiveMonsterList();
        EXPECT_TRUE(scene.RunUntil([&] { return !foes.empty(); }, 20));
        return BaseDamageAffector::HitsToFell(*foes.front(), hero);
    };
    const int level = tables.FindChapterTableData(kChapter)->winningPowerLevel;
    // Compares an early lamp and the last one. Where the strong hero needs 10 hits, the weak one
    // must need fewer than 30.
    for (const int lamp : {2, StageManager::GetMaxStage(kChapter, false)})
        EXPECT_LT(countHits(lamp, level - kMissing), 3 * countHits(lamp, level)) << lamp;
}
