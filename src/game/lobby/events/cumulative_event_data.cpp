/*
 * Keeps the player's progress in the daily gift events and answers which are open, active or
 * receivable. OnRecvCumulativeEventData fills in the switch, the day totals, the reward rows and
 * the claims; after that OnRecvGetEventReward counts each claim locally and ResetEventInfo clears
 * today's mark. What runs is decided through IsOpen and GetProgress, which know only the first
 * three types. LateInitialize reads the reward rows, so it has to come after the data has arrived.
 */
#include "game/lobby/events/cumulative_event_data.h"

#include "data/record_names.h"
#include "data/utc_time.h"
#include "engine/content/content.h"
#include "engine/core/log.h"
#include "game/account/account_records.h"
#include "game/account/event_manager.h"
#include "game/account/player_data.h"
#include "game/account/server_time.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/lobby/events/cumulative_event_canvas.h"
#include "game/lobby/events/event_board.h"

namespace {

// In the order of eEventType. The back end's rows are matched by these ids, so a changed order
// would give one event the days and rewards of another.
constexpr std::array<const char*, CumulativeEventData::Amount> kIds{"na", "no", "co",  "cs", "sl",
                                                                    "so", "cu", "ie1", "ie2"};

/// Where the back end writes the last claim and how many there were.
struct ClaimRecords {
    const char* date;
    const char* count;
};
// In the order of the first three event types: entry i belongs to _progress[i].
constexpr std::array<ClaimRecords, 3> kRecords{{{Record::kLastNewcomerGift, Record::kNewcomerGifts},
                                                {Record::kLastChestGift, Record::kChestGifts},
                                                {Record::kLastChaosGift, Record::kChaosGifts}}};

bool IsToday(const std::string& date, bool otherwise) {
    std::int64_t moment = 0;
    // `otherwise` answers for a date that cannot be read: "not today" when records are loaded, the
    // mark as it stood when a gift is claimed.
    return ParseUtc(date, moment) ? ServerTime::IsToday(moment) : otherwise;
}

void RefreshPresenters() {
    if (EventBoard::Exists()) EventBoard::instance().RefreshBoardOnOff();
    if (CumulativeEventCanvas::IsShown()) CumulativeEventCanvas::instance().RefreshInfo();
}

}  // namespace

std::string CumulativeEventData::EventType2Id(eEventType eventType) {
    return eventType >= 0 && eventType < Amount ? kIds[std::size_t(eventType)] : "";
}

bool CumulativeEventData::IsDailyBoxEvent(eEventType eventType) {
    return eventType == DailyBox || eventType == Clear7Chapter || eventType == DailyBoxRepeat;
}

// ---- What the back end says

void CumulativeEventData::OnRecvCumulativeEventData(const Json& titleData, const Json& userReadOnlyData) {
    // Only "0" switches the events off, and other text switches them on. If the entry is empty,
    // the former setting stays.
    if (const std::string& on = titleData["newuEvnt"].ToText(); !on.empty()) disableEvent = on == "0";

    // The lists arrive as JSON inside a text, so they are parsed a second time. Ids beyond the
    // first three are passed over, and an event that is not listed keeps its former total.
    const Json events = Json::ParseOrNull(titleData["evntTp"].ToText());
    for (const Json& event : events.elements())
        for (std::size_t i = 0; i < _progress.size(); ++i)
            if (event["id"].ToText() == kIds[i]) _progress[i].totalDays = event["td"].ToInt();

    // The rows are replaced as a whole, so pointers that FindRewardInfo gave out before are no
    // longer valid.
    _listEventRewardInfo.clear();
    const Json rewards = Json::ParseOrNull(titleData["evntRw"].ToText());
    for (const Json& row : rewards.elements())
        _listEventRewardInfo.push_back({row["id"].ToText(), row["da"].ToInt(), row["ad"].ToInt(), row["tp1"].ToText(),
                                        row["vl1"].ToText(), row["cn1"].ToInt(), row["tp2"].ToText(),
                                        row["vl2"].ToText(), row["cn2"].ToInt()});

    for (std::size_t i = 0; i < _progress.size(); ++i) {
        _progress[i].recorded = IsToday(RecordText(userReadOnlyData, kRecords[i].date), false);
        // Set to zero first, so that no earlier count survives where ReadRecord writes nothing.
        _progress[i].count = 0;
        ReadRecord(userReadOnlyData, kRecords[i].count, _progress[i].count);
    }
}

bool CumulativeEventData::OnRecvGetEventReward(eEventType eventType, const std::string& lastRecordedTimeString) {
    // Types without progress are accepted, but nothing is counted for them.
    if (eventType < 0 || eventType >= kCounted) return true;
    Progress& progress = _progress[std::size_t(eventType)];
    // Refused before anything is changed. A total of 0, as before the data arrives, is refused as
    // well.
    if (progress.count >= progress.totalDays) return false;
    progress.recorded = IsToday(lastRecordedTimeString, progress.recorded);
    // With 6 of 7 days taken this makes 7, so the first event is finished. That opens DailyBox in
    // IsOpen, and the board and the page have to hear of it at once.
    ++progress.count;
    // The next event begins where the first one ends.
    if (eventType == NewAccount && IsFinished(NewAccount)) RefreshPresenters();
    return true;
}

void CumulativeEventData::ResetEventInfo() {
    // Only the mark goes, the count stays. At 3 of 7 the next gift becomes receivable, while an
    // event at 7 of 7 was visible only through its mark and now disappears.
    for (Progress& progress : _progress) progress.recorded = false;
    RefreshPresenters();
}

// ---- What runs

const CumulativeEventData::Progress& CumulativeEventData::GetProgress(eEventType eventType) const {
    // Static, because a reference to it is returned. With 0 of 0 days it counts as finished, so
    // such an event is neither active nor receivable.
    static const Progress s_none;
    return eventType >= 0 && eventType < kCounted ? _progress[std::size_t(eventType)] : s_none;
}

bool CumulativeEventData::IsFinished(eEventType eventType) const {
    const Progress& progress = GetProgress(eventType);
    return progress.count >= progress.totalDays;
}

/// Whether the player has got as far as the event is for.
bool CumulativeEventData::IsOpen(eEventType eventType) const {
    switch (eventType) {
        case NewAccount:
            return !disableEvent;
        case DailyBox:
            // Follows the newcomer's event: the two can be active together only on the day of the
            // newcomer's last gift.
            return !disableEvent && IsFinished(NewAccount);
        case OpenChaos:
            return !disableEvent && EventManager::instance().KnowsFog();
        default:
            return false;
    }
}

bool CumulativeEventData::IsActiveEvent(eEventType eventType) const {
    if (!IsOpen(eventType)) return false;
    const Progress& progress = GetProgress(eventType);
    // It can still be seen on the day of its last gift.
    return progress.count < progress.totalDays || (progress.count == progress.totalDays && progress.recorded);
}

bool CumulativeEventData::IsReceivableEvent(eEventType eventType) const {
    // Stricter than IsActiveEvent: an event whose gift of today is taken stays active but has
    // nothing to receive.
    if (!IsOpen(eventType) || IsFinished(eventType) || GetProgress(eventType).recorded) return false;
    // DailyBox alone also needs the box to have been opened.
    return eventType != DailyBox || PlayerData::instance().sharedDailyBoxOpened;
}

int CumulativeEventData::GetActiveEventCount() const {
    int count = 0;
    for (int type = 0; type < Amount; ++type) count += IsActiveEvent(eEventType(type));
    return count;
}

// The result points into the stored rows and holds only until they are next received, so whoever
// keeps it longer needs a copy.
const CumulativeEventData::EventRewardInfo* CumulativeEventData::FindRewardInfo(eEventType eventType, int day) const {
    const std::string id = EventType2Id(eventType);
    const auto found = std::find_if(_listEventRewardInfo.begin(), _listEventRewardInfo.end(),
                                    [&](const EventRewardInfo& one) { return one.id == id && one.da == day; });
    return found == _listEventRewardInfo.end() || id.empty() ? nullptr : &*found;
}

// ---- Pictures

void CumulativeEventData::LateInitialize() {
    std::vector<std::string> listLoadKey;
    const TableDataManager& tables = TableDataManager::instance();
    for (const EventRewardInfo& reward : _listEventRewardInfo) {
        const EquipTableData* first = tables.FindEquipTableData(reward.vl1);
        // Guards the use of `first` below. Such a row is left out whole, with its second reward.
        if (reward.tp1 == "fe" && !first) continue;
        if (reward.tp1 == "fe") listLoadKey.push_back(first->shotAddress);
        const EquipTableData* second = reward.tp2 == "fe" ? tables.FindEquipTableData(reward.vl2) : nullptr;
        if (second) listLoadKey.push_back(second->shotAddress);
    }
    // The routine takes the list by value, since it goes on after this function has returned.
    if (!listLoadKey.empty()) Run(PreloadIcons(std::move(listLoadKey)));
}

/// What would have to be downloaded first can wait until somebody looks at it.
Routine CumulativeEventData::PreloadIcons(std::vector<std::string> listLoadKey) {
    ContentWork query = Content::DownloadSize(listLoadKey);
    co_await query;
    // One missing picture is enough to leave out the whole list, as the size is asked for all
    // addresses together.
    if (query.bytes() > 0) {
        Log::Info("EventReward EquipIcon Size = {}", query.bytes() / 1024);
        co_return;
    }
    for (const std::string& address : listLoadKey) AddressableAssetLoadManager::GetAddressableSprite(address);
}
