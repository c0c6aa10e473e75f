#pragma once
#include "engine/core/instances.h"

class CanvasGroup;
class Text;

/// Says for some time that the back end is about to be looked after.
class MaintenanceCanvas final : public SceneService<MaintenanceCanvas> {
public:
    static void Describe(Fields& fields);
    static Ref<SceneObject> Template();

    Ref<CanvasGroup> canvasGroup;
    Ref<Text> messageText;

    static void Show(bool show, const std::string& text = "", float remainTime = 0, float maxAlpha = 0);
    void ShowCanvas(const std::string& text, float remainTime, float maxAlpha);

    void OnUpdate() override;

private:
    float _maxAlpha = 0;
    float _showRemainTime = 0;
};
