// Login events: one gift a day, as the title data lists them.

#include "backend/call.h"
#include "backend/gifts.h"
#include "backend/server_functions.h"
#include "data/record_names.h"

namespace {

// Ties the id used in the title data to the two records kept for the player: the day of the last
// gift and the number of gifts so far.
struct Event {
    const char* id;
    const char* dateKey;
    const char* countKey;
};
constexpr Event kNewcomer{"na", Record::kLastNewcomerGift, Record::kNewcomerGifts};
constexpr Event kChestOpener{"no", Record::kLastChestGift, Record::kChestGifts};
constexpr Event kFog{"co", Record::kLastChaosGift, Record::kChaosGifts};

const Event& FindEvent(const std::string& id) {
    // Hands out the constants themselves, which lets GetRewardEvent tell events apart by address.
    for (const Event* event : {&kNewcomer, &kChestOpener, &kFog})
        if (id == event->id) return *event;
    Refuse("no such event");
}

int DaysOf(const Call& call, const Event& event) {
    // An event that is not listed has 0 days, so even its first gift is refused as over.
    int days = 0;
    for (const Json& entry : call.title["evntTp"].elements())
        if (entry["id"].ToText() == event.id) days = entry["td"].ToInt();
    return days;
}

void GetRewardEvent(Call& call) {
    Records& records = call.player.readOnlyData;
    const Event& event = FindEvent(call.Text("Id"));
    // The gift due is the one after those already taken: after two gifts it is day 3.
    const int day = records.Number(event.countKey) + 1;
    Require(call.title["newuEvnt"].ToText() != "0", "there are no events");
    Require(day <= DaysOf(call, event), "the event is over");
    // This event starts only once the newcomer gifts are all taken, and it needs the daily box
    // opened today.
    if (&event == &kChestOpener)
        Require(call.UsedToday(Record::kLastDailyBox) && records.Number(kNewcomer.countKey) >= DaysOf(call, kNewcomer),
                "the chest comes first");
    if (&event == &kFog)
        Require(call.player.userData.Number(Record::kChaosOpened) == 1 ||
                    call.HighestChapter() >= call.Constant("ChaosChapterLimit"),
                "the fog comes first");
    call.UseToday(event.dateKey);
    records.Set(event.countKey, day);

    const std::string& type = call.Text("Tp");
    for (const Json& gift : call.title["evntRw"].elements()) {
        // Entries are found by event and day alone. The type that the client names is then
        // compared, not searched for.
        if (gift["id"].ToText() != event.id || gift["da"].ToInt() != day) continue;
        Require(type == gift["tp1"].ToText(), "another gift is due");
        TakeGift(call, type, gift["vl1"].ToText(), gift["cn1"].ToInt());
        // A second gift is given only when both are currencies.
        if (type == "cu" && gift["tp2"].ToText() == "cu")
            TakeGift(call, "cu", gift["vl2"].ToText(), gift["cn2"].ToInt());
        return;
    }
    Refuse("no gift for this day");
}

}  // namespace

void AddEventFunctions(ServerFunctions& functions) {
    functions["GetRewardEvent"] = {GetRewardEvent, {"date", "itmRet"}};
}
