#pragma once
#include "engine/core/ref.h"
#include "game/battle/hitobject/hit_parameter.h"

class Actor;
class HitObject;
class SceneObject;
class Transform;
struct MeHitObject;

/// One firing of a description: what strikes at once, and the objects, copies and patterns that it puts into the world.
struct HitLaunch {
    const Transform& spawnTransform;
    const MeHitObject& meHit;
    Actor& parentActor;
    const Transform& parentTransform;
    HitOrigin origin;

    /// The main object, or null.
    HitObject* Fire() const;

private:
    bool LightsPost() const;
    void FirePreset() const;
    void ApplyPreset(int targetIndex) const;
    void ShowPresetWithoutTarget() const;
    HitObject* FireArea() const;
    HitObject* FireCollider() const;

    Vec3 SpawnPosition() const;
    Vec3 SpawnDirection(const Vec3& from) const;
    StatusStructForHitObject Attacker() const;
    HitObject* Place(const Vec3& position, const Quat& rotation) const;
    void PlaceSector(const Vec3& position, int count, const Vec3& forward) const;
    /// True when one of them replaces the main object.
    bool StartGenerators(const Vec3& position, const Quat* rotation) const;
    bool StartGenerator(const Ref<SceneObject>& prefab, const Vec3& position, const Quat& rotation,
                        int createCount = 0) const;
    bool StartLevelPackGenerators(const Vec3& position, const Quat& rotation) const;
};
