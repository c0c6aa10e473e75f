/*
 * Ties the switching on and off of a screen to the drag threshold and to StackCanvas, whose
 * answers tell a real opening or closing from being uncovered or covered.
 */
#include "game/basics/screens/lobby_screen.h"

#include "engine/core/scene.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/drag_threshold_controller.h"
#include "game/basics/screens/stack_canvas.h"

void LobbyScreen::Describe(Fields& fields) {
    fields.Add<&LobbyScreen::OnClickBackButton, &LobbyScreen::OnClickHomeButton>();
}

void LobbyScreen::OnClickBackButton() {
    object().SetActive(false);
}

void LobbyScreen::OnClickHomeButton() {
    SceneNews::home();
}

void LobbyScreen::OnEnabled() {
    DragThresholdController::instance().ApplyUIDragThreshold();
    // OnClosed goes in as the pop action because Home finds a covered screen switched off already,
    // so that OnDisabled does not run for it again.
    if (!StackCanvas::Push(object(), false, {}, Bind([this] { OnClosed(); }))) OnOpened();
}

void LobbyScreen::OnDisabled() {
    // While the scene ends, neither service is asked and OnClosed is not called.
    if (Scene::ending()) return;
    DragThresholdController::instance().ResetUIDragThreshold();
    if (!StackCanvas::Pop(object())) OnClosed();
}
