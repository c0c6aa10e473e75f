#include "game/showcase/growing_number.h"

#include "data/text_format.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/status_base.h"
#include "game/basics/sound/sound_manager.h"

namespace {

constexpr float kStepsOfRate = 100;  // in which it is counted

}  // namespace

void GrowingNumber::Describe(Fields& fields) {
    fields.Add<&GrowingNumber::valueText, &GrowingNumber::gainText, &GrowingNumber::tweenAnimation>();
    fields.AddOptional<&GrowingNumber::rate, &GrowingNumber::isLife>();
}

std::string GrowingNumber::Format(float value) const {
    return FormatText(rate ? "{0:0.##}%" : "{0:N0}", {value});
}

void GrowingNumber::Show(float value, float gain) {
    _value = value;
    _gain = gain;
    if (!rate && gain != 0)
        return ShowShare(isLife ? StatusBase::PercentOfMaxHp(gain) : StatusBase::PercentOfAttack(gain));
    ShowValue(value);
    gainText->text = gain == 0 ? "" : gain < 0 ? Format(gain) : '+' + Format(gain);
}

void GrowingNumber::ShowShare(int percent) {
    constexpr int kMany = 1000;  // "×24" says more than "+2,300%"
    ShowValue(0);
    gainText->text = percent >= kMany ? FormatText("×{0:N0}", {1 + float(percent) / 100})
                                      : FormatText(percent < 0 ? "{0}%" : "+{0}%", {percent});
}

void GrowingNumber::ShowValue(float value) {
    valueText->object().SetActive(value != 0);
    valueText->text = Format(value);
}

void GrowingNumber::Grow() {
    if (rate) _countDown.Start(_gain * kStepsOfRate);
}

void GrowingNumber::Highlight() {
    tweenAnimation->Restart();
    SoundManager::instance().PlaySFX("Number");
}

void GrowingNumber::OnUpdate() {
    if (!_countDown.Update()) return;
    const float left = float(_countDown.left()) / kStepsOfRate;
    ShowValue(_value + _gain - left);
    gainText->text = left > 0 ? '+' + Format(left) : "";
}
