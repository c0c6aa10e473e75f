#include "game/battle/hitobject/range_indicator.h"

#include "engine/core/game_time.h"
#include "engine/render/effects/line_renderer.h"
#include "engine/render/scene/environment.h"

namespace {

constexpr float kMostAlpha = 0.55f;
constexpr float kLeastAlpha = 0.45f;
constexpr float kWhiteIsFainter = 0.1f;
constexpr float kPale = 0.4f;  // where it is one line too many
constexpr float kFadeSeconds = 1.5f;
constexpr float kPulseSeconds = 2;
constexpr Color kInRange{1, 1, 1, 1};
constexpr Color kOutOfRange{1, 0, 0, 1};

}  // namespace

void RangeIndicator::Describe(Fields& fields) {
    fields.Add<&RangeIndicator::lineRenderer, &RangeIndicator::segments>();
}

void RangeIndicator::OnCreated() {
    _defaultHeight = transform().position().y;
}

void RangeIndicator::SetAlpha(float alpha) {
    lineRenderer->startColor.a = lineRenderer->endColor.a = alpha;
}

void RangeIndicator::ShowIndicator(float range, bool outRange, SceneObject& parentTransform, bool useFadeOut) {
    if (object().parent() != &parentTransform) {
        object().SetParent(&parentTransform);
        transform().SetLocalPosition({0, _defaultHeight, 0});
    }
    SetRadius(range);
    const float alpha = lineRenderer->startColor.a;
    lineRenderer->startColor = lineRenderer->endColor = (outRange ? kOutOfRange : kInRange).WithAlpha(alpha);
    _fadeRemainTime = 0;
    if (useFadeOut) {
        _fadeRemainTime = kFadeSeconds;
        SetAlpha(kMostAlpha);
    } else {
        if (Time::frame() - _lastFrameCount > 1) _pulse = 0;
        _lastFrameCount = Time::frame();
    }
    object().SetActive(true);
}

void RangeIndicator::SetRadius(float radius) {
    if (radius == _lastRadius) return;
    _lastRadius = radius;
    lineRenderer->SetPointCount(segments + 1);
    for (int i = 0; i <= segments; ++i) {
        const float angle = 2 * kPi * float(i) / float(segments);
        lineRenderer->SetPoint(i, {std::cos(angle) * radius, 0, std::sin(angle) * radius});
    }
}

void RangeIndicator::OnUpdate() {
    if (_fadeRemainTime <= 0) return;
    SetAlpha(_fadeRemainTime / kFadeSeconds * kMostAlpha);
    _fadeRemainTime -= Time::delta();
    if (_fadeRemainTime <= 0) object().SetActive(false);
}

void RangeIndicator::OnLateUpdate() {
    if (_fadeRemainTime > 0) return;
    if (_lastFrameCount != Time::frame()) {
        // One frame without being asked for is let pass.
        if (Time::frame() - _lastFrameCount > 1)
            _fadeRemainTime = std::max(lineRenderer->startColor.a / kMostAlpha * kFadeSeconds, Time::delta());
        return;
    }
    _pulse += Time::delta() / kPulseSeconds;
    const float alpha = Lerp(kLeastAlpha, kMostAlpha, (std::cos(2 * kPi * _pulse) + 1) * 0.5f);
    const bool isWhite = lineRenderer->startColor.g > 0;
    SetAlpha((isWhite ? alpha - kWhiteIsFainter : alpha) * Lerp(1.f, kPale, Environment::paleLights));
}
