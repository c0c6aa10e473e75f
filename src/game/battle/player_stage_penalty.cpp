/*
 * Puts a stage's penalty on the character and tells the player about it.
 * RefreshStagePenaltyAffector looks up the row, replaces the held affectors with the row's and, if
 * an alarm is wanted, starts ShowStagePenalty for a character whose power source is hit. Whether
 * it is hit comes from the tables: PowerSourcesHitBy reads it out of the conditions of the row's
 * affectors. The row kept in currentStagePenaltyTableData also gives the penalty its name and is
 * what a swap hands on to the next character.
 */
#include <algorithm>
#include <cstdlib>

#include "engine/core/scene_object.h"
#include "game/account/client_save_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/condition.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/penalty_text.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"

// What a stage does to whoever plays it.

void PlayerActor::RefreshStagePenaltyAffector(const std::string& stagePenaltyId, bool showAlarm) {
    currentStagePenaltyTableData = nullptr;
    const StagePenaltyTableData* row = TableDataManager::instance().FindStagePenaltyTableData(stagePenaltyId);
    // With an unknown id the current row is already cleared, and the held affectors and the effect
    // are not touched.
    if (!row) return;
    HitParameter hitParameter;
    // The character stands in as the source of the hit: the status base and the copied statuses
    // are both its own.
    hitParameter.statusBase = actorStatus->statusBase();
    SkillProcessor::CopyEtcStatus(hitParameter.statusStructForHitObject, *this);
    ReplaceHeldAffectors(_listStagePenaltyAffector, *affectorProcessor, row->affectorValueId, hitParameter,
                         "Stage Penalty! / StagePenaltyId = " + stagePenaltyId);
    EndStagePenaltyEffect();
    currentStagePenaltyTableData = row;
    if (!showAlarm) return;
    // A swap passes false for the alarm, so it neither writes the saved id nor shows anything.
    ClientSaveData::instance().stagePenalty = stagePenaltyId;
    // Whoever does not feel it has nothing to read.
    if (IsPenaltyForPowerSource(*row, actorId)) Scheduler::Run(ShowStagePenalty(this, row));
}

std::string PlayerActor::GetStagePenaltyName() const {
    return currentStagePenaltyTableData ? TellWhoFitsHere(*currentStagePenaltyTableData, actorId) : "";
}

// Looks at level 1 of each affector value and skips ids without a row. A source named by two
// conditions is listed twice, which does not matter to the "more than none" test in
// IsPenaltyForPowerSource.
std::vector<int> PlayerActor::PowerSourcesHitBy(const StagePenaltyTableData& row) {
    const TableDataManager& tables = TableDataManager::instance();
    std::vector<int> sources;
    for (const std::string& affectorValueId : row.affectorValueId) {
        const auto* level = tables.FindAffectorValueLevelTableData(affectorValueId, 1);
        if (!level) continue;
        for (const std::string& conditionValueId : level->conditionValueId) {
            const ConditionValueTableData* condition = tables.FindConditionValueTableData(conditionValueId);
            // Only an equality condition names a single source: a value of "2" adds 2 to the list,
            // while other comparisons add nothing.
            if (condition && condition->conditionId == Condition::DefenderPowerSource &&
                condition->compareType == Condition::Equal)
                sources.push_back(std::atoi(condition->value.c_str()));
        }
    }
    return sources;
}

bool PlayerActor::IsPenaltyForPowerSource(const StagePenaltyTableData& row, const std::string& actorId) {
    const ActorTableData* actor = TableDataManager::instance().FindActorTableData(actorId);
    return actor && std::ranges::count(PowerSourcesHitBy(row), actor->powerSource) > 0;
}

void PlayerActor::EndStagePenaltyEffect() {
    if (_cachedStagePaneltyEffectTransform) _cachedStagePaneltyEffectTransform->SetActive(false);
    _cachedStagePaneltyEffectTransform = nullptr;
}

/// Read once in a life, and not while he reads how strong he has become: that comes first, and the place has more
/// rooms. Before a boss there is no time for it. Later on the effect alone reminds of what goes on.
Routine PlayerActor::ShowStagePenalty(Ref<PlayerActor> self, const StagePenaltyTableData* row) {
    constexpr const char* kAddress = "StagePaneltyEffect";
    // Asked for without a callback before the wait, so that loading can already go on while the
    // routine sleeps.
    AddressableAssetLoadManager::GetAddressableGameObject(kAddress);
    co_await Seconds(0.2f);
    if (!self || !self->object().activeInHierarchy()) co_return;
    const bool mayRead =
        !BattleToastCanvas::IsShown() && !(StageManager::Exists() && StageManager::instance().bossStage());
    const std::string words = TellWhoFitsHere(*row, self->actorId);
    // IsPenaltyNews comes last, so it is only asked when the toast could be shown and has words.
    if (mayRead && !words.empty() && IsPenaltyNews(*row)) BattleToastCanvas::instance().ShowToast(words, 2.5f);
    AddressableAssetLoadManager::GetAddressableGameObject(kAddress, [self](const Ref<SceneObject>& prefab) {
        // Loading may end much later than the request, so the character is checked once more. The
        // old effect is switched off before the reference to it is overwritten.
        if (!self || !self->object().activeInHierarchy()) return;
        self->EndStagePenaltyEffect();
        self->_cachedStagePaneltyEffectTransform = self->Spawn(prefab, false);
    });
}
