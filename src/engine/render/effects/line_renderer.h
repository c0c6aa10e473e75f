#pragma once
#include "engine/render/effects/ribbon.h"
#include "engine/render/scene/renderer.h"

/// A line through points. Width and colour run from its start to its end.
class LineRenderer final : public EffectRenderer {
public:
    static void Describe(Fields& fields);

    /// Points are places in the world, else relative to the object.
    bool worldSpace = true;
    /// The last point meets the first one again.
    bool closed = false;
    float startWidth = 0.1f;
    float endWidth = 0.1f;
    float widthMultiplier = 1;
    Color startColor;
    Color endColor;
    float brightness = 1.5f;
    float cover = 0;
    float softness = 0.6f;
    /// Lies on the ground instead of facing the camera.
    bool flat = false;

    const std::vector<Vec3>& points() const { return _points; }
    int pointCount() const { return int(_points.size()); }
    void SetPointCount(int count) { _points.resize(std::size_t(std::max(count, 0))); }
    /// Makes room for it when the line has fewer points.
    void SetPoint(int index, const Vec3& point);

    void Draw(DrawList& list, const CameraView& view) override;

private:
    std::vector<Vec3> _points;
    std::vector<RibbonPoint> _drawn;
};
