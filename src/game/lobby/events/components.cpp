/*
 * Registers the component types of the lobby's events with the registry it is given, one Add call
 * for each type. A new component of this folder needs its own call here to become known to that
 * registry.
 */
#include "game/lobby/components.h"

#include "engine/core/registration.h"
#include "game/lobby/events/cumulative_event_canvas.h"
#include "game/lobby/events/cumulative_event_equip_info_canvas.h"
#include "game/lobby/events/cumulative_event_image_prefab_info.h"
#include "game/lobby/events/cumulative_event_list_item.h"
#include "game/lobby/events/event_board_indicator_canvas.h"
#include "game/lobby/events/gift_rule.h"

void AddLobbyEventComponents(ComponentRegistry& registry) {
    registry.Add<CumulativeEventCanvas>();
    registry.Add<CumulativeEventEquipInfoCanvas>();
    registry.Add<CumulativeEventImagePrefabInfo>();
    registry.Add<CumulativeEventListItem>();
    registry.Add<EventBoardIndicatorCanvas>();
    registry.Add<GiftRule>();
}
