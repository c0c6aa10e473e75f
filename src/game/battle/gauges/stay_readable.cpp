#include "game/battle/gauges/stay_readable.h"

#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/battle/gauges/skill_slot_canvas.h"

namespace {

/// How far up or down a word has to move to stand beyond the edge of the button, in pixels.
float WayPastButton(const Vec2& middle, const Vec2& half) {
    if (!SkillSlotCanvas::IsShown()) return 0;
    const RoundButton button = SkillSlotCanvas::instance().GetButton();
    const float aside = std::max(std::fabs(middle.x - button.middle.x) - half.x, 0.f);
    if (aside >= button.radius) return 0;
    const float needed = std::sqrt(button.radius * button.radius - aside * aside) + half.y;
    const float away = middle.y - button.middle.y;
    if (std::fabs(away) >= needed) return 0;
    const float side = button.middle.y < float(Screen::size().y) / 2 ? 1 : -1;  // where there is more room
    return side * needed - away;
}

}  // namespace

float StayReadable::WayInside(float middle, float halfWidth) {
    const float width = float(Screen::size().x), air = width / 30;
    const float half = std::min(halfWidth + air, width / 2);
    const float inside = std::clamp(middle, half, width - half) - middle;
    return std::fabs(inside) <= half + 3 * air ? inside : std::copysign(2 * half, -inside);
}

void StayReadable::OnStart() {
    _rest = transform().localPosition();
}

void StayReadable::OnLateUpdate() {
    Transform& word = transform();
    if (word.localPosition() != _rest) word.SetLocalPosition(_rest);
    const Canvas* canvas = object().GetInParents<Canvas>();
    const Camera* camera = Camera::main();
    if (!canvas || !camera) return;

    const auto onScreen = [&](const Vec2& point) {
        const Vec3 place = word.TransformPoint(Vec3(point, 0));
        return Vec2(canvas->isOverlay() ? place : camera->WorldToScreenPoint(place));
    };
    Text* text = Get<Text>();
    const Vec2 size = text ? text->Measure(text->wrap ? text->area().size().x : 0) : Need<Rect>().size();
    const Vec2 middle = onScreen({0, 0}), half = onScreen(size / 2.f) - middle;
    if (half.x <= 0 || half.y <= 0) return;
    const float inside = WayInside(middle.x, half.x);
    const Vec2 way{inside, WayPastButton(middle + Vec2(inside, 0), half)};
    if (way == Vec2(0)) return;
    const Vec2 unitsOfPixel = size * Vec2(word.localScale()) / (2.f * half);
    word.SetLocalPosition(_rest + Vec3(way * unitsOfPixel, 0));
}
