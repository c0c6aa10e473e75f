#include "engine/ui/widgets/slider.h"

#include <cmath>

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"

void Slider::Describe(Fields& fields) {
    fields("min", &Slider::min)("max", &Slider::max)("whole", &Slider::whole)("value", &Slider::_value);
    fields("interactable", &Slider::interactable)("changed", &Slider::changed);
    fields("fill", &Slider::_fill).Optional()("handle", &Slider::_handle).Optional();
}

void Slider::OnCreated() {
    Show();
}

float Slider::ratio() const {
    return InverseLerp(min, max, _value);
}

void Slider::SetValue(float value) {
    if (std::isnan(value)) return;
    if (whole) value = std::nearbyint(value);
    value = std::clamp(value, std::min(min, max), std::max(min, max));
    const bool differs = value != _value;
    _value = value;
    Show();
    if (differs) changed(value);
}

void Slider::SetFill(Rect* fill) {
    _fill = fill;
}

void Slider::Show() {
    const float part = ratio();
    if (_fill) {
        _fill->SetAnchors({_fill->anchorMin().x, _fill->anchorMin().y}, {part, _fill->anchorMax().y});
        // The end of a round gauge stays round.
        const float missing = _fill->height() - _fill->width();
        _fill->SetOffsets(_fill->offsetMin(),
                          {part > 0 ? std::max(_fill->offsetMax().x + missing, 0.f) : 0, _fill->offsetMax().y});
        _fill->object().SetActive(part > 0);
    }
    if (_handle) _handle->SetAnchors({part, _handle->anchorMin().y}, {part, _handle->anchorMax().y});
}

void Slider::Follow(const PointerEvent& event) {
    if (!interactable || !CanvasGroup::LetsInput(object())) return;
    // The way of the handle counts, not the area that takes the touch.
    const SceneObject* parent = _handle ? _handle->object().parent() : &object();
    const Rect* way = Rect::Around(*parent);
    if (!way || way->width() <= 0) return;
    const float part = (way->FromScreen(event.position).x - way->area().min.x) / way->width();
    SetValue(min + Clamp01(part) * (max - min));
}
