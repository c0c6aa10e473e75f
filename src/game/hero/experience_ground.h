#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"

class Collider;
class Ground;

/// The battlefield on the stage for characters. Harmless monsters come in groups of three.
class ExperienceGround final : public SceneInstance<ExperienceGround> {
public:
    static void Describe(Fields& fields);

    Ref<Ground> ground;
    float monsterSpawnLineZ = 72;  ///< beyond it the arena ends soon: they come beside the character
    Ref<SceneObject> monsterPrefab;
    Ref<SceneObject> tryRewardTextObject;  ///< promises a reward for the ultimate

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    void UpdateSpawnMonster();
    void SpawnMonsters();
    Vec3 FindPlace() const;
    static Vec3 WithinReach(const Vec3& place);

    Ref<Collider> _prevPlaneCollider;
    Ref<Ground> _prevGround;
    float _spawnRemainTime = 0;
    bool _createFrame = false;  // they have come and are still as strong as on the road
    double _spawnedAt = 0;
};
