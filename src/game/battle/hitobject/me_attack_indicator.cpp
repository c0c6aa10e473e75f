/*
 * Works out where the warning of an attack lies and which way it faces, then takes an indicator
 * from the cache of `BattleInstanceManager` and initializes it with this description. `Show`
 * derives the place from the actor and its target, while `InitializeForGenerator` is given one.
 * Although `Show` is const, with `registerCustomTargetPosition` it also writes to the actor's
 * `TargetingProcessor`, so that the attack can aim where its warning lay.
 */
#include "game/battle/hitobject/me_attack_indicator.h"

#include "engine/core/scene_object.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/boss_place.h"
#include "game/battle/hitobject/attack_indicator.h"
#include "game/battle/targeting_processor.h"

void MeAttackIndicator::Describe(Fields& fields) {
    fields.Add<&MeAttackIndicator::indicatorType, &MeAttackIndicator::attackIndicatorPrefab,
               &MeAttackIndicator::overrideLifeTime, &MeAttackIndicator::offset, &MeAttackIndicator::startDirection,
               &MeAttackIndicator::areaRadius, &MeAttackIndicator::shortOfTarget, &MeAttackIndicator::beyondTarget,
               &MeAttackIndicator::attachPrefab, &MeAttackIndicator::createPositionType,
               &MeAttackIndicator::lineMaxDistance, &MeAttackIndicator::lineWidth, &MeAttackIndicator::sphereCastRadius,
               &MeAttackIndicator::wallThrough, &MeAttackIndicator::quadThrough,
               &MeAttackIndicator::registerCustomTargetPosition, &MeAttackIndicator::onlyWithin>();
}

/// Rooted actors do not get there, slowed ones not so far.
static Vec3 WithinReach(const Actor& actor, const Vec3& point) {
    const Vec3 position = actor.transform().position();
    const Vec3 way = point - position;
    // A centimetre instead of nothing, so that there is still a direction from the actor to the
    // point.
    if (actor.affectorProcessor->IsContinuousAffectorType(eAffectorType::CannotMove))
        return position + Normalize(way) * 0.01f;
    const float speedRate = actor.actorStatus->GetValue(eActorStatus::MoveSpeedAddRate);
    // At -0.4 the point moves to 60% of the way, and from -1 on it is the actor's own position. A
    // faster actor gets the point unchanged, not one beyond it.
    return speedRate < 0 ? position + way * std::max(1 + speedRate, 0.f) : point;
}

AttackIndicator* MeAttackIndicator::Show(Actor& actor) const {
    const Transform& own = actor.transform();
    TargetingProcessor& targeting = *actor.targetingProcessor;
    const Transform* target = targeting.GetTargetCount() > 0 ? targeting.GetTargetTransform() : nullptr;
    const bool toTarget = createPositionType == eCreatePositionType::TargetPosition ||
                          createPositionType == eCreatePositionType::RushPosition;
    // The cases for target and rush below rely on this check and use the target without another. A
    // limit of distance needs a target too, whatever the position type.
    if ((toTarget || onlyWithin > 0) && !target) return nullptr;
    const Vec3 way = target ? Flat(target->position() - own.position()) : Vec3(0);
    if (onlyWithin > 0 && Length(way) > onlyWithin) return nullptr;

    Vec3 point = offset;
    Vec3 facing = startDirection;
    const Transform* placedBy = nullptr;
    switch (createPositionType) {
        case eCreatePositionType::LocalPosition:
            point = own.TransformPoint(offset);
            facing = own.TransformDirection(startDirection);
            placedBy = &own;
            if (registerCustomTargetPosition && target) {
                // Replaces the `startDirection` set above; the point still comes from `offset`.
                facing = way;
                targeting.SetCustomTargetPosition(target->position());
            }
            break;
        case eCreatePositionType::TargetPosition:
            // `offset` turns with the target, `beyondTarget` goes along a fixed axis of the world.
            point = target->TransformPoint(offset) + kForward * beyondTarget;
            // Shortened first, then cut to what the actor can reach: with the target 10 m off, no
            // offsets, `shortOfTarget` 2 and a speed rate of -0.25, the point lies at 8 m and then
            // at 6 m.
            point = WithinReach(actor, MoveTowards(point, own.position() + Vec3(0, offset.y, 0), shortOfTarget));
            facing = (registerCustomTargetPosition ? own : *target).TransformDirection(startDirection);
            placedBy = target;
            if (registerCustomTargetPosition) {  // he comes down there
                // Comes after all other changes to the point, so that the warning and the
                // registered aim are the same place.
                point = BossPlace::Landing(actor, point);
                targeting.SetCustomTargetPosition(point);
            }
            break;
        case eCreatePositionType::RushPosition:
            // Only z of the offset counts here, as metres added to the way: 6 m with -2 gives 4 m.
            // With -8 it stops at 0, so the point never falls behind the actor.
            point = own.position() + Normalize(way) * std::max(Length(way) + offset.z, 0.f);
            facing = own.TransformDirection(startDirection);
            placedBy = &own;
            break;
        case eCreatePositionType::WorldPosition:
            break;
    }
    // A warning placed in the world has no `placedBy` and so no parent, even with `attachPrefab`.
    SceneObject* parent = attachPrefab && placedBy ? &placedBy->object() : nullptr;
    const Ref<AttackIndicator> indicator = BattleInstanceManager::instance().GetCachedAttackIndicator(
        attackIndicatorPrefab, point, LookRotation(facing), parent);
    if (indicator) indicator->InitializeAttackIndicator(*this, &actor);
    return indicator.Get();
}

AttackIndicator* MeAttackIndicator::InitializeForGenerator(const Vec3& position, const Quat& rotation,
                                                           const Transform& spawnTransform,
                                                           const Actor* attacker) const {
    const Ref<AttackIndicator> indicator = BattleInstanceManager::instance().GetCachedAttackIndicator(
        attackIndicatorPrefab, position, rotation, attachPrefab ? &spawnTransform.object() : nullptr);
    if (!indicator) return nullptr;
    indicator->InitializeAttackIndicator(*this, attacker);
    // Set after the initialization, so that the generator's warning ends by its own time.
    indicator->SetLifeTime(overrideLifeTime);
    return indicator.Get();
}
