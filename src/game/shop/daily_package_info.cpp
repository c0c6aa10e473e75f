/*
 * Shows and sells a package that pays out Pearls on each of several days. RefreshInfo picks one of
 * three states from the days left and from whether today's share was taken. OnClickButton reads
 * the state back from the widgets that RefreshInfo switched, so the two must be changed together.
 * When the countdown ends, OnUpdate leads back to RefreshInfo, but not before the account has
 * begun its new day.
 */
#include "game/shop/daily_package_info.h"

#include "data/drops.h"
#include "data/text_format.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/account/account_news.h"
#include "game/account/currency_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/shop/currency_reveal.h"
#include "game/shop/real_money.h"

namespace {

constexpr int kDaysToExtend = 3;  // so few or fewer are left

}  // namespace

void DailyPackageInfo::Describe(Fields& fields) {
    fields.Add<&DailyPackageInfo::nameText, &DailyPackageInfo::addText, &DailyPackageInfo::buyingDiaObject,
               &DailyPackageInfo::buyingDiaText, &DailyPackageInfo::dailyDiaText, &DailyPackageInfo::dayCountText,
               &DailyPackageInfo::priceText, &DailyPackageInfo::remainDayText, &DailyPackageInfo::plusButtonObject,
               &DailyPackageInfo::receiveText, &DailyPackageInfo::completeText, &DailyPackageInfo::remainTimeText,
               &DailyPackageInfo::alarmRootTransform, &DailyPackageInfo::OnClickButton,
               &DailyPackageInfo::OnClickPlusButton>();
}

// Only the first row of the table is used, so the table needs at least one.
const ShopDailyDiamondTableData& DailyPackageInfo::Package() {
    return TableDataManager::instance().shopDailyDiamondTable.dataArray[0];
}

void DailyPackageInfo::RefreshInfo() {
    const ShopDailyDiamondTableData& package = Package();
    SetLocalizedText(nameText, GetString(package.boxName));
    SetLocalizedText(addText, GetString(package.addText));
    buyingDiaText->text = FormatText("{0:N0}", {package.buyingGems});
    SetLocalizedText(dailyDiaText, GetString("ShopUI_EachDay", package.GemsDailyGems));
    SetLocalizedText(dayCountText, GetString("ShopUI_DayCount", package.dailyCount));
    priceText->text = MoneyText(package.eng, package.kor);

    // With 0 days left the offer and its price are seen. With 5 days left and today's share
    // untouched `waits` holds, and once the share is taken `taken` does. The two are never true
    // together.
    const int days = CurrencyData::instance().dailyDiaRemainCount;
    const bool active = days > 0, opened = PlayerData::instance().sharedDailyPackageOpened;
    const bool waits = active && !opened, taken = active && opened;
    priceText->object().SetActive(!active);
    addText->object().SetActive(!active);
    buyingDiaObject->SetActive(!active);
    dayCountText->object().SetActive(!active);
    remainDayText->object().SetActive(active);
    SetLocalizedText(remainDayText, GetString("GameUI_DaysLeft", days));
    // The plus shows with 1 to 3 days left, not with 4. With 0 it is hidden too, because the main
    // button buys then.
    plusButtonObject->SetActive(active && days <= kDaysToExtend);
    receiveText->SetActive(waits);
    completeText->SetActive(taken);
    remainTimeText->object().SetActive(taken);
    // The countdown runs only while today's share is taken. In the other states it is stopped, so
    // that OnUpdate has nothing to wait for.
    taken ? _countdown.StartQuietly(PlayerData::instance().dailyPackageResetTime) : _countdown.Stop();
    waits ? AlarmObject::Show(alarmRootTransform) : AlarmObject::Hide(alarmRootTransform);
}

void DailyPackageInfo::OnUpdate() {
    if (_countdown.IsRunning() && _countdown.Update(remainTimeText)) {
        _countdown.Stop();
        _needRefresh = true;
    }
    // The countdown may end before the account has its new day. Refreshing then would show the
    // share as taken once more, so the wish is kept until the flag of the account is cleared.
    if (!_needRefresh || PlayerData::instance().sharedDailyPackageOpened) return;
    _needRefresh = false;
    RefreshInfo();
}

void DailyPackageInfo::OnClickButton() {
    // This has to be asked first. Once the share is taken receiveText is hidden as well, and the
    // next line would lead the click to a purchase.
    if (completeText->activeSelf()) return ShowToast("ShopUI_AlreadyDailyDiamond");
    if (!receiveText->activeSelf()) return OnClickPlusButton();
    const int dia = Package().GemsDailyGems;
    PlayFabApiManager::instance().RequestReceiveDailyPackage(dia, [dia](bool) {
        AccountNews::shopChanged();
        RevealCurrency({.boxType = RandomBoxScreenCanvas::Dia1_3,
                        .dropId = DropIds::kDailyDiamond,
                        .dia = dia,
                        .claim = true,
                        .range = 0});
    });
}

void DailyPackageInfo::OnClickPlusButton() {
    BuyWithMoney(Package().serverItemId, Bind([this] { DropDailyPackage(); }));
}

// Takes the share of the first day right after the payment, if there is one to take. Whoever
// extends a running package and has had today's share gets only the Pearls that come at once, as
// does anybody whose day is just being refreshed.
void DailyPackageInfo::DropDailyPackage() {
    const PlayerData& player = PlayerData::instance();
    if (CurrencyData::instance().dailyDiaRemainCount == 0 || player.sharedDailyPackageOpened ||
        player.IsWaitingRefreshDailyInfo())  // the first day is then taken later
        return RevealPurchase(false);
    PlayFabApiManager::instance().RequestReceiveDailyPackage(Package().GemsDailyGems,
                                                             [](bool) { RevealPurchase(true); });
}

// Both amounts are shown as one sum: 300 at once and 80 for the day would read 380, and
// includesFirstDay tells the result window about it. Being static, it works even if the component
// is gone when the answer arrives.
void DailyPackageInfo::RevealPurchase(bool withFirstDay) {
    AccountNews::shopChanged();
    RevealCurrency({.boxType = RandomBoxScreenCanvas::Dia4_6,
                    .dropId = DropIds::kDiamond,
                    .dia = Package().buyingGems + (withFirstDay ? Package().GemsDailyGems : 0),
                    .includesFirstDay = withFirstDay});
}
