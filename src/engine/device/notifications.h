#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

/// Under which name the device lists the messages of the game.
struct NotificationChannel {
    std::string id, name, description;
};

struct Notification {
    int id = 0;
    std::string title, body;
    std::int64_t deliveryTime = 0;  ///< milliseconds since 1970, UTC
    std::optional<int> badgeNumber;
    /// Holds on over a new start of the device.
    bool reschedule = false;
    std::string smallIcon, largeIcon;
};

/// Messages that the device shows at their time. A desktop cannot show them once the program has ended: it keeps them,
/// and shows those whose time comes while the game runs in the background.
class Notifications {
public:
    static void SetChannel(const NotificationChannel& channel);
    /// Takes the place of one with the same id.
    static void Schedule(const Notification& notification);
    /// Does nothing when there is none.
    static void Cancel(int id);
    static const std::vector<Notification>& pending();
};
