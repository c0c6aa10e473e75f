#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"

/// Shakes the picture of the camera beside it. The camera itself stays where it is, so that whoever moves it and the
/// places on the screen know nothing of it.
class CameraShake final : public Component {
public:
    struct Shake {
        int count = 3;     // swings
        Vec3 amount{0};    // metres of a swing along the axes of the camera, times the distance
        Vec3 rotation{0};  // degrees of a swing
        float distance = 1;
        float speed = 10;     // swings a second
        float decay = 0.75f;  // what each swing keeps of the one before
    };

    /// Several at once add up.
    void Play(const Shake& shake);

    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    struct Playing {
        Shake shake;
        float swings = 0;  // so far
    };
    std::vector<Playing> _playing;
};
