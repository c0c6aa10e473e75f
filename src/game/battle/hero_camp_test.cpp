#include "game/battle/hero_camp.h"

#include <cmath>
#include <set>

#include "data/actor_rows.h"
#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/hitobject/hurting_ground.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

namespace {

const Vec3 kCorner{-4, 0, -6};

/// Whether that boss makes it hot around the corner for longer than a blow takes, for somebody there who steps aside
/// all the time.
bool DrivesOut(const char* boss, float stepsAside) {
    constexpr float kLasting = 2.2f, kWithin = 25;  // seconds
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", kCorner);
    scene.AddMonster(boss, {0, 0, 3});
    hero.EnableAI(false);
    float side = 1, since = 0;
    double hotSince = Time::now();
    return scene.RunUntil(
        [&] {
            if ((since += 1 / 60.f) > 1) side = -side, since = 0;
            hero.transform().SetPosition(kCorner + kRight * side * stepsAside);
            hero.actorStatus->SetHpRatio(1);
            const auto isHot = [](const Vec3& way) { return HurtingGround::IsAt(kCorner + way); };
            if (!isHot(kRight) || !isHot(-kRight) || !isHot(kForward) || !isHot(-kForward)) hotSince = Time::now();
            return Time::now() > hotSince + kLasting;
        },
        kWithin);
}

/// How often that boss strikes somebody who only steps to and fro in the corner, each blow for itself.
int CountBlows(const char* boss, float seconds) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", kCorner);
    scene.AddMonster(boss, {0, 0, 3});
    hero.EnableAI(false);
    int blows = 0;
    double struckAt = Time::now();
    scene.RunUntil(
        [&] {
            const float side = std::fmod(Time::now(), 2.) < 1 ? 0.8f : -0.8f;
            hero.transform().SetPosition(kCorner + kRight * side);
            if (hero.actorStatus->GetHPRatio() < 1 && Time::now() > struckAt + 1) ++blows, struckAt = Time::now();
            hero.actorStatus->SetHpRatio(1);
            return false;
        },
        seconds);
    return blows;
}

/// For how long at most that boss, weakened so far, leaves somebody alone who stands still. Ice can hold him far away.
float LongestCalm(const char* name, float hpLeft, bool isHeld) {
    constexpr float kFight = 40;  // seconds
    const Vec3 place{0, 0, 3};
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", kCorner);
    MonsterActor& boss = scene.AddMonster(name, place);
    hero.EnableAI(false);
    double struckAt = Time::now();
    float longest = 0;
    scene.RunUntil(
        [&] {
            hero.transform().SetPosition(kCorner);
            if (isHeld) boss.transform().SetPosition(place);
            boss.actorStatus->SetHpRatio(hpLeft);
            longest = std::max(longest, float(Time::now() - struckAt));
            if (hero.actorStatus->GetHPRatio() < 1) struckAt = Time::now();
            hero.actorStatus->SetHpRatio(1);
            return false;
        },
        kFight);
    return longest;
}

bool IsTurnOfPlayer(const MonsterActor& boss) {
    static const std::set<std::string> kStates = {"Rouse", "Pant",    "Stuck", "Reel",
                                                  "Cough", "DozeOff", "Sleep", "Startled"};
    const AnimatorState* now = boss.actionController->animator->GetCurrentStateInfo().state;
    return now && kStates.contains(now->name);
}

/// For how long at most that boss, weakened so far, lets somebody stand before him and strike: without a blow, red
/// ground below him, or a wind that takes him away. While he is spent, or is being roused, the time stands still.
float LongestPeace(const std::string& name, float hpLeft) {
    constexpr float kArrives = 3, kFight = 30, kStep = 1.5f, kNever = 50;  // seconds, metres, times his HP
    BattleScene scene;
    const PlayerActor& hero = scene.AddHero("Actor0201", {-1, 0, -4});
    MonsterActor& boss = scene.AddMonster(name, {-1, 0, 0.5f});
    ChangeActorStatusAffector::Add(boss, eActorStatus::MaxHpAddRate, kNever);
    scene.Run(kArrives);
    Vec3 place = hero.transform().position();
    float peace = 0, longest = 0;
    scene.RunUntil(
        [&] {
            const Vec3 here = hero.transform().position();
            if (!IsTurnOfPlayer(boss)) longest = std::max(longest, peace += Time::delta());
            if (hero.actorStatus->GetHPRatio() < 1 || Length(here - place) > kStep || HurtingGround::IsAt(here) ||
                WarnedGround::instance().Covers(here))
                peace = 0, place = here;
            hero.actorStatus->SetHpRatio(1);
            boss.actorStatus->SetHpRatio(hpLeft);
            return boss.actorStatus->IsDie();
        },
        kFight);
    return longest;
}

}  // namespace

// Most bosses had attacks that passed whoever stood before them and struck: ten seconds went by, or twenty.
TEST(HeroCamp, IsLeftAloneByNoBoss) {
    constexpr float kUsual = 4.5f, kMost = 9.5f;  // seconds
    std::vector<std::string> bosses;
    {
        BattleScene scene;
        for (const MonsterTableData& row : TableDataManager::instance().monsterTable.dataArray)
            if (row.boss) bosses.push_back(row.monsterId);
    }
    float all = 0;
    for (const std::string& boss : bosses)
        for (const float hpLeft : {0.9f, 0.6f}) {
            const float peace = LongestPeace(boss, hpLeft);
            EXPECT_LT(peace, kMost) << boss << " with " << hpLeft;
            all += peace / 2;
        }
    EXPECT_LT(all / float(bosses.size()), kUsual);
}

// Somebody stood in a corner, stepped out of what came and back again, and won.
TEST(HeroCamp, GetsTooHotWhereABossIsFoughtFromOneCorner) {
    for (const char* boss :
         {"ClockBoiler", "Gardener", "QuarterChime", "AnemoneChoir", "OldSong", "LastLetter", "Organist"}) {
        EXPECT_TRUE(DrivesOut(boss, 0.8f)) << boss;
        EXPECT_FALSE(DrivesOut(boss, 2.5f)) << boss << ": he walks about";
    }
}

// Whoever steps out of an attack and back again plays well; he only doesn't win a whole fight within two steps.
TEST(HeroCamp, WinsNobodyAFightAgainstBossesOfTheFirstRoads) {
    constexpr float kFight = 45;  // seconds
    for (const char* boss :
         {"Scoop", "TollKeeper", "MotherNet", "DrumMajor", "BellDiver", "Undertow", "WalkingLight", "Strongbox",
          "GreatBollard", "Wildfire", "GreatScoop", "MothQueen", "GreatNet", "LongFuse", "GreatDiver"})
        EXPECT_GE(CountBlows(boss, kFight), 3) << boss;
}

// The rooster's wings beat to his left and right, and whoever stood before him was between them.
TEST(HeroCamp, LiesUnderTheWingsOfTheFireRooster) {
    for (const float hpLeft : {0.6f, 0.2f}) EXPECT_LT(LongestCalm("Wildfire", hpLeft, false), 6) << hpLeft;
}

// Held by ice, he swung his barrier where he was, far from anybody.
TEST(HeroCamp, IsReachedByATollKeeperWhoCannotComeNear) {
    for (const float hpLeft : {0.6f, 0.2f}) EXPECT_LT(LongestCalm("TollKeeper", hpLeft, true), 9.6f) << hpLeft;
}
