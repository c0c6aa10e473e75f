#pragma once
#include <functional>

#include "engine/core/math.h"

/// Draws places until one of them can be walked to, less and less exactly. False, with the last one drawn, when there
/// is none. On the Far Flats every place will do.
bool DrawWalkablePlace(const std::function<Vec3()>& draw, int agentTypeID, Vec3& place);

/// Anywhere on the ground of the map where that kind of agent can be, and farther than that from the player. False,
/// with the last one drawn, when there is no such place.
bool DrawPlaceOnGround(int agentTypeID, float distanceFromPlayer, Vec3& place);
