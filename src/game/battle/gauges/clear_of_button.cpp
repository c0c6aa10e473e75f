/*
 * Keeps a word clear of the round button: each late update puts it back to its rest place,
 * measures its text in pixels and moves it straight up or down if it overlaps the circle.
 */
#include "game/battle/gauges/clear_of_button.h"

#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/battle/gauges/skill_slot_canvas.h"

void ClearOfButton::OnStart() {
    _rest = transform().localPosition();
}

void ClearOfButton::OnLateUpdate() {
    Transform& word = transform();
    // Measured from rest, last frame's shift doesn't count, and the word returns once the button
    // is gone.
    if (word.localPosition() != _rest) word.SetLocalPosition(_rest);
    const Canvas* canvas = object().GetInParents<Canvas>();
    const Camera* camera = Camera::main();
    if (!canvas || !camera || !SkillSlotCanvas::IsShown()) return;
    const RoundButton button = SkillSlotCanvas::instance().GetButton();

    const auto onScreen = [&](const Vec2& point) {
        const Vec3 place = word.TransformPoint(Vec3(point, 0));
        return Vec2(canvas->isOverlay() ? place : camera->WorldToScreenPoint(place));
    };
    Text* text = Get<Text>();
    const Vec2 size = text ? text->Measure(text->wrap ? text->area().size().x : 0) : Need<Rect>().size();
    const Vec2 middle = onScreen({0, 0}), half = onScreen(size / 2.f) - middle;
    const float aside = std::max(std::fabs(middle.x - button.middle.x) - half.x, 0.f);
    if (half.y <= 0 || aside >= button.radius) return;
    // With radius 50, a gap of 30 at the side and half a height of 10, it is sqrt(2500 - 900) + 10
    // = 50; a word 20 above the middle moves up by 30.
    const float needed = std::sqrt(button.radius * button.radius - aside * aside) + half.y;
    const float away = middle.y - button.middle.y;
    if (std::fabs(away) >= needed) return;
    const float side = button.middle.y < float(Screen::size().y) / 2 ? 1 : -1;  // where there is more room
    const float unitsOfPixel = size.y * word.localScale().y / (2 * half.y);
    word.SetLocalPosition(_rest + kUp * ((side * needed - away) * unitsOfPixel));
}
