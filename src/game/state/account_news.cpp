/*
 * Passes news of the account on to those who show or use it: the login reply's AccountInfo goes to
 * AuthManager, the minutes before a maintenance to MaintenanceCanvas. The other functions are
 * empty, so the player's state can call them before anybody listens.
 */
#include "game/state/account_news.h"

#include "game/shell/dialogs/maintenance_canvas.h"
#include "game/shell/start/auth_manager.h"
#include "game/shell/text/ui_string.h"

void TellLogin(const Json& payload, bool /*newlyCreated*/) {
    AuthManager::instance().OnRecvAccountInfo(payload["AccountInfo"]);
}

// 5 shows the text with the number 5 in it. 0 shows the text that it is reached, with 180 in place
// of 10. -1 takes the same branch but passes false.
void TellMaintenance(int minutes) {
    if (minutes > 0)
        MaintenanceCanvas::Show(true, GetString("GameUI_Maintenance", minutes), 10, 0.8f);
    else
        MaintenanceCanvas::Show(minutes == 0, GetString("GameUI_MaintenanceReached"), 180, 0.8f);
}

// Features that are still being written will hear of these.
void TellServerEvents(const std::string& /*json*/) {}
void TellNewDay() {}
void TellDailyShopBought(const std::string& /*date*/, int /*slotId*/) {}
void TellDailyShopSlotUnlocked() {}
void TellDailyFreeItemTaken(const std::string& /*date*/) {}
void TellEnergyChanged() {}
void TellBalanceChanged() {}
void TellMailChanged(bool /*added*/) {}
void TellInquiriesChanged() {}
void TellFreePurifyLapsed() {}
void TellQuestListArrived() {}
void TellQuestDayEnded() {}
void TellNewEquipSeen() {}
void TellAutoEquipped(const std::vector<int>& /*slotTypes*/, float /*sumPrevValue*/, float /*sumNextValue*/) {}
void TellNothingToEquip() {}
void TellEmptySlotEquipped() {}
void TellExperienceRewarded(bool /*later*/) {}
