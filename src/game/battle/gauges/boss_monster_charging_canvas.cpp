/*
 * Sets the slider of the charge and restarts the shake only on request, so a value can also be set
 * without motion.
 */
#include "game/battle/gauges/boss_monster_charging_canvas.h"

#include "engine/ui/widgets/slider.h"
#include "engine/ui/widgets/tween_animation.h"

void BossMonsterChargingCanvas::Describe(Fields& fields) {
    fields.Add<&BossMonsterChargingCanvas::chargingSlider, &BossMonsterChargingCanvas::shakeTween>();
}

void BossMonsterChargingCanvas::RefreshGauge(float ratio, bool useTween) {
    chargingSlider->SetValue(ratio);
    if (useTween) shakeTween->Restart();
}
