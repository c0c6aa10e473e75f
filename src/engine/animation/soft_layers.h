#pragma once
#include <optional>

#include "engine/animation/clip.h"
#include "engine/animation/spring.h"

/// What answers to the moment and needs no keys: leaning into a turn, being knocked, squashed and pushed back, looking
/// at somebody.
class SoftLayers {
public:
    /// Where the figure is and where it looks.
    struct Body {
        Vec3 position{0};
        Vec3 velocity{0};
        float yaw = 0;
        std::optional<Vec3> target;
    };

    /// Has just been placed somewhere: nothing swings.
    void Settle(float yaw);
    /// A hit. The direction points away from the attacker; power 1 is a normal one.
    void Flinch(const Vec3& direction, float power);
    /// Thrown off its feet for good: it flies, falls and lies there.
    void Fling(const Vec3& velocity) { _flight = ToFigure(velocity); }
    /// How far it has flown, as the figure faces.
    const Vec3& flown() const { return _flown; }
    void Recoil(float power) { _recoil.speed -= 6 * power; }
    void Squash(float power) { _squash.speed -= 8 * power; }

    /// Parts that a model does not have are null. `look` says how much the head follows the target.
    void Apply(float delta, const Body& body, float look, PartOffset* root, PartOffset* torso, PartOffset* head);

private:
    void Fly(float delta);
    Vec3 ToFigure(const Vec3& way) const;

    float _yaw = 0;
    Vec3 _slowVelocity{0};
    float _slowYaw = 0;
    float _gaze = 0;
    Spring<Vec2> _tilt;  // degrees forwards and to its right
    Spring<float> _squash;
    Spring<float> _recoil;
    Vec3 _flight{0}, _flown{0};
};
