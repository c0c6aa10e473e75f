#include "game/lobby/sea_lights.h"

#include "engine/core/scene_object.h"
#include "game/account/open_water.h"

void SeaLights::OnEnabled() {
    int lit = OpenWater::CountWinners();
    for (SceneObject* light : object().children()) light->SetActive(lit-- > 0);
}
