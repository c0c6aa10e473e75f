#include "game/hero/level_step.h"

#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/basics/sound/sound_manager.h"

void LevelStep::Describe(Fields& fields) {
    fields
        .Add<&LevelStep::currentText, &LevelStep::nextText, &LevelStep::nextCanvasGroup, &LevelStep::tweenAnimation>();
}

void LevelStep::OnCreated() {
    _currentRect = currentText->Get<Rect>();
    _defaultPosition = _currentRect->anchoredPosition();
}

void LevelStep::Show(int current, int next) {
    currentText->text = std::to_string(current);
    nextText->text = std::to_string(next);
    nextCanvasGroup->alpha = 1;
    _currentRect->SetAnchoredPosition(_defaultPosition);
}

Routine LevelStep::Take() {
    constexpr float kFadeSeconds = 0.2f, kMoveSeconds = 0.4f, kHighlightSeconds = 0.3f;
    Tween::To<float>(Ref<Object>(nextCanvasGroup), 1, 0, kFadeSeconds,
                     [group = nextCanvasGroup](float alpha) { group->alpha = alpha; });
    co_await Seconds(kFadeSeconds);
    Tween::To<Vec2>(Ref<Object>(_currentRect), _defaultPosition, {0, _defaultPosition.y}, kMoveSeconds,
                    [rect = _currentRect](const Vec2& place) { rect->SetAnchoredPosition(place); });
    co_await Seconds(kMoveSeconds);
    currentText->text = nextText->text;
    tweenAnimation->Restart();
    SoundManager::instance().PlaySFX("Number");
    co_await Seconds(kHighlightSeconds);
}
