#pragma once
#include <memory>
#include <string>

#include "engine/core/math.h"
#include "game/account/status_base.h"
#include "game/battle/hitobject/hit_types.h"

/// What everything that one hit signal puts into the world has in common.
struct HitOrigin {
    std::shared_ptr<const StatusBase> statusBase;  // the attacker's values; none: taken when it fires
    double parentHitObjectCreateTime = 0;          // when a hit object fires it: since when that is there
    int hitSignalIndexInAction = 0;
    int repeatIndex = 0;
    int repeatAddCountByLevelPack = 0;
    int parallelAddCountByLevelPack = 0;  // when a hit object fires it: those beside which that flew
    int attackState = 0;                  // when a hit object fires it: in which attack that was fired
    bool normalAttack = false;            // no ultimate, and nothing that strikes by itself
    bool ultimate = false;                // when a hit object fires it: that is a part of one
    int skillLevel = -1;                  // of what an effect fires; below 0: that of the attacker's action
    float strength = 1;                   // times that of the attacker
    float size = 1;                       // times that of its template; it strikes as much harder
    float growth = 0;                     // how much harder with each metre that it has flown, for which it grows
};

/// The attacking side of one hit. A value: every hit has its own.
struct StatusStructForHitObject {
    int actorInstanceId = 0;  // finds the attacker again, if it still lives
    std::string monsterId;    // who it was, if not; empty: no monster
    int attackState = 0;      // what he was doing: the hash of his animator's state
    std::string answerId;     // what helps against it
    int teamId = 0;
    int skillLevel = 0;
    eTargetDetectType targetDetectType = eTargetDetectType::Preset;
    int hitSignalIndexInAction = 0;
    bool flies = false;
    bool lasts = false;  // ground that goes on hurting
    int bites = 1;       // in which it takes what one blow would
    float size = 1;      // times that of its description: areas reach as much further
    bool showHitBlink = false;
    bool showHitRimBlink = false;
    bool monsterActor = false;
    bool bossMonsterActor = false;
    bool normalAttack = false;
    bool ultimate = false;
    // How often it has been repeated, and has passed, jumped and bounced so far; and what level packs add to that.
    int repeatIndex = 0;
    int monsterThroughIndex = 0;
    int ricochetIndex = 0;
    int bounceWallQuadIndex = 0;
    int monsterThroughAddCountByLevelPack = 0;
    int ricochetAddCountByLevelPack = 0;
    int bounceWallQuadAddCountByLevelPack = 0;
    int parallelAddCountByLevelPack = 0;
    int repeatAddCountByLevelPack = 0;
    float strength = 1;
    float damage = 0;  // of the hit that caused a chained effect
    bool wallThroughByAffector = false;
    bool quadThroughByAffector = false;
};

/// What a hit brings to the one it strikes.
struct HitParameter {
    Vec3 hitNormal{0};
    Vec3 contactPoint{0};
    Vec3 contactNormal{0};
    std::shared_ptr<const StatusBase> statusBase;  // shared by all hits of one firing
    StatusStructForHitObject statusStructForHitObject;
};
