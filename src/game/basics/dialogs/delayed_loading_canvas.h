#pragma once
#include "game/basics/dialogs/screen_cover.h"

/// The spinner while a screen is being loaded. It is seen only when that takes a while.
class DelayedLoadingCanvas final : public ScreenCover<DelayedLoadingCanvas> {
public:
};
