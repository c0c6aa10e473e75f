/*
 * Plays one property of an object between two values, relative to the pose it had when created.
 * The tween only supplies a linear progress from 0 to 1; Show eases it, applies it and remembers
 * it, so that playing on, backwards or again can start from there. Each new run kills the tween
 * before it.
 */
#include "engine/ui/widgets/tween_animation.h"

#include <cmath>

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"

void TweenAnimation::Describe(Fields& fields) {
    using T = TweenAnimation;
    fields("name", &T::id);
    fields.Add<&T::property, &T::from, &T::to, &T::fromColor, &T::toColor, &T::duration, &T::delay, &T::ease, &T::loops,
               &T::pingPong, &T::unscaled, &T::autoplay, &T::restartWhenShown, &T::value, &T::complete, &T::Restart,
               &T::Play, &T::PlayBackwards, &T::Pause, &T::Resume, &T::TogglePause, &T::Rewind, &T::Complete>();
}

void TweenAnimation::OnCreated() {
    const Rect* rect = Get<Rect>();
    // Taken before anything is shown. All later poses are built on these, so repeated runs do not
    // drift.
    _restPosition = rect ? Vec3(rect->anchoredPosition(), 0) : transform().localPosition();
    _restScale = transform().localScale();
    _restRotation = transform().localRotation();
}

void TweenAnimation::OnStart() {
    _started = true;
    if (autoplay) Restart();
}

void TweenAnimation::OnEnabled() {
    // Before OnStart has run this does nothing, so that the first showing is left to autoplay.
    if (_started && restartWhenShown) Restart();
}

void TweenAnimation::Restart() {
    // Sets the progress to 0, which gives PlayTowards the full duration and the delay.
    Rewind();
    if (loops == 1) return PlayTowards(1);
    _tween = Tween::Run(Ref<Object>(this), duration, [this](float t) { Show(t); });
    _tween.SetEase(eEase::Linear).Delay(delay).Loop(loops, pingPong).OnDone([this] { complete(); });
    if (unscaled) _tween.Unscaled();
}

void TweenAnimation::PlayTowards(float end) {
    _tween.Kill();
    _paused = false;
    const float start = _progress;
    // Only the rest of the way takes time: from 0.25 to 1 with a duration of 0.2 it is 0.15
    // seconds.
    _tween = Tween::Run(Ref<Object>(this), duration * std::abs(end - start),
                        [this, start, end](float t) { Show(start + (end - start) * t); });
    // Linear, because Show applies the ease itself; set here as well, it would count twice.
    _tween.SetEase(eEase::Linear).OnDone([this, end] {
        if (end == 1) complete();
    });
    // A run that goes on from the middle does not wait again.
    if (start == 0) _tween.Delay(delay);
    if (unscaled) _tween.Unscaled();
}

void TweenAnimation::Pause() {
    _paused = true;
    _tween.Pause(true);
}

void TweenAnimation::Resume() {
    _paused = false;
    _tween.Pause(false);
}

void TweenAnimation::TogglePause() {
    _paused ? Resume() : Pause();
}

void TweenAnimation::Rewind() {
    _tween.Kill();
    _paused = false;
    Show(0);
}

void TweenAnimation::Complete() {
    _tween.Kill();
    Show(1);
    complete();
}

void TweenAnimation::Show(float progress) {
    _progress = progress;
    const float t = Ease(ease, progress);
    const Vec3 now = from + (to - from) * t;
    constexpr float kNearlyFull = 0.88f;  // in between nobody could read it
    const bool isOutOfNothing = from == Vec3(0, 0, 1);
    switch (property) {
        case eTweenProperty::None:
            break;
        case eTweenProperty::Position:
            if (Rect* rect = Get<Rect>())
                rect->SetAnchoredPosition(Vec2(_restPosition + now));
            else
                transform().SetLocalPosition(_restPosition + now);
            break;
        case eTweenProperty::Scale:
            // At progress 0 it keeps the scale of nothing, so it stays unseen through the delay.
            // Then it jumps to 0.88 of its end and grows from there: halfway through the ease it
            // stands at 0.94.
            transform().SetLocalScale(
                _restScale * (isOutOfNothing && progress > 0 ? to * (kNearlyFull + (1 - kNearlyFull) * t) : now));
            break;
        case eTweenProperty::Rotation:
            transform().SetLocalRotation(_restRotation * AngleAxis(now.x, kForward));
            break;
        case eTweenProperty::Turn:
            transform().SetLocalRotation(_restRotation * AngleAxis(now.x, kUp));
            break;
        case eTweenProperty::Alpha:
            if (auto* group = Get<CanvasGroup>())
                group->alpha = now.x;
            else if (auto* graphic = Get<Graphic>())
                graphic->color.a = now.x;
            // The outline has a colour of its own and would stay behind when the letters fade. A
            // CanvasGroup takes precedence, and then neither colour is touched.
            if (auto* text = Get<Text>(); text && !Get<CanvasGroup>()) text->outlineColor.a = now.x;
            break;
        case eTweenProperty::Color:
            if (auto* graphic = Get<Graphic>()) graphic->color = Lerp(fromColor, toColor, t);
            break;
        case eTweenProperty::Fill:
            if (auto* image = Get<Image>()) image->SetFillAmount(now.x);
            break;
    }
    // Raised for every property, with the first component, and also by Rewind, which reports
    // from.x.
    value(now.x);
}
