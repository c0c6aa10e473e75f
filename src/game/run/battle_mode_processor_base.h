#pragma once
#include <string>

#include "engine/core/math.h"
#include "engine/core/ref.h"
#include "engine/core/routine.h"
#include "game/battle/battle_mode.h"
#include "game/run/chapter_traps.h"

class MonsterActor;
class PlayerActor;
class SceneObject;

/// What a fight comes to. This one carries a run through a chapter: it counts the monsters of each stage, clears it
/// when all are down, and ends the run. Other modes derive from it; BattleManager passes them everything that happens.
class BattleModeProcessorBase : public BattleMode {
public:
    void Update() override;
    void OnStartBattle() override;
    void OnLoadedMap() override;
    void OnSpawnMonster(MonsterActor& monsterActor) override;
    void OnDiePlayer(PlayerActor& playerActor) override;
    void OnDieMonster(MonsterActor& monsterActor) override;
    bool IsAutoPlay() const override;
    bool IsWon() const override { return _allMonsterDown; }

    // ---- The same in every mode
    void OnPreInstantiateMap() override;
    void OnSpawnFlag() override;
    void OnClearStage() override;
    /// A spawner or a summons has come to its end: the stage may have waited for nothing else.
    void CheckDieMonsterList() override;
    void DropFrom(MonsterActor& monsterActor) override;
    int GetSpawnedMonsterCount() const override { return _monsterSpawnCount; }
    int GetDamageCountOnStage() const override { return _damageCountInStage; }
    void AddDamageCountOnStage() override;
    int GetClearPoint() const override { return _clearPoint; }
    void AddClearPoint(int add) override;
    int GetAppliedChallengeRetryBonusClearPoint() const override { return _appliedChallengeRetryBonusClearPoint; }
    void ResetAppliedChallengeRetryBonusClearPoint() override { _appliedChallengeRetryBonusClearPoint = 0; }

protected:
    int _monsterSpawnCount = 0;  // of this stage, not yet dead
    int _damageCountInStage = 0;
    int _clearPoint = 0;
    bool _endProcess = false;
    float _endProcessWaitRemainTime = 0;
    double _endBegan = 0;

    void HurryEnd() const;

private:
    void ApplyBeginnerHelp(PlayerActor& player);
    void ApplyStagePenalty(PlayerActor& player);
    static void FireStartStageEvents(PlayerActor& player);
    bool IsAllMonsterDown() const;
    void OnMissedEnd();
    void UpdateSummonMonsterSpawn();
    void OnDieMonsterList();
    void GiveClearPoints(bool isChoiceNext);
    static void ShowGatePillar();
    static void ShowLastLamp();
    static void ShowPrizeLamp();
    static void DropForLampsInPassing(MonsterActor& foe, bool isLast);
    static void TieLineHere();

    // The end of the run.
    void StartEndProcess(float wait);
    void UpdateEndProcess();
    void SendEndGame();
    static void PrepareReturnScroll(PlayerActor& playerActor);
    static void RememberHurtBoss();
    static void HurtBossAgain();

    // What makes a run that was cut short in a fight go on fairly.
    static void RememberDoor();
    void RememberFight();
    static void TakeUpFight();

    /// Puts a saved run back into the stage that has just begun.
    void InitializeInProgressGame();
    void RestoreChoices();
    static void RestoreDrops();

    static constexpr float SummonMonsterSpawnCheckDelay = 1;

    bool _mapLoaded = false;
    bool _monsterSpawned = false;
    bool _allMonsterDown = false;
    float _checkMonsterCountRemainTime = 0;
    int _monsterCountZeroStreakCount = 0;
    double _spawnFlagStartTime = 0;
    double _fightRememberedTime = 0;
    int _appliedChallengeRetryBonusClearPoint = 0;
    int _lastCheckedStageForTrap = -1;
    Ref<SceneObject> _powerSourceObject;
    ChapterTraps _traps;
};
