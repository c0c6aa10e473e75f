#include "game/battle/gauges/damage_canvas.h"

#include "engine/core/game_time.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/widgets/image.h"

void DamageCanvas::Describe(Fields& fields) {
    fields.Add<&DamageCanvas::damageImage, &DamageCanvas::edges>();
}

void DamageCanvas::ShowDamageScreen(float duration) {
    _duration = _remainTime = duration;
    damageImage->color.a = kAlpha;
    edges->alpha = 1;
    object().SetActive(true);
}

void DamageCanvas::OnUpdate() {
    _remainTime -= Time::delta();
    const float left = Clamp01(_remainTime / _duration);
    damageImage->color.a = kAlpha * left;
    edges->alpha = left * left;
    if (_remainTime <= 0) object().SetActive(false);
}
