#pragma once

// The choices of a hit's description. Their numbers may stand in content, their names too.

/// How a hit finds whom it strikes.
enum class eTargetDetectType {
    Preset,      // the attacker's targets, at once and without an object
    Area,        // a sector around the place where it appears
    Collider,    // whatever it touches on its way
    SphereCast,  // a thick ray
};

enum class ePresetType {
    Single,           // the first target
    Multi,            // several at once
    DuplicatedMulti,  // one for each hit signal of the action, in turns
};

/// Where a hit appears.
enum class eCreatePositionType {
    Offset,          // from the attacker
    Bone,            // from a part of its model
    TargetPosition,  // from the target
    WorldPosition,
};

enum class eMovementType {
    Direct,
    FollowTarget,
    Turn,
    Howitzer,
    ZigZag,
    ThereAndBack,  // as far as maxDistance or a wall, then back to the hand, wherever that is by then
};

enum class eStartDirectionType {
    Forward,
    Direction,
    ToFirstTarget,
    ToMultiTarget,  // the target of the same number as the hit signal
};

enum class eHowitzerType { FixedTime, FixedSpeed };

/// The line from where a hit begins to where it strikes.
enum class eLineRendererType { None, LineRenderer, RayDesigner, ProceduralLightning };
