/*
 * Ties a lobby screen to the screen stack: enabling pushes it, disabling pops it, and where the
 * stack answers false, OnOpened or OnClosed is called directly.
 */
#include "game/lobby/lobby_screen.h"

#include "engine/core/scene.h"
#include "game/basics/screens/drag_threshold_controller.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/lobby/lobby_canvas.h"

void LobbyScreen::Describe(Fields& fields) {
    fields.Add<&LobbyScreen::OnClickBackButton, &LobbyScreen::OnClickHomeButton>();
}

void LobbyScreen::OnClickBackButton() {
    object().SetActive(false);
}

void LobbyScreen::OnClickHomeButton() {
    LobbyCanvas::Home();
}

void LobbyScreen::OnEnabled() {
    DragThresholdController::instance().ApplyUIDragThreshold();
    if (!StackCanvas::Push(object(), false, {}, Bind([this] { OnClosed(); }))) OnOpened();
}

void LobbyScreen::OnDisabled() {
    // At the end of the scene neither the drag threshold nor the stack is touched any more.
    if (Scene::ending()) return;
    DragThresholdController::instance().ResetUIDragThreshold();
    if (!StackCanvas::Pop(object())) OnClosed();
}
