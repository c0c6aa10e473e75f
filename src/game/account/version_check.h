#pragma once
#include "data/json.h"
#include "engine/core/routine.h"

/// Goes on with the login when this build is still allowed and has the newest content. Otherwise the player is told.
void CheckVersion(const Json& titleData, Action login);
