#include <algorithm>
#include <limits>

#include "engine/core/log.h"
#include "engine/core/scene_object.h"
#include "game/account/client_save_data.h"
#include "game/basics/dialogs/flash_canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/heal_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/lobby_exp_gauge.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"

// The player's level in a run.

int StageManager::GetMaxStageLevel() {
    return BattleInstanceManager::instance().GetCachedGlobalConstantInt("MaxStageLevel");
}

StageManager::LevelProgress StageManager::FindLevel() const {
    const auto rows = TableDataManager::instance().stageExpTable.dataArray;
    const int maxLevel = GetMaxStageLevel();
    for (std::size_t i = std::size_t(_playerLevel); i < rows.size(); ++i) {
        if (_playerExp < rows[i].requiredAccumulatedExp)
            return {rows[i].level - 1,
                    float(_playerExp - rows[i - 1].requiredAccumulatedExp) / float(rows[i].requiredExp)};
        if (rows[i].level >= maxLevel) break;
    }
    return {maxLevel, 1};
}

/// Where foes march without end, somebody slow could gain a whole walk's levels. Who has to choose a third time in a
/// row no longer reads what he chooses.
int StageManager::LimitExpOfRoom() const {
    constexpr int kMostLevels = 2;  // for each lamp
    const int beyond = _playerLevel + kMostLevels * (NextStage() - playStage) + 1;
    const auto rows = TableDataManager::instance().stageExpTable.dataArray;
    const auto row = std::ranges::find(rows, beyond, &StageExpTableData::level);
    return row == rows.end() ? std::numeric_limits<int>::max() : row->requiredAccumulatedExp - 1;
}

void StageManager::AddExp(int exp) {
    if (_playerLevel == GetMaxStageLevel()) return;
    _playerExp = std::min(_playerExp + exp, LimitExpOfRoom());
    const LevelProgress progress = FindLevel();
    needLevelUpCount = progress.level - _playerLevel;
    if (LobbyExpGauge::Exists()) LobbyExpGauge::instance().RefreshExpPercent(progress.fill, needLevelUpCount);
    if (needLevelUpCount == 0) return;
    _playerLevel = progress.level;

    BattleInstanceManager& battle = BattleInstanceManager::instance();
    PlayerActor& player = *battle.playerActor;
    HealAffector::Apply(player,
                        float(needLevelUpCount) * (battle.GetCachedGlobalConstantFloat("LevelUpHeal") +
                                                   player.actorStatus->GetValue(eActorStatus::LevelUpHealAddRate)));
    if (BattleManager::Exists())
        battle.GetCachedObject(BattleManager::instance().playerLevelUpEffectPrefab, player.transform().position(),
                               kNoRotation, &player.object());
    if (LobbyExpGauge::Exists()) LobbyExpGauge::instance().RefreshLevelText(_playerLevel);

    GrantExclusiveLevelPacks(needLevelUpCount);
    LevelUpIndicatorCanvas::Show(true, needLevelUpCount, 0, 0);
    ClientSaveData::instance().remainLevelUpCount = needLevelUpCount;
    FlashCanvas::Flash(0.333f, 1);
}

void StageManager::GrantExclusiveLevelPacks(int count) {
    PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    for (int level = _playerLevel - count + 1; level <= _playerLevel; ++level) {
        const std::string* levelPackId = TableDataManager::instance().FindActorLevelPackByLevel(player.actorId, level);
        if (!levelPackId || levelPackId->empty()) continue;
        player.skillProcessor->AddLevelPack(*levelPackId, true, level);
        LevelUpIndicatorCanvas::ShowExclusive(true, *levelPackId);
    }
}

void StageManager::SetLevelExpForInProgressGame(int exp) {
    _playerExp = exp;
    const LevelProgress progress = FindLevel();
    if (LobbyExpGauge::Exists()) LobbyExpGauge::instance().SetLevelExp(progress.level, progress.fill);
    if (std::exchange(_playerLevel, progress.level) != progress.level)
        BattleInstanceManager::instance().playerActor->skillProcessor->CheckAllExclusiveLevelPack();
}
