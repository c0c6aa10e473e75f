#include "game/hero/experience_ground.h"

#include <algorithm>

#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/ui/widgets/button.h"
#include "game/account/contents_manager.h"
#include "game/account/experience_data.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/field/ground.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/experience_canvas.h"
#include "game/showcase/character_info_ground.h"

namespace {

/// Around the middle of a group, seen from there towards the hero.
using Places = std::vector<Vec3>;
const Places kTriangle = {{0, 0, 0.5f}, {-0.5f, 0, -0.5f}, {0.5f, 0, -0.5f}};
const Places kAlone = {{0, 0, 0}};
const Places kFlock = {{0, 0, 0},    {-1, 0, 0.3f},     {1, 0, 0.3f},    {-2, 0, 1.1f},
                       {2, 0, 1.1f}, {-0.6f, 0, -1.1f}, {0.6f, 0, -1.1f}};
const Places* const kRounds[] = {&kTriangle, &kAlone, &kFlock};
constexpr int kLastRound = int(std::size(kRounds)) - 1;
constexpr float kAttacksOfStrong = 6;
constexpr float kPause = 0.8f;   // between two rounds: shots that still fly belong to the last one
constexpr float kComing = 0.2f;  // whoever is not there by then was struck as he came

}  // namespace

void ExperienceGround::Describe(Fields& fields) {
    using E = ExperienceGround;
    fields.Add<&E::ground, &E::monsterSpawnLineZ, &E::monsterPrefab, &E::tryRewardTextObject, &E::lineObject,
               &E::strongMonsterPrefab>();
}

void ExperienceGround::OnEnabled() {
    _spawnRemainTime = 0;
    _createFrame = false;
    _round = -1;
    lineObject->SetActive(true);
    tryRewardTextObject->SetActive(
        ContentsManager::IsOpen(ContentsManager::Research) &&
        !ExperienceData::instance().IsRewarded(CharacterListCanvas::instance().selectedActorId()));
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    CharacterInfoGround::instance().stoneObject->SetActive(false);
    _prevPlaneCollider = std::exchange(battle.planeCollider, CharacterInfoGround::instance().planeCollider);
    _prevGround = std::exchange(battle.currentGround, ground);
}

void ExperienceGround::OnDisabled() {
    if (!BattleInstanceManager::Exists()) return;
    CharacterInfoGround::instance().stoneObject->SetActive(true);
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    battle.planeCollider = _prevPlaneCollider;
    battle.currentGround = _prevGround;
    if (!battle.GetLiveMonsterList().empty()) Log::Error("Invalid Call. Monsters remain.");
    battle.FinalizeAllPositionBuffAffector(true);
    battle.FinalizeAllHitObject();
}

void ExperienceGround::BeginRounds() {
    _round = 0;
    _spawnRemainTime = 0;
    lineObject->SetActive(false);
    tryRewardTextObject->SetActive(false);
}

bool ExperienceGround::IsLastRound() const {
    return _round > kLastRound;
}

bool ExperienceGround::AreRoundsOver() const {
    return IsLastRound() && !_createFrame && BattleInstanceManager::instance().GetLiveMonsterList().empty();
}

void ExperienceGround::OnUpdate() {
    UpdateSpawnMonster();
}

void ExperienceGround::UpdateSpawnMonster() {
    int count = 0;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        if (!monster->countsAsEnemy()) continue;
        ++count;
        if (!_createFrame) continue;
        PlayerActor& hero = *CharacterListCanvas::instance().selectedPlayerActor();
        if (_round > 0 && kRounds[_round - 1] == &kAlone)
            monster->actorStatus->ChangeExperienceMode(hero, kAttacksOfStrong);
        else
            monster->actorStatus->ChangeExperienceMode(hero);
    }
    const bool haveFallen = _createFrame && count == 0 && Time::now() > _spawnedAt + kComing;
    if (count > 0 || haveFallen) _createFrame = false;
    if (count > 0 && _round >= 0) _spawnRemainTime = kPause;
    Button& backButton = *ExperienceCanvas::instance().backButton;
    if (count == 0 && !_createFrame) backButton.interactable = true;
    if (_spawnRemainTime > 0) {
        _spawnRemainTime = std::max(_spawnRemainTime - Time::delta(), 0.f);
        return;
    }
    const Ref<SceneObject>& target = CustomFollowCamera::instance().targetTransform;
    if (count > 0 || _createFrame || !target || IsLastRound()) return;
    if (_round < 0 && target->transform.position().z > monsterSpawnLineZ) return;
    _round < 0 ? SpawnMonsters() : SpawnRound(*target->Get<PlayerActor>());
    backButton.interactable = false;
}

void ExperienceGround::SpawnMonsters() {
    constexpr float kSpawnSeconds = 3;
    constexpr Vec3 kLookedAt{0, 0, 70};
    const Vec3 middle(Random::global().Range(-2.5f, 2.5f), 0, Random::global().Range(77, 80));
    Spawn(monsterPrefab, kTriangle, middle, kLookedAt);
    _spawnRemainTime = kSpawnSeconds;
}

/// Where his blows reach them without a step.
void ExperienceGround::SpawnRound(const PlayerActor& hero) {
    constexpr float kNearest = 1.8f, kFarthest = 4, kReached = 0.8f;
    constexpr Vec3 kFrom{-4.5f, 0, 68}, kTo{4.5f, 0, 81};
    const float away = std::clamp(hero.playerAI->currentAttackRange() * kReached, kNearest, kFarthest);
    const Vec3 place = hero.transform().position();
    const Vec3 middle = glm::clamp(place + kForward * (place.z + away > kTo.z ? -away : away), kFrom, kTo);
    const Places& places = *kRounds[_round];
    Spawn(&places == &kAlone ? strongMonsterPrefab : monsterPrefab, places, middle, place);
    ActorStatus& status = *hero.actorStatus;
    status.AddSP(status.GetValue(eActorStatus::MaxSp) - status.GetSP());
    ++_round;
}

void ExperienceGround::Spawn(const Ref<SceneObject>& prefab, std::span<const Vec3> places, const Vec3& middle,
                             const Vec3& lookedAt) {
    const Quat facing = LookRotation(lookedAt - middle);
    for (const Vec3& place : places)
        BattleInstanceManager::instance().GetCachedObject(prefab, middle + facing * place, facing);
    _createFrame = true;
    _spawnedAt = Time::now();
}
