#pragma once
#include "engine/core/math.h"

class Actor;

/// The kind of navigation mesh that an actor walks on.
int GetAgentTypeID(const Actor& actor);

/// The nearest place to a point where that kind of agent can walk. Where there is no mesh, on the Far Flats, the point
/// on the ground. `signal` names who asks, for the error line when there is no such place.
Vec3 GetNavPosition(const Vec3& desirePosition, int agentTypeID, const char* signal);

/// A random point of a disc that is stretched in x and z.
Vec3 RandomOffset(const Vec2& radiusRange);
