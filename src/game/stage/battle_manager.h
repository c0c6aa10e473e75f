#pragma once
#include "engine/content/assets.h"
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class MonsterActor;
class PlayerActor;
struct AnimationCurveAsset;
struct NodeWarTableData;

/// The front of a battle: what happens in a fight is reported here, and the current mode answers what it makes of it.
/// Not there in scenes without fights.
class BattleManager final : public SceneInstance<BattleManager> {
public:
    static void Describe(Fields& fields);

    // The screens of a fight. Each is made when it is first asked for.
    Ref<SceneObject> playerHPGaugePrefab;
    Ref<SceneObject> bossMonsterHPGaugePrefab;
    Ref<SceneObject> skillSlotCanvasPrefab;
    Ref<SceneObject> damageCanvasPrefab;
    Ref<SceneObject> battleToastCanvasPrefab;
    Ref<SceneObject> floatingDamageTextRootCanvasPrefab;
    Ref<SceneObject> playerIgnoreEvadeCanvasPrefab;
    Ref<SceneObject> playerIndicatorPrefab;
    Ref<SceneObject> levelUpIndicatorPrefab;
    Ref<SceneObject> levelPackGainEffectPrefab;
    Ref<SceneObject> pauseCanvasPrefab;
    Ref<SceneObject> battleResultPrefab;
    // How monsters vanish.
    Asset<AnimationCurveAsset> monsterDieDissolveCurve;
    Asset<AnimationCurveAsset> bossMonsterDieDissolveCurve;
    Ref<SceneObject> monsterDieAshParticlePrefab;

    // What fights show, made from these templates by whoever shows it.
    Ref<SceneObject> targetCircleObject;
    Ref<SceneObject> targetCircleSleepObject;
    Ref<SceneObject> playerSpawnEffectPrefab;
    Ref<SceneObject> healEffectPrefab;
    Ref<SceneObject> ultimateCirclePrefab;
    Ref<SceneObject> rangeIndicatorPrefab;
    Ref<SceneObject> monsterHPGaugePrefab;
    Ref<SceneObject> portalPrefab;
    Ref<SceneObject> onOffColliderAreaPrefab;
    Ref<SceneObject> diagonalNwayGeneratorPrefab;
    Ref<SceneObject> leftRightNwayGeneratorPrefab;
    Ref<SceneObject> backNwayGeneratorPrefab;

    /// False where there is no battle.
    static bool IsNodeWar();
    bool IsAutoPlay() const;
    bool IsSacrificePhase() const;
    /// Monsters that the stage waits for.
    int GetSpawnedMonsterCount() const;
    float GetSpawnCountRate(const std::string& monsterId) const;
    const NodeWarTableData* GetSelectedNodeWarTableData() const;
    bool IsFirstClearNodeWar() const;

    /// A map stands, and the player on it.
    void OnSpawnFlag();
    void OnSpawnMonster(MonsterActor& monsterActor);
    void OnDieMonster(MonsterActor& monsterActor);
    /// A spawner or a summons that the stage waited for is done: if no counted monster is left, the stage ends now.
    void CheckDieMonsterList();
    void OnDiePlayer(PlayerActor& playerActor);
    /// The player was struck.
    void AddDamageCountOnStage();
};
