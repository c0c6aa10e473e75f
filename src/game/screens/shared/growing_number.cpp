/*
 * Shows a number with a gain beside it and then counts the gain into the number. Show writes the
 * starting texts; after that OnUpdate rewrites both whenever _countDown reports a change, taking
 * what is left from the total.
 */
#include "game/screens/shared/growing_number.h"

#include "data/text_format.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"

void GrowingNumber::Describe(Fields& fields) {
    fields("valueText", &GrowingNumber::valueText)("gainText", &GrowingNumber::gainText);
    fields("tweenAnimation", &GrowingNumber::tweenAnimation);
}

void GrowingNumber::Show(float value, float gain) {
    _value = value;
    _gain = gain;
    valueText->text = FormatText("{0:N0}", {value});
    gainText->text = FormatText("+{0:N0}", {gain});
}

void GrowingNumber::Highlight() {
    tweenAnimation->Restart();
}

void GrowingNumber::OnUpdate() {
    if (!_countDown.Update()) return;
    const int left = _countDown.left();
    // With 100 and a gain of 30, 12 left gives "118" and "+12"; at 0 left the 130 stands alone.
    valueText->text = FormatText("{0:N0}", {_value + _gain - float(left)});
    gainText->text = left > 0 ? FormatText("+{0:N0}", {left}) : "";
}
