/*
 * These tests move simulated fingers over a ScreenJoystick and check its axes, its images and the
 * gestures that it reports. JoystickScene builds a canvas that the joystick's area fills and a
 * Player that asks for every gesture in each frame, because an answer holds only for the frame in
 * which the gesture happened. A test sends touches, then reads Axes() and Shown() or empties the
 * Player's notes with Heard(). An axis carries the finger's distance from where it went down, so
 * that 300 to 340 gives 40.
 */
#include "game/battle/screen_joystick.h"

#include "engine/core/registration.h"
#include "engine/core/scene_object.h"
#include "engine/input/virtual_axes.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/ui_testing.h"
#include "game/battle/action_controller.h"

namespace {

/// Notes what the joystick says to whoever asks during a frame.
struct Player final : Component {
    std::vector<eInputType> heard;
    void OnUpdate() override {
        // Within a frame the notes follow the order of the enum, not that of the events: {Tab,
        // Release} doesn't tell which of the two came first.
        for (int type = 0; type < int(eInputType::Amount); ++type)
            if (ScreenJoystick::instance().CheckInput(eInputType(type))) heard.push_back(eInputType(type));
    }
};

struct JoystickScene : TestUi {
    ScreenJoystick* joystick;
    Player* player;

    JoystickScene() {
        // Player asks in its own OnUpdate, so the order of the two within a frame has to be
        // settled before they are made.
        TypeOf<ScreenJoystick>().UpdateOrder(-10);
        SceneObject* canvas = SceneObject::Create("Canvas").Get();
        canvas->Add<Canvas>();
        SceneObject* area = &Part("Joystick", canvas, {720, 1280})->object();
        area->Add<TestPlate>();
        joystick = area->Add<ScreenJoystick>();
        joystick->joystickImageTransform = Part("Knob", area, {40, 40});
        joystick->centerImageTransform = Part("Base", area, {40, 40});
        joystick->lineImageRectTransform = Part("Line", area, {4, 40});
        // Shown() reads the knob's own active flag, so the images must be hidden before a test
        // begins.
        joystick->HideJoystick();
        player = SceneObject::Create("Player")->Add<Player>();
        Frames(1);
    }
    Vec2 Axes() const { return {VirtualAxes::Get("Horizontal"), VirtualAxes::Get("Vertical")}; }
    bool Shown() const { return joystick->joystickImageTransform->object().activeSelf(); }
    // Taking the list leaves an empty one, so each expectation covers only what was heard since
    // the last.
    std::vector<eInputType> Heard() { return std::exchange(player->heard, {}); }
};

using Inputs = std::vector<eInputType>;
using enum eInputType;

}  // namespace

TEST(ScreenJoystick, SteersFromWhereTheFingerWentDown) {
    JoystickScene scene;
    scene.Down({300, 300});
    // 20 is less than the moveDragThresholdLength of 25; the 40 of the next move exceeds it.
    scene.Move({320, 300});
    EXPECT_FALSE(scene.Shown()) << "within the dead zone";
    EXPECT_EQ(scene.Axes(), Vec2(0));
    scene.Move({300, 340});
    EXPECT_TRUE(scene.Shown());
    EXPECT_EQ(scene.Axes(), Vec2(0, 40));
    scene.Move({290, 300});
    EXPECT_EQ(scene.Axes(), Vec2(-10, 0)) << "no dead zone any more";
    scene.Up({290, 300});
    EXPECT_EQ(scene.Axes(), Vec2(0));
    EXPECT_FALSE(scene.Shown());
}

TEST(ScreenJoystick, TheLastFingerThatDragsOwnsIt) {
    JoystickScene scene;
    scene.Down({300, 300}, 1);
    scene.Move({400, 300}, 1);
    scene.Down({500, 500}, 2);
    // 11 would be within the dead zone, but the joystick is already out, so the second finger
    // steers at once.
    scene.Move({500, 511}, 2);
    EXPECT_EQ(scene.Axes(), Vec2(0, 11));
    scene.Move({450, 300}, 1);
    EXPECT_EQ(scene.Axes(), Vec2(0, 11)) << "the first one is deaf";
    // Finger 1 doesn't move again: its last known place, 450, less its start at 300 gives the 150.
    scene.Up({500, 511}, 2);
    EXPECT_EQ(scene.Axes(), Vec2(150, 0)) << "until it is alone again, even if it rests";
    EXPECT_TRUE(scene.Shown());
    scene.Up({450, 300}, 1);
    EXPECT_EQ(scene.Axes(), Vec2(0));
    scene.Down({300, 300}, 1);
    scene.Move({320, 300}, 1);
    EXPECT_FALSE(scene.Shown()) << "free again, so the dead zone counts";
}

TEST(ScreenJoystick, TellsGesturesForOneFrame) {
    JoystickScene scene;
    scene.Down({300, 300});
    EXPECT_EQ(scene.Heard(), Inputs{Press});
    scene.Up({300, 305});
    EXPECT_EQ(scene.Heard(), (Inputs{Tab, Release}));
    EXPECT_EQ(scene.joystick->tabPosition, Vec2(300, 305));
    scene.Run(0.1f);
    EXPECT_EQ(scene.Heard(), Inputs{}) << "only in its own frame";
    // The second tap follows the first after a tenth of a second, which is soon enough to count as
    // a double one.
    scene.Tap({300, 300});
    EXPECT_EQ(scene.Heard(), (Inputs{Press, Tab, DoubleTab, Release}));

    scene.Run(0.3f);
    scene.Down({300, 300});
    scene.Run(0.6f);
    scene.Up({300, 300});
    EXPECT_EQ(scene.Heard(), (Inputs{Press, Hold, Release})) << "held: no tap";

    // 60 pixels covered and let go without a rest: a swipe, and no tap.
    scene.Down({300, 300});
    scene.Move({340, 300});
    scene.Up({360, 300});
    EXPECT_EQ(scene.Heard(), (Inputs{Press, Swipe, Release}));
}

TEST(ScreenJoystick, StepsBackWhileTheFingerRests) {
    JoystickScene scene;
    const auto* images = scene.joystick->object().Add<CanvasGroup>();
    scene.Down({300, 300});
    scene.Move({400, 300});
    EXPECT_EQ(images->alpha, 1);
    scene.Run(1);
    EXPECT_LT(images->alpha, 0.4f);
    EXPECT_EQ(scene.Axes(), Vec2(100, 0)) << "it still steers";
    // A single pixel is movement enough to bring the images back.
    scene.Move({400, 301});
    EXPECT_EQ(images->alpha, 1);
}

TEST(ScreenJoystick, ForgetsADragWhenItIsSwitchedOff) {
    JoystickScene scene;
    scene.Down({300, 300});
    scene.Move({400, 300});
    // The finger is lifted while the joystick is off. Neither image nor axes may be left over from
    // that drag when it is on again.
    scene.joystick->object().SetActive(false);
    scene.Up({400, 300});
    scene.joystick->object().SetActive(true);
    scene.Frames(2);
    EXPECT_FALSE(scene.Shown());
    EXPECT_EQ(scene.Axes(), Vec2(0));
}

TEST(ScreenJoystick, OtherPartsOfTheScreenMayPassTheirTouchesOn) {
    JoystickScene scene;
    // The touch at (360, 640) is the middle of the 720 by 1280 area and is meant for the plate,
    // not for the joystick under it.
    SceneObject* plate = &scene.Part<TestPlate>("Plate", &scene.joystick->object(), {200, 200})->object();
    plate->Add<ScreenJoystickEventHandler>();
    scene.Down({360, 640});
    scene.Move({360, 700});
    EXPECT_EQ(scene.Axes(), Vec2(0, 60));
    scene.Up({360, 700});
    EXPECT_EQ(scene.Axes(), Vec2(0));
}
