#pragma once
#include <string>

#include "engine/core/math.h"
#include "engine/core/ref.h"
#include "engine/core/routine.h"
#include "game/stage/chapter_traps.h"

class MonsterActor;
class PlayerActor;
class SceneObject;
struct NodeWarTableData;

/// What a fight comes to. This one carries a run through a chapter: it counts the monsters of each stage, clears it
/// when all are down, and ends the run. Other modes derive from it; BattleManager passes them everything that happens.
class BattleModeProcessorBase {
public:
    virtual ~BattleModeProcessorBase() = default;

    virtual void Update();
    virtual void OnStartBattle();
    virtual void OnLoadedMap();
    virtual void OnSpawnMonster(MonsterActor& monsterActor);
    virtual void OnDiePlayer(PlayerActor& playerActor);
    virtual void OnDieMonster(MonsterActor& monsterActor);
    virtual bool IsAutoPlay() const;

    // The Far Flats alone.
    virtual void OnSelectedNodeWarLevel(int /*level*/) {}
    virtual const NodeWarTableData* GetSelectedNodeWarTableData() const { return nullptr; }
    virtual bool IsFirstClear() const { return false; }
    virtual bool IsSacrificePhase() const { return false; }
    virtual float GetSpawnCountRate(const std::string& /*monsterId*/) const { return 0; }
    virtual void OnGetSoul(const Vec3& /*getPosition*/) {}
    virtual void OnGetHealOrb(const Vec3& /*getPosition*/) {}
    virtual void OnGetSpHealOrb(const Vec3& /*getPosition*/) {}
    virtual void OnGetBoostOrb(const Vec3& /*getPosition*/) {}
    virtual void OnGetInvincibleOrb(const Vec3& /*getPosition*/) {}
    virtual void OnTryActiveExitArea() {}
    virtual void On10SecondAgoActiveExitArea() {}
    virtual void OnSuccessExitArea() {}

    // ---- The same in every mode
    void OnPreInstantiateMap();
    void OnSpawnFlag();
    void OnClearStage();
    /// A spawner or a summons has come to its end: the stage may have waited for nothing else.
    void CheckDieMonsterList();
    int GetSpawnedMonsterCount() const { return _monsterSpawnCount; }
    int GetDamageCountOnStage() const { return _damageCountInStage; }
    void AddDamageCountOnStage() { ++_damageCountInStage; }
    int GetClearPoint() const { return _clearPoint; }
    void AddClearPoint(int add);
    int GetAppliedChallengeRetryBonusClearPoint() const { return _appliedChallengeRetryBonusClearPoint; }
    void ResetAppliedChallengeRetryBonusClearPoint() { _appliedChallengeRetryBonusClearPoint = 0; }

protected:
    int _monsterSpawnCount = 0;  // of this stage, not yet dead
    int _damageCountInStage = 0;
    int _clearPoint = 0;
    bool _endProcess = false;
    float _endProcessWaitRemainTime = 0;

private:
    void ApplyBeginnerHelp(PlayerActor& player);
    void ApplyStagePenalty(PlayerActor& player);
    static void FireStartStageEvents(PlayerActor& player);
    bool IsAllMonsterDown() const;
    void OnMissedEnd();
    void UpdateSummonMonsterSpawn();
    void OnDieMonsterList();
    void GiveClearPoints();
    static void ShowGatePillar();
    static void ShowLastLamp();

    // The end of the run.
    void StartEndProcess(float wait);
    void UpdateEndProcess();
    void SendEndGame();
    static void PrepareReturnScroll(PlayerActor& playerActor);

    /// Puts a saved run back into the stage that has just begun.
    void InitializeInProgressGame();
    void RestoreChoices(PlayerActor& player);
    static void RestoreDrops();

    static constexpr float SummonMonsterSpawnCheckDelay = 1;

    bool _mapLoaded = false;
    bool _monsterSpawned = false;
    bool _allMonsterDown = false;
    float _checkMonsterCountRemainTime = 0;
    int _monsterCountZeroStreakCount = 0;
    double _spawnFlagStartTime = 0;
    int _appliedChallengeRetryBonusClearPoint = 0;
    int _lastCheckedStageForTrap = -1;
    Ref<SceneObject> _powerSourceObject;
    ChapterTraps _traps;
};
