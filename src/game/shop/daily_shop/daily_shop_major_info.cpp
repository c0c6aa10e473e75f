#include "game/shop/daily_shop/daily_shop_major_info.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/daily_shop/daily_shop_character_confirm_canvas.h"
#include "game/shop/daily_shop/daily_shop_data.h"
#include "game/shop/daily_shop/daily_shop_equip_confirm_canvas.h"
#include "game/shop/daily_shop/daily_shop_list_item.h"

namespace {

constexpr int kFirstSlot = 8;

template <class Screen>
void Close() {
    if (Screen::Exists()) Screen::instance().object().SetActive(false);
}

}  // namespace

void DailyShopMajorInfo::Describe(Fields& fields) {
    fields.Add<&DailyShopMajorInfo::remainTimeText, &DailyShopMajorInfo::itemRootObject,
               &DailyShopMajorInfo::dailyShopListItem1, &DailyShopMajorInfo::dailyShopListItem2>();
}

void DailyShopMajorInfo::RefreshInfo() {
    DailyShopData& shop = DailyShopData::instance();
    const bool first = dailyShopListItem1->RefreshInfo(shop.GetTodayShopData(kFirstSlot));
    const bool second = dailyShopListItem2->RefreshInfo(shop.GetTodayShopData(kFirstSlot + 1));
    itemRootObject->SetActive(first || second);
    _countdown.Start(shop.dailyShopSlotPurchasedResetTime);
}

void DailyShopMajorInfo::OnUpdate() {
    if (_countdown.IsRunning() && _countdown.Update(remainTimeText)) {
        _countdown.Stop();
        _needRefresh = true;
        Close<DailyShopCharacterConfirmCanvas>();
        Close<DailyShopEquipConfirmCanvas>();
    }
    if (!_needRefresh || !DailyShopData::instance().IsClearedShopSlotPurchasedInfo()) return;
    _needRefresh = false;
    CashShopCanvas::instance().RefreshDailyShopInfo();
}
