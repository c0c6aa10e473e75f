#pragma once
#include "game/basics/dialogs/screen_cover.h"

/// Covers the screen while a request is under way. One switch for all requests.
class WaitingNetworkCanvas final : public ScreenCover<WaitingNetworkCanvas> {
public:
};
