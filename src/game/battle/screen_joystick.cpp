/*
 * Turns fingers on the screen into a direction on two virtual axes and into gestures that others
 * can ask for. The event handlers at the end pass each pointer event to the one ScreenJoystick,
 * which gives it to that finger's InputProcessor and, for drags, to the stick itself. Gestures set
 * flags that last until OnLateUpdate, so they must be asked for within the same frame. Of several
 * dragging fingers one steers, while the latest event of each is kept in _drags so that another
 * can take over.
 */
#include "game/battle/screen_joystick.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/input/input.h"
#include "engine/input/virtual_axes.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/events/event_system.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"
#include "game/battle/action_controller.h"

namespace {

// Must be lower than every real pointer id, because ids are compared with it by size.
constexpr int kNoPointer = -1;
// It lies over the fight, so it steps back while the finger rests.
constexpr float kSecondsUntilStill = 0.35f, kStillAlpha = 0.22f, kSecondsOfFading = 0.3f;

void Show(const Ref<Rect>& image, bool show) {
    if (image) image->object().SetActive(show);
}

// Searches the parents too, so that a label or picture inside a button counts as the button.
bool IsButtonAt(const Vec2& pixel) {
    const SceneObject* below = EventSystem::ObjectAt(pixel);
    return below && below->GetInParents<Button>();
}

void ShowAt(const Ref<Rect>& image, const Vec2& pixel) {
    if (image) image->transform().SetPosition({pixel, 0});
    Show(image, true);
}

}  // namespace

void ScreenJoystick::Describe(Fields& fields) {
    fields.Add<&ScreenJoystick::joystickImageTransform, &ScreenJoystick::centerImageTransform>();
    fields.AddOptional<&ScreenJoystick::centerRotationImageTransform>();
    fields
        .Add<&ScreenJoystick::lineImageRectTransform, &ScreenJoystick::centerRotationSlerpPower,
             &ScreenJoystick::lineStartOffset, &ScreenJoystick::lineEndOffset, &ScreenJoystick::moveDragThresholdLength,
             &ScreenJoystick::horizontalAxisName, &ScreenJoystick::verticalAxisName>();
}

void ScreenJoystick::OnEnabled() {
    VirtualAxes::Register(horizontalAxisName);
    VirtualAxes::Register(verticalAxisName);
}

void ScreenJoystick::OnDisabled() {
    VirtualAxes::Remove(horizontalAxisName);
    VirtualAxes::Remove(verticalAxisName);
    // The end of a running drag will not come any more.
    HideJoystick();
    _drags.clear();
    _lastDragPointerId = kNoPointer;
}

// Relies on the order of the enum: what lies outside Tab to Release is answered with false before
// it could be used as an index.
bool ScreenJoystick::CheckInput(eInputType inputType) const {
    const bool isGesture = inputType >= eInputType::Tab && inputType <= eInputType::Release;
    return isGesture && _touchEventResultList[std::size_t(inputType)];
}

// Creates the processor at a finger's first event and connects its actions just that once; later
// events with the same id find it ready.
InputProcessor& ScreenJoystick::GetInputProcessor(int pointerId) {
    const auto [found, isNew] = _dicInputProcessor.try_emplace(pointerId);
    InputProcessor& processor = found->second;
    if (isNew) {
        const auto set = [this](eInputType type) { return [this, type] { _touchEventResultList[int(type)] = true; }; };
        processor.tabAction = [this](const Vec2& position) {
            _touchEventResultList[int(eInputType::Tab)] = true;
            tabPosition = position;
        };
        processor.doubleTabAction = set(eInputType::DoubleTab);
        processor.holdAction = set(eInputType::Hold);
        processor.swipeAction = set(eInputType::Swipe);
        processor.pressAction = set(eInputType::Press);
        processor.releaseAction = set(eInputType::Release);
    }
    return processor;
}

void ScreenJoystick::OnPointerDown(const PointerEvent& event) {
    GetInputProcessor(event.id).OnPointerDown(event);
}

void ScreenJoystick::OnPointerUp(const PointerEvent& event) {
    GetInputProcessor(event.id).OnPointerUp(event);
}

void ScreenJoystick::OnBeginDrag(const PointerEvent& event) {
    GetInputProcessor(event.id).OnBeginDrag(event);
    OnBeginDragJoystick(event);
}

// Only remembers the finger. The stick appears with a later drag event, once the threshold is
// passed.
void ScreenJoystick::OnBeginDragJoystick(const PointerEvent& event) {
    _drags[event.id] = event;
}

void ScreenJoystick::OnDrag(const PointerEvent& event) {
    GetInputProcessor(event.id).OnDrag(event);
    OnDragJoystick(event);
}

void ScreenJoystick::OnEndDrag(const PointerEvent& event) {
    GetInputProcessor(event.id).OnEndDrag(event);
    OnEndDragJoystick(event);
}

// The threshold is in canvas units and the positions are in pixels: 10 units at a scale of 1.5 are
// 15 pixels. Without a canvas the scale is 0 and no drag begins, which also keeps ShowLine from
// dividing by 0.
bool ScreenJoystick::CheckThreshold(const PointerEvent& event) const {
    const float scale = scaleFactor();
    return scale > 0 && glm::distance(event.position, event.pressPosition) >= moveDragThresholdLength * scale;
}

void ScreenJoystick::UpdateVirtualAxes(const Vec3& value) {
    VirtualAxes::Set(horizontalAxisName, value.x);
    VirtualAxes::Set(verticalAxisName, value.y);
}

void ScreenJoystick::HideJoystick() {
    for (const Ref<Rect>& image :
         {joystickImageTransform, centerImageTransform, centerRotationImageTransform, lineImageRectTransform})
        Show(image, false);
}

// Middle and radius in pixels, or an empty one while the stick is hidden. A width of 120 at a
// scale of 1.5 gives a radius of 90.
RoundButton ScreenJoystick::GetKnob() const {
    if (!joystickImageTransform || !joystickImageTransform->object().activeInHierarchy()) return {};
    return {Vec2(joystickImageTransform->transform().position()), joystickImageTransform->width() / 2 * scaleFactor()};
}

void ScreenJoystick::OnDragJoystick(const PointerEvent& event) {
    // Stored before the decision below, so that a finger which doesn't steer now can later go on
    // from where it really is.
    _drags[event.id] = event;
    // The threshold counts only while nobody steers; after that the finger may come back close to
    // its start. A higher id takes over at once, a lower one is ignored: while 1 steers, 0 is
    // merely remembered.
    if (_lastDragPointerId == kNoPointer ? !CheckThreshold(event) : event.id < _lastDragPointerId) return;
    const Vec2 way = event.position - event.pressPosition;
    // The axes get whole pixels, not a value from -1 to 1: a way of (12.7, -3.4) becomes 12 and
    // -3.
    UpdateVirtualAxes({glm::trunc(way), 0});
    ShowAt(joystickImageTransform, event.position);
    ShowAt(centerImageTransform, event.pressPosition);
    ShowAt(centerRotationImageTransform, event.pressPosition);
    // The angle is 0 for straight up and grows to the left: a way to the right gives -90 degrees.
    _lastDirectionQuaternion = AngleAxis(std::atan2(-way.x, way.y) / kDegrees, kForward);
    ShowLine(event, way);
    _secondsStill = 0;
    _lastDragPointerId = event.id;
}

void ScreenJoystick::ShowLine(const PointerEvent& event, const Vec2& way) {
    if (!lineImageRectTransform) return;
    const float scale = scaleFactor();
    // In canvas units: 150 pixels at a scale of 1.5 are 100, and offsets of 20 and 30 leave a line
    // of 50. If nothing is left, the line is hidden.
    const float length = glm::length(way) / scale - std::max(lineStartOffset, 0.f) - std::max(lineEndOffset, 0.f);
    if (length > 0) {
        lineImageRectTransform->SetHeight(length);
        lineImageRectTransform->transform().SetRotation(_lastDirectionQuaternion);
        ShowAt(lineImageRectTransform, event.pressPosition + Normalize(way) * lineStartOffset * scale);
    } else {
        Show(lineImageRectTransform, false);
    }
}

void ScreenJoystick::OnEndDragJoystick(const PointerEvent& event) {
    _drags.erase(event.id);
    // A lower id wasn't steering, so its end changes nothing for the one who is.
    if (event.id < _lastDragPointerId) return;
    UpdateVirtualAxes(Vec3(0));
    HideJoystick();
    // Has to be reset before another finger is resumed: if 1 has ended and 0 remains, 0 would be
    // refused as the lower id. The highest remaining id is tried, and it must pass the threshold
    // again.
    _lastDragPointerId = kNoPointer;
    // A thumb that has been on it all the time steers again, also while it rests.
    if (!_drags.empty()) OnDragJoystick(PointerEvent(_drags.rbegin()->second));
}

// Pixels per canvas unit.
float ScreenJoystick::scaleFactor() const {
    const Canvas* canvas = object().GetInParents<Canvas>();
    return canvas ? canvas->scaleFactor() : 0;
}

void ScreenJoystick::OnUpdate() {
    for (auto& [pointerId, processor] : _dicInputProcessor) processor.Update();
    FadeWhileStill();
    if (!centerRotationImageTransform || !centerRotationImageTransform->object().activeInHierarchy()) return;
    Transform& ring = centerRotationImageTransform->transform();
    // Turns by a share of what is left: at 60 frames a second and a power of 6 that is a tenth per
    // frame, so it starts fast and ends softly.
    ring.SetRotation(Slerp(ring.rotation(), _lastDirectionQuaternion, Time::delta() * centerRotationSlerpPower));
}

// Each accepted drag event sets the seconds back to 0, which brings full strength back at the next
// update. The fade moves by 1 in 0.3 seconds, so from 1 down to 0.22 it takes about 0.23. Over a
// button the stick vanishes at once.
void ScreenJoystick::FadeWhileStill() {
    auto* images = Get<CanvasGroup>();
    if (!images) return;
    _secondsStill += Time::delta();
    if (CoversButton())
        images->alpha = 0;
    else if (_secondsStill <= kSecondsUntilStill)
        images->alpha = 1;
    else
        images->alpha = MoveTowards(images->alpha, kStillAlpha, Time::delta() / kSecondsOfFading);
}

// Tests the left and right ends of both discs, so a button that lies only under the middle doesn't
// count.
bool ScreenJoystick::CoversButton() const {
    const auto covers = [&](const Ref<Rect>& image) {
        if (!image || !image->object().activeInHierarchy()) return false;
        const Vec2 middle = image->transform().position(), side{image->width() / 2 * scaleFactor(), 0};
        return IsButtonAt(middle - side) || IsButtonAt(middle + side);
    };
    return covers(joystickImageTransform) || covers(centerImageTransform);
}

void ScreenJoystick::OnLateUpdate() {
    // Late in the frame, when whoever asks during the updates has had the chance to see the flags.
    _touchEventResultList.fill(false);
    if (_drags.empty() || Input::fingerCount() > 0) return;
    // The end of a drag got lost.
    UpdateVirtualAxes(Vec3(0));
    HideJoystick();
    _drags.clear();
    _lastDragPointerId = kNoPointer;
}

// The handler keeps nothing itself, so several objects on the screen can feed the same stick.
void ScreenJoystickEventHandler::OnPointerDown(const PointerEvent& event) {
    ScreenJoystick::instance().OnPointerDown(event);
}

void ScreenJoystickEventHandler::OnPointerUp(const PointerEvent& event) {
    ScreenJoystick::instance().OnPointerUp(event);
}

void ScreenJoystickEventHandler::OnBeginDrag(const PointerEvent& event) {
    ScreenJoystick::instance().OnBeginDrag(event);
}

void ScreenJoystickEventHandler::OnDrag(const PointerEvent& event) {
    ScreenJoystick::instance().OnDrag(event);
}

void ScreenJoystickEventHandler::OnEndDrag(const PointerEvent& event) {
    ScreenJoystick::instance().OnEndDrag(event);
}
