/*
 * A button that flips between two states and slides a knob to match. A click raises the button's
 * own event, then the one for the new state, and only then changes isOn; the picture follows in
 * later frames, since OnUpdate compares isOn with what is shown.
 */
#include "engine/ui/widgets/switch.h"

#include "engine/core/fields.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/layout/rect.h"

namespace {
constexpr float kSlideSeconds = 0.1f;
constexpr float kMargin = 6;  // between knob and end
}  // namespace

void Switch::Describe(Fields& fields) {
    Button::Describe(fields);
    fields.Add<&Switch::isOn, &Switch::on, &Switch::off, &Switch::Flip>();
    fields.AddOptional<&Switch::_knob, &Switch::_onObject, &Switch::_offObject>();
}

void Switch::Flip() {
    isOn ? off() : on();
    isOn = !isOn;
}

void Switch::DoClick() {
    click();
    Flip();
}

void Switch::OnStart() {
    isOn ? on() : off();
}

void Switch::OnEnabled() {
    ShowState(1);
}

void Switch::OnUpdate() {
    ShowState(Time::unscaledDelta() / kSlideSeconds);
}

void Switch::ShowState(float step) {
    const float target = isOn ? 1 : 0;
    if (_shown == target) return;
    // The -1 at the start equals neither state, so the first call always places the knob; max
    // keeps a slide from starting there.
    _shown = step >= 1 ? target : MoveTowards(std::max(_shown, 0.f), target, step);
    if (_onObject) _onObject->SetActive(isOn);
    if (_offObject) _offObject->SetActive(!isOn);
    const Rect* area = Rect::Around(object());
    if (!_knob || !area) return;
    // An area of 100 and a knob of 40 give 30 - 6 = 24, so x runs from -24 to 24 about the middle.
    const float way = (area->width() - _knob->width()) / 2 - kMargin;
    _knob->SetAnchoredPosition({way * (2 * _shown - 1), _knob->anchoredPosition().y});
}
