/*
 * Checks small display components by feeding them pointer input or running the engine for a set
 * time, then reading the rotation, scale, animator state or flags that result. Each test creates
 * its engine before its objects.
 */
#include "engine/animation/animator_testing.h"
#include "engine/components.h"
#include "engine/render/effects/trail_renderer.h"
#include "engine/ui/ui_testing.h"
#include "game/looks/utility/custom_button_animator.h"
#include "game/looks/utility/effect_25_controller.h"
#include "game/looks/utility/transform_scale.h"
#include "game/looks/utility/turning.h"

namespace {

// Gives the size of the turn without its axis, so these checks do not tell left from right.
float AngleOf(const Ref<SceneObject>& object) {
    return glm::degrees(glm::angle(object->transform.localRotation()));
}

}  // namespace

TEST(Turning, FollowsTheFingerTimeOrChance) {
    TestUi engine;
    const Ref<SceneObject> held = SceneObject::Create("Held"), upright = SceneObject::Create("Upright"),
                           turning = SceneObject::Create("Turning"), thrown = SceneObject::Create("Thrown");
    held->Add<ObjectRotation>();
    SceneObject::Create("Area")->Add<UIObjRotation>()->RotationX = upright;
    turning->Add<Rotation>()->speed = 90;
    engine.Down({100, 100});
    engine.Move({130, 100});
    // One pixel is one degree here, and for the next object too, whose rotSpeed is 1. The press
    // only records the position; the move of 30 pixels turns.
    EXPECT_NEAR(AngleOf(held), 30, 0.1f);
    EXPECT_NEAR(AngleOf(upright), 30, 0.1f);
    // Expects two steps of time: one for the press and one for the move.
    EXPECT_NEAR(AngleOf(turning), 90 * 2 * Time::kStep, 0.1f);
    thrown->Add<RandomRotate>()->applyY = true;
    // OnEnabled has already run with no axis chosen, so nothing has turned yet; the switch off and
    // on below runs it again.
    EXPECT_EQ(AngleOf(thrown), 0) << "set after it was switched on";
    thrown->SetActive(false);
    thrown->SetActive(true);
    EXPECT_NE(AngleOf(thrown), 0);
}

TEST(TransformScale, PopsUpEachTimeItIsShown) {
    TestEngine engine;
    const Ref<SceneObject> object = SceneObject::Create("Toast");
    object->Add<TransformScale>();
    const auto size = [&] { return object->transform.localScale().x; };
    // The second round shows that enabling starts the animation again from the small size.
    for (int i = 0; i < 2; ++i) {
        EXPECT_FLOAT_EQ(size(), 0.9f);
        engine.Run(0.1f);
        // The peak lies at 0.1 seconds, but steps of time need not land on it exactly, hence the
        // wide tolerance.
        EXPECT_NEAR(size(), 1.1f, 0.03f);
        engine.Run(0.2f);
        EXPECT_FLOAT_EQ(size(), 1);
        object->SetActive(false);
        object->SetActive(true);
    }
}

TEST(CustomButtonAnimator, ShowsAPressByStates) {
    TestEngine engine;
    Animator* animator = MakeAnimator(R"({ "states": { "Normal": {}, "Pressed": {}, "Pressed to Normal": {} } })");
    auto* button = animator->object().Add<CustomButtonAnimator>();
    const auto isIn = [&](const char* state) {
        // Half a second is far longer than the crossfade of 0.05, so the new state has been
        // reached.
        engine.Run(0.5f);
        return animator->GetCurrentStateInfo().fullPathHash == Animator::Hash(state);
    };
    button->OnPointerEnter({});
    EXPECT_TRUE(isIn("Normal")) << "nobody presses";
    button->OnPointerDown({});
    EXPECT_TRUE(isIn("Pressed"));
    button->OnPointerUp({});
    EXPECT_TRUE(isIn("Pressed to Normal"));
}

TEST(Effect25Controller, EndsItsPartsOneAfterTheOther) {
    TestEngine engine;
    const Ref<SceneObject> effect = SceneObject::Create("Effect");
    auto* trail = SceneObject::Create("Trail", effect.Get())->Add<TrailRenderer>();
    auto* controller = effect->Add<Effect25Controller>();
    controller->trailList = {trail};
    // OnUpdate reads the lifetimes in each frame, so they can be set after enabling. The checks
    // fall at about 0.4, 0.6 and 1.1 seconds, on either side of 0.5 and past 1.
    controller->trailLifeTime = 0.5f;
    controller->totalLifeTime = 1;
    engine.Run(0.4f);
    EXPECT_TRUE(trail->growing);
    engine.Run(0.2f);
    EXPECT_FALSE(trail->growing);
    EXPECT_TRUE(effect->activeSelf());
    engine.Run(0.5f);
    EXPECT_FALSE(effect->activeSelf());
}
