/*
 * Shows the character from close by and hands drags to the character list, which does the turning.
 * The canvas is on the stack exactly between enabling and disabling.
 */
#include "game/screens/hero/character_info_detail_canvas.h"

#include "engine/core/scene_object.h"
#include "engine/ui/events/pointer_event.h"
#include "game/screens/character_list_canvas.h"
#include "game/screens/shared/sliding_back_button.h"
#include "game/shell/screens/stack_canvas.h"

namespace {

constexpr float kReturnSeconds = 0.25f;

}  // namespace

void CharacterInfoDetailCanvas::Describe(Fields& fields) {
    DetailShowCanvasBase::Describe(fields);
    using C = CharacterInfoDetailCanvas;
    fields("backButton", &C::backButton)("OnClickBackButton", &C::OnClickBackButton);
    fields("OnPointerDown", &C::OnPointerDown)("OnDragRect", &C::OnDragRect);
}

void CharacterInfoDetailCanvas::OnEnabled() {
    CenterOn();
    StackCanvas::Push(object());
}

void CharacterInfoDetailCanvas::OnDisabled() {
    StackCanvas::Pop(object());
}

void CharacterInfoDetailCanvas::OnClickBackButton() {
    // The button decides: only when `Press` returns true does the canvas hide, over a quarter of a
    // second.
    if (backButton->Press()) Hide(kReturnSeconds);
}

void CharacterInfoDetailCanvas::OnPointerDown(const PointerEvent&) {
    backButton->OnInput();
}

void CharacterInfoDetailCanvas::OnDragRect(const PointerEvent& event) {
    // A drag counts as input for the button too, not just the first touch.
    backButton->OnInput();
    CharacterListCanvas::instance().OnDragRect(event);
}
