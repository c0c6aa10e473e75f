/*
 * Draws one image of each kind of surface and an icon into an offscreen picture and compares
 * single pixels with the colours expected there. The context is then restarted, and the same
 * canvas must give the same picture, which needs programs, atlas and instances to be made anew.
 * Where no device opens, the test is skipped.
 */
#include "engine/ui/draw/ui_painter.h"

#include "engine/render/frame/frame_painter.h"
#include "engine/render/graphics_device.h"
#include "engine/render/screenshot.h"
#include "engine/ui/ui_testing.h"
#include "engine/ui/widgets/image.h"

TEST(UiPainter, DrawsEachKindInItsColours) {
    std::string error;
    // Declared first and so destroyed last, after the painters that hold its textures and
    // programs.
    const auto device = GraphicsDevice::Open({.width = 360, .height = 640, .offscreen = true}, error);
    if (!device) GTEST_SKIP() << "no OpenGL ES 3.0 here";
    UiPainter interface;
    FramePainter painter;
    TestUi ui;
    Canvas* canvas = SceneObject::Create("Canvas")->Add<Canvas>();

    // Units are two to a pixel here.
    const auto add = [&](const Vec2& middle, Surface surface) {
        // 100 units wide around the middle, so the edges lie 50 units from it.
        Image* image = ui.Part<Image>("Image", &canvas->object(), {100, 100}, middle);
        image->surface = std::make_shared<Surface>(surface);
        return image;
    };
    Surface plain;
    plain.top = plain.bottom = Color::Hex(0x3060C0);
    Surface rimmed = plain;
    rimmed.edgeWidth = 10;
    rimmed.edge = Color::Hex(0xFF0000);
    rimmed.radius = 50;
    Surface ring = plain;
    ring.ring = 20;
    Surface blur = plain;
    blur.blur = eBlur::Normal;
    add({-200, 400}, plain);
    add({0, 400}, rimmed);
    Image* half = add({200, 400}, ring);
    half->fill = eFill::Radial;
    half->SetFillAmount(0.5f);
    add({-200, 200}, blur);
    Sprite icon;
    Json::Parse(R"([ { "circle": [0, 0, 1] } ])", icon.shape);
    icon.top = icon.bottom = Color::Hex(0x40FF80);
    Image* sign = add({0, 200}, plain);
    // Without a surface only the icon is left to be seen.
    sign->surface = nullptr;
    sign->sprite = std::make_shared<Sprite>(icon);

    ui.Frames(1);
    Picture picture;
    painter.TakePicture([&](const Picture& taken) { picture = taken; });
    painter.Paint();
    // From units around the middle of the screen, y up, to pixels with y down: (-200, 400) is read
    // at (80, 120).
    const auto at = [&](int x, int y) { return picture.At(180 + x / 2, 320 - y / 2); };
    const glm::ivec3 blue(0x30, 0x60, 0xC0), none(0);
    EXPECT_EQ(at(-200, 400), blue);
    EXPECT_EQ(at(-160, 440), blue);
    EXPECT_EQ(at(0, 400), blue);
    // 4 units from the side, within the edge that is 10 wide.
    EXPECT_EQ(at(46, 400), glm::ivec3(255, 0, 0));
    // A radius of 50 makes the box a circle, and (46, 46) is 65 units from its middle.
    EXPECT_EQ(at(46, 446), none) << "outside of the round corner";
    // The band reaches from 30 to 50 units, so 40 is in the midst of it.
    EXPECT_EQ(at(240, 400), blue) << "the right half is filled first";
    EXPECT_EQ(at(160, 400), none);
    EXPECT_EQ(at(200, 400), none);
    // The blurred panel falls back to the box program, in its own colour.
    EXPECT_EQ(at(-200, 200), blue) << "there is nothing to blur";
    EXPECT_EQ(at(0, 200), glm::ivec3(0x40, 0xFF, 0x80));
    EXPECT_LE(interface.draws(), 5);

    const std::vector<unsigned char> before = picture.pixels;
    device->RestartContext();
    ui.Frames(1);
    painter.TakePicture([&](const Picture& taken) { picture = taken; });
    painter.Paint();
    EXPECT_EQ(picture.pixels, before) << "after a lost context";
}
