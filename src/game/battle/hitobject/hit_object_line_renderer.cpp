/*
 * Pins one end of every child line where the object starts, drags the other end along in each late
 * update, and after DisableLineRenderer leaves both ends in place while the width shrinks to
 * nothing.
 */
#include "game/battle/hitobject/hit_object_line_renderer.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/effects/line_renderer.h"

namespace {

constexpr float kFadeRate = 5;
constexpr float kGone = 0.05f;

}  // namespace

void HitObjectLineRenderer::InitializeSignal() {
    // Start widths are read on the first call only, since later calls would find widths that a
    // fade has already shrunk.
    if (!std::exchange(_collected, true)) {
        std::vector<LineRenderer*> found;
        object().GetAllInChildren(found);
        for (LineRenderer* line : found) _lines.push_back({line, line->widthMultiplier});
    }
    _fading = false;
    _width = 1;
    for (const Line& line : _lines) {
        line.renderer->worldSpace = true;
        line.renderer->widthMultiplier = line.startWidth;
        line.renderer->SetPoint(0, transform().position());
        line.renderer->SetPoint(1, transform().position());
    }
}

void HitObjectLineRenderer::DisableLineRenderer(bool immediate) {
    _fading = true;
    if (immediate) _width = 0;
}

void HitObjectLineRenderer::OnLateUpdate() {
    if (_fading) {
        // Easing only approaches zero, so kGone ends it.
        _width = Lerp(_width, 0.f, Time::delta() * kFadeRate);
        if (_width < kGone) _width = 0;
    }
    for (const Line& line : _lines) {
        line.renderer->widthMultiplier = line.startWidth * _width;
        if (!_fading) line.renderer->SetPoint(1, transform().position());
    }
}
