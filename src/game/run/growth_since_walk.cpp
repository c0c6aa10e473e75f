#include "game/run/growth_since_walk.h"

#include "game/account/play_fab_api_manager.h"
#include "game/account/time_space_data.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/player_actor.h"

/// What only this walk lends him is not counted: his page doesn't show it.
GrowthSinceWalk::Strength GrowthSinceWalk::Of(const PlayerActor& player) {
    const ActorStatus& status = *player.actorStatus;
    const float attack =
        status.GetCachedValue(eActorStatus::Attack) * (1 + status.GetCachedValue(eActorStatus::AttackAddRate));
    return {StatusBase::Round(StatusBase::GetDisplayAttack(attack)), status.powerLevel,
            TimeSpaceData::instance().cachedEquipStatusList().Get(eActorStatus::Attack)};
}

std::string GrowthSinceWalk::CauseOf(const Strength& last, const Strength& now) {
    const bool hasTools = now.tools > last.tools;
    if (now.level <= last.level) return GetString(hasTools ? "GameUI_ByTools" : "GameUI_SinceLastWalk");
    const std::string risen = GetString("GameUI_ByLevel", now.level);
    return hasTools ? GetString("GameUI_ByLevelAndTools", risen) : risen;
}

/// As soon as the road can be seen.
Routine GrowthSinceWalk::Shine(Ref<const PlayerActor> player) {
    co_await Seconds(0.8f);
    if (!player) co_return;
    BattleInstanceManager::instance().GetCachedObject(BattleManager::instance().playerLevelUpEffectPrefab,
                                                      player->transform().position(), kNoRotation, &player->object());
}

void GrowthSinceWalk::Tell(const PlayerActor& player) {
    constexpr int kFelt = 10;
    const Strength now = Of(player);
    const auto [known, isFirst] = _last.try_emplace(PlayFabApiManager::instance().playFabId + player.actorId, now);
    const Strength last = known->second;
    const bool isFelt = now.attack - last.attack >= kFelt;
    if (isFelt || now.attack <= last.attack) known->second = now;
    if (isFirst || !isFelt) return;
    BattleToastCanvas::instance().ShowToast(
        GetString("GameUI_Stronger", CauseOf(last, now), StatusBase::PercentOfAttack(now.attack - last.attack)), 3.5f);
    Scheduler::Run(Shine(player));
}
