/*
 * Draws warnings on the ground, with other things around them, and checks in the finished picture
 * that a player can read them. A test mostly paints once without and once with the thing in
 * question and compares colours at the same places. Bounds are relative, since exact colours
 * depend on light and shaders; equality is asked where something must not change at all.
 * Environment is shared by the whole program, so the test that sets it puts it back at its end.
 */
#include <fmt/format.h>

#include "engine/core/registration.h"
#include "engine/render/effects/soft_shape.h"
#include "engine/render/frame/drawn_frame_testing.h"
#include "engine/render/frame/frame_painter.h"
#include "engine/render/graphics_device.h"
#include "engine/render/scene/draw_list.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/light.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/screenshot.h"

using DrawnWarnings = DrawnFrame;

// Several warnings were one red patch.
TEST_F(DrawnWarnings, OfWarningsOverEachOtherEachKeepsItsRimAndTheNextToStrikeLiesAbove) {
    // The red one covers x -3 to 1, the green one x -1 to 3. So x 0 lies in both, and x 0.91 is
    // just within the edge of the red one, on the fill of the green one.
    SoftShape& late = AddWarning({-1, 0.05f, -5}, {1, 0.1f, 0.2f, 1}, 2);
    SoftShape& soon = AddWarning({1, 0.05f, -5}, {0.1f, 1, 0.2f, 1}, 2);
    const Vec3 both(0, 0, -5), rimOfLate(0.91f, 0, -5);
    late.progress = 0.2f;
    soon.progress = 0.7f;
    const Picture picture = Paint();
    EXPECT_GT(At(picture, both).g, At(picture, both).r);
    EXPECT_GT(At(picture, rimOfLate).r, At(picture, both).r + 60);
    // With the turns exchanged the other colour has to win, which shows that progress decides and
    // not the order in which they were added.
    std::swap(late.progress, soon.progress);
    EXPECT_GT(At(Paint(), both).r, At(Paint(), both).g);
}

// The floor now ends at x 3 while the warning reaches from x 0 to 6, so half of it hangs over the
// edge. One sheet of water lies deep below, the other 0.02 above the floor and still under the
// warning.
TEST_F(DrawnWarnings, WarningsEndWithTheFloorAndLieOnAFloodedOne) {
    floor->SetMesh(Make(R"({ "box": [6, 1, 30], "color": "808080" })"));
    for (const float height : {-1.4f, 0.02f}) {
        MeshRenderer& water = *Add<MeshRenderer>("Water", {0, height, 0});
        water.SetMesh(Make(R"({ "sheet": [[[-9, 0, -9], [9, 0, -9]], [[-9, 0, 9], [9, 0, 9]]], "grid": [1, 1] })"));
        water.SetSharedMaterials({Material::Make("Foam")});
    }
    Add<MeshRenderer>("Rock", {4, -1, -2})->SetMesh(Make(R"({ "box": [1.6, 1, 1.6], "color": "808080" })"));
    // The line of sight through the last place goes on past the floor and meets the top of the
    // rock at y -0.5, near z -2.6.
    const Vec3 onFloor(2, 0, -5), onWater(4, 0, -5), onRock(4, 0, -3);
    const Picture before = Paint();
    AddWarning({3, 0.05f, -5}, {1, 0.1f, 0.2f, 1}, 3).progress = 0.9f;
    const Picture warned = Paint();
    EXPECT_GT(At(warned, onFloor).r, At(before, onFloor).r + 40);
    // Exact equality: beyond the floor not even a trace of the warning may be drawn.
    for (const Vec3& beyond : {onWater, onRock}) EXPECT_EQ(At(warned, beyond), At(before, beyond));
}

// Half of a floor was one red sheet, and flared up at each blow.
TEST_F(DrawnWarnings, LargeWarningsGrowOnlyALittleBrighterBeforeTheyStrike) {
    SoftShape& warning = AddWarning({0, 0.05f, -5}, {1, 0.1f, 0.2f, 1}, 8);
    // Red minus green is 0 on grey ground, so it tells how strongly the warning colours it. The
    // least value along the line counts, which keeps a bright rim or pattern from deciding.
    const auto palest = [&](float progress) {
        warning.progress = progress;
        const Picture picture = Paint();
        int least = 255;
        for (float x = -2; x < 2; x += 0.1f) {
            const glm::ivec3 color = At(picture, {x, 0, -5});
            least = std::min(least, color.r - color.g);
        }
        return least;
    };
    const int waiting = palest(0.6f), striking = palest(1);
    // If waiting gives 100, striking has to lie between 111 and 159.
    EXPECT_GT(striking, waiting * 11 / 10);
    EXPECT_LT(striking, waiting * 8 / 5);
}

// Whoever looked away from the safe place saw one flat red sheet.
TEST_F(DrawnWarnings, WhatCoversMostOfTheFloorHasLightAndDepthAndIsRedAllOver) {
    SoftShape& warning = AddWarning({0, 0.05f, -5}, Color::Hex(0xFF1F42), 18);
    warning.cover = 1.7f;
    warning.brightness = 0.75f;
    for (const float progress : {0.1f, 0.5f, 0.9f}) {
        warning.progress = progress;
        const Picture picture = Paint();
        int darkest = 255, brightest = 0;
        // The bound of 2.1 lets x 2 itself be looked at.
        for (float x = -2; x < 2.1f; x += 0.25f)
            for (float z = -7; z < -3; z += 0.25f) {
                const glm::ivec3 seen = At(picture, {x, 0, z});
                // Red has to be more than one and a half times the stronger of the others: with
                // red 90 they must stay below 60.
                EXPECT_GT(2 * seen.r, 3 * std::max(seen.g, seen.b)) << progress;
                darkest = std::min(darkest, seen.r);
                brightest = std::max(brightest, seen.r);
            }
        // The spread between the darkest and the brightest red is what tells a surface with depth
        // from a flat sheet.
        EXPECT_GT(brightest, darkest + 50) << progress;
    }
}

// Red and blue sheets were the loudest thing in the picture.
TEST_F(DrawnWarnings, TheFloorIsSeenInAllLargeMarkedGround) {
    // The top of the dark plank is at y 0.01, under the warning at 0.05. The floor beside it gives
    // the contrast that has to show through.
    Add<MeshRenderer>("Plank", {0, 0, -5})->SetMesh(Make(R"({ "box": [1.5, 0.02, 30], "color": "303030" })"));
    const auto contrast = [&] {
        const Picture picture = Paint();
        return Brightness(At(picture, {2.2f, 0, -7})) - Brightness(At(picture, {0, 0, -7}));
    };
    const int usual = contrast();
    SoftShape& ground = AddWarning({0, 0.05f, -5}, Color::Hex(0xFF1F42), 6);
    ground.shape = eEffectShape::Lane;
    for (const float progress : {0.1f, 0.6f, 0.97f}) {
        ground.progress = progress;
        // Danger may take much of the contrast but has to leave more than a sixth; the blue ground
        // below has to leave more than a third.
        EXPECT_GT(contrast(), usual / 6) << progress;
    }
    ground.progress = 0;
    ground.color = Color::Hex(0x5FE0FF);
    EXPECT_GT(contrast(), usual / 3) << "safe ground";
}

// The sector in which nothing strikes turned as hot as those beside it.
TEST_F(DrawnWarnings, OnlyRedGroundGrowsHot) {
    // One unit from the tip of a cone of size 2, so half way out.
    const Vec3 inside(0, 0, -4);
    SoftShape& ground = AddWarning({0, 0.05f, -5}, {0.37f, 0.88f, 1, 1}, 2);
    ground.shape = eEffectShape::Cone;
    ground.filled = 1;
    ground.progress = 0.5f;
    const glm::ivec3 ripeAndSafe = At(Paint(), inside);
    ground.filled = 0.5f;
    // Only `filled` differs between the two pictures, so a change in red could come from nothing
    // else. Blue ground may differ by 5, while red ground below must gain.
    EXPECT_NEAR(At(Paint(), inside).r, ripeAndSafe.r, 5);
    ground.filled = 1;
    ground.color = {1, 0.12f, 0.26f, 1};
    const glm::ivec3 ripe = At(Paint(), inside);
    ground.filled = 0.5f;
    EXPECT_GT(ripe.r, At(Paint(), inside).r) << "the next to strike glows";
}

// Where one blow followed the other, all of their ground was the same red.
TEST_F(DrawnWarnings, AWarningIsPaleUntilItsTurnComes) {
    // The two circles reach from x -1.9 to -0.1 and from 0.1 to 1.9, so neither colours the middle
    // of the other.
    AddWarning({-1, 0.05f, -5}, Color::Hex(0xFF1F42), 0.9f).progress = 0.25f;
    AddWarning({1, 0.05f, -5}, Color::Hex(0xFF1F42), 0.9f).progress = 0.85f;
    const Picture picture = Paint();
    const glm::ivec3 later = At(picture, {-1, 0, -5}), next = At(picture, {1, 0, -5});
    // The warning colour has little green, so more green means that more of the grey floor comes
    // through.
    EXPECT_GT(later.g, next.g + 20) << "the floor is seen in it";
    EXPECT_GT(later.r, later.g + 30) << "it is red all the same";
}

// On ground that is red itself nobody saw where one began.
TEST_F(DrawnWarnings, AWarningHasALightRimFromItsBeginning) {
    AddWarning({0, 0.05f, -5}, Color::Hex(0xFF1F42), 2).progress = 0.1f;
    const Picture picture = Paint();
    int rim = 0;
    // The rim is thin and its exact pixel is not known beforehand, so the outer tenth of the
    // radius is searched for its greenest point. The warning's own colour is poor in green, which
    // makes a light rim stand out there.
    for (float x = 1.8f; x < 2; x += 0.01f) rim = std::max(rim, At(picture, {x, 0.05f, -5}).g);
    EXPECT_GT(rim, At(picture, {1.5f, 0.05f, -5}).g + 65);
}

// One light covers both places, but only the inner one lies in the warning. An order just below
// kOverWarnings must leave the inside exactly as it was while the outside grows brighter; from
// kOverWarnings on the light shows inside too.
TEST_F(DrawnWarnings, NoLightOnTheGroundLiesOverAWarning) {
    AddWarning({0, 0.05f, -5}, {1, 0.1f, 0.2f, 1}, 2);
    const Vec3 inside(0, 0, -5), outside(3, 0, -5);
    const Picture before = Paint();
    SoftShape& light = *Add<SoftShape>("Light", {0, 0.1f, -5});
    light.size = Vec2(6);
    light.order = DrawList::kOverWarnings - 1;
    const Picture lit = Paint();
    EXPECT_EQ(At(lit, inside), At(before, inside));
    EXPECT_GT(Brightness(At(lit, outside)), Brightness(At(before, outside)) + 20);
    light.order = DrawList::kOverWarnings;  // says where it is safe, for example
    EXPECT_GT(Brightness(At(Paint(), inside)), Brightness(At(before, inside)) + 20);
}

// Blue light on safe ground was louder than the dull red beside it: he ran out of the blue.
TEST_F(DrawnWarnings, WhereMuchIsWarnedOnlyDangerGlowsWhateverTheFloorIsMadeOf) {
    // The bounds of the floor hold the lane on the left as well as the free place on the right.
    Environment::floorFrom = {-8, -12};
    Environment::floorTo = {8, 4};
    SoftShape& warning = AddWarning({-3, 0.05f, -5}, Color::Hex(0xFF1F42), 3);
    warning.shape = eEffectShape::Lane;
    warning.progress = 0.5f;
    warning.cover = 1.7f;
    // The distance between the strongest and the weakest channel: 0 for grey, 70 for (120, 60,
    // 50).
    const auto glow = [](const glm::ivec3& seen) {
        return std::max({seen.r, seen.g, seen.b}) - std::min({seen.r, seen.g, seen.b});
    };
    for (const char* made : {"2C2838", "C8C0B0", "4A5088", "2E6A58", "A06A40"}) {
        // The doubled braces are those of fmt; the recipe gets single ones.
        floor->SetMesh(Make(fmt::format(R"({{ "box": [30, 1, 30], "color": "{}" }})", made).c_str()));
        Environment::flooded = 0;
        const glm::ivec3 usual = At(Paint(), {3, 0, -5});
        Environment::flooded = 1;
        const Picture picture = Paint();
        const glm::ivec3 free = At(picture, {3, 0, -5}), struck = At(picture, {-3, 0, -5});
        // Brought to the same length, the two colours differ only in hue, so the floor may become
        // brighter but not change its colour. Brightness is compared by itself in the next line.
        EXPECT_LT(Length(Normalize(Vec3(free)) - Normalize(Vec3(usual))), 0.1f) << made << ": the floor itself";
        EXPECT_GT(Brightness(free), Brightness(usual)) << made << ": well lit";
        EXPECT_GT(struck.r, 2 * std::max(struck.g, struck.b)) << made << ": clearly red";
        EXPECT_GT(glow(struck), glow(free) + 20) << made;
    }
    // These values outlive the test and would change the pictures of the next one.
    Environment::flooded = 0;
    Environment::floorFrom = Environment::floorTo = Vec2(0);
}

// A place that was safe from what strikes all around it was blue paint on red paint.
TEST_F(DrawnWarnings, WarningsLeaveSafePlacesFree) {
    const Vec3 inside(0, 0, -5);
    // Its order puts it among what is drawn over warnings. The larger one that follows has the
    // same centre and covers it wholly, yet the pixel must not change by even one step.
    SoftShape& safe = AddWarning({0, 0.07f, -5}, Color::Hex(0x5FE0FF), 1);
    safe.order = DrawList::kOverWarnings;
    const glm::ivec3 alone = At(Paint(), inside);
    AddWarning({0, 0.05f, -5}, Color::Hex(0xFF1F42), 3);
    EXPECT_EQ(At(Paint(), inside), alone);
}

// A hero's ultimate hid the red ground that he stood in.
TEST_F(DrawnWarnings, SparksAreThinOverAWarningAndShotsAreNot) {
    AddWarning({0, 0.05f, -5}, {1, 0.1f, 0.2f, 1}, 2);
    const Vec3 inside(0, 0, -5);
    const Picture before = Paint();
    // Hangs between the camera and the place: the line of sight passes y 1 near z -5.75, well
    // within the disc.
    SoftShape& light = *Add<SoftShape>("Light", {0, 1, -6});
    light.shape = eEffectShape::Disc;
    light.color = {0, 1, 0, 0.4f};
    light.size = Vec2(6);
    light.facesCamera = true;
    const auto added = [&] { return At(Paint(), inside).g - At(before, inside).g; };
    // Measured at the order a shape has by itself; order 1 then has to add more than one and a
    // half times as much green.
    const int spark = added();
    light.order = 1;
    EXPECT_GT(added(), spark * 3 / 2);
}

TEST_F(DrawnWarnings, GlassThatStandsInAWarningIsSeen) {
    SoftShape& warning = AddWarning({0, 0.05f, -5}, {0.6f, 0, 0.1f, 1}, 4);
    warning.progress = 1;
    MeshRenderer& glass = *Add<MeshRenderer>("Glass", {0, 0.5f, -5});
    glass.SetMesh(Make(R"({ "ball": 1, "color": "FFFFFF" })"));
    glass.SetSharedMaterials({Material::Make("Shield")});
    glass.visible = false;
    const auto brightness = [&] { return Brightness(At(Paint(), {0.7f, 0.5f, -5})); };
    // Begins and ends with the glass hidden, so it can be called again after the warning is
    // switched off.
    const auto gained = [&] {
        const int without = brightness();
        glass.visible = true;
        const int with = brightness();
        glass.visible = false;
        return with - without;
    };
    const int inside = gained();
    warning.visible = false;
    // The warning may cost the glass at most a fifth of the brightness that it adds on bare
    // ground.
    EXPECT_GT(inside, gained() * 0.8f);
}

TEST_F(DrawnWarnings, WhoStandsOnAWarningHidesItButNotItsRim) {
    // The far edge of the warning is at z 3.2. Seen from the camera, the first place covers the
    // ground near z 3.17, just within that edge, and the second covers z 1.17, deep in the fill.
    const Vec3 beforeRim(0, 2, 0.9f), beforeFill(0, 2, -0.9f);  // on top of the box
    const Picture before = Paint();
    AddWarning({0, 0.05f, -3.8f}, {1, 0.1f, 0.2f, 1}, 7).progress = 0.6f;
    const Picture warned = Paint();
    // The rim has to shine through the box by more than 60, while the fill may change it by no
    // more than 30.
    EXPECT_GT(Brightness(At(warned, beforeRim)), Brightness(At(before, beforeRim)) + 60);
    EXPECT_NEAR(Brightness(At(warned, beforeFill)), Brightness(At(before, beforeFill)), 30);
}

// In a crowd nobody saw in time what would strike.
TEST_F(DrawnWarnings, TheRimOfASmallWarningIsSeenOnAFoeFromItsBeginning) {
    // The outline makes the box count as a figure.
    box->outline = true;
    const Picture before = Paint();
    AddWarning({0, 0.05f, 0.5f}, {1, 0.1f, 0.2f, 1}, 2).progress = 0.2f;
    const Picture warned = Paint();
    int most = 0;
    // The far edge at z 2.5 appears on the top near z 0.3; the whole top is searched for the
    // strongest gain, as the rim is narrow.
    for (float z = -0.9f; z < 0.95f; z += 0.02f)  // it crosses the top of the box
        most = std::max(most, Brightness(At(warned, {0, 2, z})) - Brightness(At(before, {0, 2, z})));
    EXPECT_GT(most, 110);
}
