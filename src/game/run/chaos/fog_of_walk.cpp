#include "game/run/chaos/fog_of_walk.h"

#include <algorithm>
#include <functional>

#include "engine/core/fields.h"
#include "engine/core/scene_object.h"
#include "game/account/contents_manager.h"
#include "game/account/player_data.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"

void FogOfWalk::Describe(Fields& fields) {
    fields.Add<&FogOfWalk::lights>();
}

/// Even and odd walks share no light. Which of theirs it is follows from the planned road, which outlives the program.
/// On Open Water each place has its own, in the order of a day.
void FogOfWalk::OnEnabled() {
    constexpr int kLampsOfPlace = 6;
    const StageManager& stage = StageManager::instance();
    const std::size_t road = std::hash<std::string>()(StageDataManager::instance().GetCachedMapData());
    const std::size_t chosen =
        ContentsManager::HasClearRoad(stage.playChapter)
            ? std::size_t(PlayerData::instance().purifyCount) % 2 + road % 2 * 2
            : road % lights.size() + std::size_t(std::max(0, stage.playStage - 1) / kLampsOfPlace);
    for (std::size_t i = 0; i < lights.size(); ++i) lights[i]->SetActive(i == chosen % lights.size());
}
