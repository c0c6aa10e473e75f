#include "game/showcase/growing_number.h"

#include "data/text_format.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/basics/sound/sound_manager.h"

void GrowingNumber::Describe(Fields& fields) {
    fields.Add<&GrowingNumber::valueText, &GrowingNumber::gainText, &GrowingNumber::tweenAnimation>();
    fields.AddOptional<&GrowingNumber::rate>();
}

std::string GrowingNumber::Format(float value) const {
    return FormatText(rate ? "{0:0.##}%" : "{0:N0}", {value});
}

void GrowingNumber::Show(float value, float gain) {
    _value = value;
    _gain = gain;
    ShowValue(value);
    gainText->text = gain < 0 ? Format(gain) : '+' + Format(gain);
}

void GrowingNumber::ShowValue(float value) {
    valueText->object().SetActive(value != 0);
    valueText->text = Format(value);
}

void GrowingNumber::Highlight() {
    tweenAnimation->Restart();
    SoundManager::instance().PlaySFX("Number");
}

void GrowingNumber::OnUpdate() {
    if (!_countDown.Update()) return;
    const float left = float(_countDown.left()) / Steps();
    ShowValue(_value + _gain - left);
    gainText->text = left > 0 ? '+' + Format(left) : "";
}
