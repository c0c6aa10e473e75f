#pragma once
#include "game/attacks/patterns/burst_generator.h"

// Fans beside the attacker, from just outside its body: what level packs add to normal attacks.

class SideFanGenerator : public BurstGenerator {
public:
    static void Describe(Fields& fields);
    float betweenAngle = 5;
    /// Metres. Above 0 each shot comes round to another foe at that side, on a curve of that radius; where nobody is
    /// left there, weaker, to any.
    float curveRadius = 0;
    Ref<SceneObject> light;  // goes along with each shot, so that one sees which level pack has sent it

protected:
    /// To that side of the attacker, in degrees from its front.
    void FireFan(float side);
};

class LeftRightNwayGenerator final : public SideFanGenerator {
    void Fire() override {
        FireFan(-90);
        FireFan(90);
    }
};

class DiagonalNwayGenerator final : public SideFanGenerator {
    void Fire() override {
        FireFan(-45);
        FireFan(45);
    }
};

class BackNwayGenerator final : public SideFanGenerator {
    void Fire() override { FireFan(180); }
};
