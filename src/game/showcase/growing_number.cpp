/*
 * Shows a value with its coming gain, and lets the one run into the other. Show fixes the end
 * value and the gain in whole steps, Grow starts the countdown from that gain, so Show must come
 * first, and OnUpdate redraws both texts with what is left.
 */
#include "game/showcase/growing_number.h"

#include <cmath>

#include "data/text_format.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/basics/sound/sound_manager.h"

void GrowingNumber::Describe(Fields& fields) {
    fields.Add<&GrowingNumber::valueText, &GrowingNumber::gainText, &GrowingNumber::tweenAnimation>();
    fields.AddOptional<&GrowingNumber::rate>();
}

std::string GrowingNumber::Format(int steps) const {
    return FormatText(rate ? "{0:0.##}%" : "{0:N0}", {float(steps) / StepsOfOne()});
}

void GrowingNumber::Show(float before, float after) {
    // Both ends are rounded before subtracting. As a rate, 12.344 to 12.5 becomes 1234 to 1250,
    // and "12.34%" with "+0.16%" adds up to "12.5%".
    _after = int(std::lround(after * StepsOfOne()));
    _gain = _after - int(std::lround(before * StepsOfOne()));
    ShowStillToCome(_gain);
}

void GrowingNumber::ShowStillToCome(int gain) {
    valueText->object().SetActive(_after != gain);  // nothing yet is not shown
    valueText->text = Format(_after - gain);
    // A loss brings its own minus from Format.
    gainText->text = gain == 0 ? "" : gain < 0 ? Format(gain) : '+' + Format(gain);
}

void GrowingNumber::Highlight() {
    tweenAnimation->Restart();
    SoundManager::instance().PlaySFX("Number");
}

void GrowingNumber::OnUpdate() {
    if (_countDown.Update()) ShowStillToCome(_countDown.left());
}
