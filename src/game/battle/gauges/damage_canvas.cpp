#include "game/battle/gauges/damage_canvas.h"

#include "engine/core/game_time.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/widgets/image.h"
#include "game/battle/battle_instance_manager.h"

namespace {

constexpr float kLeastWeight = 0.25f;
constexpr float kHeavy = 0.12f;  // of all health: the edges are as dark as they get

/// Among many foes he has to see the way out.
float Clearness() {
    constexpr float kFew = 2, kMany = 6, kLeast = 0.35f;
    const auto foes = float(BattleInstanceManager::instance().GetLiveMonsterList().size());
    return Lerp(1.f, kLeast, Clamp01((foes - kFew) / (kMany - kFew)));
}

}  // namespace

void DamageCanvas::Describe(Fields& fields) {
    fields.Add<&DamageCanvas::damageImage, &DamageCanvas::edges>();
}

void DamageCanvas::ShowDamageScreen(float duration, float lost) {
    const float left = object().activeSelf() ? edges->alpha : 0;
    _weight = std::max(left, Clearness() * Lerp(kLeastWeight, 1.f, Clamp01(lost / kHeavy)));
    _duration = _remainTime = duration;
    damageImage->color.a = kAlpha * _weight;
    edges->alpha = _weight;
    object().SetActive(true);
}

void DamageCanvas::OnUpdate() {
    _remainTime -= Time::unscaledDelta();  // a lifeline stops the fight at once, and all stayed dark
    const float left = Clamp01(_remainTime / _duration);
    damageImage->color.a = kAlpha * _weight * left;
    edges->alpha = _weight * left * left;
    if (_remainTime <= 0) object().SetActive(false);
}
