#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/rewards/daily_shop/daily_shop_data.h"

class DailyShopListItem;
class EquipListStatusInfo;
class Text;

/// Sells a tool of the daily shop, beside the one that is worn in its slot.
class DailyShopEquipConfirmCanvas final : public SceneInstance<DailyShopEquipConfirmCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<DailyShopListItem> dailyListItem;  ///< the offer, with the price to press
    Ref<Text> gradeText;
    Ref<Text> attackText;
    Ref<EquipListStatusInfo> materialSmallStatusInfo;

    void ShowCanvas(const DailyShopSlotInfo& dailyShopSlotInfo);
    void OnClickDetailButton();
    void OnClickOkButton();

private:
    void ReturnFromDetail();
    void OnRecvPurchaseDailyShopItem(const std::string& itemGrantString);

    DailyShopSlotInfo _slotInfo;
};
