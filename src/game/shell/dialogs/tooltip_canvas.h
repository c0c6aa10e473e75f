#pragma once
#include <vector>

#include "engine/core/instances.h"
#include "engine/core/math.h"

class Canvas;
class Rect;
class Text;

/// The one bubble that explains things. It hangs on the screen that asked for it and goes with the next tap.
class TooltipCanvas final : public SceneService<TooltipCanvas> {
public:
    static void Describe(Fields& fields);
    static Ref<SceneObject> Template();

    enum eDirection { Bottom, Top, LeftBottom, CharacterInfo, StoryInfo };

    // One for each direction.
    std::vector<Ref<SceneObject>> rootList;
    std::vector<Ref<Text>> tooltipTextList;
    std::vector<Ref<Rect>> tooltipTextRectTransform;
    float downScale = 0.2f;
    float startScale = 1.2f;
    float startAnimationDuration = 0.3f;

    /// Beside an object of a screen; width and offset in units of the interface.
    static void Show(bool show, eDirection direction = Bottom, const std::string& text = "", float textWidth = 0,
                     const Ref<SceneObject>& target = {}, const Vec2& offset = Vec2(0));
    static void Hide();

    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    void ShowTooltip(eDirection direction, const std::string& text, float textWidth, SceneObject& target,
                     const Vec2& offset);

    Ref<Canvas> _canvas;
    int _ignoreFrameCount = 0;
    int _currentIndex = 0;
};
