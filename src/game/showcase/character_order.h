#pragma once
#include <vector>

#include "game/account/character_data.h"

struct ActorTableData;

/// One character of a list in which also those stand whom the player does not have.
struct CharacterInfo {
    const ActorTableData* actorTableData = nullptr;
    CharacterDataPtr characterData;  ///< null: not owned
};

/// By an order of SortButton. Who is owned comes first; an order that does not exist changes nothing else.
void SortCharacters(std::vector<CharacterInfo>& characters, int sortType);
void SortCharacters(std::vector<CharacterDataPtr>& characters, int sortType);
