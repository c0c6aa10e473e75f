#include "game/stage/components.h"

#include "engine/core/component_type.h"
#include "game/battle/battle_manager.h"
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
    constexpr int kAfterCamera = 40;
    registry.Add<AddForceObject>("AddForceObject");
    registry.Add<BattleManager>("BattleManager");
    registry.Add<BossDescriptionObjectIndicatorCanvas>("BossDescriptionObjectIndicatorCanvas").LateOrder(kAfterCamera);
    registry.Add<ClearStageSubTrigger>("ClearStageSubTrigger");
    registry.Add<ClearStageTrigger>("ClearStageTrigger");
    registry.Add<DescriptionObjectIndicatorCanvas>("DescriptionObjectIndicatorCanvas").LateOrder(kAfterCamera);
    registry.Add<EnergyGaugeCanvas>("EnergyGaugeCanvas");
    registry.Add<EnvironmentSetting>("EnvironmentSetting");
    registry.Add<ForcePlaneRegister>("ForcePlaneRegister");
    registry.Add<GatePillar>("GatePillar");
    registry.Add<Ground>("Ground");
    registry.Add<MultipleLineIndicatorCanvas>("MultipleLineIndicatorCanvas").LateOrder(kAfterCamera);
    registry.Add<OnOffColliderArea>("OnOffColliderArea");
    registry.Add<OnOffColliderAreaSpawn>("OnOffColliderAreaSpawn");
    registry.Add<Portal>("Portal");
    registry.Add<PortalGauge>("PortalGauge").LateOrder(kAfterCamera);
    registry.Add<PortalSpawn>("PortalSpawn");
    registry.Add<PositionFlag>("PositionFlag");
    registry.Add<PowerSource>("PowerSource");
    registry.Add<ReturnScrollConfirmCanvas>("ReturnScrollConfirmCanvas");
    registry.Add<ReturnScrollInfoCanvas>("ReturnScrollInfoCanvas");
    registry.Add<ReturnScrollPoint>("ReturnScrollPoint");
    registry.Add<ReturnScrollPointIndicatorCanvas>("ReturnScrollPointIndicatorCanvas").LateOrder(kAfterCamera);
    registry.Add<RoadSign>("RoadSign");
    registry.Add<SpawnFlag>("SpawnFlag");
    registry.Add<StageDataManager>("StageDataManager");
    registry.Add<StageManager>("StageManager");
    registry.Add<StageTestCanvas>("StageTestCanvas");
    registry.Add<Trap>("Trap");
    AddChaosComponents(registry);
    AddNodeWarComponents(registry);
    AccountNews::energyChanged.Add([] {
        if (EnergyGaugeCanvas::Exists()) EnergyGaugeCanvas::instance().RefreshEnergy();
    });
}
