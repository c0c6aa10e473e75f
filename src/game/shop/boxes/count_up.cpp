/*
 * Runs a text from +0 to an amount in 0.6 seconds of unscaled time and passes each whole number
 * shown to an optional listener.
 */
#include "game/shop/boxes/count_up.h"

#include "data/text_format.h"
#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "engine/ui/widgets/text.h"

void CountUp(const Ref<SceneObject>& group, const Ref<Text>& text, int amount, std::function<void(int)> also) {
    constexpr float kSeconds = 0.6f;
    group->SetActive(amount > 0);
    Tween::To<float>(text, 0, float(amount), kSeconds, [text, also = std::move(also)](float value) {
        text->text = FormatText("+{0:N0}", {int(value)});
        if (also) also(int(value));
    }).Unscaled();
}
