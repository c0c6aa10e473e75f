/*
 * Checks the physics through its public calls: build a small scene, run frames or ask a query, and
 * compare with positions worked out by hand. Make and its two relatives set up colliders and
 * bodies, and Witness counts what the listeners are told. The expected numbers rest on the default
 * sizes, a cube of side 1, a ball of radius 0.5 and a capsule 2 high with radius 0.5, and on 60
 * steps in a second.
 */
#include "engine/physics/physics.h"

#include "engine/core/engine_testing.h"
#include "engine/core/registration.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/contact_listener.h"

namespace {

template <class C>
C& Make(const Vec3& position, const Quat& rotation = kNoRotation) {
    const Ref<SceneObject> object = SceneObject::Create("Thing");
    // The pose is written before the component is added, so the collider starts out where it
    // belongs.
    object->transform.SetPose(position, rotation);
    return *object->Add<C>();
}

Body& MakeWalker(const Vec3& position) {
    auto& collider = Make<CapsuleCollider>(position);
    collider.SetRadius(0.4f);
    collider.SetHeight(1.8f);
    // Lifts the capsule by half its height, so that the position is at the feet and the body
    // reaches from 0 to 1.8.
    collider.SetCenter({0, 0.9f, 0});
    Body& body = *collider.object().Add<Body>();
    // Lets a walker stand in scenes without ground; tests that need falling switch it on again.
    body.SetUseGravity(false);
    return body;
}

Body& MakeProjectile(const Vec3& position, const Vec3& velocity) {
    auto& collider = Make<SphereCollider>(position);
    // The centre therefore stops 0.2 before a surface it strikes head-on.
    collider.SetRadius(0.2f);
    Body& body = *collider.object().Add<Body>();
    body.SetKind(eBodyKind::Projectile);
    body.SetVelocity(velocity);
    return body;
}

// Hears both kinds of events and counts them. The counters run on through the whole test, so
// expectations are totals and not values for one frame.
struct Witness final : Component, ContactListener, TriggerListener {
    int begun = 0, stayed = 0, entered = 0, inside = 0, left = 0;
    Contact last{};
    std::function<void()> onBegin;

    void OnContactBegin(std::span<const Contact> contacts) override {
        ++begun;
        last = contacts[0];
        // Runs in the middle of delivery, after the count and the contact are stored, so a test
        // can change bodies while other listeners are still waiting.
        if (onBegin) onBegin();
    }
    void OnContactStay(std::span<const Contact>) override { ++stayed; }
    void OnTriggerEnter(Collider&) override { ++entered; }
    void OnTriggerStay(Collider&) override { ++inside; }
    void OnTriggerExit(Collider&) override { ++left; }
};

void ExpectNear(const Vec3& found, const Vec3& wanted) {
    // Allows 2 mm, which covers the gap of 1 mm that projectiles keep.
    EXPECT_LT(Length(found - wanted), 0.002f) << found.x << ", " << found.y << ", " << found.z << " instead of "
                                              << wanted.x << ", " << wanted.y << ", " << wanted.z;
}

}  // namespace

TEST(Physics, RaysAndBallsStrikeEachShapeExactly) {
    TestEngine scene;
    Make<BoxCollider>({0, 0, 5}, Euler(0, 45, 0)).SetSize({2, 2, 2});
    Make<SphereCollider>({10, 0, 5}).SetRadius(1);
    Make<CapsuleCollider>({20, 0, 5});
    Make<MeshCollider>({30, 0, 5}).SetMesh({{-1, -1, 0}, {1, -1, 0}, {0, 1, 0}}, {0, 1, 2});
    // The cube of side 2 is turned by 45 degrees, so an edge faces the ray, half a diagonal before
    // the centre: about 3.586.
    const float edge = 5 - std::sqrt(2.f);
    // Half a metre beside that edge the face lies half a metre deeper. In the last case the ball
    // passes 1.3 below the triangle's lower edge with a radius of 1.5, so it touches when its
    // centre is sqrt(2.25 - 1.69), about 0.748, before the plane, after 4.252.
    const struct {
        Vec3 from, direction;
        float radius;
        Vec3 point, normal;
        float distance;
    } cases[] = {
        {{0.5f, 0, 0}, kForward, 0, {0.5f, 0, edge + 0.5f}, Normalize(Vec3(1, 0, -1)), edge + 0.5f},
        {{0, 0, 0}, kForward, 0.5f, {0, 0, edge}, {0, 0, -1}, edge - 0.5f},
        {{10, 0, 0}, kForward, 0, {10, 0, 4}, {0, 0, -1}, 4},
        {{10, 5, 5}, -kUp, 0.5f, {10, 1, 5}, kUp, 3.5f},
        {{20, 0.4f, 0}, kForward, 0, {20, 0.4f, 4.5f}, {0, 0, -1}, 4.5f},
        {{20, 5, 5}, -kUp, 0, {20, 1, 5}, kUp, 4},
        {{30, 0, 0}, kForward, 0, {30, 0, 5}, {0, 0, -1}, 5},
        {{30, -2.3f, 0},
         kForward,
         1.5f,
         {30, -1, 5},
         Normalize(Vec3(0, -1.3f, -std::sqrt(1.5f * 1.5f - 1.3f * 1.3f))),
         5 - std::sqrt(1.5f * 1.5f - 1.3f * 1.3f)},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        // Room for a second hit, so that a false one would show in the count. The shapes stand 10
        // apart, out of reach of each other's casts.
        RayHit hit[2];
        const int count = c.radius > 0 ? Physics::SphereCast(c.from, c.radius, c.direction, 9, Layers::kAll, hit)
                                       : Physics::Ray(c.from, c.direction, 9, Layers::kAll, hit);
        ASSERT_EQ(count, 1);
        ExpectNear(hit[0].point, c.point);
        ExpectNear(hit[0].normal, c.normal);
        EXPECT_NEAR(hit[0].distance, c.distance, 0.002f);
    }
}

TEST(Physics, AnEndlessRayCrossesTheWholeField) {
    TestEngine scene;
    // The centres lie on one line with a stride of (9, 0, 5), from (-130, -70) to (131, 75) in x
    // and z. The two long rays start one stride beyond either end and cover about 319, well within
    // the 1000 to which a query is cut.
    for (int i = 0; i < 30; ++i) Make<SphereCollider>({float(i) * 9 - 130, 0, float(i) * 5 - 70});
    RayHit hits[40];
    const float endless = std::numeric_limits<float>::infinity();
    EXPECT_EQ(Physics::Ray({-139, 0, -75}, {9, 0, 5}, endless, Layers::kAll, hits), 30);
    EXPECT_EQ(Physics::Ray({140, 0, 80}, {-9, 0, -5}, endless, Layers::kAll, hits), 30);
    // Straight above ball 15, which lies at 15 * 9 - 130 = 5 and 15 * 5 - 70 = 5.
    EXPECT_EQ(Physics::Ray({5, 100, 5}, -kUp, endless, Layers::kAll, hits), 1);
    EXPECT_EQ(Physics::Ray({5, 100, 5}, {0, 0, 0}, endless, Layers::kAll, hits), 0) << "no direction, no answer";
}

TEST(Physics, WhatIsAbsurdlyLargeOrFarAwayFillsNeitherTimeNorMemory) {
    TestEngine scene;
    auto& sphere = Make<SphereCollider>({0, 0, 5});
    Make<BoxCollider>({0, -1e10f, 0}).SetSize({1e10f, 1, 1e10f});
    Make<SphereCollider>({4e9f, 0, -4e9f});
    RayHit hits[4];
    ASSERT_EQ(Physics::Ray({0, 0, 0}, kForward, 1e10f, Layers::kAll, hits), 1);
    EXPECT_EQ(hits[0].collider, &sphere);
    // The near side of the ball is 999.5 away, just inside the limit of 1000.
    EXPECT_EQ(Physics::Ray({-1000, 0, 5}, kRight, 1e10f, Layers::kAll, hits), 1);
}

TEST(Physics, AnswersAreSortedAndSeeWhatWasJustWritten) {
    TestEngine scene;
    SphereCollider* spheres[4];
    // Made from far to near, at 20, 15, 10 and 5, so the order of creation cannot pass for
    // sorting.
    for (int i = 0; i < 4; ++i) spheres[i] = &Make<SphereCollider>({0, 0, 20.f - 5.f * float(i)});
    spheres[3]->SetTrigger(true);
    RayHit hits[2];
    ASSERT_EQ(Physics::Ray({0, 0, 0}, kForward, 100, Layers::kAll, hits), 2) << "the list takes the two nearest";
    EXPECT_EQ(hits[0].collider, spheres[3]);
    EXPECT_EQ(hits[1].collider, spheres[2]);

    // Each of the three nearer balls drops out for another reason: moved away, switched off, or on
    // a layer outside the mask. No frame runs in between, so the query itself must take in the new
    // position.
    spheres[3]->transform().SetPosition({50, 0, 0});
    spheres[2]->object().SetActive(false);
    spheres[1]->object().layer = 3;
    EXPECT_EQ(Physics::Ray({0, 0, 0}, kForward, 100, Layers::kDefault, hits), 1);
    EXPECT_EQ(hits[0].collider, spheres[0]);
    Collider* found[4];
    // The ball ends at z = 0.5 and the probe reaches down to 0.4.
    ASSERT_EQ(Physics::Overlap({50, 0, 0.6f}, 0.2f, Layers::kAll, found), 1);
    EXPECT_EQ(found[0], spheres[3]);

    ASSERT_EQ(Physics::SphereCast({50, 0, 0.6f}, 0.2f, kForward, 9, Layers::kAll, hits), 1);
    EXPECT_EQ(hits[0].distance, 0) << "touched from the start";
    ExpectNear(hits[0].point, {50, 0, 0.5f});
    ExpectNear(hits[0].normal, -kForward);
}

TEST(Physics, WalkersStopAtWallsAndPushEachOther) {
    TestEngine scene;
    Make<BoxCollider>({0, 1, 5}).SetSize({10, 2, 1});
    Body& first = MakeWalker({0, 0, 0});
    Body& second = MakeWalker({0, 0, 2});
    auto& witness = *first.object().Add<Witness>();
    for (int i = 0; i < 180; ++i) {
        // Set anew in each frame, so that the push goes on whatever the contact does to the speed.
        first.SetVelocity({0, 0, 2});
        scene.Frames(1);
    }
    // The wall begins at 4.5. The second walker stops one radius before it, at 4.1, and the first
    // two radii behind that, at 3.3.
    EXPECT_NEAR(second.transform().position().z, 4.1f, 0.05f);
    EXPECT_NEAR(first.transform().position().z, 3.3f, 0.05f);
    EXPECT_EQ(witness.begun, 1);
    EXPECT_GT(witness.stayed, 60);
    EXPECT_EQ(witness.last.other, second.Get<Collider>());
    // The other one stands ahead, and normals point away from it.
    EXPECT_LT(witness.last.normal.z, -0.99f);

    // A position written from outside must replace the body's own, and a step without velocity
    // must leave it there.
    first.transform().SetPosition({3, 0, -3});
    EXPECT_EQ(first.transform().position(), Vec3(3, 0, -3));
    first.SetVelocity(Vec3(0));
    scene.Frames(1);
    ExpectNear(first.transform().position(), {3, 0, -3});
}

TEST(Physics, WhatFallsComesToRestOnTheGround) {
    TestEngine scene;
    // Its top is at y = 0, where the walker's feet should end.
    Make<BoxCollider>({0, -0.5f, 0}).SetSize({50, 1, 50});
    Body& walker = MakeWalker({0, 1, 0});
    walker.SetUseGravity(true);
    Body& ghost = MakeWalker({5, 1, 0});
    ghost.SetUseGravity(true);
    ghost.SetDetectCollisions(false);
    scene.Run(2);
    EXPECT_NEAR(walker.transform().position().y, 0, 0.0001f);
    EXPECT_EQ(ghost.transform().position().y, 1) << "nothing could hold it";
}

TEST(Physics, CharactersStepUpAndFallDownButWalkIntoWalls) {
    TestEngine scene;
    Make<BoxCollider>({0, -0.5f, 0}).SetSize({50, 1, 50});
    // The low block is 0.2 high from z = 2 to 4, the next one 0.5 high from 7 to 9. The walker has
    // to climb the first, drop behind it and stop at the second.
    Make<BoxCollider>({0, 0.1f, 3}).SetSize({4, 0.2f, 2});
    Make<BoxCollider>({0, 0.25f, 8}).SetSize({4, 0.5f, 2});
    Body& walker = MakeWalker({0, 0, 0});
    walker.SetUseGravity(true);
    float highest = 0;
    for (int i = 0; i < 300; ++i) {
        // The vertical speed is passed on, since a zero here would wipe out what gravity has built
        // up.
        walker.SetVelocity({0, walker.velocity().y, 3});
        scene.Frames(1);
        highest = std::max(highest, walker.transform().position().y);
    }
    EXPECT_NEAR(highest, 0.2f, 0.001f);
    // One radius before the higher block, and back on the ground.
    ExpectNear(walker.transform().position(), {0, 0, 7 - 0.4f});
}

TEST(Physics, NoPushCarriesACharacterThroughAWall) {
    TestEngine scene;
    Make<BoxCollider>({0, 1, 2}).SetSize({8, 2, 0.5f});
    Body& walker = MakeWalker({0, 0, 1});
    for (int i = 0; i < 20; ++i) {
        walker.SetVelocity(Vec3(0));
        // Six impulses add up to 72 within one frame, aimed at a wall whose face is at 1.75.
        for (int hit = 0; hit < 6; ++hit) walker.AddImpulse({0, 0, 12});
        scene.Frames(1);
    }
    // Some sinking in is allowed, as contact begins at 1.35, but the centre must stay in front of
    // the face.
    EXPECT_LT(walker.transform().position().z, 1.6f);
}

TEST(Physics, ThingsTumbleAndAreThrown) {
    TestEngine scene;
    Make<BoxCollider>({0, -0.5f, 0}).SetSize({50, 1, 50});
    Body& crate = *Make<BoxCollider>({2, 0.5f, 0}).object().Add<Body>();
    crate.SetCanTurn(true);
    crate.SetMass(2);
    crate.AddExplosionImpulse(20, {1, 0.5f, 0}, 2);
    scene.Frames(1);
    // The crate is 1 from the centre of an explosion with radius 2: 20 * 0.5 / 2 = 5.
    EXPECT_NEAR(crate.velocity().x, 5, 0.2f) << "half the force at half the radius, on two kilos";
    scene.Run(5);
    EXPECT_GT(crate.transform().position().x, 3);
    // Half the crate's side, so it lies flat on a face again.
    EXPECT_NEAR(crate.transform().position().y, 0.5f, 0.05f);
    EXPECT_LT(Length(crate.velocity()), 0.05f) << "it came to rest";

    Body& bat = *Make<BoxCollider>({-5, 0.5f, 0}).object().Add<Body>();
    bat.SetKind(eBodyKind::Kinematic);
    Body& ball = *Make<SphereCollider>({-3, 0.5f, 0}).object().Add<Body>();
    ball.SetCanTurn(true);
    for (int i = 0; i < 60; ++i) {
        // Sixty moves of 0.05 bring the bat from -5 to -2. Its front is then at -1.5, so the
        // ball's centre must have reached about -1.
        bat.transform().SetPosition(bat.transform().position() + Vec3(0.05f, 0, 0));
        scene.Frames(1);
    }
    EXPECT_GT(ball.transform().position().x, -1.1f) << "pushed";
    // The ball does not push a kinematic body back.
    EXPECT_NEAR(bat.transform().position().x, -2, 0.001f);
}

TEST(Physics, ProjectilesStopAtWhatTheyMayTouchAndPushNobody) {
    TestEngine scene;
    // Shot names Foe, which counts both ways. Friend and Shot do not name each other, so the
    // companion in the line of fire is passed.
    Layers::Define({{"Friend", {}}, {"Shot", {"Foe"}}, {"Foe", {}}});
    Body& companion = MakeWalker({0, 0, 3});
    companion.object().layer = Layers::Number("Friend");
    Body& foe = MakeWalker({0, 0, 6});
    foe.object().layer = Layers::Number("Foe");
    Body& shot = MakeProjectile({0, 1, 0}, {0, 0, 60});  // a metre in each step
    shot.object().layer = Layers::Number("Shot");
    auto& witness = *shot.object().Add<Witness>();
    auto& struck = *foe.object().Add<Witness>();
    scene.Frames(10);
    EXPECT_EQ(witness.begun, 1);
    EXPECT_EQ(struck.begun, 1);
    EXPECT_EQ(witness.last.other, foe.Get<Collider>());
    // The foe's front is one radius before its centre, 6 - 0.4, and the shot stops 0.2 earlier
    // still.
    ExpectNear(witness.last.point, {0, 1, 5.6f});
    ExpectNear(witness.last.normal, -kForward);
    EXPECT_NEAR(shot.transform().position().z, 5.4f, 0.01f) << "held until somebody decides";
    // Compared exactly: a hit must not shift the foe at all.
    EXPECT_EQ(foe.transform().position(), Vec3(0, 0, 6));

    shot.Get<Collider>()->SetIgnored(*foe.Get<Collider>(), true);
    scene.Frames(3);
    EXPECT_GT(shot.transform().position().z, 7);
}

TEST(Physics, ProjectilesOfEachShapeStrikeExactly) {
    TestEngine scene;
    // Its face is at 4.5 and it ends at x = 10.5, so the first four shots meet it while the lane
    // at 12 is left to the triangle.
    Make<BoxCollider>({0, 0, 5}).SetSize({21, 2, 1});
    // Fires one shape along its own lane and expects its centre to stop as far before 4.5 as the
    // shape reaches forward.
    const auto fly = [&](Collider& collider, float wanted) {
        Body& shot = *collider.object().Add<Body>();
        shot.SetKind(eBodyKind::Projectile);
        shot.SetVelocity({0, 0, 20});
        auto& witness = *shot.object().Add<Witness>();
        scene.Run(1);
        EXPECT_EQ(witness.begun, 1);
        EXPECT_NEAR(shot.transform().position().z, wanted, 0.01f);
        EXPECT_NEAR(witness.last.point.z, 4.5f, 0.01f);
        EXPECT_LT(witness.last.normal.z, -0.99f);
    };
    fly(Make<SphereCollider>({0, 0, 0}), 4);
    // Tipped over, the capsule flies end first and reaches 1 ahead.
    fly(Make<CapsuleCollider>({3, 0, 0}, Euler(90, 0, 0)), 3.5f);
    fly(Make<BoxCollider>({6, 0, 0}), 4);
    // An edge leads here, half a diagonal or about 0.707 ahead.
    fly(Make<BoxCollider>({9, 0, 0}, Euler(0, 45, 0)), 4.5f - std::sqrt(0.5f));
    Make<MeshCollider>({12, 0, 4.5f}).SetMesh({{-1, -1, 0}, {1, -1, 0}, {0, 1, 0}}, {0, 1, 2});
    fly(Make<BoxCollider>({12, 0, 0}, Euler(0, 45, 0)), 4.5f - std::sqrt(0.5f));
}

TEST(Physics, AWallWithOneFaceReportsItWhereverItIsStruck) {
    TestEngine scene;
    auto& barrier = Make<BoxCollider>({0, 1, 2}, Euler(0, 180, 0));
    // The face is given in the barrier's own space. Turned by 180 degrees it points along +z,
    // although the shot strikes the side that looks to -z.
    barrier.SetFace(-kForward);
    Body& shot = MakeProjectile({0, 1, 0}, {0, 0, 8});
    auto& witness = *shot.object().Add<Witness>();
    scene.Run(0.5f);
    ASSERT_EQ(witness.begun, 1);
    ExpectNear(witness.last.normal, kForward);
}

TEST(Physics, WhoHasTheBodyHearsOfTheCollidersBelow) {
    TestEngine scene;
    const auto pillar = SceneObject::Create("Pillar");
    pillar->Add<Body>()->SetKind(eBodyKind::Kinematic);
    auto& witness = *pillar->Add<Witness>();
    const auto stone = SceneObject::Create("Stone", pillar.Get());
    stone->transform.SetPosition({0, 1, 2});
    // The stone has no body, so it belongs to the pillar's, the nearest one above it.
    stone->Add<BoxCollider>();
    MakeProjectile({0, 1, 0}, {0, 0, 8});
    scene.Run(0.5f);
    EXPECT_EQ(witness.begun, 1);
    // The parent alone is written; the child's collider has to follow, and without a step.
    pillar->transform.SetPosition({50, 0, 0});
    Collider* found[1];
    EXPECT_EQ(Physics::Overlap({50, 1, 2}, 0.1f, Layers::kAll, found), 1) << "it moves with the pillar";
}

TEST(Physics, ABouncedProjectileLeavesTheWall) {
    TestEngine scene;
    Make<BoxCollider>({0, 1, 5}).SetSize({10, 2, 1});
    Body& shot = MakeProjectile({0, 1, 0}, {0, 0, 8});
    auto& witness = *shot.object().Add<Witness>();
    witness.onBegin = [&] { shot.SetVelocity({0, 0, -8}); };
    scene.Run(1);
    EXPECT_EQ(witness.begun, 1);
    // The shot covers 8 in the second: 4.3 to the wall and 3.7 back, which ends at 0.6. The time
    // left when it was stopped is used in the next step.
    EXPECT_NEAR(shot.transform().position().z, 4.3f - (8 - 4.3f), 0.02f) << "no time is lost at the wall";
}

TEST(Physics, TriggersTellOfEnteringStayingAndLeaving) {
    TestEngine scene;
    auto& area = Make<BoxCollider>({0, 0, 0});
    area.SetSize({4, 2, 4});
    area.SetTrigger(true);
    auto& witness = *area.object().Add<Witness>();
    // Neither the wall nor the area has a body, and such pairs are skipped.
    Make<BoxCollider>({1, 0, 0});  // a wall never enters
    Body& walker = MakeWalker({0, 0, 0});
    scene.Frames(3);
    EXPECT_EQ(witness.entered, 1) << "it stood there already";
    // The step of entering counts as a stay as well.
    EXPECT_EQ(witness.inside, 3);
    // The area ends at x = 2 and the walker's radius is 0.4: at 2.3 its side is at 1.9, at 2.5 it
    // is at 2.1.
    walker.transform().SetPosition({2.3f, 0, 0});
    scene.Frames(1);
    EXPECT_EQ(witness.left, 0) << "its side is still inside";
    walker.transform().SetPosition({2.5f, 0, 0});
    scene.Frames(1);
    EXPECT_EQ(witness.left, 1);
    walker.transform().SetPosition({0, 0, 0});
    scene.Frames(1);
    walker.object().SetActive(false);
    scene.Frames(1);
    EXPECT_EQ(witness.entered, 2);
    EXPECT_EQ(witness.left, 1) << "switching off is no exit";
}

TEST(Physics, ASwitchedOffPartnerStillCountsAndAReusedOneIsNew) {
    TestEngine scene;
    Body& foe = MakeWalker({0, 0, 2});
    Body& shot = MakeProjectile({0, 1, 0}, {0, 0, 60});
    auto& witness = *shot.object().Add<Witness>();
    auto& struck = *foe.object().Add<Witness>();
    // Switches the shot off while the foe's listener may still be waiting for the same contact.
    witness.onBegin = [&] { shot.object().SetActive(false); };
    scene.Frames(4);
    EXPECT_EQ(witness.begun, 1);
    EXPECT_EQ(struck.begun, 1) << "told of a shot that had ended itself";

    // From here 0.1 is left to the foe, less than the 0.133 of one step at this speed.
    shot.transform().SetPosition({0, 1, 1.3f});
    shot.object().SetActive(true);
    shot.SetVelocity({0, 0, 8});
    scene.Frames(2);
    // The pair was in contact before, but the shot has been switched off and on, so it begins
    // again.
    EXPECT_EQ(struck.begun, 2);
}
