/*
 * Ties the camera flight of the base class to the life of a screen: enabling flies in and pushes
 * the screen on the stack, disabling pops it. Touches and drags are reported to the back button,
 * and a drag also goes to the subclass through Turn.
 */
#include "game/showcase/close_view_canvas_base.h"

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"
#include "engine/ui/events/pointer_event.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/showcase/sliding_back_button.h"

void CloseViewCanvasBase::Describe(Fields& fields) {
    DetailShowCanvasBase::Describe(fields);
    using C = CloseViewCanvasBase;
    fields.Add<&C::backButton, &C::returnSeconds, &C::OnClickBackButton, &C::OnPointerDown, &C::OnDragRect>();
}

void CloseViewCanvasBase::OnEnabled() {
    CenterOn();
    StackCanvas::Push(object());
}

void CloseViewCanvasBase::OnDisabled() {
    StackCanvas::Pop(object());
}

void CloseViewCanvasBase::OnClickBackButton() {
    // Hide only starts the flight back. The screen switches itself off when UpdateLerp has
    // arrived, and that in turn runs OnDisabled.
    if (backButton->Press()) Hide(returnSeconds);
}

void CloseViewCanvasBase::OnPointerDown(const PointerEvent&) {
    backButton->OnInput();
}

void CloseViewCanvasBase::OnDragRect(const PointerEvent& event) {
    backButton->OnInput();
    Turn(event);
}
