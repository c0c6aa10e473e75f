#pragma once
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/state/character_request.h"

/// Sells boxes with characters, several in a row if the player wants.
class CharacterBoxConfirmCanvas final : public SceneInstance<CharacterBoxConfirmCanvas> {
public:
    static void Describe(Fields& fields);

    void RefreshInfo(int defaultPrice, const std::string& name, const std::string& addText);

    /// Presents everyone who has joined or has come again, one after the other, then runs the action.
    static void OnCompleteRandomBoxScreen(const std::vector<std::string>& listGrantInfo,
                                          const std::vector<CharacterTrpRequest>& listTrpInfo, Action resultAction);
    /// Opens the result for what the lobby has drawn.
    static void OnResult();
};
