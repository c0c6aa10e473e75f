/*
 * Sets the transport and the scene builder before it asks for the load, so that both are there
 * when the scene is built.
 */
#include "game/start_game.h"

#include "engine/content/load.h"
#include "engine/core/scene.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/transport.h"

void StartGame(std::unique_ptr<Transport> backEnd) {
    PlayFabApiManager::SetTransport(std::move(backEnd));
    Scene::SetBuilder([] { Instantiate(LoadNow("MainScene")); });
    Scene::Load();
}
