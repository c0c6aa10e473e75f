/*
 * Each frame lays the limb's tube from its own place to `endPoint` on `end`; without `end` it
 * stays put.
 */
#include "engine/animation/limb.h"

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"

void Limb::Describe(Fields& fields) {
    fields.Add<&Limb::end, &Limb::endPoint, &Limb::length>();
}

void Limb::Follow(float, bool) {
    if (end) LayTube(transform(), PlaceOf(transform()), end->transform.TransformPoint(endPoint), length);
}
