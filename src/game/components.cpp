#include "game/components.h"

#include "game/affector/components.h"
#include "game/battle/battle_layers.h"
#include "game/battle/components.h"
#include "game/hitobject/components.h"
#include "game/lobby/components.h"
#include "game/lobby/events/components.h"
#include "game/presentation/components.h"
#include "game/rewards/components.h"
#include "game/screens/components.h"
#include "game/shell/components.h"
#include "game/stage/components.h"
#include "game/state/components.h"

void AddGameComponents(ComponentRegistry& registry) {
    DefineBattleLayers();
    AddAffectorComponents(registry);
    AddBattleComponents(registry);
    AddHitObjectComponents(registry);
    AddLobbyComponents(registry);
    AddLobbyEventComponents(registry);
    AddPresentationComponents(registry);
    AddRewardsComponents(registry);
    AddScreensComponents(registry);
    AddShellComponents(registry);
    AddStageComponents(registry);
    AddStateComponents(registry);
}
