/*
 * Samples a cubic Bezier curve through start and end, pulled by the two control points, and draws
 * it as a ribbon of even width and colour.
 */
#include "engine/render/effects/beam_renderer.h"

void BeamRenderer::Describe(Fields& fields) {
    Renderer::Describe(fields);
    fields.Add<&BeamRenderer::start, &BeamRenderer::startControl, &BeamRenderer::end, &BeamRenderer::endControl,
               &BeamRenderer::width, &BeamRenderer::color, &BeamRenderer::brightness>();
}

void BeamRenderer::Draw(DrawList& list, const CameraView& view) {
    constexpr int kSteps = 16;
    const Color tinted = Tinted(color);
    _drawn.clear();
    // Sixteen steps need 17 points, the last exactly at the end.
    for (int step = 0; step <= kSteps; ++step) {
        const float t = float(step) / kSteps, rest = 1 - t;
        // The four weights add up to 1; halfway they are 1/8, 3/8, 3/8 and 1/8.
        const Vec3 point = start * (rest * rest * rest) + startControl * (3 * t * rest * rest) +
                           endControl * (3 * t * t * rest) + end * (t * t * t);
        _drawn.push_back({point, width, tinted});
    }
    DrawRibbon(list, view, _drawn, {.brightness = brightness, .softness = 0.8f});
}
