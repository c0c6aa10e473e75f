// Stands in for neighbours whose code is not there yet: weak, so that theirs takes over.

#include "game/state/neighbours_testing.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/state/account_news.h"
#include "game/state/character_data.h"
#include "game/state/client_save_data.h"
#include "game/state/connection_dialogs.h"
#include "game/state/currency_data.h"
#include "game/state/quest_battle.h"
#include "game/state/version_check.h"
#include "game/state/waiting_network_canvas.h"

// Several weak definitions of one function may be linked together without an error, and the linker
// then picks one. MapDataOfRun has another in the stage folder that returns an empty object, so
// its answer depends on what is linked.
#define STAND_IN __attribute__((weak))

// Shared by the functions below, which write to it, and the tests, which read it and call the
// actions. Nothing here clears it, so an action stays until it is replaced or taken out.
Neighbours g_neighbours;

STAND_IN PlayerActor* BattleInstanceManager::GetCachedPlayerActor(const std::string&) {
    return nullptr;
}
STAND_IN void ActorStatus::InitializeActorStatus(int) {}
STAND_IN float ActorStatus::GetDisplayAttack(float value) {
    return value;
}
STAND_IN float ActorStatus::GetDisplayMaxHp(float value) {
    return value;
}
STAND_IN void TellLogin(const Json&, bool) {}
STAND_IN void TellServerEvents(const std::string&) {}
STAND_IN void TellNewDay() {}
STAND_IN void TellDailyShopBought(const std::string&, int) {}
STAND_IN void TellDailyShopSlotUnlocked() {}
STAND_IN void TellDailyFreeItemTaken(const std::string&) {}
STAND_IN void TellEnergyChanged() {}
STAND_IN void TellBalanceChanged() {}
STAND_IN void TellMailChanged(bool) {}
STAND_IN void TellInquiriesChanged() {}
STAND_IN void TellFreePurifyLapsed() {}
STAND_IN void TellQuestListArrived() {}
STAND_IN void TellQuestDayEnded() {}
STAND_IN void TellNewEquipSeen() {}
STAND_IN void TellAutoEquipped(const std::vector<int>&, float, float) {}
STAND_IN void TellNothingToEquip() {}
STAND_IN void TellEmptySlotEquipped() {}
STAND_IN void TellExperienceRewarded(bool) {}
STAND_IN void TellMaintenance(int) {}
STAND_IN std::string ClientSaveData::MapDataOfRun() {
    // One entry, so that whoever reads the map data of a run finds something in it.
    return R"({"1":"Map1"})";
}
STAND_IN bool HasDialogs() {
    return true;
}
STAND_IN void ShowLostSession(Action restart) {
    // ShowDisconnected fills the same field: `ok` tells that one of the two dialogs came up, not
    // which.
    g_neighbours.ok = std::move(restart);
}
STAND_IN void ShowDisconnected(Action restart) {
    g_neighbours.ok = std::move(restart);
}
STAND_IN void AskToReconnect(Action yes, Action no, bool) {
    // Nothing is answered here. The question stays open until a test calls one of the two actions.
    g_neighbours.yes = std::move(yes);
    g_neighbours.no = std::move(no);
}
STAND_IN void RestartWithMessage(const std::string& stringId, const std::vector<std::string>&, Action) {
    // Only the id is kept. The arguments and the action are dropped, so nothing restarts.
    g_neighbours.message = stringId;
}
STAND_IN void CheckVersion(const Json&, Action login) {
    // Called at once and without a look at the title data, so a login goes on within the same
    // call.
    login();
}
STAND_IN bool CountsForQuests() {
    return true;
}
STAND_IN bool IsConditionMet(const QuestData::QuestInfo&) {
    return true;
}
STAND_IN void CurrencyData::RenewNotification(bool) {}
STAND_IN void WaitingNetworkCanvas::Describe(Fields&) {}
STAND_IN void WaitingNetworkCanvas::OnEnabled() {}
STAND_IN void WaitingNetworkCanvas::Show(bool show) {
    // Holds the latest call only: one false ends the waiting, however many times true came before.
    g_neighbours.waiting = show;
}
