/*
 * Registers the component types of the Loft with the given ComponentRegistry: its ground, altars,
 * objects and portals, along with the indicator canvases that belong to the altars and the
 * objects.
 */
#include "game/equip/components.h"

#include "engine/core/registration.h"
#include "game/equip/loft/open_time_space_portal.h"
#include "game/equip/loft/time_space_altar.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/equip/loft/time_space_indicators.h"
#include "game/equip/loft/time_space_object.h"
#include "game/equip/loft/time_space_portal.h"

void AddLoftComponents(ComponentRegistry& registry) {
    registry.Add<OpenTimeSpacePortal>();
    registry.Add<TimeSpaceAltar>();
    registry.Add<TimeSpaceAltarIndicatorCanvas>();
    registry.Add<TimeSpaceGround>();
    registry.Add<TimeSpaceObject>();
    registry.Add<TimeSpaceObjectIndicatorCanvas>();
    registry.Add<TimeSpacePortal>();
}
