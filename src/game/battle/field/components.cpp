/*
 * Enters the component types of the field in the registry it is handed. Most are added plainly;
 * the three indicator canvases and the portal gauge also get the late order kAfterCamera.
 */
#include "game/battle/components.h"

#include "engine/core/registration.h"
#include "game/basics/frame_order.h"
#include "game/battle/field/environment_setting.h"
#include "game/battle/field/ground.h"
#include "game/battle/field/indicator_canvases.h"
#include "game/battle/field/node_war_trap.h"
#include "game/battle/field/on_off_collider_area.h"
#include "game/battle/field/portal.h"
#include "game/battle/field/portal_gauge.h"
#include "game/battle/field/position_flag.h"
#include "game/battle/field/power_source.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/field/trap.h"

void AddFieldComponents(ComponentRegistry& registry) {
    // Two of these canvases work out pixels from Camera::main() in OnLateUpdate. If they ran
    // before the camera had moved, they would stand where things were seen a frame ago.
    registry.Add<BossDescriptionObjectIndicatorCanvas>().LateOrder(kAfterCamera);
    registry.Add<DescriptionObjectIndicatorCanvas>().LateOrder(kAfterCamera);
    registry.Add<EnvironmentSetting>();
    registry.Add<Ground>();
    registry.Add<MultipleLineIndicatorCanvas>().LateOrder(kAfterCamera);
    registry.Add<NodeWarTrap>();
    registry.Add<OnOffColliderArea>();
    registry.Add<Portal>();
    registry.Add<PortalGauge>().LateOrder(kAfterCamera);
    registry.Add<PositionFlag>();
    registry.Add<PowerSource>();
    registry.Add<StageDataManager>();
    registry.Add<StageManager>();
    registry.Add<Trap>();
}
