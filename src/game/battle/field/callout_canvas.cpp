/*
 * Shows the button of a callout a moment after its canvas is enabled or was hidden, and moves the
 * plate aside so that the hero stays visible. Each update first counts the delay down, then lets
 * the callout press its own button if a visit to its target is waiting. That visit is shared by
 * all callouts, and the one whose target it names takes it. The shift comes in the late update,
 * after the base class has done its part.
 */
#include "game/battle/field/callout_canvas.h"

#include <algorithm>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"
#include "game/battle/hero_picture.h"

namespace {

constexpr float kAppearDelay = 0.15f;

Area PixelsOf(const Rect& plate, const Camera& camera) {
    const auto pixel = [&](const Vec2& corner) {
        return Vec2(camera.WorldToScreenPoint(plate.transform().TransformPoint({corner, 0})));
    };
    return {pixel(plate.area().min), pixel(plate.area().max)};
}

struct Visitor {
    Ref<SceneObject> thing;
    double until = 0;
};

Visitor& LastVisitor() {
    static Visitor s_visitor;
    return s_visitor;
}

}  // namespace

void CalloutCanvas::Describe(Fields& fields) {
    ObjectIndicatorCanvas::Describe(fields);
    fields.Add<&CalloutCanvas::buttonRootObject>();
}

void CalloutCanvas::OnEnabled() {
    ObjectIndicatorCanvas::OnEnabled();
    _appearRemainTime = kAppearDelay;
}

// The button comes back by itself after 0.15 seconds, so whoever wants it gone for longer has to
// call this again before that.
void CalloutCanvas::HideForNow() {
    buttonRootObject->SetActive(false);
    _appearRemainTime = kAppearDelay;
}

void CalloutCanvas::OnUpdate() {
    if (_appearRemainTime > 0) {
        _appearRemainTime -= Time::delta();
        if (_appearRemainTime > 0) return;
        buttonRootObject->SetActive(true);
    }
    WelcomeVisitor();
}

void CalloutCanvas::Visit(const Ref<SceneObject>& thing) {
    constexpr double kPatience = 1;  // its callout may still have to be read
    // One visit can wait at a time: a later one replaces it.
    LastVisitor() = {thing, Time::now() + kPatience};
}

bool CalloutCanvas::IsAnyOver(const Rect& plate) {
    const Camera* camera = Camera::main();
    return camera && std::ranges::any_of(Canvas::all(), [&](const Canvas* canvas) {
               const CalloutCanvas* callout = canvas->activeAndEnabled() ? canvas->Get<CalloutCanvas>() : nullptr;
               return callout && callout->buttonRootObject->activeSelf() &&
                      Overlap(PixelsOf(*callout->contentGroupRectTransform, *camera), PixelsOf(plate, *camera));
           });
}

void CalloutCanvas::WelcomeVisitor() {
    Visitor& visitor = LastVisitor();
    if (!visitor.thing || visitor.thing != targetTransform) return;
    const bool isThere = Time::now() < visitor.until;
    // The visit is used up before the click, and also when it came too late, so it cannot press
    // the button twice.
    visitor.thing = nullptr;
    if (isThere && IsMeantByTap()) buttonRootObject->GetInChildren<Button>()->Click();
}

void CalloutCanvas::OnLateUpdate() {
    ObjectIndicatorCanvas::OnLateUpdate();
    LeaveHeroFree();
}

/// Whoever stands where it would be is seen whole: it goes to the side of him that is nearer, or before his feet.
void CalloutCanvas::LeaveHeroFree() {
    const Camera* camera = Camera::main();
    const std::vector<Area> hero = HeroPicture();
    if (!camera || hero.empty()) return;
    Transform& box = contentGroupRectTransform->transform();
    const Area seen = PixelsOf(*contentGroupRectTransform, *camera);
    if (std::ranges::none_of(hero, [&](const Area& part) { return Overlap(seen, part); })) return;
    Area figure = hero.front();
    for (const Area& part : hero) figure = {glm::min(figure.min, part.min), glm::max(figure.max, part.max)};
    const Area picture{{0, takenBelow}, Vec2(Screen::size())};
    Vec2 way(0);
    // Right, left and down compete by length: a hero from 400 to 500 pixels across and a plate
    // from 450 to 650 give 50 to the right or 250 to the left, so right wins if it fits. When none
    // fits, way stays zero and the box keeps its place.
    for (const Vec2& other :
         {Vec2(figure.max.x - seen.min.x, 0), Vec2(figure.min.x - seen.max.x, 0), Vec2(0, figure.min.y - seen.max.y)})
        if (picture.Contains(seen.min + other) && picture.Contains(seen.max + other) &&
            !Overlap({seen.min + other, seen.max + other}, takenInCorner) &&
            (way == Vec2(0) || glm::length(other) < glm::length(way)))
            way = other;
    const Vec3 place = box.position();
    const Vec2 from(camera->WorldToScreenPoint(place));
    // How many pixels one world unit covers here turns the way back into the scene: 50 pixels at
    // 100 a unit are half a unit along kRight.
    const float across = camera->WorldToScreenPoint(place + kRight).x - from.x;
    const float along = camera->WorldToScreenPoint(place + kForward).y - from.y;
    box.SetPosition(place + kRight * (way.x / across) + kForward * (way.y / along));
}

void CalloutCanvas::OnDisabled() {
    // Hidden now, the button does not flash up when the canvas is enabled again, but waits out the
    // delay.
    if (buttonRootObject) buttonRootObject->SetActive(false);
}
