#include "game/components.h"

#include "game/battle/battle_layers.h"
#include "game/shell/components.h"

void AddGameComponents(ComponentRegistry& registry) {
    DefineBattleLayers();
    AddShellComponents(registry);
}
