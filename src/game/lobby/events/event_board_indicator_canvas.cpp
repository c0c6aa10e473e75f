#include "game/lobby/events/event_board_indicator_canvas.h"

#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/lobby/events/cumulative_event_data.h"

void EventBoardIndicatorCanvas::Describe(Fields& fields) {
    CalloutCanvas::Describe(fields);
    fields.Add<&EventBoardIndicatorCanvas::OnClickEventButton>();
}

void EventBoardIndicatorCanvas::OnClickEventButton() {
    if (CumulativeEventData::instance().GetActiveEventCount() == 0) return ShowToast("LoginUI_NoActiveEvents");
    UIInstanceManager::instance().ShowCanvasAsync("CumulativeEventCanvas");
}
