/*
 * Adds springs, lean, flight and gaze on top of the pose that a clip has given. Flinch, Recoil and
 * Squash only push the speed of a spring and Fling sets a flight; Apply moves all of them on by
 * one frame and adds the result to the offsets of the parts. It also stores the yaw with which
 * ToFigure turns world directions into the figure's own.
 */
#include "engine/animation/soft_layers.h"

namespace {

constexpr float kLeanPerSpeed = 5;  // degrees for each m/s that the feet are ahead of the top
constexpr float kMostLean = 18;

/// The share that is reached after some time on the way to a goal.
float Approach(float delta, float seconds) {
    // Does not depend on the frame rate: two half steps cover the same share as a whole one.
    return 1 - std::exp(-delta / seconds);
}

}  // namespace

Vec3 SoftLayers::ToFigure(const Vec3& way) const {
    // At a yaw of 90 the direction (1, 0, 0) becomes (0, 0, 1), which is straight ahead.
    const float s = std::sin(_yaw * kDegrees);
    const float c = std::cos(_yaw * kDegrees);
    return {way.x * c - way.z * s, way.y, way.x * s + way.z * c};
}

void SoftLayers::Settle(float yaw) {
    *this = {};
    _yaw = _slowYaw = yaw;
}

void SoftLayers::Flinch(const Vec3& direction, float power) {
    const Vec3 way = ToFigure(direction);
    _tilt.speed += Vec2(way.z, way.x) * (450 * power);
    _squash.speed -= 8 * power;
}

void SoftLayers::Fly(float delta) {
    constexpr float kGravity = 22, kRebound = 0.35f, kSlide = 0.45f;
    _flown += _flight * delta;
    _flight.y -= kGravity * delta;
    if (_flown.y > 0) return;
    _flown.y = 0;
    _flight = {_flight.x * kSlide, std::fabs(_flight.y) * kRebound, _flight.z * kSlide};
    // Ends the bouncing: a landing at speed 10 rebounds with 3.5, then with about 1.2, then stops.
    // _flown keeps its value, so the figure stays where it fell.
    if (_flight.y < 1) _flight = Vec3(0);
}

void SoftLayers::Apply(float delta, const Body& body, float look, PartOffset* root, PartOffset* torso,
                       PartOffset* head) {
    _yaw = body.yaw;
    _tilt.Step(Vec2(0), 3.2f, 0.45f, delta);
    _squash.Step(0, 4.5f, 0.32f, delta);
    _recoil.Step(0, 4.5f, 0.6f, delta);
    if (_flight != Vec3(0)) Fly(delta);

    // Measured against a delayed copy of the velocity, so the figure leans only while its speed
    // changes. A sudden 3 m/s gives 15 degrees, 4 m/s is held at 18.
    const Vec3 ahead = ToFigure(body.velocity - _slowVelocity) * kLeanPerSpeed;
    _slowVelocity += (body.velocity - _slowVelocity) * Approach(delta, 0.16f);
    const float turned = WrapAngle(body.yaw - _slowYaw);
    _slowYaw += turned * Approach(delta, 0.05f);
    if (root) {
        root->turn.x += std::clamp(ahead.z, -kMostLean, kMostLean) + _tilt.value.x;
        root->turn.z -=
            std::clamp(ahead.x, -kMostLean, kMostLean) + _tilt.value.y + std::clamp(turned, -20.f, 20.f) * 0.4f;
        root->pos += Vec3(_tilt.value.y, 0, _tilt.value.x) * 0.026f;  // knocked back, and home again
        root->pos += _flown;
        const float tall = std::clamp(1 + _squash.value, 0.55f, 1.5f);
        // Keeps the volume: squashed to 0.64 of its height it is 1.25 times as wide.
        const float wide = 1 / std::sqrt(tall);
        root->size *= Vec3(wide, tall, wide);
    }
    if (torso) {
        torso->pos.z += _recoil.value * 0.5f;
        torso->turn.x += _recoil.value * 40;
    }
    if (head) {  // eyes stay on the target while the body winds up
        float wanted = body.target ? WrapAngle(YawOf(*body.target - body.position) - body.yaw) : 0;
        // A target 80 degrees aside holds the head at 65; beyond 110 it turns back to the front.
        wanted = std::abs(wanted) > 110 ? 0 : std::clamp(wanted, -65.f, 65.f);  // nobody looks over the back
        _gaze += (wanted - _gaze) * Approach(delta, 1 / 12.f);
        head->turn.y += (_gaze - (torso ? torso->turn.y * 0.8f : 0)) * look;
    }
}
