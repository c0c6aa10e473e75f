/*
 * Walks the children with two countdowns: with 5 there and 2 lit, the first five show and the
 * first two of them glow. Before Open Water is reached none show.
 */
#include "game/lobby/sea_lights.h"

#include "engine/core/scene_object.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"

void SeaLights::OnEnabled() {
    const int heroes = int(PlayerData::instance().listCharacterData.size());
    int there = !OpenWater::IsReached() ? 0 : forLamps ? OpenWater::LastLamp() : heroes;
    int lit = forLamps ? OpenWater::Furthest() : OpenWater::CountLights();
    for (SceneObject* light : object().children()) {
        light->SetActive(there-- > 0);
        light->Find("Light")->SetActive(lit-- > 0);
    }
}
