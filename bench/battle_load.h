/*
 * Makes a repeatable fight for physics, times its steps and plays it on bare Bullet. BattleLoad
 * hands out start places and velocities and holds the hits that its user counts. All random
 * numbers come from one generator with a fixed seed, so two contenders get the same load only if
 * they draw in the same order: first the starts of the walkers, then the shots. Measure runs the
 * caller's step through a warm-up, clears the hits and then takes the time. RunOnBullet moves its
 * shots by sweeps through the world and not as bodies.
 */
#pragma once
#include <btBulletDynamicsCommon.h>

#include <chrono>
#include <cmath>
#include <memory>
#include <random>
#include <vector>

/// What a fight puts on physics, without game rules and drawing. Walkers run to a ring about the centre of an arena,
/// push against each other and stand there; projectiles fly out of the centre in random directions and start again at
/// the first walker or wall that they touch.
class BattleLoad {
public:
    // In steps: at 60 a second, one second to warm up and ten seconds measured.
    static constexpr int kWarmUp = 60, kMeasured = 600;
    // kArena is half the inner width. A shot that meets nobody needs about 20 / 8 = 2.5 seconds to
    // a wall straight ahead.
    static constexpr float kStep = 1.f / 60, kArena = 20, kRing = 6, kWalk = 2, kFly = 8;

    struct Place {
        float x, z;
    };

    BattleLoad(int walkers, int shots) : walkers(walkers), shots(shots) {}

    const int walkers, shots;
    long walkerHits = 0, wallHits = 0;

    Place NextStart() {
        std::uniform_real_distribution<float> at(-kArena + 1, kArena - 1);
        Place place;
        // Places inside the ring are drawn again, so that every walker has some way to go. The
        // margin of 1 to the walls leaves room for the radius of 0.4.
        do place = {at(_random), at(_random)};
        while (std::hypot(place.x, place.z) < kRing);
        return place;
    }
    /// Velocity of the next projectile.
    Place NextShot() {
        // The range is a full turn in radians; angle 0 gives {0, 8}, straight along z.
        const float angle = std::uniform_real_distribution<float>(0, 6.2831853f)(_random);
        return {std::sin(angle) * kFly, std::cos(angle) * kFly};
    }
    /// Velocity of a walker; none once it has arrived.
    static Place Wanted(float x, float z) {
        const float distance = std::hypot(x, z);
        // Also keeps the division below from a distance of zero.
        if (distance <= kRing) return {0, 0};
        // From (12, 9) the distance is 15 and the result {-1.6, -1.2}, which has the length 2.
        return {-x / distance * kWalk, -z / distance * kWalk};
    }

    /// Microseconds for one step.
    template <class F>
    double Measure(F step) {
        for (int i = 0; i < kWarmUp; ++i) step();
        // Hits of the warm-up are dropped, so that the counts belong to the measured steps.
        walkerHits = wallHits = 0;
        const auto start = std::chrono::steady_clock::now();
        for (int i = 0; i < kMeasured; ++i) step();
        return std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count() / kMeasured;
    }

private:
    std::mt19937 _random{7};
};

/// The load on Bullet alone: the measure for what the engine adds.
inline double RunOnBullet(BattleLoad& load) {
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher(&configuration);
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
    // The world keeps pointers to the four objects above, so they are declared first and destroyed
    // last.
    btDiscreteDynamicsWorld world(&dispatcher, &broadphase, &solver, &configuration);
    world.setGravity({0, 0, 0});
    std::vector<std::unique_ptr<btRigidBody>> bodies;
    const auto place = [](float x, float y, float z) {
        return btTransform(btQuaternion::getIdentity(), btVector3(x, y, z));
    };

    // Bullet takes half extents: these are the 2 x 8 x 42 walls of RunOnEngine.
    btBoxShape across({1, 4, 21}), along({21, 4, 1});
    for (const int side : {-1, 1})
        for (const bool isX : {true, false}) {
            // A mass of 0 makes the body static, by which the sweep below tells walls from
            // walkers.
            btRigidBody::btRigidBodyConstructionInfo info(0, nullptr, isX ? &across : &along);
            info.m_startWorldTransform = isX ? place(21.f * float(side), 0, 0) : place(0, 0, 21.f * float(side));
            bodies.push_back(std::make_unique<btRigidBody>(info));
            world.addRigidBody(bodies.back().get());
        }
    // Bullet's height leaves out the two round ends: 1 + 2 * 0.4 = 1.8, the whole height given in
    // RunOnEngine.
    btCapsuleShape capsule(0.4f, 1);
    const std::size_t firstWalker = bodies.size();
    for (int i = 0; i < load.walkers; ++i) {
        const BattleLoad::Place start = load.NextStart();
        btRigidBody::btRigidBodyConstructionInfo info(1, nullptr, &capsule, {0, 0, 0});
        info.m_startWorldTransform = place(start.x, 1, start.z);
        info.m_friction = 0;
        bodies.push_back(std::make_unique<btRigidBody>(info));
        bodies.back()->setAngularFactor(0);
        bodies.back()->setLinearFactor({1, 0, 1});
        // A sleeping body would not follow the velocity that is set before each step.
        bodies.back()->setActivationState(DISABLE_DEACTIVATION);
        world.addRigidBody(bodies.back().get());
    }

    struct Shot {
        btVector3 position, velocity;
    };
    std::vector<Shot> shots(std::size_t(load.shots));
    const auto fire = [&](Shot& shot) {
        const BattleLoad::Place velocity = load.NextShot();
        shot = {{0, 1, 0}, {velocity.x, 0, velocity.z}};
    };
    for (Shot& shot : shots) fire(shot);
    btSphereShape ball(0.2f);

    const double time = load.Measure([&] {
        for (std::size_t i = firstWalker; i < bodies.size(); ++i) {
            const btVector3& at = bodies[i]->getWorldTransform().getOrigin();
            const BattleLoad::Place wanted = BattleLoad::Wanted(at.x(), at.z());
            const float free = wanted.x != 0 || wanted.z != 0 ? 1 : 0;
            // With the factor 0 pushes no longer move an arrived walker. It is set only when it
            // changes.
            if (bodies[i]->getLinearFactor().x() != free) bodies[i]->setLinearFactor({free, 0, free});
            bodies[i]->setLinearVelocity({wanted.x, 0, wanted.z});
        }
        // With 0 substeps Bullet makes exactly one step of the given length, without dividing or
        // interpolating it.
        world.stepSimulation(BattleLoad::kStep, 0, BattleLoad::kStep);
        for (Shot& shot : shots) {
            const btTransform from(btQuaternion::getIdentity(), shot.position);
            shot.position += shot.velocity * BattleLoad::kStep;
            const btTransform to(btQuaternion::getIdentity(), shot.position);
            btCollisionWorld::ClosestConvexResultCallback result(from.getOrigin(), to.getOrigin());
            // The sweep covers the whole way of this step, 8 / 60 = 0.13, so nothing on it is
            // jumped over. Shots are not in the world and cannot hit each other.
            world.convexSweepTest(&ball, from, to, result);
            if (!result.hasHit()) continue;
            ++(result.m_hitCollisionObject->isStaticObject() ? load.wallHits : load.walkerHits);
            fire(shot);
        }
    });
    // The bodies are destroyed before the world, which would otherwise still point to them in its
    // own destructor.
    for (auto& body : bodies) world.removeRigidBody(body.get());
    return time;
}
