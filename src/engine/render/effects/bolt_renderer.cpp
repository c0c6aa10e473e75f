/*
 * Late updates age the bolts, drop the old ones and add new ones by a timer, unless manual is set;
 * Draw makes a ribbon of each. Ends and strays are fixed at the trigger, so a bolt does not follow
 * its objects but only fades and thins.
 */
#include "engine/render/effects/bolt_renderer.h"

#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/camera_view.h"

void BoltRenderer::Describe(Fields& fields) {
    Renderer::Describe(fields);
    fields.AddOptional<&BoltRenderer::source, &BoltRenderer::destination>();
    fields.Add<&BoltRenderer::manual, &BoltRenderer::interval, &BoltRenderer::lifetime, &BoltRenderer::width,
               &BoltRenderer::jitter, &BoltRenderer::color, &BoltRenderer::brightness, &BoltRenderer::cover>();
}

void BoltRenderer::OnEnabled() {
    Renderer::OnEnabled();
    _bolts.clear();
    _untilNext = 0;
}

void BoltRenderer::Trigger() {
    if (!destination) return;
    Bolt bolt{source ? source->transform.position() : transform().position(), destination->transform.position(), 0, {}};
    // The first and last stray stay zero, so the bolt meets both ends exactly.
    for (int i = 1; i + 1 < kPoints; ++i) bolt.strays[std::size_t(i)] = Random::looks().InsideCircle() * jitter;
    _bolts.push_back(bolt);
}

void BoltRenderer::OnLateUpdate() {
    for (Bolt& bolt : _bolts) bolt.age += Time::delta();
    std::erase_if(_bolts, [this](const Bolt& bolt) { return bolt.age >= lifetime; });
    _untilNext -= Time::delta();
    if (manual || _untilNext > 0) return;
    // Starts over instead of catching up: however long the frame was, it adds one bolt at most.
    _untilNext = interval;
    Trigger();
}

void BoltRenderer::Draw(DrawList& list, const CameraView& view) {
    for (const Bolt& bolt : _bolts) {
        // The lower bound avoids a division by zero. At age 0.03 of 0.12, 0.75 is left, which
        // gives 0.875 of the width.
        const float left = 1 - bolt.age / std::max(lifetime, 1e-4f);
        const Color faded = Tinted(color.WithAlpha(color.a * left));
        const float length = Length(bolt.to - bolt.from);
        _drawn.clear();
        for (int i = 0; i < kPoints; ++i) {
            // Strays are parts of the length, so long bolts are as jagged as short ones.
            const Vec2 stray = bolt.strays[std::size_t(i)] * length;
            const Vec3 point = Lerp(bolt.from, bolt.to, float(i) / (kPoints - 1));
            _drawn.push_back({point + view.right * stray.x + view.up * stray.y, width * (0.5f + 0.5f * left), faded});
        }
        DrawRibbon(list, view, _drawn, {.brightness = brightness, .cover = cover, .softness = 0.8f});
    }
}
