#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/battle/hitobject/hit_parameter.h"

class Actor;
class HitObject;
struct MeHitObject;

/// A pattern: spawns copies of a signal's hit object again and again, or all at once. Pooled; it switches itself off
/// when it is done.
class ContinuousHitObjectGeneratorBase : public Component {
public:
    enum class eMoveType { None, Forward };

    static void Describe(Fields& fields);

    /// Ends with the animation that has fired it.
    bool disableOnChangeState = true;
    /// The signal's own hit object stays away.
    bool ignoreMainHitObject = true;
    /// Moves with the attacker or the part of its model.
    bool attachChild = true;
    int createCount = 0;
    eMoveType moveType = eMoveType::None;
    float moveSpeed = 0;
    /// A travelling one ends at the edge of the ground.
    bool checkQuadBound = true;

    void InitializeGenerator(const MeHitObject& meHit, Actor& parentActor, HitOrigin origin,
                             const Transform& spawnTransform);

    /// The yaws of a fan, from its middle outwards: 0, +b, -b, +2b, … about a base that is the centre for an odd number
    /// of ways and half a step beside it for an even one.
    static float GetShiftedAngle(int wayIndex, float baseAngle, float betweenAngle);
    /// The same for a fan of that many ways about its centre.
    static float FanAngle(int wayIndex, int wayNum, float centerAngle, float betweenAngle);

    void OnLateUpdate() override;             // a boss takes it along when he falls
    void OnDisabled() override { Finish(); }  // also when only its attacker was switched off

protected:
    /// Each time it is fired, when everything about its attacker is known.
    virtual void Start() {}
    /// The attacker's animation has gone on.
    bool CheckChangeState() const;
    bool IsParentDead() const;
    bool IsParentStunned() const;
    /// Travels on. True when it has left the ground.
    bool UpdateMove();
    /// With `useInitializedStatusBase` the attacker's values when it fired, else those of now.
    HitObject* Generate(const Vec3& position, const Quat& rotation, bool useInitializedStatusBase);
    /// Aimed as the signal itself would aim from here.
    HitObject* DuplicateHitObject();
    Vec3 AimDirection() const;
    void Finish();
    /// A yaw in the world, or from where this faces.
    Quat Turned(float yaw, bool inWorld) const;
    float yaw() const;

    std::shared_ptr<const MeHitObject> _signal;
    Ref<Actor> _parentActor;
    HitOrigin _origin;
    int _initializedCreateCount = 0;

private:
    int _fullPathHash = 0;
};
