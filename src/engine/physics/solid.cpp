/*
 * Makes the Bullet object for a body with its colliders, or for a lone collider, and keeps it at
 * the place of its transform. Build discards what was there and starts from the colliders' world
 * shapes. A lone mesh becomes a triangle tree in world coordinates and never moves; the rest
 * becomes convex shapes about a common centre, joined in a compound when one shape at the object's
 * own transform is not enough. Build ends with Follow, which can then be called alone for each
 * later move.
 */
#include "engine/physics/solid.h"

#include "engine/core/scene_object.h"

namespace {

constexpr float kPush = 0.5f;   // metres in a step
constexpr float kClimb = 0.3f;  // characters step up this high

std::unique_ptr<btCollisionShape> MakeShape(const Shape& shape, const Vec3& origin, const Quat& rotation) {
    if (shape.kind == Shape::eKind::Box) return std::make_unique<btBoxShape>(ToBullet(shape.half));
    if (shape.kind == Shape::eKind::Round) {
        const float half = Length(shape.half);
        if (half < 0.001f) return std::make_unique<btSphereShape>(shape.radius);
        return std::make_unique<btCapsuleShape>(shape.radius, half * 2);
    }
    // A surface that moves is solved as the hull of its corners.
    auto hull = std::make_unique<btConvexHullShape>();
    // The corners are in the world, so they are turned back into the collider's axes; the pose
    // turns them out again. Passing false puts off the bounds until all points are in.
    for (const Vec3& corner : shape.corners)
        hull->addPoint(ToBullet(glm::conjugate(rotation) * (corner - origin)), false);
    hull->recalcLocalAabb();
    return hull;
}

}  // namespace

void Solid::Build() {
    // Users go before what they use: the object points to a shape, and a shape to the triangles.
    // The object must be out of the world by now, and there must be at least one collider.
    object.reset();
    shapes.clear();
    triangles.reset();
    const Transform& transform = body ? body->transform() : colliders[0]->transform();
    const Quat turnedBack = glm::conjugate(transform.rotation());
    scale = transform.scale();

    if (!body && colliders[0]->kind() == eColliderKind::Mesh) {
        const Shape shape = colliders[0]->WorldShape();
        triangles = std::make_unique<btTriangleMesh>();
        for (std::size_t i = 0; i + 2 < shape.corners.size(); i += 3)
            triangles->addTriangle(ToBullet(shape.corners[i]), ToBullet(shape.corners[i + 1]),
                                   ToBullet(shape.corners[i + 2]));
        // Bullet cannot build its tree from nothing, so an empty mesh gets one triangle without
        // area.
        if (triangles->getNumTriangles() == 0) triangles->addTriangle({0, 0, 0}, {0, 0, 0}, {0, 0, 0});
        shapes.push_back(std::make_unique<btBvhTriangleMeshShape>(triangles.get(), true));
        object = std::make_unique<btCollisionObject>();
        object->setCollisionShape(shapes[0].get());
        object->setUserPointer(this);
        top = shape.bounds.max.y;
        return;
    }

    Vec3 center(0);
    // The plain mean of the shapes' centres serves as the mass centre; their sizes have no weight
    // in it.
    for (const Collider* collider : colliders) center += collider->WorldShape().center / float(colliders.size());
    offset = turnedBack * (center - transform.position());

    // A collider on another transform than the body's needs a compound even when it is alone,
    // since only a compound can hold its place relative to the body.
    const bool simple = colliders.size() == 1 && &colliders[0]->transform() == &transform;
    auto compound = simple ? nullptr : std::make_unique<btCompoundShape>(true, int(colliders.size()));
    for (const Collider* collider : colliders) {
        const Shape shape = collider->WorldShape();
        const Quat rotation = collider->transform().rotation();
        shapes.push_back(MakeShape(shape, shape.center, rotation));
        if (compound)
            compound->addChildShape(ToBullet(turnedBack * (shape.center - center), turnedBack * rotation),
                                    shapes.back().get());
    }
    // Pushed last, so that the back is the whole while the shapes before it keep the order of the
    // colliders.
    if (compound) shapes.push_back(std::move(compound));
    btCollisionShape& whole = *shapes.back();

    if (!body) {
        object = std::make_unique<btCollisionObject>();
        object->setCollisionShape(&whole);
    } else {
        const bool moves = body->kind() == eBodyKind::Dynamic;
        btVector3 inertia(0, 0, 0);
        if (moves && body->canTurn()) whole.calculateLocalInertia(body->mass(), inertia);
        // Mass 0 is how Bullet knows a body that forces do not move.
        btRigidBody::btRigidBodyConstructionInfo info(moves ? body->mass() : 0, nullptr, &whole, inertia);
        info.m_friction = body->canTurn() ? 0.5f : 0;  // characters walk at their speed, whatever they touch
        info.m_restitution = 0;
        object = std::make_unique<btRigidBody>(info);
        if (!body->canTurn()) {
            // UprightWorld tells by this factor which bodies turn.
            rigid()->setAngularFactor(0);
            rigid()->setFlags(0);  // nothing that turns, no gyroscope
            rigid()->setActivationState(DISABLE_DEACTIVATION);
        }
        isCharacter = moves && !body->canTurn();
        if (!moves) object->setCollisionFlags(btCollisionObject::CF_KINEMATIC_OBJECT);
    }
    object->setUserPointer(this);
    const Shape first = colliders[0]->WorldShape();
    // Half the height less the climb: a first shape 1.8 high gives 0.9 - 0.3 = 0.6.
    sole = first.center.y - first.bounds.min.y - kClimb;
    Follow();
}

void Solid::Follow() {
    // The triangles are already in world coordinates, so a pose would move them twice.
    if (triangles) return;
    const Transform& transform = body ? body->transform() : colliders[0]->transform();
    const btTransform pose = ToBullet(transform.TransformPointUnscaled(offset), transform.rotation());
    // Bullet finds from the difference how fast a kinematic body pushes; being put somewhere else is no speed.
    const bool isPush = body && body->isKinematic() &&
                        (pose.getOrigin() - object->getWorldTransform().getOrigin()).length2() < kPush * kPush;
    object->setWorldTransform(pose);
    if (!isPush) object->setInterpolationWorldTransform(pose);
    if (isCharacter) return;
    top = -kMiss;
    for (const Collider* collider : colliders) {
        const Shape shape = collider->WorldShape();
        // An infinite top means that nobody counts as standing on something round, so it is solved
        // against characters like a wall.
        top = std::max(top, shape.kind == Shape::eKind::Round ? kMiss : shape.bounds.max.y);
    }
}
