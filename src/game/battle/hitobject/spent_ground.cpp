#include "game/battle/hitobject/spent_ground.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/effects/soft_shape.h"

static constexpr float kSeconds = 0.8f;

void SpentGround::Follow(const SoftShape& burnt) {
    auto& grey = Need<SoftShape>();
    grey.shape = burnt.shape;
    grey.size = burnt.size;
    grey.progress = burnt.progress;
    grey.inner = burnt.inner;
    grey.order = burnt.order;
    transform().SetLocalScale(burnt.transform().scale());
    _left = kSeconds;
}

void SpentGround::OnUpdate() {
    _left -= Time::delta();
    Need<SoftShape>().color.a = Clamp01(_left / kSeconds);
    if (_left <= 0) object().SetActive(false);
}
