/*
 * Watches in each frame whether the hero has camped in one place beyond the boss's patience, and
 * if so starts a hit at that camp. The moment of landing, kept in _lands, drives both isThrowing
 * and the rest before the next throw.
 */
#include "game/battle/drives_off.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/hero_camp.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/hurting_ground.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"
#include "game/battle/player_actor.h"

void DrivesOff::Describe(Fields& fields) {
    fields.Add<&DrivesOff::patience, &DrivesOff::patienceWhileStriking, &DrivesOff::throws>();
}

void DrivesOff::OnCreated() {
    _actor = &object().Need<MonsterActor>();
}

bool DrivesOff::isThrowing() const {
    return Time::now() < _lands;
}

bool DrivesOff::MayThrow() const {
    constexpr float kClose = 1.5f;  // metres
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    // Without a hero, a thinking and living boss there is no throw, nor while he takes enlarged
    // damage.
    if (!hero || !_actor->monsterAI->enabled() || _actor->actorStatus->IsDie() ||
        _actor->affectorProcessor->IsContinuousAffectorType(eAffectorType::EnlargeDamage))
        return false;
    const Vec3 place = hero->transform().position();
    // Ground that is already warned of nearby, or that hurts where the hero stands, is danger
    // enough for now.
    return !WarnedGround::instance().IsNear(place, kClose) && !HurtingGround::IsAt(place);
}

/// Some moves lead on to another one.
bool DrivesOff::IsStriking() {
    // A pause shorter than this between two attack states still counts as the same attack.
    constexpr double kGap = 0.15;  // seconds
    if (_actor->actionController->mecanimState->IsState(eMecanimState::Attack)) _struckAt = Time::now();
    return Time::now() < _struckAt + kGap;
}

void DrivesOff::OnUpdate() {
    if (BossMonsterGaugeCanvas::IsArriving()) return HeroCamp::instance().Watch();
    constexpr double kRest = 9;  // seconds: more often it would be all that one remembers of him
    // Asked before the returns below, so that _struckAt stays up to date during the rest as well.
    const bool isStriking = IsStriking();
    // The rest counts from the landing, not from the throw: if a hit needs 1 second to hurt, 10
    // seconds lie between two throws at least.
    if (Time::now() < _lands + kRest || !MayThrow()) return;
    const std::optional<Vec3> camp = HeroCamp::instance().EndAfter(isStriking ? patienceWhileStriking : patience);
    if (!camp) return;
    const Ref<SceneObject> place = BattleInstanceManager::instance().GetEmptyTransform(*camp, kNoRotation);
    HitObject::InitializeHit(place->transform, *throws, *_actor, place->transform);
    place->SetActive(false);
    _lands = Time::now() + throws->HurtsFrom();
}
