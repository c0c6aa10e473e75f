/*
 * Builds small recipes through BuildMesh and checks what can be measured: volume, extent, normals,
 * colours and error messages. Build parses a recipe and expects no error; Volume turns a mesh into
 * one signed number, so that a single comparison catches a wrong size as well as faces that look
 * inwards. The expected values follow from plain geometry, such as 4.19 for a ball of radius 1.
 * The last test calls BuildMesh itself, because it wants the error that Build would report as a
 * failure.
 */
#include "engine/render/mesh/mesh_recipe.h"

#include <gtest/gtest.h>

namespace {

// An error marks the test as failed but does not end it: the mesh is returned all the same, so
// callers that loop over it have to rule out an empty one themselves.
MeshData Build(const char* recipe) {
    std::string error;
    MeshData mesh = BuildMesh(Json::ParseOrNull(recipe), error);
    EXPECT_EQ(error, "") << recipe;
    return mesh;
}

/// Six times the enclosed volume: above 0 only when the faces look outwards.
float Volume(const MeshData& mesh) {
    float volume = 0;
    // Each triangle spans a tetrahedron with the origin, and the triple product is six times its
    // signed volume. What lies outside the shape cancels out, so a closed shape may stand
    // anywhere.
    for (std::size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
        const Vec3 a = mesh.vertices[mesh.indices[i]].position;
        volume += glm::dot(
            a, glm::cross(mesh.vertices[mesh.indices[i + 1]].position, mesh.vertices[mesh.indices[i + 2]].position));
    }
    return volume / 6;
}

}  // namespace

// Back faces are not drawn: a shape that is inside out has holes, and its shadow too.
TEST(MeshRecipe, ShapesFaceOutwards) {
    // The volumes are those of the ideal shapes: the capsule is a cylinder of 6.28 and a ball of
    // 4.19, the polygon a square with a diagonal of 2. The two outlines run in opposite
    // directions, and the negative scale mirrors a box; all of them still have to come out
    // positive.
    const struct {
        const char* recipe;
        float volume;
    } kCases[] = {
        {R"({ "box": [1, 2, 3], "bevel": 0.01 })", 6},
        {R"({ "roundBox": [1, 1, 1], "radius": 0.1 })", 1},
        {R"({ "ball": 1, "segments": 32 })", 4.19f},
        {R"({ "dome": [1, 1], "segments": 32 })", 2.09f},
        {R"({ "capsule": [1, 1, 2], "segments": 32 })", 10.47f},
        {R"({ "cylinder": [1, 1, 2], "segments": 32 })", 6.28f},
        {R"({ "tube": [[0, 0, 0, 1], [0, 4, 0, 1]], "segments": 24 })", 12.57f},
        {R"({ "outline": [[0, 0], [2, 0], [2, 1], [0, 1]], "thickness": 1 })", 2},
        {R"({ "outline": [[0, 0], [0, 1], [2, 1], [2, 0]], "thickness": 1 })", 2},
        {R"({ "polygon": [4, 1], "thickness": 1, "bevel": 0.01 })", 2},
        {R"({ "sheet": [[[0, 0, 0], [1, 0, 0]], [[0, 0, 1], [1, 0, 1]]], "thickness": 1 })", 1},
        {R"({ "rock": 1, "roughness": 0 })", 4.19f},
        {R"({ "strokes": [[0, 0, 0, 1]], "width": 0.1, "depth": 0.1 })", 0.011f},
        {R"({ "box": [1, 1, 1], "bevel": 0.01, "move": [2, 0, 0], "mirror": true })", 2},
        {R"({ "box": [1, 1, 1], "bevel": 0.01, "scale": [-1, 2, 1], "ring": 3 })", 6},
    };
    for (const auto& test : kCases) {
        // A fifth of tolerance leaves room for flat facets and cut edges, while a shape turned
        // inside out gives a negative volume and fails by far.
        EXPECT_NEAR(Volume(Build(test.recipe)), test.volume, test.volume * 0.2f) << test.recipe;
    }
}

TEST(MeshRecipe, TilesFaceUpHoweverTheirCornersRun) {
    const MeshData floor = Build(R"({ "tiles": [[[0, 0], [1, 0], [1, 1], [0, 1]], [[2, 0], [2, 1], [3, 1], [3, 0]]],
                                      "bevel": 0.05 })");
    // Without this the loop below would pass on an empty mesh.
    ASSERT_FALSE(floor.indices.empty());
    for (std::size_t i = 0; i + 2 < floor.indices.size(); i += 3) {
        const auto corner = [&](std::size_t k) { return floor.vertices[floor.indices[i + k]].position; };
        EXPECT_GT(glm::cross(corner(1) - corner(0), corner(2) - corner(0)).y, 0) << "triangle " << i / 3;
    }
    // The surface lies at height 0, so the bevel can only lead downwards.
    EXPECT_NEAR(floor.Min().y, -0.05f, 1e-4f);
}

TEST(MeshRecipe, ChangesShapesInTheWrittenOrder) {
    const MeshData turnedFirst = Build(R"({ "box": [1, 1, 1], "turnY": 90, "move": [3, 0, 0] })");
    const MeshData movedFirst = Build(R"({ "box": [1, 1, 1], "move": [3, 0, 0], "turnY": 90 })");
    // Turned about its own middle the box stays 1 wide, so its far side lies at 3 + 0.5.
    EXPECT_NEAR(turnedFirst.Max().x, 3.5f, 1e-4f);
    // A quarter turn to the right takes what stands right of the middle behind it.
    EXPECT_NEAR(movedFirst.Min().z, -3.5f, 1e-4f);
    EXPECT_NEAR(movedFirst.Max().x, 0.5f, 1e-4f);
}

// Also a long plank, which has corners at its ends alone, follows every turn of the road.
TEST(MeshRecipe, RoadsBendWithoutGettingNarrow) {
    // The plank runs from z = 0 to 20: 4 straight, 6 along the quarter circle, 10 straight along
    // x. An arc of 6 over 90 degrees has a radius of about 3.82; half the width, 1, is added on
    // the outside.
    const MeshData road = Build(R"({ "box": [2, 1, 20], "bevel": 0, "move": [0, 0, 10], "bend": [[4, 6, 90]] })");
    const float radius = 6 / (kPi / 2);
    EXPECT_NEAR(road.Max().z, 4 + radius + 1, 0.02f);
    EXPECT_NEAR(road.Max().x, radius + 10, 0.02f);
    EXPECT_NEAR(Volume(road), 2 * 1 * 20, 0.3f) << "chords would cut the corner";
}

// A flattened pit would be as dull as a plate.
TEST(MeshRecipe, PressedShapesKeepTheirLight) {
    // The cone rises at 45 degrees, so its normals have a y of about 0.71. Normals made anew after
    // pressing would be close to 1.
    const MeshData slope = Build(R"({ "lathe": [[1, 0], [0, 1]], "press": 0.01 })");
    EXPECT_NEAR(slope.Max().y, 0.01f, 1e-4f);
    for (const MeshVertex& vertex : slope.vertices) EXPECT_LT(vertex.normal.y, 0.8f);
}

/// Shapes that are written alike are made once.
TEST(MeshRecipe, EachOfAHeapHasItsOwnSizeAndPlace) {
    // The first two differ in place alone, the third in its bevel, the last in its size, so a
    // shape reused for the wrong entry would shift an extent or the volume.
    const MeshData heap = Build(R"([{ "box": [1, 1, 1], "move": [5, 0, 0] }, { "box": [1, 1, 1], "move": [0, 5, 0] },
                                    { "box": [1, 1, 1], "bevel": 0.4 }, { "box": [4, 1, 1], "move": [-5, 0, 0] }])");
    EXPECT_FLOAT_EQ(heap.Max().x, 5.5f);
    EXPECT_FLOAT_EQ(heap.Max().y, 5.5f);
    EXPECT_FLOAT_EQ(heap.Min().x, -7);
    EXPECT_FLOAT_EQ(heap.Min().y, -0.5f);
    EXPECT_NEAR(Volume(heap), 2 + 4 + Volume(Build(R"({ "box": [1, 1, 1], "bevel": 0.4 })")), 0.1f);
}

TEST(MeshRecipe, PaintsFromBottomToTop) {
    // Without a bevel the vertices lie at y = -1 and y = 1 alone, the two ends of the colour run.
    const MeshData mesh = Build(R"({ "box": [1, 2, 1], "bevel": 0, "color": ["000000", ["FF0000", 0.5], "FF0000"] })");
    for (const MeshVertex& vertex : mesh.vertices) EXPECT_FLOAT_EQ(vertex.color.r, vertex.position.y < 0 ? 0 : 1);
}

TEST(MeshRecipe, SaysWhatIsWrong) {
    const std::pair<const char*, const char*> kCases[] = {
        {R"([{ "box": [1, 1] }])", "box: box needs 3 numbers"},
        {R"({ "box": [1, 1, 1], "colour": "FFFFFF" })", "box: there is no \"colour\""},
        {R"({ "ball": 1, "color": "red" })", "ball: color needs colours like \"F2B544\""},
        {R"({ "group": [{ "tube": [[0, 0, 0, 1]] }] })", "group: tube: tube needs at least two points"},
        {R"({ "bevel": 1 })", "a shape has to begin with its name"},
        {R"([[1], [1]])", "a shape has to begin with its name"},
        {R"({ "box": [1, 1, 1], "turnX": "far" })", "box: turnX is no number"},
        // What would fill the memory or never end.
        {R"({ "wall": [9000, 9000, 1], "tile": 0.1 })", "wall: more than a million vertices"},
        {R"({ "slabs": [9000, 9000], "stretch": 0 })", "slabs: more than a million vertices"},
        {R"({ "ball": 1e300 })", "ball: ball is above 10000"},
        {R"({ "gear": [5000, 1, 2] })", "gear: gear is above 1000"},
        {R"({ "box": [1, 1, 1], "ring": 5000 })", "box: ring is above 1000"},
        {R"({ "group": [{ "box": [1, 1, 1], "scale": 9000 }], "scale": 9000 })", "a shape reaches out of the world"},
    };
    // The whole message is compared, including the path of names such as "group: tube:". In the
    // last case each scale passes by itself, but together they enlarge the box 81 million times.
    for (const auto& [recipe, message] : kCases) {
        std::string error;
        EXPECT_TRUE(BuildMesh(Json::ParseOrNull(recipe), error).indices.empty());
        EXPECT_EQ(error, message);
    }
}
