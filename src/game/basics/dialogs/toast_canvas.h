#pragma once
#include "engine/core/instances.h"
#include "game/basics/dialogs/notice_canvas.h"

/// A short message that goes by itself, also while the game is paused. It stands over the lowest buttons, or as much
/// higher as it takes to cover no words, also of what opens after it.
class ToastCanvas final : public SceneService<ToastCanvas, NoticeCanvas> {
public:
    void ShowToast(const std::string& text, float remainTime = 2, float maxAlpha = 0.8f);

    void OnUpdate() override;

private:
    void FindRoom();

    float _bottom = 0;  // 0: it has no place yet
};
