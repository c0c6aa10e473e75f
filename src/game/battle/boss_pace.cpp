#include "game/battle/boss_pace.h"

#include <algorithm>

#include "game/battle/actor_status.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gentle_blows.h"
#include "game/battle/monster_actor.h"

float BossPace::Soften(float damage, const MonsterActor& boss) {
    constexpr float kWhileGentle = 0.2f, kLater = 0.23f, kOfTheLast = 0.18f, kOfTheFirst = 0.35f,
                    kFelt = 0.0005f;  // no blow is for nothing
    if (!StageManager::Exists()) return damage;
    const StageManager& stage = StageManager::instance();
    const bool isFirstRoad = stage.playChapter == 0;
    if (!isFirstRoad && !stage.bossesMatchGuest()) return damage;
    const bool isLast = stage.playStage == stage.GetCurrentMaxStage();
    RecentLosses& losses = _losses[boss.instanceId()];
    const float maxHp = boss.actorStatus->GetValue(eActorStatus::MaxHp);
    const float together = isFirstRoad              ? kOfTheFirst
                           : isLast                 ? kOfTheLast
                           : GentleBlows::AreHere() ? kWhileGentle
                                                    : kLater;
    const float share = LimitBlow(damage / maxHp, std::max(together - losses.Sum(), kFelt));
    losses.Add(share);
    return share * maxHp;
}
