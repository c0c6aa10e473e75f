/*
 * Makes the game's component types known to a registry and subscribes its parts to their news.
 * AddGameComponents defines the battle layers, then calls the parts one after another in a fixed
 * order, and subscribes at the very end. It may be called for several registries: types are added
 * each time, listeners only once.
 */
#include "game/components.h"

#include "game/account/components.h"
#include "game/attacks/components.h"
#include "game/basics/components.h"
#include "game/battle/battle_layers.h"
#include "game/battle/components.h"
#include "game/drops/components.h"
#include "game/equip/components.h"
#include "game/hero/components.h"
#include "game/lobby/components.h"
#include "game/looks/components.h"
#include "game/nodewar/components.h"
#include "game/run/components.h"
#include "game/shop/components.h"
#include "game/showcase/components.h"

namespace {

// Reached only through the static in AddGameComponents, which runs it at most once in a process.
void HearNews() {
    HearNewsInBattle();
    HearNewsInEquip();
    HearNewsInHero();
    HearNewsInLobby();
    HearNewsInRun();
    HearNewsInShop();
}

}  // namespace

void AddGameComponents(ComponentRegistry& registry) {
    // Comes first because Team::LayerNumber keeps the numbers that it finds at its first call.
    DefineBattleLayers();
    AddBasicsComponents(registry);
    AddAccountComponents(registry);
    AddLooksComponents(registry);
    AddBattleComponents(registry);
    AddFieldComponents(registry);
    AddGaugeComponents(registry);
    AddHitObjectComponents(registry);
    AddPerkComponents(registry);
    AddBattleSignals();
    AddPatternComponents(registry);
    AddDropComponents(registry);
    AddShowcaseComponents(registry);
    AddEquipComponents(registry);
    AddLoftComponents(registry);
    AddHeroComponents(registry);
    AddShopComponents(registry);
    AddBoxComponents(registry);
    AddRunComponents(registry);
    AddNodeWarComponents(registry);
    AddLobbyComponents(registry);
    AddStartComponents(registry);
    AddLobbyEventComponents(registry);

    // Listeners outlive the scene, and there may be several registries: once is enough.
    [[maybe_unused]] static const bool s_hears = (HearNews(), true);
}
