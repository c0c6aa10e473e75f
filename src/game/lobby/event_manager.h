#pragma once
#include <string>

#include "engine/core/instances.h"

/// Presents what has opened, one thing after the other, when the player comes to the lobby.
class EventManager final : public ProcessInstance<EventManager> {
public:
    enum eServerEvent { chaos, node, research, balance, reconstruct };
    enum eClientEvent { GainNewCharacter, NewChapter, OpenTimeSpace, ClearMaxChapter, OpenSecondDailyBox };

    /// Whether it is the next one.
    bool IsStandbyServerEvent(eServerEvent serverEvent) const;
    bool IsStandbyServerEvent() const;
    bool IsStandbyClientEvent(eClientEvent clientEvent) const;
    bool IsCompleteServerEvent(eServerEvent serverEvent) const;

    void OnLobby();
    void OnCompleteLobbyEvent();
};
