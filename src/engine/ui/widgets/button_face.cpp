/*
 * Picks a state from the button each frame and shows it through the surface of the image, the
 * colours and outlines of the labels, and a small shift downwards. `FindState` decides, `Show`
 * runs only when the state changes, and the shift moves on by itself until it reaches its target.
 * `Show` gives the labels back before it dims them, and `_labels` holds what is needed for that.
 */
#include "engine/ui/widgets/button_face.h"

#include <algorithm>

#include "engine/core/fields.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/toggle.h"

namespace {

constexpr float kPressSeconds = 0.06f;
constexpr float kReleaseSeconds = 0.1f;
constexpr Color kDim = Color::Hex(0x97A1D6);

// Only what has an outline of its own: that of a surface belongs to its look.
float* OutlineOf(Graphic& graphic) {
    if (auto* text = dynamic_cast<Text*>(&graphic)) return &text->outline;
    if (auto* image = dynamic_cast<Image*>(&graphic); image && image->sprite) return &image->outline;
    return nullptr;
}

/// As letters on gold are.
bool IsDark(const Color& color) {
    constexpr float kHalf = 0.5f;
    return std::max({color.r, color.g, color.b}) < kHalf;
}

}  // namespace

void ButtonFace::Describe(Fields& fields) {
    fields.AddOptional<&ButtonFace::pressed, &ButtonFace::disabled, &ButtonFace::selected>();
    fields.Add<&ButtonFace::sink, &ButtonFace::flat>();
}

void ButtonFace::OnCreated() {
    _button = Get<Button>();
    _image = Get<Image>();
    // Kept before `Show` first replaces it; it also stands in for each surface that is not set.
    if (_image) _normal = _image->surface;
}

void ButtonFace::OnEnabled() {
    // So that the right face is there at once, not only after the next late update.
    OnLateUpdate();
}

ButtonFace::eState ButtonFace::FindState() const {
    // The order is the priority: a flat button shows neither pressed nor selected, and so does not
    // sink either.
    if (!_button->interactable) return eState::Disabled;
    if (flat) return eState::Flat;
    if (_button->pressed()) return eState::Pressed;
    const auto* toggle = dynamic_cast<Toggle*>(_button.Get());
    return toggle && toggle->isOn ? eState::Selected : eState::Normal;
}

void ButtonFace::OnLateUpdate() {
    if (!_button || !_image) return;
    if (const eState state = FindState(); state != _state) Show(state);
    const float target = _state == eState::Pressed ? sink : 0;
    // Also keeps a button that has never sunk from getting a CanvasGroup.
    if (_sunk == target) return;
    const float seconds = target > 0 ? kPressSeconds : kReleaseSeconds;
    // The whole way takes the given seconds, whatever `sink` is: with 4 units and a frame of 0.03
    // s, 2 units going down and 1.2 coming back. Unscaled time keeps it independent of the speed
    // of the game.
    _sunk = MoveTowards(_sunk, target, sink * Time::unscaledDelta() / seconds);
    object().GetOrAdd<CanvasGroup>()->shift.y = -_sunk;
}

void ButtonFace::Show(eState state) {
    _state = state;
    const Asset<Surface>& wanted = state == eState::Pressed                             ? pressed
                                   : state == eState::Selected                          ? selected
                                   : state == eState::Disabled || state == eState::Flat ? disabled
                                                                                        : _normal;
    _image->surface = wanted ? wanted : _normal;
    // Has to come before dimming: from Disabled to Flat, the dimmed colours would otherwise be
    // stored as the real ones.
    RestoreLabels();
    if (state == eState::Disabled || state == eState::Flat) DimLabels(state == eState::Disabled);
}

void ButtonFace::DimLabels(bool colors) {
    std::vector<Graphic*> graphics;
    object().GetAllInChildren(graphics);
    for (Graphic* graphic : graphics) {
        float* outline = OutlineOf(*graphic);
        if (!outline) continue;
        const Color color = graphic->color;
        // Disabled recolours each label, flat only the dark ones; the alpha stays in both cases.
        if (colors || IsDark(color)) graphic->color = (colors ? kDim : Color()).WithAlpha(color.a);
        _labels.push_back({graphic, color, graphic->color, *outline});
        *outline = 0;
    }
}

void ButtonFace::RestoreLabels() {
    for (const Label& label : _labels) {
        // The label may have been destroyed since it was dimmed.
        if (!label.graphic) continue;
        *OutlineOf(*label.graphic) = label.outline;
        // A colour that the screen has given meanwhile stays.
        if (label.graphic->color == label.dimmed) label.graphic->color = label.color;
    }
    _labels.clear();
}
