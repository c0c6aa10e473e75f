// How the device tells a player who is elsewhere that his energy is full.

#include "data/utc_time.h"
#include "game/account/currency_data.h"
#include "game/account/server_time.h"
#include "game/basics/mobile_notification_wrapper.h"
#include "game/basics/option_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"

void CurrencyData::ReserveEnergyNotification() {
    // At full energy the formula below would count minus one unit.
    if (energy >= energyMax) return;
    const std::int64_t unit = kSecond * TableDataManager::instance().GetGlobalConstantInt("TimeSecToGetOneEnergy");
    // The next point comes at _energyRechargeTime, the others one unit apart. With 7 of 10 that is
    // the time left to the next point plus two units.
    const std::int64_t untilFull = _energyRechargeTime - ServerTime::UtcNow() + (energyMax - energy - 1) * unit;
    // The span is measured on server time and added to the device clock, so a difference between
    // the two does not shift the wait.
    MobileNotificationWrapper::SendNotification(
        EnergyNotificationId, GetString("SystemUI_EnergyFullTitle"), GetString("SystemUI_EnergyFullBody"),
        ServerTime::deviceClock() + untilFull, {}, true, "my_custom_icon_id", "my_custom_large_icon_id");
}

void CurrencyData::CancelEnergyNotification() {
    MobileNotificationWrapper::CancelPendingNotificationItem(EnergyNotificationId);
}

void CurrencyData::RenewNotification() {
    if (OptionManager::instance().energyAlarm != 1) return;
    // Cancelled first, so that a new time replaces the pending one instead of joining it.
    CancelEnergyNotification();
    ReserveEnergyNotification();
}
