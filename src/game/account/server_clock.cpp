// The back end's clock as PlayFabApiManager keeps it.

#include <cmath>

#include "data/number_text.h"
#include "data/utc_time.h"
#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/server_call.h"
#include "game/account/server_time.h"

namespace {

// The short delay applies after OnGetServerUtc and while the count of fast refreshes lasts, the
// long one after that.
constexpr double kServerRefreshFastDelay = 60;  // seconds
constexpr double kServerRefreshDelay = 5 * 60;

/// How far the device's clock is ahead of the one that the answer tells.
bool ReadTimeSpan(const Json& answer, std::int64_t& timeSpan) {
    std::int64_t serverTime = 0;
    // On an unreadable date the caller's span stays untouched.
    if (!ParseUtc(answer["date"].ToText(), serverTime)) return false;
    const Json& rest = answer["ms"];
    float milliseconds = rest.ToFloat();
    // The milliseconds may come as a number or as text, so both are tried.
    ParseNumber(rest.ToText(), milliseconds);
    // A device clock of 10000 against a server time of 7000 and 250 ms gives 2750;
    // GetServerUtcTime takes that off again and gets 7250.
    timeSpan = ServerTime::deviceClock() - serverTime - std::int64_t(milliseconds);
    return true;
}

}  // namespace

std::int64_t PlayFabApiManager::GetServerUtcTime() const {
    return ServerTime::deviceClock() - _timeSpanForServerUtc;
}

void PlayFabApiManager::OnGetServerUtc(const Json& answer) {
    // Takes any readable span, even a bigger one, and so sets the starting point that
    // UpdateServerUtc can only lower.
    if (ReadTimeSpan(answer, _timeSpanForServerUtc))
        _serverUtcRefreshTime = Time::unscaledNow() + kServerRefreshFastDelay;
}

void PlayFabApiManager::UpdateServerUtc() {
    if (!PlayerData::instance().loginned || Time::unscaledNow() < _serverUtcRefreshTime) return;
    const bool fast = _serverUtcRefreshFastRemainCount > 0;
    if (fast) --_serverUtcRefreshFastRemainCount;
    // Set before the call goes out, so a slow or failing answer does not lead to a new request on
    // every update.
    _serverUtcRefreshTime = Time::unscaledNow() + (fast ? kServerRefreshFastDelay : kServerRefreshDelay);
    Call({.kind = ServerCall::Plain, .function = "GetServerUtc", .playStreamEvent = false, .ignoreErrors = true},
         [this](const Json& result) {
             // The way back makes an answer late and its span too big, so the smallest one is the best.
             std::int64_t timeSpan = 0;
             // With 2750 stored, 2900 is dropped and 2700 is taken.
             if (!ReadTimeSpan(result, timeSpan) || timeSpan >= _timeSpanForServerUtc) return;
             _timeSpanForServerUtc = timeSpan;
             Log::Debug("ServerUtc TimeSpan : {}", timeSpan);
         });
}

// The callback gets an empty date when the call fails. It is called without a check, so it must be
// set.
void PlayFabApiManager::RequestServerUtc(std::function<void(const std::string& date)> callback) {
    Call({.kind = ServerCall::Plain,
          .function = "GetServerUtc",
          .ignoreErrors = true,
          .failed = [callback] { callback(""); }},
         [callback](const Json& result) { callback(result["date"].ToText()); });
}
