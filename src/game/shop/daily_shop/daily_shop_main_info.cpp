/*
 * Shows the offers in slots 10 and 11 and the time until they leave. RefreshInfo fills both items,
 * moves the block before or behind its siblings, and starts the countdown that OnUpdate writes to
 * the text. The end time comes from looking ahead through the shop's coming days.
 */
#include "game/shop/daily_shop/daily_shop_main_info.h"

#include "data/utc_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/shop/daily_shop/daily_shop_data.h"
#include "game/shop/daily_shop/daily_shop_list_item.h"

namespace {

constexpr int kFirstSlot = 10;
constexpr int kMostDays = 29;

/// At which the offer goes: so many days as the next ones have the same.
std::int64_t EndOf(const DailyShopSlotInfo& offer) {
    DailyShopData& shop = DailyShopData::instance();
    // Counts the following days whose offer in this slot has the same tp and vl. If the next two
    // match and the third does not, days ends at 2 and the end is the reset time plus two days.
    int days = 0;
    for (; days < kMostDays; ++days) {
        const DailyShopSlotInfo* next = shop.GetShopSlotData(offer.dy + 1 + days, offer.sl);
        if (!next || next->tp != offer.tp || next->vl != offer.vl) break;
    }
    return shop.dailyShopSlotPurchasedResetTime + days * kDay;
}

}  // namespace

void DailyShopMainInfo::Describe(Fields& fields) {
    fields.Add<&DailyShopMainInfo::remainTimeText, &DailyShopMainInfo::dailyShopListItem1,
               &DailyShopMainInfo::dailyShopListItem2>();
}

void DailyShopMainInfo::RefreshInfo() {
    DailyShopData& shop = DailyShopData::instance();
    const bool first = dailyShopListItem1->RefreshInfo(shop.GetTodayShopData(kFirstSlot));
    const bool second = dailyShopListItem2->RefreshInfo(shop.GetTodayShopData(kFirstSlot + 1));
    object().SetActive(first || second);
    if (!first && !second) return;
    // A hidden item has no say: a single visible offer that is only a step sends the block to the
    // back, and one that is more keeps it in front.
    const bool isLast = (!first || dailyShopListItem1->IsOnlyAStep()) && (!second || dailyShopListItem2->IsOnlyAStep());
    isLast ? object().SetAsLastSibling() : object().SetAsFirstSibling();
    const std::int64_t end = EndOf((second ? dailyShopListItem2 : dailyShopListItem1)->slotInfo());
    _countdown.StartQuietly(end);
    // Those who leave with today's offers have their time below.
    remainTimeText->object().parent()->SetActive(end != shop.dailyShopSlotPurchasedResetTime);
}

void DailyShopMainInfo::OnUpdate() {
    if (_countdown.IsRunning() && _countdown.Update(remainTimeText)) _countdown.Stop();
}
