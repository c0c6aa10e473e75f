/*
 * Draws one quad per shape and answers whether a place lies inside it. Both use the object's
 * transform and the same size, inner and progress, so a change to how a shape is drawn has to be
 * matched in Covers. Covers reckons on the plane of x and z.
 */
#include "engine/render/effects/soft_shape.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/camera_view.h"
#include "engine/render/scene/draw_list.h"
#include "engine/render/scene/environment.h"

void SoftShape::Describe(Fields& fields) {
    Renderer::Describe(fields);
    fields.Add<&SoftShape::shape, &SoftShape::color, &SoftShape::size, &SoftShape::brightness, &SoftShape::cover,
               &SoftShape::progress, &SoftShape::filled, &SoftShape::inner, &SoftShape::facesCamera, &SoftShape::lamp,
               &SoftShape::order>();
}

/// What is red along all of it, as a part of its width; 0 for what is no lane.
static float HalfWidthOfLane(eEffectShape shape) {
    switch (shape) {
        case eEffectShape::Lane:
            return 1;
        case eEffectShape::Jet:
            return 0.8f;
        case eEffectShape::Wings:
            return 0.62f;
        case eEffectShape::Chain:
        case eEffectShape::Grains:
            return 0.78f;
        case eEffectShape::Flames:
            return 0.72f;
        default:
            return 0;
    }
}

/// Its angle is its progress.
static bool IsFan(const SoftShape& shape) {
    // Seething is a fan only once it has progress; at 0 it is a full round.
    return shape.shape == eEffectShape::Cone || (shape.shape == eEffectShape::Seething && shape.progress > 0);
}

bool SoftShape::Covers(const Vec3& place) const {
    // Going into local space undoes turn and scale, and dividing by the size makes the edge 1. The
    // height is ignored. With a size of 2 by 4, the local place (1, 0, 2) becomes (0.5, 0.5),
    // about 0.71 from the middle.
    const Vec3 there = transform().InverseTransformPoint(place);
    const Vec2 inside = Vec2(there.x, there.z) / size;
    if (const float narrowest = HalfWidthOfLane(shape); narrowest > 0)
        return std::fabs(inside.x) < narrowest && std::fabs(inside.y) < 1;
    const float away = glm::length(inside);
    // The angle counts to either side of z: a progress of 0.25 allows 45 degrees each way, 90 in
    // all.
    return away >= inner && away < 1 && (!IsFan(*this) || AngleBetween(kForward, Flat(there)) < progress * 180);
}

void SoftShape::Draw(DrawList& list, const CameraView& view) {
    const Mat4& matrix = transform().matrix();
    const Vec3 center(matrix[3]);
    // Facing the camera drops the object's turn but keeps its scale.
    const Vec3 across = facesCamera ? view.right * Length(Vec3(matrix[0])) : Vec3(matrix[0]);
    const Vec3 along = facesCamera ? view.up * Length(Vec3(matrix[1])) : Vec3(matrix[2]);
    if (!view.Sees(center, std::max(size.x * Length(across), size.y * Length(along)))) return;
    Color tinted = Tinted(color);
    if (lamp) tinted.a *= Environment::lamps;
    if (tinted.a <= 0) return;
    // An order above 0 becomes a depth below 0, nearer than what lies before the camera.
    facesCamera ? list.BeginQuads(order > 0 ? -float(order) : view.DepthOf(center))
                : list.BeginQuadsOnGround(shape, order, shape == eEffectShape::Cone ? filled : progress);
    const bool isNeverStill = shape == eEffectShape::Pool || shape == eEffectShape::Seething;  // each in its own way
    // The place is added so that neighbours do not move alike, and the remainder keeps the number
    // small enough for a float.
    const float phase = isNeverStill ? float(std::fmod(Time::now(), 100)) + center.x + 1.7f * center.z : progress;
    // For a seething fan the phase is taken by the time, so its angle travels here, below 0.
    const float free = shape == eEffectShape::Seething && progress > 0 ? -progress : inner;
    list.AddQuad({center, across * size.x, along * size.y, Pack(tinted), brightness, float(shape), phase, cover,
                  shape == eEffectShape::Cone ? filled : free});
}
