/*
 * Builds triangle meshes and reworks their normals. Hard edges keep several vertices at one
 * position, so Smooth and OutlineNormals first number the distinct places and then gather what
 * meets at each. Whatever could turn a face inside out, such as a mirroring matrix, is answered by
 * swapping two of its corners.
 */
#include "engine/render/mesh/mesh_data.h"

#include <bit>
#include <glm/gtc/matrix_inverse.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <numeric>

namespace {

constexpr float kSmallestArea = 1e-7f;
constexpr std::size_t kMostVertices = 1'000'000;

/// Positions closer than a quarter of a millimetre are one place.
std::uint64_t PlaceOf(Vec3 position) {
    // Each axis is rounded to steps of 1/4000 and keeps its low 21 bits, negative values included.
    // Keys stay distinct as long as a mesh spans less than 2^21 / 4000, about 524 units, along
    // each axis.
    std::uint64_t key = 0;
    for (int axis = 0; axis < 3; ++axis) {
        key = key << 21 | (static_cast<std::uint64_t>(std::llround(position[axis] * 4000.f)) & 0x1fffff);
    }
    return key;
}

/// Numbers the places from 0 and tells each corner or vertex its place. Most of the time that a mesh takes goes by
/// here, so the numbers lie in one row: each at the first free spot behind the one that its place picks.
template <class PositionOf>
std::vector<std::uint32_t> NumberPlaces(std::size_t count, PositionOf positionOf, std::uint32_t& places) {
    constexpr std::uint32_t kFree = ~0u;
    // A power of two, so that the mask can wrap the index, and more than twice the count, so that
    // the search always meets a free spot: 3 corners get 8 spots.
    const std::size_t size = std::bit_ceil(count * 2 + 1);
    std::vector<std::uint32_t> numbers(size, kFree), result(count);
    std::vector<std::uint64_t> known;
    for (std::size_t i = 0; i < count; ++i) {
        const std::uint64_t place = PlaceOf(positionOf(i));
        // The multiplication spreads neighbouring keys over the table. A spot holds a place's
        // number, and its key is looked up in known to tell a match from a collision.
        std::size_t at = (place * 0x9e3779b97f4a7c15) >> 32 & (size - 1);
        while (numbers[at] != kFree && known[numbers[at]] != place) at = (at + 1) & (size - 1);
        if (numbers[at] == kFree) {
            numbers[at] = std::uint32_t(known.size());
            known.push_back(place);
        }
        result[i] = numbers[at];
    }
    places = std::uint32_t(known.size());
    return result;
}

// Normals may differ by about 1.8 degrees. Positions aren't compared, because Smooth only asks
// about vertices of one place.
bool LooksEqual(const MeshVertex& a, const MeshVertex& b) {
    return glm::dot(a.normal, b.normal) > 0.9995f && glm::distance(a.color, b.color) < 0.002f && a.glow == b.glow;
}

Vec3 NormalOr(Vec3 vector, Vec3 fallback) {
    const float length = glm::length(vector);
    return length > 1e-12f ? vector / length : fallback;
}

/// Corners sorted by place: those of place p are order[start[p]] to order[start[p + 1]].
struct CornersByPlace {
    std::vector<std::uint32_t> start;
    std::vector<std::uint32_t> order;

    CornersByPlace(const std::vector<std::uint32_t>& place, std::uint32_t places)
        : start(places + 1), order(place.size()) {
        // Counts are stored one entry late, so that the running sum turns them into starts. Places
        // {1, 0, 1} give start {0, 1, 3} and order {1, 0, 2}.
        for (std::uint32_t p : place) ++start[p + 1];
        std::partial_sum(start.begin(), start.end(), start.begin());
        std::vector<std::uint32_t> next(start.begin(), start.end() - 1);
        for (std::uint32_t corner = 0; corner < place.size(); ++corner) order[next[place[corner]]++] = corner;
    }
};

void CheckSize(std::size_t vertices) {
    if (vertices > kMostVertices) throw std::length_error("more than a million vertices");
}

}  // namespace

std::uint32_t MeshData::AddVertex(const MeshVertex& vertex) {
    CheckSize(vertices.size() + 1);
    vertices.push_back(vertex);
    return static_cast<std::uint32_t>(vertices.size() - 1);
}

void MeshData::AddTriangle(Vec3 a, Vec3 b, Vec3 c) {
    const Vec3 normal = glm::cross(b - a, c - a);
    // The cross product is twice the area long. Comparing squares spares the root, and leaving
    // here keeps normalize from dividing by zero.
    if (glm::dot(normal, normal) < kSmallestArea * kSmallestArea) return;
    for (const Vec3& corner : {a, b, c}) indices.push_back(AddVertex({corner, glm::normalize(normal)}));
}

// The corners go round the edge and the cut runs from a to c. If two neighbouring corners
// coincide, one half has no area and a single triangle remains.
void MeshData::AddQuad(Vec3 a, Vec3 b, Vec3 c, Vec3 d) {
    AddTriangle(a, b, c);
    AddTriangle(a, c, d);
}

void MeshData::AddFace(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
    const MeshVertex &va = vertices[a], &vb = vertices[b], &vc = vertices[c];
    const Vec3 normal = glm::cross(vb.position - va.position, vc.position - va.position);
    // The sum of the three normals decides which side is out, so they must be set before the call.
    if (glm::dot(normal, va.normal + vb.normal + vc.normal) < 0.f) std::swap(b, c);
    indices.insert(indices.end(), {a, b, c});
}

// The size is checked before anything changes. The other mesh must not be this one, since its
// indices are read while these grow.
void MeshData::Append(const MeshData& other) {
    CheckSize(vertices.size() + other.vertices.size());
    const auto base = static_cast<std::uint32_t>(vertices.size());
    vertices.insert(vertices.end(), other.vertices.begin(), other.vertices.end());
    for (std::uint32_t index : other.indices) indices.push_back(base + index);
}

void MeshData::Transform(const Mat4& matrix) {
    // The inverse transpose keeps normals upright on their faces under uneven scaling. The matrix
    // has to be invertible for it.
    const glm::mat3 normals = glm::inverseTranspose(glm::mat3(matrix));
    for (MeshVertex& vertex : vertices) {
        vertex.position = Vec3(matrix * Vec4(vertex.position, 1.f));
        vertex.normal = glm::normalize(normals * vertex.normal);
    }
    // A negative determinant means mirroring, which would leave the faces pointing inwards.
    if (glm::determinant(glm::mat3(matrix)) < 0.f) {
        for (std::size_t i = 0; i + 2 < indices.size(); i += 3) std::swap(indices[i + 1], indices[i + 2]);
    }
}

void MeshData::Move(Vec3 by) {
    for (MeshVertex& vertex : vertices) vertex.position += by;
}

void MeshData::Smooth(float creaseDegrees) {
    // Angles are compared as cosines: at a crease of 30 degrees the limit is 0.866, so the faces
    // of a cube, whose normals have a dot product of 0, keep their edges.
    const float crease = std::cos(glm::radians(creaseDegrees));
    const std::size_t faces = indices.size() / 3;
    std::vector<Vec3> areas(faces), normals(faces);
    for (std::size_t face = 0; face < faces; ++face) {
        const Vec3 a = vertices[indices[face * 3]].position;
        areas[face] =
            glm::cross(vertices[indices[face * 3 + 1]].position - a, vertices[indices[face * 3 + 2]].position - a);
        normals[face] = NormalOr(areas[face], {0.f, 1.f, 0.f});
    }

    std::uint32_t places = 0;
    // Corners are numbered rather than vertices, because the vertices are built anew from them.
    // One that no triangle uses disappears.
    const std::vector<std::uint32_t> place = NumberPlaces(
        indices.size(), [this](std::size_t corner) { return vertices[indices[corner]].position; }, places);
    const CornersByPlace corners(place, places);

    std::vector<MeshVertex> newVertices;
    std::vector<std::uint32_t> newIndices(indices.size());
    for (std::uint32_t p = 0; p < places; ++p) {
        const std::size_t firstHere = newVertices.size();
        for (std::uint32_t i = corners.start[p]; i < corners.start[p + 1]; ++i) {
            const std::uint32_t corner = corners.order[i];
            const std::uint32_t face = corner / 3;
            MeshVertex vertex = vertices[indices[corner]];
            Vec3 sum(0.f);
            for (std::uint32_t j = corners.start[p]; j < corners.start[p + 1]; ++j) {
                const std::uint32_t other = corners.order[j] / 3;
                // The unnormalized cross products are added, so larger faces weigh more. Each face
                // is measured against this corner's own face, not against the others in the sum.
                if (glm::dot(normals[other], normals[face]) >= crease) sum += areas[other];
            }
            vertex.normal = NormalOr(sum, normals[face]);
            const auto same = std::find_if(newVertices.begin() + firstHere, newVertices.end(),
                                           [&](const MeshVertex& known) { return LooksEqual(known, vertex); });
            // When nothing matches, same is the end, whose distance is the index that the push
            // below fills. It has to be taken before the push, which can invalidate the iterator.
            newIndices[corner] = static_cast<std::uint32_t>(same - newVertices.begin());
            if (same == newVertices.end()) newVertices.push_back(vertex);
        }
    }
    vertices = std::move(newVertices);
    indices = std::move(newIndices);
}

Vec3 MeshData::Min() const {
    // An empty mesh answers 0 instead of the huge start value; Max does likewise.
    Vec3 result(vertices.empty() ? 0.f : 1e9f);
    for (const MeshVertex& vertex : vertices) result = glm::min(result, vertex.position);
    return result;
}

Vec3 MeshData::Max() const {
    Vec3 result(vertices.empty() ? 0.f : -1e9f);
    for (const MeshVertex& vertex : vertices) result = glm::max(result, vertex.position);
    return result;
}

std::vector<Vec3> OutlineNormals(const MeshData& mesh) {
    std::uint32_t places = 0;
    const std::vector<std::uint32_t> place = NumberPlaces(
        mesh.vertices.size(), [&](std::size_t i) { return mesh.vertices[i].position; }, places);
    std::vector<Vec3> sums(places, Vec3(0.f));
    for (std::size_t i = 0; i < place.size(); ++i) sums[place[i]] += mesh.vertices[i].normal;
    std::vector<Vec3> result(place.size());
    // Where normals cancel out, as on two sides of a thin sheet, the vertex keeps its own. At a
    // cube's corner three normals give about 0.577 along each axis.
    for (std::size_t i = 0; i < place.size(); ++i) result[i] = NormalOr(sums[place[i]], mesh.vertices[i].normal);
    return result;
}
