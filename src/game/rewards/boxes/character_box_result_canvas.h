#pragma once
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/state/character_request.h"

/// Everything that boxes with characters have brought.
class CharacterBoxResultCanvas final : public SceneInstance<CharacterBoxResultCanvas> {
public:
    static void Describe(Fields& fields);

    /// Of the draws of the lobby, which it empties.
    void RefreshInfo();
    void RefreshInfo(int addGold, int addDia, const std::vector<CharacterPpRequest>& listPpInfo, int addBalancePp,
                     const std::vector<std::string>& listGrantInfo,
                     const std::vector<CharacterTrpRequest>& listTrpInfo);
    void OnClickExitButton();
};
