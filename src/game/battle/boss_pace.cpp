#include "game/battle/boss_pace.h"

#include <algorithm>

#include "game/battle/actor_status.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gentle_blows.h"
#include "game/battle/monster_actor.h"

float BossPace::Soften(float damage, const MonsterActor& boss) {
    constexpr float kOfTheFirst = 0.35f, kWhileGentle = 0.2f, kOfTheLast = 0.18f, kOnOpenWater = 0.23f;
    constexpr float kInMiddle = 0.27f;
    constexpr float kOnLateRoads = 0.15f;  // where skills multiply each other
    constexpr float kFelt = 0.0005f;       // no blow is for nothing
    if (!StageManager::Exists()) return damage;
    const StageManager& stage = StageManager::instance();
    const bool isFirstRoad = stage.playChapter == 0;
    if (!isFirstRoad && !stage.bossesMatchGuest()) return damage;
    const bool isLast = stage.playStage == stage.GetCurrentMaxStage();
    RecentLosses& losses = _losses[boss.instanceId()];
    const float maxHp = boss.actorStatus->GetValue(eActorStatus::MaxHp);
    const bool isGentle = GentleBlows::AreHere(), isOpenWater = StageManager::IsOnOpenWater();
    const float together = isFirstRoad                 ? kOfTheFirst
                           : stage.isBossInMiddle()    ? kInMiddle
                           : !isGentle && !isOpenWater ? kOnLateRoads
                           : isLast                    ? kOfTheLast
                           : isGentle                  ? kWhileGentle
                                                       : kOnOpenWater;
    const float most = isFirstRoad ? together : together * stage.bossFallsSooner() / stage.BossLasts();
    const float share = LimitBlow(damage / maxHp, std::max(most - losses.Sum(), kFelt));
    losses.Add(share);
    return share * maxHp;
}
