/*
 * Wraps a Detour mesh and its query object. The constructor turns obstacles into mesh data and
 * hands them to Detour; if a step fails there is no query, and both questions then answer no.
 * SamplePosition finds one near point, while FindPath looks up the polygons at both ends, searches
 * between them and draws the result tight into corners.
 */
#include "engine/navigation/navigation_mesh.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshQuery.h>

#include "engine/navigation/walkable_ground.h"

namespace {

constexpr int kMostPolygons = 256;  // on one path
// Keeps Detour's defaults, by which no kind of ground is dearer than another.
const dtQueryFilter s_everywhere;

}  // namespace

void NavigationMesh::Free::operator()(dtNavMesh* mesh) const {
    // Detour allocates with functions of its own, so its objects have to go back through the
    // matching ones.
    dtFreeNavMesh(mesh);
}

void NavigationMesh::Free::operator()(dtNavMeshQuery* query) const {
    dtFreeNavMeshQuery(query);
}

// The reach is how far FindPath looks for ground around each end: a radius of 0.4 and a height of
// 1.8 give 1.3 to each side and 1.8 up and down.
NavigationMesh::NavigationMesh(const std::vector<Shape>& obstacles, const Bounds& volume,
                               const NavigationAgentType& type)
    : _reach(type.radius * 2 + 0.5f, type.height, type.radius * 2 + 0.5f) {
    int size = 0;
    unsigned char* data = BuildWalkableGround(obstacles, volume, type, size);
    if (!data) return;
    _mesh.reset(dtAllocNavMesh());
    // With this flag the mesh frees the data itself once init has succeeded. After a failure they
    // are still ours to free.
    if (dtStatusFailed(_mesh->init(data, size, DT_TILE_FREE_DATA))) {
        dtFree(data);
        return;
    }
    _query.reset(dtAllocNavMeshQuery());
    if (dtStatusFailed(_query->init(_mesh.get(), 2048))) _query.reset();
}

NavigationMesh::~NavigationMesh() = default;

bool NavigationMesh::SamplePosition(const Vec3& point, float radius, Vec3& found) const {
    dtPolyRef polygon = 0;
    Vec3 nearest;
    constexpr float kStep = 1;  // what lies higher is the top of something that stands in the way
    const Vec3 reach(radius, std::min(radius, kStep), radius);
    if (!_query) return false;
    _query->findNearestPoly(&point.x, &reach.x, &s_everywhere, &polygon, &nearest.x);
    // Detour searches a box, whose corners lie beyond the radius: with a radius of 2, a point 1.9
    // away along both x and z is 2.7 away and refused.
    if (!polygon || SquaredLength(nearest - point) > radius * radius) return false;
    found = nearest;
    return true;
}

ePath NavigationMesh::FindPath(const Vec3& from, const Vec3& to, std::vector<Vec3>& corners) const {
    corners.clear();
    if (!_query) return ePath::None;
    dtPolyRef first = 0, last = 0;
    Vec3 start, end;
    _query->findNearestPoly(&from.x, &_reach.x, &s_everywhere, &first, &start.x);
    _query->findNearestPoly(&to.x, &_reach.x, &s_everywhere, &last, &end.x);
    if (!first || !last) return ePath::None;

    // Shared by all meshes and overwritten by each call, so calls must not overlap. The corners
    // are copied out at the end.
    static dtPolyRef s_polygons[kMostPolygons];
    static Vec3 s_corners[kMostPolygons];
    int count = 0;
    if (dtStatusFailed(
            _query->findPath(first, last, &start.x, &end.x, &s_everywhere, s_polygons, &count, kMostPolygons)) ||
        count == 0)
        return ePath::None;
    // When the goal cannot be reached, Detour still succeeds and leads to the polygon nearest to
    // it. Only the last polygon tells the difference.
    const bool complete = s_polygons[count - 1] == last;
    // The end found above lies on a polygon that the path does not reach, so it is replaced by the
    // point of the last polygon closest to the goal.
    if (!complete) _query->closestPointOnPoly(s_polygons[count - 1], &to.x, &end.x, nullptr);
    int found = 0;
    // Leaves only start, turns and end, so an open way gives two corners.
    _query->findStraightPath(&start.x, &end.x, s_polygons, count, &s_corners[0].x, nullptr, nullptr, &found,
                             kMostPolygons);
    corners.assign(s_corners, s_corners + found);
    return complete ? ePath::Complete : ePath::Partial;
}
