#pragma once
#include "engine/core/instances.h"

class CanvasGroup;
class Text;

/// A short message that goes by itself, also while the game is paused.
class ToastCanvas final : public SceneService<ToastCanvas> {
public:
    static void Describe(Fields& fields);
    static Ref<SceneObject> Template();

    Ref<CanvasGroup> canvasGroup;
    Ref<Text> toastText;

    void ShowToast(const std::string& text, float remainTime = 2, float maxAlpha = 0.8f);

    void OnUpdate() override;

private:
    float _maxAlpha = 0;
    float _showRemainTime = 0;
};
