#include <array>
#include <utility>

#include "data/stage_rows.h"
#include "game/account/contents_manager.h"
#include "game/account/lost_tries.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/boss_pace.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/foe_ahead.h"
#include "game/battle/gentle_blows.h"
#include "game/battle/growth_lately.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/run/visit_testing.h"

namespace {

CharacterData& Leader() {
    return *PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
}

struct Boss {
    float blows, losesAtOnce;  // until he falls; of his HP
};

/// On a new walk.
Boss Meet(TestScene& scene, int lamp) {
    Scene::Load();
    EXPECT_TRUE(scene.RunUntilBuilt());
    EnterRun(scene);
    VisitStage(scene, lamp);
    const MonsterActor& boss = *BattleInstanceManager::instance().GetLiveMonsterList().front();
    const float hp = boss.actorStatus->GetValue(eActorStatus::MaxHp);
    const PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    return {hp / player.actorStatus->GetValue(eActorStatus::Attack), BossPace::instance().Soften(hp, boss) / hp};
}

/// The boss there, with blows as great as one likes.
int SecondsToFell(TestScene& scene, float left = 1) {
    const MonsterActor& boss = *BattleInstanceManager::instance().GetLiveMonsterList().front();
    const float hp = boss.actorStatus->GetValue(eActorStatus::MaxHp);
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    hero.EnableAI(false);
    int seconds = 0;
    for (; left > 0 && seconds < 60; ++seconds) {
        left -= BossPace::instance().Soften(hp, boss) / hp;
        boss.actorStatus->SetHpRatio(std::max(left, 0.01f));
        scene.RunUntil([&] { return hero.actorStatus->SetHpRatio(1), false; }, 1);
    }
    return seconds;
}

}  // namespace

// Each chapter sold three times the attack, and its bosses lasted longer than those before.
TEST(BossStrength, LastsAFewBlowsLessForEachPurchase) {
    TestScene scene("new");
    EnterRun(scene);
    OpenChapter(scene, 12, false);
    const StageManager& stage = StageManager::instance();
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    const auto attack = [&] { return hero.actorStatus->GetValue(eActorStatus::Attack); };
    const float bare = attack();
    const auto grow = [&](float to) {
        ChangeActorStatusAffector::Add(hero, eActorStatus::AttackAddRate, (to - attack()) / bare);
    };
    const auto blows = [&] { return stage.currentMonstrStandardHp() / attack(); };
    for (const int lamp : {9, 11}) {
        VisitStage(scene, lamp);
        grow(stage.currentStageTableData->standardHp / 60);  // as whoever comes early
        for (int bought = 0; bought < 3; ++bought) {
            const float before = blows();
            grow(2 * attack());
            EXPECT_LT(blows(), before * 0.85f) << lamp << ", " << bought;
            EXPECT_GT(blows(), before * 0.64f) << "he shows what he can do";
        }
    }
}

// His blows took the same from everybody: no level that one bought before a road helped to bear them.
TEST(BossStrength, EachPurchaseHelpsToBearHisBlows) {
    constexpr int kFirst = 5, kMissing = 2;
    constexpr float kTools = 1.3f;  // and pages of the Almanac
    TestScene scene("new");
    const TableDataManager& tables = TableDataManager::instance();
    for (const ChapterTableData& road : tables.chapterTable.dataArray) {
        if (road.chapter < kFirst || !ContentsManager::HasClearRoad(road.chapter)) continue;
        const StageTableData& end = *tables.FindStageTableData(road.chapter, road.maxStage, false);
        const auto losesAt = [&](int level) {
            return FoeAhead::Hero{"Actor0201", level, 1, kTools * float(tables.FindPowerLevelTableData(level)->hp)}
                .LosesToBlow(end);
        };
        const float ready = losesAt(road.winningPowerLevel), tooWeak = losesAt(road.winningPowerLevel - kMissing);
        EXPECT_LT(ready, 0.28f) << road.chapter;
        EXPECT_LT(ready, 0.93f * tooWeak) << road.chapter;
        EXPECT_LT(tooWeak, 0.31f) << road.chapter << ": a mistake is a warning";
    }
}

/// Whoever had paid for twice the attack fought the boss who had felled him for half a minute once more.
TEST(BossStrength, HoldsNobodyUpWhoComesBackStronger) {
    constexpr int kRoad = 11, kMiddle = 4, kLast = 11;
    TestScene scene("loft");
    OpenChapter(scene, kRoad, false);
    CharacterData& hero = Leader();
    const auto attack = [&] { return FoeAhead::Hero::Of(hero).attack; };
    const auto meet = [&](int lamp) { return Meet(scene, lamp); };
    const float before = attack();
    const Boss middle = meet(kMiddle), last = meet(kLast);
    EXPECT_GT(middle.losesAtOnce, 1.2f * last.losesAtOnce) << "growth shows at him first";
    LostTries::Add(before);
    EXPECT_NEAR(meet(kLast).losesAtOnce, last.losesAtOnce, 0.01f)
        << "he has not grown: only the help after falls shows";
    while (attack() < 2 * before) ++hero.powerLevel;
    const Boss middleNow = meet(kMiddle), lastNow = meet(kLast);
    EXPECT_LT(lastNow.blows, 0.6f * last.blows);
    EXPECT_GT(lastNow.losesAtOnce, 1.9f * last.losesAtOnce);
    EXPECT_LT(middleNow.blows, 0.45f * middle.blows);
    EXPECT_GT(middleNow.losesAtOnce, 2.2f * middle.losesAtOnce);
}

// "Attack +343%", and the Bottle Crown stood for 22 seconds, as the Bone King had.
TEST(BossStrength, TheFirstBossOfANewRoadFallsAThirdSoonerAfterTwiceTheAttack) {
    constexpr int kMiddle = 6, kLast = 11;
    TestScene scene("loft");
    OpenChapter(scene, 13, false);
    CharacterData& hero = Leader();
    RememberVictory();
    const float attack = FoeAhead::Hero::Of(hero).attack;
    const auto fight = [&](int lamp) {
        const float blows = Meet(scene, lamp).blows;
        return std::pair(blows, float(SecondsToFell(scene)));
    };
    const auto middle = fight(kMiddle), last = fight(kLast);
    while (FoeAhead::Hero::Of(hero).attack < 2 * attack) ++hero.powerLevel;
    const auto middleNow = fight(kMiddle), lastNow = fight(kLast);
    EXPECT_LT(middleNow.first, 0.65f * middle.first);
    EXPECT_NEAR(middleNow.second / middle.second, 0.67f, 0.07f);
    EXPECT_NEAR(lastNow.second, last.second, 1) << "he shows all that he can do";
    LostTries::Add(FoeAhead::Hero::Of(hero).attack);
    EXPECT_NEAR(fight(kMiddle).second, middleNow.second, 1) << "a fall takes nothing back";
}

// "You do 60% more damage" did nothing to the boss for whom it had been taken: he grew with it, and kept his pace.
TEST(BossStrength, EachSkillAndToolAgainstHimShortensTheFight) {
    for (const auto& [road, lamp] : {std::pair(2, 10), {2, 12}, {8, 3}, {8, 11}, {12, 9}, {12, 11}}) {
        SCOPED_TRACE(testing::Message() << "road " << road << ", lamp " << lamp);
        TestScene scene("loft");
        OpenChapter(scene, road, false);
        const auto fight = [&](const auto& grow) {
            Meet(scene, lamp);
            grow(*BattleInstanceManager::instance().playerActor);
            return SecondsToFell(scene);
        };
        const int bare = fight([](PlayerActor&) {});
        const int withSkill = fight([](PlayerActor& hero) { hero.skillProcessor->AddLevelPack("AtkBest", false, 0); });
        const int withTool = fight([](PlayerActor& hero) {
            ChangeActorStatusAffector::Add(hero, eActorStatus::BossMonsterDamageIncreaseAddRate, 0.6f);
        });
        for (const int seconds : {withSkill, withTool}) {
            EXPECT_LT(float(seconds), 0.87f * float(bare));
            EXPECT_GE(seconds, 19) << "he still shows what he can do";
        }
    }
}

// The Walking Light took 70, 40 and 13% within a few seconds, and nobody could tell what had felled him.
TEST(BossStrength, GivesWhomItHasNearlyFelledTimeToSeeIt) {
    constexpr int kRoad = 9;  // the first with great blows
    TestScene scene("new");
    EnterRun(scene);
    OpenChapter(scene, kRoad, false);
    VisitStage(scene, StageManager::GetMaxStage(kRoad, false));
    BattleInstanceManager::instance().GetLiveMonsterList().front()->EnableAI(false);
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    hero.EnableAI(false);
    ActorStatus& health = *hero.actorStatus;
    const float maxHp = health.GetValue(eActorStatus::MaxHp);
    const Vec3 place = hero.transform().position();
    int blows = 0;
    const auto strikesAt = [&](float hp) {
        hero.transform().SetPosition(place + Vec3(++blows % 2 ? 2 : 0, 0, 0));  // he walks out of each
        health.SetHpRatio(hp);
        return GentleBlows::instance().Soften(9 * maxHp, health) / maxHp;
    };
    EXPECT_GT(strikesAt(0.4f), 0.25f);
    scene.RunUntil([&] { return health.SetHpRatio(0.12f), false; }, 2.5f);
    EXPECT_LT(strikesAt(0.8f), 0.08f) << "great blows come one by one";
    scene.RunUntil([&] { return health.SetHpRatio(0.12f), false; }, 1.5f);
    EXPECT_LT(strikesAt(0.12f), 0.1f);
    scene.RunUntil([&] { return health.SetHpRatio(0.12f), false; }, 1);
    EXPECT_GT(strikesAt(0.12f), 0.12f) << "then he has seen it";
}

// He stood on a red row for 16 seconds and won: of all that struck him there only the first blow counted.
TEST(BossStrength, EachBlowCountsForWhoStaysWhereTheFirstHasStruckHim) {
    constexpr float kApart = 1.6f, kBesideIt = 2;
    constexpr int kBlows = 4;
    TestScene scene("new");
    EnterRun(scene);
    OpenChapter(scene, 9, false);
    VisitStage(scene, 11);
    BattleInstanceManager::instance().GetLiveMonsterList().front()->EnableAI(false);
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    hero.EnableAI(false);
    ActorStatus& health = *hero.actorStatus;
    const Vec3 place = hero.transform().position();
    const auto losesTo = [&](float step) {
        float lost = 0;
        for (int blow = 0; blow < kBlows; ++blow) {
            hero.transform().SetPosition(place + Vec3(blow % 2 ? step : 0, 0, 0));
            health.SetHpRatio(1);
            lost += GentleBlows::instance().Soften(9 * health.GetValue(eActorStatus::MaxHp), health);
            scene.Run(kApart);
        }
        scene.Run(5);
        return lost / health.GetValue(eActorStatus::MaxHp);
    };
    EXPECT_LT(losesTo(kBesideIt), 0.75f) << "he has walked away";
    EXPECT_GT(losesTo(0), 1);
}

// An ultimate took all that he could lose within four seconds, and his bar stood still while others struck him.
TEST(BossStrength, BlowsCountBehindAGreatOne) {
    TestScene scene("loft");
    OpenChapter(scene, 11, false);
    EnterRun(scene);
    VisitStage(scene, 11);
    const MonsterActor& boss = *BattleInstanceManager::instance().GetLiveMonsterList().front();
    const float hp = boss.actorStatus->GetValue(eActorStatus::MaxHp);
    const float great = BossPace::instance().Soften(hp, boss);
    float small = 0;
    for (int second = 0; second < 3; ++second) {
        scene.Run(1);
        small += BossPace::instance().Soften(0.01f * hp, boss);
    }
    EXPECT_GT(small, 0.025f * hp);
    EXPECT_LT(great + small, 0.2f * hp) << "he still shows what he can do";
}

// The Bone King and the Bottle Crown fell within 14 seconds, and showed one trick.
TEST(BossStrength, LeavesBossesOfLateRoadsTimeForWhatTheyCan) {
    TestScene scene("loft");
    OpenChapter(scene, 13, false);
    EnterRun(scene);
    for (const auto& [lamp, least, most] : {std::array{6, 28, 35}, std::array{11, 33, 42}}) {
        VisitStage(scene, lamp);
        const int seconds = SecondsToFell(scene);
        EXPECT_GE(seconds, least) << lamp;
        EXPECT_LE(seconds, most) << lamp;
    }
}

// After five levels at once the Bottle Crown fell within 12 seconds, and nobody saw the second half of what it can do.
TEST(BossStrength, NobodyIsTooStrongForTheSecondHalfOfABoss) {
    TestScene scene("loft");
    OpenChapter(scene, 14, false);
    CharacterData& hero = Leader();
    RememberVictory();
    LostTries::Add(FoeAhead::Hero::Of(hero).attack);
    hero.powerLevel += 15;
    for (const int lamp : {3, 11}) {
        Meet(scene, lamp);
        const MonsterActor& boss = *BattleInstanceManager::instance().GetLiveMonsterList().front();
        boss.actorStatus->SetHpRatio(0.5f);
        EXPECT_GE(SecondsToFell(scene, 0.5f), 7) << lamp;
    }
}
