/*
 * Turns the shapes of a map into one block of Detour data, made of the polygons on which an agent
 * can walk. Each shape is first cut into solid columns on a grid of cells. Recast then filters
 * these by the agent's height and climb, pulls the edges in by its radius, and makes regions,
 * outlines and at last polygons of the rest. Every stage reads what the one before it left, so the
 * order is fixed. The Recast objects die with the build; only the returned block outlives it.
 */
#include "engine/navigation/walkable_ground.h"

#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

#include <cmath>
#include <memory>

namespace {

constexpr float kCellHeight = 0.05f;
constexpr int kMostCorners = 6;  // of a polygon; what Detour takes

// Recast's objects come from its own allocator, so each has to go back through its matching
// function and not through delete.
struct Free {
    void operator()(rcHeightfield* field) const { rcFreeHeightField(field); }
    void operator()(rcCompactHeightfield* field) const { rcFreeCompactHeightfield(field); }
    void operator()(rcContourSet* contours) const { rcFreeContourSet(contours); }
    void operator()(rcPolyMesh* mesh) const { rcFreePolyMesh(mesh); }
};

/// What a shape fills above one place.
struct Column {
    float bottom, top;
    bool isFlat;  // at the top, enough to stand there
};

/// False where the shape is not. Nearly all of a map are boxes that stand upright: these need no rays.
bool FindColumn(const Shape& shape, bool isUpright, float x, float z, float steepest, Column& column) {
    if (isUpright) {
        // Turned back into the box's own axes, the test is a plain comparison with its half sizes.
        // For a box of half 2 by 1 turned by 90 degrees, a point 1.5 along the world's z lies at
        // 1.5 on its own x, and so inside.
        const Vec3 inside = glm::conjugate(shape.rotation) * Vec3(x - shape.center.x, 0, z - shape.center.z);
        column = {shape.bounds.min.y, shape.bounds.max.y, true};
        return std::fabs(inside.x) <= shape.half.x && std::fabs(inside.z) <= shape.half.z;
    }
    // Both rays start 1 outside the bounds, so that they meet the shape from without. With bounds
    // from 0 to 3, a ray from 4 that goes 1.5 down puts the top at 2.5. Gaps between the two hits
    // count as solid.
    const float above = shape.bounds.max.y + 1, below = shape.bounds.min.y - 1;
    const float down = Cast(shape, {x, above, z}, 0, -kUp);
    if (down == kMiss) return false;
    const Vec3 top(x, above - down, z);
    column = {below + Cast(shape, {x, below, z}, 0, kUp), top.y, SurfaceNormal(shape, top, -kUp).y >= steepest};
    return true;
}

/// Fills the column of each cell with what is solid there, so that nobody finds a floor inside a wall.
void AddSolid(rcContext& context, rcHeightfield& field, const Shape& shape, float steepest, int climb) {
    const Vec3 origin(field.bmin[0], field.bmin[1], field.bmin[2]);
    // Shapes that reach beyond the grid are cut to its edge cells. One that lies wholly beside it
    // still visits edge cells, where FindColumn turns it away.
    const auto cell = [&](float at, float from, int count) {
        return std::clamp(int(std::floor((at - from) / field.cs)), 0, count - 1);
    };
    const auto height = [&](float y) {
        return std::clamp(int(std::round((y - origin.y) / kCellHeight)), 0, RC_SPAN_MAX_HEIGHT);
    };
    // Lets a box lean by about a quarter of a degree and still take the short way.
    const bool isUpright = shape.kind == Shape::eKind::Box && (shape.rotation * kUp).y > 0.99999f;
    const int lastX = cell(shape.bounds.max.x, origin.x, field.width);
    const int lastZ = cell(shape.bounds.max.z, origin.z, field.height);
    for (int z = cell(shape.bounds.min.z, origin.z, field.height); z <= lastZ; ++z)
        for (int x = cell(shape.bounds.min.x, origin.x, field.width); x <= lastX; ++x) {
            const float atX = origin.x + (float(x) + 0.5f) * field.cs, atZ = origin.z + (float(z) + 0.5f) * field.cs;
            Column column;
            if (!FindColumn(shape, isUpright, atX, atZ, steepest, column)) continue;
            // Without this, the clamp in `height` would press a column from below the volume into
            // its lowest step and make a floor there.
            if (column.top < field.bmin[1] || column.bottom > field.bmax[1]) continue;
            // A span needs some thickness: a flat floor with top and bottom at step 20 becomes 20
            // to 21.
            const int from = height(column.bottom), to = std::max(height(column.top), from + 1);
            // Where spans merge and their tops differ by no more than `climb`, walkable wins over
            // not walkable.
            rcAddSpan(&context, field, x, z, (unsigned short)(from), (unsigned short)(to),
                      column.isFlat ? RC_WALKABLE_AREA : RC_NULL_AREA, climb);
        }
}

}  // namespace

unsigned char* BuildWalkableGround(const std::vector<Shape>& obstacles, const Bounds& volume,
                                   const NavigationAgentType& type, int& size) {
    const float cell = std::clamp(type.radius / 2, 0.1f, 0.25f);  // half as wide takes four times as long
    // Height rounds up and climb rounds down, so that the agent is never promised more than it can
    // do: 1.82 takes 37 steps, a climb of 0.42 gives 8.
    const int height = int(std::ceil(type.height / kCellHeight));
    const int climb = int(type.climb / kCellHeight);
    // The small slack keeps a quotient such as 2.000001 from costing a third cell.
    const int radius = int(std::ceil(type.radius / cell - 0.01f));
    const Vec3 cells = glm::ceil(volume.size() / cell);
    // At the finest cell of 0.1 the limit is reached by a square of 200 metres.
    if (cells.x < 1 || cells.z < 1 || cells.x * cells.z > 4e6f) return nullptr;

    rcContext context(false);
    const std::unique_ptr<rcHeightfield, Free> solid(rcAllocHeightfield());
    if (!rcCreateHeightfield(&context, *solid, int(cells.x), int(cells.z), &volume.min.x, &volume.max.x, cell,
                             kCellHeight))
        return nullptr;
    // The slope becomes the least upward part of a normal: 45 degrees gives about 0.707, and
    // flatter ground has more.
    for (const Shape& shape : obstacles) AddSolid(context, *solid, shape, std::cos(type.slope * kDegrees), climb);
    // This pass makes low steps walkable again, so it comes before the two that take ground away;
    // later it could bring back ledges that were ruled out.
    rcFilterLowHangingWalkableObstacles(&context, climb, *solid);
    rcFilterLedgeSpans(&context, height, climb, *solid);
    rcFilterWalkableLowHeightSpans(&context, height, *solid);

    const std::unique_ptr<rcCompactHeightfield, Free> open(rcAllocCompactHeightfield());
    const std::unique_ptr<rcContourSet, Free> contours(rcAllocContourSet());
    const std::unique_ptr<rcPolyMesh, Free> mesh(rcAllocPolyMesh());
    // The first failure ends the chain. Eroding by the radius lets path finding treat the agent as
    // a point, and the regions need the distance field. Outline edges are at most 12 metres long,
    // which is 48 cells of 0.25.
    const bool made = rcBuildCompactHeightfield(&context, height, climb, *solid, *open) &&
                      rcErodeWalkableArea(&context, radius, *open) && rcBuildDistanceField(&context, *open) &&
                      rcBuildRegions(&context, *open, 0, 4, 9) &&
                      rcBuildContours(&context, *open, 0.9f, int(12 / cell), *contours) &&
                      rcBuildPolyMesh(&context, *contours, kMostCorners, *mesh);
    if (!made || mesh->npolys == 0) return nullptr;
    // Detour's filter passes only polygons that share a flag with it, so with flags of 0 none
    // could be walked on.
    std::fill(mesh->flags, mesh->flags + mesh->npolys, (unsigned short)(1));

    dtNavMeshCreateParams params{};
    params.verts = mesh->verts;
    params.vertCount = mesh->nverts;
    params.polys = mesh->polys;
    params.polyFlags = mesh->flags;
    params.polyAreas = mesh->areas;
    params.polyCount = mesh->npolys;
    params.nvp = mesh->nvp;
    params.walkableHeight = type.height;
    params.walkableRadius = type.radius;
    params.walkableClimb = type.climb;
    std::copy(mesh->bmin, mesh->bmin + 3, params.bmin);
    std::copy(mesh->bmax, mesh->bmax + 3, params.bmax);
    params.cs = mesh->cs;
    params.ch = mesh->ch;
    params.buildBvTree = true;
    unsigned char* data = nullptr;
    return dtCreateNavMeshData(&params, &data, &size) ? data : nullptr;
}
