#include "game/components.h"

#include "game/battle/battle_layers.h"
#include "game/shell/components.h"

void AddGameComponents(ComponentRegistry& registry) {
    DefineBattleLayers();
    AddShellComponents(registry);
#include "game/battle/components.h"
#include "game/presentation/components.h"
#include "game/state/components.h"

void AddGameComponents(ComponentRegistry& registry) {
    DefineBattleLayers();
    AddBattleComponents(registry);
    AddPresentationComponents(registry);
    AddStateComponents(registry);
}
