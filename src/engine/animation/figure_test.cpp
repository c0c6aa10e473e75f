/*
 * Plays a small puppet through its Animator frame by frame and reads back the local places of its
 * parts. They all rest at z 0, so a z that is read is the offset itself. Hand and feet hang below
 * the root, whose leaning therefore does not show in their local places. The fixture gives each
 * test its own engine and puppet, which has already lived one frame.
 */
#include "engine/animation/figure.h"

#include "engine/animation/animator_testing.h"
#include "engine/core/registration.h"

namespace {

/// Switches somebody on in the last part of a frame, as monsters out of the pool are.
struct LateWaker final : Component {
    Ref<SceneObject> sleeper;
    void OnLateUpdate() override { sleeper->SetActive(true); }
};

// One stands, walks, strikes and digs itself in.
const char* const kPuppet = R"({
    "clips": [{
        "idle": { "length": 2, "loop": true, "tracks": { "torso.pos": [[0], [1, 0,-0.1,0]] } },
        "walk": { "stride": 2, "mirror": true, "tracks": {
            "footR.pos": [[0, 0,0,0,"line"], [0.19, 0,0,-0.38,"line"], [0.33, 0,0.27,-0.42], [0.52, 0,0.25,0.05],
                          [0.7, 0,0.12,0.42], [0.81, 0,0,0.38]] } },
        "attack": { "length": 1, "strike": 0.4, "tracks": {
            "handR.pos": [[0], [0.2, 0,0,-0.4,"out"], [0.4, 0,0.2,0.6,"in"], [1]], "footR.pos": [[0], [0.4, 0,1,0], [1]] } },
        "dig": { "length": 1, "tracks": { "model.pos": [[0], [0.5, 0,-2,0,"in"]] } } }],
    "states": { "Idle": { "clip": "idle" }, "Move": { "clip": "walk" }, "Attack": { "clip": "attack" },
                "Dig": { "clip": "dig" } } })";

struct FigureTest : testing::Test {
    FigureTest() {
        const auto model = SceneObject::CreatePrototype("Puppet");
        const auto add = [](const char* name, SceneObject* parent, const Vec3& place) {
            SceneObject* part = SceneObject::CreatePrototype(name).release();
            part->SetParent(parent, false);
            part->transform.SetLocalPosition(place);
            return part;
        };
        SceneObject* root = add("root", model.get(), Vec3(0));
        add("handR", add("torso", root, {0, 0.5f, 0}), {0.37f, 0.1f, 0});
        add("footR", root, {0.13f, 0, 0});
        add("footL", root, {-0.13f, 0, 0});
        model->Add<Animator>()->controller = ControllerReader::Read(kPuppet);
        model->Add<Figure>();
        puppet = Instantiate(Ref<SceneObject>(model.get()));
        animator = puppet->Get<Animator>();
        engine.Frames(1);
    }
    Vec3 Place(const char* part) const { return puppet->FindInTree(part)->transform.localPosition(); }

    TestEngine engine;
    Ref<SceneObject> puppet;
    Animator* animator;
};

}  // namespace

// The hand covers about 1.02 m in the 0.2 s before the strike, on average 0.085 m a frame at 60
// frames a second. A limit of 0.2 leaves room for the blow but not for a jump. Idle has no keys
// for hand or foot, so both must end at rest.
TEST_F(FigureTest, StrikesAtItsMomentAndGoesHomeWithoutAJump) {
    animator->CrossFade(Animator::Hash("Attack"), 0.05f);
    engine.Frames(1);
    Vec3 last = Place("handR");
    float furthest = 0;
    for (int frame = 1; frame <= 60; ++frame) {
        if (frame == 36) animator->CrossFade(Animator::Hash("Idle"), 0.1f);  // in the middle of the follow-through
        engine.Frames(1);
        const Vec3 place = Place("handR");
        if (frame == 24) {
            EXPECT_NEAR(place.z, 0.6f, 0.01f) << "the strike";
        }
        furthest = std::max(furthest, Length(place - last));
        last = place;
    }
    EXPECT_LT(furthest, 0.2f);
    EXPECT_NEAR(Place("handR").z, 0, 1e-4f);
    EXPECT_NEAR(Place("footR").y, 0, 1e-4f);
}

// On the ground the keys pull the foot back 0.38 m in 0.19 of a loop, which matches the stride of
// 2 m a loop. At 3 m/s `reach` is 0.8625 and the walk makes 1.739 loops a second: 2 * 0.8625 *
// 1.739 gives 3 m/s back, so the foot stands still.
TEST_F(FigureTest, FeetStandOnTheGroundAtAnySpeed) {
    animator->CrossFade(Animator::Hash("Move"), 0.05f);
    for (const float speed : {1.5f, 3.f, 4.5f}) {
        float slid = 0;
        int stood = 0;
        Vec3 last(0);
        bool wasDown = false;
        for (int frame = 0; frame < 240; ++frame) {
            puppet->transform.MoveLocal({0, 0, speed * Time::kStep});
            engine.Frames(1);
            // The foot without the leaning of the body, which has settled.
            const Vec3 foot = puppet->transform.position() + Place("footR");
            const bool down = Place("footR").y < 1e-4f;
            // The first frames are left for velocity and blend to settle. Only a frame that begins
            // and ends with the foot down counts.
            if (frame > 120 && down && wasDown) {
                slid += std::abs(foot.z - last.z);
                ++stood;
            }
            last = foot;
            wasDown = down;
        }
        // Keeps the mean below from resting on a handful of frames, or on none.
        ASSERT_GT(stood, 20);
        EXPECT_LT(slid / (float(stood) * Time::kStep), 0.05f * speed) << "metres a second at " << speed;
    }
}

// The last key is at 0.5 s. After 0.6 s the model must have arrived there; 0.2 s later the clip
// still runs, yet the model must stay where the test has put it.
TEST_F(FigureTest, AClipMovesTheWholeModelOnlyUpToItsLastKey) {
    puppet->transform.SetLocalPosition({0, 3, 0});
    engine.Frames(2);
    EXPECT_EQ(puppet->transform.localPosition().y, 3) << "others leave it alone";
    animator->Play(Animator::Hash("Dig"));
    engine.Run(0.6f);
    EXPECT_NEAR(puppet->transform.localPosition().y, -2, 1e-4f);
    puppet->transform.SetLocalPosition(Vec3(0));
    engine.Run(0.2f);
    EXPECT_EQ(puppet->transform.localPosition().y, 0);
}

TEST_F(FigureTest, ACopyOfALiveOneHasTheSameRest) {
    animator->Play(Animator::Hash("Attack"));
    engine.Run(0.4f);
    ASSERT_GT(Place("handR").z, 0.3f);
    // The hand is about 0.6 ahead here, and a copy that read its rest from the live parts would
    // keep that. `animator` still belongs to the first puppet.
    puppet = Instantiate(puppet);
    engine.Frames(1);
    EXPECT_NEAR(Place("handR").z, 0, 1e-4f);
}

TEST_F(FigureTest, GivesWayToABlowAndComesHome) {
    puppet->Get<Figure>()->Flinch(kForward);
    float farthest = 0;
    for (int frame = 0; frame < 60; ++frame) {
        engine.Frames(1);
        farthest = std::max(farthest, Place("root").z);
    }
    EXPECT_GT(farthest, 0.1f);
    engine.Run(1);
    EXPECT_NEAR(Place("root").z, 0, 0.01f);
}

// A stop of power 1 lasts 0.06 s, so 0.05 s lies within it and the further 0.2 s well beyond. The
// clip is 1 s long, which makes normalized time equal to seconds.
TEST_F(FigureTest, AHitStopsThePoseButNotTheState) {
    animator->Play(Animator::Hash("Attack"));
    engine.Run(0.25f);
    puppet->Get<Figure>()->HitStop();
    const Vec3 hand = Place("handR");
    const float time = animator->GetCurrentStateInfo().normalizedTime;
    engine.Run(0.05f);
    EXPECT_EQ(Place("handR"), hand);
    EXPECT_NEAR(animator->GetCurrentStateInfo().normalizedTime, time + 0.05f, 1e-4f);
    engine.Run(0.2f);
    EXPECT_NE(Place("handR"), hand);
}

TEST_F(FigureTest, WhoIsThrownOffFliesAndLiesThere) {
    puppet->Get<Figure>()->Fling({0, 5, -6});
    float highest = 0;
    for (int frame = 0; frame < 90; ++frame) {
        engine.Frames(1);
        highest = std::max(highest, Place("root").y);
    }
    EXPECT_GT(highest, 0.4f);
    EXPECT_LT(Place("root").z, -2);
    EXPECT_NEAR(Place("root").y, 0, 0.05f);
}

TEST_F(FigureTest, WhoHasBeenThrownOffStandsWhereHeIsInHisNextLife) {
    puppet->Get<Figure>()->Fling({0, 5, -6});
    engine.Run(1);
    ASSERT_LT(Place("root").z, -2);
    puppet->SetActive(false);
    // Woken this late in a frame, the figure may get its OnLateUpdate before the first Pose of its
    // new life; the throw must be forgotten even then.
    SceneObject::Create("Waker")->Add<LateWaker>()->sleeper = puppet;
    engine.Frames(3);
    EXPECT_NEAR(Place("root").z, 0, 0.1f);
}
