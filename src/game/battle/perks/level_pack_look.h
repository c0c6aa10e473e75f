#pragma once
#include <string_view>

#include "engine/core/math.h"
#include "engine/core/ref.h"

class Gradient;

/// The ground behind a level pack's picture, on cards and in lists: of the colour of its kind, with gold below for the
/// special ones.
void ShowLevelPackColor(const Ref<Gradient>& gradient, std::string_view kind, bool colored);
