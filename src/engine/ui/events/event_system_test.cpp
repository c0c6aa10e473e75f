/*
 * Feeds touches through TestUi and checks which handlers hear them, in which order and with what
 * movement. Listener and Scroller write into one shared log, while the button tests count clicks.
 * Parts made without an offset have their middle at {360, 640}, where most touches aim. Later
 * tests cover canvases that stand in the scene, and scripts that reach the same event system
 * through Hand and Input.
 */
#include "engine/ui/events/event_system.h"

#include "engine/content/content_testing.h"
#include "engine/content/load.h"
#include "engine/core/registration.h"
#include "engine/core/scene.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/canvas/clip_area.h"
#include "engine/ui/components.h"
#include "engine/ui/events/comes_unasked.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/events/input_script.h"
#include "engine/ui/ui_testing.h"
#include "engine/ui/widgets/button.h"

namespace {

// Shared by all handlers and tests. TakeLog empties it, so each check sees only what came after
// the one before.
std::string s_log;

class Listener : public Component, public PointerHandler, public DragTarget {
public:
    void OnPointerDown(const PointerEvent& e) override { Note("down", e); }
    void OnPointerUp(const PointerEvent& e) override { Note("up", e); }
    void OnPointerClick(const PointerEvent& e) override { Note("click", e); }
    void OnPointerEnter(const PointerEvent& e) override { Note("enter", e); }
    void OnPointerExit(const PointerEvent& e) override { Note("exit", e); }
    void OnBeginDrag(const PointerEvent& e) override { Note("begin", e); }
    void OnDrag(const PointerEvent& e) override { Note("drag", e); }
    void OnEndDrag(const PointerEvent& e) override { Note("end", e); }

private:
    void Note(const char* what, const PointerEvent& e) {
        // An entry such as "drag0(37,0) " holds the event, the finger's id and its movement since
        // the last position.
        s_log += fmt::format("{}{}({},{}) ", what, e.id, e.delta.x, e.delta.y);
    }
};

class Scroller : public Component, public DragTarget {
public:
    void OnBeginDrag(const PointerEvent&) override { s_log += "scroll "; }
};

std::string TakeLog() {
    return std::exchange(s_log, "");
}

}  // namespace

TEST(EventSystem, KeepsTheOrderAndTheFingerOfADrag) {
    TestUi ui;
    Canvas* canvas = SceneObject::Create("Canvas")->Add<Canvas>();
    ui.Part<TestPlate>("Pad", &canvas->object(), {200, 200})->object().Add<Listener>();

    ui.Down({360, 640});
    ui.Move({363, 640});
    EXPECT_EQ(TakeLog(), "down0(0,0) ") << "less than the threshold is no drag";
    // The movement counts from the last position, not from the press: 400 - 363 = 37.
    ui.Move({400, 640});
    ui.Down({350, 600}, 1);
    // The pad ends at x = 460, so the finger leaves it. The drag goes on outside, since it belongs
    // to the pad until the finger is lifted.
    ui.Move({600, 640});
    EXPECT_EQ(TakeLog(), "begin0(37,0) drag0(37,0) down1(0,0) exit0(200,0) drag0(200,0) ");
    ui.Up({350, 600}, 1);
    // Fed without a frame of its own, this movement arrives together with the lifting. That brings
    // two more pixels, hence a second drag event, and the up event keeps (0,2). There is no click,
    // as the finger is outside.
    Input::Feed({0, Touch::ePhase::Move, {605, 641}});
    ui.Up({605, 643});
    EXPECT_EQ(TakeLog(), "up1(0,0) click1(0,0) drag0(5,1) drag0(0,2) up0(0,2) end0(0,2) ");

    ui.Down({360, 640});
    ui.Move({400, 640});
    // More than one frame without movement makes Release set the delta to zero.
    ui.Frames(5);
    TakeLog();
    ui.Up({400, 640});
    EXPECT_EQ(TakeLog(), "up0(0,0) click0(0,0) end0(0,0) ") << "a drag that came to rest ends without movement";
}

TEST(EventSystem, ListsTakeDragsFromTheirButtons) {
    TestUi ui;
    Canvas* canvas = SceneObject::Create("Canvas")->Add<Canvas>();
    TestPlate* list = ui.Part<TestPlate>("List", &canvas->object(), {200, 200});
    // Scroller takes only drags, so a finger on the cell presses the button and has the list as
    // its drag target.
    list->object().Add<Scroller>();
    list->object().Add<ClipArea>()->margin = 0;
    // The cell reaches from y = 690 to 770, but the list that clips it ends at 740.
    Button* button = ui.Part<TestPlate>("Cell", &list->object(), {180, 80}, {0, 90})->object().Add<Button>();
    int clicks = 0;
    button->click.Add([&] { ++clicks; });

    ui.Tap({360, 730});
    EXPECT_EQ(clicks, 1);
    ui.Down({360, 730});
    EXPECT_TRUE(button->pressed());
    // At 700 the finger is still on the cell. The button loses its press because 30 pixels are
    // enough to begin the list's drag.
    ui.Move({360, 700});
    EXPECT_FALSE(button->pressed());
    ui.Up({360, 700});
    EXPECT_EQ(clicks, 1) << "scrolled, not clicked";
    EXPECT_EQ(TakeLog(), "scroll ");
    ui.Tap({360, 760});
    EXPECT_EQ(clicks, 1) << "this part of the cell is cut off";
    // Lifting one of two fingers leaves the button pressed, and both together add a single click
    // to the one from before.
    ui.Down({360, 730});
    ui.Down({350, 720}, 1);
    ui.Up({350, 720}, 1);
    EXPECT_TRUE(button->pressed());
    ui.Up({360, 730});
    EXPECT_EQ(clicks, 2) << "two fingers on it click once";
}

TEST(EventSystem, ADoubleClickDoesNotClickOnThePageThatItHasOpened) {
    TestUi ui;
    int opened = 0, bought = 0;
    const auto add = [&](const char* name) {
        Canvas* canvas = SceneObject::Create(name)->Add<Canvas>();
        return ui.Part<TestPlate>("Plate", &canvas->object(), {100, 100})->object().Add<Button>();
    };
    Button* open = add("List");
    // Created later at the same place, this page covers the first button as soon as it is active.
    Button* buy = add("Page");
    SceneObject& page = *buy->object().parent();
    page.SetActive(false);
    open->click.Add([&] { ++opened, page.SetActive(true); });
    buy->click.Add([&] { ++bought; });

    const auto click = [&](const Vec2& pixel) { ui.Down(pixel), ui.Up(pixel); };
    ui.Tap({360, 640});
    ui.Frames(6);
    // This press comes within 0.3 seconds and about two pixels from the last click, but hits
    // another page, so its click is swallowed.
    click({362, 641});
    EXPECT_EQ(opened, 1);
    EXPECT_EQ(bought, 0);
    // Once the time has run out the first click counts. The second follows at once and counts too,
    // because the last click now lies on the same page.
    ui.Run(EventSystem::kDoubleClick);
    click({360, 640});
    click({360, 640});
    EXPECT_EQ(bought, 2) << "what he sees hears each click";
}

/// The thumb was walking there.
TEST(EventSystem, WhatComesByItselfIsClickedOnPurpose) {
    TestUi ui;
    int clicks = 0;
    Canvas* canvas = SceneObject::Create("Page")->Add<Canvas>();
    ComesUnasked* page = canvas->object().Add<ComesUnasked>();
    ui.Part<TestPlate>("Card", &canvas->object(), {400, 400})->object().Add<Button>()->click.Add([&] { ++clicks; });
    // The press comes after 0.4 of the 0.8 seconds. By the time it is lifted 1.2 have passed, but
    // only the moment of the press decides.
    ui.Run(page->seconds / 2);
    ui.Down({360, 640});
    ui.Run(page->seconds);
    ui.Up({360, 640});
    EXPECT_EQ(clicks, 0) << "begun before it could be read";
    ui.Down({360, 640});
    // A hundred pixels are more than four thresholds of 10. The next try moves by about 11 pixels,
    // which is still a tap.
    ui.Move({360, 740});
    ui.Up({360, 740});
    EXPECT_EQ(clicks, 0) << "a swipe";
    ui.Down({360, 640});
    ui.Move({364, 650});
    ui.Up({364, 650});
    EXPECT_EQ(clicks, 1);
    // Switching it off and on runs OnEnabled again, so the waiting time starts anew.
    canvas->object().SetActive(false);
    canvas->object().SetActive(true);
    ui.Down({360, 640});
    ui.Up({360, 640});
    EXPECT_EQ(clicks, 1) << "something else may stand there now";
}

/// He has not looked at it yet.
TEST(EventSystem, WhoeverWasTappingWhenAPageCameHasToPauseOrToInsist) {
    for (const bool pauses : {true, false}) {
        TestUi ui;
        int clicks = 0;
        Canvas* canvas = SceneObject::Create("Page")->Add<Canvas>();
        ComesUnasked* page = canvas->object().Add<ComesUnasked>();
        ui.Part<TestPlate>("Next", &canvas->object(), {400, 400})->object().Add<Button>()->click.Add([&] { ++clicks; });
        canvas->object().SetActive(false);
        const auto tapFor = [&](float seconds) {
            // Shorter than the pause of 0.4 seconds that ends a row, so all these taps count as
            // one.
            constexpr float kApart = 0.2f;
            for (float passed = 0; passed < seconds; passed += kApart) {
                ui.Down({360, 640});
                ui.Up({360, 640});
                ui.Run(kApart);
            }
        };
        tapFor(0.5f);
        canvas->object().SetActive(true);
        // The last of these seven taps begins about 1.2 seconds after the page came. That is past
        // the 0.8, but a row older than the page needs 2.3.
        tapFor(page->seconds + 0.5f);
        EXPECT_EQ(clicks, 0);
        // A pause starts a new row, for which 0.8 seconds are enough. Without one the taps go on
        // until about 2.8 seconds, past the 2.3.
        pauses ? ui.Run(0.5f) : tapFor(1.5f);
        tapFor(0.1f);
        // Whoever insists may land several clicks before the loop ends, so the exact number is
        // left open.
        EXPECT_GT(clicks, 0) << pauses;
    }
}

TEST(EventSystem, TheUppermostCanvasAndPartGetTheTouch) {
    TestUi ui;
    int low = 0, high = 0;
    const auto add = [&](int order, int& clicks) {
        Canvas* canvas = SceneObject::Create("Canvas")->Add<Canvas>();
        canvas->SetSortOrder(order);
        ui.Part<TestPlate>("Plate", &canvas->object(), {100, 100})->object().Add<Button>()->click.Add([&] {
            ++clicks;
        });
        return canvas;
    };
    // Created first, yet on top: the order of 100 outweighs the order of creation.
    Canvas* above = add(100, high);
    add(0, low);
    ui.Tap({360, 640});
    EXPECT_EQ(high, 1);
    EXPECT_EQ(low, 0);

    auto* group = above->object().Add<CanvasGroup>();
    group->interactable = false;
    ui.Tap({360, 640});
    EXPECT_EQ(high + low, 1) << "it does not react, and lets nothing through";
    // ObjectAt looks only at `blocksTouches`; that is why `interactable` alone did not uncover the
    // lower button.
    group->blocksTouches = false;
    ui.Tap({360, 640});
    EXPECT_EQ(low, 1);

    // A canvas within a canvas sorts by itself as soon as it has an order.
    int nested = 0;
    // The first canvas in the list is the lowest, here the one with order 0. The nested one stays
    // beneath order 100 until it gets its own 200.
    TestPlate* plate = ui.Part<TestPlate>("Nested", &Canvas::all()[0]->object(), {100, 100});
    plate->object().Add<Button>()->click.Add([&] { ++nested; });
    Canvas* own = plate->object().Add<Canvas>();
    group->interactable = group->blocksTouches = true;
    ui.Tap({360, 640});
    EXPECT_EQ(nested, 0);
    own->SetSortOrder(200);
    ui.Tap({360, 640});
    EXPECT_EQ(nested, 1);
    Destroy(&plate->object());
    // The tap that missed the nested button clicked the upper one again; this sets the count back
    // for the sums below.
    high = 1;

    ui.Down({360, 640});
    EventSystem::SetEnabled(false);
    // The frame of this lifting finds the system off, so the held finger is released without a
    // click and forgotten.
    ui.Up({360, 640});
    EventSystem::SetEnabled(true);
    EXPECT_EQ(high, 1) << "switched off in between";
    // The blocker has no button on itself or its parents, so it takes the touch and nothing is
    // clicked.
    ui.Part<TestPlate>("Blocker", &above->object(), {720, 1280});
    ui.Tap({360, 640});
    EXPECT_EQ(high + low, 2) << "a later child lies above";
}

TEST(EventSystem, ReachesCanvasesInTheScene) {
    TestContent content;
    TestUi ui;
    AddUiComponents(ComponentRegistry::global());
    // The button covers only the right quarter of the callout, so a tap on the callout's middle
    // misses it.
    content.Write("installed/ui/Callout.json", R"({ "position": [1, 2, 3], "rotation": [0, 30, 0], "scale": 0.01,
        "components": [ { "type": "Canvas", "world": true }, { "type": "Rect", "width": 200, "height": 100 } ],
        "children": [ { "name": "Ok", "components": [ { "type": "Rect", "right": 0, "width": 50 },
                                                      { "type": "Image", "touchTarget": true },
                                                      { "type": "Button" } ] } ] })");
    content.Open();
    const Ref<SceneObject> eye = SceneObject::Create("Camera");
    eye->transform.SetPose({1, 4, -8}, Euler(10, 0, 0));
    eye->Add<Camera>();
    const Ref<SceneObject> callout = Instantiate(LoadNow("Callout"));
    EXPECT_EQ(callout->transform.position(), Vec3(1, 2, 3));
    int clicks = 0;
    callout->Find("Ok")->Get<Button>()->click.Add([&] { ++clicks; });
    EXPECT_TRUE(Hand::Click("Callout/Ok"));
    // Hand only feeds the touches; the click happens in the next frame.
    ui.Frames(1);
    EXPECT_EQ(clicks, 1);
    ui.Tap(Hand::PixelOf(*callout));
    EXPECT_EQ(clicks, 1) << "beside the button";
    const Vec3 button = callout->Find("Ok")->transform.position();
    // Looking straight at the button puts it in the middle of the screen.
    eye->transform.SetForward(button - eye->transform.position());
    ui.Tap({360, 640});
    EXPECT_EQ(clicks, 2);
    eye->transform.SetForward(eye->transform.position() - button);
    ui.Tap({360, 640});
    EXPECT_EQ(clicks, 2) << "it lies behind the camera";
    // Turned aside, the camera still has the button in front of it, but its pixel lies outside the
    // screen, where ObjectAt finds nothing.
    eye->transform.SetForward(button - eye->transform.position() + 9.f * kRight);
    EXPECT_EQ(EventSystem::ObjectAt(Hand::PixelOf(*callout->Find("Ok"))), nullptr) << "beyond the edge of the screen";
    eye->transform.SetForward(button - eye->transform.position());
    // An order of 9 does not lift a canvas in the scene above one on the screen.
    callout->Get<Canvas>()->SetSortOrder(9);
    ui.Part<TestPlate>("Window", &SceneObject::Create("Screen")->Add<Canvas>()->object(), {720, 1280});
    ui.Tap(Hand::PixelOf(*callout->Find("Ok")));
    EXPECT_EQ(clicks, 2) << "a window is seen above it";
}

TEST(InputScript, PlaysTouchesAtTheirTime) {
    TestContent content;
    TestUi ui;
    Screen::SetSizeWithoutWindow({360, 640});
    Canvas* canvas = SceneObject::Create("Canvas")->Add<Canvas>();
    SceneObject* panel = &ui.Part("Panel", &canvas->object(), {720, 1280})->object();
    ui.Part<TestPlate>("Pad", panel, {200, 200}, {0, 300})->object().Add<Listener>();
    std::string log;
    ui.Part<TestPlate>("Ok", panel, {200, 200})->object().Add<Button>()->click.Add([&] { log += "ok "; });

    // Scripts count y from the top: 340 is 1280 - 340 = 940 from below, the middle of the pad at
    // 640 + 300.
    content.Write("script.txt", "# a drag, then a click\n0.1 drag 360 340 460 340 0.2\n\n0.5 click Panel/Ok\n");
    ASSERT_TRUE(InputScript::Play(content.folder("script.txt")));
    // The drag lasts from 0.1 to 0.3 seconds, so it is under way here and over at the next check,
    // while the click waits for 0.5.
    ui.Run(0.2f);
    EXPECT_TRUE(TakeLog().starts_with("down0(0,0) begin0("));
    ui.Run(0.2f);
    // A hundred units in twelve steps, on a screen of half the size.
    EXPECT_NE(TakeLog().find("end0(4.16"), std::string::npos);
    EXPECT_EQ(log, "");
    ui.Run(0.3f);
    EXPECT_EQ(log, "ok ");

    ui.Part<TestPlate>("Curtain", &canvas->object(), {720, 1280});
    EXPECT_FALSE(Hand::Click("Ok"));
    EXPECT_EQ(Log::TakeErrors(), std::vector<std::string>{"click on \"Ok\": \"Curtain\" lies over it"});
}
