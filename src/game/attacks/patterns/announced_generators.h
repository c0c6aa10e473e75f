#pragma once
#include <vector>

#include "engine/content/assets.h"
#include "game/attacks/patterns/timed_generator.h"
#include "game/battle/hitobject/me_attack_indicator.h"

// Hits that a warning may announce: they come `overrideLifeTime` of the warning and `showIndicatorTimeAdjust` later.

/// One after the other, in the order in which they were announced.
class AnnouncedGenerator : public TimedGenerator {
public:
    static void Describe(Fields& fields);
    Asset<MeAttackIndicator> meAttackIndicatorReference;
    float showIndicatorTimeAdjust = 0.05f;

protected:
    void Start() override;
    virtual Vec3 NextPlace() = 0;
    /// Seconds that the next one comes later than announced.
    virtual float Wait() const { return 0; }

private:
    eMinds minds() const override { return eMinds::Nothing; }
    int Fire() final;
    bool FinishFired() final;

    struct Announced {
        double time;
        Vec3 position;
    };
    std::vector<Announced> _announced;
};

/// Anywhere within a circle.
class RandomAreaGenerator final : public AnnouncedGenerator {
public:
    static void Describe(Fields& fields);
    float randomDistance = 0;
    /// The first one right here.
    bool firstGenNoRandom = false;
    /// None comes closer to the attacker: who fights at his side has room there.
    float clearOfAttacker = 0;

private:
    Vec3 NextPlace() override;
};

/// Where the attacker's target stands by then. All strike at once, when the last one does.
class SowingGenerator final : public AnnouncedGenerator {
    Vec3 NextPlace() override;
    float Wait() const override { return interval * float(remainCreateCount() - 1); }
};

/// A floor of tiles around this, along the axes of the world and as far as the ground goes. The first one lies beside
/// the middle, and the middle comes last: whoever stands there sees where it is over first.
class TilesGenerator final : public AnnouncedGenerator {
public:
    static void Describe(Fields& fields);
    /// Rows of tiles to each side of the middle.
    int reach = 1;
    Vec2 tileSize{1};

private:
    void Start() override;
    Vec3 NextPlace() override;

    std::vector<Vec3> _places;
};

/// A line through this, in any direction, all at once. Or parts of a circle around it, with ways between them, one of
/// which leads to the middle of the ground or nearly so: nobody is caught at its edge.
class AreaLineGenerator final : public ContinuousHitObjectGeneratorBase {
public:
    static void Describe(Fields& fields);
    float betweenDistance = 0;
    float betweenAngle = 0;
    Asset<MeAttackIndicator> meAttackIndicatorReference;
    float showIndicatorTimeAdjust = 0.05f;

    void OnUpdate() override;

private:
    void Start() override;
    Vec3 PlaceOf(int index) const;
    Quat RotationOf(int index) const { return Turned(betweenAngle * float(index), false); }

    double _time = 0;  // at which it strikes
};
