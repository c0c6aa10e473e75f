/*
 * Turns flat outlines into meshes: corners are put in counter-clockwise order, moved inwards for
 * the bevel and cut into triangles by clipping ears. Inset and IsEar both take the inside to lie
 * left of each edge, so MakeOutline and MakeTile call TurnLeftwards before them. Inset keeps the
 * number and order of the corners, which lets the rim join corner i of the outline to corner i of
 * the inner one.
 */
#include "engine/render/mesh/mesh_outline.h"

#include <numeric>

namespace {

// Positive if b points to the left of a, and twice the signed area of the triangle between them.
float Cross(Vec2 a, Vec2 b) {
    return a.x * b.y - a.y * b.x;
}

/// The corner b of a, b, c can be cut off: it points outwards and no other corner lies within.
bool IsEar(const std::vector<Vec2>& outline, const std::vector<int>& left, std::size_t at) {
    const std::size_t count = left.size();
    const std::size_t before = (at + count - 1) % count, after = (at + 1) % count;
    const Vec2 a = outline[left[before]], b = outline[left[at]], c = outline[left[after]];
    // Corners that bend inwards or lie on a straight line have to wait until cutting off a
    // neighbour changes their angle.
    if (Cross(b - a, c - a) <= 1e-9f) return false;
    for (std::size_t i = 0; i < count; ++i) {
        if (i == before || i == at || i == after) continue;
        const Vec2 p = outline[left[i]];
        // A point on an edge counts as inside, so a repeated corner blocks the ear as well.
        if (Cross(b - a, p - a) >= 0.f && Cross(c - b, p - b) >= 0.f && Cross(a - c, p - c) >= 0.f) return false;
    }
    return true;
}

/// Each corner moved inwards by `inset`; sharp corners not further than a little more than twice that.
std::vector<Vec2> Inset(const std::vector<Vec2>& outline, float inset) {
    constexpr float kLongest = 2.2f;
    const std::size_t count = outline.size();
    std::vector<Vec2> result(count);
    for (std::size_t i = 0; i < count; ++i) {
        // Neighbouring corners must lie apart, since an edge without length has no direction.
        const Vec2 in = glm::normalize(outline[i] - outline[(i + count - 1) % count]);
        const Vec2 out = glm::normalize(outline[(i + 1) % count] - outline[i]);
        const Vec2 inNormal(-in.y, in.x), outNormal(-out.y, out.x);
        Vec2 way = inNormal + outNormal;
        const float square = glm::dot(way, way);
        // Scales the sum so that both edges move in by exactly `inset`: at a right angle the
        // normals (0, 1) and (-1, 0) give (-1, 1) with square 2, hence factor 1. Where the outline
        // turns straight back the normals cancel out, and one of them has to do.
        way = square > 1e-6f ? way * (2.f / square) : inNormal;
        if (glm::length(way) > kLongest) way *= kLongest / glm::length(way);
        result[i] = outline[i] + way * inset;
    }
    return result;
}

// The sum is twice the signed area: a unit square listed clockwise gives -2 and is reversed. This
// renumbers the corners, so it has to come before indices into the outline are made.
void TurnLeftwards(std::vector<Vec2>& outline) {
    float area = 0.f;
    for (std::size_t i = 0; i < outline.size(); ++i) area += Cross(outline[i], outline[(i + 1) % outline.size()]);
    if (area < 0.f) std::reverse(outline.begin(), outline.end());
}

}  // namespace

// Needs counter-clockwise corners. `left` holds the indices not yet cut off, and each round
// removes one, so n corners give n - 2 triangles: a square gives 3, 0, 1 and then 3, 1, 2.
std::vector<int> Triangulate(const std::vector<Vec2>& outline) {
    std::vector<int> left(outline.size());
    std::iota(left.begin(), left.end(), 0);
    std::vector<int> triangles;
    while (left.size() > 2) {
        const std::size_t count = left.size();
        std::size_t ear = 0;
        while (ear < count && !IsEar(outline, left, ear)) ++ear;
        // A shape that crosses itself: what is left of it stays open.
        if (ear == count) break;
        triangles.insert(triangles.end(), {left[(ear + count - 1) % count], left[ear], left[(ear + 1) % count]});
        left.erase(left.begin() + static_cast<std::ptrdiff_t>(ear));
    }
    return triangles;
}

MeshData MakeOutline(std::vector<Vec2> outline, const OutlineOptions& options) {
    const std::size_t count = outline.size();
    TurnLeftwards(outline);
    const std::vector<Vec2> inner = Inset(outline, options.bevel);

    MeshData mesh;
    const float front = options.thickness / 2.f;
    // With the default options the front lies at 0.05 and the rim starts at 0.05 - 0.02 = 0.03.
    const float rim = front - (options.bevelDepth < 0.f ? options.bevel : options.bevelDepth);
    const std::vector<int> triangles = Triangulate(inner);
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const Vec2 a = inner[triangles[i]], b = inner[triangles[i + 1]], c = inner[triangles[i + 2]];
        mesh.AddTriangle({a, front}, {b, front}, {c, front});
        // The back takes the corners in reverse so that it faces the other way.
        mesh.AddTriangle({c, -front}, {b, -front}, {a, -front});
    }
    for (std::size_t i = 0; i < count; ++i) {
        const std::size_t next = (i + 1) % count;
        mesh.AddQuad({outline[i], rim}, {outline[next], rim}, {inner[next], front}, {inner[i], front});
        mesh.AddQuad({inner[i], -front}, {inner[next], -front}, {outline[next], -rim}, {outline[i], -rim});
        // If the two bevels meet in the middle, as in a blade, there is no side left to close.
        if (rim > 1e-4f)
            mesh.AddQuad({outline[i], -rim}, {outline[next], -rim}, {outline[next], rim}, {outline[i], rim});
    }
    mesh.Smooth(options.crease);
    return mesh;
}

MeshData MakeTile(std::vector<Vec2> outline, float bevel) {
    TurnLeftwards(outline);
    // Laying y onto z mirrors the shape, so the triangles below take their corners backwards to
    // face up.
    const auto at = [](Vec2 place, float height) { return Vec3(place.x, height, place.y); };
    const std::vector<Vec2> inner = bevel > 0.f ? Inset(outline, bevel) : outline;
    MeshData mesh;
    const std::vector<int> triangles = Triangulate(inner);
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3)
        mesh.AddTriangle(at(inner[triangles[i + 2]], 0), at(inner[triangles[i + 1]], 0), at(inner[triangles[i]], 0));
    for (std::size_t i = 0; bevel > 0.f && i < outline.size(); ++i) {
        const std::size_t next = (i + 1) % outline.size();
        mesh.AddQuad(at(inner[i], 0), at(inner[next], 0), at(outline[next], -bevel), at(outline[i], -bevel));
    }
    mesh.Smooth(30.f);
    return mesh;
}

std::vector<Vec2> PolygonOutline(int corners, float radius, float turnDegrees) {
    std::vector<Vec2> outline;
    for (int i = 0; i < corners; ++i) {
        // Angles grow counter-clockwise from the x axis, the order that TurnLeftwards would make.
        const float angle = 2.f * kPi * static_cast<float>(i) / static_cast<float>(corners) + glm::radians(turnDegrees);
        outline.emplace_back(std::cos(angle) * radius, std::sin(angle) * radius);
    }
    return outline;
}

std::vector<Vec2> GearOutline(int teeth, float innerRadius, float outerRadius) {
    // Each tooth: foot, two narrower corners of its head, foot.
    constexpr std::array<float, 4> kPlaces{0.f, 0.21f, 0.54f, 0.75f};
    std::vector<Vec2> outline;
    for (int tooth = 0; tooth < teeth; ++tooth) {
        for (std::size_t corner = 0; corner < kPlaces.size(); ++corner) {
            // With 8 teeth each takes 45 degrees: its head reaches from 0.21 * 45 = 9.45 to 24.3
            // degrees, and the last quarter is the gap before the next foot.
            const float angle = 2.f * kPi * (static_cast<float>(tooth) + kPlaces[corner]) / static_cast<float>(teeth);
            const float radius = corner == 1 || corner == 2 ? outerRadius : innerRadius;
            outline.emplace_back(std::cos(angle) * radius, std::sin(angle) * radius);
        }
    }
    return outline;
}
