#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/state/lobby_drop_info.h"

/// Everything that boxes with characters have brought.
class CharacterBoxResultCanvas final : public SceneInstance<CharacterBoxResultCanvas> {
public:
    static void Describe(Fields& fields);

    /// Of the draws of the lobby, which it empties.
    void RefreshInfo();
    void RefreshInfo(const LobbyDropInfo& reward);
    void OnClickExitButton();
};
