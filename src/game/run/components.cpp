/*
 * Makes the component types of a run known to the registry that is passed in. It keeps no state of
 * its own; a type's late order is set on the entry that Add() returns, and so concerns that type
 * alone.
 */
#include "game/run/components.h"

#include "engine/core/registration.h"
#include "game/basics/frame_order.h"
#include "game/run/add_force_object.h"
#include "game/run/chaos/chaos_purifier.h"
#include "game/run/chaos/chaos_purifier_confirm_canvas.h"
#include "game/run/chaos/fog_of_walk.h"
#include "game/run/chaos/full_chaos_select_canvas.h"
#include "game/run/clear_stage_trigger.h"
#include "game/run/energy_gauge_canvas.h"
#include "game/run/force_plane_register.h"
#include "game/run/gate_pillar.h"
#include "game/run/growth_since_walk.h"
#include "game/run/light_bearer_canvas.h"
#include "game/run/map_markers.h"
#include "game/run/pause_canvas.h"
#include "game/run/pause_canvas_list_item.h"
#include "game/run/player_indicator_canvas.h"
#include "game/run/result/battle_result_canvas.h"
#include "game/run/result/harvest.h"
#include "game/run/result/result_prize.h"
#include "game/run/result/result_stage.h"
#include "game/run/result/stage_road.h"
#include "game/run/result/tool_pair.h"
#include "game/run/return_scroll_canvases.h"
#include "game/run/return_scroll_point.h"
#include "game/run/road_sign.h"
#include "game/run/spawn_flag.h"
#include "game/run/stage_test_canvas.h"
#include "game/run/step_out_lesson.h"
#include "game/run/stolen_light.h"
#include "game/run/swap_canvas.h"
#include "game/run/told_nearby.h"

// A new component of the run needs its header included above and a line here. Add() names the type
// as a template argument, so a renamed or removed class shows up when this is compiled.
void AddRunComponents(ComponentRegistry& registry) {
    registry.Add<AddForceObject>();
    registry.Add<BattleResultCanvas>();
    registry.Add<ChaosPurifier>();
    registry.Add<ChaosPurifierConfirmCanvas>();
    // The late order is given for this canvas, ResultStage and ReturnScrollPointIndicatorCanvas;
    // the other types keep the registry's default.
    registry.Add<ChaosPurifierIndicatorCanvas>().LateOrder(kAfterCamera);
    // Shares clear_stage_trigger.h with ClearStageTrigger, yet needs its own line: registering one
    // type of a header does not bring in the other.
    registry.Add<ClearStageSubTrigger>();
    registry.Add<ClearStageTrigger>();
    registry.Add<EnergyGaugeCanvas>();
    registry.Add<ForcePlaneRegister>();
    // Types are added in the same way whether they declare Describe() for their fields, as
    // FogOfWalk does, or none, as ClearStageTrigger.
    registry.Add<FogOfWalk>();
    registry.Add<FullChaosSelectCanvas>();
    registry.Add<GatePillar>();
    registry.Add<GrowthSinceWalk>();
    registry.Add<Harvest>();
    registry.Add<LightBearerCanvas>();
    registry.Add<LightThief>();
    registry.Add<LooksIn>();
    registry.Add<OnOffColliderAreaSpawn>();
    registry.Add<PauseCanvas>();
    registry.Add<PauseCanvasListItem>();
    registry.Add<PlayerIndicatorCanvas>();
    registry.Add<PortalSpawn>();
    registry.Add<ResultPrize>();
    registry.Add<ResultStage>().LateOrder(kAfterCamera);
    registry.Add<ReturnScrollConfirmCanvas>();
    registry.Add<ReturnScrollInfoCanvas>();
    registry.Add<ReturnScrollPoint>();
    registry.Add<ReturnScrollPointIndicatorCanvas>().LateOrder(kAfterCamera);
    registry.Add<RoadSign>();
    registry.Add<SpawnFlag>();
    registry.Add<StageRoad>();
    registry.Add<StageTestCanvas>();
    registry.Add<StepOutLesson>();
    registry.Add<SwapCanvas>();
    registry.Add<ToldNearby>();
    registry.Add<ToolPair>();
    registry.Add<WaysideLamps>();
}
