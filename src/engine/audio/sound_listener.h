#pragma once
#include "engine/core/component.h"

/// Where the player hears from: belongs on the camera.
class SoundListener final : public Component {
public:
    void OnLateUpdate() override;
};
