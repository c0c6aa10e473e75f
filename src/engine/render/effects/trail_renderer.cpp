/*
 * Keeps the places an object has passed with their times, oldest first, and draws them as a ribbon
 * that changes from start to end values with age. The late update drops, clears and adds places;
 * Draw only reads them.
 */
#include "engine/render/effects/trail_renderer.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"

namespace {
/// Metres between two places.
constexpr float kStep = 0.08f;
/// Nothing flies as far in a frame: it was put somewhere else.
constexpr float kJump = 5;
}  // namespace

void TrailRenderer::Describe(Fields& fields) {
    Renderer::Describe(fields);
    fields.Add<&TrailRenderer::seconds, &TrailRenderer::startWidth, &TrailRenderer::endWidth,
               &TrailRenderer::startColor, &TrailRenderer::endColor, &TrailRenderer::brightness, &TrailRenderer::cover,
               &TrailRenderer::flat, &TrailRenderer::growing>();
}

void TrailRenderer::OnEnabled() {
    Renderer::OnEnabled();
    Clear();
}

void TrailRenderer::OnLateUpdate() {
    const auto isYoung = [oldest = Time::now() - seconds](const Place& place) { return place.since >= oldest; };
    // Times rise along the list, so all before the first young place are too old.
    _places.erase(_places.begin(), std::find_if(_places.begin(), _places.end(), isYoung));
    const Vec3 position = transform().position();
    // Must come before the next check, which then finds an empty list and begins the new trail at
    // once.
    if (!_places.empty() && SquaredLength(position - _places.back().position) > kJump * kJump) Clear();
    if (growing && (_places.empty() || SquaredLength(position - _places.back().position) > kStep * kStep))
        _places.push_back({position, Time::now()});
}

void TrailRenderer::Draw(DrawList& list, const CameraView& view) {
    if (_places.empty()) return;
    _drawn.clear();
    auto add = [this](const Vec3& position, float age) {
        // An age of 0 gives the start values, an age of `seconds` the end values.
        const float along = age / std::max(seconds, 1e-4f);
        _drawn.push_back({position, Lerp(startWidth, endWidth, along), Tinted(Lerp(startColor, endColor, along))});
    };
    for (const Place& place : _places) add(place.position, float(Time::now() - place.since));
    // Joins the last place to the object itself, which may be up to a step further on.
    if (growing) add(transform().position(), 0);
    DrawRibbon(list, view, _drawn, {.brightness = brightness, .cover = cover, .flat = flat});
}
