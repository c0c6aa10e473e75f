#pragma once
#include "engine/core/component.h"
#include "game/basics/holds_player.h"

class Fields;

/// On each window that lies over the scene: nothing takes the player away under it. One that takes the place of another
/// is there at once, or the scene would flash up between them. Around it touches are caught at first: the second click
/// of a double click would close what the first one has opened.
class ModalWindow final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> catcher;

    void OnEnabled() override;
    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    HoldsPlayer _shown;
    float _catchSeconds = 0;
    bool _isNew = false;

    inline static int s_closedAt = -1000;  // the frame
};
