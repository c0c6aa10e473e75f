#pragma once
#include <array>
#include <map>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/ui/events/pointer_event.h"
#include "game/battle/input_processor.h"

class Rect;
enum class eInputType;

/// In pixels of the screen.
struct RoundButton {
    Vec2 middle{0};
    float radius = 0;
};

/// The whole screen as a joystick: it appears where a finger begins to drag, and steers two virtual axes. Everything
/// else that fingers do there is kept for the frame in which it happens; `CheckInput` asks for it.
class ScreenJoystick final : public SceneInstance<ScreenJoystick>, public PointerHandler, public DragTarget {
public:
    static void Describe(Fields& fields);

    // Set by the template. Lengths are units of the canvas.
    Ref<Rect> joystickImageTransform;
    Ref<Rect> centerImageTransform;
    Ref<Rect> centerRotationImageTransform;
    Ref<Rect> lineImageRectTransform;
    float centerRotationSlerpPower = 5;
    float lineStartOffset = 15;
    float lineEndOffset = 30;
    float moveDragThresholdLength = 25;
    std::string horizontalAxisName = "Horizontal";
    std::string verticalAxisName = "Vertical";

    /// Where the last tap ended, in pixels of the screen.
    Vec2 tabPosition{0};

    /// Whether that happened in this frame. Always false for what is no gesture.
    bool CheckInput(eInputType inputType) const;
    void HideJoystick();
    /// What the finger holds; without a radius while nobody steers.
    RoundButton GetKnob() const;
    void UpdateVirtualAxes(const Vec3& value);
    /// The drag has left the dead zone.
    bool CheckThreshold(const PointerEvent& event) const;
    InputProcessor& GetInputProcessor(int pointerId);
    void OnBeginDragJoystick(const PointerEvent& event);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    void OnDragJoystick(const PointerEvent& event);
    void OnEndDragJoystick(const PointerEvent& event);
    void ShowLine(const PointerEvent& event, const Vec2& way);
    void FadeWhileStill();
    bool CoversButton() const;
    /// Screen pixels for a unit of the canvas; 0 without a canvas, and then the joystick never shows.
    float scaleFactor() const;

    std::array<bool, 8> _touchEventResultList{};
    std::map<int, InputProcessor> _dicInputProcessor;
    std::map<int, PointerEvent> _drags;  // of each finger the last that was heard
    int _lastDragPointerId = -1;
    Quat _lastDirectionQuaternion = kNoRotation;
    float _secondsStill = 0;
};

/// Passes the touches of another part of the interface on to the joystick.
class ScreenJoystickEventHandler final : public Component, public PointerHandler, public DragTarget {
public:
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
};
