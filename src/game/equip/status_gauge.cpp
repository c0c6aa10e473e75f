/*
 * Sets a gauge at once or lets it run. MoveTo lays down speed and time, OnUpdate uses them up, and
 * Show ends the run.
 */
#include "game/equip/status_gauge.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/basics/widgets/count_down_number.h"

void StatusGauge::Describe(Fields& fields) {
    fields.Add<&StatusGauge::slider, &StatusGauge::fillImage, &StatusGauge::normalSurface, &StatusGauge::fullSurface>();
    fields.AddOptional<&StatusGauge::endPointTweenAnimation>();
}

void StatusGauge::Show(float ratio) {
    // Ends a running move, which would otherwise carry the slider on.
    _fillRemainTime = 0;
    slider->SetValue(ratio);
    fillImage->surface = ratio >= 1 ? fullSurface : normalSurface;
}

void StatusGauge::MoveTo(float ratio) {
    _ratio = ratio;
    _fillRemainTime = CountDownNumber::kSeconds;
    // From 0.2 to 0.8 this is 0.6 over the whole time.
    _fillSpeed = (ratio - slider->value()) / CountDownNumber::kSeconds;
    if (endPointTweenAnimation) endPointTweenAnimation->Restart();
}

void StatusGauge::OnUpdate() {
    if (_fillRemainTime <= 0) return;
    _fillRemainTime -= Time::delta();
    // The last step sets the exact ratio, so uneven frames leave no error.
    if (_fillRemainTime > 0)
        slider->SetValue(slider->value() + _fillSpeed * Time::delta());
    else
        Show(_ratio);
}
