/*
 * Lets a part trail behind by a spring in world space that chases the place its tip would have at
 * rest. Each step puts the part back to rest, moves the spring, and turns the part towards the
 * spring's value within `wall` and `limit`.
 */
#include "engine/animation/soft_tail.h"

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"

void SoftTail::Describe(Fields& fields) {
    fields.Add<&SoftTail::tip, &SoftTail::hertz, &SoftTail::damping, &SoftTail::limit, &SoftTail::wall,
               &SoftTail::flutter>();
}

void SoftTail::Follow(float delta, bool placed) {
    Transform& part = transform();
    // _written begins as all zeros, which no rotation equals, so the first step takes the rest
    // pose from the part.
    if (part.localRotation() != _written) _rest = part.localRotation();  // a clip has turned it
    part.SetLocalRotation(_rest);
    const Mat4& frame = part.matrix();
    const Vec3 root(frame[3]);
    Vec3 home = part.TransformPoint(tip);
    const float wind = std::min(Length(_spring.speed), 5.f);
    _time += delta;
    home += Vec3(frame[0]) * (std::sin(_time * 15) * flutter * wind);
    // More than 3 units away is a jump and not a swing, so the spring starts again without speed.
    if (placed || SquaredLength(home - _spring.value) > 9) _spring = {home, Vec3(0)};
    _spring.Step(home, hertz, damping, delta);

    const Vec3 rest = Normalize(tip);
    Vec3 way = Normalize(glm::inverse(glm::mat3(frame)) * (_spring.value - root));
    if (const float against = glm::dot(way - rest, wall); against < 0) way = Normalize(way - wall * against);
    const float most = std::cos(limit * kDegrees);
    // Keeps the side to which it swings, but sets the angle from rest to exactly `limit`.
    if (const float cosine = glm::dot(rest, way); cosine < most)
        way = rest * most + Normalize(way - rest * cosine) * std::sqrt(1 - most * most);
    _written = _rest * TurnBetween(rest, way);
    part.SetLocalRotation(_written);
}
