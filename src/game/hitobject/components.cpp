/*
 * Makes the component types of attacks known to the registry that is passed in, in one function
 * that keeps no state of its own. Each type is added once, and a few get an explicit update order
 * on the same line.
 */
#include "game/hitobject/components.h"

#include "engine/core/registration.h"
#include "game/hitobject/attack_indicator.h"
#include "game/hitobject/hit_object.h"
#include "game/hitobject/hit_object_animator.h"
#include "game/hitobject/hit_object_disable_after_collision.h"
#include "game/hitobject/hit_object_line_renderer.h"
#include "game/hitobject/hit_object_movement.h"
#include "game/hitobject/hit_object_sphere_cast_ray_path.h"
#include "game/hitobject/me_hit_object_info.h"
#include "game/hitobject/patterns/announced_generators.h"
#include "game/hitobject/patterns/arc_form_generator.h"
#include "game/hitobject/patterns/area_generators.h"
#include "game/hitobject/patterns/fan_generators.h"
#include "game/hitobject/patterns/paint_generator.h"
#include "game/hitobject/patterns/placing_generators.h"
#include "game/hitobject/patterns/side_fan_generators.h"
#include "game/hitobject/patterns/stream_generators.h"
#include "game/hitobject/random_generate.h"
#include "game/hitobject/range_indicator.h"
#include "game/hitobject/target_mark.h"

// The lines stand in alphabetical order, so a missing or doubled type is quick to spot. A new type
// needs its header above as well as a line here.
void AddHitObjectComponents(ComponentRegistry& registry) {
    registry.Add<ArcFormGenerator>();
    registry.Add<AreaLineGenerator>();
    registry.Add<AttackIndicator>();
    registry.Add<BackNwayGenerator>();
    registry.Add<ChildTransformGenerator>();
    registry.Add<DiagonalNwayGenerator>();
    registry.Add<DuplicatingGenerator>();
    registry.Add<FollowingFirstShotGenerator>();
    registry.Add<FollowingFirstShotNwayGenerator>();
    registry.Add<FollowingHowitzerGenerator>();
    registry.Add<ForwardAreaGenerator>();
    registry.Add<HitObject>();
    registry.Add<HitObjectAnimator>();
    registry.Add<HitObjectDisableAfterCollision>();
    // It draws what others have moved, so it takes the shared picture order for its late update
    // instead of a number of its own.
    registry.Add<HitObjectLineRenderer>().LateOrder(kPictureOrder);
    // The one type here with an order for its steps; changing the number can change what it runs
    // before or after.
    registry.Add<HitObjectMovement>().StepOrder(20);
    registry.Add<HitObjectSphereCastRayPath>();
    registry.Add<HoleCircularGenerator>();
    registry.Add<LeftRightGenerator>();
    registry.Add<LeftRightNwayGenerator>();
    registry.Add<MeHitObjectInfo>();
    registry.Add<MultiTargetAreaGenerator>();
    registry.Add<PaintGenerator>();
    registry.Add<RandomAreaGenerator>();
    registry.Add<RandomForwardAreaGenerator>();
    registry.Add<RandomGenerate>();
    registry.Add<RandomPositionGenerator>();
    // Its late order is a plain 10, separate from the picture order used for the line renderer.
    registry.Add<RangeIndicator>().LateOrder(10);
    registry.Add<SpiralGenerator>();
    registry.Add<SpiralNwayGenerator>();
    registry.Add<TargetMark>();
    registry.Add<TransformForwardGenerator>();
    registry.Add<TripleAreaGenerator>();
    registry.Add<WavingNwayGenerator>();
    registry.Add<WorldAxisParallelGenerator>();
}
