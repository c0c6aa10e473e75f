#pragma once
#include "engine/core/component.h"
#include "game/basics/holds_player.h"

/// On each window that lies over the scene: nothing takes the player away under it.
class ModalWindow final : public Component {
public:
    void OnEnabled() override { _shown = true; }
    void OnDisabled() override { _shown = false; }

private:
    HoldsPlayer _shown;
};
