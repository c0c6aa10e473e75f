#pragma once
#include <vector>

#include "engine/render/mesh/mesh_data.h"

struct OutlineOptions {
    float thickness = 0.1f;
    /// How far the rim is cut inwards, and how far back; below 0 the same.
    float bevel = 0.02f;
    float bevelDepth = -1.f;
    float crease = 30.f;
};
/// A flat shape in the xy plane, thick along z, with a bevelled rim: blades, masks, gems, gears.
MeshData MakeOutline(std::vector<Vec2> outline, const OutlineOptions& options);
/// What is only seen from above: a stone of a floor or a stain on it. It faces up, its edge slopes down by `bevel`.
MeshData MakeTile(std::vector<Vec2> outline, float bevel);

std::vector<Vec2> PolygonOutline(int corners, float radius, float turnDegrees = 0.f);
std::vector<Vec2> GearOutline(int teeth, float innerRadius, float outerRadius);

/// Splits a shape without holes into triangles: three indices each, in the order of the outline.
std::vector<int> Triangulate(const std::vector<Vec2>& outline);
