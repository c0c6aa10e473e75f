#include "game/battle/gauges/player_ignore_evade_canvas.h"

#include "engine/render/effects/line_renderer.h"
#include "game/battle/player_actor.h"

namespace {

/// From his left to his right on the side of the camera, where he doesn't stand before it.
void Bend(LineRenderer& line, float share) {
    constexpr int kPoints = 19;
    constexpr float kRadius = 0.92f, kAngle = 150;
    line.SetPointCount(kPoints);
    for (int i = 0; i < kPoints; ++i) {
        const float angle = kAngle * (share * float(i) / float(kPoints - 1) - 0.5f);
        line.SetPoint(i, AngleAxis(-angle, kUp) * Vec3(0, 0, -kRadius));
    }
}

}  // namespace

void PlayerIgnoreEvadeCanvas::Describe(Fields& fields) {
    fields.Add<&PlayerIgnoreEvadeCanvas::track, &PlayerIgnoreEvadeCanvas::arc,
               &PlayerIgnoreEvadeCanvas::fullBrightness>();
}

void PlayerIgnoreEvadeCanvas::OnCreated() {
    _usualBrightness = arc->brightness;
    Bend(*track, 1);
}

void PlayerIgnoreEvadeCanvas::ShowIgnoreEvade(bool show, PlayerActor* playerActor) {
    object().SetActive(show);
    if (show && playerActor) _player = playerActor;
}

void PlayerIgnoreEvadeCanvas::SetPercent(float rate) {
    const float share = Clamp01(rate);
    Bend(*arc, share);
    arc->brightness = share < 1 ? _usualBrightness : fullBrightness;
}

void PlayerIgnoreEvadeCanvas::OnLateUpdate() {
    constexpr float kAboveGround = 0.1f;
    if (_player) transform().SetPosition(Flat(_player->transform().position()) + kUp * kAboveGround);
}
