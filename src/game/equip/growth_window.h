#pragma once
#include <string>

#include "engine/core/routine.h"

/// Opens the window that confirms how a tool grows. With a warning the player is asked first.
void OpenGrowthWindow(const std::string& canvasAddress, const std::string& warningId, Action shown);
