#include "game/battle/field/object_indicator_canvas.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/image.h"
#include "game/basics/current_scene.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/player_gauge_canvas.h"

namespace {

float PixelsOfUnit() {
    return std::min(float(Screen::size().x) / Canvas::kWidth, float(Screen::size().y) / Canvas::kHeight);
}

/// Pixels at the upper edge that belong to bars and buttons, and to a notice while there is one.
float TakenAbove() {
    constexpr float kBars = 155, kNotice = 320;
    const bool isNoticed = BattleToastCanvas::Exists() && BattleToastCanvas::instance().object().activeSelf();
    return (isNoticed ? kNotice : kBars) * PixelsOfUnit();
}

float HalfWidth(const SceneObject& box) {
    float width = box.Need<Rect>().width();
    for (const SceneObject* part : box.children())  // some are no wider than their text
        if (const Rect* rect = part->Get<Rect>()) width = std::max(width, rect->width());
    return width * box.transform.scale().x * 0.5f;
}

/// A box that would be cut by the edge of the picture moves over its target. It keeps below the bars as long as its
/// target is seen, and then rather before the target's feet than in its face. Below a lamp post other things stand.
Vec3 KeepInPicture(const Vec3& place, const Vec3& target, float targetHeight, const SceneObject& box) {
    constexpr float kMargin = 0.3f;
    const Camera* camera = Camera::main();
    if (!camera) return place;
    const float halfWidth = HalfWidth(box) + kMargin;

    Vec3 lowered = place;
    const float height = float(Screen::size().y);
    if (camera->WorldToScreenPoint(target).y <= height) {
        const float halfHeight = box.Get<Rect>()->height() * box.transform.scale().y * 0.5f;
        const auto top = [&] { return camera->WorldToScreenPoint(lowered + box.transform.up() * halfHeight).y; };
        const auto metre = [&] {
            return camera->WorldToScreenPoint(lowered + kForward).y - camera->WorldToScreenPoint(lowered).y;
        };
        float highest = height - TakenAbove();
        const float missing = std::max(top() - highest, 0.f);
        const Vec2 feet(camera->WorldToScreenPoint(target - kForward));
        const Vec2 head(camera->WorldToScreenPoint(target + kUp * targetHeight));
        const bool isAbove = std::fabs(place.x - target.x) < halfWidth;
        const float boxPixels = 2 * (top() - camera->WorldToScreenPoint(lowered).y);
        const float foot = camera->WorldToScreenPoint(target).y;
        const bool isSlim = boxPixels < (head.y - foot) / 2;  // leaves the light of a lamp post free
        if (isAbove && missing > 0 && top() - missing - boxPixels < head.y)
            highest = std::min(highest, isSlim ? foot + boxPixels : feet.y);
        constexpr int kSteps = 3;  // a metre is longer the nearer it is
        for (int i = 0; missing > 0 && i < kSteps; ++i) lowered -= kForward * ((top() - highest) / metre());
    }

    // The lower, the nearer and the larger.
    const float middle = camera->WorldToScreenPoint(lowered).x;
    const float halfPixels = camera->WorldToScreenPoint(lowered + kRight * halfWidth).x - middle;
    const float width = float(Screen::size().x);
    const float outside = 2 * halfPixels > width  // then it loses as little on either side
                              ? width / 2 - middle
                              : std::max(halfPixels - middle, 0.f) - std::max(middle + halfPixels - width, 0.f);
    constexpr float kFarthest = 3;  // half widths; what is further away is no longer meant
    return lowered + kRight * std::clamp(outside / halfPixels, -kFarthest, kFarthest) * halfWidth;
}

/// The nearer the camera comes, the larger it gets: what no longer fits between the edges stops growing.
void KeepItsEnds(Transform& box) {
    constexpr float kMargin = 14;
    const Camera* camera = Camera::main();
    if (!camera) return;
    const Vec3 place = box.position();
    const float half = HalfWidth(box.object()) / box.localScale().x;
    const float pixels = camera->WorldToScreenPoint(place + kRight * half).x - camera->WorldToScreenPoint(place).x;
    const float room = float(Screen::size().x) / 2 - kMargin * PixelsOfUnit();
    if (pixels > 0) box.SetLocalScale(Vec3(std::min(room / pixels, 1.f)));
}

/// Who stands below it sees his health, as long as there is room above.
Vec3 LeaveHealthFree(const Vec3& place, const SceneObject& box) {
    const Camera* camera = Camera::main();
    if (!camera) return place;
    const float halfHeight = box.Need<Rect>().height() * box.transform.scale().y * 0.5f;
    const Vec2 middle(camera->WorldToScreenPoint(place));
    const Vec2 corner(camera->WorldToScreenPoint(place + kRight * HalfWidth(box) + box.transform.up() * halfHeight));
    const float room = float(Screen::size().y) - TakenAbove() - corner.y;
    const float missing = std::min(PlayerGaugeCanvas::WayUp(middle, corner - middle), room);
    if (missing <= 0) return place;
    return place + kForward * (missing / (camera->WorldToScreenPoint(place + kForward).y - middle.y));
}

/// Who walks on may still want to press it, and whoever reads it sees it whole: the lower edge takes such a box along,
/// and leaves it only far behind. The thumb's button and that which changes heroes keep their corners, the menu of the
/// Landing and what stands beside it the whole edge.
void TakeAlong(Transform& box, const Vec3& desired, float takenBelow) {
    constexpr float kUsualMargin = 20, kMenu = 124, kCorner = 160, kHeroes = 260, kOverHeroes = 140;
    constexpr float kFarthest = 8, kFarthestToRead = 6;
    const Camera* camera = Camera::main();
    if (!camera) return;
    const bool isPressed = box.object().GetInChildren<Button>() || box.object().GetInChildren<Collider>();
    const Vec3 place = box.position();
    const float halfHeight = box.object().Need<Rect>().height() * box.scale().y * 0.5f;
    const float bottom = camera->WorldToScreenPoint(place - box.up() * halfHeight).y;
    const float metre = camera->WorldToScreenPoint(place + kForward).y - camera->WorldToScreenPoint(place).y;
    const Vec3 side = kRight * HalfWidth(box.object());
    const float left = camera->WorldToScreenPoint(place - side).x, right = camera->WorldToScreenPoint(place + side).x;
    const float unit = PixelsOfUnit();
    const float margin = right > float(Screen::size().x) - kCorner * unit ? kCorner
                         : CurrentScene::IsInLobby()                      ? kMenu
                         : left < kHeroes * unit                          ? kOverHeroes
                                                                          : kUsualMargin;
    const Area& corner = ObjectIndicatorCanvas::takenInCorner;
    const float taken =
        std::max(takenBelow, ObjectIndicatorCanvas::hasWordsInCorner || right > corner.min.x ? corner.max.y : 0);
    const float missing = (std::max(margin * unit, taken) - bottom) / metre;
    const float most = desired.z + (isPressed ? kFarthest : kFarthestToRead) - place.z;
    if (missing > 0 && most > 0) box.SetPosition(place + kForward * std::min(missing, most));
}

}  // namespace

void ObjectIndicatorCanvas::Describe(Fields& fields) {
    using O = ObjectIndicatorCanvas;
    fields.AddOptional<&O::targetTransform>();
    fields.Add<&O::contentGroupRectTransform, &O::bottomLineImageRectTransform, &O::bottomLeftEndRectTransform,
               &O::bottomRightEndRectTransform, &O::lineImageRectTransform, &O::lineImage, &O::lineOffset,
               &O::contentOffset, &O::rightPosition, &O::useTweenOutBack, &O::useLeftRightSwapByAxisX,
               &O::leftRightSwapThreshold, &O::swapSuppressingRange>();
}

Ref<ObjectIndicatorCanvas> ObjectIndicatorCanvas::Place(const Ref<SceneObject>& prefab,
                                                        const Ref<SceneObject>& target) {
    const Ref<SceneObject> placed = UIInstanceManager::instance().GetCachedObject(prefab, nullptr);
    const Ref<ObjectIndicatorCanvas> canvas = placed->Get<ObjectIndicatorCanvas>();
    canvas->targetTransform = target;
    return canvas;
}

void ObjectIndicatorCanvas::InitializeTarget(SceneObject* target) {
    if (!target) return;
    targetTransform = _prevTargetTransform = target;
    GetTargetHeightAndRadius(*target);
    if (useLeftRightSwapByAxisX) {
        UpdateTargetPosition();
        UpdateLeftRightSwapByAxisX();
    }
    bottomLineImageRectTransform->SetPivot({rightPosition ? 0 : 1, bottomLineImageRectTransform->pivot().y});
    _immediatelyUpdate = true;
    _lastRightPosition = rightPosition;
}

void ObjectIndicatorCanvas::GetTargetHeightAndRadius(const SceneObject& target) {
    const Collider* collider = target.GetInChildren<Collider>();
    if (!collider) return;
    _targetHeight = ColliderUtil::GetHeight(collider);
    _targetRadius = ColliderUtil::GetRadius(collider);
}

void ObjectIndicatorCanvas::UpdateObjectIndicator() {
    if (targetTransform && targetTransform != _prevTargetTransform) InitializeTarget(targetTransform.Get());
    UpdateTargetPosition();
    UpdateTextImagePosition();
    if (useLeftRightSwapByAxisX) UpdateLeftRightSwapByAxisX();
}

void ObjectIndicatorCanvas::UpdateTargetPosition() {
    if (targetTransform) _targetPrevPosition = targetTransform->transform.position();
}

/// On the side where the picture has more room, so that it need not move over its target.
void ObjectIndicatorCanvas::UpdateLeftRightSwapByAxisX() {
    constexpr float kEitherWay = 0.05f;
    const Camera* camera = Camera::main();
    if (!camera) return;
    const float aside = camera->WorldToScreenPoint(_targetPrevPosition).x / float(Screen::size().x) - 0.5f;
    if (std::fabs(aside) <= kEitherWay || rightPosition == (aside < 0)) return;
    rightPosition = aside < 0;
    _immediatelyUpdate = true;  // it would slide over its target, which may have to be tapped
}

void ObjectIndicatorCanvas::UpdateTextImagePosition() {
    if (!targetTransform) return;
    if (CustomFollowCamera::Exists() && !CustomFollowCamera::instance().enabled()) {  // the picture shows a stage
        _immediatelyUpdate = true;
        return;
    }
    const float height = _targetPrevPosition.y + _targetHeight + lineOffset.y;
    const float side = _lastRightPosition ? 1 : -1;
    lineImageRectTransform->transform().SetPosition(
        {_targetPrevPosition.x + side * (_targetRadius + lineOffset.x), height, _targetPrevPosition.z});

    Transform& box = contentGroupRectTransform->transform();
    // Not even for a moment below a notice or the bars, also when its words make it larger.
    const float taken = TakenAbove() + contentGroupRectTransform->height();
    if (taken > std::exchange(_takenAbove, taken)) _immediatelyUpdate = true;
    const Vec3 desired = LeaveHealthFree(
        KeepInPicture(FindContentPosition(height), _targetPrevPosition, _targetHeight, box.object()), box.object());
    if (std::exchange(_immediatelyUpdate, false)) {
        _tween.Kill();
        box.SetPosition(desired);
        _immediatelyAlphaDistance = std::fabs(desired.x - _targetPrevPosition.x);
    } else {
        SetTargetPosition(desired);
    }
    TakeAlong(box, desired, takenBelow);
    KeepItsEnds(box);
    TurnLineToBox();
    // The line goes over to the other side once the box has passed the target.
    const float passed = box.position().x - _targetPrevPosition.x;
    if (_lastRightPosition ? passed < 0 : passed > 0) _lastRightPosition = rightPosition;
    if (useLeftRightSwapByAxisX) FadeLineWhileCrossing();
}

Vec3 ObjectIndicatorCanvas::FindContentPosition(float height) const {
    float anchorX = _targetPrevPosition.x;
    if (useLeftRightSwapByAxisX && CustomFollowCamera::Exists()) {
        const CustomFollowCamera& camera = CustomFollowCamera::instance();
        const float margin = leftRightSwapThreshold + swapSuppressingRange;
        anchorX = rightPosition ? std::min(anchorX, camera.cachedQuadRight() - margin)
                                : std::max(anchorX, camera.cachedQuadLeft() + margin);
    }
    const float halfWidth =
        contentGroupRectTransform->width() * contentGroupRectTransform->transform().scale().x * 0.5f;
    const float aside = contentOffset.x + _targetRadius + lineOffset.x + halfWidth;
    return {anchorX + (rightPosition ? aside : -aside), height + contentOffset.y,
            _targetPrevPosition.z + contentOffset.z};
}

void ObjectIndicatorCanvas::TurnLineToBox() {
    Transform& line = lineImageRectTransform->transform();
    const SceneObject& end = _lastRightPosition ? *bottomLeftEndRectTransform : *bottomRightEndRectTransform;
    const Vec3 way = end.transform.position() - line.position();
    line.SetRotation(LookRotation(way) * AngleAxis(90, kRight));
    lineImageRectTransform->SetHeight(Length(way) / line.scale().y);
}

void ObjectIndicatorCanvas::FadeLineWhileCrossing() {
    const float away = std::fabs(contentGroupRectTransform->transform().position().x - _targetPrevPosition.x);
    const float full = _immediatelyAlphaDistance - 0.5f;
    const float part = away >= full ? 1 : Clamp01(away / full);
    lineImage->color.a = part * part;
}

void ObjectIndicatorCanvas::SetTargetPosition(const Vec3& desiredPosition) {
    Transform& box = contentGroupRectTransform->transform();
    const bool isTweening = !_tween.IsDone() && desiredPosition == _lastTweenDesiredPosition;
    constexpr float kFar = 2;
    if (isTweening) return;
    if (!useTweenOutBack || SquaredLength(desiredPosition - box.position()) < kFar * kFar) {
        _tween.Kill();
        return box.SetPosition(Lerp(box.position(), desiredPosition, 5 * Time::delta()));
    }
    _tween.Kill();
    _tween = Tween::Move(contentGroupRectTransform->object(), desiredPosition, 1.2f).SetEase(eEase::OutBack, 2);
    _lastTweenDesiredPosition = desiredPosition;
}
