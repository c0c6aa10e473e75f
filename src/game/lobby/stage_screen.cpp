/*
 * Hands the ground, the camera's pose and its field of view, all described as fields, to the stage
 * camera when the screen opens.
 */
#include "game/lobby/stage_screen.h"

#include "engine/core/scene_object.h"
#include "game/showcase/character_show_canvas_base.h"

// The fields of LobbyScreen come first, so this screen adds to them and does not replace them.
void StageScreen::Describe(Fields& fields) {
    LobbyScreen::Describe(fields);
    fields.Add<&StageScreen::groundPrefab, &StageScreen::infoCameraTransform, &StageScreen::infoCameraFov>();
}

void StageScreen::OnOpened() {
    _camera.Enter(groundPrefab, CharacterShowCanvasBase::rootOffsetPosition, infoCameraTransform, infoCameraFov);
}
