#pragma once
#include "engine/core/bounds.h"
#include "engine/core/component.h"
#include "engine/core/fields.h"

class Collider;

/// The floor of a map, with the edges that nobody leaves.
class Ground final : public Component {
public:
    static void Describe(Fields& fields);

    bool IsInQuadBound(const Vec3& position) const;
    /// A point on the floor, that far from every edge.
    Vec3 GetRandomPositionInQuadBound(float boundAdjust) const;
    /// Itself inside, else the nearest place at the edge.
    Vec3 SamplePositionInQuadBound(const Vec3& position) const;
    bool CheckQuadCollider(const Collider* collider) const;
    void BakeNavMesh(int agentTypeID, bool useBoundAdjust);
    void ClearNavMesh(int agentTypeID);
};
