/*
 * Keeps each foot at a place in the world and bends two tubes from the hip to it. Follow measures
 * the velocity of the body, lets ChooseSteps start a group of legs, moves the feet that are in the
 * air and then lays the tubes. Legs with even and odd index form the two groups, and no step
 * begins while a foot is in the air. `now`, `from` and the velocity are in world space, `home` in
 * that of the figure.
 */
#include "engine/animation/crab_legs.h"

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"

namespace {

constexpr float kStretch = 1.3f;  // of a leg, while its foot waits for the body

}  // namespace

void CrabLegs::Describe(Fields& fields) {
    fields.Add<&CrabLegs::step, &CrabLegs::lift, &CrabLegs::time>();
}

void CrabLegs::CopyFrom(const CrabLegs& other, const CloneMap& map) {
    _legs = other._legs;
    _root = map.Map(other._root);
    for (Leg& leg : _legs) {
        leg.thigh = map.Map(leg.thigh);
        leg.shin = map.Map(leg.shin);
        leg.foot = map.Map(leg.foot);
    }
}

void CrabLegs::OnCreated() {
    _root = object().FindInTree("root");
    // A copy already has its legs, so the search goes on after them: with six copied it looks for
    // thigh7. The first number that lacks a part ends it, so the numbers must have no hole.
    for (int number = int(_legs.size()) + 1;; ++number) {
        const auto find = [&](const char* name) { return object().FindInTree(name + std::to_string(number)); };
        SceneObject* thigh = find("thigh");
        SceneObject* shin = find("shin");
        SceneObject* foot = find("foot");
        if (!thigh || !shin || !foot) break;
        const Vec3 hip = thigh->transform.position();
        const Vec3 knee = shin->transform.position();
        const Vec3 ground = foot->transform.position();
        const float scale = Scale();
        _legs.push_back({thigh, shin, foot, Length(knee - hip) / scale, Length(ground - knee) / scale,
                         transform().InverseTransformPoint(ground)});
    }
}

void CrabLegs::Follow(float delta, bool placed) {
    const Vec3 position = transform().position();
    const Vec3 way = position - _position;
    // More than 2 m in one call counts as a new place: the feet go home at once and do not step
    // after the body.
    if (placed || SquaredLength(way) > 4) {
        for (Leg& leg : _legs) {
            leg.now = transform().TransformPoint(leg.home);
            leg.air = 1;
        }
        _velocity = Vec3(0);
    } else if (delta > 0) {
        _velocity += (way / delta - _velocity) * (1 - std::exp(-delta / 0.04f));
    }
    _position = position;
    ChooseSteps(_velocity);
    for (Leg& leg : _legs) {
        if (!leg.thigh || !leg.shin || !leg.foot) continue;
        Move(leg, _velocity, delta);
        Bend(leg);
    }
}

// The group that lags further behind steps, while the other one stands.
void CrabLegs::ChooseSteps(const Vec3& velocity) {
    float farthest[2] = {0, 0};
    for (std::size_t i = 0; i < _legs.size(); ++i) {
        if (_legs[i].air < 1) return;
        const float behind = Length(_legs[i].now - transform().TransformPoint(_legs[i].home));
        farthest[i % 2] = std::max(farthest[i % 2], behind);
    }
    const std::size_t group = farthest[0] > farthest[1] ? 0 : 1;
    // At rest a `step` of 0.2 m allows only 0.06 m of lag.
    const float patience = SquaredLength(velocity) > 0.01f ? 1 : 0.3f;  // tidies its feet when it stops
    if (farthest[group] <= step * patience) return;
    for (std::size_t i = group; i < _legs.size(); i += 2) {
        _legs[i].from = _legs[i].now;
        _legs[i].air = 0;
    }
}

void CrabLegs::Move(Leg& leg, const Vec3& velocity, float delta) const {
    if (leg.air >= 1) return;
    leg.air = std::min(1.f, leg.air + delta / time);
    // Worked out anew on each call, so the foot lands in the right place even if the body turns
    // meanwhile. At 2 m/s and 0.12 s it aims 0.216 m ahead of home.
    const Vec3 goal = transform().TransformPoint(leg.home) + velocity * (time * 0.9f);  // the body passes over it
    leg.now = leg.from + (goal - leg.from) * (leg.air * leg.air * (3 - 2 * leg.air));
    // Nothing at both ends and `lift` at half time. The line above rebuilds `now` from `from`, so
    // the height does not pile up.
    leg.now.y += lift * 4 * leg.air * (1 - leg.air);
}

/// How much is left of a figure that a clip lets shrink away: its feet go with it.
float CrabLegs::Shrunk() const {
    return _root ? std::min(1.f, _root->transform.localScale().x) : 1;
}

float CrabLegs::Scale() const {
    return std::max(Length(transform().TransformVector(kUp)), 0.001f);
}

// Two tubes from the hip to the foot, the knee up and outwards.
void CrabLegs::Bend(const Leg& leg) const {
    // How far a clip has moved the foot part away from its home.
    const Vec3 keyed = PlaceOf(leg.foot->transform) - transform().TransformPoint(leg.home);
    const Vec3 hip = PlaceOf(leg.thigh->transform);
    const float size = Shrunk(), scale = Scale();
    const float length = (leg.thighLength + leg.shinLength) * scale;
    Vec3 way = (leg.now + keyed - hip) * size;
    // Who is thrown off his feet takes them along.
    way *= std::min(1.f, kStretch * length / std::max(Length(way), 0.001f));
    const Vec3 foot = hip + way;
    const float distance = std::max(Length(way), 0.001f);
    const float a = leg.thighLength * size * scale;
    const float b = leg.shinLength * size * scale;
    // With a and b 0.5 and a distance of 0.8, `along` is 0.4 and the knee stands 0.3 off the line.
    // Beyond a + b the root below is held at 0 and the leg lies straight.
    const float along = std::clamp((a * a - b * b + distance * distance) / (2 * distance), 0.f, distance);
    const Vec3 line = way / distance;
    const Vec3 outwards = Flat(way) * 0.3f + kUp;
    const Vec3 up = Normalize(outwards - line * glm::dot(outwards, line));
    const Vec3 knee = hip + line * along + up * std::sqrt(std::max(a * a - along * along, 0.f));
    LayTube(leg.thigh->transform, hip, knee, leg.thighLength);
    LayTube(leg.shin->transform, knee, foot, leg.shinLength);
}
