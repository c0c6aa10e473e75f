/*
 * Picks, on each update, between the rule's own text and the notice of a new week.
 */
#include "game/lobby/events/gift_rule.h"

#include "engine/ui/widgets/text.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"

void GiftRule::Describe(Fields& fields) {
    fields.Add<&GiftRule::eventType, &GiftRule::text, &GiftRule::rule>();
}

void GiftRule::OnUpdate() {
    constexpr int kWeek = 7;
    const CumulativeEventData& events = CumulativeEventData::instance();
    const CumulativeEventData::Progress& progress = events.GetProgress(eventType);
    // With 7 taken and the last one recorded, 7 % 7 is 0 and the week is full. The flag keeps a
    // count of 0, whose remainder is 0 too, from passing for one.
    const bool isWeekTaken = progress.recorded && progress.count % kWeek == 0;
    const bool goesOn = events.FindRewardInfo(eventType, progress.count + 1);
    SetLocalizedText(text, GetString(isWeekTaken && goesOn ? "LoginUI_NewWeek" : rule));
}
