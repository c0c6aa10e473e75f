#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

struct Solid;

enum class eBodyKind {
    Dynamic,     // pushed by others, held by walls
    Kinematic,   // goes only where its transform is put, and pushes
    Projectile,  // flies by its velocity, stops at the first thing that it may touch, pushes nobody
};

/// Moves its object through the world, with all colliders on it and below it. Writing the transform moves the body at
/// once.
class Body final : public Component {
public:
    static constexpr float kGravity = 9.81f;

    static void Describe(Fields& fields);

    eBodyKind kind() const { return _kind; }
    void SetKind(eBodyKind kind);
    /// Whether being pushed turns it over: things tumble, characters stay upright.
    bool canTurn() const { return _canTurn; }
    void SetCanTurn(bool canTurn);
    bool isKinematic() const { return _kind == eBodyKind::Kinematic; }

    const Vec3& velocity() const { return _velocity; }
    void SetVelocity(const Vec3& velocity) { _velocity = velocity; }
    /// Degrees a second about the world's axes.
    const Vec3& angularVelocity() const { return _angularVelocity; }
    void SetAngularVelocity(const Vec3& velocity) { _angularVelocity = velocity; }

    float mass() const { return _mass; }
    void SetMass(float mass);
    /// A body that nothing can hold, since it touches nothing, does not fall either.
    bool useGravity() const { return _useGravity; }
    void SetUseGravity(bool useGravity) { _useGravity = useGravity; }
    /// Off: it touches nothing and no query finds it.
    bool detectCollisions() const { return _detectCollisions; }
    void SetDetectCollisions(bool detect);

    /// Counts in the next step, also for a character whose velocity is set anew before each.
    void AddImpulse(const Vec3& impulse) { _push += impulse / _mass; }
    /// Along its own axes.
    void AddLocalImpulse(const Vec3& impulse);
    /// Away from a centre, weaker with the distance and nothing from the radius on. `upwards` moves the centre down,
    /// which throws things up.
    void AddExplosionImpulse(float force, const Vec3& center, float radius, float upwards = 0);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class BodiesInPicture;
    friend class SolidWorld;
    friend class Projectiles;
    friend struct Solid;

    eBodyKind _kind = eBodyKind::Dynamic;
    float _mass = 1;
    bool _useGravity = true;
    bool _canTurn = false;
    bool _detectCollisions = true;
    Vec3 _velocity{0};
    Vec3 _angularVelocity{0};
    Vec3 _push{0};
    Vec3 _way{0};             // of the last step
    std::size_t _place = 0;   // among all bodies
    Solid* _solid = nullptr;  // while it has solid colliders
    float _timeLeft = 0;      // of the last step, after an impact
};
