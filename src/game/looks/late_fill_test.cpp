#include "game/looks/late_fill.h"

#include "engine/core/engine_testing.h"

// The trail waits, then closes; a second loss meanwhile does not make it wait again, and a gain ends it.
TEST(LateFill, WaitsOnceAndThenFollows) {
    TestEngine engine;
    LateFill trail;
    trail.Reset(1);
    const auto run = [&](float seconds) {
        for (int left = int(seconds / Time::kStep); left > 0; --left) {
            engine.Frames(1);
            trail.Update(0.005f);
        }
    };
    trail.Follow(0.7f);
    run(0.5f);
    trail.Follow(0.4f);
    run(0.35f);
    EXPECT_EQ(trail.value(), 1);
    run(0.2f);
    EXPECT_LT(trail.value(), 0.95f);
    run(2);
    EXPECT_EQ(trail.value(), 0.4f);

    trail.Follow(0.2f);
    trail.Follow(0.5f);
    EXPECT_EQ(trail.value(), 0.5f);
}
