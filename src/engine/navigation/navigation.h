#pragma once
#include <vector>

#include "engine/core/bounds.h"

/// Who walks: each type has a mesh of its own, since a giant needs wider ways.
struct NavigationAgentType {
    float radius = 0.4f;
    float height = 1.8f;
    float climb = 0.3f;  // a step this high is no obstacle
    float slope = 45;    // degrees
};

enum class ePath {
    None,     // no mesh, or nothing of it near an end
    Partial,  // as near to the goal as the mesh leads
    Complete,
};

/// Where one can walk. Meshes are made from the colliders of a map at the moment of the call; those of maps that come
/// again are kept. Without a mesh every question is answered at once, with no.
class Navigation {
public:
    /// Types that were not defined walk like the example above.
    static void DefineAgentType(int agentTypeId, const NavigationAgentType& type);

    /// Makes the type's mesh from everything in the volume that stands still.
    static void Build(int agentTypeId, const Bounds& volume);
    static void Clear(int agentTypeId);
    static bool HasMesh(int agentTypeId);

    /// The nearest place on the mesh, no farther than the radius.
    static bool SamplePosition(const Vec3& point, float radius, int agentTypeId, Vec3& found);
    /// Corners from start to end, both included.
    static ePath FindPath(const Vec3& from, const Vec3& to, int agentTypeId, std::vector<Vec3>& corners);
};
