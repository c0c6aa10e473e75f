/*
 * Lets effects take hold of the pace, the camera, the light and the picture. Switching a `Moment`
 * on hands it to `MomentCamera::Play`, which copies its curves and decides there how much of it a
 * fight allows. `OnUpdate` then merges all that are playing and writes the result each frame, so
 * everything returns to normal once the list is empty.
 */
#include "game/battle/moment.h"

#include <utility>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/frame/render_quality.h"
#include "game/battle/battle_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/field/environment_setting.h"
#include "game/looks/render/post_effects.h"

namespace {

constexpr float kPaused = 0.05f;
constexpr float kLetGo = 0.4f;  // seconds in which a held moment ends
constexpr float kMostBlurInFights = 0.25f;
constexpr float kSplitInFights = 0.2f;  // of what there is without foes
constexpr int kPictureQuality = 3;      // below it two pictures more would be felt

}  // namespace

void Moment::Describe(Fields& fields) {
    fields.Add<&Moment::pace, &Moment::towards, &Moment::closer, &Moment::rush, &Moment::split, &Moment::onlyWhenOver,
               &Moment::holds, &Moment::light, &Moment::tint, &Moment::lightSeconds, &Moment::darkAtOnce>();
}

float Moment::duration() const {
    // The longest curve decides; a moment without `holds` ends with it.
    return std::max({pace.duration(), towards.duration(), closer.duration(), rush.duration(), split.duration()});
}

void Moment::OnEnabled() {
    if (MomentCamera::Exists()) MomentCamera::instance().Play(*this);
}

void MomentCamera::Play(const Moment& moment) {
    const bool fights = BattleManager::Exists() && BattleManager::instance().GetSpawnedMonsterCount() > 0;
    const bool calm = !moment.onlyWhenOver || !fights;
    // Blur is cut off and split is scaled: in a fight a rush of 0.6 shows as 0.25, a split of 0.5
    // as 0.1.
    const float clear = fights ? kMostBlurInFights : 1, whole = fights ? kSplitInFights : 1;
    if (moment.light < 1)
        EnvironmentSetting::SetGlobalLightIntensityRatio(moment.light, moment.lightSeconds, 8, moment.darkAtOnce);
    if (moment.tint != Color()) EnvironmentSetting::TintGlobalLight(moment.tint, moment.lightSeconds);
    _playing.push_back({calm ? moment.pace : Curve(), calm ? moment.towards : Curve(), calm ? moment.closer : Curve(),
                        moment.rush, moment.split, moment.transform().position(), &moment.object(), moment.holds,
                        moment.light < 1 && moment.lightSeconds == 0, clear, whole, 0, moment.duration()});
}

void MomentCamera::OnUpdate() {
    auto* rush = Get<RadialBlurEffect>();
    auto* split = Get<RGBSplitEffect>();
    float pace = 1, towards = 0, closer = 0, rushing = 0, splitting = 0;
    Vec3 place(0);
    // In a paused world the moments stand still; otherwise they run in real time, untouched by the
    // pace they set.
    const float seconds = Time::scale() < kPaused ? 0 : Time::unscaledDelta();
    for (Playing& moment : _playing) {
        moment.time += seconds;
        const bool goesOn =
            moment.holds ? moment.held && moment.held->activeInHierarchy() : moment.time <= moment.duration;
        if (!goesOn) {
            // The exchange gives the light back only once, though a held moment passes here in
            // every frame of its fading.
            if (std::exchange(moment.dims, false)) EnvironmentSetting::ResetGlobalLightIntensityRatio(4);
            // A held one fades over 0.4 seconds, losing a quarter in 0.1; any other is gone at
            // once.
            moment.fade = moment.holds ? moment.fade - seconds / kLetGo : 0;
            if (moment.fade <= 0) continue;
        }
        const auto at = [&](const Curve& curve) { return curve.Evaluate(moment.time) * moment.fade; };
        // Pace fades towards 1, not 0 as `at` would: 0.2 at half fade gives 0.6.
        if (!moment.pace.empty()) pace = std::min(pace, Lerp(1.f, moment.pace.Evaluate(moment.time), moment.fade));
        // Has to stand before the maximum is raised, or no moment would exceed it and the place
        // would never be set.
        if (at(moment.towards) > towards) place = moment.place;
        towards = std::max(towards, at(moment.towards));
        closer = std::max(closer, at(moment.closer));
        rushing = std::max(rushing, std::min(at(moment.rush), moment.mostBlur));
        splitting = std::max(splitting, at(moment.split) * moment.splits);
    }
    std::erase_if(_playing, [](const Playing& moment) { return moment.fade <= 0; });
    Time::SetPace(pace);
    if (auto* camera = Get<CustomFollowCamera>()) {
        if (towards > 0) camera->asidePlace = place;
        camera->asideShare = towards;
        camera->closer = closer;
    }
    // Zero also switches both effects off below.
    if (RenderQuality::level() < kPictureQuality) rushing = splitting = 0;
    if (rush) {
        rush->blurStrength = rushing;
        rush->SetEnabled(rushing > 0.02f);
    }
    if (split) {
        split->splitPower = splitting;
        split->SetEnabled(splitting > 0.05f);
    }
}
