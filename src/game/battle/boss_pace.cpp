#include "game/battle/boss_pace.h"

#include <algorithm>
#include <cmath>

#include "engine/core/game_time.h"
#include "game/battle/actor_status.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gentle_blows.h"
#include "game/battle/monster_actor.h"

float BossPace::Soften(float damage, const MonsterActor& boss) {
    constexpr float kOfTheFirst = 0.35f, kWhileGentle = 0.2f, kOfTheLast = 0.13f, kOnOpenWater = 0.23f;
    constexpr float kInMiddle = 0.2f;
    constexpr float kOnLateRoads = 0.12f;              // where skills multiply each other
    constexpr float kEven = 1.8f, kLeastEven = 0.06f;  // who is too weak there isn't carried past him by skills
    constexpr float kFelt = 0.0005f;                   // no blow is for nothing
    constexpr float kSeconds = 5;                      // until as much can be lost again
    if (!StageManager::Exists()) return damage;
    const StageManager& stage = StageManager::instance();
    const bool isFirstRoad = stage.playChapter == 0;
    if (!isFirstRoad && !stage.bossesMatchGuest()) return damage;
    const bool isLast = stage.playStage == stage.GetCurrentMaxStage();
    const float maxHp = boss.actorStatus->GetValue(eActorStatus::MaxHp);
    const bool isGentle = GentleBlows::AreHere(), isOpenWater = StageManager::IsOnOpenWater();
    const float together = isFirstRoad                 ? kOfTheFirst
                           : stage.isBossInMiddle()    ? kInMiddle
                           : !isGentle && !isOpenWater ? kOnLateRoads
                           : isLast                    ? kOfTheLast
                           : isGentle                  ? kWhileGentle
                                                       : kOnOpenWater;
    const float even = std::max(together / std::pow(stage.FoesLast(), kEven), std::min(together, kLeastEven));
    const float most = isFirstRoad ? together : even * stage.bossFallsSooner();
    Loss& lately = _losses[boss.instanceId()];
    const double now = Time::now();
    lately.share = std::max(lately.share - most * float(now - lately.time) / kSeconds, 0.f);
    lately.time = now;
    const float share = LimitBlow(damage / maxHp, std::max(most - lately.share, kFelt));
    lately.share += share;
    return share * maxHp;
}
