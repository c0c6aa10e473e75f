#include "engine/physics/components.h"

#include "engine/core/component_type.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"

void AddPhysicsComponents(ComponentRegistry& registry) {
    registry.Add<Body>("Body");
    registry.Add<BoxCollider>("BoxCollider");
    registry.Add<SphereCollider>("SphereCollider");
    registry.Add<CapsuleCollider>("CapsuleCollider");
    registry.Add<CharacterCollider>("CharacterCollider");
    registry.Add<MeshCollider>("MeshCollider");
}
