#pragma once
#include <map>
#include <vector>

#include "engine/core/bounds.h"
#include "engine/core/component.h"
#include "engine/core/fields.h"

class Collider;

/// The floor of a map, with the edges that nobody leaves. The one that was switched on last is the current one.
class Ground final : public Component {
public:
    static void Describe(Fields& fields);

    /// Has the children QuadLeft, QuadRight, QuadUp and QuadDown, whose places are the edges.
    Ref<SceneObject> quadRootObject;
    /// Only gives its edges: it is not the floor of the map.
    bool fakeGround = false;

    bool IsInQuadBound(const Vec3& position) const;
    /// A point on the floor, that far from every edge.
    Vec3 GetRandomPositionInQuadBound(float boundAdjust) const;
    /// Itself inside, else the nearest place at the edge.
    Vec3 SamplePositionInQuadBound(const Vec3& position) const;
    bool CheckQuadCollider(const Collider* collider) const;
    void BakeNavMesh(int agentTypeID, bool useBoundAdjust);
    void ClearNavMesh(int agentTypeID);

    void OnCreated() override;
    void OnEnabled() override;
    void OnStart() override;

private:
    void ShowCameraItsEdges() const;

    Bounds _bounds;
    bool _started = false;
    std::map<int, Bounds> _dicNavMeshSurface;  // the volume of each agent type, as of its first mesh
    std::vector<const Collider*> _colliderList;
};
