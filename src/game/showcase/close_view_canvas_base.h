#pragma once
#include "game/showcase/detail_show_canvas_base.h"

class SlidingBackButton;
struct PointerEvent;

/// Shows what stands on a stage from close by, to be turned around.
class CloseViewCanvasBase : public DetailShowCanvasBase {
public:
    static void Describe(Fields& fields);

    Ref<SlidingBackButton> backButton;
    float returnSeconds = 0.25f;  ///< in which the camera flies back

    void OnClickBackButton();
    void OnPointerDown(const PointerEvent& event);
    void OnDragRect(const PointerEvent& event);

    void OnEnabled() override;
    void OnUpdate() override { UpdateLerp(); }
    void OnDisabled() override;

protected:
    virtual void Turn(const PointerEvent& event) = 0;
};
