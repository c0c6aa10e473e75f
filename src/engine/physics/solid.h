#pragma once
#include <btBulletDynamicsCommon.h>

#include "engine/physics/body.h"
#include "engine/physics/collider.h"

/// What the solver sees of a body with its solid colliders, or of a lone one. For source files of physics only.
struct Solid {
    Ref<Body> body;
    std::vector<Collider*> colliders;  // in the order of the shapes
    std::vector<std::unique_ptr<btCollisionShape>> shapes;
    std::unique_ptr<btTriangleMesh> triangles;
    std::unique_ptr<btCollisionObject> object;
    Vec3 offset{0};  // of the mass centre, in the axes of the body's object
    Vec3 scale{1};
    // A character's own height is no matter of the solver.
    bool isCharacter = false;
    float sole = 0;       // from the mass centre down to where it steps up
    float top = kMiss;    // of what one can stand on
    bool listed = false;  // to be built anew before the next step

    btRigidBody* rigid() const { return static_cast<btRigidBody*>(object.get()); }
    /// Makes shapes and object from the colliders as they are now.
    void Build();
    /// Puts the object where its transform is.
    void Follow();
};

inline btVector3 ToBullet(const Vec3& v) {
    return {v.x, v.y, v.z};
}
inline Vec3 FromBullet(const btVector3& v) {
    return {v.x(), v.y(), v.z()};
}
inline btTransform ToBullet(const Vec3& position, const Quat& rotation) {
    return btTransform(btQuaternion(rotation.x, rotation.y, rotation.z, rotation.w), ToBullet(position));
}
