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

StageManager::LevelProgress StageManager::FindLevel(int exp) const {
    const auto rows = TableDataManager::instance().stageExpTable.dataArray;
    const int maxLevel = GetMaxStageLevel();
    for (std::size_t i = std::size_t(_playerLevel); i < rows.size(); ++i) {
        if (exp < rows[i].requiredAccumulatedExp)
            return {rows[i].level - 1, float(exp - rows[i - 1].requiredAccumulatedExp) / float(rows[i].requiredExp)};
        if (rows[i].level >= maxLevel) break;
    }
    return {maxLevel, 1};
}

/// What he has earned beyond his level moves it, too: else it would stand at its end until all of that is given. So it
/// would where that is enough for the last skill: then it says how much he has been given.
float StageManager::FillOfBar() const {
    const int earned = _playerExp + _heldExp;
    const auto [level, fill] = FindLevel(earned);
    return _heldExp > 0 && level == GetMaxStageLevel() ? float(_playerExp) / float(earned) : fill;
}

namespace {

/// The most experience with which somebody has not reached that level.
int ExpBelow(int level) {
    const auto rows = TableDataManager::instance().stageExpTable.dataArray;
    const auto row = std::ranges::find(rows, level, &StageExpTableData::level);
    return row == rows.end() ? std::numeric_limits<int>::max() : row->requiredAccumulatedExp - 1;
}

}  // namespace

/// Nobody reads a second choice in a row. Where foes march without end, somebody slow could gain a whole walk's levels:
/// what goes beyond one is lost. What many lamps in one room have brought is not: the next fights give it to him. So they
/// do where a boss leaves a skill.
void StageManager::AddExp(int exp, bool isChoiceNext) {
    if (_playerLevel == GetMaxStageLevel()) return;
    const int lamps = NextStage() - playStage;
    _playerExp += std::min(exp, ExpBelow(_playerLevel + lamps + 1) - _playerExp) + _heldExp;
    const int most = ExpBelow(_playerLevel + (isChoiceNext ? 1 : 2));
    _heldExp = std::max(_playerExp - most, 0);
    _playerExp -= _heldExp;
    const int reached = FindLevel(_playerExp).level;
    needLevelUpCount = reached - _playerLevel;
    if (LobbyExpGauge::Exists()) LobbyExpGauge::instance().RefreshExpPercent(FillOfBar(), needLevelUpCount);
    if (needLevelUpCount == 0) return;
    _playerLevel = reached;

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

void StageManager::SetLevelExpForInProgressGame(int exp, int heldExp) {
    _playerExp = exp;
    _heldExp = heldExp;
    const int reached = FindLevel(_playerExp).level;
    if (LobbyExpGauge::Exists()) LobbyExpGauge::instance().SetLevelExp(reached, FillOfBar());
    if (std::exchange(_playerLevel, reached) != reached)
        BattleInstanceManager::instance().playerActor->skillProcessor->CheckAllExclusiveLevelPack();
}
