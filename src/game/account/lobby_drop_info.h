#pragma once
#include <string>
#include <vector>

#include "game/account/character_request.h"

/// What a box or another reward of the lobby has rolled, before the back end has booked it.
struct LobbyDropInfo {
    float lobbyGoldAmount = 0;
    int lobbyDiaAmount = 0;
    int lobbyBalancePpAmount = 0;
    std::vector<CharacterPpRequest> listCharacterPpRequest;    ///< one entry for each character
    std::vector<std::string> listGrantCharacterRequest;        ///< actor ids that the account does not own yet
    std::vector<CharacterTrpRequest> listCharacterTrpRequest;  ///< owned characters that came again
    std::vector<std::string> listEquipIdRequest;

    int GetLobbyGoldAmount() const { return int(lobbyGoldAmount); }
};
