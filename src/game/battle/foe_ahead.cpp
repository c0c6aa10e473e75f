/*
 * Works out from table data, without a fight, what a gain in attack or HP is worth in hits.
 * Callers pass two Hero snapshots, before and after the gain; HitsToFell and HitsToBear turn each
 * into a count at one lamp. Is, IsFelt and FindMoreToBear judge whether the difference deserves a
 * word, and the Tell functions make text of it, empty when there is nothing to say. Find and
 * TellStand follow the planned walk through AlongTheWalk, so they first ask whether a StageManager
 * exists.
 */
#include "game/battle/foe_ahead.h"

#include <algorithm>
#include <map>
#include <set>
#include <sstream>

#include "game/account/character_data.h"
#include "game/account/contents_manager.h"
#include "game/account/lost_tries.h"
#include "game/account/newest_road.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/damage_affectors.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/monster_hp_gauge.h"
#include "game/battle/gentle_blows.h"
#include "game/battle/growth_lately.h"
#include "game/battle/hurt_causes.h"
#include "game/battle/player_actor.h"

namespace {

/// The lamps of the walk that has been planned, and their maps.
template <class Look>
void AlongTheWalk(const Look& look) {
    const StageManager& stage = StageManager::instance();
    const StageDataManager& plan = StageDataManager::instance();
    const bool isFog = PlayerData::instance().currentChaosMode();
    // Lamps count from 1 to the maximum, inclusive. One without a row or a planned map is passed
    // over, so look gets valid references; it returns true to end the walk early.
    for (int lamp = 1; lamp <= stage.GetCurrentMaxStage(); ++lamp) {
        const TableDataManager& tables = TableDataManager::instance();
        const StageTableData* row = tables.FindStageTableData(stage.playChapter, lamp, isFog);
        const MapTableData* map = tables.FindMapTableData(plan.GetCachedMap(lamp));
        if (row && map && look(*row, *map)) return;
    }
}

/// What lost tries add to it, and what the place takes from it at worst.
float RateAt(const StageTableData& lamp, const std::string& actorId, eActorStatus kind) {
    const TableDataManager& tables = TableDataManager::instance();
    // Penalties don't add up: only the lowest value counts, and starting from 0 makes a positive
    // one change nothing. With -0.2 and -0.3 in the rows and 0.1 from lost tries, the rate is 1 +
    // 0.1 - 0.3 = 0.8.
    float least = 0;
    for (const std::string& id : lamp.stagePenaltyId) {
        const StagePenaltyTableData* row = tables.FindStagePenaltyTableData(id);
        if (!row || !PlayerActor::IsPenaltyForPowerSource(*row, actorId)) continue;
        for (const std::string& effect : row->affectorValueId)
            if (const auto* value = tables.FindAffectorValueLevelTableData(effect, 1); value->iValue1 == int(kind))
                least = std::min(least, value->fValue2);
    }
    return 1 + LostTries::Help() + least;
}

/// Where the roads before that one first lead to whom; the last of them counts.
std::map<std::string, const StageTableData*> MetBefore(int chapter) {
    const TableDataManager& tables = TableDataManager::instance();
    // Read as triples of road, lamp and id until one doesn't parse. A lamp without a row is stored
    // as null, so callers must check the pointer as well as the key.
    std::istringstream folk(tables.GetGlobalConstantString("Folk"));
    std::map<std::string, const StageTableData*> met;
    std::string id;
    for (int place = 0, first = 0; folk >> place >> first >> id;)
        if (place < chapter) met[id] = tables.FindStageTableData(place, first, false);
    return met;
}

/// Whom the player meets at a lamp, and where; no boss when there is none.
struct BossAtLamp {
    // Set only if arena is, and arena only if lamp is, so testing boss covers all three.
    const MonsterTableData* boss = nullptr;
    const StageTableData* lamp = nullptr;
    const MapTableData* arena = nullptr;

    static BossAtLamp At(int chapter, int stage) {
        const TableDataManager& tables = TableDataManager::instance();
        const StageTableData* lamp = tables.FindStageTableData(chapter, stage, false);
        const MapTableData* arena = lamp ? tables.FindMapTableData(lamp->firstFixedMap) : nullptr;
        return {arena ? tables.FindMonsterTableData(arena->bossName) : nullptr, lamp, arena};
    }

    static BossAtLamp AtEndOf(int chapter) {
        const ChapterTableData* road = TableDataManager::instance().FindChapterTableData(chapter);
        return road ? At(chapter, road->maxStage) : BossAtLamp();
    }

    /// Whom he has yet to beat on his newest road.
    static BossAtLamp Next() {
        const PlayerData& player = PlayerData::instance();
        // Ends at the first lamp with a boss, or at the first number without a row, where lamp and
        // boss are both null. With 12 lamps cleared it begins at 13.
        for (int stage = player.highestClearStage + 1;; ++stage)
            if (const BossAtLamp next = At(player.highestPlayChapter, stage); next.boss || !next.lamp) return next;
    }
};

/// Nobody counts lamps: it is true on that walk.
std::string TellMoreToBear(int more) {
    return GetString(more == 1 ? "GameUI_LastsLonger_1" : "GameUI_LastsLonger", more);
}

bool IsFelt(const FoeAhead::Hits& toFell) {
    constexpr int kFelt = 10;  // percent
    // In whole numbers 47 to 42 is felt, since 500 >= 470, but 47 to 43 isn't, since 400 < 470.
    // The second test keeps out 0 to 0, which would pass the first.
    return 100 * (toFell.before - toFell.after) >= kFelt * toFell.before && toFell.after < toFell.before;
}

constexpr float kFeltHp = 1.1f;  // "HP +2%" would stand below it

/// A level that lifts the fog leads onto another road than the one that has been planned.
bool LiftsFog(int level) {
    const int needed = PlayerData::instance().currentChaosMode() ? LevelForChallenge() : 0;
    return needed > 0 && level >= needed;
}

}  // namespace

FoeAhead::Hero FoeAhead::Hero::Of(const CharacterData& grown) {
    float attack = 0, hp = 0;
    ActorStatus::GetDisplayValueOf(grown, attack, hp);
    return Rated(grown, attack, hp);
}

FoeAhead::Hero FoeAhead::Hero::Rated(const CharacterData& hero, float attackRating, float hpRating) {
    return {hero.actorId, hero.powerLevel, float(StatusBase::AttackOf(attackRating)),
            float(StatusBase::MaxHpOf(hpRating))};
}

// Above 0 the lamp lies past his reach, otherwise within it: lamp 12 with a reach of 10 gives 2.
int FoeAhead::Hero::LampsBeyond(const StageTableData& lamp) const {
    return lamp.stage - OpenWater::Reach(actorId, attack, maxHp);
}

int FoeAhead::Hero::HitsToFell(const MonsterTableData& foe, const StageTableData& lamp) const {
    const TableDataManager& tables = TableDataManager::instance();
    const ChapterTableData* chapter = tables.FindChapterTableData(lamp.chapter);
    const float ofTools = TimeSpaceData::instance().cachedEquipStatusList().Get(
        foe.boss ? eActorStatus::BossMonsterDamageIncreaseAddRate : eActorStatus::NormalMonsterDamageIncreaseAddRate);
    const float attackThere = attack * RateAt(lamp, actorId, eActorStatus::AttackAddRate);
    // The last argument is how far the road's standard level lies above his: 30 against 25 gives
    // 5, and it is negative when he is ahead. A road without a row counts as no gap.
    const float hit = BaseDamageAffector::PlainHit(actorId, attackThere, ofTools,
                                                   chapter ? chapter->standardPowerLevel - float(level) : 0);
    const float known = AttackKnownAt(lamp, attack, attackThere);
    const float hp = StageManager::HpFor(lamp, actorId, known, level) * foe.multiHp *
                     StageManager::FoesLastAt(lamp, actorId, attack, LampsBeyond(lamp)) /
                     StageManager::ShowsGrowth(lamp, attack);
    // On a road without HasClearRoad one hit counts for no more than a fixed share of a boss's HP,
    // so further attack stops lowering the count there. Elsewhere the cap is the whole HP.
    const bool isLimited = foe.boss && !ContentsManager::HasClearRoad(lamp.chapter);
    const float most = isLimited ? hp * tables.GetGlobalConstantFloat("OpenWaterBossHitLimit") : hp;
    return BaseDamageAffector::CountHits(hp, std::min(hit, most));
}

int FoeAhead::Hero::HitsToBear(const StageTableData& lamp) const {
    // LosesToBlow gives a share of his HP, so the whole is 1 here.
    return BaseDamageAffector::CountHits(1, LosesToBlow(lamp));
}

float FoeAhead::Hero::LosesToBlow(const StageTableData& lamp) const {
    const ChapterTableData* road = TableDataManager::instance().FindChapterTableData(lamp.chapter);
    const float gap = road ? road->standardPowerLevel - float(level) : 0;
    const float blow = StageManager::AttackFor(lamp, maxHp) *
                       (gap > 0 ? BaseDamageAffector::AdjustAttackByStandardPowerLevel_Monster(gap) : 1);
    // AttackFor gets his plain HP, while the loss is measured against the HP that the lamp's
    // penalties and the help of lost tries leave him.
    const float hpThere = maxHp * RateAt(lamp, actorId, eActorStatus::MaxHpAddRate);
    const GentleBlows::eFoe foe = lamp.bossHpRatioPer1Line > 0 ? GentleBlows::BossAt(lamp) : GentleBlows::Small;
    return GentleBlows::TakenAt(lamp, blow, hpThere, foe, LampsBeyond(lamp));
}

bool FoeAhead::Is(eCount count) const {
    if (!FallsSooner()) return false;
    // 5 to 4 is only AnyFewer, 6 to 3 is Remarkable too, and 2 to 1 passes for all three. 1 to 1
    // has already been turned away.
    return count == AnyFewer || toFell.after == 1 || (count == Remarkable && 2 * toFell.after <= toFell.before);
}

int FoeAhead::FindMoreToBear(const Hero& before, const Hero& after, const StageTableData& lamp) {
    constexpr float kAbout = 0.5f;  // whole hits are coarse
    constexpr int kMostHits = 20;   // more are as good as none
    const int hits = after.HitsToBear(lamp), hitsBefore = before.HitsToBear(lamp);
    if (hits <= hitsBefore || hits > kMostHits) return 0;
    // The divisor before.maxHp must not be 0. Doubled HP make growth 1, so from 4 hits at least
    // 0.5 * 1 * 4 = 2 more are needed: 6 hits return 2, 5 return 0.
    const float growth = after.maxHp / before.maxHp - 1;
    return float(hits - hitsBefore) >= kAbout * growth * float(hitsBefore) ? hits - hitsBefore : 0;
}

std::string FoeAhead::TellStand(const Hero& before, const Hero& after) {
    // The walk can't be read without a StageManager, and a level that lifts the fog makes the
    // planned maps the wrong ones to count on.
    if (!StageManager::Exists() || LiftsFog(after.level) || after.maxHp < kFeltHp * before.maxHp) return "";
    std::string told;
    AlongTheWalk([&](const StageTableData& lamp, const MapTableData&) {
        if (const int more = FindMoreToBear(before, after, lamp)) told = TellMoreToBear(more);
        // Never stops early, so each later lamp that can be counted replaces the text of an
        // earlier one.
        return false;
    });
    return told;
}

std::string FoeAhead::TellStandBeforeNextBoss(const Hero& before, const Hero& after) {
    const StageTableData* lamp = BossAtLamp::Next().lamp;
    const int more = lamp && after.maxHp >= kFeltHp * before.maxHp ? FindMoreToBear(before, after, *lamp) : 0;
    return more > 0 ? TellMoreToBear(more) : "";
}

std::string FoeAhead::name() const {
    return GetString("MonsterName_" + HurtCauses::KindOf(monsterId));
}

bool FoeAhead::IsKnown() const {
    const PlayerData& player = PlayerData::instance();
    // MetBefore leaves out the road it is given, so + 1 brings in the newest. There the lamp must
    // have been cleared: a meeting at lamp 5 with 4 cleared gives false.
    const auto met = MetBefore(player.highestPlayChapter + 1);
    const auto first = met.find(HurtCauses::KindOf(monsterId));
    if (first == met.end() || !first->second) return false;
    const StageTableData& lamp = *first->second;
    return lamp.chapter < player.highestPlayChapter || lamp.stage <= player.highestClearStage;
}

std::string FoeAhead::TellFall() const {
    return GetString(toFell.after == 1 ? "GameUI_FallsHere" : "GameUI_FallsSoonerHere", name(), toFell.before,
                     toFell.after);
}

std::optional<FoeAhead> FoeAhead::FindReturning(const Hero& former, const Hero& now, const StageTableData& lamp) {
    const TableDataManager& tables = TableDataManager::instance();
    const MapTableData* map = tables.FindMapTableData(StageDataManager::instance().GetCachedMap(lamp.stage));
    const auto met = MetBefore(lamp.chapter);
    if (!map) return std::nullopt;
    for (const std::string& id : map->folk) {
        const std::string kind = HurtCauses::KindOf(id);
        const auto before = met.find(kind);
        if (kind == id || before == met.end() || !before->second) continue;
        // Two different fights are compared: the former hero against the plain kind at the earlier
        // lamp, and the present one against this id here. AtOnce then wants several hits before
        // and one now.
        const Hits toFell{former.HitsToFell(*tables.FindMonsterTableData(kind), *before->second),
                          now.HitsToFell(*tables.FindMonsterTableData(id), lamp)};
        const FoeAhead foe{id, lamp.stage, toFell};
        if (foe.Is(AtOnce)) return foe;
    }
    return std::nullopt;
}

std::string FoeAhead::FindWhoFallsAtOnce(const Hero& hero, const StageTableData& lamp) {
    const TableDataManager& tables = TableDataManager::instance();
    const MapTableData* map = tables.FindMapTableData(StageDataManager::instance().GetCachedMap(lamp.stage));
    if (!map) return "";
    // A kind can wait here in several forms under one name. If one form falls in 1 hit and another
    // in 3, the kind is in both sets and isn't named.
    std::set<std::string> falls, stands;
    for (const std::string& id : map->folk)
        if (const MonsterTableData* foe = tables.FindMonsterTableData(id))
            (hero.HitsToFell(*foe, lamp) == 1 ? falls : stands).insert(HurtCauses::KindOf(id));
    const auto who = std::ranges::find_if(falls, [&](const std::string& kind) { return !stands.contains(kind); });
    return who == falls.end() ? "" : GetString("MonsterName_" + *who);
}

/// The next boss is always stronger: "38 hits", then "47", then "56" read as if nothing had been gained. The last one
/// is a measure that he has in his own hands.
std::optional<FoeAhead::BeatenBoss> FoeAhead::FindLastBoss(const Hero& before, const Hero& after) {
    constexpr int kMostTimes = 4;
    const BossAtLamp last = BossAtLamp::AtEndOf(PlayerData::instance().highestPlayChapter - 1);
    const Hits toFell{HitsOfVictory(), HitsOfVictory(after.attack)};
    // Asks for fewer hits than the victory took and also for a felt step from the former attack.
    // After a victory in 31, going from 25 to 24 is no news, since 100 < 250.
    const bool isNews = toFell.after < toFell.before && IsFelt({HitsOfVictory(before.attack), toFell.after});
    // With a factor of 4, 40 to 10 is still told, but 40 to 9 isn't, since 36 < 40.
    if (!last.boss || !isNews || toFell.after * kMostTimes < toFell.before) return std::nullopt;
    return BeatenBoss{GetString(last.arena->nameId), toFell};
}

std::string FoeAhead::TellBoss(const Hero& before, const Hero& after) {
    const PlayerData& player = PlayerData::instance();
    const BossAtLamp next = BossAtLamp::Next();
    // After lost tries against a boss at the very next lamp, only he is spoken of: a change that
    // isn't felt gives an empty text and doesn't fall back on the last boss.
    if (next.boss && LostTries::Count() > 0 && next.lamp->stage == player.highestClearStage + 1)
        return IsFelt({before.HitsToFell(*next.boss, *next.lamp), after.HitsToFell(*next.boss, *next.lamp)})
                   ? GetString("GameUI_BossFallsSooner", GetString(next.arena->nameId))
                   : "";
    const std::optional<BeatenBoss> last = FindLastBoss(before, after);
    return last ? GetString("GameUI_BossTook", last->name, last->toFell.before, last->toFell.after) : "";
}

std::optional<FoeAhead> FoeAhead::Find(const Hero& before, const Hero& after, eCount count) {
    if (!StageManager::Exists() || LiftsFog(after.level)) return std::nullopt;
    const int chapter = StageManager::instance().playChapter;
    // In the fog, or on a road that isn't clear, known stays empty and nobody is left out for
    // having been met before.
    const bool onlyNew = ContentsManager::HasClearRoad(chapter) && !PlayerData::instance().currentChaosMode();
    // Who has come along from earlier roads is stronger here: somebody who fell in one hit there would seem to tell of
    // a weaker hero.
    const auto known = onlyNew ? MetBefore(chapter) : std::map<std::string, const StageTableData*>();
    std::optional<FoeAhead> found;
    AlongTheWalk([&](const StageTableData& lamp, const MapTableData& map) {
        for (const std::string& id : map.folk) {
            const MonsterTableData* foe = TableDataManager::instance().FindMonsterTableData(id);
            if (!foe || known.contains(id)) continue;
            const FoeAhead one{id, lamp.stage, {before.HitsToFell(*foe, lamp), after.HitsToFell(*foe, lamp)}};
            // A former count above kMostParts wouldn't fit the parts of the gauge. The comma
            // stores the foe and then returns true, which ends the walk at the first match.
            if (one.Is(count) && one.toFell.before <= MonsterHPGauge::kMostParts) return found = one, true;
        }
        return false;
    });
    return found;
}
