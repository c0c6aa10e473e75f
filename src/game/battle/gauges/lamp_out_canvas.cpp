#include "game/battle/gauges/lamp_out_canvas.h"

#include "engine/core/scene_object.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/gauges/battle_toast_canvas.h"

void LampOutCanvas::Show() {
    instance().object().SetActive(true);
    BattleToastCanvas::instance().ShowToast(GetString("GameUI_ResultFallen"), 2);
}
