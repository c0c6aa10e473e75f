#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

/// On effects: shakes the camera whenever the effect is shown, each time a little differently.
class RandomCameraShake final : public Component {
public:
    static void Describe(Fields& fields);

    float startDelay = 0;
    int numberOfShakes = 3;
    Vec3 shakeAmountMin{0}, shakeAmountMax{0};
    Vec3 rotationAmountMin{0}, rotationAmountMax{0};
    float distanceMin = 0, distanceMax = 0;
    float speedMin = 0, speedMax = 0;
    float decay = 0.75f;

    void PlayShake();
    void Shake();

    void OnEnabled() override;
    void OnStart() override;

private:
    bool _started = false;
};
