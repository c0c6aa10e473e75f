#include "game/battle/gauges/stay_readable.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/gauges/head_place.h"
#include "game/battle/gauges/skill_slot_canvas.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/battle/screen_joystick.h"

namespace {

/// How far up or down a word has to move to stand beyond the edge of a button, in pixels.
float WayPast(const RoundButton& button, const Vec2& middle, const Vec2& half) {
    const float reach = button.radius + float(Screen::size().x) / 40;  // a word that touches it seems to belong to it
    const float aside = std::max(std::fabs(middle.x - button.middle.x) - half.x, 0.f);
    if (button.radius <= 0 || aside >= reach) return 0;
    const float needed = std::sqrt(reach * reach - aside * aside) + half.y;
    const float away = middle.y - button.middle.y;
    if (std::fabs(away) >= needed) return 0;
    const float side = button.middle.y < float(Screen::size().y) / 2 ? 1 : -1;  // where there is more room
    return side * needed - away;
}

/// Of the ultimate, and what the finger steers with.
float WayPastButtons(const Vec2& middle, const Vec2& half) {
    float way = ScreenJoystick::Exists() ? WayPast(ScreenJoystick::instance().GetKnob(), middle, half) : 0;
    if (SkillSlotCanvas::IsShown())
        way += WayPast(SkillSlotCanvas::instance().GetButton(), middle + Vec2(0, way), half);
    return way;
}

/// To the nearer end of the hero and his gauge.
float WayPastHero(const Vec2& middle, const Vec2& half, float unit) {
    constexpr float kBody = 46, kGauge = 56, kFeet = 16;  // units
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    if (!hero) return 0;
    const FigureOnScreen figure(*hero);
    const float low = figure.feet.y - kFeet * unit, high = figure.head.y + kGauge * unit;
    const float away = middle.y - (low + high) / 2, needed = half.y + (high - low) / 2;
    const bool isBeside = std::fabs(middle.x - figure.feet.x) >= half.x + kBody * unit;
    return isBeside || std::fabs(away) >= needed ? 0 : std::copysign(needed, away) - away;
}

/// Skills are chosen there: a word that shone through their cards would seem to belong to them.
bool IsBehindCards(const Vec2& middle, const Vec2& half) {
    constexpr float kHeading = 140;  // units, over the cards
    if (!LevelUpIndicatorCanvas::IsShow()) return false;
    const SceneObject& cards = *LevelUpIndicatorCanvas::instance().buttonRootObject;
    if (!cards.activeInHierarchy()) return false;
    const float high = cards.transform.TransformPoint({0, cards.Need<Rect>().area().max.y + kHeading, 0}).y;
    return middle.y - half.y < high;
}

/// Beyond the upper or lower edge of the picture.
bool IsPassed(const SceneObject& thing) {
    const float y = Camera::main()->WorldToScreenPoint(thing.transform.position()).y;
    return y < 0 || y > float(Screen::size().y);
}

}  // namespace

float StayReadable::WayInside(float middle, float halfWidth) {
    const float width = float(Screen::size().x), air = width / 30;
    const float half = std::min(halfWidth + air, width / 2);
    const float inside = std::clamp(middle, half, width - half) - middle;
    return std::fabs(inside) <= half + 3 * air ? inside : std::copysign(2 * half, -inside);
}

/// How far up or down the nearer edge of a plate is for a word that would lie on it. Right at the top no room is left
/// over it.
float StayReadable::WayPastPlates(const Vec2& middle, const Vec2& half) {
    constexpr float kTop = 0.9f;  // of the picture
    float way = 0;
    for (const StayReadable* plate : s_plates) {
        if (!plate->IsSeen()) continue;
        const Place taken = plate->FindPlace();
        const float away = middle.y + way - taken.middle.y, needed = half.y + taken.half.y;
        if (std::fabs(middle.x - taken.middle.x) < half.x + taken.half.x && std::fabs(away) < needed)
            way += (taken.middle.y + needed > kTop * float(Screen::size().y) ? -needed : std::copysign(needed, away)) -
                   away;
    }
    return way;
}

bool StayReadable::IsOnFoe(const Vec2& middle, const Vec2& half) {
    return std::ranges::any_of(BattleInstanceManager::instance().GetLiveMonsterList(), [&](const auto& foe) {
        if (!foe) return false;
        const FigureOnScreen figure(*foe);
        const float side = (figure.head.y - figure.feet.y) / 2;
        return figure.feet.y < middle.y + half.y && figure.head.y > middle.y - half.y &&
               figure.feet.x - side < middle.x + half.x && figure.feet.x + side > middle.x - half.x;
    });
}

bool StayReadable::IsSeen() const {
    constexpr float kSeen = 0.1f;
    for (const SceneObject* part = &object(); part; part = part->parent())
        if (const CanvasGroup* group = part->Get<CanvasGroup>(); group && group->alpha < kSeen) return false;
    return true;
}

StayReadable::Place StayReadable::FindPlace() const {
    const Canvas* canvas = object().GetInParents<Canvas>();
    const Camera* camera = Camera::main();
    if (!canvas || !camera) return {};
    const auto onScreen = [&](const Vec2& point) {
        const Vec3 place = transform().TransformPoint(Vec3(point, 0));
        return Vec2(canvas->isOverlay() ? place : camera->WorldToScreenPoint(place));
    };
    Text* text = Get<Text>();
    const Area area = text ? Area{} : Need<Rect>().area();
    const Vec2 size = text ? text->Measure(text->wrap ? text->area().size().x : 0) : area.size();
    const Vec2 middle = onScreen(area.center());
    return {middle, onScreen(area.center() + size / 2.f) - middle, size};
}

void StayReadable::OnStart() {
    _rest = transform().localPosition();
}

void StayReadable::OnEnabled() {
    if (stays) s_plates.push_back(this);
}

void StayReadable::OnDisabled() {
    std::erase(s_plates, this);
}

void StayReadable::OnLateUpdate() {
    if (stays) return;
    Transform& word = transform();
    if (word.localPosition() != _rest) word.SetLocalPosition(_rest);
    const auto [middle, half, size] = FindPlace();
    if (half.x <= 0 || half.y <= 0) return;
    Vec2 way{WayInside(middle.x, half.x), 0};
    if (leavesHero) way.y = WayPastHero(middle + way, half, float(Screen::size().x) / Canvas::kWidth);
    way.y += WayPastPlates(middle + way, half);
    way.y += WayPastButtons(middle + way, half);
    const Canvas& canvas = *object().GetInParents<Canvas>();
    const SceneObject* named = canvas.isOverlay() ? nullptr : canvas.object().parent();
    const bool namesNothing = (leavesHero && named && IsPassed(*named)) || (isWritten && way != Vec2(0));
    if (namesNothing || (!canvas.isOverlay() && IsBehindCards(middle + way, half)))
        way.y = -middle.y - float(Screen::size().y) / 3;  // gone
    if (leavesFoes) FadeOverFoes(middle + way, half);
    if (way == Vec2(0)) return;
    const Vec2 unitsOfPixel = size * Vec2(word.localScale()) / (2.f * half);
    word.SetLocalPosition(_rest + Vec3(way * unitsOfPixel, 0));
}

void StayReadable::FadeOverFoes(const Vec2& middle, const Vec2& half) {
    constexpr float kFaint = 0.4f, kFades = 5;  // a second
    CanvasGroup& look = Need<CanvasGroup>();
    look.alpha = MoveTowards(look.alpha, IsOnFoe(middle, half) ? kFaint : 1, Time::delta() * kFades);
}
