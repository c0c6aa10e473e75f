#include "game/lobby/events/cumulative_event_image_prefab_info.h"

#include "data/text_format.h"
#include "engine/ui/widgets/text.h"

void CumulativeEventImagePrefabInfo::Describe(Fields& fields) {
    using C = CumulativeEventImagePrefabInfo;
    fields.Add<&C::eventType, &C::day>();
    fields.AddOptional<&C::count1Text, &C::count2Text>();
}

void CumulativeEventImagePrefabInfo::OnStart() {
    const CumulativeEventData::EventRewardInfo* reward = CumulativeEventData::instance().FindRewardInfo(eventType, day);
    if (!reward) return;
    if (count1Text) count1Text->text = FormatText("{0:N0}", {reward->cn1});
    if (count2Text) count2Text->text = FormatText("{0:N0}", {reward->cn2});
}
