#pragma once
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

// Metres and degrees; x right, y up, z forward. A positive yaw turns clockwise seen from above, so that yaw a faces
// (sin a, 0, cos a).

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;
using Mat4 = glm::mat4;

constexpr float kPi = 3.14159265358979f;
constexpr float kDegrees = kPi / 180;  // degrees * kDegrees = radians
constexpr Vec3 kUp{0, 1, 0};
constexpr Vec3 kForward{0, 0, 1};
constexpr Vec3 kRight{1, 0, 0};
constexpr Quat kNoRotation{1, 0, 0, 0};

/// Red, green, blue, alpha, each 0 to 1 and in the screen's own (gamma) scale.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    bool operator==(const Color&) const = default;
    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    /// 0xRRGGBB
    static constexpr Color Hex(unsigned rgb, float alpha = 1) {
        return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
    }
};

inline float Clamp01(float value) {
    return value < 0 ? 0 : value > 1 ? 1 : value;
}

/// The factor is held between 0 and 1, so that "frame time * speed" may be passed as it is.
template <class T>
T Lerp(const T& from, const T& to, float factor) {
    return from + (to - from) * Clamp01(factor);
}
inline Color Lerp(const Color& from, const Color& to, float factor) {
    const float f = Clamp01(factor);
    return {from.r + (to.r - from.r) * f, from.g + (to.g - from.g) * f, from.b + (to.b - from.b) * f,
            from.a + (to.a - from.a) * f};
}
/// Where a value stands between two ends, 0 to 1; 0 when the ends are the same.
float InverseLerp(float from, float to, float value);

float Length(const Vec3& v);
float SquaredLength(const Vec3& v);
/// Nothing stays nothing: a vector without length gives (0, 0, 0).
Vec3 Normalize(const Vec3& v);
Vec2 Normalize(const Vec2& v);
/// The vector on the ground: y = 0.
inline Vec3 Flat(const Vec3& v) {
    return {v.x, 0, v.z};
}
/// Limits the length without changing the direction.
Vec3 ClampLength(const Vec3& v, float most);

/// Turned about z, then x, then y.
Quat Euler(float xDegrees, float yDegrees, float zDegrees);
inline Quat Euler(const Vec3& degrees) {
    return Euler(degrees.x, degrees.y, degrees.z);
}
/// The inverse of Euler, each angle in -180 to 180.
Vec3 ToEuler(const Quat& rotation);
Quat AngleAxis(float degrees, const Vec3& axis);
/// Looks along a direction; no direction gives no rotation.
Quat LookRotation(const Vec3& forward, const Vec3& up = kUp);
/// The shortest turn from one direction to another.
Quat TurnBetween(const Vec3& from, const Vec3& to);
/// The shortest way round; the factor is held between 0 and 1.
Quat Slerp(const Quat& from, const Quat& to, float factor);
/// Turns direction and length together; between opposite vectors it turns about the vertical.
Vec3 SlerpVector(const Vec3& from, const Vec3& to, float factor);
float AngleBetween(const Vec3& a, const Vec3& b);
float AngleBetween(const Quat& a, const Quat& b);

float MoveTowards(float from, float to, float step);
Vec3 MoveTowards(const Vec3& from, const Vec3& to, float step);
/// Degrees in -180 to 180.
float WrapAngle(float degrees);
Quat RotateTowards(const Quat& from, const Quat& to, float stepDegrees);
Vec3 RotateTowards(const Vec3& from, const Vec3& to, float stepRadians);
/// Yaw in degrees of a direction on the ground.
float YawOf(const Vec3& direction);
/// Runs to and fro between 0 and length.
float PingPong(float value, float length);

/// Critically damped: moves a value to its target without overshoot, carrying the velocity along.
float SmoothDamp(float from, float to, float& velocity, float smoothTime, float deltaTime);
Vec3 SmoothDamp(const Vec3& from, const Vec3& to, Vec3& velocity, float smoothTime, float deltaTime);
