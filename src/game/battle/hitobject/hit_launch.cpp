/*
 * Turns one signal of an attack into what it spawns. Fire chooses the way by the kind of target
 * detection; areas and colliders then place their extra copies first, start their generators next
 * and place the main hit object last, if nothing has taken its place. Place is the common end of
 * these paths: it fetches a hit object from the cache and initializes it with the signal, the
 * attacker and the origin.
 */
#include "game/battle/hitobject/hit_launch.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "game/basics/scene_news.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/shot_affectors.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/hitobject/continuous_hit_object_generator_base.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/hit_object_sphere_cast_ray_path.h"
#include "game/battle/hitobject/hit_strike.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"
#include "game/battle/team.h"

/// What fells foes has no business at a lamp post: his shots would fly past it, or catch on what stands beside it.
bool HitLaunch::LightsPost() const {
    const BattleInstanceManager& battle = BattleInstanceManager::instance();
    // All of this must hold: an active post, the player's own actor, no live monster and an attack
    // under way.
    return battle.lightsPost && battle.post && battle.post->object().activeInHierarchy() &&
           battle.playerActor.Get() == &parentActor && battle.GetLiveMonsterList().empty() &&
           HitObject::IsAttackState(parentActor);
}

HitObject* HitLaunch::Fire() const {
    // The news takes the place of the shot, and nothing is spawned.
    if (LightsPost()) return SceneNews::postStruck(parentActor.team->teamId(), Time::now()), nullptr;
    // Null does not mean that nothing was fired: presets answer it, and so do signals whose copies
    // or generators replace the main hit object.
    switch (meHit.targetDetectType) {
        case eTargetDetectType::Preset:
            FirePreset();
            return nullptr;
        case eTargetDetectType::Area:
        case eTargetDetectType::SphereCast:
            return FireArea();
        case eTargetDetectType::Collider:
            return FireCollider();
    }
    return nullptr;
}

Vec3 HitLaunch::SpawnPosition() const {
    return HitObject::GetSpawnPosition(spawnTransform, meHit, parentTransform, parentActor,
                                       origin.hitSignalIndexInAction);
}

/// Another one at each call where the description spreads its shots.
Vec3 HitLaunch::SpawnDirection(const Vec3& from) const {
    return HitObject::GetSpawnDirection(from, spawnTransform, meHit, parentTransform,
                                        HitObject::GetTargetPosition(meHit, parentActor, origin.hitSignalIndexInAction),
                                        parentActor.targetingProcessor.Get());
}

StatusStructForHitObject HitLaunch::Attacker() const {
    return HitObject::CopyEtcStatusForHitObject(parentActor, meHit, origin);
}

HitObject* HitLaunch::Place(const Vec3& position, const Quat& rotation) const {
    HitObject* hitObject = HitObject::GetCachedHitObject(meHit, position, rotation);
    // The cache may have nothing to give, so whoever uses the result must expect null.
    if (hitObject) hitObject->InitializeHitObject(meHit, parentActor, origin);
    return hitObject;
}

void HitLaunch::PlaceSector(const Vec3& position, int count, const Vec3& forward) const {
    const float center =
        meHit.circularSectorUseWorldSpace ? meHit.circularSectorWorldSpaceCenterAngleY : YawOf(forward);
    for (int i = 0; i < count; ++i) {
        // Three ways, 30 degrees apart about 90, get the yaws 90, 120 and 60. A count of 0 places
        // nothing.
        const float yaw =
            ContinuousHitObjectGeneratorBase::FanAngle(i, count, center, meHit.circularSectorBetweenAngle);
        Place(position, AngleAxis(yaw, kUp));
    }
}

bool HitLaunch::StartGenerator(const Ref<SceneObject>& prefab, const Vec3& position, const Quat& rotation,
                               int createCount) const {
    const auto generator =
        BattleInstanceManager::instance().GetContinuousHitObjectGenerator(prefab, position, rotation);
    if (!generator) return false;
    // A count of 0 leaves the generator's own number. It has to be set before the generator is
    // initialized.
    if (createCount) generator->createCount = createCount;
    // Read before the start, so the answer does not depend on what starting does to a pooled
    // generator.
    const bool replacesMain = generator->ignoreMainHitObject;
    generator->InitializeGenerator(meHit, parentActor, origin, spawnTransform);
    return replacesMain;
}

bool HitLaunch::StartGenerators(const Vec3& position, const Quat* rotation) const {
    bool replacesMain = false;
    // Every generator is started, even when an earlier one already replaces the main hit object.
    // Without a given rotation each asks for a direction of its own, so a spread differs from one
    // to the next.
    for (const Ref<SceneObject>& prefab : meHit.continuousHitObjectGeneratorBaseList)
        replacesMain |= StartGenerator(prefab, position, rotation ? *rotation : LookRotation(SpawnDirection(position)));
    return replacesMain;
}

HitObject* HitLaunch::FireArea() const {
    const bool isRay = meHit.targetDetectType == eTargetDetectType::SphereCast;
    const Vec3 position = SpawnPosition();
    Vec3 forward = spawnTransform.forward(), rayEnd = position;
    // A signal with no life time strikes here and now, before any hit object is placed. With a
    // life time or RangeSignal no strike is made here.
    if (!meHit.RangeSignal && meHit.lifeTime == 0) {
        HitStrike strike(meHit, origin.statusBase, Attacker(), nullptr);
        if (isRay) {
            forward = SpawnDirection(position);
            // The direction of the cast also becomes that of the hit object, and its end is kept
            // for the ray's path below.
            rayEnd = strike.CheckSphereCast(position, forward);
        } else if (meHit.areaHitLifeTimeEarlyOffset == 0) {
            // A strike that stems from another hit object goes by the time that one was created,
            // any other by the present.
            strike.CheckHitArea(position, forward,
                                origin.parentHitObjectCreateTime > 0 ? origin.parentHitObjectCreateTime : Time::now(),
                                0);
        }
    }

    // The fan is centred on the direction before areaRotationY is applied; that turn is for the
    // main hit object only.
    PlaceSector(position, meHit.circularSectorCount, forward);
    // The generators come first in this test because they must start even if the signal drops its
    // main hit object anyway.
    if (StartGenerators(position, nullptr) || meHit.ignoreMainHitObjectByCircularSector) return nullptr;
    if (meHit.applyRootTransformRotation) forward = AngleAxis(meHit.areaRotationY, kUp) * forward;
    // A direction straight up or down has no flat part to normalize, so it is left as it is.
    if (meHit.fixedWorldPositionY && Flat(forward) != Vec3(0))
        forward = Normalize(Flat(forward));  // lies on the ground
    HitObject* main = Place(position, LookRotation(forward));
    if (!main || !isRay) return main;
    // Hung below the spawn transform, the ray goes along with it.
    main->object().SetParent(&spawnTransform.object());
    // If no cast was made above, the end is still the spawn position and the ray begins without
    // length.
    if (auto* path = main->Get<HitObjectSphereCastRayPath>()) path->SetEndPosition(rayEnd);
    return main;
}

HitObject* HitLaunch::FireCollider() const {
    const Vec3 position = SpawnPosition();
    // Fan, generators and main hit object share this direction, while each parallel row asks for a
    // new one.
    const Vec3 forward = SpawnDirection(position);
    const Quat rotation = LookRotation(forward);
    // What level packs add belongs to normal attacks.
    const bool attacks = HitObject::IsAttackState(parentActor);
    const AffectorProcessor& processor = *parentActor.affectorProcessor;

    const int addRows = attacks ? ParallelHitObjectAffector::GetAddCount(processor) : 0;
    // Added rows count on top of the signal's own: 1 and 2 make 3, and all 3 are spaced as one
    // group.
    const int rows = meHit.parallelCount + addRows;
    float distance = meHit.parallelDistance;
    // The signal's own distance goes first; the affector's is used only where added rows would
    // otherwise have none.
    if (addRows > 0 && distance == 0) distance = ParallelHitObjectAffector::GetDistance(processor);
    for (int i = 0; i < rows; ++i)
        Place(HitObject::GetParallelSpawnPosition(spawnTransform, meHit, parentTransform, rows, i, distance,
                                                  parentActor, origin.hitSignalIndexInAction),
              LookRotation(SpawnDirection(position)));

    const int addSector = attacks ? PositionBuffAffector::GetCircularSectorCount(processor) : 0;
    // The larger count wins and they are not added up: 3 from the signal and 5 from the buff make
    // a fan of 5.
    PlaceSector(position, std::max(addSector, meHit.circularSectorCount), forward);

    bool replaced = StartGenerators(position, &rotation);
    if (attacks) replaced |= StartLevelPackGenerators(position, rotation);
    // Added rows or an added fan stand in for the main hit object. The signal's own rows or fan do
    // so only with their ignore flag, else it is placed as well.
    if (replaced || addRows > 0 || addSector > 0 || meHit.ignoreMainHitObjectByParallel ||
        meHit.ignoreMainHitObjectByCircularSector)
        return nullptr;
    return Place(position, rotation);
}

bool HitLaunch::StartLevelPackGenerators(const Vec3& position, const Quat& rotation) const {
    // The prefabs belong to the battle manager, so without one there is nothing to start.
    if (!BattleManager::Exists()) return false;
    const BattleManager& battle = BattleManager::instance();
    const AffectorProcessor& processor = *parentActor.affectorProcessor;
    bool replacesMain = false;
    const auto start = [&](int count, const Ref<SceneObject>& prefab) {
        // A count of 0 must stop here, since StartGenerator would take it as leave to use the
        // generator's own number.
        if (count > 0) replacesMain |= StartGenerator(prefab, position, rotation, count);
    };
    start(DiagonalNwayGeneratorAffector::GetAddCount(processor), battle.diagonalNwayGeneratorPrefab);
    start(LeftRightNwayGeneratorAffector::GetAddCount(processor), battle.leftRightNwayGeneratorPrefab);
    start(BackNwayGeneratorAffector::GetAddCount(processor), battle.backNwayGeneratorPrefab);
    return replacesMain;
}
