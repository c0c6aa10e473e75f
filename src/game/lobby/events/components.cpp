#include "game/lobby/events/components.h"

#include "engine/core/registration.h"
#include "game/lobby/balance/balance_select_canvas.h"
#include "game/lobby/balance_canvas.h"
#include "game/lobby/event_board.h"
#include "game/lobby/events/cumulative_event_canvas.h"
#include "game/lobby/events/cumulative_event_equip_info_canvas.h"
#include "game/lobby/events/cumulative_event_image_prefab_info.h"
#include "game/lobby/events/cumulative_event_list_item.h"
#include "game/lobby/events/event_board_indicator_canvas.h"
#include "game/lobby/research/research_canvas.h"
#include "game/lobby/research/research_objects.h"
#include "game/lobby/research_info_growth_canvas.h"
#include "game/lobby/support/support_canvases.h"
#include "game/shell/dialogs/delayed_loading_canvas.h"
#include "game/state/account_news.h"
#include "game/state/waiting_network_canvas.h"

void AddLobbyEventComponents(ComponentRegistry& registry) {
    registry.Add<BalanceCanvas>();
    registry.Add<BalanceSelectCanvas>();
    registry.Add<CumulativeEventCanvas>();
    registry.Add<CumulativeEventData>();
    registry.Add<CumulativeEventEquipInfoCanvas>();
    registry.Add<CumulativeEventImagePrefabInfo>();
    registry.Add<CumulativeEventListItem>();
    registry.Add<EventBoard>();
    registry.Add<EventBoardIndicatorCanvas>();
    registry.Add<ResearchCanvas>();
    registry.Add<ResearchInfoGrowthCanvas>();
    registry.Add<ResearchObjects>();
    registry.Add<SupportCanvasListItem>();
    registry.Add<SupportListCanvas>();
    registry.Add<SupportReadCanvas>();
    registry.Add<SupportWriteCanvas>();

    AccountNews::login.Add([](const Json& payload, bool) {
        CumulativeEventData::instance().OnRecvCumulativeEventData(payload["TitleData"], payload["UserReadOnlyData"]);
    });
    AccountNews::newDay.Add([] { CumulativeEventData::instance().ResetEventInfo(); });
    AccountNews::inquiriesChanged.Add([] {
        if (SupportListCanvas::IsShown() && !WaitingNetworkCanvas::IsShow() && !DelayedLoadingCanvas::IsShow())
            SupportListCanvas::instance().RefreshGrid();
    });
}
