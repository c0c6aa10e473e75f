/*
 * Checks the conventions and edge cases of the math helpers, then transforms and curves that rest
 * on the same kind of arithmetic. Expected values are worked out by hand, and vectors are compared
 * by the distance between them, because rounding rules out exact equality.
 */
#include <gtest/gtest.h>

#include "engine/core/curve.h"
#include "engine/core/engine_testing.h"

namespace {

void ExpectNear(const Vec3& a, const Vec3& b, const char* what) {
    EXPECT_LT(Length(a - b), 1e-3f) << what << ": " << a.x << ' ' << a.y << ' ' << a.z;
}

}  // namespace

TEST(Math, AYawFacesClockwiseSeenFromAbove) {
    ExpectNear(Euler(0, 90, 0) * kForward, kRight, "a quarter turn");
    ExpectNear(LookRotation({1, 0, 1}) * kForward, Normalize(Vec3(1, 0, 1)), "looking along");
    EXPECT_NEAR(YawOf(Euler(0, 30, 0) * kForward), 30, 1e-3f);
    // Pitches stay inside -90 to 90 and off the poles, where the three angles can be recovered
    // unchanged.
    for (const Vec3 degrees : {Vec3(10, 120, -40), Vec3(-80, -170, 5), Vec3(0, 0, 179)})
        ExpectNear(ToEuler(Euler(degrees)), degrees, "there and back");
}

TEST(Math, DegenerateVectorsDoNoHarm) {
    ExpectNear(Normalize(Vec3(0)), Vec3(0), "nothing");
    EXPECT_EQ(LookRotation(Vec3(0)), kNoRotation);
    // Lengths 1 and 2 blend to 1.5 halfway, and a turn about the vertical keeps y at 0.
    const Vec3 half = SlerpVector({0, 0, 1}, {0, 0, -2}, 0.5f);
    EXPECT_NEAR(half.y, 0, 1e-3f) << "opposite vectors turn about the vertical";
    EXPECT_NEAR(Length(half), 1.5f, 1e-3f);
    ExpectNear(LookRotation(kUp) * kForward, kUp, "straight up");
}

TEST(Math, TurnsOneDirectionIntoAnother) {
    for (const Vec3& to : {Vec3(1, 0, 0), Vec3(0, -2, 0), Vec3(0.3f, 0.9f, -4), Vec3(0, 3, 0)})
        ExpectNear(TurnBetween(kUp, to) * kUp, Normalize(to), "from up");
    // Here w comes out as 0, which leads to the half turn about a chosen axis.
    ExpectNear(TurnBetween(kRight, -kRight) * kRight, -kRight, "to the opposite");
}

TEST(Transform, FollowsItsParentsAndKeepsItsPlaceWhenMoved) {
    TestEngine engine;
    const Ref<SceneObject> parent = SceneObject::Create("Parent");
    const Ref<SceneObject> child = SceneObject::Create("Child", parent.Get());
    parent->transform.SetLocalScale(Vec3(2));
    parent->transform.SetPose({1, 0, 0}, Euler(0, 90, 0));
    child->transform.SetLocalPosition({0, 0, 3});
    // The parent's scale makes 3 into 6, its yaw turns z into x, and its position adds 1: 7 in
    // all.
    ExpectNear(child->transform.position(), {7, 0, 0}, "below a turned and scaled parent");
    ExpectNear(child->transform.InverseTransformPoint({7, 0, 0}), Vec3(0), "and back");
    child->SetParent(nullptr);
    ExpectNear(child->transform.position(), {7, 0, 0}, "without its parent");
    ExpectNear(child->transform.forward(), kRight, "without its parent");
    // Without the parent, its scale of 2 has to move into the child's own.
    EXPECT_NEAR(child->transform.localScale().x, 2, 1e-4f);
}

TEST(Curve, IsExactAtItsKeysAndHoldsItsEnds) {
    const Curve curve = Curve::Line({{0, 1}, {1, 3}, {3, -1}});
    EXPECT_FLOAT_EQ(curve.Evaluate(-5), 1);
    // Halfway between the keys 1 and 3; at time 2 it is likewise halfway from 3 to -1, which is 1.
    EXPECT_FLOAT_EQ(curve.Evaluate(0.5f), 2);
    EXPECT_FLOAT_EQ(curve.Evaluate(1), 3);
    EXPECT_FLOAT_EQ(curve.Evaluate(2), 1);
    EXPECT_FLOAT_EQ(curve.Evaluate(9), -1);
    EXPECT_FLOAT_EQ(Curve().Evaluate(1), 0);
}
