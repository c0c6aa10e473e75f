/*
 * Checks how canvases share out windows of different proportions: their scale, their width and
 * whether they hide the scene. The windows are set without a real one. Where a Rect is checked, a
 * frame runs first so that the layout follows; scaleFactor reads the screen size directly and
 * needs none.
 */
#include "engine/ui/layout/spread_height.h"
#include "engine/ui/ui_testing.h"

TEST(Canvas, PagesHideTheSceneUnlessItIsSeenBesideThem) {
    struct Case {
        glm::ivec2 window;
        bool wide, hidden;
    };
    // At 1600x900 the scale is 900 / 1280, so the column takes about 506 pixels and leaves the
    // sides open; at 1080x2400 it is 1.5 and 720 units fill all 1080 pixels.
    for (const Case& one : {Case{{720, 1280}, false, true}, Case{{1080, 2400}, false, true},
                            Case{{1600, 900}, false, false}, Case{{1600, 900}, true, true}}) {
        TestUi ui;
        Screen::SetSizeWithoutWindow(one.window);
        Canvas* page = SceneObject::Create("Page")->Add<Canvas>();
        page->hidesScene = true;
        page->wide = one.wide;
        ui.Frames(1);
        EXPECT_EQ(Canvas::IsSceneHidden(), one.hidden) << one.window.x << (one.wide ? " wide" : "");
    }
}

TEST(Canvas, APageWithMoreToShowSpreadsWhereThereIsRoom) {
    TestUi ui;
    Canvas* page = SceneObject::Create("Page")->Add<Canvas>();
    page->spread = 1440;
    page->widest = 1600;
    // The last window has scale 0.5 and so 2560 units of room, which widest cuts to 1600; 1400
    // units are still too few for spread.
    for (const auto& [window, width] :
         {std::pair(glm::ivec2(720, 1280), 720.f), std::pair(glm::ivec2(1400, 1280), 720.f),
          std::pair(glm::ivec2(1440, 1280), 1440.f), std::pair(glm::ivec2(1500, 1280), 1500.f),
          std::pair(glm::ivec2(1280, 640), 1600.f)}) {
        Screen::SetSizeWithoutWindow(window);
        ui.Frames(1);
        EXPECT_EQ(page->Need<Rect>().width(), width) << window.x;
        EXPECT_EQ(page->isSpread(), width > 720);
    }
}

TEST(Canvas, ASheetIsLowerWhereItsPageSpreadsAndStandsOnTheSameEdge) {
    TestUi ui;
    Canvas* page = SceneObject::Create("Page")->Add<Canvas>();
    page->spread = 1440;
    SpreadHeight* sheet = ui.Part<SpreadHeight>("Sheet", &page->object(), {720, 700});
    sheet->height = 400;
    Rect& rect = sheet->Need<Rect>();
    rect.SetPivot({0.5f, 0});
    const float edge = rect.anchoredPosition().y;
    // The first window comes again at the end, to see that the sheet gets its old height back.
    for (const auto& [window, height] :
         {std::pair(glm::ivec2(720, 1280), 700.f), std::pair(glm::ivec2(1440, 1280), 400.f),
          std::pair(glm::ivec2(720, 1280), 700.f)}) {
        Screen::SetSizeWithoutWindow(window);
        ui.Frames(1);
        EXPECT_EQ(rect.height(), height) << window.x;
        EXPECT_EQ(rect.anchoredPosition().y, edge);
    }
}

TEST(Canvas, APageThatIsLowWhereItSpreadsIsLargerThere) {
    TestUi ui;
    Canvas* page = SceneObject::Create("Page")->Add<Canvas>();
    page->spread = 1440;
    page->spreadHeight = 900;
    for (const auto& [window, scale] :
         {std::pair(glm::ivec2(720, 1280), 1.f), std::pair(glm::ivec2(1400, 900), 900 / 1280.f),
          std::pair(glm::ivec2(1440, 900), 1.f)}) {
        Screen::SetSizeWithoutWindow(window);
        EXPECT_FLOAT_EQ(page->scaleFactor(), scale) << window.x;
    }
}

TEST(Canvas, WhatNeedsLessHeightIsLargerInWideWindowsAlone) {
    TestUi ui;
    Canvas* window = SceneObject::Create("Window")->Add<Canvas>();
    window->leastHeight = 1000;
    EXPECT_EQ(window->scaleFactor(), 1);
    // The height decides: 800 / 1000 is 0.8, and 800 / 1280 is 0.625 for the page with the usual
    // least height.
    Screen::SetSizeWithoutWindow({1200, 800});
    EXPECT_FLOAT_EQ(window->scaleFactor(), 0.8f);
    EXPECT_FLOAT_EQ(SceneObject::Create("Page")->Add<Canvas>()->scaleFactor(), 0.625f);
}
