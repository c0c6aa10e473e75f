/*
 * Fires single shots or pairs in five patterns, each of which supplies its own Fire to
 * TimedGenerator's clock. The base calls Fire when the interval has run out, takes the answer off
 * the count and raises fired() only afterwards, so fired() is 0 during the first shot. The last
 * two patterns keep something of that first shot for those that follow: its rotation, or the place
 * it was lobbed at.
 */
#include "game/attacks/patterns/stream_generators.h"

#include "engine/core/scene_object.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/hit_object_movement.h"

void TransformForwardGenerator::Describe(Fields& fields) {
    TimedGenerator::Describe(fields);
    fields.Add<&TransformForwardGenerator::applyAttackSpeedAddRate>();
}

int TransformForwardGenerator::Fire() {
    Generate(transform().position(), transform().rotation(), false);
    return 1;
}

// Asked again for each shot, so a change of speed counts from the next one on. With an interval of
// 0.3 and a rate of 0.5 it gives 0.2; a rate below 0 slows nothing.
float TransformForwardGenerator::currentInterval() const {
    if (!applyAttackSpeedAddRate) return interval;
    return interval / (1 + std::max(_parentActor->actorStatus->GetValue(eActorStatus::AttackSpeedAddRate), 0.f));
}

void SpiralGenerator::Describe(Fields& fields) {
    TimedGenerator::Describe(fields);
    fields
        .Add<&SpiralGenerator::useWorldSpaceDirection, &SpiralGenerator::startAngleY, &SpiralGenerator::shiftAngleY>();
}

int SpiralGenerator::Fire() {
    // Counted from the start angle and not from the last shot: 10 and 30 give 10, 40, 70.
    const float yaw = startAngleY + shiftAngleY * float(fired());
    Generate(transform().position(), Turned(yaw, useWorldSpaceDirection), false);
    return 1;
}

int LeftRightGenerator::Fire() {
    // Both shots together use up one of the count.
    for (const float yaw : {-90.f, 90.f}) Generate(transform().position(), Turned(yaw, false), true);
    return 1;
}

int DuplicatingGenerator::Fire() {
    DuplicateHitObject();
    return 1;
}

int FollowingFirstShotGenerator::Fire() {
    // The first shot gives its rotation to the rest. If none comes of it, the rotation held before
    // stays in force.
    if (fired() > 0)
        Generate(transform().position(), _firstShotRotation, false);
    else if (const HitObject* first = DuplicateHitObject())
        _firstShotRotation = first->transform().rotation();
    return 1;
}

void FollowingHowitzerGenerator::Describe(Fields& fields) {
    TimedGenerator::Describe(fields);
    fields.Add<&FollowingHowitzerGenerator::howitzerTargetOffset>();
}

int FollowingHowitzerGenerator::Fire() {
    if (fired() == 0) {
        const HitObject* first = DuplicateHitObject();
        if (!first) return 1;
        // The count is reduced only after Fire, so this answer uses up all of it and the pattern
        // ends.
        if (!first->hitObjectMovement()) return remainCreateCount();  // nothing to follow
        _howitzerTargetPosition = first->hitObjectMovement()->howitzerTargetPosition;
        return 1;
    }
    const HitObject* next = Generate(transform().position(), transform().rotation(), false);
    if (!next || !next->hitObjectMovement()) return 1;
    // Grows with each shot: an offset of 2 puts the second shot 2 on from the first target and the
    // third 4.
    const Vec2 way = howitzerTargetOffset * float(fired());
    HitObjectMovement& movement = *next->hitObjectMovement();
    movement.howitzerTargetPosition = _howitzerTargetPosition + transform().TransformVector({way.x, way.y, 0});
    // Comes after the new target has been set, which it is to reckon with.
    movement.ComputeHowitzer();
    return 1;
}
