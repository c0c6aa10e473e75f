#pragma once
#include "engine/core/math.h"

/// The arc of a lobbed shot. Gravity is a negative number.
struct ProjectileHelper {
    /// The velocity with which it is at the target after so many seconds; nothing, with an error line, for no time.
    static Vec3 ComputeVelocityToHitTargetAtTime(const Vec3& startPosition, const Vec3& targetPosition, float gravity,
                                                 float timeToTargetPosition);
    /// Falls for a step, and answers the velocity that covers exactly this step's way.
    static Vec3 UpdateProjectile(Vec3& currentVelocity, float gravity, float deltaTime);
};
