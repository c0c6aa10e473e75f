/*
 * Shows the free item of the current day and gives it out. RefreshInfo draws what DailyShopData
 * holds, and a click goes through Take to the back end and then back to RefreshInfo. Take is
 * static and reports through a callback, so it can be used without any such widget.
 */
#include "game/shop/daily_shop/daily_free_item.h"

#include "data/text_format.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/account_news.h"
#include "game/account/play_fab_api_manager.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/dialogs/messages.h"
#include "game/shop/currency_reveal.h"
#include "game/shop/daily_shop/daily_shop_data.h"

void DailyFreeItem::Describe(Fields& fields) {
    fields.Add<&DailyFreeItem::iconTweenAnimation, &DailyFreeItem::goldIconObject, &DailyFreeItem::diaIconObject,
               &DailyFreeItem::energyIconObject, &DailyFreeItem::countText, &DailyFreeItem::freeText,
               &DailyFreeItem::completeText, &DailyFreeItem::alarmRootTransform, &DailyFreeItem::OnClickButton>();
    fields.AddOptional<&DailyFreeItem::tabAlarmRootTransform>();
}

void DailyFreeItem::RefreshInfo() {
    const DailyFreeItemInfo* item = DailyShopData::instance().GetTodayFreeItemData();
    // A day without a free item hides the whole widget.
    object().SetActive(item != nullptr);
    if (!item) return;
    const bool gold = item->cd == CurrencyData::GoldCode(), dia = item->cd == CurrencyData::DiamondCode();
    goldIconObject->SetActive(gold);
    diaIconObject->SetActive(dia);
    // Whatever is neither gold nor Pearls appears as energy. Take sorts the codes in the same way,
    // so the icon and the gift agree.
    energyIconObject->SetActive(!gold && !dia);
    countText->text = FormatText("{0:N0}", {CurrencyReward::AmountOf(item->cd, item->cn)});
    countText->color = gold ? GetGoldTextColor() : dia ? GetDiaTextColor() : Color();

    const bool taken = DailyShopData::instance().dailyFreeItemReceived;
    completeText->SetActive(taken);
    freeText->SetActive(!taken);
    taken ? iconTweenAnimation->Rewind() : iconTweenAnimation->Restart();
    // The root on the tab is optional and may be null, hence the check inside the loop.
    for (const Ref<SceneObject>& root : {alarmRootTransform, tabAlarmRootTransform})
        if (root) taken ? AlarmObject::Hide(root) : AlarmObject::Show(root, true, true);
}

void DailyFreeItem::OnClickButton() {
    if (!DailyShopData::instance().IsFreeItemWaiting()) return ShowToast("ShopUI_AlreadyFreeItem");
    Take(Bind([this] {
        RefreshInfo();
        ShowToast("ShopUI_GotFreeItem");
    }));
}

// There must be an item for today, since the pointer is followed without a check. OnClickButton
// asks IsFreeItemWaiting beforehand.
void DailyFreeItem::Take(Action taken) {
    const DailyFreeItemInfo& item = *DailyShopData::instance().GetTodayFreeItemData();
    const bool money = item.cd == CurrencyData::GoldCode() || item.cd == CurrencyData::DiamondCode();
    CurrencyReward gift;
    gift.Add(money ? item.cd : CurrencyData::EnergyCode(), item.cn);
    // The wallet and the listeners are brought up to date before the caller goes on, so `taken`
    // already finds the new state.
    PlayFabApiManager::instance().RequestGetFreeItem(gift, [taken = std::move(taken)](bool) {
        RefreshShopWallet();
        AccountNews::shopChanged();
        taken();
    });
}
