/*
 * Keeps the event board's button golden only while a gift can be taken, and opens the event page
 * from it; with no active event a click brings a toast instead.
 */
#include "game/lobby/events/event_board_indicator_canvas.h"

#include "engine/ui/widgets/button_face.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/lobby/events/cumulative_event_data.h"
#include "game/lobby/events/event_board.h"

void EventBoardIndicatorCanvas::Describe(Fields& fields) {
    CalloutCanvas::Describe(fields);
    using E = EventBoardIndicatorCanvas;
    fields.Add<&E::face, &E::OnClickEventButton>();
}

void EventBoardIndicatorCanvas::OnUpdate() {
    CalloutCanvas::OnUpdate();
    // hasGift is asked rather than isCalling, so the button may be golden while the board's badge
    // is held back.
    face->flat = !EventBoard::IsShown() || !EventBoard::instance().hasGift();
}

void EventBoardIndicatorCanvas::OnClickEventButton() {
    if (CumulativeEventData::instance().GetActiveEventCount() == 0) return ShowToast("LoginUI_NoActiveEvents");
    UIInstanceManager::instance().ShowCanvasAsync("CumulativeEventCanvas");
}
