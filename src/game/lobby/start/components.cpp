/*
 * Registers the components that the start of the lobby is made of, from downloads and loading
 * cover to title and scene building. The caller's registry receives each type once.
 */
#include "game/lobby/components.h"

#include "engine/core/registration.h"
#include "game/lobby/start/download_manager.h"
#include "game/lobby/start/loading_canvas.h"
#include "game/lobby/start/lobby_download_canvas.h"
#include "game/lobby/start/lobby_only.h"
#include "game/lobby/start/main_scene_builder.h"
#include "game/lobby/start/title_canvas.h"

void AddStartComponents(ComponentRegistry& registry) {
    registry.Add<DownloadManager>();
    registry.Add<LoadingCanvas>();
    registry.Add<LobbyDownloadCanvas>();
    registry.Add<LobbyOnly>();
    registry.Add<MainSceneBuilder>();
    registry.Add<TitleCanvas>();
}
