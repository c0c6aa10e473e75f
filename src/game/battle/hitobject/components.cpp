/*
 * Makes the components of this folder known to the registry and fixes where some of them come in
 * the frame. The order constants come from one shared header, so these components are placed
 * relative to those registered elsewhere with the same constants.
 */
#include "game/battle/components.h"

#include "engine/core/registration.h"
#include "game/basics/frame_order.h"
#include "game/battle/hitobject/attack_indicator.h"
#include "game/battle/hitobject/echo_double.h"
#include "game/battle/hitobject/foe_to_foe.h"
#include "game/battle/hitobject/heat_ray.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/hit_object_animator.h"
#include "game/battle/hitobject/hit_object_chain.h"
#include "game/battle/hitobject/hit_object_disable_after_collision.h"
#include "game/battle/hitobject/hit_object_line_renderer.h"
#include "game/battle/hitobject/hit_object_movement.h"
#include "game/battle/hitobject/hit_object_sphere_cast_ray_path.h"
#include "game/battle/hitobject/hurting_ground.h"
#include "game/battle/hitobject/light_fan.h"
#include "game/battle/hitobject/me_hit_object_info.h"
#include "game/battle/hitobject/random_generate.h"
#include "game/battle/hitobject/range_indicator.h"
#include "game/battle/hitobject/sleeper_mark.h"
#include "game/battle/hitobject/spent_ground.h"
#include "game/battle/hitobject/target_mark.h"
#include "game/battle/hitobject/wanted_mark.h"
#include "game/battle/hitobject/warned_ground.h"

// A new component needs its header above and a line here. Where no order follows Add, the
// registry's own default holds.
void AddHitObjectComponents(ComponentRegistry& registry) {
    registry.Add<AttackIndicator>();
    // The components with kPictureOrder share one place among the late updates, so none of them
    // may count on another of the group having run before it.
    registry.Add<EchoDouble>().LateOrder(kPictureOrder);
    registry.Add<FoeToFoe>();
    registry.Add<HeatRay>().LateOrder(kPictureOrder);
    registry.Add<HitObject>();
    registry.Add<HitObjectAnimator>();
    registry.Add<HitObjectChain>().LateOrder(kPictureOrder);
    registry.Add<HitObjectDisableAfterCollision>();
    registry.Add<HitObjectLineRenderer>().LateOrder(kPictureOrder);
    // The only one here with an order for the step rather than for the late update.
    registry.Add<HitObjectMovement>().StepOrder(kShots);
    registry.Add<HitObjectSphereCastRayPath>();
    registry.Add<HurtingGround>();
    registry.Add<LightFan>().LateOrder(kPictureOrder);
    registry.Add<MeHitObjectInfo>();
    registry.Add<RandomGenerate>();
    // Ordered with the animation states instead of the picture group, so its late update belongs
    // to another stage than that of the other indicators.
    registry.Add<RangeIndicator>().LateOrder(kAnimationStates);
    registry.Add<SleeperMark>();
    registry.Add<SpentGround>();
    registry.Add<TargetMark>();
    registry.Add<WantedMark>();
    registry.Add<WarnedGround>();
}
