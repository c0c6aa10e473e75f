#pragma once
#include <cstdint>
#include <functional>

/// The clock of all calendar rules: UTC as the back end has it, so that the device's clock does not move the game's
/// days. Moments are milliseconds since 1970, as in `data/utc_time.h`.
class ServerTime {
public:
    static std::int64_t UtcNow();
    /// For what the back end has written. Its clock may be some seconds ahead, and in another day already.
    static bool IsToday(std::int64_t moment);
    /// At which the day of that moment ends.
    static std::int64_t NextMidnight(std::int64_t moment = UtcNow());

    /// The device's own clock in UTC. Tests put theirs in its place.
    static std::function<std::int64_t()> deviceClock;
};
