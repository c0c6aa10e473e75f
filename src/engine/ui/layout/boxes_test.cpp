/*
 * Checks Row, Column and Grid by building small canvases, letting frames pass and comparing the
 * sizes and places that result. The layouts run as the frames go by, so what a test changes shows
 * after the next call of Frames. Positions are those of pivots, which is why edges are reckoned
 * with the help of the area.
 */
#include "engine/ui/layout/boxes.h"

#include "engine/ui/layout/layout_element.h"
#include "engine/ui/ui_testing.h"

TEST(Grid, ARowOfLowCellsIsLow) {
    TestUi ui;
    const Ref<SceneObject> screen = SceneObject::Create("Screen");
    screen->Add<Canvas>();
    Grid* grid = ui.Part<Grid>("Grid", screen.Get(), {210, 0});
    grid->cellSize = {100, 80};
    grid->spacing = {10, 10};
    // Two cells fit into 210, so the rows are high and low, low and low, and one high alone. The
    // second is the one row without a cell of full height.
    constexpr bool kLow[] = {false, true, true, true, false};
    std::vector<Rect*> cells;
    for (const bool low : kLow) {
        cells.push_back(ui.Part("Cell", &grid->object(), {50, 50}));
        if (low) cells.back()->object().Add<LayoutElement>()->preferredHeight = 20;
    }
    ui.Frames(1);
    EXPECT_EQ(grid->Get<Rect>()->height(), 80 + 10 + 20 + 10 + 80);
    const float top = cells[0]->transform().position().y;
    EXPECT_EQ(cells[1]->transform().position().y, top);
    // From centre to centre: half the first row, the gap and half the low row, 60 together.
    EXPECT_EQ(top - cells[2]->transform().position().y, 80 / 2 + 10 + 20 / 2);
    EXPECT_EQ(top - cells[4]->transform().position().y, 80 + 10 + 20 + 10);
}

TEST(Grid, SharedRowsAreAsFullAsEachOther) {
    TestUi ui;
    const Ref<SceneObject> screen = SceneObject::Create("Screen");
    screen->Add<Canvas>();
    Grid* grid = ui.Part<Grid>("Grid", screen.Get(), {560, 0});  // has room for five
    grid->cellSize = {100, 80};
    grid->spacing = {10, 10};
    grid->share = true;
    std::vector<Rect*> cells;
    for (int i = 0; i < 6; ++i) cells.push_back(ui.Part("Cell", &grid->object(), {50, 50}));
    ui.Frames(1);
    // Six cells with room for five need two rows, so three stand in each: (560 + 10) / 3 - 10 =
    // 180.
    EXPECT_EQ(cells[0]->width(), 180);
    // The fourth cell begins the second row, and the sixth ends it.
    EXPECT_EQ(cells[3]->transform().position().x, cells[0]->transform().position().x);
    EXPECT_EQ(cells[2]->transform().position().x, cells[5]->transform().position().x);
}

TEST(Column, OneOfThemTakesTheRoomThatTheOthersLeave) {
    TestUi ui;
    const Ref<SceneObject> screen = SceneObject::Create("Screen");
    screen->Add<Canvas>();
    Column* column = ui.Part<Column>("Column", screen.Get(), {100, 500});
    column->spacing = 10;
    Rect* above = ui.Part("Above", &column->object(), {100, 90});
    Rect* list = ui.Part("List", &column->object(), {100, 50});
    list->object().Add<LayoutElement>()->fill = true;
    ui.Frames(2);
    // 500 less 90 for the other and 10 for the gap.
    EXPECT_EQ(list->height(), 400);
    above->object().SetActive(false);
    ui.Frames(1);
    // A hidden child gives up its gap as well as its length.
    EXPECT_EQ(list->height(), 500);
}

TEST(Boxes, AFewThingsStandAtTheEndOfTheirListAndManyFillIt) {
    TestUi ui;
    const Ref<SceneObject> screen = SceneObject::Create("Screen");
    screen->Add<Canvas>();
    Rect* list = ui.Part("List", screen.Get(), {100, 300});
    Column* column = ui.Part<Column>("Column", &list->object(), {100, 0});
    Grid* grid = ui.Part<Grid>("Grid", &list->object(), {100, 0});
    column->fit = column->fillsList = grid->fillsList = true;
    // The column needs this to move its child down; the grid puts the free height above its rows
    // by itself.
    column->align = 1;
    grid->cellSize = {100, 100};
    grid->spacing = {0, 0};
    for (Layout* layout : {static_cast<Layout*>(column), static_cast<Layout*>(grid)}) {
        const Rect* first = ui.Part("First", &layout->object(), {100, 100});
        ui.Frames(2);
        EXPECT_EQ(layout->Get<Rect>()->height(), 300);
        // The area counts from the pivot, so its lower bound added to the position gives the lower
        // edge.
        const float low = layout->transform().position().y + layout->Get<Rect>()->area().min.y;
        EXPECT_EQ(first->transform().position().y + first->area().min.y, low);
        for (int i = 0; i < 3; ++i) ui.Part("More", &layout->object(), {100, 100});
        ui.Frames(2);
        // Four of 100 outgrow the list of 300, as `fillsList` sets a lower limit and no upper one.
        EXPECT_EQ(layout->Get<Rect>()->height(), 400);
    }
}

TEST(Row, WhatSpansItKeepsItsOwnLengthInTheFirstFrame) {
    TestUi ui;
    const Ref<SceneObject> screen = SceneObject::Create("Screen");
    screen->Add<Canvas>();
    Row* row = ui.Part<Row>("Row", screen.Get(), {400, 50});
    row->fit = true;
    row->padding = {10, 0, 10, 0};
    Rect* label = ui.Part("Label", &row->object(), {0, 50});
    label->SetAnchors({0, 0.5f}, {1, 0.5f});
    // In a row of 400 this is a size delta of -300. When the row shrinks to 120 the label follows
    // to -180, until the row puts back the 100 it has noted.
    label->SetSize({100, 50});
    ui.Frames(1);
    EXPECT_EQ(label->width(), 100);
    EXPECT_EQ(row->Get<Rect>()->width(), 120);
}
