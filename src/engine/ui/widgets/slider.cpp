/*
 * Keeps a number between two ends and shows it by the anchors of a fill and a handle. Pointer
 * events become a share of the way, then a value, and go through SetValue like a call from code;
 * there it is rounded, clamped, shown and, if it differs, announced.
 */
#include "engine/ui/widgets/slider.h"

#include <cmath>

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"

void Slider::Describe(Fields& fields) {
    fields.Add<&Slider::min, &Slider::max, &Slider::whole, &Slider::_value, &Slider::interactable, &Slider::changed>();
    fields.AddOptional<&Slider::fill, &Slider::handle>();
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
    // The ends may be given the wrong way round, which std::clamp does not allow.
    value = std::clamp(value, std::min(min, max), std::max(min, max));
    const bool differs = value != _value;
    _value = value;
    // Also without a new value, since min or max may have changed; and before the event, so that
    // handlers find the fill in place.
    Show();
    if (differs) changed(value);
}

void Slider::Show() {
    const float part = ratio();
    if (fill) {
        fill->SetAnchors({fill->anchorMin().x, fill->anchorMin().y}, {part, fill->anchorMax().y});
        // The end of a round gauge stays round.
        const float missing = fill->height() - fill->width();
        // Widens a fill that is narrower than high: 5 wide and 20 high, it gets 15 more on the
        // right. The anchors must be set first, as width() depends on them.
        fill->SetOffsets(fill->offsetMin(),
                         {part > 0 ? std::max(fill->offsetMax().x + missing, 0.f) : 0, fill->offsetMax().y});
        fill->object().SetActive(part > 0);
    }
    if (handle) handle->SetAnchors({part, handle->anchorMin().y}, {part, handle->anchorMax().y});
}

void Slider::Follow(const PointerEvent& event) {
    if (!interactable || !CanvasGroup::LetsInput(object())) return;
    // The way of the handle counts, not the area that takes the touch.
    const SceneObject* parent = handle ? handle->object().parent() : &object();
    const Rect* way = Rect::Around(*parent);
    if (!way || way->width() <= 0) return;
    const float part = (way->FromScreen(event.position).x - way->area().min.x) / way->width();
    SetValue(min + Clamp01(part) * (max - min));
}
