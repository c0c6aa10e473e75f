/*
 * Keeps a group of three monsters coming for the hero who is being tried out. OnEnabled puts this
 * arena's ground and plane into the battle and remembers the former ones, which OnDisabled gives
 * back. In between, UpdateSpawnMonster counts the living each frame and calls SpawnMonsters after
 * a pause. _createFrame and _spawnedAt carry the news of a fresh group from the spawn to the frame
 * that first counts it.
 */
#include "game/hero/experience_ground.h"

#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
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

constexpr float kBeforeCamera = 0.4f;  // so long they have stood there when it arrives, and not been struck
constexpr float kComing = 0.2f;        // whoever is not there by then was struck as he came
constexpr float kPause = 0.6f;         // between those who have fallen and the next

}  // namespace

void ExperienceGround::Describe(Fields& fields) {
    using E = ExperienceGround;
    fields.Add<&E::ground, &E::monsterSpawnLineZ, &E::monsterPrefab, &E::tryRewardTextObject>();
}

void ExperienceGround::OnEnabled() {
    // With the default tween of 1.8 seconds the first group comes after 1.4.
    _spawnRemainTime = ExperienceCanvas::instance().positionTweenTime - kBeforeCamera;
    _createFrame = false;
    tryRewardTextObject->SetActive(
        ContentsManager::IsOpen(ContentsManager::Research) &&
        !ExperienceData::instance().IsRewarded(CharacterListCanvas::instance().selectedActorId()));
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    CharacterInfoGround::instance().stoneObject->SetActive(false);
    // Each exchange sets the new value and keeps the old one in a single step; OnDisabled relies
    // on both having been kept.
    _prevPlaneCollider = std::exchange(battle.planeCollider, CharacterInfoGround::instance().planeCollider);
    _prevGround = std::exchange(battle.currentGround, ground);
}

void ExperienceGround::OnDisabled() {
    if (!BattleInstanceManager::Exists()) return;
    CharacterInfoGround::instance().stoneObject->SetActive(true);
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    battle.planeCollider = _prevPlaneCollider;
    battle.currentGround = _prevGround;
    battle.FinalizeAllMonsters();
    battle.FinalizeAllPositionBuffAffector(true);
    battle.FinalizeAllHitObject();
}

void ExperienceGround::OnUpdate() {
    UpdateSpawnMonster();
}

void ExperienceGround::UpdateSpawnMonster() {
    int count = 0;
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        if (!monster->countsAsEnemy()) continue;
        ++count;
        // Done only in the first frame that sees the group, as _createFrame is cleared right after
        // the loop.
        if (_createFrame)
            monster->actorStatus->ChangeExperienceMode(*CharacterListCanvas::instance().selectedPlayerActor());
    }
    // A group may be struck down before it was ever counted. Once 0.2 seconds have passed with
    // nobody alive, it is taken as fallen; otherwise _createFrame would stay up and hold back the
    // next group for good.
    const bool haveFallen = _createFrame && count == 0 && Time::now() > _spawnedAt + kComing;
    if (count > 0 || haveFallen) _createFrame = false;
    // The pause is set anew while somebody lives or is still expected, so its 0.6 seconds run from
    // the last one's fall.
    if (count > 0 || _createFrame)
        _spawnRemainTime = kPause;
    else if ((_spawnRemainTime -= Time::delta()) <= 0 && CustomFollowCamera::instance().targetTransform)
        SpawnMonsters();
}

Vec3 ExperienceGround::FindPlace() const {
    constexpr float kBeside = 3;
    const Vec3 hero = ExperienceCanvas::PlaceOfHero();
    // Beyond the line they come at his side, across the middle: at x 1 they stand at x -2, at x -1
    // they stand at 2.
    if (hero.z > monsterSpawnLineZ) return Flat(hero) + Vec3(hero.x > 0 ? -kBeside : kBeside, 0, 0);
    return {Random::global().Range(-2.5f, 2.5f), 0, Random::global().Range(77, 80)};
}

/// Whoever only stands there sees him strike, however short his reach is.
Vec3 ExperienceGround::WithinReach(const Vec3& place) {
    constexpr float kGroup = 0.9f, kLeast = 1.4f;  // so wide it is; and nobody comes on top of him
    const float reach = CharacterListCanvas::instance().selectedPlayerActor()->playerAI->currentAttackRange();
    const Vec3 from = ExperienceCanvas::PlaceOfHero(), way = Flat(place - from);
    // A reach of 5 allows 4.1; a reach of 2 would allow 1.1 and is raised to 1.4.
    const float most = std::max(reach - kGroup, kLeast);
    // A reach of 0 sets no limit. A place near enough is kept, which also means that only a way
    // longer than 1.4 is ever normalized.
    return reach == 0 || Length(way) <= most ? place : Flat(from) + Normalize(way) * most;
}

void ExperienceGround::SpawnMonsters() {
    // Offsets in the group's own directions, turned by facing: one stands half a step ahead
    // towards the hero, two behind to the left and right.
    constexpr Vec3 kPlaces[] = {{0, 0, 0.5f}, {-0.5f, 0, -0.5f}, {0.5f, 0, -0.5f}};
    const Vec3 middle = WithinReach(FindPlace());
    const Quat facing = LookRotation(Flat(ExperienceCanvas::PlaceOfHero() - middle));
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    for (const Vec3& place : kPlaces)
        battle.OnInitializeSummonObject(*battle.GetCachedObject(monsterPrefab, middle + facing * place, facing));
    _createFrame = true;
    _spawnedAt = Time::now();
}
