#include "game/battle/boss_pace.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "engine/core/game_time.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gentle_blows.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

namespace {

/// Times as long as for whoever is ready. How far he has come before makes no difference, so that each level shows.
float LastsFor(const StageManager& stage) {
    constexpr int kFarBeyond = 2;  // lamps
    const Ref<PlayerActor>& guest = BattleInstanceManager::instance().playerActor;
    if (!guest || !stage.currentStageTableData) return 1;
    const float attack = guest->actorStatus->GetCachedValue(eActorStatus::Attack);
    return StageManager::FoesLastAt(*stage.currentStageTableData, guest->actorId, attack, kFarBeyond);
}

/// Times as much as others: the root of what skills add to his blows, and tools against bosses.
float StrikesHarder() {
    const Ref<PlayerActor>& guest = BattleInstanceManager::instance().playerActor;
    if (!guest) return 1;
    const ActorStatus& status = *guest->actorStatus;
    const float found = status.GetValue(eActorStatus::Attack) / status.GetCachedValue(eActorStatus::Attack) *
                        (1 + status.GetValue(eActorStatus::BossMonsterDamageIncreaseAddRate));
    return std::sqrt(found);
}

}  // namespace

float BossPace::Soften(float damage, const MonsterActor& boss) {
    constexpr float kOfTheFirst = 0.35f, kWhileGentle = 0.2f, kOfTheLast = 0.125f, kOnOpenWater = 0.23f;
    constexpr float kInMiddle = 0.15f;
    constexpr float kOnLateRoads = 0.12f;   // where skills multiply each other
    constexpr float kEven = 1.2f;           // nobody needs more than a minute there if he strikes well
    constexpr float kMostForSkills = 0.2f;  // twenty seconds: he still shows what he can do
    constexpr float kFelt = 0.0005f;        // no blow is for nothing
    constexpr float kSeconds = 5;           // until as much can be lost again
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
                           : isOpenWater               ? kOnOpenWater
                           : isLast                    ? kOfTheLast
                                                       : kWhileGentle;
    const float drags = isOpenWater ? boss.weariness() : 1;  // he has shown it
    const float usual =
        isFirstRoad ? together : together / std::pow(LastsFor(stage), kEven) * stage.bossFallsSooner() * drags;
    const float sooner = StrikesHarder() * usual;
    const float most = std::max(std::min(usual, sooner), std::min(sooner, kMostForSkills));
    Loss& lately = _losses[boss.instanceId()];
    const double now = Time::now();
    lately.share = std::max(lately.share - most * float(now - lately.time) / kSeconds, 0.f);
    lately.time = now;
    const float room = std::min(most - lately.share, RoomWhileHeShowsMore(boss, lately, now));
    const float share = LimitBlow(damage / maxHp, std::max(room, kFelt));
    lately.share += share;
    return share * maxHp;
}

/// Of his HP. What is new from two thirds of it on takes some seconds, and so does his finish, whoever strikes him
/// then.
float BossPace::RoomWhileHeShowsMore(const MonsterActor& boss, Loss& lately, double now) {
    struct Act {
        float from, seconds, meanwhile;
    };
    constexpr std::array<Act, 4> kActs{{{1, 0, 0}, {0.67f, 7, 0.3f}, {0.25f, 5, 0.14f}, {0, 1, 1}}};
    const float left = boss.actorStatus->GetHPRatio();
    std::size_t act = 0;
    while (act + 2 < kActs.size() && left <= kActs[act + 1].from) ++act;
    if (std::exchange(lately.act, act) != act) lately.actAt = now, lately.leftThen = left;
    const Act &here = kActs[act], &next = kActs[act + 1];
    const float since = float(now - lately.actAt);
    const float meanwhile =
        since >= here.seconds ? 1 : left - lately.leftThen + here.meanwhile * (1 + since) / here.seconds;
    return std::min(meanwhile, left - next.from + next.meanwhile / next.seconds);
}
