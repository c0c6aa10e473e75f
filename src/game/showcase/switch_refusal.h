#pragma once
#include "engine/core/ref.h"

class Switch;

/// For the handler of a switch that may not be flipped now: it goes back in the next frame.
void RefuseSwitch(const Ref<Switch>& refused);
