#pragma once
#include "engine/animation/part_follower.h"
#include "engine/animation/spring.h"

class Fields;

/// Cape, hair, hat, lid, end of a rope: trails behind, as if its tip hung on a spring in the world. Clips may move it
/// as well.
class SoftTail final : public PartFollower {
public:
    static void Describe(Fields& fields);

    Vec3 tip{0, -0.5f, 0};  // the point that lags behind
    float hertz = 2.6f;     // a cape 1.9, hair 2.6, a hat 3.2
    float damping = 0.3f;
    float limit = 50;   // degrees away from rest
    Vec3 wall{0};       // never swings against this direction: keeps a cape out of the back
    float flutter = 0;  // metres to the side for each m/s of wind

    /// One step on the spot, to settle it after the figure was put somewhere else.
    void CalculateOffsets() { Follow(1 / 60.f, false); }

protected:
    void Follow(float delta, bool placed) override;

private:
    Spring<Vec3> _spring;
    Quat _rest = kNoRotation;
    Quat _written{0, 0, 0, 0};
    float _time = 0;
};
