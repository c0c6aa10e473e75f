/*
 * Lists the fields of an attack's description for `Fields`, and answers two questions about areas
 * that hurt for as long as one stands on them. `Bites` builds on `IsLastingGround`, which in turn
 * takes the span of harm from `HurtsFrom` and `HurtsUntil`. Both answers are computed from the
 * fields at each call and nothing is stored, so a changed copy of a description gives answers of
 * its own.
 */
#include "game/battle/hitobject/me_hit_object.h"

#include "engine/core/scene_object.h"

// A new member has to be added here as well as in the struct, or `Fields` does not know of it.
// `RangeSignal` is the one data member that is not listed: it keeps its default unless code sets
// it.
void MeHitObject::Describe(Fields& fields) {
    fields.Add<&MeHitObject::targetDetectType, &MeHitObject::teamCheckType, &MeHitObject::presetType,
               &MeHitObject::multiPresetCount, &MeHitObject::ignorePresetHitEffectOnCustomTargetPosition,
               &MeHitObject::presetAnimatorRoot, &MeHitObject::defaultSphereCastDistance,
               &MeHitObject::sphereCastRadius, &MeHitObject::affectorValueIdList, &MeHitObject::answerId>();
    // The references to scene objects that a description can do without go through `AddOptional`:
    // this prefab and, further down, the two for hit effects.
    fields.AddOptional<&MeHitObject::hitObjectPrefab>();
    fields.Add<
        &MeHitObject::lifeTime, &MeHitObject::areaHitLifeTimeEarlyOffset, &MeHitObject::ignoreAreaHitLifeTimeRange,
        &MeHitObject::aliveOnlyOne, &MeHitObject::ignoreRemoveColliderAffector, &MeHitObject::createPositionType,
        &MeHitObject::boneName, &MeHitObject::offset, &MeHitObject::useBoneRotation, &MeHitObject::fixedWorldPositionY,
        &MeHitObject::areaHalfSize, &MeHitObject::areaRotationY, &MeHitObject::applyRootTransformRotation,
        &MeHitObject::useAreaRotationYChange, &MeHitObject::targetAreaRotationY, &MeHitObject::areaDistanceMin,
        &MeHitObject::areaDistanceMax, &MeHitObject::areaHeightMin, &MeHitObject::areaHeightMax,
        &MeHitObject::areaAngle, &MeHitObject::onlyFeet, &MeHitObject::checkRaycastWallInArea,
        &MeHitObject::raycastWallHeight, &MeHitObject::applyCollisionDamageInterval, &MeHitObject::removeColliderArea,
        &MeHitObject::repeatCount, &MeHitObject::repeatInterval, &MeHitObject::startDirectionType,
        &MeHitObject::startDirection, &MeHitObject::useWorldSpaceDirection, &MeHitObject::bothRandomAngle,
        &MeHitObject::leftRightRandomAngle, &MeHitObject::leftRandomAngle, &MeHitObject::rightRandomAngle,
        &MeHitObject::upDownRandomAngle, &MeHitObject::movable, &MeHitObject::movementType,
        &MeHitObject::moveStartDelay, &MeHitObject::maxDistance, &MeHitObject::useDynamicMaxDistanceByTargetDistance,
        &MeHitObject::speed, &MeHitObject::useSpeedChange, &MeHitObject::targetSpeed, &MeHitObject::speedChangeTime,
        &MeHitObject::speedChangeEase, &MeHitObject::repeatSpeedChange, &MeHitObject::overrideSpeedOnCollision,
        &MeHitObject::overrideSpeedTimeOnCollision, &MeHitObject::curve, &MeHitObject::useCurveChange,
        &MeHitObject::targetCurve, &MeHitObject::curveChangeTime, &MeHitObject::curveChangeEase,
        &MeHitObject::curveLockY, &MeHitObject::curveStartDelayTime, &MeHitObject::followLastPositionWhenDieTarget,
        &MeHitObject::followMeOnHitTarget, &MeHitObject::followMinRange, &MeHitObject::useRandomTurn,
        &MeHitObject::accelTurn, &MeHitObject::randomTurnRotateYawRange, &MeHitObject::zigZagIntervalTime,
        &MeHitObject::howitzerType, &MeHitObject::howitzerTargetPositionOffset,
        &MeHitObject::howitzerRandomPositionRadiusRange, &MeHitObject::gravity, &MeHitObject::parallelCount,
        &MeHitObject::parallelDistance, &MeHitObject::ignoreMainHitObjectByParallel, &MeHitObject::circularSectorCount,
        &MeHitObject::circularSectorBetweenAngle, &MeHitObject::circularSectorUseWorldSpace,
        &MeHitObject::circularSectorWorldSpaceCenterAngleY, &MeHitObject::ignoreMainHitObjectByCircularSector,
        &MeHitObject::continuousHitObjectGeneratorBaseList, &MeHitObject::contactAll, &MeHitObject::monsterThroughCount,
        &MeHitObject::wallThrough, &MeHitObject::quadThrough, &MeHitObject::overrideResetIgnoreSqrMagnitude,
        &MeHitObject::bounceWallQuadCount, &MeHitObject::bounceToTarget, &MeHitObject::ricochetCount,
        &MeHitObject::ricochetOneHitPerTarget, &MeHitObject::ricochetRises, &MeHitObject::overrideRicochetDistance,
        &MeHitObject::overrideRicochetSpeed, &MeHitObject::useTimerRicochet, &MeHitObject::oneHitPerTarget,
        &MeHitObject::useHitStay, &MeHitObject::hitStayInterval, &MeHitObject::hitStayIgnoreDuplicate,
        &MeHitObject::hitStayIdForIgnoreDuplicate, &MeHitObject::hitStayLineRendererTrigger,
        &MeHitObject::onlyUsedAsTrigger, &MeHitObject::useLineRenderer, &MeHitObject::showHitEffect>();
    fields.Add<&MeHitObject::howitzerKeepsDirection, &MeHitObject::mostAlive, &MeHitObject::onlyBosses>();
    fields.AddOptional<&MeHitObject::hitEffectObject>();
    fields.Add<&MeHitObject::hitEffectLookAtNormal, &MeHitObject::useWeaponHitEffect, &MeHitObject::weaponDummyName,
               &MeHitObject::hitEffectLineRendererType>();
    fields.AddOptional<&MeHitObject::hitEffectLineRendererObject>();
    fields.Add<&MeHitObject::showHitBlink, &MeHitObject::showHitRimBlink>();
}

// All conditions must hold: it hits again whoever stays, finds its targets by area, does not move,
// and strikes for a second or more. With `lifeTime` 5 and a range of {1, 0} the open end becomes
// 5, which leaves 4 seconds, so it is lasting ground. A range of {0.5, 1.2} leaves only 0.7, so it
// is not. A hit with neither life nor range has a span of 0 and is not either.
bool MeHitObject::IsLastingGround() const {
    constexpr float kLasts = 1;  // seconds
    // Exactly one second is enough. When the start lies after the end the difference is negative,
    // and the answer is false.
    return useHitStay && targetDetectType == eTargetDetectType::Area && speed == 0 &&
           HurtsUntil() - HurtsFrom() >= kLasts;
}

// The interval between two hits, counted in steps of 0.45 seconds and rounded to the nearest whole
// number: 1 second gives 2.22 and so 2 bites, 1.5 seconds give 3.33 and so 3. Anything that is not
// lasting ground stays one blow.
int MeHitObject::Bites() const {
    constexpr float kInterval = 0.45f;  // seconds, about
    // An interval of 0.1 seconds, or none at all, rounds to 0. The lower bound makes it 1, so the
    // result can be divided by.
    return IsLastingGround() ? std::max(int(std::lround(hitStayInterval / kInterval)), 1) : 1;
}
