/*
 * Shows one day of an event's gifts and claims it when it is clicked. The event's progress, a
 * count of days taken and a flag for a gift recorded already, turns the item's place in the week
 * into a real day, and that day selects both the reward and the look. A click passes a row of
 * refusals and then branches by the kind of reward, but all kinds share one request to the server.
 * Only when that has come back without a failure are the item and the wallet refreshed and the
 * gift presented.
 */
#include "game/lobby/events/cumulative_event_list_item.h"

#include "data/equip_rows.h"
#include "engine/ui/widgets/text.h"
#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/equip/equip_rolls.h"
#include "game/equip/equip_sell_canvas.h"
#include "game/lobby/equip_box_reward.h"
#include "game/lobby/events/cumulative_event_canvas.h"
#include "game/lobby/events/cumulative_event_equip_info_canvas.h"
#include "game/lobby/reward_view.h"
#include "game/shop/boxes/equip_box_result_canvas.h"
#include "game/shop/daily_shop/daily_shop_equip_show_canvas.h"

namespace {

// The id is put into an empty reward with an amount of 1, and the field that fills tells what it
// was. Only the first part of the reward is looked at.
bool IsReturnScroll(const CumulativeEventData::EventRewardInfo& reward) {
    CurrencyReward currency;
    if (reward.tp1 == "cu") currency.Add(reward.vl1, 1);
    return currency.returnScroll > 0;
}

/// "Attack +0%" is no gift. One from Epic on fights along, whatever else he has.
bool IsOfNoUse(const EquipDataPtr& tool) {
    constexpr int kEpic = 3;
    // While the TimeSpace content is closed a gift is kept, however weak it is.
    return ContentsManager::IsOpen(ContentsManager::TimeSpace) && tool->cachedEquipTableData()->grade < kEpic &&
           !EquipBoxResultCanvas::IsBetter(tool);
}

/// He gets what it is worth.
void SellGift(const EquipDataPtr& tool) {
    // Worked out before the request, so that the amount sent and the amount told in the toast are
    // the same.
    const int price = PricesOf(*tool).sellGold;
    PlayFabApiManager::instance().RequestSellEquip({tool}, price, [tool, price] {
        constexpr float kReadSeconds = 3;
        ToastCanvas::instance().ShowToast(
            GetString("LoginUI_ToolSold", GetString(tool->cachedEquipTableData()->nameId), price), kReadSeconds);
        // The answer may come after the page has been closed, and then there is no page to
        // refresh; the toast is shown either way.
        if (!CumulativeEventCanvas::IsShown()) return;
        CumulativeEventCanvas::instance().currencySmallInfo->RefreshInfo();
        CumulativeEventCanvas::instance().OnMoneyTaken();
    });
}

}  // namespace

void CumulativeEventListItem::Describe(Fields& fields) {
    using C = CumulativeEventListItem;
    fields.Add<&C::eventType, &C::day, &C::rewardView, &C::dayText, &C::claimObject, &C::blackObject,
               &C::alarmRootTransform, &C::OnClickButton, &C::infoButton, &C::OnClickInfoButton>();
}

void CumulativeEventListItem::RefreshInfo() {
    RefreshClaimState();
    RefreshInfoButton();
    const CumulativeEventData::EventRewardInfo* reward = FindReward();
    rewardView->object().SetActive(reward && reward->ad == 0);
    if (!reward) return;
    // A kind that matches none of the three leaves the view with what it showed before.
    if (reward->tp1 == "cu") rewardView->ShowCurrency(reward->vl1, reward->cn1);
    if (reward->tp1 == "be") rewardView->ShowEquipBox(reward->vl1);
    if (reward->tp1 == "fe") rewardView->ShowEquip(reward->vl1);
}

const CumulativeEventData::EventRewardInfo* CumulativeEventListItem::FindReward() const {
    return CumulativeEventData::instance().FindRewardInfo(eventType, DayOfEvent());
}

int CumulativeEventListItem::DayOfEvent() const {
    constexpr int kWeek = 7;
    const CumulativeEventData::Progress& progress = CumulativeEventData::instance().GetProgress(eventType);
    // The flag counts as 1, so the week turns only on the day after its last gift. With 7 taken
    // and the last one recorded today, (7 - 1) / 7 is 0 and day 1 stays 1; tomorrow 7 / 7 is 1 and
    // day 1 becomes 8.
    return day + kWeek * ((progress.count - progress.recorded) / kWeek);
}

bool CumulativeEventListItem::IsNext() const {
    const CumulativeEventData::Progress& progress = CumulativeEventData::instance().GetProgress(eventType);
    return DayOfEvent() == progress.count + 1 && !progress.recorded;
}

void CumulativeEventListItem::RefreshClaimState() {
    const CumulativeEventData& events = CumulativeEventData::instance();
    const bool taken = events.GetProgress(eventType).count >= DayOfEvent();
    // It may still ask for something, such as the chest of the day.
    const bool receivable = IsNext() && events.IsReceivableEvent(eventType);
    blackObject->SetActive(taken);
    claimObject->SetActive(receivable);
    dayText->object().SetActive(!taken && !receivable);
    // Seen only when the day is neither taken nor receivable, so "Next" is read on a day whose
    // turn it is but whose condition is not met yet.
    SetLocalizedText(dayText, IsNext() ? GetString("LoginUI_Next") : GetString("LoginUI_DayNumber", DayOfEvent()));
    AlarmObject::Hide(alarmRootTransform);
    if (receivable) AlarmObject::Show(alarmRootTransform);
}

// ---- What it is

void CumulativeEventListItem::RefreshInfoButton() {
    const CumulativeEventData::EventRewardInfo* reward = FindReward();
    infoButton->SetActive(reward && (reward->tp1 == "fe" || IsReturnScroll(*reward)));
}

void CumulativeEventListItem::OnClickInfoButton() {
    const CumulativeEventData::EventRewardInfo* reward = FindReward();
    if (!reward) return;
    if (IsReturnScroll(*reward)) return UIInstanceManager::instance().ShowCanvasAsync("ReturnScrollInfoCanvas");
    // The reward is copied into the callback, because the canvas opens later and the pointer leads
    // into event data that may have been filled anew by then.
    UIInstanceManager::instance().ShowCanvasAsync("CumulativeEventEquipInfoCanvas", [reward = *reward] {
        CumulativeEventEquipInfoCanvas::instance().ShowCanvas(reward);
    });
}

// ---- Taking it

bool CumulativeEventListItem::IsMoneyOfToday() const {
    const CumulativeEventData::EventRewardInfo* reward = FindReward();
    return reward && reward->tp1 == "cu" && claimObject->activeInHierarchy();
}

void CumulativeEventListItem::OnClickButton() {
    // Relies on the last RefreshClaimState: what is shown as taken is refused before the progress
    // is asked.
    if (blackObject->activeSelf()) return ShowToast("ShopUI_AlreadyFreeItem");
    if (!IsNext()) return ShowToast("LoginUI_CannotClaimYet");
    if (CumulativeEventData::IsDailyBoxEvent(eventType) && !PlayerData::instance().sharedDailyBoxOpened)
        return ShowToast("LoginUI_CannotClaimOrigin");
    const CumulativeEventData::EventRewardInfo* reward = FindReward();
    if (!reward) return;
    // Money takes no room in the inventory, so it is claimed before the check for a full one,
    // which holds back only tools and boxes.
    if (reward->tp1 == "cu") return ClaimCurrency(*reward);
    if (TimeSpaceData::instance().IsInventoryVisualMax()) return EquipSellCanvas::MakeRoom();
    if (reward->tp1 == "fe") ClaimEquip(*reward);
    if (reward->tp1 == "be") ClaimEquipBox(*reward);
}

void CumulativeEventListItem::Request(const CumulativeEventData::EventRewardInfo& reward,
                                      const CurrencyReward& currency, const std::vector<std::string>& listEquipId,
                                      std::function<void(const std::string& itmRet)> received) {
    const auto record = [type = eventType](const std::string& date) {
        return CumulativeEventData::instance().OnRecvGetEventReward(type, date);
    };
    PlayFabApiManager::instance().RequestReceiveEventReward(
        CumulativeEventData::EventType2Id(eventType), reward.tp1, currency, listEquipId, record,
        Bind([this, received = std::move(received)](bool serverFailure, const std::string& itmRet) {
            // On a failure nothing is redrawn and no gift is presented, so the item stays as it
            // was.
            if (serverFailure) return;
            // The item is redrawn before received runs, since that may lead away from the page or
            // open another canvas.
            RefreshClaimState();
            CumulativeEventCanvas::instance().currencySmallInfo->RefreshInfo();
            CumulativeEventCanvas::instance().RefreshAlarmObject(eventType, true);
            received(itmRet);
        }));
}

void CumulativeEventListItem::ClaimCurrency(const CumulativeEventData::EventRewardInfo& reward) {
    CurrencyReward currency;
    // Both parts go into one reward, so they are sent together and told in a single toast.
    currency.Add(reward.vl1, reward.cn1);
    if (reward.tp2 == "cu") currency.Add(reward.vl2, reward.cn2);
    Request(reward, currency, {}, [currency](const std::string&) {
        constexpr float kReadSeconds = 2.5f;  // on the Landing, to which the page leads by itself
        ToastCanvas::instance().ShowToast(GetString("MailUI_YouGet", TellReward(currency)), kReadSeconds);
        CumulativeEventCanvas::instance().OnMoneyTaken();
    });
}

void CumulativeEventListItem::ClaimEquip(const CumulativeEventData::EventRewardInfo& reward) {
    Request(reward, {}, {reward.vl1}, [](const std::string& itmRet) {
        const EquipDataPtr item = TimeSpaceData::instance().OnRecvGrantEquip(itmRet, 1);
        if (!item) return;
        if (IsOfNoUse(item)) return SellGift(item);
        UIInstanceManager::instance().ShowCanvasAsync(
            "DailyShopEquipShowCanvas", [item] { DailyShopEquipShowCanvas::instance().ShowCanvas(item, {}); });
    });
}

void CumulativeEventListItem::ClaimEquipBox(const CumulativeEventData::EventRewardInfo& reward) {
    // The content is rolled before the request, since the ids go along with it; the same box then
    // reveals what the server returned. An empty roll sends nothing.
    const EquipBoxReward box = EquipBoxReward::Roll(reward.vl1, reward.cn1);
    if (box.listEquipId.empty()) return;
    Request(reward, {}, box.listEquipId, [box](const std::string& itmRet) { box.Reveal(itmRet); });
}
