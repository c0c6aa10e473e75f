/*
 * Checks that a body at a steady 5 metres a second is drawn at even distances whatever the frame
 * rate, and that one put elsewhere is drawn there at once.
 */
#include "engine/core/engine_testing.h"
#include "engine/core/registration.h"
#include "engine/physics/body.h"

namespace {

/// Where something is drawn, frame by frame.
struct Album final : Component {
    std::vector<float> places;
    void OnLateUpdate() override { places.push_back(transform().position().x); }
};

}  // namespace

// Physics has steps of its own: without care everything jerks at all but one frame rate.
TEST(BodiesInPicture, MoveEvenlyAtAnyFrameRate) {
    TestEngine engine;
    const Ref<SceneObject> walker = SceneObject::Create("Walker");
    // The album hangs on a child, so the shift has to reach what is below the body too.
    const Ref<SceneObject> hat = SceneObject::Create("Hat", walker.Get());
    Body& body = *walker->Add<Body>();
    TypeOf<Album>().LateOrder(kPictureOrder);
    std::vector<float>& drawn = hat->Add<Album>()->places;
    for (const int rate : {30, 50, 60, 75, 144}) {
        drawn.clear();
        for (int i = 0; i < rate; ++i) {
            body.SetVelocity({5, 0, 0});
            engine.Frames(1, 1.f / float(rate));
            const float ahead = walker->transform.position().x - drawn.back();
            EXPECT_GT(ahead, -0.01f);
            EXPECT_LT(ahead, 5 * Time::kStep) << "the game sees it where it is";
        }
        // The first pair is left out, since the first run starts from rest. At 50 frames a second,
        // neighbours lie 0.1 apart, and 0.1 * 50 gives 5.
        for (std::size_t i = 2; i < drawn.size(); ++i)
            EXPECT_NEAR((drawn[i] - drawn[i - 1]) * float(rate), 5, 0.05f) << "metres a second at " << rate;
    }
    const float before = drawn.back();
    // Five runs of a second leave the walker near 25, so a picture from partway would miss 100 by
    // far.
    walker->transform.SetPosition({100, 0, 0});
    engine.Frames(1, 0.001f);
    EXPECT_NEAR(drawn.back(), 100, 5 * Time::kStep) << "nobody glides to where he is put, from " << before;
}
