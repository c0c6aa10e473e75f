/*
 * Puts portals and collider areas from the BattleInstanceManager where the map has its markers.
 * PortalSpawn asks on each update until a battle exists and it holds a portal, while
 * OnOffColliderAreaSpawn fetches its area in OnStart. Both switch off what they hold when they are
 * disabled, and let go of it.
 */
#include "game/run/map_markers.h"

#include "engine/core/scene_object.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/on_off_collider_area.h"
#include "game/battle/field/portal.h"

void PortalSpawn::Describe(Fields& fields) {
    fields.Add<&PortalSpawn::targetTransform, &PortalSpawn::checkWall>();
}

/// Where a lifeline leads back to, the room stands before the battle that knows what a portal looks like.
void PortalSpawn::OnUpdate() {
    if (_portal || !BattleManager::Exists()) return;
    _portal = BattleInstanceManager::instance().GetCachedPortal(transform().position(), kNoRotation);
    _portal->targetPosition = targetTransform->transform.position();
    _portal->checkWall = checkWall;
}

void PortalSpawn::OnDisabled() {
    if (_portal) _portal->object().SetActive(false);
    // OnUpdate fetches a portal only while this is empty, so a marker that is enabled again gets
    // one again.
    _portal = nullptr;
}

void OnOffColliderAreaSpawn::OnStart() {
    _onOffColliderArea =
        BattleInstanceManager::instance().GetCachedOnOffColliderArea(transform().position(), kNoRotation);
}

void OnOffColliderAreaSpawn::OnDisabled() {
    if (_onOffColliderArea) _onOffColliderArea->object().SetActive(false);
    _onOffColliderArea = nullptr;
}
