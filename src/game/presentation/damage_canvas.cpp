/*
 * Shows an image at full strength when told to, fades it out evenly and then switches its own
 * object off.
 */
#include "game/presentation/damage_canvas.h"

#include "engine/core/game_time.h"
#include "engine/ui/widgets/image.h"
#include "game/stage/battle_manager.h"

Ref<SceneObject> DamageCanvas::Template() {
    return BattleManager::instance().damageCanvasPrefab;
}

void DamageCanvas::Describe(Fields& fields) {
    fields("damageImage", &DamageCanvas::damageImage);
}

void DamageCanvas::ShowDamageScreen(float duration) {
    _duration = _remainTime = duration;
    damageImage->color.a = kAlpha;
    object().SetActive(true);
}

void DamageCanvas::OnUpdate() {
    _remainTime -= Time::delta();
    // With a duration of 0.5 and 0.3 left, alpha is 0.6 of kAlpha. The last step may go below
    // zero, hence the clamp.
    damageImage->color.a = kAlpha * Clamp01(_remainTime / _duration);
    if (_remainTime <= 0) object().SetActive(false);
}
