/*
 * Raises and lowers one light with two tweens in a row, then switches the object off.
 */
#include "game/basics/dialogs/flash_canvas.h"

#include "engine/core/tween.h"
#include "engine/ui/canvas/canvas_group.h"

void FlashCanvas::Describe(Fields& fields) {
    fields.Add<&FlashCanvas::light>();
}

void FlashCanvas::OnCreated() {
    object().SetActive(false);
}

void FlashCanvas::Flash(float alpha, float goesIn, float comesIn) {
    instance().object().SetActive(true);
    const Ref<CanvasGroup> light = instance().light;
    const auto fadeTo = [light](float to, float seconds) {
        return Tween::To<float>(light, light->alpha, to, seconds, [light](float now) { light->alpha = now; });
    };
    // Otherwise an older flash would go on writing the alpha, and its end would switch off the new
    // one. The new one starts from the alpha it finds.
    Tween::KillAllOf(light);
    fadeTo(alpha, comesIn).SetEase(eEase::InQuad).OnDone([=] {
        fadeTo(0, goesIn).SetEase(eEase::OutQuad).OnDone([] { instance().object().SetActive(false); });
    });
}
