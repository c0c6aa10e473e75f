/*
 * Checks how the graphics on a canvas become layers of quads. Each test builds a small tree, calls
 * Update on one CanvasPicture and reads its layers. The picture compares with what it saw last, so
 * what Update returns depends on the calls before it, and the steps of a test cannot change
 * places.
 */
#include "engine/ui/draw/canvas_picture.h"

#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/canvas/clip_area.h"
#include "engine/ui/ui_testing.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"

namespace {

Asset<Surface> Plain() {
    return std::make_shared<Surface>();
}

// The picture keeps its number of layers apart from the vector, so the bound is layerCount() and
// not layers().size().
int CountQuads(const CanvasPicture& picture) {
    int count = 0;
    for (int i = 0; i < picture.layerCount(); ++i) count += int(picture.layers()[i].size());
    return count;
}

}  // namespace

TEST(CanvasPicture, PutsTogetherWhatDoesNotOverlap) {
    TestUi ui;
    Canvas* canvas = SceneObject::Create("Canvas")->Add<Canvas>();
    // Cards are 80 high and their middles 100 apart, which leaves 20 between neighbours: no card
    // covers the letters of another.
    for (int i = 0; i < 10; ++i) {
        Image* card = ui.Part<Image>("Card", &canvas->object(), {600, 80}, {0, 500 - 100 * i});
        card->surface = Plain();
        ui.Part<Text>("Name", &card->object(), {560, 40})->text = "Lamp staff";
    }
    CanvasPicture picture;
    EXPECT_TRUE(picture.Update(*canvas));
    EXPECT_EQ(picture.layerCount(), 2) << "all cards, then all letters";
    EXPECT_FALSE(picture.Update(*canvas)) << "nothing has changed";

    Image* window = ui.Part<Image>("Window", &canvas->object(), {300, 300});
    window->surface = Plain();
    EXPECT_TRUE(picture.Update(*canvas));
    EXPECT_EQ(picture.layerCount(), 3) << "it lies above letters";
    EXPECT_EQ(picture.layers()[2].size(), 1u);
}

TEST(CanvasPicture, ShowsChangesFadesAndCuts) {
    TestUi ui;
    Canvas* canvas = SceneObject::Create("Canvas")->Add<Canvas>();
    Rect* list = ui.Part("List", &canvas->object(), {200, 100});
    list->object().Add<ClipArea>()->margin = 0;
    Image* cell = ui.Part<Image>("Cell", &list->object(), {200, 100}, {0, 50});
    cell->surface = Plain();
    CanvasPicture picture;
    picture.Update(*canvas);
    const auto cut = picture.layers()[0][0].part;
    // The cell is 100 high and moved up by 50. The numbers allow for a rim of one on both sides:
    // 50 + 1 of 102 stay below the list's upper edge, which is 0.5.
    EXPECT_NEAR(cut[3] / 65535.f, 51 / 102.f, 0.01f) << "the upper half is outside";

    cell->Get<Rect>()->SetAnchoredPosition({0, 200});
    // Being cut away wholly still counts as a change, though no quad is left.
    EXPECT_TRUE(picture.Update(*canvas));
    EXPECT_EQ(CountQuads(picture), 0);

    cell->Get<Rect>()->SetAnchoredPosition({0, 0});
    CanvasGroup* group = canvas->object().Add<CanvasGroup>();
    group->alpha = 0.5f;
    cell->color = Color::Hex(0xFF0000);
    EXPECT_TRUE(picture.Update(*canvas));
    // Alpha is in the highest byte, red in the lowest: 0.5 * 255 rounds to 128, or 0x80, and full
    // red is 0xFF.
    EXPECT_EQ(picture.layers()[0][0].top, 0x800000FFu);
    cell->object().SetActive(false);
    EXPECT_TRUE(picture.Update(*canvas));
    EXPECT_EQ(CountQuads(picture), 0);
}

TEST(CanvasPicture, ShowsSmallThingsAsAWholeFarFromTheCorner) {
    TestUi ui;
    Canvas* canvas = SceneObject::Create("Canvas")->Add<Canvas>();
    Image* dot = ui.Part<Image>("Dot", &canvas->object(), {36, 36}, {300, 600});
    dot->surface = Plain();
    CanvasPicture picture;
    // The dot grows from 3.6 to nearly 10.8 units. The limits below let rounding through, but no
    // lost edge.
    for (float scale = 0.1f; scale < 0.3f; scale += 0.003f) {
        dot->transform().SetLocalScale(Vec3(scale));
        picture.Update(*canvas);
        const auto part = picture.layers()[0][0].part;
        EXPECT_TRUE(part[0] < 10 && part[1] < 10 && part[2] > 65500 && part[3] > 65500) << scale;
    }
}
