/*
 * Shows the tool of an event's reward and brings it back after the detail view. ShowEquip follows
 * only if rewardView accepts the item.
 */
#include "game/lobby/events/cumulative_event_equip_info_canvas.h"

#include "engine/core/scene_object.h"
#include "game/lobby/reward_view.h"

void CumulativeEventEquipInfoCanvas::Describe(Fields& fields) {
    EquipOfferCanvas::Describe(fields);
    fields.Add<&CumulativeEventEquipInfoCanvas::rewardView>();
}

void CumulativeEventEquipInfoCanvas::ShowCanvas(const CumulativeEventData::EventRewardInfo& eventRewardInfo) {
    _slotInfo = eventRewardInfo;
    if (rewardView->ShowEquip(_slotInfo.vl1)) ShowEquip(_slotInfo.vl1);
}

void CumulativeEventEquipInfoCanvas::ReturnFromDetail() {
    object().SetActive(true);
    // Passes a temporary copy, because ShowCanvas assigns its argument to _slotInfo.
    ShowCanvas(CumulativeEventData::EventRewardInfo(_slotInfo));
}
