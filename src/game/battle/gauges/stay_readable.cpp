/*
 * Moves words each frame so that they do not lie on each other or on things that must stay
 * visible. Components with stays set register as plates and hold their place; the others go back
 * to rest, measure themselves in pixels, gather the heights that are taken and move to the nearest
 * free one. Words off overlay canvases are remembered for the frame, so those updated later give
 * way to those before. Sideways a word is only brought into the picture; everything else is solved
 * by height.
 */
#include "game/battle/gauges/stay_readable.h"

#include <limits>
#include <utility>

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

/// What a word may not lie on, as the heights between which its middle would do so, in pixels.
using Taken = std::vector<Vec2>;

void TakeButton(Taken& taken, const RoundButton& button, const Vec2& middle, const Vec2& half) {
    const float reach = button.radius + float(Screen::size().x) / 40;  // a word that touches it seems to belong to it
    const float aside = std::max(std::fabs(middle.x - button.middle.x) - half.x, 0.f);
    if (button.radius <= 0 || aside >= reach) return;
    // The button is a circle, so a word off to the side needs less height. With a radius of 60 on
    // a screen 1080 wide, reach is 87; at 60 aside the root gives 63, and a half height of 20
    // makes it 83. A button at height 300 then takes 217 to 383.
    const float needed = std::sqrt(reach * reach - aside * aside) + half.y;
    taken.emplace_back(button.middle.y - needed, button.middle.y + needed);
}

/// Of the ultimate, and what the finger steers with.
void TakeButtons(Taken& taken, const Vec2& middle, const Vec2& half) {
    if (ScreenJoystick::Exists()) TakeButton(taken, ScreenJoystick::instance().GetKnob(), middle, half);
    if (SkillSlotCanvas::IsShown()) TakeButton(taken, SkillSlotCanvas::instance().GetButton(), middle, half);
}

/// With his gauge.
void TakeHero(Taken& taken, const Vec2& middle, const Vec2& half) {
    constexpr float kBody = 46, kGauge = 56, kFeet = 16;  // units
    const float unit = float(Screen::size().x) / Canvas::kWidth;
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    if (!hero) return;
    const FigureOnScreen figure(*hero);
    if (std::fabs(middle.x - figure.feet.x) >= half.x + kBody * unit) return;
    taken.emplace_back(figure.feet.y - kFeet * unit - half.y, figure.head.y + kGauge * unit + half.y);
}

/// To the nearest height at which it lies on nothing. Right at the edges of the picture there is no room.
float WayToFree(float y, const Taken& taken) {
    constexpr float kLow = 0.02f, kHigh = 0.9f;  // of the picture
    const float height = float(Screen::size().y);
    const auto isFree = [&](float place) {
        // The ends themselves count as free, which is why they can serve as candidates below.
        return std::ranges::none_of(taken, [=](const Vec2& one) { return place > one.x && place < one.y; });
    };
    if (isFree(y)) return 0;
    float way = std::numeric_limits<float>::infinity();
    // The nearest free height must be an end of some range. For y 100 in a picture 1000 high with
    // 80 to 150 and 140 to 200 taken, 140 and 150 lie in the other range, 200 is 100 away and 80
    // wins with -20.
    for (const Vec2& one : taken)
        for (const float edge : {one.x, one.y})
            if (edge > kLow * height && edge < kHigh * height && isFree(edge) && std::fabs(edge - y) < std::fabs(way))
                way = edge - y;
    // With no free height the word stays where it is, overlap and all.
    return std::isinf(way) ? 0 : way;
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

/// Beyond an edge of the picture.
bool IsPassed(const SceneObject& thing) {
    const Vec2 place(Camera::main()->WorldToScreenPoint(thing.transform.position())), size(Screen::size());
    return place.x < 0 || place.y < 0 || place.x > size.x || place.y > size.y;
}

}  // namespace

float StayReadable::WayInside(float middle, float halfWidth) {
    const float width = float(Screen::size().x), air = width / 30;
    // Capped at half the width, so that the clamp below keeps its lower bound under its upper one
    // even for a very wide word.
    const float half = std::min(halfWidth + air, width / 2);
    const float inside = std::clamp(middle, half, width - half) - middle;
    // On a screen 1080 wide, a half width of 64 becomes 100 with air. A middle at -100 needs 200,
    // within the limit of 208, and is pulled in to 100. One at -200 needs 300 and is pushed out to
    // -400 instead, since its place is too far off.
    return std::fabs(inside) <= half + 3 * air ? inside : std::copysign(2 * half, -inside);
}

/// Heights at which it would lie on one.
std::vector<Vec2> StayReadable::TakenByPlates(const Vec2& middle, const Vec2& half) {
    std::vector<Vec2> heights;
    for (const StayReadable* plate : s_plates) {
        if (!plate->IsSeen()) continue;
        const Place taken = plate->FindPlace();
        const float needed = half.y + taken.half.y;
        if (std::fabs(middle.x - taken.middle.x) < half.x + taken.half.x)
            heights.emplace_back(taken.middle.y - needed, taken.middle.y + needed);
    }
    return heights;
}

void StayReadable::TakeWords(std::vector<Vec2>& taken, const Vec2& middle, const Vec2& half) {
    // The first call in a new frame empties the list. Remember relies on this: OnLateUpdate calls
    // TakeWords before it for the same words.
    if (std::exchange(s_frame, Time::frame()) != Time::frame()) s_words.clear();
    for (const Place& word : s_words)
        if (std::fabs(middle.x - word.middle.x) < half.x + word.half.x)
            taken.emplace_back(word.middle.y - half.y - word.half.y, word.middle.y + half.y + word.half.y);
}

void StayReadable::Remember(const Vec2& middle, const Vec2& half) const {
    if (IsSeen()) s_words.push_back({middle, half, {}});
}

bool StayReadable::IsOnPlate(const Vec2& middle, const Vec2& half) {
    return std::ranges::any_of(TakenByPlates(middle, half),
                               [&](const Vec2& one) { return middle.y > one.x && middle.y < one.y; });
}

bool StayReadable::IsOnFoe(const Vec2& middle, const Vec2& half) {
    return std::ranges::any_of(BattleInstanceManager::instance().GetLiveMonsterList(), [&](const auto& foe) {
        if (!foe) return false;
        const FigureOnScreen figure(*foe);
        // A foe counts as a square as wide as it is high: with feet at 200 and head at 300 it
        // reaches 50 to each side.
        const float side = (figure.head.y - figure.feet.y) / 2;
        return figure.feet.y < middle.y + half.y && figure.head.y > middle.y - half.y &&
               figure.feet.x - side < middle.x + half.x && figure.feet.x + side > middle.x - half.x;
    });
}

bool StayReadable::IsSeen() const {
    constexpr float kSeen = 0.1f;
    // Each group up the tree is tested by itself; one that has nearly faded is enough to hide all
    // below it.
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
    // A text is measured by its words, as its rect may be far larger than what is written. Half is
    // in pixels and size in the component's own units; OnLateUpdate needs both to convert between
    // them.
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
    // Back to rest before measuring, or the shift of the last frame would count as its own place
    // and the word would wander.
    if (word.localPosition() != _rest) word.SetLocalPosition(_rest);
    const auto [middle, half, size] = FindPlace();
    // FindPlace gives an empty place without a canvas or a camera, so everything below may rely on
    // both.
    if (half.x <= 0 || half.y <= 0) return;
    Vec2 way{WayInside(middle.x, half.x), 0};
    Taken taken = TakenByPlates(middle + way, half);
    TakeButtons(taken, middle + way, half);
    if (leavesHero) TakeHero(taken, middle + way, half);
    const Canvas& canvas = *object().GetInParents<Canvas>();
    if (!canvas.isOverlay()) TakeWords(taken, middle + way, half);
    way.y = WayToFree(middle.y, taken);
    const SceneObject* named = canvas.isOverlay() ? nullptr : canvas.object().parent();
    // A written word is dropped as soon as it would have to move at all; one that leaves the hero
    // goes when the thing it names has left the picture.
    const bool namesNothing = (leavesHero && named && IsPassed(*named)) || (isWritten && way != Vec2(0));
    // Puts the middle a third of the screen's height below the picture, at -640 for a height of
    // 1920, without switching the object off.
    if (namesNothing || (!canvas.isOverlay() && IsBehindCards(middle + way, half)))
        way.y = -middle.y - float(Screen::size().y) / 3;  // gone
    if (!canvas.isOverlay()) Remember(middle + way, half);
    if (way == Vec2(0)) return;
    // A size of 200 units at scale 1 that covers 300 pixels gives two thirds of a unit to a pixel,
    // so a way of 30 pixels becomes 20 units. The local scale is in it because the position is
    // counted in the parent's units.
    const Vec2 unitsOfPixel = size * Vec2(word.localScale()) / (2.f * half);
    word.SetLocalPosition(_rest + Vec3(way * unitsOfPixel, 0));
}
