#pragma once
#include "game/attacks/patterns/timed_generator.h"

// Single shots, one after the other.

/// Straight ahead.
class TransformForwardGenerator final : public TimedGenerator {
public:
    static void Describe(Fields& fields);
    /// Faster as its attacker is.
    bool applyAttackSpeedAddRate = false;

private:
    int Fire() override;
    float currentInterval() const override;
};

/// Each one turned on from the last.
class SpiralGenerator final : public TimedGenerator {
public:
    static void Describe(Fields& fields);
    bool useWorldSpaceDirection = false;
    float startAngleY = 0;
    float shiftAngleY = 0;

private:
    int Fire() override;
};

/// Pairs to both sides.
class LeftRightGenerator final : public TimedGenerator {
    int Fire() override;
};

/// Each one aimed anew.
class DuplicatingGenerator final : public TimedGenerator {
    int Fire() override;
};

/// The first one is aimed, the others follow it, wherever its target goes.
class FollowingFirstShotGenerator final : public TimedGenerator {
    int Fire() override;

    Quat _firstShotRotation = kNoRotation;
};

/// Lobs the first one at the target and lets the others walk on from there.
class FollowingHowitzerGenerator final : public TimedGenerator {
public:
    static void Describe(Fields& fields);
    Vec2 howitzerTargetOffset{0};

private:
    int Fire() override;

    Vec3 _howitzerTargetPosition{0};
};
