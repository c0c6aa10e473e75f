#pragma once
#include <string>

#include "engine/core/math.h"
#include "engine/core/ref.h"

class Gradient;

/// The ground behind a level pack's picture, on cards and in lists: warm for the special ones.
void ShowLevelPackColor(const Ref<Gradient>& gradient, bool colored);
/// Of the picture itself, as its row says.
Color LevelPackIconColor(const std::string& iconColor);
