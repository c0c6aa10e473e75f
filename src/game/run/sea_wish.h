#pragma once
#include <string>

struct CharacterData;

/// What there is to want on Open Water once its last lamp burns. After each victory it is something else: every second
/// time a light for somebody who has none.
namespace SeaWish {

std::string Tell();
/// Who would have to walk for it; null when it is nobody else's turn, or the player has said who walks.
const CharacterData* WhoIsSent();
/// He has been asked, and isn't until the next victory.
void LetLightWait();

}  // namespace SeaWish
