/*
 * Registers the perk components with the engine's registry; the canvas also gets the late order
 * kAfterCamera, which the other two do without.
 */
#include "game/battle/components.h"

#include "engine/core/registration.h"
#include "game/basics/frame_order.h"
#include "game/battle/perks/level_pack_data_manager.h"
#include "game/battle/perks/level_up_indicator_button.h"
#include "game/battle/perks/level_up_indicator_canvas.h"

void AddPerkComponents(ComponentRegistry& registry) {
    registry.Add<LevelPackDataManager>();
    registry.Add<LevelUpIndicatorButton>();
    registry.Add<LevelUpIndicatorCanvas>().LateOrder(kAfterCamera);
}
