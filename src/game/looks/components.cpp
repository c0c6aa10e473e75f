/*
 * Enters the component types of the looks into the engine's registry, through one function that
 * keeps no state of its own. The list goes by name in byte order, capitals before small letters,
 * which is why RGBSplitEffect stands before RadialBlurEffect. A header may supply several types:
 * HitBlink and HitRimBlink share one and still have an entry each.
 */
#include "game/looks/components.h"

#include "engine/core/registration.h"
#include "game/looks/ash_particle.h"
#include "game/looks/change_main_color.h"
#include "game/looks/disable_particle_emission.h"
#include "game/looks/effectors/effector_deformer.h"
#include "game/looks/effectors/effector_val.h"
#include "game/looks/elite_monster_rim.h"
#include "game/looks/follow_transform.h"
#include "game/looks/hit_blink.h"
#include "game/looks/materials/hue_changer.h"
#include "game/looks/materials/interface_materials.h"
#include "game/looks/materials/material_animators.h"
#include "game/looks/materials/wind_updater.h"
#include "game/looks/quick_outline.h"
#include "game/looks/render/custom_renderer.h"
#include "game/looks/render/mobile_bloom.h"
#include "game/looks/render/need_blur_object.h"
#include "game/looks/render/post_effects.h"
#include "game/looks/unscaled_time_effect.h"
#include "game/looks/utility/custom_button_animator.h"
#include "game/looks/utility/effect_25_controller.h"
#include "game/looks/utility/save_screenshot.h"
#include "game/looks/utility/tail_animator_updater.h"
#include "game/looks/utility/transform_scale.h"
#include "game/looks/utility/turning.h"
#include "game/looks/wind_up.h"

void AddLooksComponents(ComponentRegistry& registry) {
    registry.Add<AshParticle>();
    registry.Add<CameraBlurEffect>();
    registry.Add<ChangeMainColor>();
    registry.Add<CustomButtonAnimator>();
    registry.Add<CustomRenderer>();
    registry.Add<DisableParticleEmission>();
    registry.Add<Effect25Controller>();
    registry.Add<EffectorVal>();
    registry.Add<EliteMonsterRim>();
    registry.Add<EmissiveUpdater>();
    // The one entry with an order for its late update. FollowTransform copies the position of its
    // target in OnLateUpdate, so what moves the target has to run before it, or the follower shows
    // an older place.
    registry.Add<FollowTransform>().LateOrder(kPictureOrder);
    registry.Add<GlitchUpdater>();
    registry.Add<HitBlink>();
    registry.Add<HitRimBlink>();
    registry.Add<HueChanger>();
    registry.Add<HueEffect>();
    registry.Add<LUT3DEffect>();
    registry.Add<MobileBloom>();
    registry.Add<NeedBlurObject>();
    registry.Add<NeedGrabObject>();
    registry.Add<ObjectRotation>();
    // The shared base EffectorDeformer has no entry: its Move is pure virtual, so no object of it
    // can be made.
    registry.Add<ObjectScaleEffectorDeformer>();
    registry.Add<ObjectTransformEffectorDeformer>();
    registry.Add<PropertyCurve>();
    registry.Add<QuickOutline>();
    registry.Add<RGBSplitEffect>();
    registry.Add<RadialBlurEffect>();
    registry.Add<RandomRotate>();
    registry.Add<Rotation>();
    registry.Add<SaveScreenshot>();
    registry.Add<TailAnimatorUpdater>();
    registry.Add<TransformScale>();
    registry.Add<UIObjRotation>();
    registry.Add<UVCurve>();
    registry.Add<UVCurveUI>();
    registry.Add<UnscaledTimeEffect>();
    registry.Add<WindUp>();
    registry.Add<WindUpdater>();
}
