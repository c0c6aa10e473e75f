#pragma once
// What nearly every component needs. A change in these rebuilds the game anyway.
#include "data/precompiled.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
