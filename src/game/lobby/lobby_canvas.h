#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

/// What lies over lobby and battle.
class LobbyCanvas final : public SceneInstance<LobbyCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> lobbyOptionButton;

    void OnExitLobby();
    void RefreshAlarmObject();
    /// Offers to go on with a run that was left unfinished.
    void CheckClientSaveData();
};
