#pragma once
#include "engine/core/component.h"
#include "engine/core/event.h"
#include "engine/core/math.h"
#include "engine/core/ref.h"
#include "engine/ui/events/pointer_event.h"

class Button;
class Fields;

/// Lets a button or toggle shrink under the finger and jump when it is clicked.
class ButtonScale final : public Component, public PointerHandler {
public:
    static void Describe(Fields& fields);

    float downScale = 0.9f;
    float clickScale = 1.1f;
    float clickAnimationDuration = 0.2f;
    /// A part that keeps its size.
    Ref<SceneObject> adjustRectTransform;
    Event<> onCompleteAnimation;
    /// Nothing else can be touched until the jump is over.
    bool lockCanvasInputInAnimation = false;

    void OnCreated() override;
    void OnUpdate() override;
    void OnDisabled() override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnPointerEnter(const PointerEvent& event) override;

private:
    void OnClick();
    void EndClick();
    void ShowScale(const Vec3& scale);

    Ref<Button> _button;
    Vec3 _defaultLocalScale{1};
    Vec3 _adjustScale{1};
    bool _pressed = false;
    bool _left = false;
};
