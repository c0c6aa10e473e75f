/*
 * Animates the experience bar by timers that OnUpdate counts down. RefreshExpPercent swells the
 * bar and starts a fill that wraps at each level gained. When the fill ends, UpdateFill starts a
 * delay, and after it UpdateHeight lets the bar sink back to the height read in OnStart.
 */
#include "game/battle/gauges/lobby_exp_gauge.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"

namespace {

constexpr float ExpGaugeFillHeight = 20;  // about twice that of the bar at rest
constexpr float LevelUpExpFillTime = 0.75f;
constexpr float HeightLerpDelayTime = 1.25f;
constexpr float HeightLerpTime = 0.4f;
constexpr float kHeightLerpSpeed = 5;

}  // namespace

void LobbyExpGauge::Describe(Fields& fields) {
    using L = LobbyExpGauge;
    fields.Add<&L::levelText, &L::expGaugeSlider, &L::expGaugeImage, &L::expGaugeRectTransform, &L::expGaugeColorTween,
               &L::expGaugeEndPointImage>();
}

void LobbyExpGauge::OnStart() {
    // This has to be read while the bar is slim: after RefreshExpPercent has swollen it, 20 would
    // be taken for the height at rest.
    _defaultExpGaugeHeight = _currentExpGaugeHeight = expGaugeRectTransform->height();
    _defaultExpGaugeColor = expGaugeImage->color;
    expGaugeEndPointImage->object().SetActive(false);
}

void LobbyExpGauge::RefreshLevelText(int level) {
    const int maxLevel = BattleInstanceManager::instance().GetCachedGlobalConstantInt("MaxStageLevel");
    SetLocalizedText(levelText,
                     GetString("GameUI_Lv", level == maxLevel ? "<size=26>" + GetString("GameUI_LvMax") + "</size>"
                                                              : std::to_string(level)));
}

void LobbyExpGauge::RefreshExpPercent(float targetPercent, int levelUpCount) {
    levelText->object().SetActive(true);
    _targetPercent = targetPercent;
    _levelUpCount = levelUpCount;
    _fillRemainTime = LevelUpExpFillTime;
    // Each level gained adds one whole bar to the way. From 0.8 to 0.3 with one level gained it is
    // 0.3 - 0.8 + 1 = 0.5, so about 0.67 a second.
    _fillSpeed = (targetPercent - expGaugeSlider->value() + float(levelUpCount)) / LevelUpExpFillTime;
    SetHeight(ExpGaugeFillHeight);
    expGaugeColorTween->Restart();
    // The fade that the last fill left behind would otherwise go on pulling the end point to 0
    // during this one.
    Tween::KillAllOf(expGaugeEndPointImage);
    expGaugeEndPointImage->color.a = _defaultExpGaugeColor.a;
    expGaugeEndPointImage->object().SetActive(true);
}

void LobbyExpGauge::SetLevelExp(int level, float percent) {
    levelText->object().SetActive(true);
    RefreshLevelText(level);
    expGaugeSlider->SetValue(percent);
}

void LobbyExpGauge::OnUpdate() {
    LeavePlaceToBoss();
    UpdateFill();
    UpdateHeight();
}

/// Nobody learns a skill before he has fallen.
void LobbyExpGauge::LeavePlaceToBoss() {
    constexpr float kFades = 6;  // a second
    float& alpha = Need<CanvasGroup>().alpha;
    // A full change takes a sixth of a second, in either direction.
    alpha = MoveTowards(alpha, BossMonsterGaugeCanvas::IsShow() ? 0 : 1, Time::delta() * kFades);
}

void LobbyExpGauge::UpdateFill() {
    if (_fillRemainTime <= 0) return;
    _fillRemainTime -= Time::delta();
    float value = expGaugeSlider->value() + _fillSpeed * Time::delta();
    if (value >= 1 && _levelUpCount > 0) {
        // What lies beyond the full bar is carried over, so 1.02 goes on at 0.02 and the pace
        // stays even.
        value -= 1;
        --_levelUpCount;
    }
    expGaugeSlider->SetValue(value);
    if (_fillRemainTime > 0) return;

    _fillRemainTime = 0;
    // The steps of the frames rarely add up to the exact time, so the end is set outright.
    expGaugeSlider->SetValue(_targetPercent);
    expGaugeColorTween->Pause();
    expGaugeImage->color = _defaultExpGaugeColor;
    Tween::To<float>(expGaugeEndPointImage, expGaugeEndPointImage->color.a, 0, HeightLerpDelayTime,
                     [image = expGaugeEndPointImage](float alpha) { image->color.a = alpha; })
        .SetEase(eEase::OutQuad);
    _lerpHeightDelayRemainTime = HeightLerpDelayTime;
    // A shrinking still under way stops here and waits for the new delay.
    _lerpHeightRemainTime = 0;
}

void LobbyExpGauge::UpdateHeight() {
    if (_lerpHeightDelayRemainTime > 0) {
        _lerpHeightDelayRemainTime -= Time::delta();
        if (_lerpHeightDelayRemainTime > 0) return;
        _lerpHeightRemainTime = HeightLerpTime;
        expGaugeEndPointImage->object().SetActive(false);
    }
    if (_lerpHeightRemainTime <= 0) return;
    _lerpHeightRemainTime -= Time::delta();
    // Each frame takes a share of what is left, a twelfth at 60 frames a second, and so never
    // quite arrives. After 0.4 seconds about an eighth remains, which the last step takes at once.
    SetHeight(_lerpHeightRemainTime > 0
                  ? Lerp(_currentExpGaugeHeight, _defaultExpGaugeHeight, Time::delta() * kHeightLerpSpeed)
                  : _defaultExpGaugeHeight);
}

void LobbyExpGauge::SetHeight(float height) {
    _currentExpGaugeHeight = height;
    expGaugeRectTransform->SetHeight(height);
}
