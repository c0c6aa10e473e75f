/*
 * Runs the widgets in small scenes with simulated frames, fingers, wheel and keys, and checks what
 * they show and which events they raise. Each test builds its own TestUi and canvas. Parts without
 * a position lie in the middle, at 360, 640 on the screen, and the places that are touched are
 * reckoned from there.
 */
#include "engine/core/scene.h"
#include "engine/ui/layout/boxes.h"
#include "engine/ui/ui_testing.h"
#include "engine/ui/widgets/energy_bar.h"
#include "engine/ui/widgets/input_field.h"
#include "engine/ui/widgets/scroll_view.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/switch.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/toggle.h"
#include "engine/ui/widgets/tween_animation.h"

TEST(Switch, TellsItsStateOnceAtTheStartAndBeforeEachChange) {
    TestUi ui;
    Canvas* canvas = SceneObject::Create("Canvas")->Add<Canvas>();
    Switch* option = ui.Part<TestPlate>("Option", &canvas->object(), {100, 50})->object().Add<Switch>();
    std::string log;
    const auto note = [&](const char* event) { log += fmt::format("{} while {}. ", event, option->isOn); };
    option->on.Add([&] { note("on"); });
    option->off.Add([&] { note("off"); });
    // Set directly, it raises nothing; OnStart tells it in the first frame.
    option->isOn = true;
    EXPECT_EQ(log, "");
    ui.Frames(2);
    EXPECT_EQ(log, "on while true. ");
    ui.Tap({360, 640});
    option->Flip();
    // Each note shows the state from before the change, first for the tap, then for the call.
    EXPECT_EQ(log, "on while true. off while true. on while false. ");
}

TEST(Text, NumbersAreNeverCut) {
    TestUi ui;
    Canvas* canvas = SceneObject::Create("Canvas")->Add<Canvas>();
    Text* text = ui.Part<Text>("Sum", &canvas->object(), {190, 60});
    // With this size the sum may shrink to 50 * 0.3 = 15, the words only to 40. After that only
    // words are cut.
    text->size = 50;
    const auto letters = [&](const char* words) {
        text->text = words;
        text->Refresh();
        return text->quads().size();
    };
    EXPECT_EQ(letters("+999,999,999"), 12u);
    EXPECT_LT(letters("A name that is far too long"), 22u) << "words may be";
}

TEST(Toggle, OneOfAGroupIsOn) {
    TestUi ui;
    Canvas* canvas = SceneObject::Create("Canvas")->Add<Canvas>();
    Toggle* tabs[2];
    for (int i = 0; i < 2; ++i) {
        tabs[i] = ui.Part<TestPlate>("Tab", &canvas->object(), {100, 50}, {i * 200, 0})->object().Add<Toggle>();
        tabs[i]->inGroup = true;
    }
    int turned = 0;
    tabs[1]->turnedOn.Add([&] { ++turned; });
    tabs[0]->SetOn(true);
    // 200 to the right of the middle lies the second tab. The second tap finds it on already; in a
    // group that neither switches it off nor raises turnedOn again.
    ui.Tap({560, 640});
    ui.Tap({560, 640});
    EXPECT_FALSE(tabs[0]->isOn);
    EXPECT_TRUE(tabs[1]->isOn);
    EXPECT_EQ(turned, 1);
}

TEST(Slider, MovesItsFillAtOnceAndTellsOnlyChanges) {
    TestUi ui;
    Canvas* canvas = SceneObject::Create("Canvas")->Add<Canvas>();
    SceneObject* prototype = &ui.Part<TestPlate>("Slider", &canvas->object(), {200, 50})->object();
    Rect* fill = ui.Part("Fill", prototype, {0, 0});
    // Stretched over the whole slider, so that its width is the ratio times 200: 0.25 gives 50.
    fill->SetAnchors({0, 0}, {1, 1});
    Slider* slider = prototype->Add<Slider>();
    slider->fill = fill;
    std::vector<float> values;
    slider->changed.Add([&](float value) { values.push_back(value); });
    slider->SetValue(0.25f);
    EXPECT_EQ(fill->width(), 50);
    slider->SetValue(0.25f);
    slider->SetValue(7);
    // The repeated 0.25 is silent, and 7 is clamped to 1.
    EXPECT_EQ(values, (std::vector<float>{0.25f, 1}));

    slider->max = 6;
    slider->whole = true;
    // The slider begins at 360 - 100 = 260. 80 of 200 units are 0.4, of 6 that is 2.4, rounded to
    // 2. Without a handle the slider's own rect is the way.
    ui.Down({260 + 80, 640});
    EXPECT_EQ(slider->value(), 2);
    ui.Move({1000, 640});
    EXPECT_EQ(slider->value(), 6);
}

TEST(EnergyBar, GathersWhatIsLostUntilItHeals) {
    TestUi ui;
    EnergyBar* bar = SceneObject::Create("Bar")->Add<EnergyBar>();
    bar->SetMaxValue(100);
    bar->SetValue(100);
    EXPECT_TRUE(bar->IsDamageZero());
    bar->SetValue(80);
    bar->SetValue(70);
    // Two losses in a row, 20 and 10, add up.
    EXPECT_EQ(bar->damage, 30);
    ui.Frames(1);
    bar->UpdateLerpDamage();
    EXPECT_NEAR(bar->damage, 28, 0.01f);
    // Set by hand to get close to the end without waiting; so small a rest is dropped at once.
    bar->damage = 0.5f;
    bar->UpdateLerpDamage();
    EXPECT_TRUE(bar->IsDamageZero());
    bar->SetValue(60);
    // A rise in value clears the 5 that had just been lost.
    bar->SetValue(65);
    EXPECT_TRUE(bar->IsDamageZero()) << "healed";
}

TEST(ScrollView, FollowsTheFingerRunsOnAndComesBackFromItsEnd) {
    TestUi ui;
    Canvas* canvas = SceneObject::Create("Canvas")->Add<Canvas>();
    SceneObject* list = &ui.Part<TestPlate>("List", &canvas->object(), {400, 600})->object();
    Rect* content = ui.Part("Content", list, {400, 100});
    // Anchor and pivot at the upper edge let the content grow downwards from there, so anchored
    // position 0 is offset 0.
    content->SetAnchors({0.5f, 1}, {0.5f, 1});
    content->SetPivot({0.5f, 1});
    content->SetAnchoredPosition({0, 0});
    Column* column = content->object().Add<Column>();
    column->fit = true;
    column->spacing = 10;
    std::vector<Rect*> cells;
    for (int i = 0; i < 20; ++i) cells.push_back(ui.Part("Cell", &content->object(), {400, 90}));
    ScrollView* view = list->Add<ScrollView>();
    view->content = content;
    ui.Frames(1);
    // 20 cells of 90 with 19 gaps of 10 make 1990. The upper edge of the list is at 640 + 300 =
    // 940, and the first cell's centre half a cell below it.
    EXPECT_EQ(content->height(), 20 * 100 - 10);
    EXPECT_EQ(cells[0]->transform().position().y, 940 - 45);

    ui.Down({360, 400});
    for (int y = 420; y <= 620; y += 20) ui.Move({360, y});
    // The way that tells a drag from a touch is not made up for, hence a tolerance of one step of
    // 20.
    EXPECT_NEAR(view->offset().y, 200, 20.1f);
    const float lifted = view->offset().y;
    ui.Up({360, 620});
    ui.Run(0.1f);
    EXPECT_GT(view->offset().y, lifted + 30) << "it runs on";
    const float caught = view->offset().y;
    Button* button = cells[5]->object().Add<Button>();
    cells[5]->object().Add<TestPlate>();
    int clicks = 0;
    button->click.Add([&] { ++clicks; });
    // Taken after the content has run on, so that the tap meets the cell where it is now. It still
    // moves faster than kFast, so this tap only stops it; the next one presses.
    const Vec2 cell(cells[5]->transform().position());
    ui.Tap(cell);
    ui.Run(0.2f);
    EXPECT_NEAR(view->offset().y, caught, 0.1f) << "a touch stops it";
    EXPECT_EQ(clicks, 0) << "and presses nothing";
    ui.Tap(cell);
    EXPECT_EQ(clicks, 1);

    ui.Down({360, 400});
    ui.Move({360, 440});
    ui.Move({360, 460});
    const float held = view->offset().y;
    // The finger with id 1 comes while the first one holds the content. Neither its movement nor
    // its lift may count.
    ui.Down({360, 800}, 1);
    ui.Move({360, 700}, 1);
    ui.Move({360, 461});
    EXPECT_NEAR(view->offset().y, held + 1, 0.1f) << "it follows the first finger";
    ui.Up({360, 700}, 1);
    ui.Frames(5);
    ui.Up({360, 461});

    view->SetOffset({0, 0});
    ui.Down({360, 400});
    ui.Move({360, 380});
    // A pull of about 280 beyond the start shows as 280 * 160 / 440, about 102, so it stays short
    // of 160.
    ui.Move({360, 100});
    EXPECT_LT(view->offset().y, -50);
    EXPECT_GT(view->offset().y, -160);
    ui.Frames(10);
    ui.Up({360, 100});
    ui.Run(1);
    // Exactly 0, since the last half unit is skipped on the way back.
    EXPECT_EQ(view->offset().y, 0);

    view->Show(*cells[12]);
    // The lower edge of the view is at 640 - 300 = 340, and the default margin of 24 stays free
    // above it.
    EXPECT_NEAR(cells[12]->transform().position().y - 45, 340 + 24, 0.1f);
    const auto isCut = [&](const Rect* cell) {
        // True where the upper edge of the view runs through a cell more than 1 unit inside it,
        // since half a cell is 45.
        return std::fabs(cell->transform().position().y - view->transform().position().y - 300) < 44;
    };
    EXPECT_EQ(std::ranges::count_if(cells, isCut), 1);
    view->BeginWithWholeParts();
    EXPECT_EQ(std::ranges::count_if(cells, isCut), 0);
    view->SetOffset({0, 9999});
    const float end = view->offset().y;
    // The end is 1990 - 600 = 1390, so this is 1370, which cuts the cell from 1300 to 1390. Its
    // last 20 units and 8 more have to pass the edge: 1398, beyond the old end.
    view->SetOffset({0, end - 20});
    ASSERT_EQ(std::ranges::count_if(cells, isCut), 1);
    view->BeginWithWholeParts();
    EXPECT_EQ(std::ranges::count_if(cells, isCut), 0);
    EXPECT_GT(view->offset().y, end) << "the last of them leaves some room below";

    view->SetOffset({0, 0});
    Input::FeedWheel({{360, 640}, -2});
    ui.Run(3);
    // Negative steps lead away from the start, 130 units each. The tolerance covers the length of
    // the frames and the slow rest that is cut off below kSlowest.
    EXPECT_NEAR(view->offset().y, 260, 15) << "two steps of the wheel";
}

TEST(InputField, TakesWholeLettersUpToItsLimit) {
    TestUi ui;
    Canvas* canvas = SceneObject::Create("Canvas")->Add<Canvas>();
    InputField* field = ui.Part<TestPlate>("Field", &canvas->object(), {400, 60})->object().Add<InputField>();
    field->limit = 5;
    Input::FeedText("lost");
    ui.Frames(1);
    EXPECT_EQ(field->text(), "") << "not in use yet";
    ui.Tap({360, 640});
    Input::FeedText("안녕 Pell");
    ui.Frames(1);
    // The limit counts letters, not bytes: two Korean ones, the space, P and e make 5.
    EXPECT_EQ(field->text(), "안녕 Pe");
    // The first two take e and P, then the cursor steps back over the space, so the last one
    // removes the second Korean letter and leaves the space.
    for (const eKey key : {eKey::Backspace, eKey::Backspace, eKey::Left, eKey::Backspace}) Input::FeedKey(key, true);
    ui.Frames(1);
    EXPECT_EQ(field->text(), "안 ");
    ui.Tap({10, 10});
    EXPECT_FALSE(field->focused());
}

// "A thumbnail-sized card with unreadable text floats over the water."
TEST(TweenAnimation, WhatComesOutOfNothingIsNeverTooSmallToRead) {
    TestUi ui;
    Canvas* canvas = SceneObject::Create("Canvas")->Add<Canvas>();
    Rect* card = ui.Part("Card", &canvas->object(), {100, 100}, {5, 5});
    TweenAnimation* tween = card->object().Add<TweenAnimation>();
    tween->property = eTweenProperty::Scale;
    tween->from = {0, 0, 1};
    tween->to = Vec3(1);
    tween->delay = 0.1f;
    const auto size = [&] { return card->object().transform.localScale().x; };
    ui.Frames(1);
    EXPECT_EQ(size(), 0) << "it is not there yet";
    for (int frame = 0; frame < 40; ++frame) {
        ui.Frames(1);
        // The scale may jump from 0 to 0.88 but not show anything between, so 0.8 leaves a little
        // room.
        EXPECT_TRUE(size() == 0 || size() > 0.8f) << size();
    }
    EXPECT_EQ(size(), 1);
}

TEST(TweenAnimation, PlaysForthBackAndToItsEnd) {
    TestUi ui;
    Canvas* canvas = SceneObject::Create("Canvas")->Add<Canvas>();
    Rect* panel = ui.Part("Panel", &canvas->object(), {100, 100}, {5, 5});
    TweenAnimation* tween = panel->object().Add<TweenAnimation>();
    tween->property = eTweenProperty::Position;
    tween->from = {0, -60, 0};
    tween->to = Vec3(0);
    tween->duration = 0.2f;
    int ends = 0;
    tween->complete.Add([&] { ++ends; });
    ui.Frames(1);
    // The card rests at y 5 and starts 60 lower, at -55; one frame has moved it only a little.
    EXPECT_LT(panel->anchoredPosition().y, -40);
    ui.Run(0.3f);
    EXPECT_EQ(panel->anchoredPosition(), Vec2(5, 5));
    EXPECT_EQ(ends, 1);
    tween->PlayBackwards();
    ui.Run(0.3f);
    EXPECT_EQ(panel->anchoredPosition(), Vec2(5, -55));
    EXPECT_EQ(ends, 1) << "back at the start is not the end";
    tween->Restart();
    // Paused right after the restart, it has to stay at its start however much time passes.
    tween->TogglePause();
    ui.Run(0.3f);
    EXPECT_EQ(panel->anchoredPosition(), Vec2(5, -55));
    tween->Complete();
    EXPECT_EQ(panel->anchoredPosition(), Vec2(5, 5));
    // Complete works from the pause as well, and raises the event for the second time.
    EXPECT_EQ(ends, 2);
}
