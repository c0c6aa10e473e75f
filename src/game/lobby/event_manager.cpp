/*
 * Answers no to each question about events standing by or completed, and does nothing when the
 * lobby is entered or an event ends.
 */
#include "game/lobby/event_manager.h"

// Nothing opens yet, so nothing ever stands by.

bool EventManager::IsStandbyServerEvent(eServerEvent) const {
    return false;
}

bool EventManager::IsStandbyServerEvent() const {
    return false;
}

bool EventManager::IsStandbyClientEvent(eClientEvent) const {
    return false;
}

bool EventManager::IsCompleteServerEvent(eServerEvent) const {
    return false;
}

void EventManager::OnLobby() {}

void EventManager::OnCompleteLobbyEvent() {}
