#include "game/basics/screens/modal_window.h"

#include <utility>

#include "engine/core/fields.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/tween_animation.h"

namespace {

constexpr int kFramesToOpen = 3;
constexpr float kDoubleClick = 0.3f;

}  // namespace

void ModalWindow::Describe(Fields& fields) {
    fields.Add<&ModalWindow::catcher>();
}

void ModalWindow::OnEnabled() {
    _shown = _isNew = true;
    _catchSeconds = kDoubleClick;
    catcher->SetActive(true);
}

void ModalWindow::OnLateUpdate() {
    if (_catchSeconds > 0 && (_catchSeconds -= Time::unscaledDelta()) <= 0) catcher->SetActive(false);
    if (!std::exchange(_isNew, false) || Time::frame() - s_closedAt > kFramesToOpen) return;
    if (auto* fade = Get<TweenAnimation>()) fade->Complete();
}

void ModalWindow::OnDisabled() {
    _shown = false;
    s_closedAt = Time::frame();
}
