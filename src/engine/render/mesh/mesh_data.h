#pragma once
#include <cstdint>
#include <vector>

#include "engine/core/math.h"

struct MeshVertex {
    Vec3 position{0.f};
    Vec3 normal{0.f, 1.f, 0.f};
    /// sRGB, 0 to 1.
    Vec3 color{1.f};
    /// 0 is lit by the world, 1 shines by itself.
    float glow = 0.f;
    float gloss = 0.f;
};

/// Triangles made in code. The corners a, b, c of each stand so that cross(b - a, c - a) points outwards.
struct MeshData {
    std::vector<MeshVertex> vertices;
    std::vector<std::uint32_t> indices;

    /// Answers its index. Like all that adds to a mesh this throws std::length_error where one grows past any use.
    std::uint32_t AddVertex(const MeshVertex& vertex);
    /// Corners of their own with the face's normal. Faces without an area are left out.
    void AddTriangle(Vec3 a, Vec3 b, Vec3 c);
    void AddQuad(Vec3 a, Vec3 b, Vec3 c, Vec3 d);
    /// Between vertices that exist; turned so that it faces the way their normals point.
    void AddFace(std::uint32_t a, std::uint32_t b, std::uint32_t c);
    void Append(const MeshData& other);

    void Transform(const Mat4& matrix);
    void Move(Vec3 by);
    /// New normals: faces that meet at less than this angle are shaded as one round surface, others keep their edge.
    /// Joins vertices that became equal.
    void Smooth(float creaseDegrees);

    Vec3 Min() const;
    Vec3 Max() const;
};

/// For each vertex the direction in which an outline grows: the mean normal of all vertices at the same place, so that
/// the outline stays closed at hard edges.
std::vector<Vec3> OutlineNormals(const MeshData& mesh);
