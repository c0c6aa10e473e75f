/*
 * Bends a straight mesh that runs along z around a row of turns. Long edges are parted first, then
 * each vertex's z is taken as the distance travelled and its x as the offset sideways from the
 * middle line; its height stays. The turns have to be sorted by where they begin and must not
 * overlap, since the walk along them stops at the first that begins further on.
 */
#include "engine/render/mesh/mesh_bend.h"

#include <algorithm>
#include <cmath>

namespace {

struct Place {
    Vec3 middle{0.f};
    float heading = 0.f;
};

// A heading of 0 looks along z, a quarter turn along x.
Vec3 Ahead(float heading) {
    return {std::sin(heading), 0, std::cos(heading)};
}

/// Where the middle of the road runs after so many metres, and which way.
Place After(float metres, std::span<const Bend> way) {
    Place at;
    float reached = 0.f;
    for (const Bend& bend : way) {
        if (metres <= bend.begin) break;
        at.middle += Ahead(at.heading) * (bend.begin - reached);
        // The length must not be 0. For 90 degrees over 10 metres the curve is 0.157 per metre and
        // the whole chord 9.0 long, laid at 45 degrees: 6.37 ahead and 6.37 to the side.
        const float curve = glm::radians(bend.turn) / bend.length;
        const float there = std::min(metres - bend.begin, bend.length), turned = curve * there;
        // A nearly straight bend takes the arc's length instead, which avoids dividing by a curve
        // of 0.
        const float chord = std::abs(turned) > 1e-4f ? 2.f * std::sin(turned / 2) / curve : there;
        at.middle += Ahead(at.heading + turned / 2) * chord;
        at.heading += turned;
        reached = bend.begin + there;
    }
    at.middle += Ahead(at.heading) * (metres - reached);
    return at;
}

/// Long faces would cut the corner. An edge is always parted in its middle, so that its neighbours still meet there.
void PartLongEdges(MeshData& mesh, float from) {
    constexpr float kLongest = 0.9f;
    std::vector<std::uint32_t> todo = std::move(mesh.indices);
    mesh.indices.clear();
    while (!todo.empty()) {
        const std::uint32_t corners[] = {todo[todo.size() - 3], todo[todo.size() - 2], todo[todo.size() - 1]};
        todo.resize(todo.size() - 3);
        int widest = 0;
        float most = 0.f;
        for (int i = 0; i < 3; ++i) {
            const float a = mesh.vertices[corners[i]].position.z, b = mesh.vertices[corners[(i + 1) % 3]].position.z;
            // Only the extent along z counts, and edges that end before the first turn count as 0
            // because nothing bends there.
            const float length = std::max(a, b) > from ? std::abs(a - b) : 0.f;
            if (length > most) most = length, widest = i;
        }
        if (most <= kLongest) {
            mesh.indices.insert(mesh.indices.end(), std::begin(corners), std::end(corners));
            continue;
        }
        const std::uint32_t a = corners[widest], b = corners[(widest + 1) % 3], c = corners[(widest + 2) % 3];
        // A copy, since AddVertex may move the vertices. Glow and gloss stay those of corner a.
        MeshVertex middle = mesh.vertices[a];
        const MeshVertex& other = mesh.vertices[b];
        middle.position = (middle.position + other.position) * 0.5f;
        middle.normal = glm::normalize(middle.normal + other.normal);
        middle.color = (middle.color + other.color) * 0.5f;
        const std::uint32_t at = mesh.AddVertex(middle);
        // Both halves keep the winding of the whole and are checked again.
        todo.insert(todo.end(), {a, at, c, at, b, c});
    }
}

}  // namespace

void BendAlong(MeshData& mesh, std::span<const Bend> way) {
    if (way.empty()) return;
    PartLongEdges(mesh, way.front().begin);
    for (MeshVertex& vertex : mesh.vertices) {
        const Place at = After(vertex.position.z, way);
        const float x = vertex.position.x, c = std::cos(at.heading), s = std::sin(at.heading);
        vertex.position = {at.middle.x + x * c, vertex.position.y, at.middle.z - x * s};
        vertex.normal = {vertex.normal.x * c + vertex.normal.z * s, vertex.normal.y,
                         vertex.normal.z * c - vertex.normal.x * s};
    }
}
