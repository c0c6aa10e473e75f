#include "game/battle/boss_pace.h"

#include <algorithm>

#include "game/account/lost_tries.h"
#include "game/account/player_data.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/foe_ahead.h"
#include "game/battle/gentle_blows.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

float BossPace::Soften(float damage, const MonsterActor& boss) {
    constexpr float kOfTheFirst = 0.35f, kWhileGentle = 0.2f, kOfTheLast = 0.18f, kOnOpenWater = 0.23f;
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
                           : !isGentle && !isOpenWater ? kOnLateRoads
                           : isLast                    ? kOfTheLast
                           : isGentle                  ? kWhileGentle
                                                       : kOnOpenWater;
    const float most = isFirstRoad ? together : together * GrowthSinceFall();
    const float share = LimitBlow(damage / maxHp, std::max(most - losses.Sum(), kFelt));
    losses.Add(share);
    return share * maxHp;
}

float BossPace::GrowthSinceFall() {
    constexpr float kMost = 2.5f;
    if (_growthSinceFall > 0) return _growthSinceFall;
    _growthSinceFall = 1;
    const PlayerData& account = PlayerData::instance();
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    const CharacterDataPtr hero = player ? account.GetCharacterData(player->actorId) : nullptr;
    const float before = LostTries::AttackOfFirst();
    if (hero && before > 0 && StageManager::instance().playChapter == account.highestPlayChapter)
        _growthSinceFall = std::clamp(FoeAhead::Hero::Of(*hero).attack / before, 1.f, kMost);
    return _growthSinceFall;
}
