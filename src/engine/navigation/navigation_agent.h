#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"

/// Knows the way of its object to a destination. It moves nothing: it follows the object wherever that goes, and says
/// in which direction to walk on. Agents do not avoid each other.
class NavigationAgent final : public Component {
public:
    static void Describe(Fields& fields);

    int agentTypeId = 0;
    float speed = 0;

    /// Kept and tried again as long as no way leads there.
    void SetDestination(const Vec3& destination);
    const Vec3& destination() const { return _destination; }
    bool hasPath() const { return !_corners.empty(); }
    /// Nothing stands between it and its destination.
    bool goesStraight() const { return hasPath() && _next + 1 == _corners.size(); }
    /// Gives up the destination.
    void ResetPath();
    /// After the object was put somewhere else: looks for the way anew.
    void Warp();

    /// Towards the next corner, with the agent's speed; 0 without a path.
    Vec3 desiredVelocity() const;
    /// Along the path; 0 without one.
    float remainingDistance() const;

    void OnPhysicsStep() override;
    void OnDisabled() override { ResetPath(); }

private:
    void Plan();

    Vec3 _destination{0};
    bool _hasDestination = false;
    bool _isComplete = false;
    std::vector<Vec3> _corners;
    std::size_t _next = 0;  // corner
    double _plannedAt = 0;
};
