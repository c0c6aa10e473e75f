#include "game/battle/gentle_blows.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "data/stage_rows.h"
#include "game/account/contents_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"

namespace {

/// "87, 65, 35, 3, 0%": up to the eighth road nobody falls to fewer than five mistakes. Great blows are cut, lesser
/// ones count more, and a level that somebody has bought still shows.
struct SmallBites {
    static constexpr float kMost = 0.21f;

    static bool AreIn(int chapter) { return chapter <= 8; }
    static float Of(float lump) {
        constexpr float kCut = 0.25f, kGreatest = 0.3f;
        return kMost * std::pow(lump / kGreatest, kCut);
    }
};

/// How a hero bears blows, in shares of his HP: so much he feels whole, from there on ever less, and never more than
/// that.
struct Bearing {
    float whole, grows, most;

    static Bearing In(int chapter, GentleBlows::eFoe foe) {
        constexpr int kLearnsUntil = 3, kFarRoads = 10;  // chapters
        if (foe == GentleBlows::Outgrown) return {0.04f, 0, 0.04f};
        if (foe == GentleBlows::Small) return {0.1f, 0.32f, 0.15f};  // several of them strike soon after each other
        if (foe == GentleBlows::LastBoss) return {0.19f, 1, 0.43f};  // in one lump
        // Whoever is ready bears five blows of a boss there, whoever lacks two levels hardly more than four, however
        // long the fight takes.
        if (chapter > kLearnsUntil && SmallBites::AreIn(chapter)) return {0.14f, 0.6f, SmallBites::kMost};
        if (chapter > kLearnsUntil) return {0.12f, chapter < kFarRoads ? 1 : 0.68f, 0.25f};
        return chapter > 0 ? Bearing{0.14f, 0.35f, 0.2f} : Bearing{0.15f, 0.35f, 0.45f};
    }
};

/// Where bosses are to be feared one falls to four mistakes: of what a great blow would take only a part is left, and
/// each level that somebody has bought still counts.
struct GreatBlow {
    static constexpr float kWhole = 0.2f, kMost = 0.3f;

    static float Of(float lump) {
        constexpr float kRest = 0.39f;
        return lump <= kWhole ? lump : std::min(kWhole + kRest * (lump - kWhole), kMost);
    }
    /// There his lesser ones count more instead, the more the smaller they are: who is careless all the way falls.
    static float OfLastBoss(float lump, int chapter) {
        constexpr float kLeastMore = 1.2f, kMostMore = 2.4f;
        const float great = Of(lump * std::lerp(kMostMore, kLeastMore, std::min(lump / kWhole, 1.f)));
        return SmallBites::AreIn(chapter) ? SmallBites::Of(great) : great;
    }
};

/// How a hero bears a blow on a road, whatever HP he has bought.
float FeltOnRoad(float blow, int chapter, GentleBlows::eFoe foe) {
    const auto [whole, grows, most] = Bearing::In(chapter, foe);
    return blow <= whole ? blow : std::min(most, whole * (1 + grows * std::log(blow / whole)));
}

/// There foes get stronger with each lamp, and heroes with each walk: a blow takes a third less from whoever has gained
/// a level. A boss's takes 17% of his HP from whoever has outgrown the lamp, twice as much from who has just come so
/// far, and never more: nobody who is told that he is ready should lose half of his HP to one mistake. The first lamp
/// beyond his best walk is a little kinder. Within it no blow takes more than from who has outgrown it, a fifth less
/// with each lamp before the last.
struct OpenWaterBearing {
    float usual, next;

    static OpenWaterBearing Of(bool isSmall) {
        return isSmall ? OpenWaterBearing{0.25f, 1} : OpenWaterBearing{0.17f, 0.9f};
    }
    float Takes(float blow, int lampsBeyond) const {
        constexpr float kOutgrown = 0.5f, kFelt = 0.7f;  // what it would take from him
        constexpr float kNearer = 0.8f;
        const float own = GreatBlow::Of(usual * std::pow(blow / kOutgrown, kFelt));
        if (lampsBeyond > 0) return lampsBeyond == 1 ? next * own : own;
        return std::min(own, usual * std::pow(kNearer, float(-lampsBeyond)));
    }
};

/// HP of whoever typically comes to that lamp for the first time, with the skills that he has found by then. 0: anybody
/// may come.
float HpExpectedAt(const StageTableData& lamp) {
    constexpr int kFirstRoad = 2;
    constexpr float kSkills = 0.1f;  // from lamp to lamp
    const TableDataManager& tables = TableDataManager::instance();
    const ChapterTableData* road = tables.FindChapterTableData(lamp.chapter);
    const bool isRoad = road && lamp.stage > 0 && !lamp.chaos && !StageManager::IsOpenWater(lamp.chapter);
    if (!isRoad || lamp.chapter < kFirstRoad) return 0;
    const PowerLevelTableData* level = tables.FindPowerLevelTableData(road->arrivalPowerLevel);
    return level ? level->hp * (1 + kSkills * float(lamp.stage - 1)) : 0;
}

/// Times as much as a small foe takes in the middle of a road.
float SlopeAt(int lamp) {
    constexpr std::array kSlope{0.7f, 0.7f, 0.8f, 0.9f, 0.9f, 0.9f, 1.f, 1.4f, 1.9f};
    return kSlope[std::size_t(std::clamp(lamp, 1, int(kSlope.size())) - 1)];
}

/// Who waits shortly before the last boss is no pause.
float SlopeOfBossAt(int lamp) {
    constexpr int kLate = 9;
    constexpr float kMore = 2.2f;
    return lamp < kLate ? 1 : kMore;
}

/// Whoever falls on a road has lit two thirds of its lamps: until then foes hold back before one who is nearly felled.
float HeldBackAt(const StageTableData& lamp, float hp) {
    constexpr float kLow = 0.4f, kRest = 0.25f, kFirstLamps = 2.f / 3;
    const float lamps = float(StageManager::GetMaxStage(lamp.chapter, false));
    const bool isEarly = !lamp.chaos && float(lamp.stage - 1) < kFirstLamps * lamps;
    return isEarly && hp < kLow ? kRest : 1;
}

/// Whoever steps aside too late all the way would fall to every last boss when that one has a fifth of his HP left.
/// Others hardly lose so much on a walk.
float MercyAfter(float lostOnWalk) {
    constexpr float kFrom = 1, kWhole = 1.7f;  // times all his HP
    constexpr float kLeast = 0.6f;
    return std::lerp(1.f, kLeast, std::clamp((lostOnWalk - kFrom) / (kWhole - kFrom), 0.f, 1.f));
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

float GentleBlows::TakenBy(float blow, int chapter, eFoe foe, int lampsBeyond) {
    if (StageManager::IsOpenWater(chapter)) return OpenWaterBearing::Of(foe <= Small).Takes(blow, lampsBeyond);
    const float felt = FeltOnRoad(blow, chapter, foe);
    return foe == LastBoss ? GreatBlow::OfLastBoss(felt, chapter) : felt;
}

float GentleBlows::TakenAt(const StageTableData& lamp, float damage, float maxHp, eFoe foe, int lampsBeyond) {
    constexpr float kHpFeltWithBosses = 0.5f, kLeast = 0.25f;  // whoever has long outgrown a road is still scratched
    constexpr float kReady = 0.85f;  // up to road VIII the last levels before a boss show, too
    const float expected = HpExpectedAt(lamp);
    if (expected == 0) return TakenBy(damage / maxHp, lamp.chapter, foe, lampsBeyond);
    const float less = std::clamp(expected / maxHp, kLeast, 1.f);
    const float usual = FeltOnRoad(damage / std::min(maxHp, expected), lamp.chapter, foe);
    if (foe == LastBoss && SmallBites::AreIn(lamp.chapter))
        return GreatBlow::OfLastBoss(usual, lamp.chapter) *
               std::pow(std::clamp(kReady * expected / maxHp, kLeast, 1.f), kHpFeltWithBosses);
    if (foe == LastBoss) return GreatBlow::OfLastBoss(usual * std::pow(less, kHpFeltWithBosses), lamp.chapter);
    if (foe == Boss)
        return std::min(usual * std::pow(less, kHpFeltWithBosses) * SlopeOfBossAt(lamp.stage),
                        std::max(usual, Bearing::In(lamp.chapter, foe).most));
    constexpr float kMostOfSmall = 0.2f;
    return foe == Small ? std::min(usual * less * SlopeAt(lamp.stage), kMostOfSmall) : usual * less;
}

/// Each takes half of what he has left.
float GentleBlows::SpareWhoJustGotLow(float share, float hp, eFoe foe) {
    constexpr float kLow = 1.f / 3;
    constexpr double kToSeeIt = 2;  // seconds
    if (hp >= kLow) _healthyAt = Time::now();
    const bool isSpared = hp < kLow && foe >= Boss && Time::now() - _healthyAt < kToSeeIt;
    return isSpared ? std::min(share, hp / 2) : share;
}

/// Three of them in a row were a wall, however well somebody had come through until then.
float GentleBlows::LessenBehindGreat(float share) {
    constexpr float kGreat = 0.2f, kLesser = 0.14f, kFelt = 0.04f;
    constexpr double kSameStrike = 0.25;  // seconds
    if (_isLesserNext) {
        const float lesser = std::min(share, kLesser);
        _isLesserNext = lesser < kFelt || Time::now() - _greatAt < kSameStrike;
        return lesser;
    }
    if (share > kGreat) _greatAt = Time::now();
    _isLesserNext = share > kGreat;
    return share;
}

float GentleBlows::Soften(float damage, const ActorStatus& hero, eFoe foe, float fury, int bites) {
    constexpr double kSameMoment = 0.25;  // seconds: what a boss strikes then with looks like one blow
    constexpr double kAtOnce = 3;         // the same before anybody has seen what it did to him
    constexpr float kMostAtOnce = 0.305f, kMostOfLastBoss = 0.36f;
    constexpr float kFirstRoad = 0.25f, kTogether = 0.34f, kOnOpenWater = 0.44f, kLastBoss = 0.6f;
    constexpr float kOnLateRoads = 0.43f, kFelt = 0.01f;  // and a little for each blow after that: none is for nothing
    constexpr float kLow = 0.5f, kHeldBack = 0.3f;
    constexpr float kBites = 0.7f;    // the first of two takes more than half: whoever walks out feels no other
    constexpr double kStreams = 1.1;  // seconds, in which all bites together take no more than one blow
    const float maxHp = hero.GetValue(eActorStatus::MaxHp);
    const int chapter = StageManager::Exists() ? StageManager::instance().playChapter : 0;
    const bool isOpenWater = StageManager::IsOnOpenWater();
    const int lampsBeyond = isOpenWater ? StageManager::instance().LampsBeyondReach() : 0;
    const StageTableData* lamp = StageManager::Exists() ? StageManager::instance().currentStageTableData : nullptr;
    if (foe == Boss && lamp) foe = BossAt(*lamp);
    const bool isOnRoad = lamp && lamp->chapter == chapter && !isOpenWater;
    const float blow =
        (isOnRoad ? TakenAt(*lamp, damage, maxHp, foe) : TakenBy(damage / maxHp, chapter, foe, lampsBeyond)) *
        (foe == LastBoss ? MercyAfter(_lostOnWalk) : 1) *
        (isOnRoad && !BattleManager::IsNodeWar() ? HeldBackAt(*lamp, hero.GetHPRatio()) : 1);
    const bool isInBites = chapter > 0 && SmallBites::AreIn(chapter);
    const float most = std::max(blow, isInBites && foe >= Boss         ? SmallBites::kMost
                                      : isOpenWater || foe == LastBoss ? GreatBlow::kMost
                                                                       : Bearing::In(chapter, foe).most);
    const float whole = std::min(fury * blow, most), single = whole / std::pow(float(bites), kBites);
    float left = chapter == 0      ? kFirstRoad
                 : isOpenWater     ? kOnOpenWater
                 : foe == LastBoss ? kLastBoss
                 : AreHere()       ? kTogether
                                   : kOnLateRoads;
    if (chapter == 0 && hero.GetHPRatio() < kLow) left *= kHeldBack;
    left = std::min(left - _losses.Sum(), (foe == LastBoss ? kMostOfLastBoss : kMostAtOnce) - _losses.Sum(kAtOnce));
    if (foe >= Boss) left = std::min(left, most - _losses.Sum(kSameMoment));
    if (bites > 1) left = std::min(left, whole - _losses.Sum(kStreams));
    float share = SpareWhoJustGotLow(std::min(single, std::max(left, kFelt)), hero.GetHPRatio(), foe);
    if (hero.GetHPRatio() >= 1) _isLesserNext = false;  // he has got over it
    if (isOpenWater && foe >= Boss) share = LessenBehindGreat(share);
    _losses.Add(share);
    if (foe != LastBoss) _lostOnWalk += share;
    return share * maxHp;
}
