/*
 * Vector, angle and quaternion helpers that give a defined result where plain formulas would
 * divide by zero or leave the range of acos and asin. Angles are mostly passed in degrees and
 * converted with kDegrees for the radians of the standard library and glm. Normalize, Length and
 * Clamp01 carry the edge cases for the turning functions built on them.
 */
#include "engine/core/math.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

float InverseLerp(float from, float to, float value) {
    // The ends may be reversed: from 10 to 0, the value 4 gives -6 / -10 = 0.6.
    return from == to ? 0 : Clamp01((value - from) / (to - from));
}

float SquaredLength(const Vec3& v) {
    return glm::dot(v, v);
}
float Length(const Vec3& v) {
    return std::sqrt(SquaredLength(v));
}

Vec3 Normalize(const Vec3& v) {
    const float length = Length(v);
    return length > 1e-6f ? v / length : Vec3(0);
}

Vec2 Normalize(const Vec2& v) {
    const float length = glm::length(v);
    return length > 1e-6f ? v / length : Vec2(0);
}

Vec3 ClampLength(const Vec3& v, float most) {
    const float length = Length(v);
    return length > most ? v * (most / length) : v;
}

Quat AngleAxis(float degrees, const Vec3& axis) {
    return glm::angleAxis(degrees * kDegrees, Normalize(axis));
}

Quat Euler(float xDegrees, float yDegrees, float zDegrees) {
    // The product of the three turns, written out: figures need many of them.
    const Vec3 half = Vec3(xDegrees, yDegrees, zDegrees) * (kDegrees / 2);
    const Vec3 s(std::sin(half.x), std::sin(half.y), std::sin(half.z));
    const Vec3 c(std::cos(half.x), std::cos(half.y), std::cos(half.z));
    // The turn about y times the one about x. The next line multiplies the z turn on the right,
    // which makes z act first.
    const Quat yx(c.y * c.x, c.y * s.x, s.y * c.x, -s.y * s.x);
    return {yx.w * c.z - yx.z * s.z, yx.x * c.z + yx.y * s.z, yx.y * c.z - yx.x * s.z, yx.z * c.z + yx.w * s.z};
}

Vec3 ToEuler(const Quat& q) {
    const Vec3 forward = q * kForward;
    // Pitching by x gives forward.y = -sin x. Rounding can push it slightly past 1, where asin
    // would return NaN.
    const float x = std::asin(std::clamp(-forward.y, -1.f, 1.f));
    // Reached from about 89.2 degrees of pitch. The whole remaining turn is reported as yaw, with
    // roll 0.
    if (std::abs(forward.y) > 0.9999f) {  // looking straight up or down: yaw and roll are one
        const Vec3 right = q * kRight;
        return {x / kDegrees, std::atan2(-right.z, right.x) / kDegrees, 0};
    }
    const float y = std::atan2(forward.x, forward.z);
    // Taking yaw and pitch off from the left leaves a pure turn about z, whose half angle is
    // atan2(z, w). Doubling may leave -180 to 180, hence the wrap.
    const Quat rest = glm::conjugate(glm::angleAxis(y, kUp) * glm::angleAxis(x, kRight)) * q;
    return {x / kDegrees, y / kDegrees, WrapAngle(2 * std::atan2(rest.z, rest.w) / kDegrees)};
}

Quat LookRotation(const Vec3& forward, const Vec3& up) {
    const Vec3 z = Normalize(forward);
    if (z == Vec3(0)) return kNoRotation;
    Vec3 x = Normalize(glm::cross(up, z));
    // A forward parallel to up has no sideways direction of its own, so one is taken from
    // kForward, and from kRight if that fails too.
    if (x == Vec3(0)) x = Normalize(glm::cross(kForward, z));
    if (x == Vec3(0)) x = kRight;
    return glm::normalize(glm::quat_cast(glm::mat3(x, glm::cross(z, x), z)));
}

Quat TurnBetween(const Vec3& from, const Vec3& to) {
    const float lengths = std::sqrt(SquaredLength(from) * SquaredLength(to));
    // With w = |a||b|(1 + cos) and a cross product of length |a||b| sin, normalizing yields the
    // half angle without trigonometry. For unit vectors at 90 degrees, w = 1 and the cross length
    // is 1, giving 0.707 = cos 45.
    const float w = lengths + glm::dot(from, to);
    if (w > 1e-5f * lengths) return glm::normalize(Quat(w, glm::cross(from, to)));
    if (lengths == 0) return kNoRotation;
    // Opposite directions leave no axis in their cross product. Any perpendicular one will do;
    // kRight replaces kUp when from is nearly vertical.
    return AngleAxis(180, std::abs(from.y) < 0.9f * Length(from) ? glm::cross(from, kUp) : glm::cross(from, kRight));
}

Quat Slerp(const Quat& from, const Quat& to, float factor) {
    return glm::slerp(from, to, Clamp01(factor));
}

float AngleBetween(const Vec3& a, const Vec3& b) {
    return std::acos(std::clamp(glm::dot(Normalize(a), Normalize(b)), -1.f, 1.f)) / kDegrees;
}

float AngleBetween(const Quat& a, const Quat& b) {
    // q and -q are the same rotation, so the sign of the dot product is dropped; the angle stays
    // within 0 to 180.
    return 2 * std::acos(std::min(std::abs(glm::dot(a, b)), 1.f)) / kDegrees;
}

// The step is in radians here, but in degrees in the quaternion overload. Length moves by the same
// share as the angle.
Vec3 RotateTowards(const Vec3& from, const Vec3& to, float stepRadians) {
    const float angle = AngleBetween(from, to) * kDegrees;
    if (angle <= stepRadians || angle < 1e-5f) return to;
    return SlerpVector(from, to, stepRadians / angle);
}

Vec3 SlerpVector(const Vec3& from, const Vec3& to, float factor) {
    const float f = Clamp01(factor);
    const float length = Length(from) + (Length(to) - Length(from)) * f;
    const Vec3 a = Normalize(from);
    const Vec3 b = Normalize(to);
    if (a == Vec3(0) || b == Vec3(0)) return Lerp(from, to, f);
    const float cosine = glm::dot(a, b);
    // Nearly parallel vectors give too short a cross product for a reliable axis; over so small an
    // angle a straight blend is close enough.
    if (cosine > 0.9999f) return Normalize(Lerp(a, b, f)) * length;
    Vec3 axis = Normalize(glm::cross(a, b));
    if (cosine < -0.9999f) axis = std::abs(a.y) < 0.99f ? kUp : kRight;
    return glm::angleAxis(std::acos(std::clamp(cosine, -1.f, 1.f)) * f, axis) * a * length;
}

float MoveTowards(float from, float to, float step) {
    return std::abs(to - from) <= step ? to : from + std::copysign(step, to - from);
}

Vec3 MoveTowards(const Vec3& from, const Vec3& to, float step) {
    const Vec3 way = to - from;
    const float length = Length(way);
    return length <= step || length == 0 ? to : from + way * (step / length);
}

float WrapAngle(float degrees) {
    // Subtracts the nearest multiple of 360: 270 becomes -90. Ties go to the even multiple, so 180
    // stays 180 while 540 becomes -180.
    return std::remainder(degrees, 360.f);
}

Quat RotateTowards(const Quat& from, const Quat& to, float stepDegrees) {
    const float angle = AngleBetween(from, to);
    return angle <= stepDegrees ? to : Slerp(from, to, stepDegrees / angle);
}

float YawOf(const Vec3& direction) {
    return std::atan2(direction.x, direction.z) / kDegrees;
}

float PingPong(float value, float length) {
    if (length <= 0) return 0;
    // floor, unlike fmod, keeps t within one period for negative values too. With length 2, the
    // value 5 gives t = 1 and result 1; -1 gives t = 3 and also 1.
    const float t = value - std::floor(value / (2 * length)) * 2 * length;
    return length - std::abs(t - length);
}

namespace {

template <class T>
T Damp(const T& from, const T& to, T& velocity, float smoothTime, float deltaTime) {
    if (deltaTime <= 0) return from;
    const float omega = 2 / std::max(0.0001f, smoothTime);
    const float x = omega * deltaTime;
    // Approximates exp(-x) by a polynomial; it stays between 0 and 1 for positive x, so long
    // frames do not make the motion blow up.
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const T change = from - to;
    const T drift = (velocity + change * omega) * deltaTime;
    velocity = (velocity - drift * omega) * decay;
    return to + (change + drift) * decay;
}

}  // namespace

// The velocity is read and written back, so a caller must keep the same variable from one frame to
// the next.
float SmoothDamp(float from, float to, float& velocity, float smoothTime, float deltaTime) {
    return Damp(from, to, velocity, smoothTime, deltaTime);
}

Vec3 SmoothDamp(const Vec3& from, const Vec3& to, Vec3& velocity, float smoothTime, float deltaTime) {
    return Damp(from, to, velocity, smoothTime, deltaTime);
}
