/*
 * Runs the shown gold to a new price within 0.4 seconds: SetTargetPrice starts the run, OnUpdate
 * writes each step as text.
 */
#include "game/equip/equip_sell_ground.h"

#include "data/text_format.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"

namespace {

constexpr float kCountSeconds = 0.4f;

}  // namespace

void EquipSellGround::Describe(Fields& fields) {
    fields.Add<&EquipSellGround::goldValueText, &EquipSellGround::goldImageTweenAnimation>();
}

void EquipSellGround::OnEnabled() {
    _gold.Set(0);
    goldValueText->text = '0';
}

void EquipSellGround::SetTargetPrice(int price) {
    _gold.RunTo(float(price), kCountSeconds);
    goldImageTweenAnimation->Restart();
}

void EquipSellGround::OnUpdate() {
    // The cast drops the fraction, so 1234.9 is shown as 1,234 on the way.
    if (_gold.Update()) goldValueText->text = FormatText("{0:N0}", {int(_gold.value())});
}
