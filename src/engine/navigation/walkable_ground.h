#pragma once
#include <vector>

#include "engine/navigation/navigation.h"
#include "engine/physics/shape.h"

/// The mesh data of everything on which an agent could stand in a volume, for Detour; null when there is nothing. The
/// caller frees it with dtFree.
unsigned char* BuildWalkableGround(const std::vector<Shape>& obstacles, const Bounds& volume,
                                   const NavigationAgentType& type, int& size);
