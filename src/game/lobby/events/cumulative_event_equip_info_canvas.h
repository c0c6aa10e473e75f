/*
 * Declares the view of a reward's tool, built on EquipOfferCanvas.
 */
#pragma once
#include "engine/core/instances.h"
#include "game/lobby/events/cumulative_event_data.h"
#include "game/shop/daily_shop/equip_offer_canvas.h"

class RewardView;

/// Looks at a tool that an event gives.
class CumulativeEventEquipInfoCanvas final : public SceneInstance<CumulativeEventEquipInfoCanvas, EquipOfferCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<RewardView> rewardView;

    void ShowCanvas(const CumulativeEventData::EventRewardInfo& eventRewardInfo);

private:
    void ReturnFromDetail() override;

    // A copy, so that returning from the detail view does not depend on the event data's own rows,
    // which can be replaced meanwhile.
    CumulativeEventData::EventRewardInfo _slotInfo;
};
