#pragma once
#include "engine/content/content_work.h"

/// Reads templates before anybody asks for them, with all that they name, a little in each frame: what is loaded later
/// is there at once and stops nothing. It stays until this is released.
ContentWork ReadAhead(const std::vector<std::string>& addresses);
