#pragma once
#include "engine/core/instances.h"
#include "game/basics/dialogs/notice_canvas.h"

/// Says for some time that the back end is about to be looked after.
class MaintenanceCanvas final : public SceneService<MaintenanceCanvas, NoticeCanvas> {
public:
    static void Show(bool show, const std::string& text = "", float remainTime = 0, float maxAlpha = 0);
};
