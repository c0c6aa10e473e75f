#pragma once
#include "engine/core/instances.h"
#include "game/basics/dialogs/notice_canvas.h"

/// One banner for what the player has to know in a fight. A new text replaces the old one. It stands still with the
/// fight.
class BattleToastCanvas final : public SceneService<BattleToastCanvas, NoticeCanvas> {
public:
    /// The text as it is read, not its id.
    void ShowToast(const std::string& text, float remainTime, float maxAlpha = 1) {
        ShowCanvas(text, remainTime, maxAlpha);
    }
};
