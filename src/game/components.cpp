#include "game/components.h"

#include "game/battle/battle_layers.h"

void AddGameComponents(ComponentRegistry& /*registry*/) {
    DefineBattleLayers();
}
