#pragma once
#include <vector>

#include "engine/content/assets.h"
#include "game/attacks/patterns/timed_generator.h"
#include "game/battle/hitobject/me_attack_indicator.h"

// Hits that a warning may announce: they come `overrideLifeTime` of the warning and `showIndicatorTimeAdjust` later.

/// Anywhere within a circle, one after the other.
class RandomAreaGenerator final : public TimedGenerator {
public:
    static void Describe(Fields& fields);
    float randomDistance = 0;
    /// The first one right here.
    bool firstGenNoRandom = false;
    Asset<MeAttackIndicator> meAttackIndicatorReference;
    float showIndicatorTimeAdjust = 0.05f;

private:
    eMinds minds() const override { return eMinds::Nothing; }
    void Start() override;
    int Fire() override;
    bool FinishFired() override;

    struct Announced {
        double time;
        Vec3 position;
    };
    std::vector<Announced> _announced;
};

/// A line through this, in any direction, all at once.
class AreaLineGenerator final : public ContinuousHitObjectGeneratorBase {
public:
    static void Describe(Fields& fields);
    float betweenDistance = 0;
    Asset<MeAttackIndicator> meAttackIndicatorReference;
    float showIndicatorTimeAdjust = 0.05f;

    void OnUpdate() override;

private:
    void Start() override;
    Vec3 PlaceOf(int index) const;

    double _time = 0;  // at which it strikes
};
