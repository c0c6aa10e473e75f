#include "game/battle/foe_ahead.h"

#include <algorithm>
#include <set>
#include <sstream>

#include "game/account/character_data.h"
#include "game/account/contents_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/damage_affectors.h"
#include "game/battle/gentle_blows.h"

namespace {

/// What a rating stands for.
float AttackOf(float rating) {
    return StatusBase::GrowAttack(1, rating - StatusBase::GetDisplayAttack(1));
}

float MaxHpOf(float rating) {
    return StatusBase::GrowMaxHp(1, rating - StatusBase::GetDisplayMaxHp(1));
}

struct Road {
    std::optional<FoeAhead> anybody;
    std::vector<FoeAhead> sooner;  // fall so after the growth, at the first lamp where somebody does
    std::vector<FoeAhead> few;     // the same of those who fall in few hits
};

/// Foes who have come along from earlier roads are stronger here: somebody who fell in one hit there would seem to tell
/// of a weaker hero.
Road LookAlong(int chapter, bool isFog, const FoeAhead::Hero& before, const FoeAhead::Hero& after) {
    constexpr int kFew = 6;  // can be counted in a fight
    const bool newIsMet = ContentsManager::HasClearRoad(chapter);
    const TableDataManager& tables = TableDataManager::instance();
    const ChapterTableData* row = tables.FindChapterTableData(chapter);
    Road road;
    const int lamps = !row ? 0 : isFog ? row->maxChaosStage : row->maxStage;
    for (int later = 0; road.few.empty() && later < lamps; ++later) {
        const bool isFirst = road.sooner.empty();
        std::istringstream folk(tables.GetGlobalConstantString("Folk"));
        std::set<std::string> known;
        std::string id;
        for (int place = 0, first = 0; folk >> place >> first >> id;) {
            if (place < chapter) known.insert(id);
            if (place != chapter || (newIsMet && known.contains(id))) continue;
            const StageTableData* stage = tables.FindStageTableData(chapter, first + later, isFog);
            const MonsterTableData* foe = tables.FindMonsterTableData(id);
            if (!stage || !foe) continue;
            const FoeAhead one{id, {before.HitsToFell(*foe, *stage), after.HitsToFell(*foe, *stage)}};
            if (!road.anybody) road.anybody = one;
            if (!one.FallsSooner()) continue;
            if (isFirst) road.sooner.push_back(one);
            if (one.toFell.before <= kFew) road.few.push_back(one);
        }
    }
    return road;
}

}  // namespace

FoeAhead::Hero FoeAhead::Hero::Of(const CharacterData& grown) {
    float attack = 0, hp = 0;
    ActorStatus::GetDisplayValueOf(grown, attack, hp);
    return Rated(grown, attack, hp);
}

FoeAhead::Hero FoeAhead::Hero::Rated(const CharacterData& hero, float attackRating, float hpRating) {
    return {hero.actorId, hero.powerLevel, AttackOf(attackRating), MaxHpOf(hpRating)};
}

int FoeAhead::Hero::HitsToFell(const MonsterTableData& foe, const StageTableData& lamp) const {
    const TableDataManager& tables = TableDataManager::instance();
    const ChapterTableData* chapter = tables.FindChapterTableData(lamp.chapter);
    const float ofTools = TimeSpaceData::instance().cachedEquipStatusList().Get(
        foe.boss ? eActorStatus::BossMonsterDamageIncreaseAddRate : eActorStatus::NormalMonsterDamageIncreaseAddRate);
    const float hit = BaseDamageAffector::PlainHit(actorId, attack, ofTools,
                                                   chapter ? chapter->standardPowerLevel - float(level) : 0);
    const float hp = lamp.standardHp * foe.multiHp;
    const bool isLimited = foe.boss && !ContentsManager::HasClearRoad(lamp.chapter);
    const float most = isLimited ? hp * tables.GetGlobalConstantFloat("OpenWaterBossHitLimit") : hp;
    return BaseDamageAffector::CountHits(hp, std::min(hit, most));
}

int FoeAhead::Hero::HitsToBear(const StageTableData& lamp) const {
    const ChapterTableData* road = TableDataManager::instance().FindChapterTableData(lamp.chapter);
    const float gap = road ? road->standardPowerLevel - float(level) : 0;
    const float blow =
        lamp.standardAtk * (gap > 0 ? BaseDamageAffector::AdjustAttackByStandardPowerLevel_Monster(gap) : 1);
    return BaseDamageAffector::CountHits(1, LimitBlow(blow / maxHp, GentleBlows::MostOfOne(lamp.chapter)));
}

std::string FoeAhead::TellStand(const Hero& before, const Hero& after) {
    const PlayerData& player = PlayerData::instance();
    const TableDataManager& tables = TableDataManager::instance();
    const int chapter = player.selectedChapter;
    const bool isFog = player.currentChaosMode();
    const ChapterTableData* road = tables.FindChapterTableData(chapter);
    for (int lamp = !road ? 0 : isFog ? road->maxChaosStage : road->maxStage; lamp > 0; --lamp) {
        const StageTableData* stage = tables.FindStageTableData(chapter, lamp, isFog);
        const int hits = stage ? after.HitsToBear(*stage) : 0, hitsBefore = stage ? before.HitsToBear(*stage) : 0;
        if (hits > hitsBefore)
            return GetString("GameUI_LastsLonger", CharacterData::GetLowNameByActorId(after.actorId), hits, hitsBefore);
    }
    return "";
}

std::string FoeAhead::name() const {
    return GetString("MonsterName_" + monsterId);
}

std::string FoeAhead::TellFall() const {
    return GetString(toFell.after == 1 ? "GameUI_FallsAtOnce" : "GameUI_FallsSooner", name(), toFell.after,
                     toFell.before);
}

std::optional<FoeAhead> FoeAhead::Find(const Hero& before, const Hero& after) {
    const PlayerData& player = PlayerData::instance();
    const Road next = LookAlong(player.selectedChapter, player.currentChaosMode(), before, after);
    Road walked = next;
    for (int easier = player.selectedChapter - 1; walked.few.empty() && easier > 0; --easier)
        walked = LookAlong(easier, false, before, after);
    const std::vector<FoeAhead>& told = walked.few.empty() ? next.sooner : walked.few;
    if (told.empty()) return next.anybody;
    return told[std::size_t(after.level) % told.size()];  // one level after the other tells of somebody else
}
