/*
 * Takes the time from the device clock or the back end, by `clientOnly`, and derives day checks
 * and day ends from whichever was chosen.
 */
#include "game/account/server_time.h"

#include "data/utc_time.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"

std::function<std::int64_t()> ServerTime::deviceClock = ::UtcNow;

std::int64_t ServerTime::UtcNow() {
    return PlayerData::instance().clientOnly ? deviceClock() : PlayFabApiManager::instance().GetServerUtcTime();
}

bool ServerTime::IsToday(std::int64_t moment) {
    const std::int64_t now = UtcNow();
    return moment > now || UtcDateOf(moment) == UtcDateOf(now);
}

std::int64_t ServerTime::NextMidnight(std::int64_t moment) {
    // A moment exactly at midnight gives the next midnight, a full day later.
    return UtcMidnight(UtcDateOf(moment)) + kDay;
}
