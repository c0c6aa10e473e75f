#include "game/showcase/growing_number.h"

#include "data/text_format.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/status_base.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"

void GrowingNumber::Describe(Fields& fields) {
    fields.Add<&GrowingNumber::valueText, &GrowingNumber::gainText, &GrowingNumber::tweenAnimation>();
    fields.AddOptional<&GrowingNumber::rate, &GrowingNumber::meaningText, &GrowingNumber::meaningId,
                       &GrowingNumber::isLife>();
}

std::string GrowingNumber::Format(float value) const {
    return FormatText(rate ? "{0:0.##}%" : "{0:N0}", {value});
}

void GrowingNumber::Show(float value, float gain) {
    _value = value;
    _gain = gain;
    ShowValue(value);
    gainText->text = gain < 0 ? Format(gain) : '+' + Format(gain);
    ShowMeaning();
}

void GrowingNumber::ShowMeaning() {
    if (!meaningText) return;
    const int percent = isLife ? StatusBase::PercentOfMaxHp(_gain) : StatusBase::PercentOfAttack(_gain);
    SetLocalizedText(meaningText, percent > 0 && !rate ? GetString(meaningId, percent) : "");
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
