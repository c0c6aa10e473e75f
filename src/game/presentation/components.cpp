#include "game/presentation/components.h"

#include "engine/core/component_type.h"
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

void AddRenderPath(ComponentRegistry& registry) {
    registry.Add<CameraBlurEffect>("CameraBlurEffect");
    registry.Add<CustomRenderer>("CustomRenderer");
    registry.Add<HueEffect>("HueEffect");
    registry.Add<LUT3DEffect>("LUT3DEffect");
    registry.Add<MobileBloom>("MobileBloom");
    registry.Add<NeedBlurObject>("NeedBlurObject");
    registry.Add<NeedGrabObject>("NeedGrabObject");
    registry.Add<RGBSplitEffect>("RGBSplitEffect");
    registry.Add<RadialBlurEffect>("RadialBlurEffect");
}

/// What templates carry to be livelier.
void AddUtilities(ComponentRegistry& registry) {
    registry.Add<CustomButtonAnimator>("CustomButtonAnimator");
    registry.Add<Effect25Controller>("Effect25Controller");
    registry.Add<EmissiveUpdater>("EmissiveUpdater");
    registry.Add<GlitchUpdater>("GlitchUpdater");
    registry.Add<HueChanger>("HueChanger");
    registry.Add<Moment>("Moment");
    registry.Add<MomentCamera>("MomentCamera");
    registry.Add<ObjectRotation>("ObjectRotation");
    registry.Add<PropertyCurve>("PropertyCurve");
    registry.Add<RandomRotate>("RandomRotate");
    registry.Add<Rotation>("Rotation");
    registry.Add<SaveScreenshot>("SaveScreenshot");
    registry.Add<TailAnimatorUpdater>("TailAnimatorUpdater");
    registry.Add<TransformScale>("TransformScale");
    registry.Add<UIObjRotation>("UIObjRotation");
    registry.Add<UVCurve>("UVCurve");
    registry.Add<UVCurveUI>("UVCurveUI");
    registry.Add<WindUpdater>("WindUpdater");
}

}  // namespace

void AddPresentationComponents(ComponentRegistry& registry) {
    AddRenderPath(registry);
    AddUtilities(registry);
    registry.Add<AshParticle>("AshParticle");
    registry.Add<BattleResultCanvas>("BattleResultCanvas");
    registry.Add<BattleToastCanvas>("BattleToastCanvas");
    registry.Add<BossMonsterChargingCanvas>("BossMonsterChargingCanvas");
    registry.Add<BossMonsterGaugeCanvas>("BossMonsterGaugeCanvas");
    registry.Add<ChangeMainColor>("ChangeMainColor");
    registry.Add<DamageCanvas>("DamageCanvas");
    registry.Add<DieDissolve>("DieDissolve");
    registry.Add<DisableParticleEmission>("DisableParticleEmission");
    registry.Add<EliteMonsterRim>("EliteMonsterRim");
    registry.Add<FloatingDamageText>("FloatingDamageText").LateOrder(kAfterCamera);
    registry.Add<FloatingDamageTextRootCanvas>("FloatingDamageTextRootCanvas");
    registry.Add<FollowTransform>("FollowTransform").LateOrder(kPictureOrder);
    registry.Add<HitBlink>("HitBlink");
    registry.Add<HitRimBlink>("HitRimBlink");
    registry.Add<LampOutCanvas>("LampOutCanvas");
    registry.Add<LevelUpIndicatorButton>("LevelUpIndicatorButton");
    registry.Add<LevelUpIndicatorCanvas>("LevelUpIndicatorCanvas").LateOrder(kAfterCamera);
    registry.Add<MonsterHPGauge>("MonsterHPGauge").LateOrder(kAfterCamera);
    registry.Add<PauseCanvas>("PauseCanvas");
    registry.Add<PauseCanvasListItem>("PauseCanvasListItem");
    registry.Add<PlayerGaugeCanvas>("PlayerGaugeCanvas").LateOrder(kAfterCamera);
    registry.Add<PlayerIgnoreEvadeCanvas>("PlayerIgnoreEvadeCanvas").LateOrder(kAfterCamera);
    registry.Add<PlayerIndicatorCanvas>("PlayerIndicatorCanvas");
    registry.Add<ResultStage>("ResultStage");
    registry.Add<SkillSlotCanvas>("SkillSlotCanvas");
    registry.Add<SkillSlotIcon>("SkillSlotIcon");
    registry.Add<StageRoad>("StageRoad");
    registry.Add<UnscaledTimeEffect>("UnscaledTimeEffect");
}
