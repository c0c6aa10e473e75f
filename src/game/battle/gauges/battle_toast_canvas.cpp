#include "game/battle/gauges/battle_toast_canvas.h"

#include "game/battle/battle_manager.h"

Ref<SceneObject> BattleToastCanvas::Template() {
    return BattleManager::instance().battleToastCanvasPrefab;
}
