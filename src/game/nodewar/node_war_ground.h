#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"

class Collider;
class MonsterActor;

/// The plain of the Far Flats: pieces of floor that stay around the player, however far he walks. It also has the
/// templates of everything that appears there.
class NodeWarGround final : public SceneInstance<NodeWarGround> {
public:
    static void Describe(Fields& fields);

    int planeSize = 40;  // edge of one piece
    // Found by the names of the templates.
    std::vector<Ref<SceneObject>> monsterPrefabList;
    std::vector<Ref<SceneObject>> trapPrefabList;

    Ref<SceneObject> soulPrefab;
    Ref<SceneObject> soulGetEffectPrefab;
    Ref<SceneObject> healOrbPrefab;
    Ref<SceneObject> healOrbGetEffectPrefab;
    Ref<SceneObject> spHealOrbPrefab;
    Ref<SceneObject> spHealOrbGetEffectPrefab;
    Ref<SceneObject> boostOrbPrefab;
    Ref<SceneObject> boostOrbGetEffectPrefab;
    Ref<SceneObject> invincibleOrbPrefab;
    Ref<SceneObject> invincibleOrbGetEffectPrefab;
    Ref<SceneObject> invincibleBuffEffectPrefab;
    Ref<SceneObject> nodeWarExitPortalPrefab;
    Ref<SceneObject> nodeWarEndPortalEffectPrefab;
    Ref<SceneObject> nodeWarEndSafeAreaPrefab;

    // Drawn from what the player's level has opened; "" when there is nothing.
    static std::string GetRandomPlaneAddress();
    static std::string GetRandomEnvAddress();
    void InitializeGround(const Ref<SceneObject>& planePrefab, const Ref<SceneObject>& environmentSettingObject);

    Ref<SceneObject> GetMonsterPrefab(const std::string& monsterId) const;
    Ref<SceneObject> GetTrapPrefab(const std::string& trapName) const;

    void OnStart() override;
    void OnUpdate() override;

private:
    void UpdateLateInitialize();
    void UpdateSeamlessGround();
    Vec3 PlaceOf(std::size_t piece) const;
    Ref<Collider> PlacePiece(const Vec3& place) const;
    int ChunkOf(float coordinate) const;
    void UpdateMonsterCaching();
    void UpdateLevelUp();

    static constexpr std::size_t kMiddle = 4;

    Ref<SceneObject> _planePrefab;
    std::array<Ref<Collider>, 9> _listCurrentPlaneCollider;  // row by row, from the lower left
    bool _skipFrame = false;
    int _lastChunkX = 0, _lastChunkZ = 0;  // around which they lie
    Ref<MonsterActor> _firstCachingMonsterActor;
    int _waitUpdateRemainCount = 0;
    float _levelUpEffectDelayTime = 0;
};
