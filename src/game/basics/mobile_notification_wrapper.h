#pragma once
#include <cstdint>
#include <optional>
#include <string>

/// Messages that the device shows when the player is elsewhere.
class MobileNotificationWrapper {
public:
    static constexpr const char* ChannelId = "game_channel0";

    /// From now on those that the last start of the program has left are watched as well.
    static void Start();
    /// `deliveryTime` in milliseconds since 1970, UTC.
    static void SendNotification(int id, const std::string& title, const std::string& body, std::int64_t deliveryTime,
                                 std::optional<int> badgeNumber = {}, bool reschedule = false,
                                 const std::string& smallIcon = "", const std::string& largeIcon = "");
    static void CancelPendingNotificationItem(int id);
};
