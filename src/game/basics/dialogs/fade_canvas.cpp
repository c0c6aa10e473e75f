#include "game/basics/dialogs/fade_canvas.h"

#include "engine/core/game_time.h"
#include "engine/core/tween.h"
#include "engine/render/scene/environment.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"

namespace {

constexpr float kVeil = 0.85f;  // up to here one sees through it
constexpr float kLong = 0.4f;
constexpr unsigned kDeepNight = 0x10162A;  // around a light that draws in for a moment
constexpr unsigned kLate = 0x3C2E48;       // the light has nearly burnt down: no screen is ever dead

/// That of the place, as at dusk: by day and over snow it would flash.
Color FindMist() {
    constexpr float kBrightest = 0.44f;
    const Color mist = Lerp(Environment::air.fogLow, Environment::air.fogHigh, 0.6f);
    const float shade = std::min(kBrightest / std::max({mist.r, mist.g, mist.b, kBrightest}), 1.f);
    return {mist.r * shade, mist.g * shade, mist.b * shade, 1};
}

}  // namespace

void FadeCanvas::Describe(Fields& fields) {
    fields.Add<&FadeCanvas::fadeImage, &FadeCanvas::night, &FadeCanvas::lantern>();
}

void FadeCanvas::OnCreated() {
    object().SetActive(false);  // asking for it covers nothing yet
}

void FadeCanvas::FadeOut(float duration, float endValue, bool blackFadeColor, bool useUnscaledTime) {
    Show(0, blackFadeColor);
    Fade(endValue, duration, useUnscaledTime);
    _duration = 0;
}

void FadeCanvas::FadeIn(float duration) {
    Fade(0, duration, false);
    _duration = duration;
}

void FadeCanvas::FadeInOnly(float duration, float startValue, bool blackFadeColor) {
    Show(startValue, blackFadeColor);
    FadeIn(duration);
}

void FadeCanvas::Show(float alpha, bool black) {
    _longAfter = kLong;
    object().SetActive(true);
    fadeImage->color = black ? Color::Hex(kLate) : FindMist();
    fadeImage->color.a = alpha;
    lantern->color.a = 0;
    fadeImage->SetEnabled(true);
    night->SetEnabled(false);
}

void FadeCanvas::DrawInLight() {
    fadeImage->SetEnabled(false);
    night->SetEnabled(true);
    ShowNight();
}

/// A ring that is as broad as any screen.
void FadeCanvas::ShowNight() {
    constexpr float kRing = 2400, kLeast = 300, kToCorners = 1.4f;
    const float widest = kToCorners * glm::length(Rect::Around(object())->size());
    night->color = Color::Hex(kDeepNight);
    night->Need<Rect>().SetSize(Vec2(2 * kRing + Lerp(widest, kLeast, Clamp01(fadeImage->color.a / kVeil))));
}

/// Only where it takes long, and hardly anything else is seen.
void FadeCanvas::ShowLantern() {
    constexpr float kDense = 0.05f, kComes = 10;
    _covered = fadeImage->color.a > kVeil ? _covered + Time::unscaledDelta() : 0;
    lantern->color.a =
        std::min(Clamp01((fadeImage->color.a - kVeil) / kDense), Clamp01((_covered - _longAfter) * kComes));
}

void FadeCanvas::Fade(float to, float duration, bool useUnscaledTime) {
    Tween::KillAllOf(fadeImage);
    fadeImage->touchTarget = to > kVeil;
    Tween tween = Tween::To<float>(fadeImage, fadeImage->color.a, to, duration,
                                   [this](float alpha) { fadeImage->color.a = alpha; });
    tween.SetEase(to > 0 ? eEase::InQuad : eEase::OutQuad);  // it dazzles no longer than it must
    if (useUnscaledTime) tween.Unscaled();
}

void FadeCanvas::OnUpdate() {
    ShowLantern();
    if (night->enabled()) ShowNight();
    if (_duration <= 0) return;
    _duration -= Time::delta();
    if (_duration <= 0) object().SetActive(false);
}
