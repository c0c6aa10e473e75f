#include "game/run/way_on.h"

#include "game/account/character_data.h"
#include "game/account/event_manager.h"
#include "game/account/hero_levels.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/equip/tool_choice.h"
#include "game/hero/power_level_cost.h"
#include "game/run/gate_pillar.h"
#include "game/run/growth_since_walk.h"
#include "game/run/run_outcome.h"

namespace {

/// He has to see the Landing once, and on each day the chest that he has filled.
bool IsAwaitedAtHome() {
    const PlayerData& player = PlayerData::instance();
    return player.highestPlayChapter <= 1 || (!player.sharedDailyBoxOpened && RunOutcome::SealsMissing() == 0);
}

}  // namespace

bool WayOn::IsOpen() {
    return !CurrentScene::IsInLobby() && !IsAwaitedAtHome() && !EventManager::instance().KeepsPlayerInLobby() &&
           GatePillar::IsWayFree();
}

void WayOn::Begin(const std::function<void(Action firstStep)>& leave) {
    ToolChoice::TakeBest([leave] {
        const PlayerData& player = PlayerData::instance();
        const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
        GrowthSinceWalk::instance().Remember(*leader);
        BuyLevels(leader, LevelsInReach::BeforeWalk(*leader).last, [leave] { leave(&GatePillar::SetOut); });
    });
}
