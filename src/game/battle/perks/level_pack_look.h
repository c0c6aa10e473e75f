#pragma once
#include "engine/core/ref.h"

class Gradient;

/// The ground behind a level pack's picture, on cards and in lists: warm for the special ones.
void ShowLevelPackColor(const Ref<Gradient>& gradient, bool colored);
