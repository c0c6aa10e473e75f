#pragma once
#include "engine/core/component.h"
#include "game/basics/holds_player.h"

/// On each window that lies over the scene: nothing takes the player away under it. One that takes the place of another
/// is there at once, or the scene would flash up between them.
class ModalWindow final : public Component {
public:
    void OnEnabled() override { _shown = _isNew = true; }
    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    HoldsPlayer _shown;
    bool _isNew = false;

    inline static int s_closedAt = -1000;  // the frame
};
