/*
 * Makes the Collider on its own object the shared planeCollider when it starts.
 */
#include "game/run/force_plane_register.h"

#include "engine/physics/collider.h"
#include "game/battle/battle_instance_manager.h"

void ForcePlaneRegister::OnStart() {
    BattleInstanceManager::instance().planeCollider = Get<Collider>();
}
