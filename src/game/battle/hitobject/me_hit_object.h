#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/tween.h"
#include "game/battle/hitobject/hit_types.h"
#include "game/battle/team.h"

/// The description of one attack: how its targets are found, where it appears and how it flies, what it passes through,
/// how often it comes, what it does to whom it strikes, and how that looks. Angles in degrees.
///
/// Hit signals on animations have one, and `MeHitObjectInfo` on templates. It never changes and is always held by a
/// shared_ptr: whoever needs it for longer than a call keeps `meHit.shared_from_this()`, so that a hit in flight
/// outlives everything that fired it. Who wants another one than is written copies it.
struct MeHitObject : std::enable_shared_from_this<MeHitObject> {
    static constexpr const char* kFolder = "hits";
    static void Describe(Fields& fields);

    /// Lives as long as a span of the animation and is tested in each of its frames.
    bool RangeSignal = false;

    // ---- Whom it strikes
    eTargetDetectType targetDetectType = eTargetDetectType::Preset;
    Team::eTeamCheckFilter teamCheckType = Team::eTeamCheckFilter::Enemy;
    ePresetType presetType = ePresetType::Single;
    int multiPresetCount = 0;
    bool ignorePresetHitEffectOnCustomTargetPosition = false;  // no target: no effect where the player tapped
    bool presetAnimatorRoot = false;                           // also strikes who jumps
    float defaultSphereCastDistance = 0;
    float sphereCastRadius = 0;
    std::vector<std::string> affectorValueIdList;  // what it does to each
    std::string answerId;  // what helps against it, if that is not what helps against its attack

    // ---- The object and its life
    Ref<SceneObject> hitObjectPrefab;      // without one an empty object serves, when the hit lives at all
    float lifeTime = 0;                    // 0 strikes at once; from 10000 on it never ends by time
    float areaHitLifeTimeEarlyOffset = 0;  // an area strikes only after so many seconds
    Vec2 ignoreAreaHitLifeTimeRange{0};    // an area strikes only from x on and until y; 0 is open
    bool aliveOnlyOne = false;             // another firing ends the one before
    int mostAlive = 0;                     // with so many of an attacker the oldest makes room; 0: no limit
    bool ignoreRemoveColliderAffector = false;

    /// Seconds of its life in which an area strikes.
    float HurtsFrom() const { return ignoreAreaHitLifeTimeRange.x; }
    float HurtsUntil() const { return ignoreAreaHitLifeTimeRange.y > 0 ? ignoreAreaHitLifeTimeRange.y : lifeTime; }
    /// It hurts as long as one stands on it.
    bool IsLastingGround() const;
    /// Into so many of them a boss's blow is parted there, so that one walks out with what is left.
    int Bites() const;

    // ---- Where it appears
    eCreatePositionType createPositionType = eCreatePositionType::Offset;
    std::string boneName;
    Vec3 offset{0};
    bool useBoneRotation = false;      // offset and direction turn with the bone
    bool fixedWorldPositionY = false;  // its height is that of the offset, in the world

    // ---- Its area: a sector of a ring, between two heights
    Vec2 areaHalfSize{0};  // only what is within this rectangle: to both sides, and ahead and behind
    float areaRotationY = 0;
    bool applyRootTransformRotation = false;  // turns the object instead of the sector
    bool useAreaRotationYChange = false;      // sweeps to targetAreaRotationY during its life
    float targetAreaRotationY = 0;
    float areaDistanceMin = 0;
    float areaDistanceMax = 0;
    float areaHeightMin = 0;
    float areaHeightMax = 0;
    float areaAngle = 0;
    bool onlyFeet = false;  // strikes who stands in it, not who reaches into it with his side
    bool onlyBosses = false;
    bool checkRaycastWallInArea = false;  // who stands behind a wall is safe
    float raycastWallHeight = 0.5f;
    bool applyCollisionDamageInterval = false;  // a monster's area also counts as its contact damage
    bool removeColliderArea = false;            // wipes enemy projectiles

    // ---- Repeats of the whole firing
    int repeatCount = 0;
    float repeatInterval = 0;

    // ---- In which direction it starts
    eStartDirectionType startDirectionType = eStartDirectionType::Forward;
    Vec3 startDirection{0, 0, 1};
    bool useWorldSpaceDirection = false;
    bool bothRandomAngle = true;     // spreads to both sides alike …
    float leftRightRandomAngle = 0;  // … by this; else by the next two
    float leftRandomAngle = 0;
    float rightRandomAngle = 0;
    float upDownRandomAngle = 0;

    // ---- How it flies
    bool movable = false;
    eMovementType movementType = eMovementType::Direct;
    float moveStartDelay = 0;
    float maxDistance = 0;  // over the ground; 0: no limit
    bool useDynamicMaxDistanceByTargetDistance = false;
    float speed = 0;
    bool useSpeedChange = false;
    float targetSpeed = 0;
    float speedChangeTime = 0;
    eEase speedChangeEase = eEase::OutQuad;
    bool repeatSpeedChange = false;  // from the start, again and again
    float overrideSpeedOnCollision = 0;
    float overrideSpeedTimeOnCollision = 0;
    float curve = 0;
    bool useCurveChange = false;
    float targetCurve = 0;
    float curveChangeTime = 0;
    eEase curveChangeEase = eEase::OutQuad;
    bool curveLockY = true;  // stays level
    float curveStartDelayTime = 0;
    bool followLastPositionWhenDieTarget = false;
    bool followMeOnHitTarget = false;  // comes back
    float followMinRange = 0;
    bool useRandomTurn = false;
    float accelTurn = 0;
    Vec2 randomTurnRotateYawRange{0};
    float zigZagIntervalTime = 0;
    eHowitzerType howitzerType = eHowitzerType::FixedTime;
    Vec2 howitzerTargetPositionOffset{0};
    Vec2 howitzerRandomPositionRadiusRange{0};
    bool howitzerKeepsDirection = false;  // comes down as far off as its target, but where it was thrown
    float gravity = -9.81f;

    // ---- Several at once
    int parallelCount = 0;
    float parallelDistance = 0;
    bool ignoreMainHitObjectByParallel = false;
    int circularSectorCount = 0;
    float circularSectorBetweenAngle = 0;
    bool circularSectorUseWorldSpace = false;
    float circularSectorWorldSpaceCenterAngleY = 0;
    bool ignoreMainHitObjectByCircularSector = false;
    std::vector<Ref<SceneObject>> continuousHitObjectGeneratorBaseList;

    // ---- What it passes, and where it goes on
    bool contactAll = false;  // what it touches in the step that has ended it counts too
    int monsterThroughCount = 0;
    bool wallThrough = false;
    bool quadThrough = false;
    float overrideResetIgnoreSqrMagnitude = 0;
    int bounceWallQuadCount = 0;
    bool bounceToTarget = false;
    int ricochetCount = 0;
    bool ricochetOneHitPerTarget = false;
    bool ricochetRises = false;  // to one more with each attack since the last special one
    float overrideRicochetDistance = 0;
    float overrideRicochetSpeed = 0;
    bool useTimerRicochet = false;  // reaches the next target by time, not by touch

    // ---- How often it strikes the same one
    bool oneHitPerTarget = false;
    bool useHitStay = false;  // who stays inside is hit again
    float hitStayInterval = 0;
    bool hitStayIgnoreDuplicate = false;  // all hits of the attacker with the same id share the interval
    int hitStayIdForIgnoreDuplicate = 0;
    bool hitStayLineRendererTrigger = false;
    bool onlyUsedAsTrigger = false;

    // ---- How it looks
    bool useLineRenderer = false;
    bool showHitEffect = false;
    Ref<SceneObject> hitEffectObject;
    bool hitEffectLookAtNormal = false;
    bool useWeaponHitEffect = false;
    std::string weaponDummyName;
    eLineRendererType hitEffectLineRendererType = eLineRendererType::None;
    Ref<SceneObject> hitEffectLineRendererObject;
    bool showHitBlink = false;
    bool showHitRimBlink = false;
};
