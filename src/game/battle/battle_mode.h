#pragma once
#include <string>

#include "engine/core/math.h"

class MonsterActor;
class PlayerActor;
struct NodeWarTableData;

/// What a fight comes to. BattleManager passes it everything that happens, and asks it: a run through a chapter is one
/// mode, the Far Flats are another.
class BattleMode {
public:
    /// How far from the player monsters appear on the Far Flats.
    static constexpr float SpawnDistance = 16;

    virtual ~BattleMode() = default;

    virtual void Update() = 0;
    virtual void OnStartBattle() = 0;
    virtual void OnPreInstantiateMap() = 0;
    virtual void OnLoadedMap() = 0;
    virtual void OnSpawnFlag() = 0;
    virtual void OnSpawnMonster(MonsterActor& monsterActor) = 0;
    virtual void OnDieMonster(MonsterActor& monsterActor) = 0;
    virtual void DropFrom(MonsterActor& monsterActor) = 0;
    virtual void CheckDieMonsterList() = 0;
    virtual void OnDiePlayer(PlayerActor& playerActor) = 0;
    virtual void OnClearStage() = 0;
    virtual bool IsAutoPlay() const = 0;
    /// Nobody is left to fight here: from now on nothing hurts.
    virtual bool IsWon() const { return false; }
    virtual int GetSpawnedMonsterCount() const = 0;
    virtual int GetDamageCountOnStage() const = 0;
    virtual void AddDamageCountOnStage() = 0;
    virtual int GetClearPoint() const = 0;
    virtual void AddClearPoint(int add) = 0;
    virtual int GetAppliedChallengeRetryBonusClearPoint() const = 0;
    virtual void ResetAppliedChallengeRetryBonusClearPoint() = 0;

    // ---- The Far Flats alone
    virtual bool IsNodeWar() const { return false; }
    /// What every character has there.
    virtual void ApplyNodeWarLevelPack(PlayerActor& /*playerActor*/) const {}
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
};
