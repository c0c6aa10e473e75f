#pragma once
#include <memory>
#include <string>

#include "engine/content/assets.h"
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "game/battle/battle_mode.h"

struct AnimationCurveAsset;

/// The front of a battle: what happens in a fight is reported here, and the current mode answers what it makes of it.
/// Not there in scenes without fights.
class BattleManager final : public SceneInstance<BattleManager> {
public:
    static void Describe(Fields& fields);

    std::vector<Ref<SceneObject>> canvases;  // the screens of a fight: made by their first use, but read with this
    // How monsters vanish.
    Asset<AnimationCurveAsset> monsterDieDissolveCurve;
    Asset<AnimationCurveAsset> bossMonsterDieDissolveCurve;
    Ref<SceneObject> monsterDieAshParticlePrefab;
    Ref<SceneObject> blowPrefab;  // where a hero's blow lands, the larger the more it takes
    Ref<SceneObject> hardBlowPrefab;
    Ref<SceneObject> breakPrefab;        // what is left of whom it fells with strength to spare
    Ref<SceneObject> breakInGoldPrefab;  // … and of whom it would not have felled on the last walk
    Ref<SceneObject> manyFallPrefab;     // amid several who fall at once

    // What fights show, made from these templates by whoever shows it.
    Ref<SceneObject> targetCircleObject;
    Ref<SceneObject> targetCircleSleepObject;
    Ref<SceneObject> playerSpawnEffectPrefab;
    Ref<SceneObject> playerLevelUpEffectPrefab;
    Ref<SceneObject> levelPackGainEffectPrefab;
    Ref<SceneObject> healEffectPrefab;
    Ref<SceneObject> lastFoePrefab;   // where the last one of a fight falls
    Ref<SceneObject> lastLampPrefab;  // lit at the end of a chapter
    Ref<SceneObject> fireworksPrefab;
    Ref<SceneObject> ultimateCirclePrefab;
    Ref<SceneObject> monsterHPGaugePrefab;
    Ref<SceneObject> portalPrefab;
    Ref<SceneObject> portalGaugePrefab;
    Ref<SceneObject> portalMoveEffectPrefab;
    Ref<SceneObject> onOffColliderAreaPrefab;
    Ref<SceneObject> diagonalNwayGeneratorPrefab;
    Ref<SceneObject> leftRightNwayGeneratorPrefab;
    Ref<SceneObject> backNwayGeneratorPrefab;

    /// Whoever begins a fight says what it comes to. Replaces what has been so far.
    void Initialize(std::unique_ptr<BattleMode> battleMode) { _currentBattleMode = std::move(battleMode); }
    /// False where there is no battle.
    static bool IsNodeWar() { return Exists() && instance()._currentBattleMode->IsNodeWar(); }
    /// Monsters are there to be fought: the character strikes by itself.
    bool IsAutoPlay() const { return _currentBattleMode->IsAutoPlay(); }
    /// The last foe has fallen: what he and the others had under way hurts nobody any more.
    static bool IsWon() { return Exists() && instance()._currentBattleMode->IsWon(); }
    /// Monsters that the stage waits for.
    int GetSpawnedMonsterCount() const { return _currentBattleMode->GetSpawnedMonsterCount(); }

    // ---- A run
    void OnStartBattle() { _currentBattleMode->OnStartBattle(); }
    /// The old map is about to go.
    void OnPreInstantiateMap() { _currentBattleMode->OnPreInstantiateMap(); }
    void OnLoadedMap() { _currentBattleMode->OnLoadedMap(); }
    /// A map stands, and the player on it.
    void OnSpawnFlag() { _currentBattleMode->OnSpawnFlag(); }
    void OnSpawnMonster(MonsterActor& monsterActor) { _currentBattleMode->OnSpawnMonster(monsterActor); }
    void OnDieMonster(MonsterActor& monsterActor) { _currentBattleMode->OnDieMonster(monsterActor); }
    /// What it leaves behind, or the last of those who belong together.
    void DropFrom(MonsterActor& monsterActor) { _currentBattleMode->DropFrom(monsterActor); }
    /// A spawner or a summons that the stage waited for is done: if no counted monster is left, the stage ends now.
    void CheckDieMonsterList() { _currentBattleMode->CheckDieMonsterList(); }
    void OnDiePlayer(PlayerActor& playerActor) { _currentBattleMode->OnDiePlayer(playerActor); }
    void OnClearStage() { _currentBattleMode->OnClearStage(); }
    /// The player was struck.
    void AddDamageCountOnStage() { _currentBattleMode->AddDamageCountOnStage(); }
    int GetDamageCountOnStage() const { return _currentBattleMode->GetDamageCountOnStage(); }
    /// Earned by quick and clean stages, spent on other choices of perks.
    int GetClearPoint() const { return _currentBattleMode->GetClearPoint(); }
    void AddClearPoint(int add) { _currentBattleMode->AddClearPoint(add); }
    int GetAppliedChallengeRetryBonusClearPoint() const {
        return _currentBattleMode->GetAppliedChallengeRetryBonusClearPoint();
    }
    void ResetAppliedChallengeRetryBonusClearPoint() {
        _currentBattleMode->ResetAppliedChallengeRetryBonusClearPoint();
    }

    // ---- The Far Flats
    void ApplyNodeWarLevelPack(PlayerActor& playerActor) const {
        _currentBattleMode->ApplyNodeWarLevelPack(playerActor);
    }
    void OnSelectedNodeWarLevel(int level) { _currentBattleMode->OnSelectedNodeWarLevel(level); }
    /// Null in other battles.
    const NodeWarTableData* GetSelectedNodeWarTableData() const {
        return _currentBattleMode->GetSelectedNodeWarTableData();
    }
    bool IsFirstClearNodeWar() const { return _currentBattleMode->IsFirstClear(); }
    bool IsSacrificePhase() const { return _currentBattleMode->IsSacrificePhase(); }
    float GetSpawnCountRate(const std::string& monsterId) const {
        return _currentBattleMode->GetSpawnCountRate(monsterId);
    }
    void OnGetSoul(const Vec3& getPosition) { _currentBattleMode->OnGetSoul(getPosition); }
    void OnGetHealOrb(const Vec3& getPosition) { _currentBattleMode->OnGetHealOrb(getPosition); }
    void OnGetSpHealOrb(const Vec3& getPosition) { _currentBattleMode->OnGetSpHealOrb(getPosition); }
    void OnGetBoostOrb(const Vec3& getPosition) { _currentBattleMode->OnGetBoostOrb(getPosition); }
    void OnGetInvincibleOrb(const Vec3& getPosition) { _currentBattleMode->OnGetInvincibleOrb(getPosition); }
    void OnTryActiveExitArea() { _currentBattleMode->OnTryActiveExitArea(); }
    void On10SecondAgoActiveExitArea() { _currentBattleMode->On10SecondAgoActiveExitArea(); }
    void OnSuccessExitArea() { _currentBattleMode->OnSuccessExitArea(); }

    void OnUpdate() override {
        if (_currentBattleMode) _currentBattleMode->Update();
    }

private:
    std::unique_ptr<BattleMode> _currentBattleMode;
};
