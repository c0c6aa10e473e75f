#pragma once
#include <memory>

#include "engine/core/fields.h"

class Actor;
class AttackIndicator;
class Transform;

/// The warning of an attack: its shape, and where it lies. Signals on animations have one, and generators that announce
/// what they will do. Shared and never changed, like `MeHitObject`.
struct MeAttackIndicator : std::enable_shared_from_this<MeAttackIndicator> {
    static constexpr const char* kFolder = "hits";
    static void Describe(Fields& fields);

    enum class eIndicatorType {
        Prefab,
        Line,  // stops at walls
    };
    enum class eCreatePositionType {
        LocalPosition,
        TargetPosition,
        RushPosition,  // from the actor towards its target
        WorldPosition,
    };

    eIndicatorType indicatorType = eIndicatorType::Prefab;
    Ref<SceneObject> attackIndicatorPrefab;
    float overrideLifeTime = 0;  // seconds; 0: until the span of the signal ends
    Vec3 offset{0};
    Vec3 startDirection{0, 0, 1};
    float areaRadius = 1;
    float shortOfTarget = 0;   // metres before it: those who leap at it from several sides make no heap
    float beyondTarget = 0;    // metres further from the camera than it: whoever is large lands there and hides nobody
    bool attachPrefab = true;  // goes with what it was placed by
    eCreatePositionType createPositionType = eCreatePositionType::LocalPosition;
    float lineMaxDistance = 0;
    float lineWidth = 1;
    float sphereCastRadius = 0.2f;
    bool wallThrough = false;
    bool quadThrough = false;
    bool registerCustomTargetPosition = false;  // the attack will aim where the warning lay, or where it led to
    float onlyWithin = 0;  // metres to the target: who is further off sees the shot itself in time; 0: always

    /// Shows it for an attack of this actor; null when it has no target and needs one.
    AttackIndicator* Show(Actor& actor) const;
    /// Shows it where a generator is going to strike, for `overrideLifeTime`.
    AttackIndicator* InitializeForGenerator(const Vec3& position, const Quat& rotation, const Transform& spawnTransform,
                                            const Actor* attacker = nullptr) const;
};
