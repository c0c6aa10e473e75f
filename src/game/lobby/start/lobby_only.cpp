/*
 * Switches off the listed lobby things from the back; OnDisabled takes each off the list, which
 * ends the loop.
 */
#include "game/lobby/start/lobby_only.h"

#include "engine/core/scene_object.h"

void LobbyOnly::HideAll() {
    while (!s_shown.empty()) s_shown.back()->object().SetActive(false);
}
