/*
 * Shows the offers in slots 8 and 9 and counts down to the shop's reset. RefreshInfo sorts each
 * item under one of two roots and starts the countdown. OnUpdate notices its end, closes the
 * confirm windows, and asks the canvas for a refresh once the shop data has been cleared.
 */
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
    using D = DailyShopMajorInfo;
    fields.Add<&D::remainTimeText, &D::itemRootObject, &D::dailyShopListItem1, &D::dailyShopListItem2>();
    fields.AddOptional<&D::emptyRootObject>();
}

void DailyShopMajorInfo::RefreshInfo() {
    DailyShopData& shop = DailyShopData::instance();
    // Both roots start hidden, and a visible item switches on the one it lands in, so a root
    // without visible items stays off.
    itemRootObject->SetActive(false);
    emptyRootObject->SetActive(false);
    int slot = kFirstSlot;
    for (const Ref<DailyShopListItem>& item : {dailyShopListItem1, dailyShopListItem2}) {
        const bool isVisible = item->RefreshInfo(shop.GetTodayShopData(slot++));
        const bool isLast = isVisible && (item->IsCannotPurchase() || item->IsOnlyAStep());
        const Ref<SceneObject>& root = isLast ? emptyRootObject : itemRootObject;
        item->object().SetParent(root.Get(), false);
        // Going last under the new parent keeps the first item before the second when both share a
        // root.
        item->object().SetAsLastSibling();
        if (isVisible) root->SetActive(true);
    }
    _countdown.StartQuietly(shop.dailyShopSlotPurchasedResetTime);
}

void DailyShopMajorInfo::OnUpdate() {
    if (_countdown.IsRunning() && _countdown.Update(remainTimeText)) {
        _countdown.Stop();
        // The flag outlasts the stopped countdown, so later updates go on asking until the old
        // purchases are cleared; the refresh then runs once.
        _needRefresh = true;
        Close<DailyShopCharacterConfirmCanvas>();
        Close<DailyShopEquipConfirmCanvas>();
    }
    if (!_needRefresh || !DailyShopData::instance().IsClearedShopSlotPurchasedInfo()) return;
    _needRefresh = false;
    CashShopCanvas::instance().RefreshDailyShopInfo();
}
