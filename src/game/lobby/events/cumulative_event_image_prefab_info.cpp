/*
 * Writes the amounts of one event day's two rewards into a picture, once, at the start; event and
 * day are set as fields.
 */
#include "game/lobby/events/cumulative_event_image_prefab_info.h"

#include "data/text_format.h"
#include "engine/ui/widgets/text.h"
#include "game/account/currency_data.h"

void CumulativeEventImagePrefabInfo::Describe(Fields& fields) {
    using C = CumulativeEventImagePrefabInfo;
    fields.Add<&C::eventType, &C::day>();
    fields.AddOptional<&C::count1Text, &C::count2Text>();
}

void CumulativeEventImagePrefabInfo::OnStart() {
    const CumulativeEventData::EventRewardInfo* reward = CumulativeEventData::instance().FindRewardInfo(eventType, day);
    // Without a row for that day the texts stay as they are.
    if (!reward) return;
    const auto show = [](const Ref<Text>& text, const std::string& code, int count) {
        // Both texts are optional, so a picture may show one amount or none.
        if (text) text->text = FormatText("{0:N0}", {CurrencyReward::AmountOf(code, count)});
    };
    show(count1Text, reward->vl1, reward->cn1);
    show(count2Text, reward->vl2, reward->cn2);
}
