#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/shop/daily_shop/daily_shop_data.h"
#include "game/shop/daily_shop/equip_offer_canvas.h"

class DailyShopListItem;

/// Sells a tool of the daily shop.
class DailyShopEquipConfirmCanvas final : public SceneInstance<DailyShopEquipConfirmCanvas, EquipOfferCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<DailyShopListItem> dailyListItem;  ///< the offer, with the price to press

    void ShowCanvas(const DailyShopSlotInfo& dailyShopSlotInfo);
    void OnClickOkButton();

private:
    void ReturnFromDetail() override;
    void OnRecvPurchaseDailyShopItem(const std::string& itemGrantString);

    DailyShopSlotInfo _slotInfo;
};
