#include <algorithm>

#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/scene_object.h"
#include "game/account/character_data.h"
#include "game/account/client_save_data.h"
#include "game/account/equip_data.h"
#include "game/account/quest_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/delayed_loading_canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/gauges/player_gauge_canvas.h"
#include "game/battle/gauges/skill_slot_canvas.h"
#include "game/battle/growth_lately.h"
#include "game/battle/perks/level_pack_data_manager.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/drops/drop_manager.h"
#include "game/run/battle_mode_processor_base.h"
#include "game/run/gate_pillar.h"
#include "game/run/pause_canvas.h"
#include "game/run/return_scroll_point.h"

// A run that was left goes on: the program was killed, or a lifeline has pulled the player back.

// ---- In the lobby, once the player wants to

void ClientSaveData::MoveToInProgressGame() {
    DelayedLoadingCanvas::Show(true);
    StageDataManager::instance().SetCachedMapData(GetCachedMapData());
    StageManager::instance().ReloadStage(stage());
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    if (const std::string battleActors = battleActorData(); !battleActors.empty())
        battle.SetInProgressBattlePlayerData(battleActors);
    const std::string actorId = battleActor();
    standbySwapBattleActor = !actorId.empty() && actorId != battle.playerActor->actorId;
    if (standbySwapBattleActor) {
        _playerActorPrefab = nullptr;
        AddressableAssetLoadManager::GetAddressableGameObject(
            CharacterData::GetAddressByActorId(actorId),
            [this](const Ref<SceneObject>& prefab) { OnLoadedPlayerActor(prefab); });
    }
    GatePillar::instance().EnterInProgressGame();
}

void ClientSaveData::ChangeBattleActor() {
    const Ref<SceneObject> object = Instantiate(_playerActorPrefab);
    PlayerActor* actor = object ? object->Get<PlayerActor>() : nullptr;
    if (!actor) return;
    BattleInstanceManager::instance().playerActor->object().SetActive(false);
    actor->OnChangedMainCharacter();
    standbySwapBattleActor = false;
}

// ---- In a fight

void BattleModeProcessorBase::RememberDoor() {
    const PlayerActor* player = BattleInstanceManager::instance().playerActor.Get();
    if (!player) return;
    ClientSaveData& save = ClientSaveData::instance();
    save.hpRatioAtDoor = player->actorStatus->GetHPRatio();
    save.spRatioAtDoor = player->actorStatus->GetSPRatio();
    save.bossHpRatio = 1;
}

/// Each loss of his own is saved at once, by his gauge.
void BattleModeProcessorBase::RememberFight() {
    constexpr double kInterval = 0.5;
    if (!_monsterSpawned || _allMonsterDown || Time::now() - _fightRememberedTime < kInterval) return;
    _fightRememberedTime = Time::now();
    ClientSaveData& save = ClientSaveData::instance();
    if (const PlayerActor* player = BattleInstanceManager::instance().playerActor.Get())
        save.spRatio = player->actorStatus->GetSPRatio();
    if (!BossMonsterGaugeCanvas::IsShow()) return;
    save.bossHpRatio = BossMonsterGaugeCanvas::GetHpRatio();
    save.hitsHere = HitsHere::instance().Count();
}

/// All foes stand there again. Whoever has done his boss more harm than he took goes on with both as they were; else
/// the fight begins anew, as he came into it.
void BattleModeProcessorBase::TakeUpFight() {
    ClientSaveData& save = ClientSaveData::instance();
    if (save.monsterAllKill() || save.gatePillar()) return;
    const bool isKnown = save.bossHpRatio() > 0;  // not in runs that an elder version has left
    const float hp = save.hpRatio(), hpAtDoor = isKnown ? save.hpRatioAtDoor() : 1;
    const float boss = isKnown ? save.bossHpRatio() : 1;
    const float bossAtDoor = save.hurtBossStage() == save.stage() ? save.hurtBossHpRatio() : 1;
    if (boss < bossAtDoor && hp * bossAtDoor >= boss * hpAtDoor) {
        save.hurtBossStage = save.stage();
        save.hurtBossHpRatio = boss;
        save.hurtBossHits = save.hitsHere();
        save.hpRatioAtDoor = hp;
        save.spRatioAtDoor = save.spRatio();
    } else {
        save.hpRatio = std::max(hp, hpAtDoor);
        save.spRatio = std::max(save.spRatio(), save.spRatioAtDoor());
    }
}

// ---- In the stage, as soon as it stands

namespace {

/// A well has a sign that says it. Behind a fight there is none.
Routine TellOfLifeline() {
    constexpr float kLooksAround = 1;
    co_await Seconds(kLooksAround);
    if (BattleToastCanvas::Exists()) BattleToastCanvas::instance().ShowToast(ReturnScrollPoint::TellPulledBack(), 3.5f);
}

}  // namespace

void BattleModeProcessorBase::InitializeInProgressGame() {
    ClientSaveData& save = ClientSaveData::instance();
    const bool returned = NextScene::instance().buildReturnScrollUsedScene;
    if (!save.IsLoadingInProgressGame() && !returned) return;
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    PlayerActor& player = *battle.playerActor;

    StageManager::instance().SetLevelExpForInProgressGame(save.exp(), save.heldExp());
    StageManager::instance().SetReturnScrollForInProgressGame();
    // The packs first: what is saved is a share of the health that they give.
    if (const std::string levelPacks = save.levelPackData(); !levelPacks.empty())
        LevelPackDataManager::instance().SetInProgressLevelPackData(levelPacks);
    if (PauseCanvas::IsShown()) PauseCanvas::instance().RefreshGrid();  // he was quicker
    player.actorStatus->SetHpRatio(save.hpRatio());
    player.actorStatus->SetSpRatio(save.spRatio());
    PlayerGaugeCanvas::instance().InitializeGauge(player);
    player.OnChangedSP();
    RestoreDrops();
    _clearPoint = save.clearPoint();
    RestoreChoices();
    QuestData::instance().SetQuestInfoForInProgressGame();
    battle.SetAllyContinuousKillCount(save.allyContinuousKillCount());
    if (!returned) return save.OnFinishLoadGame();
    NextScene::instance().buildReturnScrollUsedScene = false;
    if (save.lastPowerSourceIsWon()) Scheduler::Run(TellOfLifeline());
    ApplyBeginnerHelp(player);  // no battle starts here
}

/// What was won and not yet chosen. The stage is cleared after it, as it would have been.
void BattleModeProcessorBase::RestoreChoices() {
    ClientSaveData& save = ClientSaveData::instance();
    if (!save.monsterAllKill()) {
        // Who has dropped them stands there again.
        save.remainLevelPackCount = 0;
        save.remainNoHitLevelPackCount = 0;
        if (save.gatePillar()) OnClearStage();
        return;
    }
    const int levelUps = save.remainLevelUpCount(), levelPacks = save.remainLevelPackCount();
    const int noHitLevelPacks = save.remainNoHitLevelPackCount();
    if (levelUps + levelPacks + noHitLevelPacks <= 0) {
        if (!save.gatePillar()) Log::Warning("Invalid Client Save Data. Force call OnClearStage.");
        return OnClearStage();
    }
    LevelUpIndicatorCanvas::SetTargetLevelUpCount(levelUps + levelPacks + noHitLevelPacks);
    if (levelUps > 0) LevelUpIndicatorCanvas::Show(true, levelUps, 0, 0);
    if (levelPacks > 0) LevelUpIndicatorCanvas::Show(true, 0, levelPacks, 0);
    if (noHitLevelPacks > 0) LevelUpIndicatorCanvas::Show(true, 0, 0, noHitLevelPacks);
}

void BattleModeProcessorBase::RestoreDrops() {
    ClientSaveData& save = ClientSaveData::instance();
    DropManager& drops = DropManager::instance();
    const std::vector<std::string> equipIds = save.GetCachedDropItemList();
    for (const std::string& equipId : equipIds) drops.AddDropItem(equipId);
    drops.droppedStageItemCount = int(equipIds.size());
    drops.droppedLengendItemCount = int(std::count_if(equipIds.begin(), equipIds.end(), [](const std::string& equipId) {
        const EquipTableData* row = TableDataManager::instance().FindEquipTableData(equipId);
        return row && EquipData::IsUseLegendKey(*row);
    }));
    drops.AddDropGold(save.dropGold());
    drops.AddDropSeal(save.dropSeal());
}
