#include "game/rewards/components.h"

#include "engine/core/component_type.h"
#include "game/rewards/drop_manager.h"
#include "game/rewards/drop_object.h"
#include "game/rewards/drop_object_group.h"
#include "game/rewards/drop_processor.h"

void AddRewardsComponents(ComponentRegistry& registry) {
    registry.Add<DropManager>("DropManager");
    registry.Add<DropObject>("DropObject");
    registry.Add<DropObjectGroup>("DropObjectGroup");
    registry.Add<DropProcessor>("DropProcessor");
}
