/*
 * Completes the fade of a window at once if it opens within a few frames after another one has
 * closed.
 */
#include "game/basics/screens/modal_window.h"

#include <utility>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/tween_animation.h"

namespace {

constexpr int kFramesToOpen = 3;

}  // namespace

void ModalWindow::OnLateUpdate() {
    // With one closed in frame 100, a window seen here in frame 103 skips its fade, while one in
    // frame 104 plays it.
    if (!std::exchange(_isNew, false) || Time::frame() - s_closedAt > kFramesToOpen) return;
    if (auto* fade = Get<TweenAnimation>()) fade->Complete();
}

void ModalWindow::OnDisabled() {
    _shown = false;
    s_closedAt = Time::frame();
}
