/*
 * Shows how full the crate is in two ways: a half circle that a tween fills, and a percentage that
 * two running numbers make up. _base is what the crate holds and _added what the picked tools
 * would bring. The gauge follows the base alone, while the text shows the sum. OnUpdate moves both
 * numbers on and rewrites the text as long as one of them runs.
 */
#include "game/shop/boxes/equip_reconstruct_ground.h"

#include <cmath>

#include "data/text_format.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"

namespace {

constexpr float kCountSeconds = 0.3f;
constexpr float kFillSeconds = 0.5f;
constexpr float kHalfCircle = 0.5f;
constexpr Color kNow{1, 0.914f, 0.722f}, kAfterwards{0.549f, 0.941f, 0.627f};

}  // namespace

void EquipReconstructGround::Describe(Fields& fields) {
    using E = EquipReconstructGround;
    fields.Add<&E::gaugeImage, &E::gaugeImageTweenAnimation, &E::chanceText, &E::greatSuccessTextObject>();
}

void EquipReconstructGround::OnEnabled() {
    greatSuccessTextObject->SetActive(false);
    ClearTargetValue();
}

void EquipReconstructGround::FillTo(float ratio, float seconds, float delay) {
    _tweenReferenceForGauge.Kill();
    const Ref<Image> gauge = gaugeImage;
    // The image is full at half its circle, so a ratio of 0.8 ends at a fill amount of 0.4. The
    // tween starts from the present amount, which is why SetBaseValue empties the gauge first.
    _tweenReferenceForGauge = Tween::To<float>(Ref<Object>(gauge), gauge->fillAmount(), ratio * kHalfCircle, seconds,
                                               [gauge](float amount) { gauge->SetFillAmount(amount); });
    _tweenReferenceForGauge.SetEase(eEase::OutQuad).Delay(delay);
}

void EquipReconstructGround::SetBaseValue(float ratio) {
    _base.Set(ratio);
    ShowChance();
    gaugeImage->SetFillAmount(0);
    FillTo(ratio, kFillSeconds, kCountSeconds);
    gaugeImageTweenAnimation->Restart();
}

void EquipReconstructGround::SetTargetValue(float value) {
    _added.RunTo(value, kCountSeconds);
}

void EquipReconstructGround::ClearTargetValue() {
    _added.Set(0);
    ShowChance();
}

void EquipReconstructGround::SetDeconstructResult(bool greatSuccess, float baseRatio) {
    FillTo(baseRatio, kCountSeconds, 0);
    _base.RunTo(baseRatio, kCountSeconds);
    greatSuccessTextObject->SetActive(false);  // its animation begins anew
    greatSuccessTextObject->SetActive(greatSuccess);
}

void EquipReconstructGround::ShowChance() {
    const float chance = 100 * std::min(1.0f, _base.value() + _added.value());
    // Rounded down, so 99.6 still reads 99%, but anything above zero reads at least 1%.
    chanceText->text = FormatText("{0:0}%", {chance > 0 ? std::max(1.0f, std::floor(chance)) : 0});
    chanceText->color = _added.value() > 0 ? kAfterwards : kNow;
}

void EquipReconstructGround::OnUpdate() {
    // Kept in a variable because || would skip the second Update while the first number runs.
    const bool isAdding = _added.Update();
    if (_base.Update() || isAdding) ShowChance();
}
