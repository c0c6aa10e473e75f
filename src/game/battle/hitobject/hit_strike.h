#pragma once
#include <array>

#include "game/battle/hitobject/hit_parameter.h"

class Actor;
class AffectorProcessor;
class Collider;
class HitGates;
struct MeHitObject;

/// One test of who is struck, and the striking. Whoever is struck may strike back, call for more hits or go back to a
/// pool before the test is through, so each test keeps its own lists and its own copy of the attacker.
class HitStrike {
public:
    /// Without gates everybody is struck once, except by what only strikes those who stay.
    HitStrike(const MeHitObject& meHit, std::shared_ptr<const StatusBase> statusBase,
              const StatusStructForHitObject& attacker, HitGates* gates);

    /// Everybody in the sector around a place. `lifeTimeRatio` is how much of its life the area has behind it.
    void CheckHitArea(const Vec3& position, const Vec3& forward, double gatePillarCompareTime, float lifeTimeRatio);
    /// Everybody along a thick ray, near to far. Answers where the ray ends.
    Vec3 CheckSphereCast(const Vec3& from, const Vec3& direction);

    /// Does to somebody what the attack does.
    void Apply(AffectorProcessor& processor, const Vec3& hitNormal, const Vec3& point, const Vec3& normal) const;

    /// The yaw of an area's sector at that share of its life.
    static float GetAreaRotationY(const MeHitObject& meHit, float lifeTimeRatio);
    /// Where the middle of that sector points then, for an object that looks that way.
    static Vec3 GetAreaForward(const MeHitObject& meHit, const Vec3& forward, float lifeTimeRatio);
    /// Whether something round, so far from the middle of an area, reaches into it, at whatever height.
    static bool IsInArea(const MeHitObject& meHit, float size, const Vec3& forward, const Vec3& away, float radius);
    /// How far a round thing reaches to the side, in degrees, seen from a distance.
    static float HalfWidthAngle(float distance, float radius);

private:
    struct Sector {
        Vec3 position;
        Vec3 forward;
    };

    bool IsInSector(const Sector& sector, const Vec3& away, float radius, float foot, float height) const;
    bool IsBehindWall(const Sector& sector, const Vec3& away) const;
    bool MayStrike(AffectorProcessor& processor) const;
    bool IsStruckNow(const AffectorProcessor& processor) const;
    void Remember(AffectorProcessor& processor);

    const std::shared_ptr<const MeHitObject> _meHit;
    const std::shared_ptr<const StatusBase> _statusBase;
    const StatusStructForHitObject _attacker;
    HitGates* const _gates;
    std::array<AffectorProcessor*, 100> _struck;  // by this test
    std::size_t _struckCount = 0;
};
