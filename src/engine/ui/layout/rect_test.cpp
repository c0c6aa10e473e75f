/*
 * Checks how a Rect turns edges, sizes and anchors into a place, first from JSON templates, then
 * through calls on live objects. The template test writes its content, opens it, instantiates two
 * pages, then changes the window size and runs a frame before it looks again. The other test
 * builds a small tree under a Canvas and follows one panel through resizes, moves, new parents and
 * a copy, so its steps build on what the earlier ones left. Heights count from the bottom, so a
 * distance from the top is subtracted from the height of the screen.
 */
#include "engine/ui/layout/rect.h"

#include "engine/content/content_testing.h"
#include "engine/content/load.h"
#include "engine/ui/components.h"
#include "engine/ui/ui_testing.h"

namespace {

// The corner goes through the transform while the size is read from the Rect itself, so both can
// be given in pixels only where the canvas scales by 1.
void ExpectArea(const Rect& rect, const Vec2& low, const Vec2& size) {
    const Vec2 corner = Vec2(rect.transform().TransformPoint({rect.area().min, 0}));
    EXPECT_NEAR(glm::distance(corner, low), 0, 1e-3) << "corner " << corner.x << ", " << corner.y;
    EXPECT_NEAR(glm::distance(rect.size(), size), 0, 1e-3) << "size " << rect.width() << ", " << rect.height();
}

}  // namespace

TEST(Rect, TemplateEdgesGivePlaceAndSize) {
    TestContent content;
    Screen::SetSizeWithoutWindow({720, 1280});
    AddUiComponents(ComponentRegistry::global());
    content.Write("installed/folders.json", R"({ "ui": { "templates": true } })");
    // Fill names no Rect, yet Deep is expected to be measured against the whole page.
    content.Write("installed/ui/Page.json", R"({ "components": [ { "type": "Canvas" } ], "children": [
        { "name": "Fill", "children": [
            { "name": "Deep", "components": [ { "type": "Rect", "left": 10, "width": 100, "top": 20, "height": 50 } ] } ] },
        { "name": "Footer", "components": [ { "type": "Rect", "left": 24, "right": 24, "bottom": 24, "height": 96 } ] },
        { "name": "Middle", "components": [ { "type": "Rect", "width": 200, "height": 100, "x": 10, "y": -5 } ] },
        { "name": "Corner", "active": false,
          "components": [ { "type": "Rect", "right": 8, "width": 40, "top": 8, "height": 30, "pivot": [1, 1] } ] } ] })");
    content.Write("installed/ui/Bar.json",
                  R"({ "components": [ { "type": "Rect", "left": 24, "width": 200, "bottom": 24, "height": 96 } ] })");
    content.Write("installed/ui/Bars.json", R"({ "components": [ { "type": "Canvas" } ], "children": [
        { "name": "Up", "include": "@Bar", "components": [ { "type": "Rect", "top": 10 } ] },
        { "name": "Wide", "include": "@Bar", "components": [ { "type": "Rect", "left": 8, "right": 12 } ] },
        { "name": "Centred", "include": "@Bar", "components": [ { "type": "Rect", "x": 0 } ] } ] })");
    content.Open();

    const Ref<SceneObject> page = Instantiate(LoadNow("Page"));
    const auto rect = [&](const char* path) -> Rect& { return *page->Find(path)->Get<Rect>(); };
    // Top and height give the lower edge: 1280 - 20 - 50 = 1210.
    ExpectArea(rect("Fill/Deep"), {10, 1210}, {100, 50});
    ExpectArea(rect("Footer"), {24, 24}, {672, 96});
    // Counted from the middle: 360 + 10 - 200 / 2 = 270 and 640 - 5 - 100 / 2 = 585.
    ExpectArea(rect("Middle"), {270, 585}, {200, 100});
    // Has its place although it is inactive: 720 - 8 - 40 = 672 and 1280 - 8 - 30 = 1242.
    ExpectArea(rect("Corner"), {672, 1242}, {40, 30});
    EXPECT_EQ(rect("Corner").anchoredPosition(), Vec2(-8, -8));

    // Who includes a part says only what is different.
    const Ref<SceneObject> bars = Instantiate(LoadNow("Bars"));
    // The new top replaces the bottom of the part and the height stays: 1280 - 10 - 96 = 1174.
    ExpectArea(*bars->Find("Up")->Get<Rect>(), {24, 1174}, {200, 96});
    // Two opposite edges outrank the width of the part: 720 - 8 - 12 = 700.
    ExpectArea(*bars->Find("Wide")->Get<Rect>(), {8, 24}, {700, 96});
    // An x replaces left, so 360 - 200 / 2 = 260, while bottom still holds.
    ExpectArea(*bars->Find("Centred")->Get<Rect>(), {260, 24}, {200, 96});

    // A wide window keeps the column in its middle, a tall one gives more height.
    Screen::SetSizeWithoutWindow({1600, 640});
    content.Frames(1);
    EXPECT_NEAR(rect("Footer").transform().position().x, 800, 1e-3);
    // The middle lies 24 + 96 / 2 = 72 units up, and 640 pixels for 1280 units halve that.
    EXPECT_NEAR(rect("Footer").transform().position().y, 36, 1e-3);
    Screen::SetSizeWithoutWindow({720, 1600});
    content.Frames(1);
    ExpectArea(rect("Fill/Deep"), {10, 1530}, {100, 50});
}

TEST(Rect, FollowsItsParentAndWhoeverMovesIt) {
    TestUi ui;
    Canvas* canvas = SceneObject::Create("Canvas")->Add<Canvas>();
    Rect* panel = ui.Part("Panel", &canvas->object(), {400, 200});
    Rect* fill = ui.Part("Fill", &panel->object(), {0, 0});
    fill->SetAnchors({0, 0}, {0.25f, 1});
    fill->SetOffsets({0, 0}, {0, 0});
    // The panel begins at (720 - 400) / 2 = 160 and (1280 - 200) / 2 = 540; a quarter of its width
    // is 100.
    ExpectArea(*fill, {160, 540}, {100, 200});

    // Read in the same call, as sliders and gauges do.
    fill->SetAnchors({0, 0}, {0.5f, 1});
    EXPECT_EQ(fill->width(), 200);
    panel->SetWidth(600);
    EXPECT_EQ(fill->width(), 300);

    // A place in pixels, given to the transform, is an anchored position afterwards, and stays one.
    panel->transform().SetPosition({100, 300, 0});
    // Measured from the middle of the canvas: 100 - 360 = -260 and 300 - 640 = -340.
    EXPECT_EQ(panel->anchoredPosition(), Vec2(-260, -340));
    canvas->Get<Rect>()->SetHeight(1400);
    EXPECT_EQ(panel->anchoredPosition(), Vec2(-260, -340));

    // Another parent: the place within it stays, or the place on the screen.
    Rect* other = ui.Part("Other", &canvas->object(), {100, 100}, {50, 50});
    panel->object().SetParent(&other->object(), false);
    EXPECT_EQ(panel->anchoredPosition(), Vec2(-260, -340));
    const Vec3 before = panel->transform().position();
    panel->object().SetParent(&canvas->object(), true);
    EXPECT_NEAR(glm::distance(panel->transform().position(), before), 0, 1e-3);

    // A copy of a live part starts from where that one stands.
    panel->SetAnchoredPosition({7, 8});
    const Ref<Rect> copy = Instantiate(Ref<Rect>(panel), &canvas->object());
    EXPECT_EQ(copy->anchoredPosition(), Vec2(7, 8));
    EXPECT_EQ(copy->width(), 600);
    // Half of 600: the child came along with its anchors.
    EXPECT_EQ(copy->object().Find("Fill")->Get<Rect>()->width(), 300);
}
