#include "game/run/growth_since_walk.h"

#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/new_strength.h"
#include "game/battle/player_actor.h"

std::string GrowthSinceWalk::CauseOf(const Strength& last, const Strength& now) {
    if (now.hero.level > last.hero.level) return GetString("GameUI_ByLevel", now.hero.level);
    return GetString(now.tools > last.tools ? "GameUI_ByTools" : "GameUI_SinceLastWalk");
}

/// As soon as the road can be seen.
Routine GrowthSinceWalk::Shine(Ref<const PlayerActor> player) {
    co_await Seconds(0.8f);
    if (!player) co_return;
    BattleInstanceManager::instance().GetCachedObject(BattleManager::instance().playerLevelUpEffectPrefab,
                                                      player->transform().position(), kNoRotation, &player->object());
}

GrowthSinceWalk::Strength GrowthSinceWalk::Now(const CharacterData& hero) {
    return {FoeAhead::Hero::Of(hero), TimeSpaceData::instance().cachedEquipStatusList().Get(eActorStatus::Attack)};
}

GrowthSinceWalk::Strength& GrowthSinceWalk::Find(const CharacterData& hero) {
    return _last.try_emplace(PlayFabApiManager::instance().playFabId + hero.actorId, Now(hero)).first->second;
}

void GrowthSinceWalk::Tell(const PlayerActor& player) {
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(player.actorId);
    if (!character) return;
    const Strength now = Now(*character);
    Strength& known = Find(*character);
    const Strength last = known;
    if (last.hero.attack > 0) NewStrength::instance().times = now.hero.attack / last.hero.attack;
    const std::optional<FoeAhead> foe = FoeAhead::Find(last.hero, now.hero);
    const bool isFelt = foe && foe->FallsSooner();
    if (isFelt || now.hero.attack <= last.hero.attack) known = now;
    if (!isFelt) return;
    // How many it took before has been told for each step on the way here.
    const int hits = foe->toFell.after;
    BattleToastCanvas::instance().ShowToast(GetString(hits == 1 ? "GameUI_StrongerAtOnce" : "GameUI_Stronger",
                                                      CauseOf(last, now), foe->name(), hits, foe->lamp),
                                            3.5f);
    Scheduler::Run(Shine(player));
}
