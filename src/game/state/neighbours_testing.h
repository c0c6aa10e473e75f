#pragma once
#include "engine/core/routine.h"

/// What the player sees of the connection, and his answers.
struct Neighbours {
    bool waiting = false;
    Action ok, yes, no;
    std::string message;
};
extern Neighbours g_neighbours;
