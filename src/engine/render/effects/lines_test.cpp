/*
 * Moves objects through a test engine frame by frame and checks how many places, points or bolts
 * the line effects then hold. Nothing is drawn here.
 */
#include "engine/core/engine_testing.h"
#include "engine/render/effects/bolt_renderer.h"
#include "engine/render/effects/line_renderer.h"
#include "engine/render/effects/trail_renderer.h"

TEST(TrailRenderer, FollowsFadesAndForgetsItsWay) {
    TestEngine engine;
    const Ref<SceneObject> object = SceneObject::Create("Shot");
    TrailRenderer& trail = *object->Add<TrailRenderer>();
    // Each step of 0.1 is longer than the 0.08 a trail wants between two places, so each frame
    // leaves one.
    for (int frame = 0; frame < 60; ++frame) {
        object->transform.MoveLocal({0, 0, 0.1f});
        engine.Frames(1);
    }
    // 0.3 seconds of a way with a place every 0.1 metres.
    EXPECT_NEAR(trail.placeCount(), 18, 2);
    // The metre moved here is too short to count as a jump, so it is age alone that empties the
    // trail.
    trail.growing = false;
    object->transform.MoveLocal({0, 0, 1});
    engine.Run(0.4f);
    EXPECT_EQ(trail.placeCount(), 0);

    // Back from the pool at another place: no line across the map.
    trail.growing = true;
    engine.Frames(2);
    object->SetActive(false);
    object->transform.SetPosition({50, 0, 0});
    object->SetActive(true);
    engine.Frames(1);
    EXPECT_EQ(trail.placeCount(), 1);

    // Nor when its wearer enters the next room.
    object->transform.MoveLocal({0, 0, 0.2f});
    // The 0.2 metres are more than a step and less than a jump: a second place joins the first.
    engine.Frames(1);
    ASSERT_EQ(trail.placeCount(), 2);
    object->transform.SetPosition({0, 0, 0});
    // The object stays on this time. The trail notices the leap of 50 metres itself, clears, and
    // leaves its new first place in the same update.
    engine.Frames(1);
    EXPECT_EQ(trail.placeCount(), 1);
}

TEST(LineRenderer, MakesRoomForPointsThatAreSet) {
    TestEngine engine;
    LineRenderer& line = *SceneObject::Create("Line")->Add<LineRenderer>();
    // Index 1 needs two points, so the one before it is made as well.
    line.SetPoint(1, {3, 0, 0});
    ASSERT_EQ(line.pointCount(), 2);
    EXPECT_EQ(line.points()[1].x, 3);
}

TEST(BoltRenderer, StrikesByItselfOrWhenItIsTold) {
    TestEngine engine;
    const Ref<SceneObject> target = SceneObject::Create("Target");
    BoltRenderer& bolt = *SceneObject::Create("Bolt")->Add<BoltRenderer>();
    bolt.destination = target;
    engine.Run(0.5f);
    EXPECT_GT(bolt.boltCount(), 1);
    bolt.manual = true;
    engine.Run(0.5f);
    EXPECT_EQ(bolt.boltCount(), 0);
    bolt.Trigger();
    EXPECT_EQ(bolt.boltCount(), 1);
}
