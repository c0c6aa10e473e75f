#include "game/battle/gentle_blows.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "data/stage_rows.h"
#include "game/account/open_water.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/damage_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/elite_rate.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"

namespace {

/// In shares of his HP: a blow that would take `full` of it, or however much more, takes `most`, and never more than
/// `worst` from whoever lacks HP for the road.
struct Bite {
    float most, full, worst = most;
};

using Bites = std::array<Bite, GentleBlows::LastBoss + 1>;

constexpr Bite kScratch{0.04f, 0.04f}, kSmall{0.15f, 0.22f, 0.219f}, kSmallOnLateRoads{0.15f, 0.22f, 0.24f};
// Whom he has outgrown, small foes, bosses, the last boss of a road.
constexpr Bites kUpToTheEighth{kScratch, kSmall, {0.21f, 0.27f, 0.219f}, {0.21f, 0.13f, 0.219f}};
constexpr Bites kOnLateRoads{kScratch, kSmallOnLateRoads, {0.25f, 0.6f, 0.259f}, {0.295f, 0.45f, 0.3f}};
constexpr Bites kOnOpenWater{{{0.3f, 0.8f}, {0.3f, 0.8f}, {0.42f, 3.85f}, {0.42f, 3.85f}}};

/// With twice his HP a boss takes a quarter less, others a third.
float HpFelt(GentleBlows::eFoe foe) {
    return foe >= GentleBlows::Boss ? 0.47f : 0.55f;
}

const Bite& BiteOf(GentleBlows::eFoe foe, int chapter) {
    constexpr int kEighth = 8;
    if (StageManager::IsOpenWater(chapter)) return kOnOpenWater[foe];
    return (chapter <= kEighth ? kUpToTheEighth : kOnLateRoads)[foe];
}

/// Times as hard as others of his kind.
float EliteRateOf(const Actor* attacker) {
    if (!attacker || !attacker->IsMonsterActor()) return 1;
    const auto& foe = static_cast<const MonsterActor&>(*attacker);
    return foe.eliteMonster && !foe.bossMonster ? EliteRate(false) : 1;
}

/// HP of whoever typically comes to that lamp for the first time, with the skills that he has found by then. 0: anybody
/// may come.
float HpExpectedAt(const StageTableData& lamp) {
    constexpr int kFirstRoad = 2;
    const TableDataManager& tables = TableDataManager::instance();
    const ChapterTableData* road = tables.FindChapterTableData(lamp.chapter);
    const bool isRoad = road && lamp.stage > 0 && !lamp.chaos && !StageManager::IsOpenWater(lamp.chapter);
    if (!isRoad || lamp.chapter < kFirstRoad) return 0;
    const PowerLevelTableData* level = tables.FindPowerLevelTableData(road->arrivalPowerLevel);
    const float skills = 1 + tables.GetGlobalConstantFloat("HeroHpPerLamp") * float(lamp.stage - 1);
    return level ? level->hp * skills : 0;
}

/// What a plain blow takes from who typically comes to that room is written there: `standardAtk`, in shares of his HP.
/// One of half or of twice that weight is felt as somebody with twice or half of his HP would feel it.
float TakenInRoom(const StageTableData& lamp, float damage, float expected) {
    const ChapterTableData& road = *TableDataManager::instance().FindChapterTableData(lamp.chapter);
    const float gap = road.standardPowerLevel - float(road.arrivalPowerLevel);
    const float plain =
        lamp.standardAtk * (gap > 0 ? BaseDamageAffector::AdjustAttackByStandardPowerLevel_Monster(gap) : 1);
    return lamp.standardAtk / expected * std::pow(damage / plain, HpFelt(GentleBlows::Small));
}

/// Bosses of a road, and whom they call, strike harder from one to the next.
float SlopeAt(const StageTableData& lamp) {
    constexpr float kFirst = 0.7f, kLast = 1.55f, kSteepest = 8;
    return std::lerp(kFirst, kLast, std::clamp(float(lamp.stage - 1) / (kSteepest - 1), 0.f, 1.f));
}

/// Within his reach a blow takes ever less, and at the first lamp beyond a little less than behind it.
float MostOnOpenWater(int lampsBeyond, GentleBlows::eFoe foe) {
    constexpr float kSmallWithin = 0.25f, kBossWithin = 0.17f, kNearer = 0.8f, kNext = 0.27f;
    if (lampsBeyond > 0) return lampsBeyond == 1 ? kNext : 1;
    return (foe < GentleBlows::Boss ? kSmallWithin : kBossWithin) * std::pow(kNearer, float(-lampsBeyond));
}

/// Whoever falls on a road has lit two thirds of its lamps, and nobody falls on the very first one.
bool HoldsBackAt(const StageTableData& lamp) {
    constexpr float kFirstLamps = 2.f / 3;
    const float lamps = float(StageManager::GetMaxStage(lamp.chapter, false));
    return !BattleManager::IsNodeWar() && !lamp.chaos &&
           (lamp.chapter == 0 || float(lamp.stage - 1) < kFirstLamps * lamps);
}

}  // namespace

float LimitBlow(float damage, float most) {
    const float half = most / 2;
    return damage <= half ? damage : most - half * std::exp(1 - damage / half);
}

bool GentleBlows::AreHere() {
    return StageManager::Exists() &&
           StageManager::instance().playChapter <=
               BattleInstanceManager::instance().GetCachedGlobalConstantInt("GentleChapterLimit");
}

GentleBlows::eFoe GentleBlows::BossAt(const StageTableData& lamp) {
    return StageManager::IsEndOfRoad(lamp) ? LastBoss : Boss;
}

GentleBlows::eFoe GentleBlows::KindOf(std::string_view monsterId, bool isBoss) {
    if (isBoss) return Boss;
    return monsterId.starts_with("Known") || monsterId.starts_with("Beaten") ? Outgrown : Small;
}

float GentleBlows::TakenIn(int chapter, float damage, float maxHp, eFoe foe, int lampsBeyond) {
    const float lightest = foe == LastBoss ? 3 : 1;  // times as much: whoever is careless all the way falls
    const Bite& bite = BiteOf(foe, chapter);
    const float blow = damage / maxHp;
    const float taken = std::min(lightest * blow, bite.most * std::pow(std::min(blow / bite.full, 1.f), HpFelt(foe)));
    return StageManager::IsOpenWater(chapter) ? std::min(taken, MostOnOpenWater(lampsBeyond, foe)) : taken;
}

float GentleBlows::TakenAt(const StageTableData& lamp, float damage, float maxHp, eFoe foe, int lampsBeyond) {
    const float expected = HpExpectedAt(lamp);
    if (expected == 0) return TakenIn(lamp.chapter, damage, maxHp, foe, lampsBeyond);
    const bool isOnSlope = foe == Small || foe == Boss;
    const float worst = BiteOf(foe, lamp.chapter).worst;
    const float usual = foe == Small && lamp.bossHpRatioPer1Line == 0
                            ? TakenInRoom(lamp, damage, expected)
                            : TakenIn(lamp.chapter, damage, expected, foe) * (isOnSlope ? SlopeAt(lamp) : 1);
    return std::min(std::min(usual, worst) * std::pow(expected / maxHp, HpFelt(foe)), worst);
}

float GentleBlows::Soften(float damage, const ActorStatus& hero, eFoe foe, const Actor* attacker, int bites) {
    const float maxHp = hero.GetValue(eActorStatus::MaxHp);
    const int chapter = StageManager::Exists() ? StageManager::instance().playChapter : 0;
    const StageTableData* lamp = StageManager::Exists() ? StageManager::instance().currentStageTableData : nullptr;
    const bool isOpenWater = StageManager::IsOnOpenWater();
    const bool isOnRoad = lamp && lamp->chapter == chapter && !isOpenWater;
    if (foe == Boss && lamp) foe = BossAt(*lamp);

    const int lampsBeyond = isOpenWater ? StageManager::instance().LampsBeyondReach() : 0;
    const float elite = EliteRateOf(attacker);
    damage /= elite;
    const auto takenFrom = [&](float hp) {
        return isOnRoad ? TakenAt(*lamp, damage, hp, foe) : TakenIn(chapter, damage, hp, foe, lampsBeyond);
    };
    // What he has found on the way counts also where a blow is as great as one may be: after 70% more by a sixth.
    constexpr float kFoundFelt = 0.32f;
    const float found = std::max(
        (1 + hero.GetValue(eActorStatus::MaxHpAddRate)) / (1 + hero.GetCachedValue(eActorStatus::MaxHpAddRate)), 1.f);
    const float blow = std::min(takenFrom(maxHp), takenFrom(maxHp / found) / std::pow(found, kFoundFelt));
    const float most = std::max(blow, BiteOf(foe, chapter).most);
    constexpr int kLastGentleRoad = 2;
    const bool stays = chapter > kLastGentleRoad && StaysWhereStruck(hero.actor->transform().position());
    const float behindOthers =
        LeftBehindOthers(std::min(MonsterActor::FuryOf(attacker) * blow, most), most, foe, bites, stays);
    const float share = elite * Spare(behindOthers, hero.GetHPRatio(), foe, !stays && isOnRoad && HoldsBackAt(*lamp));
    _losses.Add(share);
    return share * maxHp;
}

void GentleBlows::GiveBack(float damage, const ActorStatus& hero) {
    _losses.Add(-damage / hero.GetValue(eActorStatus::MaxHp));
}

bool GentleBlows::StaysWhereStruck(const Vec3& place) {
    constexpr float kAway = 1;                          // metres
    constexpr double kToWalkOut = 1.5, kForgotten = 3;  // seconds
    const double before = std::exchange(_struckAt, Time::now());
    if (Length(Flat(place - _struckPlace)) > kAway || Time::now() - before > kForgotten) {
        _struckPlace = place;
        _staysSince = Time::now();
    }
    return Time::now() - _staysSince >= kToWalkOut;
}

float GentleBlows::LeftBehindOthers(float blow, float most, eFoe foe, int bites, bool stays) {
    constexpr double kAtOnce = 3, kOneStrike = 0.25, kOneStream = 1.1;  // seconds
    constexpr float kBites = 0.4f;  // the first of two takes three quarters: whoever walks out feels no other
    constexpr float kFelt = 0.01f;  // none is for nothing
    const float mostAtOnce = std::max(foe == LastBoss ? 0.35f : 0.305f, most);
    float left = (stays ? std::max(2 * most, mostAtOnce) : mostAtOnce) - _losses.Sum(kAtOnce);
    if (foe >= Boss) left = std::min(left, most - _losses.Sum(kOneStrike));
    if (bites > 1) left = std::min(left, blow - _losses.Sum(kOneStream));
    return std::min(blow / std::pow(float(bites), kBites), std::max(left, kFelt / float(bites)));
}

float GentleBlows::Spare(float share, float hp, eFoe foe, bool isEarly) {
    constexpr float kLow = 0.4f, kHeldBack = 0.25f;
    if (isEarly && hp < kLow) share *= kHeldBack;
    if (foe < Boss) return share;

    constexpr float kNearlyFelled = 1.f / 3;
    constexpr double kToSeeIt = 1.6;  // seconds
    if (hp >= kNearlyFelled) _healthyAt = Time::now();
    if (Time::now() - _healthyAt < kToSeeIt && hp < kNearlyFelled) share = std::min(share, hp / 2);

    constexpr float kGreat = 0.2f, kLesser = 0.14f;
    constexpr double kBetweenGreat = 5.5;  // seconds, unless he has healed wholly
    if (!StageManager::IsOnOpenWater() || OpenWater::MatchesWalker() || share <= kGreat) return share;
    if (hp < 1 && Time::now() - _greatAt < kBetweenGreat) return kLesser;
    _greatAt = Time::now();
    return share;
}
