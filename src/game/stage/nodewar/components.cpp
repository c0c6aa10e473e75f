/*
 * Makes the components of this folder known to the registry in one call. Three of them also get a
 * place in the late order: the two indicator canvases run at 40, and the exit area at
 * kPictureOrder. The others are added without one, so the registry's default holds for them.
 */
#include "game/stage/nodewar/components.h"

#include "engine/core/registration.h"
#include "game/stage/nodewar/node_war_boost_info_canvas.h"
#include "game/stage/nodewar/node_war_exit_area.h"
#include "game/stage/nodewar/node_war_ground.h"
#include "game/stage/nodewar/node_war_indicator_canvases.h"
#include "game/stage/nodewar/node_war_item.h"
#include "game/stage/nodewar/node_war_portal.h"
#include "game/stage/nodewar/node_war_result_canvas.h"
#include "game/stage/nodewar/node_war_safe_area.h"
#include "game/stage/nodewar/node_war_trap.h"

void AddNodeWarComponents(ComponentRegistry& registry) {
    constexpr int kAfterCamera = 40;  // as all callouts
    registry.Add<NodeWarBoostIndicatorCanvas>().LateOrder(kAfterCamera);
    registry.Add<NodeWarBoostInfoCanvas>();
    registry.Add<NodeWarEnterAgainIndicatorCanvas>().LateOrder(kAfterCamera);
    registry.Add<NodeWarExitArea>().LateOrder(kPictureOrder);
    registry.Add<NodeWarGround>();
    registry.Add<NodeWarItem>();
    registry.Add<NodeWarPortal>();
    registry.Add<NodeWarResultCanvas>();
    registry.Add<NodeWarSafeArea>();
    registry.Add<NodeWarTrap>();
}
