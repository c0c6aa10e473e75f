/*
 * Computes the starting velocity of a thrown object and its velocity from step to step; negative
 * gravity pulls down.
 */
#include "game/battle/hitobject/projectile_helper.h"

#include "engine/core/log.h"

Vec3 ProjectileHelper::ComputeVelocityToHitTargetAtTime(const Vec3& startPosition, const Vec3& targetPosition,
                                                        float gravity, float timeToTargetPosition) {
    if (timeToTargetPosition <= 0) {
        Log::Error("ComputeStartVelocity called with invalid timeToTargetPosition");
        return Vec3(0);
    }
    const Vec3 way = targetPosition - startPosition;
    // For 10 m on level ground in 2 seconds at -9.81, the rise is 19.62, and the velocity 5 ahead
    // and 9.81 up.
    const float rise = way.y - 0.5f * gravity * timeToTargetPosition * timeToTargetPosition;
    return Vec3(way.x, rise, way.z) / timeToTargetPosition;
}

Vec3 ProjectileHelper::UpdateProjectile(Vec3& currentVelocity, float gravity, float deltaTime) {
    // The mean over the step keeps the arc exact at any frame rate.
    const Vec3 mean = currentVelocity + kUp * (0.5f * gravity * deltaTime);
    currentVelocity.y += gravity * deltaTime;
    return mean;
}
