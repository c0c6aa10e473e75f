/*
 * Adds the components of the Far Flats to the registry that the caller hands over. Six keep the
 * default order; three ask for a place in the late update.
 */
#include "game/nodewar/components.h"

#include "engine/core/registration.h"
#include "game/basics/frame_order.h"
#include "game/nodewar/node_war_boost_info_canvas.h"
#include "game/nodewar/node_war_exit_area.h"
#include "game/nodewar/node_war_ground.h"
#include "game/nodewar/node_war_indicator_canvases.h"
#include "game/nodewar/node_war_item.h"
#include "game/nodewar/node_war_portal.h"
#include "game/nodewar/node_war_result_canvas.h"
#include "game/nodewar/node_war_safe_area.h"

void AddNodeWarComponents(ComponentRegistry& registry) {
    registry.Add<NodeWarBoostIndicatorCanvas>().LateOrder(kAfterCamera);
    registry.Add<NodeWarBoostInfoCanvas>();
    registry.Add<NodeWarEnterAgainIndicatorCanvas>().LateOrder(kAfterCamera);
    // The exit moves its arrow to the player in its late update, so its place among the late
    // updates decides which player position the arrow gets.
    registry.Add<NodeWarExitArea>().LateOrder(kPictureOrder);
    registry.Add<NodeWarGround>();
    registry.Add<NodeWarItem>();
    registry.Add<NodeWarPortal>();
    registry.Add<NodeWarResultCanvas>();
    registry.Add<NodeWarSafeArea>();
}
