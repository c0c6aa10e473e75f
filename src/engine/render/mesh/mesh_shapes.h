#pragma once
#include <vector>

#include "engine/render/mesh/mesh_data.h"

/// How fine round shapes are: 1 for close views, 0.7 for a battle seen from above. Meshes made before keep theirs.
float MeshDetail();
void SetMeshDetail(float detail);

/// A box whose edges are cut off; the cut is shaded like a round edge. 44 triangles.
MeshData MakeBox(Vec3 size, float bevel);
/// A box that really bulges at its edges, for fists, boots and stones.
MeshData MakeRoundBox(Vec3 size, float radius, int steps);

struct LatheOptions {
    int segments = 14;
    float crease = 40.f;
    /// Waves around the outline: how many, and how deep as a part of the radius.
    int lobes = 0;
    float lobeDepth = 0.f;
    /// The waves fade out towards the top.
    bool lobesFade = false;
    /// Points hanging from the lower edge, metres long.
    int tips = 0;
    float tipLength = 0.f;
};
/// Turns a profile of (radius, height), bottom to top, around the y axis.
MeshData MakeLathe(const std::vector<Vec2>& profile, const LatheOptions& options);
MeshData MakeBall(float radius, int segments);
MeshData MakeDome(float radius, float height, int segments);
/// Stands on the middle of its lower ball; `height` lies between the middles of both.
MeshData MakeCapsule(float bottomRadius, float topRadius, float height, int segments);

struct TubeOptions {
    int segments = 7;
    /// Steps between two points.
    int steps = 3;
    /// Below 1 the cross-section is flat.
    float flat = 1.f;
};
/// A smooth way along the points, with a radius at each.
MeshData MakeTube(const std::vector<Vec3>& points, const std::vector<float>& radii, const TubeOptions& options);

struct SheetOptions {
    int columns = 6;
    int rows = 6;
    float thickness = 0.03f;
    float crease = 60.f;
    /// Folds that deepen towards the last row.
    int folds = 0;
    float foldDepth = 0.f;
};
/// Cloth, leaves: a smooth surface through rows of points; all rows have the same number.
MeshData MakeSheet(const std::vector<std::vector<Vec3>>& rows, const SheetOptions& options);

/// A lump whose surface is pushed in and out by up to `roughness` of the radius.
MeshData MakeRock(float radius, int seed, float roughness, float crease);

/// Grass and reeds: thin blades that bend outwards, seen from both sides.
MeshData MakeBlades(int count, float height, float spread, float width, int seed);
