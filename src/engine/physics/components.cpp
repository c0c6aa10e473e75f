/*
 * Makes the body and the five collider types known to the registry it is given, one call for each.
 */
#include "engine/physics/components.h"

#include "engine/core/registration.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"

void AddPhysicsComponents(ComponentRegistry& registry) {
    registry.Add<Body>();
    registry.Add<BoxCollider>();
    registry.Add<SphereCollider>();
    registry.Add<CapsuleCollider>();
    registry.Add<CharacterCollider>();
    registry.Add<MeshCollider>();
}
