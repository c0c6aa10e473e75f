#pragma once
#include <vector>

#include "engine/ui/layout/area.h"

/// Where whoever is played is seen: pixels, an area for each part of him, of what he holds and of what he carries.
std::vector<Area> HeroPicture();
bool Overlap(const Area& one, const Area& other);
