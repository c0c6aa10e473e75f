#pragma once
#include "engine/core/component.h"
#include "engine/core/curve.h"
#include "engine/core/fields.h"

/// What moves and scales the things around it: how far it reaches, and how strongly from the middle to the edge.
class EffectorVal final : public Component {
public:
    static void Describe(Fields& fields);

    float EffectorDistance = 3;
    float EffectorRecoverySpeed = 10;
    bool Inverted = false;  ///< what is out of reach changes
    Curve FallOffCurve;     ///< without keys it is as strong everywhere

    void TweenDistance(float targetDistance, float duration);
    void ResetTweenDistance();

private:
    void Change(float targetDistance);

    float _prevDistance = 0;
    float _lastDuration = 0;
};
