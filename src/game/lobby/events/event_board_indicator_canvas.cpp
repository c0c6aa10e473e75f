#include "game/lobby/events/event_board_indicator_canvas.h"

#include "game/lobby/cumulative_event_data.h"
#include "game/screens/shared/messages.h"
#include "game/shell/screens/ui_instance_manager.h"

void EventBoardIndicatorCanvas::Describe(Fields& fields) {
    CalloutCanvas::Describe(fields);
    fields.Add<&EventBoardIndicatorCanvas::OnClickEventButton>();
}

void EventBoardIndicatorCanvas::OnClickEventButton() {
    if (CumulativeEventData::instance().GetActiveEventCount() == 0) return ShowToast("LoginUI_NoActiveEvents");
    UIInstanceManager::instance().ShowCanvasAsync("CumulativeEventCanvas");
}
