/*
 * Hands the game's messages over to the device's notifications and keeps no state of its own. The
 * id given when sending is the one to cancel with.
 */
#include "game/basics/mobile_notification_wrapper.h"

#include "engine/device/notifications.h"

void MobileNotificationWrapper::Start() {
    Notifications::SetChannel({ChannelId, "Energy Charge Channel", "Tells when the lamps are full again."});
}

void MobileNotificationWrapper::SendNotification(int id, const std::string& title, const std::string& body,
                                                 std::int64_t deliveryTime, std::optional<int> badgeNumber,
                                                 bool reschedule, const std::string& smallIcon,
                                                 const std::string& largeIcon) {
    // The braces fill the message by position: two texts that change places, such as title and
    // body, would still compile.
    Notifications::Schedule({id, title, body, deliveryTime, badgeNumber, reschedule, smallIcon, largeIcon});
}

void MobileNotificationWrapper::CancelPendingNotificationItem(int id) {
    Notifications::Cancel(id);
}
