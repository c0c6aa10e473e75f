// The back end's clock as PlayFabApiManager keeps it.

#include <cmath>

#include "data/number_text.h"
#include "data/utc_time.h"
#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "game/state/play_fab_api_manager.h"
#include "game/state/player_data.h"
#include "game/state/server_call.h"
#include "game/state/server_time.h"

namespace {

// The shorter delay holds while fast refreshes remain, the longer one after that.
constexpr double kServerRefreshFastDelay = 60;  // seconds
constexpr double kServerRefreshDelay = 5 * 60;

bool ReadTime(const Json& answer, std::int64_t& time) {
    if (!ParseUtc(answer["date"].ToText(), time)) return false;
    const Json& rest = answer["ms"];
    // The rest may come as a number or as text, so both ways of reading are tried. A rest of 250
    // puts the time 250 later than the date alone.
    float milliseconds = rest.ToFloat();
    ParseNumber(rest.ToText(), milliseconds);
    time += std::int64_t(milliseconds);
    return true;
}

}  // namespace

std::int64_t PlayFabApiManager::GetServerUtcTime() const {
    // The offset is device minus server: with 5000 here and 4000 there it is 1000, and taking it
    // off gives the server's time again.
    return ServerTime::deviceClock() - _timeSpanForServerUtc;
}

/// The way back makes an answer late and its offset too big, so the smallest offset is the best one.
void PlayFabApiManager::SetServerUtc(const Json& answer, bool onlySmaller) {
    std::int64_t serverTime = 0;
    if (!ReadTime(answer, serverTime)) return;
    const std::int64_t timeSpan = ServerTime::deviceClock() - serverTime;
    // If 1000 is known and an answer of 4000 is read at 5300, its offset of 1300 is dropped. An
    // answer without a readable date has left the offset alone already.
    if (onlySmaller && timeSpan >= _timeSpanForServerUtc) return;
    _timeSpanForServerUtc = timeSpan;
    Log::Debug("ServerUtc TimeSpan : {}", timeSpan);
    if (!onlySmaller) _serverUtcRefreshTime = Time::unscaledNow() + kServerRefreshFastDelay;
}

void PlayFabApiManager::UpdateServerUtc() {
    if (!PlayerData::instance().loginned || Time::unscaledNow() < _serverUtcRefreshTime) return;
    const bool fast = _serverUtcRefreshFastRemainCount > 0;
    if (fast) --_serverUtcRefreshFastRemainCount;
    // Set before the call, so that a slow or failed answer does not bring a new request on each
    // frame.
    _serverUtcRefreshTime = Time::unscaledNow() + (fast ? kServerRefreshFastDelay : kServerRefreshDelay);
    Call({.kind = ServerCall::Plain, .function = "GetServerUtc", .ignoreErrors = true},
         [this](const Json& result) { SetServerUtc(result, true); });
}

// Hands over the date as text and leaves the kept offset alone. A failure calls back too, with an
// empty string, so the caller is not left waiting.
void PlayFabApiManager::RequestServerUtc(std::function<void(const std::string& date)> callback) {
    Call({.kind = ServerCall::Plain,
          .function = "GetServerUtc",
          .ignoreErrors = true,
          .failed = [callback] { callback(""); }},
         [callback](const Json& result) { callback(result["date"].ToText()); });
}
