#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"

/// Shows the same width of the world on screens of every shape.
class CameraFovController final : public SceneInstance<CameraFovController> {
public:
    static void Describe(Fields& fields);

    float horizontalFov = 8;  // degrees, times the aspect of the screen

    /// More than 1 where foes stand so far apart that the picture would cut some of them off.
    float wider = 1;

    /// While the camera stands before a stage beside the map: vertical degrees on a screen of 9 by 16, else 0. Wider
    /// windows show more at the sides.
    float stageFov = 0;

    void RefreshFov();
    /// How the map is seen. Wider windows show more of it at the sides, never less above and below.
    float MapFov() const;
    /// Vertical degrees that show as much width as these do on a screen of 9 by 16.
    static float StageFovOnScreen(float fieldOfView);

    void OnStart() override { RefreshFov(); }
    void OnUpdate() override;

private:
    glm::ivec2 _lastScreen{0};
    float _lastWider = 1;
};
