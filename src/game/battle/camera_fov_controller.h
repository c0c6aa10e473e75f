#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"

/// Shows the same width of the world on screens of every shape.
class CameraFovController final : public SceneInstance<CameraFovController> {
public:
    static void Describe(Fields& fields);

    float horizontalFov = 8;  // degrees, times the aspect of the screen

    void RefreshFov();

    void OnStart() override { RefreshFov(); }
    void OnUpdate() override;

private:
    glm::ivec2 _lastScreen{0};
};
