#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "engine/physics/layers.h"
#include "game/basics/instance_pool.h"

class Actor;
class AffectorProcessor;
class AttackIndicator;
class BeamRenderer;
class BoltRenderer;
class Collider;
class ContinuousHitObjectGeneratorBase;
class Ground;
class HitObject;
class LineRenderer;
class MonsterActor;
class OnOffColliderArea;
class PlayerActor;
class Portal;
class PositionBuffAffector;
class SequentialMonster;
class Team;
class TeleportedAffector;
struct BattleLookups;
struct MapTableData;
struct MeHitObject;
struct StageTableData;

/// The service that every part of a fight stands on: pools of scene objects, what colliders belong to, parsed texts and
/// table rows, the live monsters and the characters of the run.
///
/// Whoever takes an object from a pool gives it back by switching it off.
class BattleInstanceManager final : public SceneService<BattleInstanceManager> {
public:
    static constexpr int bulletFlyingAgentTypeID = -562324683;

    BattleInstanceManager();
    ~BattleInstanceManager() override;

    // ---- Pools
    Ref<SceneObject> GetCachedObject(const Ref<SceneObject>& prefab, const Vec3& position, const Quat& rotation,
                                     SceneObject* parent = nullptr);
    Ref<SceneObject> GetCachedObject(const Ref<SceneObject>& prefab, SceneObject* parent);
    Ref<HitObject> GetCachedHitObject(const Ref<SceneObject>& prefab, const Vec3& position, const Quat& rotation,
                                      SceneObject* parent = nullptr);
    Ref<HitObject> GetEmptyHitObject(const Vec3& position, const Quat& rotation);
    Ref<ContinuousHitObjectGeneratorBase> GetContinuousHitObjectGenerator(const Ref<SceneObject>& prefab,
                                                                          const Vec3& position, const Quat& rotation,
                                                                          SceneObject* parent = nullptr);
    /// A bare object that only marks a place.
    Ref<SceneObject> GetEmptyTransform(const Vec3& position, const Quat& rotation);
    Ref<LineRenderer> GetCachedLineRenderer(const Ref<SceneObject>& prefab, const Vec3& position, const Quat& rotation,
                                            SceneObject* parent = nullptr);
    Ref<BeamRenderer> GetCachedRayDesigner(const Ref<SceneObject>& prefab, const Vec3& position, const Quat& rotation,
                                           SceneObject* parent = nullptr);
    Ref<BoltRenderer> GetCachedLightningBoltPrefabScript(const Ref<SceneObject>& prefab, const Vec3& position,
                                                         const Quat& rotation, SceneObject* parent = nullptr);
    Ref<AttackIndicator> GetCachedAttackIndicator(const Ref<SceneObject>& prefab, const Vec3& position,
                                                  const Quat& rotation, SceneObject* parent = nullptr);
    Ref<Portal> GetCachedPortal(const Vec3& position, const Quat& rotation);
    void OnOpenedPortal(Portal& portal);
    Ref<OnOffColliderArea> GetCachedOnOffColliderArea(const Vec3& position, const Quat& rotation);

    // ---- Swept when the map changes
    void OnInitializeHitObject(HitObject& hitObject, Collider* collider);
    void OnFinalizeHitObject(HitObject& hitObject, Collider* collider);
    void FinalizeAllHitObject();
    /// They leave nothing behind.
    void FinalizeAllMonsters();
    /// Nobody is left who shot them.
    void FinalizeHitObjectOfFoes();
    /// What is left of that attacker's earlier hits, all or those of one description, but for the last `kept` ones.
    void FinalizeHitObjectOf(const Actor& attacker, const MeHitObject* meHit = nullptr, int kept = 0);
    /// Whether something of the foes lies there that hurts whoever steps on it.
    bool IsBurning(const Vec3& place) const;
    void AddHitObjectMoving(HitObject& hitObject);
    void DisableAllHitObjectMoving();
    void OnInitializeSummonObject(SceneObject& summonObject);
    void FinalizeAllSummonObject();
    void OnInitializeManagedEffectObject(SceneObject& effectObject);
    void FinalizeAllManagedEffectObject();
    void AddPositionBuffAffector(PositionBuffAffector& positionBuffAffector);
    void RemovePositionBuffAffector(PositionBuffAffector& positionBuffAffector);
    void FinalizeAllPositionBuffAffector(bool ignoreFinalizeEffect);

    // ---- What a collider belongs to; null when to nothing of the kind
    AffectorProcessor* GetAffectorProcessorFromCollider(const Collider* collider);
    Team* GetTeamFromCollider(const Collider* collider);
    Transform* GetTransformFromCollider(const Collider* collider);
    HitObject* GetHitObjectFromCollider(const Collider* collider);

    // ---- Parsed once
    const std::vector<std::string>& GetCachedString2StringList(const std::string& text);
    const std::vector<float>& GetCachedMultiHitDamageRatioList(const std::string& text);
    const std::map<int, int>& GetCachedSkillLevel2AffectorLevelData(const std::string& text);
    int GetActionNameHash(const std::string& actionName);
    int GetShaderPropertyId(const std::string& propertyName);
    int GetCachedGlobalConstantInt(const std::string& id);
    float GetCachedGlobalConstantFloat(const std::string& id);
    const std::string& GetCachedGlobalConstantString(const std::string& id);
    const StageTableData* GetCachedStageTableData(int chapter, int stage, bool chaos);
    const MapTableData* GetCachedMapTableData(const std::string& mapId);

    // ---- Monsters
    int monsterIndex = 0;             // ordinal of the next monster that the current spawn flag places
    bool useCachedEliteInfo = false;  // a resumed run marks the same elites again
    Ref<Actor> targetOfMonster;
    Ref<Collider> targetColliderOfMonster;
    Ref<SequentialMonster> bossGaugeSequentialMonster;
    int delayedSummonMonsterRefCount = 0;
    Ref<Ground> currentGround;
    Ref<Collider> planeCollider;
    std::vector<Ref<Collider>> planePieces;  // the floor of the Far Flats
    Ref<Collider> post;                      // leads on once it has been struck; may be hidden
    bool postAimedAt = false;                // by the player, since it stands there
    bool lightsPost = false;                 // his present strike is meant for it

    void OnPreInitializeMonster();
    void OnInitializeMonster(MonsterActor& monsterActor);
    void OnDieMonster(MonsterActor& monsterActor);
    const std::vector<Ref<MonsterActor>>& GetLiveMonsterList() const { return _listLiveMonsterActor; }
    /// Who struck: the player, the character of the try-out arena or a live monster; null once it is gone.
    Actor* FindActorByInstanceId(int instanceId);
    void OnInitializeSequentialMonster(SequentialMonster& sequentialMonster);
    void OnFinalizeSequentialMonster(SequentialMonster& sequentialMonster);
    bool CheckFinishSequentialMonster() const;
    /// Or whether all foes of this fight stand there already.
    bool AreMoreToCome() const;
    /// Summons on their way hold back the end of the stage.
    void AddDelayedSummonMonsterRefCount(int count);

    // ---- Navigation meshes exist while somebody uses their agent type
    void OnInitializePathFinderAgent(int agentTypeID);
    void OnFinalizePathFinderAgent(int agentTypeID);
    void AddTotalPathFinderAgentRefCount(int addCount);
    /// Anew, for a ground that comes while monsters live on.
    void BakeNavMesh();

    // ---- Characters
    Ref<PlayerActor> playerActor;      // the one that the player guides
    Ref<PlayerActor> experienceActor;  // who is tried out in the arena; none where nobody is
    const Ref<PlayerActor>& fightingActor() const { return experienceActor ? experienceActor : playerActor; }
    bool standbySwapPlayerActor = false;

    void OnInitializePlayerActor(PlayerActor& actor);
    PlayerActor* GetCachedPlayerActor(const std::string& actorId);
    void AddBattlePlayer(const std::string& actorId);
    bool IsInBattlePlayerList(const std::string& actorId) const;
    void SetInProgressBattlePlayerData(const std::string& jsonBattleActorData);
    /// Kills of the player's side since it was last struck.
    int allyContinuousKillCount() const { return _allyContinuousKillCount; }
    void SetAllyContinuousKillCount(int count);

    // ---- Affectors that concern all
    void AddTeleportedAffector(TeleportedAffector& teleportedAffector);
    void RemoveTeleportedAffector(TeleportedAffector& teleportedAffector);
    int GetActiveTeleportedCount() const;
    int GetActiveTeleportedCountByType(bool bossMonster) const;
    void RestoreFirstTeleportedObject();

    // ---- Effect templates that actors and level packs announced, by object name
    void AddCommonPoolPreloadObjectList(const std::vector<Ref<SceneObject>>& prefabs);
    void AddCommonPoolPreloadObjectList(const Ref<SceneObject>& prefab);
    Ref<SceneObject> FindCommonPoolPreloadObject(const std::string& objectName) const;

private:
    InstancePool _instancePool;
    InstancePool _hitObjectPool;
    std::vector<Ref<SceneObject>> _listCachedEmptyHitObject;
    std::vector<Ref<SceneObject>> _listCachedTransform;

    std::vector<Ref<HitObject>> _listInitializedHitObject;
    bool _readyForFinalizeAll = false;
    std::vector<Ref<HitObject>> _listHitObjectMoving;
    std::vector<Ref<SceneObject>> _listSummonObject;
    std::vector<Ref<SceneObject>> _listManagedEffectObject;
    std::vector<PositionBuffAffector*> _listPositionBuffAffector;  // they leave the list when they end
    Ref<Portal> _openedPortal;

    const int _wallColliderLayer = Layers::Number("Team0WallCollider");
    const std::unique_ptr<BattleLookups> _lookups;

    std::vector<Ref<MonsterActor>> _listLiveMonsterActor;
    std::vector<Ref<SequentialMonster>> _listSequentialMonster;
    std::map<int, int> _dicPathFinderAgentRefCount;
    int _totalPathFinderAgentRefCount = 0;
    std::map<std::string, Ref<PlayerActor>> _dicCachedPlayerActor;
    std::vector<std::string> _listBattlePlayerActorIdList;
    int _allyContinuousKillCount = 0;
    std::vector<TeleportedAffector*> _listTeleportedAffector;
    std::vector<Ref<SceneObject>> _listCommonPoolPreloadObject;
};
