/*
 * Adds the component types of the drops to the registry that the caller hands in, with one Add per
 * type and the types in alphabetical order. The function keeps no state, so what it registers
 * depends on these lines alone.
 */
#include "game/drops/components.h"

#include "engine/core/registration.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_object.h"
#include "game/drops/drop_object_group.h"
#include "game/drops/drop_processor.h"
#include "game/drops/equip_prefab_info.h"
#include "game/drops/random_box_animator.h"
#include "game/drops/tool_blow.h"
#include "game/drops/tool_moment.h"
#include "game/drops/uncommon_drop_object.h"
#include "game/drops/worn_tools.h"

void AddDropComponents(ComponentRegistry& registry) {
    registry.Add<DropManager>();
    registry.Add<DropObject>();
    registry.Add<DropObjectGroup>();
    registry.Add<DropProcessor>();
    registry.Add<EquipPrefabInfo>();
    registry.Add<RandomBoxAnimator>();
    registry.Add<ToolBlow>();
    registry.Add<ToolMoment>();
    registry.Add<UncommonDropObject>();
    registry.Add<WornTools>();
}
