/*
 * Builds slab floors, rings of stones, walls and sand as coloured meshes from the values of a
 * recipe. The stones take their shade and unevenness from FixedRandom, keyed by a number that
 * starts at the seed times 1000 and counts up, so the same recipe gives the same stones. ReadTint
 * gathers the colours first, and the makers then write them into the vertices, darker towards
 * joints and feet. Rows and courses are stretched to fill the given size exactly.
 */
#include "engine/render/mesh/mesh_paving.h"

#include "engine/render/mesh/mesh_noise.h"
#include "engine/render/mesh/mesh_shapes.h"
#include "engine/render/mesh/recipe_values.h"

namespace {

// How far the bevel reaches in from the edge of a stone, and how far it falls below its top.
constexpr float kBevelWidth = 0.03f;
constexpr float kBevelDepth = 0.05f;

struct Tint {
    Vec3 dark;
    Vec3 light;
    Vec3 moss;
    // ReadTint sets 0 without a moss colour and 0.5 with one; MakeSand doubles it.
    float mossAmount;

    /// Each stone has its own shade; moss grows over the joints in patches.
    Vec3 At(Vec3 position, int stone) const {
        // The second argument of FixedRandom picks one of several unrelated numbers of the same
        // stone: 3 and 4 here, 2 for its height, 40 for its width. Using one twice would tie two
        // properties together, such as wide stones being light.
        const Vec3 base = glm::mix(dark, light, FixedRandom(stone, 3)) * (0.95f + 0.1f * FixedRandom(stone, 4));
        // Depends on the place and not on the stone, so a patch runs on across joints. The height
        // is left out, which keeps the foot of a bevel close in moss to its upper edge. At 0.55 a
        // patch changes over about 1.8 units.
        const float patch = SmoothNoise(Vec3(position.x * 0.55f + 9, 0, position.z * 0.55f));
        return glm::mix(base, moss, mossAmount * glm::smoothstep(0.45f, 0.85f, patch));
    }
};

// A rectangle on the ground, from left to right along x and from near to far along z.
struct Area {
    float left, near, right, far;
};

/// Height over the ground that each stone has of its own, a few millimetres.
float Unevenness(int stone) {
    // Spreads the number from 0 to 1 evenly to both sides of the ground, up to 0.012 either way.
    return (FixedRandom(stone, 2) * 2 - 1) * 0.012f;
}

// Adds a flat grid for the top and then four sloping strips around it. The area has to be wider
// and deeper than two bevels, or the top would turn inside out.
void AddSlab(MeshData& mesh, const Area& area, int stone, const Tint& tint) {
    const float top = Unevenness(stone);
    // Lights are computed at the vertices, so that a large stone needs some in its middle.
    const int columns = std::max(1, int(std::lround((area.right - area.left) * 1.4f)));
    const int rows = std::max(1, int(std::lround((area.far - area.near) * 1.4f)));
    auto vertex = [&](Vec3 position, Vec3 normal, float shade) {
        MeshVertex result;
        result.position = position;
        result.normal = glm::normalize(normal);
        result.color = tint.At(position, stone) * shade;
        return mesh.AddVertex(result);
    };
    auto place = [&](int column, int row) {
        return Vec3(glm::mix(area.left + kBevelWidth, area.right - kBevelWidth, float(column) / float(columns)), top,
                    glm::mix(area.near + kBevelWidth, area.far - kBevelWidth, float(row) / float(rows)));
    };
    // The slabs of a floor share one mesh, so the indices start after the vertices it already
    // holds.
    const auto first = std::uint32_t(mesh.vertices.size());
    for (int column = 0; column <= columns; ++column)
        for (int row = 0; row <= rows; ++row) vertex(place(column, row), kUp, 1);
    // Follows the order of the loop above, row after row within a column: with 3 rows, column 2
    // and row 1 give first + 2 * 4 + 1 = first + 9.
    auto at = [&](int column, int row) { return first + std::uint32_t(column * (rows + 1) + row); };
    for (int column = 0; column < columns; ++column) {
        for (int row = 0; row < rows; ++row) {
            mesh.AddFace(at(column, row), at(column + 1, row), at(column + 1, row + 1));
            mesh.AddFace(at(column, row), at(column + 1, row + 1), at(column, row + 1));
        }
    }

    // The bevel: a lit upper edge that falls into the dark joint.
    const std::array<std::pair<Vec3, Vec3>, 4> corners{{{place(0, 0), {area.left, 0, area.near}},
                                                        {place(columns, 0), {area.right, 0, area.near}},
                                                        {place(columns, rows), {area.right, 0, area.far}},
                                                        {place(0, rows), {area.left, 0, area.far}}}};
    // In the order of `corners`: side i runs from corner i to the next one and leans outwards by
    // 45 degrees.
    const std::array<Vec3, 4> sides{{{0, 1, -1}, {1, 1, 0}, {0, 1, 1}, {-1, 1, 0}}};
    for (std::size_t side = 0; side < 4; ++side) {
        const auto& [fromTop, fromJoint] = corners[side];
        const auto& [toTop, toJoint] = corners[(side + 1) % 4];
        // The joint corners have height 0, so this puts them kBevelDepth below the top of this
        // very stone: a top at 0.01 gives -0.04.
        const Vec3 down(0, top - kBevelDepth, 0);
        // The strip gets vertices of its own, as its normal and shade differ from those of the top
        // and of the neighbouring sides.
        const std::uint32_t a = vertex(fromTop, sides[side], 1.12f), b = vertex(toTop, sides[side], 1.12f);
        const std::uint32_t c = vertex(toJoint + down, sides[side], 0.66f),
                            d = vertex(fromJoint + down, sides[side], 0.66f);
        mesh.AddFace(a, b, c);
        mesh.AddFace(a, c, d);
    }
}

// Takes the first and the last colour of `tint`; a single one serves as both. Without `moss` the
// amount is 0, so the colour put in its place never shows.
Tint ReadTint(const RecipeValues& values) {
    const std::vector<Vec3> tint = values.Colors("tint");
    const std::vector<Vec3> moss = values.Colors("moss");
    const Vec3 dark = tint.empty() ? Vec3(0.3f, 0.36f, 0.48f) : tint.front();
    return {dark, tint.empty() ? dark : tint.back(), moss.empty() ? dark : moss.front(), moss.empty() ? 0.f : 0.5f};
}

}  // namespace

MeshData MakeSlabs(const RecipeValues& values, const Json& size) {
    const std::vector<float> extent = RecipeValues::ToNumbers(size, "slabs", 2);
    const float width = extent[0], length = extent[1];
    // Rounds to whole rows, which then share the length: 5 units with tiles of 1.3 give 4 rows of
    // 1.25. The lower limits keep a tiny tile from dividing by zero and a short floor from having
    // no row.
    const int rows = std::max(1, int(std::lround(length / std::max(values.Number("tile", 1.3f), 0.2f))));
    const float depth = length / float(rows);
    const int columns = values.Whole("columns", 0);
    const float usual = depth * values.Number("stretch", 1);
    const Tint tint = ReadTint(values);
    int stone = values.Whole("seed", 1) * 1000;

    MeshData mesh;
    for (int row = 0; row < rows; ++row) {
        const float near = -length / 2 + depth * float(row);
        // `stone` counts on from row to row, so no two slabs of a floor share their numbers. The
        // 0.01 keeps a rounding error from starting a sliver at the right edge.
        for (float left = -width / 2; left < width / 2 - 0.01f; ++stone) {
            // Stones lie in a bond: the first of every other row is narrower.
            const bool shifted = left == -width / 2 && row % 2 == 1;
            // The other stones are 0.7 to 1.4 times the usual width.
            float right = left + usual * (shifted ? 0.58f : 0.7f + 0.7f * FixedRandom(stone, 40));
            // A given number of columns replaces both the random widths and the bond.
            if (columns > 0) right = left + width / float(columns);
            // A rest too narrow for a stone of its own goes to this one: with a usual width of
            // 1.3, less than 0.65. A stone that would stick out is cut back here too, so the row
            // ends exactly at the edge.
            if (width / 2 - right < (columns > 0 ? 0.1f : usual * 0.5f)) right = width / 2;
            AddSlab(mesh, {left, near, right, near + depth}, stone, tint);
            left = right;
        }
    }
    MeshData base;
    // A stone with its top at 0 ends its bevel at -0.05; the base lies slightly deeper, so the two
    // do not share a plane.
    const float low = -kBevelDepth - 0.005f;
    base.AddQuad({-width / 2, low, -length / 2}, {-width / 2, low, length / 2}, {width / 2, low, length / 2},
                 {width / 2, low, -length / 2});
    // The same factor as at the foot of the bevels, so that the joint has one darkness.
    for (MeshVertex& vertex : base.vertices) vertex.color = tint.dark * 0.66f;
    mesh.Append(base);
    return mesh;
}

MeshData MakeRingStones(const RecipeValues& values, const Json& size) {
    const Vec3 arguments = RecipeValues::ToVec3(size, "ringStones");
    const float inner = arguments.x, outer = arguments.y;
    // The three arguments are inner radius, outer radius and number of stones; fewer than 3 could
    // not go round.
    const int count = std::max(3, RecipeValues::ToWhole(arguments.z, "ringStones"));
    const float height = values.Number("height", 0.1f);
    const Tint tint = ReadTint(values);
    const int seed = values.Whole("seed", 1) * 1000;
    // About 48 pieces make the whole circle: 12 stones get 4 steps each, and from 25 stones on
    // each gets 1.
    const int steps = std::max(1, 48 / count);

    MeshData mesh;
    for (int stone = 0; stone < count; ++stone) {
        const float step = 2 * kPi / float(count);
        auto place = [&](float radius, float along, float inset, float y) {
            // `inset` is a length and becomes an angle here, 0.03 at radius 1.5 being 0.02, so
            // that the gap is equally wide at the inner and the outer edge. The lower limit allows
            // an inner radius of 0.
            const float bend = inset / std::max(radius, 0.1f);
            const float angle = step * float(stone) + glm::mix(bend, step - bend, along);
            return Vec3(std::sin(angle) * radius, y, std::cos(angle) * radius);
        };
        MeshData one;
        for (int i = 0; i < steps; ++i) {
            const float from = float(i) / float(steps), to = float(i + 1) / float(steps);
            // On a narrow ring the two bevels take a fifth each and leave at least three fifths
            // for the top.
            const float in = std::min(kBevelWidth, (outer - inner) * 0.2f);
            const Vec3 a = place(inner + in, from, in, height), b = place(outer - in, from, in, height);
            const Vec3 c = place(outer - in, to, in, height), d = place(inner + in, to, in, height);
            one.AddQuad(a, b, c, d);
            one.AddQuad(b, place(outer, from, 0, 0), place(outer, to, 0, 0), c);
            one.AddQuad(d, place(inner, to, 0, 0), place(inner, from, 0, 0), a);
            // The ends of the stone are closed at its first and last step; between steps the
            // pieces touch and need no wall.
            if (i == 0) one.AddQuad(a, place(inner, 0, 0, 0), place(outer, 0, 0, 0), b);
            if (i == steps - 1) one.AddQuad(c, place(outer, 1, 0, 0), place(inner, 1, 0, 0), d);
        }
        const float shade = 0.93f + 0.14f * FixedRandom(seed + stone, 5);
        for (MeshVertex& vertex : one.vertices) {
            const bool low = vertex.position.y < height * 0.5f;
            // A tilted normal marks the upper edge of a slope, which is lighter than the flat top;
            // vertices in the lower half are darkened instead.
            const float edge = vertex.normal.y < 0.95f ? 1.12f : 1;
            vertex.color = tint.At(vertex.position, seed + stone) * (shade * (low ? 0.5f : edge));
        }
        mesh.Append(one);
    }
    return mesh;
}

MeshData MakeWall(const RecipeValues& values, const Json& size) {
    const std::vector<float> extent = RecipeValues::ToNumbers(size, "wall", 3);
    const float length = extent[0], height = extent[1], thickness = extent[2];
    // As with the rows of slabs, the courses share the height, so the wall ends exactly at it.
    const int courses = std::max(1, int(std::lround(height / std::max(values.Number("tile", 1), 0.1f))));
    const float course = height / float(courses);
    const Tint tint = ReadTint(values);
    int stone = values.Whole("seed", 1) * 1000;

    MeshData mesh;
    for (int row = 0; row < courses; ++row) {
        for (float left = -length / 2; left < length / 2 - 0.01f; ++stone) {
            const bool shifted = left == -length / 2 && row % 2 == 1;
            // Widths follow the height of the course: 1 to 1.6 times it, and 0.6 for the stone
            // that shifts every other course.
            float right = left + course * (shifted ? 0.6f : 1 + 0.6f * FixedRandom(stone, 40));
            if (length / 2 - right < course * 0.5f) right = length / 2;
            // Between 0.94 and 1.06 of the thickness, so that some blocks stand out from the face.
            const float out = thickness * (1 + 0.12f * (FixedRandom(stone, 41) - 0.5f));
            MeshData block = MakeBox({right - left - 0.04f, course - 0.03f, out}, 0.07f);
            // Up to 2 degrees either way. The block is turned before it is moved to its place;
            // afterwards it would swing around the middle of the wall.
            const float turn = (FixedRandom(stone, 42) - 0.5f) * 4;
            block.Transform(glm::mat4_cast(AngleAxis(turn, kUp)));
            block.Move({(left + right) / 2, course * (float(row) + 0.5f), 0});
            const float shade = 0.94f + 0.12f * FixedRandom(stone, 5);
            for (MeshVertex& vertex : block.vertices) {
                // The height within its own course: in row 2, with courses of 0.5, a vertex at
                // 1.25 gives 2.5 - 2 = 0.5. The limits catch rounding and blocks that reach over
                // their course.
                const float up = Clamp01(vertex.position.y / course - float(row));
                vertex.color = glm::mix(tint.dark, tint.light, up) * shade;
            }
            mesh.Append(block);
            left = right;
        }
    }
    return mesh;
}

MeshData MakeSand(const RecipeValues& values, const Json& size) {
    const std::vector<float> extent = RecipeValues::ToNumbers(size, "sand", 2);
    const float width = extent[0], length = extent[1], tile = std::max(values.Number("tile", 1.25f), 0.1f);
    const int columns = std::max(1, int(std::lround(width / tile))),
              rows = std::max(1, int(std::lround(length / tile)));
    const Tint tint = ReadTint(values);
    // Every length holds whole waves, and across they are the same everywhere: pieces of any size join end to end.
    constexpr float kAcross = 20;
    // `across` counts waves per kAcross units of x, `along` counts them per repeat over the
    // length. Both must stay whole for the pieces to join.
    struct Wave {
        float across, along, shift, strength;
    };
    constexpr Wave kWaves[] = {{1, 2, 0.3f, 1}, {-2, 1, 1.1f, 1}, {3, -2, 2.5f, 0.8f}, {4, 3, 0.7f, 0.6f}};
    // A piece 45 long holds round(2.25) = 2 repeats, one of 5 still holds 1. With whole repeats
    // the sums at v = 0 and v = 1 are the same.
    const float repeats = std::max(1.f, std::round(length / kAcross));
    const auto patch = [&](float x, float v) {
        float sum = 0;
        for (const Wave& wave : kWaves)
            sum +=
                wave.strength * std::sin(2 * kPi * (wave.across * x / kAcross + wave.along * repeats * v) + wave.shift);
        return sum;
    };
    MeshData mesh;
    for (int row = 0; row <= rows; ++row) {
        for (int column = 0; column <= columns; ++column) {
            const float x = (float(column) / float(columns) - 0.5f) * width, v = float(row) / float(rows);
            const float wet = patch(x, v);
            MeshVertex vertex;
            vertex.position = {x, 0, (v - 0.5f) * length};
            vertex.normal = kUp;
            // The strengths add up to 3.4, which bounds the sum both ways. Dark takes over between
            // -1.6 and 1.6; moss starts at 1.5 and is complete at 2.6, as twice 0.5 makes 1.
            vertex.color = glm::mix(glm::mix(tint.light, tint.dark, glm::smoothstep(-1.6f, 1.6f, wet)), tint.moss,
                                    2 * tint.mossAmount * glm::smoothstep(1.5f, 2.6f, wet));
            mesh.AddVertex(vertex);
        }
    }
    // The vertices were added row by row here, the other way round from AddSlab.
    const auto at = [&](int column, int row) { return std::uint32_t(row * (columns + 1) + column); };
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            mesh.AddFace(at(column, row), at(column + 1, row), at(column + 1, row + 1));
            mesh.AddFace(at(column, row), at(column + 1, row + 1), at(column, row + 1));
        }
    }
    return mesh;
}
