#include "game/hitobject/components.h"

#include "engine/core/component_type.h"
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

void AddHitObjectComponents(ComponentRegistry& registry) {
    registry.Add<ArcFormGenerator>("ArcFormGenerator");
    registry.Add<AreaLineGenerator>("AreaLineGenerator");
    registry.Add<AttackIndicator>("AttackIndicator");
    registry.Add<BackNwayGenerator>("BackNwayGenerator");
    registry.Add<ChildTransformGenerator>("ChildTransformGenerator");
    registry.Add<DiagonalNwayGenerator>("DiagonalNwayGenerator");
    registry.Add<DuplicatingGenerator>("DuplicatingGenerator");
    registry.Add<FollowingFirstShotGenerator>("FollowingFirstShotGenerator");
    registry.Add<FollowingFirstShotNwayGenerator>("FollowingFirstShotNwayGenerator");
    registry.Add<FollowingHowitzerGenerator>("FollowingHowitzerGenerator");
    registry.Add<ForwardAreaGenerator>("ForwardAreaGenerator");
    registry.Add<HitObject>("HitObject");
    registry.Add<HitObjectAnimator>("HitObjectAnimator");
    registry.Add<HitObjectDisableAfterCollision>("HitObjectDisableAfterCollision");
    registry.Add<HitObjectLineRenderer>("HitObjectLineRenderer").LateOrder(kPictureOrder);
    registry.Add<HitObjectMovement>("HitObjectMovement").StepOrder(20);
    registry.Add<HitObjectSphereCastRayPath>("HitObjectSphereCastRayPath");
    registry.Add<HoleCircularGenerator>("HoleCircularGenerator");
    registry.Add<LeftRightGenerator>("LeftRightGenerator");
    registry.Add<LeftRightNwayGenerator>("LeftRightNwayGenerator");
    registry.Add<MeHitObjectInfo>("MeHitObjectInfo");
    registry.Add<MultiTargetAreaGenerator>("MultiTargetAreaGenerator");
    registry.Add<PaintGenerator>("PaintGenerator");
    registry.Add<RandomAreaGenerator>("RandomAreaGenerator");
    registry.Add<RandomForwardAreaGenerator>("RandomForwardAreaGenerator");
    registry.Add<RandomGenerate>("RandomGenerate");
    registry.Add<RandomPositionGenerator>("RandomPositionGenerator");
    registry.Add<RangeIndicator>("RangeIndicator").LateOrder(10);
    registry.Add<SpiralGenerator>("SpiralGenerator");
    registry.Add<SpiralNwayGenerator>("SpiralNwayGenerator");
    registry.Add<TargetMark>("TargetMark");
    registry.Add<TransformForwardGenerator>("TransformForwardGenerator");
    registry.Add<TripleAreaGenerator>("TripleAreaGenerator");
    registry.Add<WavingNwayGenerator>("WavingNwayGenerator");
    registry.Add<WorldAxisParallelGenerator>("WorldAxisParallelGenerator");
}
