#pragma once
#include <span>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"

class Collider;
class Ground;
class PlayerActor;

/// The battlefield on the stage for characters. Harmless monsters come in groups of three. Whoever is to be shown what
/// a hero can do needs no line to step over: they come to him, in rounds of which each asks for something else.
class ExperienceGround final : public SceneInstance<ExperienceGround> {
public:
    static void Describe(Fields& fields);

    Ref<Ground> ground;
    float monsterSpawnLineZ = 72;  ///< nobody comes while the character stands beyond it
    Ref<SceneObject> monsterPrefab;
    Ref<SceneObject> tryRewardTextObject;  ///< promises a reward for the ultimate
    Ref<SceneObject> lineObject;           ///< behind which one waits for them
    Ref<SceneObject> strongMonsterPrefab;  ///< takes many blows

    void BeginRounds();
    /// The last one has come.
    bool IsLastRound() const;
    bool AreRoundsOver() const;

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    void UpdateSpawnMonster();
    void SpawnMonsters();
    void SpawnRound(const PlayerActor& hero);
    void Spawn(const Ref<SceneObject>& prefab, std::span<const Vec3> places, const Vec3& middle, const Vec3& lookedAt);

    Ref<Collider> _prevPlaneCollider;
    Ref<Ground> _prevGround;
    float _spawnRemainTime = 0;
    bool _createFrame = false;  // they have come and are still as strong as on the road
    double _spawnedAt = 0;
    int _round = -1;  // the next one; -1 where there are none
};
