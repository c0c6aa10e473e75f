/*
 * Reads from the tables what a level pack waits for and whether two packs help each other. A pack
 * is judged by its first affector alone: the kind says what it does, and the values of its level 1
 * say the rest. CauseOf and Feeds build on that, and FitsBuild holds a pack against all that the
 * hero has. Nothing is stored here, so each answer follows the tables and the hero's packs as they
 * are now.
 */
#include "game/battle/perks/level_pack_cause.h"

#include <algorithm>
#include <array>

#include "game/basics/table_data_manager.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/perks/level_pack_data_manager.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"

namespace {

// The row must name at least one affector value, as front() needs one. Level 1 is read however
// often the pack was taken.
const AffectorValueLevelTableData* EffectOf(const LevelPackTableData& row) {
    return TableDataManager::instance().FindAffectorValueLevelTableData(row.affectorValueId.front(), 1);
}

eLevelPackCause CauseOfEvent(int event) {
    switch (event) {
        case CallAffectorValueAffector::OnStrike:
            return eLevelPackCause::Strike;
        case CallAffectorValueAffector::OnCritical:
            return eLevelPackCause::Critical;
        case CallAffectorValueAffector::OnKill:
            return eLevelPackCause::Kill;
        case CallAffectorValueAffector::OnDamage:
            return eLevelPackCause::Hurt;
        case CallAffectorValueAffector::OnUltimate:
            return eLevelPackCause::Ultimate;
        default:
            return eLevelPackCause::None;
    }
}

eAffectorType KindOf(const LevelPackTableData& row) {
    return eAffectorType(
        TableDataManager::instance().FindAffectorValueTableData(row.affectorValueId.front())->affectorId);
}

/// His own strikes, only more of them or elsewhere.
bool AddsShots(const LevelPackTableData& row) {
    using enum eAffectorType;
    constexpr std::array kAdding = {MonsterThroughHitObject, RicochetHitObject,     BounceWallQuadHitObject,
                                    ParallelHitObject,       DiagonalNwayGenerator, LeftRightNwayGenerator,
                                    BackNwayGenerator,       RepeatHitObject};
    // StrikeForm is missing from the list above because its kind alone doesn't settle it: only
    // some of its rows add strikes, and their values tell which.
    if (KindOf(row) == StrikeForm) return EffectOf(row)->iValue2 > 0 || EffectOf(row)->iValue3 == 1;  // or come back
    return std::ranges::count(kAdding, KindOf(row)) > 0;
}

// For this kind iValue1 holds the status that changes. Only that is compared, not by how much.
bool Raises(const LevelPackTableData& row, eActorStatus status) {
    return KindOf(row) == eAffectorType::ChangeActorStatus && EffectOf(row)->iValue1 == int(status);
}

}  // namespace

eLevelPackCause CauseOf(const LevelPackTableData& row) {
    switch (KindOf(row)) {
        case eAffectorType::CallAffectorValue:
            // The kind only says that something is called on an event; which event stands in
            // iValue3.
            return CauseOfEvent(EffectOf(row)->iValue3);
        case eAffectorType::AttackWeightHitObject:
            return eLevelPackCause::Strike;
        case eAffectorType::CreateHitObjectMoving:
            return eLevelPackCause::Steps;
        default:
            return eLevelPackCause::None;
    }
}

bool Feeds(const LevelPackTableData& feeder, const LevelPackTableData& fed) {
    // Faster attacks count like added shots: either way more strikes land in the same time.
    const bool moreStrikes = AddsShots(feeder) || Raises(feeder, eActorStatus::AttackSpeedAddRate);
    switch (CauseOf(fed)) {
        case eLevelPackCause::Strike:
            return moreStrikes;
        case eLevelPackCause::Critical:
            return moreStrikes || Raises(feeder, eActorStatus::CriticalPower);
        case eLevelPackCause::Ultimate:
            return Raises(feeder, eActorStatus::SpGainAddRate) || KindOf(feeder) == eAffectorType::HealSpOnHit;
        default:
            // Kills, steps and hurts are fed by nothing, nor is a pack without a cause.
            return false;
    }
}

int CountAddedStrikes(const PlayerActor& playerActor) {
    int count = 0;
    // A pack taken three times adds 3 here, while CountOfKind counts it once.
    for (const auto& [id, pack] : playerActor.skillProcessor->dicLevelPack())
        if (AddsShots(*TableDataManager::instance().FindLevelPackTableData(id))) count += pack.stackCount;
    return count;
}

int CountOfKind(std::string_view kind, const PlayerActor& playerActor) {
    return int(std::ranges::count_if(playerActor.skillProcessor->dicLevelPack(), [&](const auto& pack) {
        return TableDataManager::instance().FindLevelPackTableData(pack.first)->kind == kind;
    }));
}

bool FitsBuild(const LevelPackTableData& row, const PlayerActor& playerActor) {
    const eLevelPackCause cause = CauseOf(row);
    // Partners named in the tables are enough by themselves; causes are only compared when there
    // are none.
    return !LevelPackDataManager::FindPartners(row, playerActor).empty() ||
           std::ranges::any_of(playerActor.skillProcessor->dicLevelPack(), [&](const auto& pack) {
               const LevelPackTableData& own = *TableDataManager::instance().FindLevelPackTableData(pack.first);
               // The pack itself is left out, or a second copy would fit merely by sharing its own
               // cause. Feeding has a direction, so both are tried. None is no common cause, else
               // all packs without one would fit each other.
               return own.levelPackId != row.levelPackId &&
                      (Feeds(row, own) || Feeds(own, row) || (cause != eLevelPackCause::None && cause == CauseOf(own)));
           });
}
