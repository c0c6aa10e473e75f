#include "game/account/hero_levels.h"

#include <algorithm>

#include "game/account/player_data.h"

int HighestHeroLevel() {
    int highest = 1;
    for (const CharacterDataPtr& hero : PlayerData::instance().listCharacterData)
        highest = std::max(highest, hero->powerLevel);
    return highest;
}
