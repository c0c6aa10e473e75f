#pragma once
#include <memory>

#include "engine/navigation/navigation.h"
#include "engine/physics/shape.h"

class dtNavMesh;
class dtNavMeshQuery;

/// The walkable ground of one map for one type of agent.
class NavigationMesh {
public:
    NavigationMesh(const std::vector<Shape>& obstacles, const Bounds& volume, const NavigationAgentType& type);
    ~NavigationMesh();

    bool SamplePosition(const Vec3& point, float radius, Vec3& found) const;
    ePath FindPath(const Vec3& from, const Vec3& to, std::vector<Vec3>& corners) const;

private:
    struct Free {
        void operator()(dtNavMesh* mesh) const;
        void operator()(dtNavMeshQuery* query) const;
    };
    std::unique_ptr<dtNavMesh, Free> _mesh;
    std::unique_ptr<dtNavMeshQuery, Free> _query;
    Vec3 _reach;  // how far an end of a path may lie beside the mesh
};
