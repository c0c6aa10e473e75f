#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"

class CanvasGroup;
class Rect;
class Text;
class TweenAnimation;

/// A number and what it becomes, such as "5 › 6". When the step is taken, the new one alone moves to the middle, where
/// one that stays as it is stands from the beginning.
class LevelStep final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Text> currentText;
    Ref<Text> nextText;
    Ref<CanvasGroup> nextCanvasGroup;  ///< with the arrow
    Ref<TweenAnimation> tweenAnimation;

    void Show(int current, int next);
    void Show(const std::string& current, const std::string& next);
    /// Takes a second. Part of the routine of a screen.
    Routine Take();

    void OnCreated() override;

private:
    Vec2 _defaultPosition{0};
    Ref<Rect> _currentRect;
};
