/*
 * Enters the component types of the presentation into a registry it is handed, so that one call
 * covers canvases, effects, the render path and small animators. The public function runs two
 * file-local helpers on the same registry first and then adds the rest itself. No state is kept
 * here; what is registered lives in the registry. Most types are added plainly, while those whose
 * place depends on an earlier step of the frame also get a late order.
 */
#include "game/presentation/components.h"

#include "engine/core/registration.h"
#include "game/presentation/ash_particle.h"
#include "game/presentation/battle_result_canvas.h"
#include "game/presentation/battle_toast_canvas.h"
#include "game/presentation/boss_monster_charging_canvas.h"
#include "game/presentation/boss_monster_gauge_canvas.h"
#include "game/presentation/change_main_color.h"
#include "game/presentation/damage_canvas.h"
#include "game/presentation/die_dissolve.h"
#include "game/presentation/disable_particle_emission.h"
#include "game/presentation/elite_monster_rim.h"
#include "game/presentation/floating_damage_text.h"
#include "game/presentation/follow_transform.h"
#include "game/presentation/hit_blink.h"
#include "game/presentation/lamp_out_canvas.h"
#include "game/presentation/level_up_indicator_button.h"
#include "game/presentation/level_up_indicator_canvas.h"
#include "game/presentation/materials/hue_changer.h"
#include "game/presentation/materials/interface_materials.h"
#include "game/presentation/materials/material_animators.h"
#include "game/presentation/materials/wind_updater.h"
#include "game/presentation/moment.h"
#include "game/presentation/monster_hp_gauge.h"
#include "game/presentation/pause_canvas.h"
#include "game/presentation/pause_canvas_list_item.h"
#include "game/presentation/player_gauge_canvas.h"
#include "game/presentation/player_ignore_evade_canvas.h"
#include "game/presentation/player_indicator_canvas.h"
#include "game/presentation/render/custom_renderer.h"
#include "game/presentation/render/mobile_bloom.h"
#include "game/presentation/render/need_blur_object.h"
#include "game/presentation/render/post_effects.h"
#include "game/presentation/result_stage.h"
#include "game/presentation/skill_slot_canvas.h"
#include "game/presentation/skill_slot_icon.h"
#include "game/presentation/stage_road.h"
#include "game/presentation/unscaled_time_effect.h"
#include "game/presentation/utility/custom_button_animator.h"
#include "game/presentation/utility/effect_25_controller.h"
#include "game/presentation/utility/save_screenshot.h"
#include "game/presentation/utility/tail_animator_updater.h"
#include "game/presentation/utility/transform_scale.h"
#include "game/presentation/utility/turning.h"

namespace {

/// What stands over somebody's head is placed when the camera has moved.
constexpr int kAfterCamera = 60;

// None of these asks for a late order. The names are sorted by character code, capitals before
// small letters, which is why RGBSplitEffect stands before RadialBlurEffect.
void AddRenderPath(ComponentRegistry& registry) {
    registry.Add<CameraBlurEffect>();
    registry.Add<CustomRenderer>();
    registry.Add<HueEffect>();
    registry.Add<LUT3DEffect>();
    registry.Add<MobileBloom>();
    registry.Add<NeedBlurObject>();
    registry.Add<NeedGrabObject>();
    registry.Add<RGBSplitEffect>();
    registry.Add<RadialBlurEffect>();
}

/// What templates carry to be livelier.
void AddUtilities(ComponentRegistry& registry) {
    // Several types in this list, such as UVCurve and UVCurveUI, have no include under their own
    // name: they come in with a header that declares more than one type.
    registry.Add<CustomButtonAnimator>();
    registry.Add<Effect25Controller>();
    registry.Add<EmissiveUpdater>();
    registry.Add<GlitchUpdater>();
    registry.Add<HueChanger>();
    registry.Add<Moment>();
    registry.Add<MomentCamera>();
    registry.Add<ObjectRotation>();
    registry.Add<PropertyCurve>();
    registry.Add<RandomRotate>();
    registry.Add<Rotation>();
    registry.Add<SaveScreenshot>();
    registry.Add<TailAnimatorUpdater>();
    registry.Add<TransformScale>();
    registry.Add<UIObjRotation>();
    registry.Add<UVCurve>();
    registry.Add<UVCurveUI>();
    registry.Add<WindUpdater>();
}

}  // namespace

// A new component needs its include above and one line here or in a helper. LateOrder is chained
// on what Add returns, so it concerns just the type added on that line.
void AddPresentationComponents(ComponentRegistry& registry) {
    AddRenderPath(registry);
    AddUtilities(registry);
    registry.Add<AshParticle>();
    registry.Add<BattleResultCanvas>();
    registry.Add<BattleToastCanvas>();
    registry.Add<BossMonsterChargingCanvas>();
    registry.Add<BossMonsterGaugeCanvas>();
    registry.Add<ChangeMainColor>();
    registry.Add<DamageCanvas>();
    registry.Add<DieDissolve>();
    registry.Add<DisableParticleEmission>();
    registry.Add<EliteMonsterRim>();
    // Placed before the camera moves, a text would be set for the old view and trail its actor by
    // a frame. Its root canvas, on the next line, takes no late order.
    registry.Add<FloatingDamageText>().LateOrder(kAfterCamera);
    registry.Add<FloatingDamageTextRootCanvas>();
    // Follows kPictureOrder instead of the 60 used for the gauges, so changing kAfterCamera does
    // not move it.
    registry.Add<FollowTransform>().LateOrder(kPictureOrder);
    registry.Add<HitBlink>();
    registry.Add<HitRimBlink>();
    registry.Add<LampOutCanvas>();
    registry.Add<LevelUpIndicatorButton>();
    registry.Add<LevelUpIndicatorCanvas>().LateOrder(kAfterCamera);
    registry.Add<MonsterHPGauge>().LateOrder(kAfterCamera);
    registry.Add<PauseCanvas>();
    registry.Add<PauseCanvasListItem>();
    // Shares its order with the damage texts, the level-up indicator, the monster gauge and the
    // canvas below: a new value for the constant shifts all five together.
    registry.Add<PlayerGaugeCanvas>().LateOrder(kAfterCamera);
    registry.Add<PlayerIgnoreEvadeCanvas>().LateOrder(kAfterCamera);
    registry.Add<PlayerIndicatorCanvas>();
    registry.Add<ResultStage>();
    registry.Add<SkillSlotCanvas>();
    registry.Add<SkillSlotIcon>();
    registry.Add<StageRoad>();
    registry.Add<UnscaledTimeEffect>();
}
