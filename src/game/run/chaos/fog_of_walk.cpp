#include "game/run/chaos/fog_of_walk.h"

#include <functional>

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"
#include "game/account/player_data.h"
#include "game/battle/field/stage_data_manager.h"

void FogOfWalk::Describe(Fields& fields) {
    fields.Add<&FogOfWalk::lights>();
}

/// Even and odd walks share no light. Which of theirs it is follows from the planned road, which outlives the program.
void FogOfWalk::OnEnabled() {
    const std::size_t road = std::hash<std::string>()(StageDataManager::instance().GetCachedMapData());
    const std::size_t chosen = std::size_t(PlayerData::instance().purifyCount) % 2 + road % 2 * 2;
    for (std::size_t i = 0; i < lights.size(); ++i) lights[i]->SetActive(i == chosen % lights.size());
}
