/*
 * Switches on its canvas, made from the battle manager's prefab, and has the toast canvas show a
 * looked-up text for two seconds.
 */
#include "game/presentation/lamp_out_canvas.h"

#include "engine/core/scene_object.h"
#include "game/battle/battle_manager.h"
#include "game/presentation/battle_toast_canvas.h"
#include "game/shell/text/ui_string.h"

Ref<SceneObject> LampOutCanvas::Template() {
    return BattleManager::instance().lampOutPrefab;
}

void LampOutCanvas::Show() {
    instance().object().SetActive(true);
    BattleToastCanvas::instance().ShowToast(GetString("GameUI_ResultFallen"), 2);
}
