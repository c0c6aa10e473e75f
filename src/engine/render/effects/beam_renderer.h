#pragma once
#include "engine/render/effects/ribbon.h"
#include "engine/render/scene/renderer.h"

/// A curved beam between two places in the world; it leaves and arrives towards its control points.
class BeamRenderer final : public EffectRenderer {
public:
    static void Describe(Fields& fields);

    Vec3 start{0}, startControl{0, 1.5f, 0};
    Vec3 end{0}, endControl{0, 1.5f, 0};
    float width = 0.15f;
    Color color;
    float brightness = 2;

    void Draw(DrawList& list, const CameraView& view) override;

private:
    std::vector<RibbonPoint> _drawn;
};
