/*
 * Shows a number beside the one it becomes, and plays the step between them. OnCreated keeps the
 * place where the current number was laid out; Show fills both texts and sets place and alpha from
 * it; Take compares the two texts to see whether there is a step at all. So OnCreated has to run
 * before Show, and Show before Take.
 */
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
    Show(std::to_string(current), std::to_string(next));
}

void LevelStep::Show(const std::string& current, const std::string& next) {
    currentText->text = current;
    nextText->text = next;
    const bool isStep = current != next;
    nextCanvasGroup->alpha = isStep ? 1 : 0;
    _currentRect->SetAnchoredPosition({isStep ? _defaultPosition.x : 0, _defaultPosition.y});
}

Routine LevelStep::Take() {
    constexpr float kMoveSeconds = 0.4f, kHighlightSeconds = 0.3f;
    if (currentText->text == nextText->text) co_return;
    currentText->text = nextText->text;
    nextCanvasGroup->alpha = 0;
    // The two places mirror each other around the middle: with the current number laid out at x =
    // -60, the new one starts at 60 and slides to 0.
    const Vec2 placeOfNext{-_defaultPosition.x, _defaultPosition.y};
    Tween::To<Vec2>(Ref<Object>(_currentRect), placeOfNext, {0, _defaultPosition.y}, kMoveSeconds,
                    [rect = _currentRect](const Vec2& place) { rect->SetAnchoredPosition(place); });
    co_await Seconds(kMoveSeconds);
    tweenAnimation->Restart();
    SoundManager::instance().PlaySFX("Number");
    co_await Seconds(kHighlightSeconds);
}
