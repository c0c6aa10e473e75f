/*
 * Registers the components of a stage, those of its chaos and node war parts included, and links
 * the energy gauge to the account's news. A component whose picture depends on where the camera
 * ended up gets a late order; the rest keep the default.
 */
#include "game/stage/components.h"

#include "engine/core/component_type.h"
#include "game/battle/battle_manager.h"
#include "engine/core/registration.h"
#include "game/stage/add_force_object.h"
#include "game/stage/chaos/components.h"
#include "game/stage/clear_stage_trigger.h"
#include "game/stage/energy_gauge_canvas.h"
#include "game/stage/environment_setting.h"
#include "game/stage/force_plane_register.h"
#include "game/stage/gate_pillar.h"
#include "game/stage/ground.h"
#include "game/stage/indicator_canvases.h"
#include "game/stage/map_markers.h"
#include "game/stage/nodewar/components.h"
#include "game/stage/on_off_collider_area.h"
#include "game/stage/portal.h"
#include "game/stage/portal_gauge.h"
#include "game/stage/position_flag.h"
#include "game/stage/power_source.h"
#include "game/stage/return_scroll_canvases.h"
#include "game/stage/return_scroll_point.h"
#include "game/stage/road_sign.h"
#include "game/stage/spawn_flag.h"
#include "game/stage/stage_data_manager.h"
#include "game/stage/stage_manager.h"
#include "game/stage/stage_test_canvas.h"
#include "game/stage/trap.h"
#include "game/state/account_news.h"

// Callouts and gauges follow what has moved in this frame, and the camera: their late steps come after all others.
void AddStageComponents(ComponentRegistry& registry) {
    // The same number as in AddChaosComponents, which has a constant of its own: a change here has
    // to be made there too, or the callouts of the two no longer share one late step.
    constexpr int kAfterCamera = 40;
    registry.Add<AddForceObject>();
    registry.Add<BattleManager>();
    registry.Add<BossDescriptionObjectIndicatorCanvas>().LateOrder(kAfterCamera);
    registry.Add<ClearStageSubTrigger>();
    registry.Add<ClearStageTrigger>();
    registry.Add<DescriptionObjectIndicatorCanvas>().LateOrder(kAfterCamera);
    // Without a late order, unlike the portal's gauge: the listener at the end refreshes it when
    // the energy changes.
    registry.Add<EnergyGaugeCanvas>();
    registry.Add<EnvironmentSetting>();
    registry.Add<ForcePlaneRegister>();
    registry.Add<GatePillar>();
    registry.Add<Ground>();
    registry.Add<MultipleLineIndicatorCanvas>().LateOrder(kAfterCamera);
    registry.Add<OnOffColliderArea>();
    registry.Add<OnOffColliderAreaSpawn>();
    registry.Add<Portal>();
    // In the late group with the callouts, so that it is placed by this frame's camera and not by
    // that of the last one.
    registry.Add<PortalGauge>().LateOrder(kAfterCamera);
    registry.Add<PortalSpawn>();
    registry.Add<PositionFlag>();
    registry.Add<PowerSource>();
    registry.Add<ReturnScrollConfirmCanvas>();
    registry.Add<ReturnScrollInfoCanvas>();
    registry.Add<ReturnScrollPoint>();
    registry.Add<ReturnScrollPointIndicatorCanvas>().LateOrder(kAfterCamera);
    registry.Add<RoadSign>();
    registry.Add<SpawnFlag>();
    registry.Add<StageDataManager>();
    registry.Add<StageManager>();
    registry.Add<StageTestCanvas>();
    registry.Add<Trap>();
    // These two add to the same registry, so whoever calls AddStageComponents need not call them
    // as well.
    AddChaosComponents(registry);
    AddNodeWarComponents(registry);
    // The energy may change in a scene that has no gauge, so its existence is asked at each
    // change. Nothing is captured, which lets the listener outlive this function and the registry
    // reference.
    AccountNews::energyChanged.Add([] {
        if (EnergyGaugeCanvas::Exists()) EnergyGaugeCanvas::instance().RefreshEnergy();
    });
}
