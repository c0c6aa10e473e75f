/*
 * Moves the dynamic bodies through one step of Bullet and brings the results back to their
 * transforms. Add, Remove and Follow mostly just list a solid as changed; Step rebuilds the listed
 * ones, copies velocities in, simulates, writes poses back, lets the collider places follow and
 * then reports contacts. Characters are solved sideways only: their height comes from a ray to the
 * ground below, and ground that they stand on is kept from the solver. Everything works on one
 * shared Solver, made on first use.
 */
#include "engine/physics/solid_world.h"

#include "engine/core/scene_object.h"
#include "engine/physics/collider_places.h"
#include "engine/physics/layers.h"
#include "engine/physics/solid.h"
#include "engine/physics/touches.h"

namespace {

constexpr float kDeepestFall = 5;   // in one step
constexpr float kTouching = 0.01f;  // what rests on something hovers by less than this

/// The collider that a contact point belongs to.
Collider& ColliderAt(const Solid& solid, int part) {
    // In a compound the part is the index of a child, which has the order of the colliders.
    // Anything out of range falls back to the first.
    return *solid.colliders[part >= 0 && part < int(solid.colliders.size()) ? std::size_t(part) : 0];
}

/// How far below a point something lies on which the collider can stand. Nobody stands on what is round.
float GroundBelow(const Collider& collider, const Vec3& from) {
    // Casts a ray straight down, passing over round shapes, dynamic bodies, and whatever the
    // layers or ignored pairs exclude. With no ground the result is kMiss, which Fall reads as
    // endless room.
    float nearest = kMiss;
    ColliderPlaces::solid().Along(from, {0, -kDeepestFall, 0}, 0, [&](const ColliderGrid::Entry& entry) {
        const Body* body = entry.collider->body();
        if (entry.shape.kind == Shape::eKind::Round || (body && !body->isKinematic())) return;
        if (Layers::Touch(collider.object().layer, entry.collider->object().layer) &&
            !collider.Ignores(*entry.collider))
            nearest = std::min(nearest, Cast(entry.shape, from, 0, -kUp));
    });
    return nearest;
}

/// Ground is not solved for those who stand on it.
bool StandsOn(const Solid& character, const Solid& ground) {
    // Compares the height up to which a character climbs with the top of the ground. With its
    // centre at 1.0 and a sole of 0.6 that height is 0.4: a step with its top at 0.3 is ground, a
    // wall of 2 is solved.
    return character.isCharacter && character.object->getWorldTransform().getOrigin().y() - character.sole > ground.top;
}

/// Layers and pairs are asked in each step, since both change at any time.
void CollideIfAllowed(btBroadphasePair& pair, btCollisionDispatcher& dispatcher, const btDispatcherInfo& info) {
    const auto* objectA = static_cast<btCollisionObject*>(pair.m_pProxy0->m_clientObject);
    const auto* objectB = static_cast<btCollisionObject*>(pair.m_pProxy1->m_clientObject);
    const Solid& solidA = *static_cast<Solid*>(objectA->getUserPointer());
    const Solid& solidB = *static_cast<Solid*>(objectB->getUserPointer());
    // The first collider speaks for its whole solid, in layers as in ignored pairs.
    const Collider &a = *solidA.colliders[0], &b = *solidB.colliders[0];
    if (Layers::Touch(a.object().layer, b.object().layer) && !a.Ignores(b) && !StandsOn(solidA, solidB) &&
        !StandsOn(solidB, solidA))
        return btCollisionDispatcher::defaultNearCallback(pair, dispatcher, info);
    // A pair that was allowed before still holds its algorithm and with it old contacts, which
    // would go on being solved and reported. The memory belongs to the dispatcher, so the
    // destructor is called by hand and the block is given back.
    if (!pair.m_algorithm) return;
    pair.m_algorithm->~btCollisionAlgorithm();
    dispatcher.freeCollisionAlgorithm(pair.m_algorithm);
    pair.m_algorithm = nullptr;
}

/// Characters never turn, and no body is so fast that one has to look ahead on its way. In a crowd it is felt what the
/// general case costs.
class UprightWorld final : public btDiscreteDynamicsWorld {
public:
    using btDiscreteDynamicsWorld::btDiscreteDynamicsWorld;

private:
    // Solid::Build sets this factor to zero for bodies that cannot turn.
    static bool Turns(const btRigidBody& body) { return !body.getAngularFactor().isZero(); }
    static void Move(btRigidBody& body, float seconds, btTransform& pose) {
        if (Turns(body)) return body.predictIntegratedTransform(seconds, pose);
        pose = body.getWorldTransform();
        pose.getOrigin() += body.getLinearVelocity() * seconds;
    }

    void predictUnconstraintMotion(float seconds) override {
        for (int i = 0; i < m_nonStaticRigidBodies.size(); ++i) {
            btRigidBody& body = *m_nonStaticRigidBodies[i];
            if (!body.isStaticOrKinematicObject()) Move(body, seconds, body.getInterpolationWorldTransform());
        }
    }
    void createPredictiveContacts(float /*seconds*/) override {}
    void integrateTransforms(float seconds) override {
        for (int i = 0; i < m_nonStaticRigidBodies.size(); ++i) {
            btRigidBody& body = *m_nonStaticRigidBodies[i];
            if (!body.isActive() || body.isStaticOrKinematicObject()) continue;
            btTransform pose;
            Move(body, seconds, pose);
            // Without turning, nothing that depends on the rotation has to be renewed, so setting
            // the pose is enough.
            if (Turns(body))
                body.proceedToTransform(pose);
            else
                body.setWorldTransform(pose);
        }
    }
};

// Kept outside the solver because SolveWhatRubs is a plain function pointer and can carry no
// state.
btSingleConstraintRowSolver s_solveRow;

/// Characters slide along each other: what would rub is asked for in each round all the same, and changes nothing.
btScalar SolveWhatRubs(btSolverBody& a, btSolverBody& b, const btSolverConstraint& row) {
    // Without friction both limits are zero, so a row that has no impulse yet can only come out as
    // zero; leaving it out gives the same result.
    const bool slides = row.m_lowerLimit == 0 && row.m_upperLimit == 0 && btScalar(row.m_appliedImpulse) == 0;
    return slides ? 0 : s_solveRow(a, b, row);
}

}  // namespace

struct SolidWorld::Solver {
    // The order matters: each part is handed the addresses of those above it, and members are
    // destroyed from the last to the first.
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
    UprightWorld world{&dispatcher, &broadphase, &solver, &configuration};
    std::vector<std::unique_ptr<Solid>> solids;
    std::vector<Solid*> changed;
    std::vector<Body*> bodies;
    bool writingBack = false;

    Solver() {
        world.setGravity({0, 0, 0});  // each body has its own
        world.setForceUpdateAllAabbs(false);
        dispatcher.setNearCallback(CollideIfAllowed);
    }
    ~Solver() {
        // The solids are destroyed before the world, so they have to leave it while both still
        // exist.
        for (auto& solid : solids) TakeOut(*solid);
    }

    /// Bullet chooses its own way to solve a row in the first step.
    void SkipWhatSlides() {
        const btSingleConstraintRowSolver chosen = solver.getActiveConstraintRowSolverGeneric();
        // Without this check the second step would store SolveWhatRubs as its own fallback, and it
        // would call itself without end.
        if (chosen == SolveWhatRubs) return;
        s_solveRow = chosen;
        solver.setConstraintRowSolverGeneric(SolveWhatRubs);
    }

    void List(Solid& solid) {
        // The flag keeps a solid from being listed twice, which matters because BuildChanged may
        // free it at its first turn.
        if (!std::exchange(solid.listed, true)) changed.push_back(&solid);
    }

    void TakeOut(Solid& solid) {
        // A solid that has not been built yet was never in the world.
        if (!solid.object) return;
        if (btRigidBody* rigid = btRigidBody::upcast(solid.object.get()))
            world.removeRigidBody(rigid);
        else
            world.removeCollisionObject(solid.object.get());
    }

    void BuildChanged() {
        for (Solid* solid : changed) {
            solid->listed = false;
            // Has to come before Build, which destroys the object that the world still points to.
            TakeOut(*solid);
            if (solid->colliders.empty()) {
                // The body may be gone by now, or may have another solid, whose pointer must stay.
                if (Body* body = solid->body.Get(); body && body->_solid == solid) body->_solid = nullptr;
                std::erase_if(solids, [solid](const auto& one) { return one.get() == solid; });
                continue;
            }
            solid->Build();
            // Things that do not move by themselves are not tested against each other; dynamic
            // bodies meet everything.
            constexpr int kStill = btBroadphaseProxy::StaticFilter | btBroadphaseProxy::KinematicFilter;
            if (!solid->body)
                world.addCollisionObject(solid->object.get(), btBroadphaseProxy::StaticFilter,
                                         btBroadphaseProxy::AllFilter ^ kStill);
            else if (solid->body->isKinematic())
                world.addRigidBody(solid->rigid(), btBroadphaseProxy::KinematicFilter,
                                   btBroadphaseProxy::AllFilter ^ kStill);
            else
                world.addRigidBody(solid->rigid(), btBroadphaseProxy::DefaultFilter, btBroadphaseProxy::AllFilter);
        }
        changed.clear();
    }

    static void TakeIn(Body& body, float seconds) {
        btRigidBody& rigid = *body._solid->rigid();
        btVector3 velocity = ToBullet(body._velocity);
        if (body._canTurn) {
            const btVector3 angular = ToBullet(body._angularVelocity * kDegrees);
            // A velocity that differs from the solver's own was set from outside, so a sleeping
            // body has to wake. Gravity is added only after this comparison and only when awake,
            // or it would never let anything rest.
            if (!(velocity == rigid.getLinearVelocity()) || !(angular == rigid.getAngularVelocity())) rigid.activate();
            if (body._useGravity && rigid.isActive()) velocity += btVector3(0, -Body::kGravity * seconds, 0);
            rigid.setAngularVelocity(angular);
        } else {
            velocity.setY(0);  // see WriteBack
        }
        rigid.setLinearVelocity(velocity);
        // Both sides come from the same division, so an exact comparison tells whether the mass
        // has changed.
        if (rigid.getInvMass() == 1 / body._mass) return;
        btVector3 inertia(0, 0, 0);
        if (body._canTurn) rigid.getCollisionShape()->calculateLocalInertia(body._mass, inertia);
        rigid.setMassProps(body._mass, inertia);
    }

    static void WriteBack(Body& body, float seconds) {
        const btRigidBody& rigid = *body._solid->rigid();
        // A sleeping body has not moved. Characters never sleep, so they always get past this to
        // the question of the ground.
        if (!rigid.isActive()) return;
        Transform& transform = body.transform();
        const Vec3 velocity = FromBullet(rigid.getLinearVelocity());
        const btTransform& pose = rigid.getWorldTransform();
        if (body._canTurn) {
            const btQuaternion turned = pose.getRotation();
            const Quat rotation(turned.w(), turned.x(), turned.y(), turned.z());
            body._velocity = velocity;
            body._angularVelocity = FromBullet(rigid.getAngularVelocity()) / kDegrees;
            // The pose is that of the mass centre; the turned offset leads back to the object's
            // origin. With offset (0, 0.9, 0), no rotation and a pose at y = 2.9, the object is at
            // y = 2.
            transform.SetPose(FromBullet(pose.getOrigin()) - rotation * body._solid->offset, rotation);
            return;
        }
        // The solver pushes characters over the ground. Falling and standing is a question to the ground below, which
        // costs a tenth of solving the soles of a hundred monsters.
        const float height = transform.position().y;
        // TakeIn gave the solver no vertical speed, so the body's own is kept for Fall.
        body._velocity = {velocity.x, body._velocity.y, velocity.z};
        Vec3 position = FromBullet(pose.getOrigin()) - transform.rotation() * body._solid->offset;
        position.y = height + Fall(body, seconds);
        if (position == transform.position()) return;
        transform.SetPosition(position);
        // The solver knows only the sideways move, so a new height must be put into its object.
        // Follow reads the transform, which therefore has to be set first.
        if (position.y != height) body._solid->Follow();
    }

    /// How far a character rises or falls in this step.
    static float Fall(Body& body, float seconds) {
        // Without gravity there is no question to the ground: the vertical speed is simply
        // followed.
        if (!body._useGravity) return body._velocity.y * seconds;
        body._velocity.y -= Body::kGravity * seconds;
        const float way = body._velocity.y * seconds;
        // Room is what lies between the feet and the ground: the ray starts at the centre, so half
        // the height comes off. Ground 1.0 below a centre with 0.9 under it leaves 0.1. Negative
        // room means that the feet are in the ground.
        const Shape& shape = ColliderPlaces::ShapeOf(*body._solid->colliders[0]);
        const float room =
            GroundBelow(*body._solid->colliders[0], shape.center) - (shape.center.y - shape.bounds.min.y);
        // Rising, or falling less than the room, goes its full way. At -6 metres a second and 0.02
        // seconds the way is -0.12; with room 0.1 the character lands instead, moving -0.1 and
        // losing its speed. Negative room lifts it by as much.
        if (body._velocity.y > 0 || -way < room) return way;
        body._velocity.y = 0;
        return std::fabs(room) < 0.0001f ? 0 : -room;  // who stands, stands still
    }

    void NoteContacts(Touches& touches) {
        for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
            const btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(i);
            const auto& a = *static_cast<Solid*>(manifold.getBody0()->getUserPointer());
            const auto& b = *static_cast<Solid*>(manifold.getBody1()->getUserPointer());
            for (int p = 0; p < manifold.getNumContacts(); ++p) {
                const btManifoldPoint& point = manifold.getContactPoint(p);
                // Bullet keeps points for pairs that are merely near; only those closer than this
                // count as touching.
                if (point.getDistance() > kTouching) continue;
                touches.AddContact(ColliderAt(a, point.m_index0), ColliderAt(b, point.m_index1),
                                   FromBullet(point.getPositionWorldOnB()), FromBullet(point.m_normalWorldOnB));
            }
        }
    }
};

SolidWorld::Solver& SolidWorld::solver() {
    // Made at the first call, so no other static object has to be constructed before it.
    static Solver s_solver;
    return s_solver;
}

std::vector<Body*>& SolidWorld::bodies() {
    return solver().bodies;
}

void SolidWorld::Add(Collider& collider) {
    Solver& s = solver();
    Body* body = collider.body();
    Solid* solid = body ? body->_solid : nullptr;
    // The first collider of a body makes the solid and later ones join it; a lone collider gets
    // one of its own. Bullet hears of it only in the next step.
    if (!solid) {
        solid = s.solids.emplace_back(std::make_unique<Solid>()).get();
        solid->body = body;
        if (body) body->_solid = solid;
    }
    collider._solid = solid;
    solid->colliders.push_back(&collider);
    s.List(*solid);
}

void SolidWorld::Remove(Collider& collider) {
    // The collider must have been added. A solid left without colliders stays until BuildChanged
    // drops it.
    Solid& solid = *std::exchange(collider._solid, nullptr);
    std::erase(solid.colliders, &collider);
    solver().List(solid);
}

void SolidWorld::Follow(Collider& collider) {
    Solver& s = solver();
    Solid& solid = *collider._solid;
    // A listed solid will be built from the current transforms anyway, and while results are
    // written back a dynamic body's pose has just come from the solver.
    if (solid.listed || (s.writingBack && solid.body && solid.body->kind() == eBodyKind::Dynamic)) return;
    const Transform& transform = solid.body ? solid.body->transform() : collider.transform();
    // Only a part of the body moved, or the measures did: rare enough to begin anew.
    if (solid.triangles || &transform != &collider.transform() || transform.scale() != solid.scale)
        return s.List(solid);
    solid.Follow();
    if (!solid.body) s.world.updateSingleAabb(solid.object.get());
}

/// Many pushes at once would carry a character past a wall within one step, where nobody could reach it any more.
void SolidWorld::TakePush(Body& body, float seconds) {
    constexpr float kFarthest = 0.4f;  // metres in a step
    // The exchange empties the push, so it acts once.
    body._velocity += std::exchange(body._push, Vec3(0));
    const float way = Length(body._velocity) * seconds;
    // The limit is on the whole velocity, not just the push. At 60 metres a second and 0.02
    // seconds the way is 1.2, so the velocity shrinks by a third to 20. Bodies that turn are not
    // held back.
    if (!body.canTurn() && way > kFarthest) body._velocity *= kFarthest / way;
}

void SolidWorld::Step(float seconds, Touches& touches) {
    Solver& s = solver();
    // Comes first, so that each body's solid has its object before TakeIn uses it.
    s.BuildChanged();
    for (Body* body : s.bodies) {
        if (body->_kind != eBodyKind::Dynamic) continue;
        // Pushes go into the velocity before TakeIn copies it to the solver.
        if (body->_push != Vec3(0)) TakePush(*body, seconds);
        if (body->_solid) s.TakeIn(*body, seconds);
    }
    s.SkipWhatSlides();
    // With 0 substeps Bullet makes one step of exactly this length and keeps no remainder for
    // later.
    s.world.stepSimulation(seconds, 0, seconds);
    for (Body* body : s.bodies) {
        if (body->_kind != eBodyKind::Dynamic) continue;
        if (body->_solid)
            s.WriteBack(*body, seconds);
        else if (body->_velocity != Vec3(0))  // touches nothing
            body->transform().SetPosition(body->transform().position() + body->_velocity * seconds);
    }
    // While this is set, Follow leaves dynamic solids alone, so that moves which came from the
    // solver are not sent back to it.
    s.writingBack = true;
    ColliderPlaces::Follow();
    s.writingBack = false;
    s.NoteContacts(touches);
}
