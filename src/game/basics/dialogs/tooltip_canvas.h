#pragma once
#include <string>
#include <vector>

#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "engine/core/tween.h"

class Rect;
class Text;

/// The one bubble that explains things. It hangs on the screen that asked for it and goes with the next tap.
class TooltipCanvas final : public SceneService<TooltipCanvas> {
public:
    static void Describe(Fields& fields);

    /// Where the bubble stands, or what it is for.
    enum eDirection { Bottom, Top, LeftBottom, CharacterInfo, StoryInfo };

    // One for each direction. The root stands where the arrow points to.
    std::vector<Ref<SceneObject>> rootList;
    std::vector<Ref<Rect>> tooltipTextRectTransform;
    std::vector<Ref<Text>> tooltipTextList;
    float downScale = 0.2f;
    float startScale = 1.2f;
    float startAnimationDuration = 0.3f;

    /// Beside an object of a screen; width and offset in units of the interface.
    static void Show(bool show, eDirection direction = Bottom, const std::string& text = "", float textWidth = 0,
                     const Ref<SceneObject>& target = {}, const Vec2& offset = Vec2(0));
    static void Hide();

    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    void ShowAt(eDirection direction, const std::string& text, float textWidth, const Ref<SceneObject>& target,
                const Vec2& offset);
    void PopIn();
    void MoveBox(float toTheSide);

    int _currentIndex = 0;
    int _ignoreFrameCount = 0;
    Ref<SceneObject> _target;
    float _moved = 0;
    Tween _tween;
};
