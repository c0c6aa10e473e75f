/*
 * Keeps a list of points and draws them as one ribbon, with width and colour blended from start to
 * end by the number of the point, not by distance.
 */
#include "engine/render/effects/line_renderer.h"

#include "engine/core/scene_object.h"

void LineRenderer::Describe(Fields& fields) {
    Renderer::Describe(fields);
    fields.Add<&LineRenderer::_points, &LineRenderer::worldSpace, &LineRenderer::closed, &LineRenderer::startWidth,
               &LineRenderer::endWidth, &LineRenderer::widthMultiplier, &LineRenderer::startColor,
               &LineRenderer::endColor, &LineRenderer::brightness, &LineRenderer::cover, &LineRenderer::softness,
               &LineRenderer::flat>();
}

void LineRenderer::SetPoint(int index, const Vec3& point) {
    if (index < 0) return;
    // A point past the end makes the list longer first.
    if (index >= pointCount()) SetPointCount(index + 1);
    _points[std::size_t(index)] = point;
}

void LineRenderer::Draw(DrawList& list, const CameraView& view) {
    const std::size_t count = _points.size();
    // Fewer than two points make no line, and a single open one would divide by zero below.
    if (count < 2 || widthMultiplier <= 0) return;
    _drawn.clear();
    for (std::size_t i = 0; i < count + (closed ? 1 : 0); ++i) {
        // Four points give steps of 1/3 when open; when closed, steps of 1/4 and a fifth point
        // that wraps around to the first.
        const float along = float(i) / float(count - (closed ? 0 : 1));
        const Vec3& point = _points[i % count];
        _drawn.push_back({worldSpace ? point : transform().TransformPoint(point),
                          Lerp(startWidth, endWidth, along) * widthMultiplier,
                          Tinted(Lerp(startColor, endColor, along))});
    }
    DrawRibbon(list, view, _drawn, {brightness, cover, softness, flat});
}
