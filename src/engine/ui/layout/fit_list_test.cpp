/*
 * Adds letters one by one to a list in a window and checks that the window follows until it
 * reaches the height it began with.
 */
#include "engine/ui/layout/fit_list.h"

#include "engine/ui/layout/boxes.h"
#include "engine/ui/ui_testing.h"

TEST(FitList, AWindowIsAsHighAsItsListUpToWhatItsTemplateSays) {
    TestUi ui;
    const Ref<SceneObject> screen = SceneObject::Create("Screen");
    screen->Add<Canvas>();
    FitList* window = ui.Part<FitList>("Window", screen.Get(), {100, 500});
    Rect* room = ui.Part("Room", &window->object(), {100, 400});
    room->SetAnchors({0, 0}, {1, 1});
    room->SetSizeDelta({0, -100});  // for a title and a button
    Grid* list = ui.Part<Grid>("List", &room->object(), {100, 0});
    list->cellSize = {100, 150};
    list->spacing = {0, 0};
    window->list = list->Get<Rect>();
    // 100 around the room and 150 a letter: 250, 400, and 550 cut to 500.
    constexpr float kHeights[] = {250, 400, 500};
    for (const float height : kHeights) {
        ui.Part("Letter", &list->object(), {100, 150});
        // Leaves the easing time to end in its snap.
        ui.Frames(60);
        EXPECT_EQ(window->Get<Rect>()->height(), height);
    }
}
