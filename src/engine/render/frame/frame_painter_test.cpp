/*
 * Draws whole frames and checks by their pixels how figures, scenery, light and the interplay
 * between them look. Tests mostly take one picture as a measure, change a single property or a
 * value of Environment, and compare the same places again. Colours are chosen so that one channel
 * tells who is in front: the box is red, heroes and foes are mostly green, strikes blue.
 * Environment is shared by the whole program, so tests that change it put it back.
 */
#include "engine/render/frame/frame_painter.h"

#include <fmt/format.h>

#include "engine/core/registration.h"
#include "engine/render/effects/soft_shape.h"
#include "engine/render/frame/drawn_frame_testing.h"
#include "engine/render/graphics_device.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/draw_list.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/light.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/screenshot.h"
#include "engine/render/shader_property.h"

namespace {

/// A warning that ends at walls is made like this.
struct BandOnFloor final : Renderer {
    void Draw(DrawList& list, const CameraView&) override {
        list.BeginRibbon(true);
        // The corners come in pairs, first both at x -1, then both at x 1, which makes a square of
        // 2 by 2 around the object.
        for (const Vec2& corner : {Vec2(-1, -1), Vec2(-1, 1), Vec2(1, -1), Vec2(1, 1)})
            list.AddRibbonVertex(
                {transform().position() + Vec3(corner.x, 0, corner.y), {255, 30, 60, 160}, 0, 1, 1, 0.05f});
    }
};

}  // namespace

// The light falls at 45 degrees and the box is 2 high, so its shadow covers the floor from x 1 to
// 3. The place at 2.2 is in it; the one at -2.2 is as far from the box on the lit side.
TEST_F(DrawnFrame, ShowsThingsWhereTheyAreWithTheirShadows) {
    const Picture picture = Paint();
    const glm::ivec3 top = At(picture, {0, 2, 0});
    EXPECT_GT(top.r, 2 * top.b);
    // The sun shines to the right: the floor is dark there and bright on the left.
    const glm::ivec3 left = At(picture, {-2.2f, 0, 0}), right = At(picture, {2.2f, 0, 0});
    EXPECT_GT(Brightness(left), Brightness(right) * 5 / 4);
}

// A new context has lost its programs and textures. The same pixels afterwards show that they were
// all made again, with nothing left over from the old context.
TEST_F(DrawnFrame, ComesBackAfterALostContextAndFollowsTheWindow) {
    const Picture before = Paint();
    device->RestartContext();
    EXPECT_EQ(Paint().pixels, before.pixels);

    device->Resize(200, 100);
    const Picture wide = Paint();
    EXPECT_EQ(wide.size, glm::ivec2(200, 100));
    const glm::ivec3 top = At(wide, {0, 2, 0});
    EXPECT_GT(top.r, 2 * top.b);
}

TEST_F(DrawnFrame, FlashesAndDissolvesByMaterialProperties) {
    const MaterialRef material = box->materials()[0];
    material->SetFloat(ShaderPropertyId("_ColorIntensity"), 1);
    // The box has a blue of only 48 in its recipe, so more than 150 comes from the flash.
    EXPECT_GT(At(Paint(), {0, 2, 0}).b, 150);
    material->SetFloat(ShaderPropertyId("_ColorIntensity"), 0);

    material->EnableKeyword("_DISSOLVE");
    material->SetFloat(ShaderPropertyId("_EdgeCutoff"), 1);
    // Wholly dissolved, the box leaves the grey floor to be seen, where red is not twice as strong
    // as blue. Switching the keyword off has to bring the same box back.
    const glm::ivec3 gone = At(Paint(), {0, 2, 0});
    EXPECT_LT(gone.r, 2 * gone.b);
    material->DisableKeyword("_DISSOLVE");
    const glm::ivec3 back = At(Paint(), {0, 2, 0});
    EXPECT_GT(back.r, 2 * back.b);
}

TEST_F(DrawnFrame, WhatOpensIsLikeGlassOnlyBeforeWhoStandsThere) {
    const Picture closed = Paint();
    // Moving along the view direction from the middle of the picture keeps `behind` close to the
    // same pixel as `top`, but further from the camera.
    const Vec3 top(0, 2, 0), behind = top + Camera::main()->transform().forward() * 4.f;
    box->opens = true;
    Environment::openingPlace = behind;
    Environment::openingRadius = 1;
    const glm::ivec3 glass = At(Paint(), top), solid = At(closed, top);
    // Red minus blue is large on the box and near 0 on grey, so less than a third of it means that
    // the floor prevails.
    EXPECT_LT(glass.r - glass.b, (solid.r - solid.b) / 3) << "the grey floor is seen through it";
    box->visible = false;
    // Glass still has to differ from no box at all.
    EXPECT_GT(glm::distance(Vec3(glass), Vec3(At(Paint(), top))), 10) << "it is still there";
    box->visible = true;
    Environment::openingPlace = top - Camera::main()->transform().forward() * 4.f;
    EXPECT_EQ(At(Paint(), top), solid) << "he stands before it";
    Environment::openingRadius = 0;
    // The box may still open, but without a radius the whole picture must be as before.
    EXPECT_EQ(Paint().pixels, closed.pixels);
}

// A gold bar covered the hero just when he had to run from under it.
TEST_F(DrawnFrame, OfWhatIsThrownOnlyWhatIsHighOpens) {
    box->object().layer = 5;
    Environment::clearLayers = 1u << 5;
    Environment::openingRadius = 1;
    const auto isSolid = [&](const Vec3& place) {
        // Puts the one to be seen 4 units behind the place, where a tall thing would have to open
        // for him.
        Environment::openingPlace = place + Camera::main()->transform().forward() * 4.f;
        const glm::ivec3 seen = At(Paint(), place);
        return seen.r > 2 * seen.b;
    };
    EXPECT_FALSE(isSolid({0, 2, 0}));
    // The box is now 0.8 high and stands on the floor; only its height and size have changed, not
    // its layer.
    box->transform().SetLocalScale(Vec3(0.4f));
    box->transform().SetPosition({0, 0.4f, 0});
    EXPECT_TRUE(isSolid({0, 0.8f, 0})) << "a shot is never hidden";
    Environment::clearLayers = 0;
    Environment::openingRadius = 0;
}

// A hero behind a boss was a ghost in a muddle.
TEST_F(DrawnFrame, WhoStandsBehindWhatOpensLooksAsInTheOpen) {
    MeshRenderer& hero = *Add<MeshRenderer>("Hero", {0, 0.6f, 1.8f});
    hero.SetMesh(Make(R"({ "box": [0.5, 1.2, 0.5], "color": "40E060" })"));
    hero.overEffects = hero.outline = true;
    box->opens = box->outline = true;
    // The hero stands behind the box as the camera sees it, so the box has to open for him.
    Environment::openingPlace = hero.transform().position();
    Environment::openingRadius = 1.7f;
    const Picture covered = Paint();
    // Moved instead of hidden: at z -8 the line of sight to the hero passes high above it, and its
    // shadow falls to the side.
    box->transform().SetPosition({0, 1, -8});
    const Picture open = Paint();
    // One place on his top and two on the front side at z 1.55, so that body and edges of light
    // are both compared.
    for (const Vec3& place : {Vec3(0, 1.2f, 1.8f), Vec3(0.15f, 0.7f, 1.55f), Vec3(-0.15f, 0.2f, 1.55f)})
        EXPECT_EQ(At(covered, place), At(open, place));
    Environment::openingRadius = 0;
}

// Giant strikes hid the hero, who stood before them, and where the next blow would land.
TEST_F(DrawnFrame, WhatPassesBehindFiguresHidesNeitherThemNorWarnings) {
    constexpr Vec3 kFigure(0, 2, 0), kWarned(4, 0, 0), kBand(4, 0, 4), kGround(-4, 0, 0);
    box->outline = true;
    AddWarning({4, 0.02f, 0}, Color::Hex(0xFF3020), 1.5f);
    Add<BandOnFloor>("Band", kBand + Vec3(0, 0.1f, 0));
    const Picture open = Paint();
    // A plate high above everything, wide enough to cover all four places as the camera sees them.
    MeshRenderer& strike = *Add<MeshRenderer>("Strike", {0, 3.5f, -1});
    strike.SetMesh(Make(R"({ "box": [16, 0.5, 9], "color": "30A0FF" })"));
    strike.object().layer = 5;
    // Otherwise its shadow would darken the ground, and the comparison with the open picture would
    // mean nothing.
    strike.castShadow = false;
    // Taken before the layer yields, as the measure of how the plate hides the warning.
    const glm::ivec3 solid = At(Paint(), kWarned);
    Environment::yieldingLayers = Environment::layersBehind = 1u << 5;
    const Picture covered = Paint();
    Environment::yieldingLayers = Environment::layersBehind = 0;
    EXPECT_EQ(At(covered, kFigure), At(open, kFigure));
    EXPECT_GT(At(covered, kWarned).r, solid.r + 60);
    for (const Vec3& red : {kWarned, kBand})
        EXPECT_LT(At(covered, red).b, At(open, red).b + 40) << "the ground there says one thing";
    // The plate must not simply vanish: on bare ground its blue has to remain.
    EXPECT_GT(At(covered, kGround).b, At(open, kGround).b + 60) << "it is there";
}

// In the shade of a boss he was a dark spot.
TEST_F(DrawnFrame, WhoStandsOverEffectsStaysOutOfShadows) {
    // At x 1.8 the shadow of the box reaches up to y 1.2, so the hero, 0.8 high, stands wholly in
    // it.
    const Vec3 top(1.8f, 0.8f, 0);
    MeshRenderer& hero = *Add<MeshRenderer>("Hero", {1.8f, 0.4f, 0});
    hero.SetMesh(Make(R"({ "box": [0.5, 0.8, 0.5], "color": "40E060" })"));
    hero.overEffects = true;
    const Picture shaded = Paint();
    // Without the box there is no shadow; the colour has to be the same to the last step.
    box->visible = false;
    EXPECT_EQ(At(shaded, top), At(Paint(), top));
}

// From some level on nobody saw a foe under what struck him.
TEST_F(DrawnFrame, LightComesFromBehindFigures) {
    const Vec3 place(0, 2, 0);
    box->SetSharedMaterials({Material::Make("Surface")});
    Picture before = Paint();
    // The light hangs between the camera and the top of the box and is wide enough to cover it.
    SoftShape& light = *Add<SoftShape>("Light", {0, 4, -3});
    light.color = {0, 1, 0, 0.4f};
    light.size = Vec2(5);
    light.facesCamera = true;
    const int overThings = At(Paint(), place).g - At(before, place).g;
    // From here on the box counts as a figure. Nothing else changes, so the light that is missing
    // now is what went behind it.
    box->outline = true;
    EXPECT_LT(At(Paint(), place).g - At(before, place).g, overThings / 2);
}

// As broad as a road, the ring of an ultimate hid what lay on the ground.
TEST_F(DrawnFrame, ALargeRingIsALineAsWell) {
    const Picture before = Paint();
    // The centre is chosen so that the line, 5.6 from it, falls near x 0. The three places around
    // it find its peak; the one at -0.6 is 5 from the centre and has to stay nearly dark.
    SoftShape& ring = *Add<SoftShape>("Ring", {-5.6f, 0.05f, -5});
    ring.shape = eEffectShape::Marker;
    ring.size = Vec2(6);
    const Picture after = Paint();
    const auto added = [&](float x) {
        return Brightness(At(after, {x, 0.05f, -5})) - Brightness(At(before, {x, 0.05f, -5}));
    };
    EXPECT_GT(std::max({added(-0.1f), added(0), added(0.1f)}), 40);
    EXPECT_LT(added(-0.6f), 20);
}

TEST_F(DrawnFrame, ManyLightsKeepTheirColour) {
    // Six orange and six blue lights at one place. Simply added, their channels would come to 6.6,
    // 7.2 and 6.6, far beyond 1, and the sum would be white.
    for (int i = 0; i < 12; ++i) {
        SoftShape& light = *Add<SoftShape>("Light", {0, 0.5f, -5});
        light.color = i % 2 ? Color{0.1f, 0.6f, 1, 1} : Color{1, 0.6f, 0.1f, 1};
        light.size = Vec2(2);
        light.facesCamera = true;
    }
    const glm::ivec3 sum = At(Paint(), {0, 0.5f, -5});
    // At least one channel has to stay clearly below full.
    EXPECT_LT(std::min({sum.r, sum.g, sum.b}), 190);
}

TEST_F(DrawnFrame, SparksAreThinWhereSomebodyHasToBeSeen) {
    const Vec3 place(0, 0, -5);
    const Picture before = Paint();
    SoftShape& light = *Add<SoftShape>("Light", place);
    light.color = {0, 1, 0, 0.5f};
    light.size = Vec2(2);
    light.facesCamera = true;
    const auto added = [&] { return At(Paint(), place).g - At(before, place).g; };
    const int usual = added();
    Environment::openingPlace = place;
    Environment::openingRadius = 1.7f;
    // Within the opening radius less than half of the green may be left. Six units to the side,
    // outside the radius of 1.7, the light must be exactly as usual.
    EXPECT_LT(added(), usual / 2);
    Environment::openingPlace = place + kRight * 6.f;
    EXPECT_EQ(added(), usual);
    Environment::openingRadius = 0;
}

TEST_F(DrawnFrame, WhoIsSeenOverSceneryLooksTheSameWhereNothingHidesHim) {
    // The line of sight through the first place meets the foe behind the box at about y 0.3. The
    // second place is on the foe himself, above the box, where nothing covers him.
    const Vec3 before(0, 2, 0), beside(0, 4.6f, 2.2f);  // the lower part is behind the box
    MeshRenderer& foe = *Add<MeshRenderer>("Foe", {0, 2.5f, 2.2f});
    foe.SetMesh(Make(R"({ "box": [1.6, 5, 0.6], "color": "40E060" })"));
    const Picture hidden = Paint();
    foe.overScenery = true;
    const Picture seen = Paint();
    EXPECT_GT(At(hidden, before).r, At(hidden, before).g);
    EXPECT_GT(At(seen, before).g, At(seen, before).r);
    EXPECT_EQ(At(seen, beside), At(hidden, beside));
    // The outline turns the box from scenery into a figure, over which the foe must not show.
    box->outline = true;
    EXPECT_EQ(At(Paint(), before), At(hidden, before)) << "another foe hides him as always";
}

// None of his parts shines through another one, and red ground is seen below him.
TEST_F(DrawnFrame, ThroughAFaintFigureTheFloorIsSeenAndTheHeroStandsBeforeIt) {
    // The hero is behind the first place. The second is on the front of the box, too far left for
    // him, so there only box and floor can mix.
    const Vec3 before(0, 2, 0), beside(-0.9f, 1.5f, -1);
    box->outline = true;
    MeshRenderer& hero = *Add<MeshRenderer>("Hero", {0, 2.5f, 2.2f});
    hero.SetMesh(Make(R"({ "box": [1, 5, 0.6], "color": "40E060" })"));
    hero.overEffects = true;
    const Picture solid = Paint();
    box->visible = false;
    const Picture without = Paint();
    box->visible = true;
    box->faint = 0.6f;
    const Picture faint = Paint();
    EXPECT_GT(At(solid, before).r, At(solid, before).g);
    EXPECT_EQ(At(faint, before), At(without, before)) << "he keeps his colours";
    // Which of the two is brighter depends on the light, so the faint one only has to lie strictly
    // between them.
    const int most = std::max(Brightness(At(solid, beside)), Brightness(At(without, beside)));
    const int least = std::min(Brightness(At(solid, beside)), Brightness(At(without, beside)));
    EXPECT_LT(Brightness(At(faint, beside)), most);
    EXPECT_GT(Brightness(At(faint, beside)), least);
}

// He was turned inside out: whatever was drawn last lay in front.
TEST_F(DrawnFrame, WhoShowsThroughHasHisFrontInFront) {
    const Vec3 behindTheBox(0, 2, 0);
    MeshRenderer& hero = *Add<MeshRenderer>("Hero", {0, 2.5f, 2.2f});
    // The green slab faces the camera and the blue one is 0.8 behind it, so blue in the picture
    // means that the back was drawn over the front.
    hero.SetMesh(Make(R"([{ "box": [1.6, 5, 0.2], "color": "40E060" },
                          { "box": [1.6, 5, 0.2], "move": [0, 0, 0.8], "color": "3050FF" }])"));
    for (const bool isHero : {false, true}) {
        (isHero ? hero.showsThrough : hero.overScenery) = true;
        const Picture picture = Paint();
        EXPECT_GT(At(picture, behindTheBox).g, At(picture, behindTheBox).b) << isHero;
    }
}

// The game's own way of showing the picture hooks in here.
// Red lines around foes were lost on red ground.
TEST_F(DrawnFrame, AColouredLineEndsInADarkOneWhereTheGroundHasItsColour) {
    // Floor and line get the same colour, so only the dark end can separate them.
    floor->SetMesh(Make(R"({ "box": [30, 1, 30], "color": "FF4858" })"));
    box->outline = true;
    const auto darkest = [&] {
        const Picture picture = Paint();
        // Three channels of 255 make 765, the brightest there can be.
        int least = 765;
        // Goes from the floor over the left edge of the box at x -1, so it crosses the whole line.
        for (float x = -2; x < -0.9f; x += 0.02f) least = std::min(least, Brightness(At(picture, {x, 2, 0})));
        return least;
    };
    const MaterialRef material = box->materials()[0];
    material->SetFloat(ShaderPropertyId("_OutlineWidth"), 4);
    material->SetColor(ShaderPropertyId("_OutlineColor"), Color::Hex(0xFF4858));
    EXPECT_LT(darkest(), 120);
}

TEST_F(DrawnFrame, SceneryStepsBackBehindFigures) {
    // The floor needs this material to step back; the box keeps its own and must not change.
    floor->SetSharedMaterials({Material::Make("Scenery")});
    const Picture before = Paint();
    Environment::quiet = 1;
    const Picture quiet = Paint();
    Environment::quiet = 0;
    const Vec3 ground(-4, 0, 0), figure(0, 2, 0);
    EXPECT_LT(Brightness(At(quiet, ground)), Brightness(At(before, ground)) * 9 / 10);
    EXPECT_EQ(At(quiet, figure), At(before, figure));
    // A figure that yields is darkened like scenery, here too by more than a tenth.
    box->yields = 1;
    Environment::quiet = 1;
    EXPECT_LT(Brightness(At(Paint(), figure)), Brightness(At(before, figure)) * 9 / 10);
    Environment::quiet = 0;
}

// White lines around each arm and strap made a scribble of him.
TEST_F(DrawnFrame, TheLineOfWhoStandsOverEffectsLiesOnNoneOfHisParts) {
    // A small block stands in front of a large slab. Looking through y 0.3 at z 0, the camera sees
    // the block at about y 1.9, so the search from side to side crosses both of its edges with the
    // slab behind them.
    box->SetMesh(Make(R"([{ "box": [3, 3, 0.2], "color": "203080" },
                          { "box": [1, 1, 0.2], "move": [0, 1, -1.5], "color": "203080" }])"));
    box->outline = true;
    const MaterialRef material = box->materials()[0];
    material->SetFloat(ShaderPropertyId("_OutlineWidth"), 4);
    material->SetColor(ShaderPropertyId("_OutlineColor"), {1, 1, 1, 1});
    const auto brightest = [&] {
        const Picture picture = Paint();
        int most = 0;
        for (float x = -1; x < 1; x += 0.01f) most = std::max(most, Brightness(At(picture, {x, 0.3f, 0})));
        return most;
    };
    // The white line around the block is the brightest thing on this way; both parts are dark
    // blue.
    const int usual = brightest();
    box->overEffects = true;
    EXPECT_LT(brightest(), usual / 2);
}

TEST_F(DrawnFrame, LeavesTheScreenToWhoGivesTheCameraATarget) {
    const RenderTextureRef target = std::make_shared<RenderTexture>(60, 80, 24);
    Camera& camera = *Camera::main();
    int before = 0, after = 0;
    // The numbers prove the order: 1 and 11 come out only if each listener runs once and this one
    // runs first. The other way round `before` would be 11.
    camera.beforeDrawing.Add([&] { before = ++after; });
    camera.afterDrawing.Add([&] { after += 10; });
    camera.SetTarget(target);
    Paint();
    EXPECT_EQ(before, 1);
    EXPECT_EQ(after, 11);
    // Paint ended with the screen bound, and ReadTarget reads what is bound.
    target->BindTarget();
    const Picture picture = ReadTarget({60, 80});
    // The camera looks at the origin, so the middle column a little above the centre of 60 by 80
    // shows the red box.
    EXPECT_GT(picture.At(30, 36).r, 2 * picture.At(30, 36).b);
}
