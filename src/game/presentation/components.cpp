#include "game/presentation/components.h"

#include "engine/core/component_type.h"
#include "game/presentation/disable_particle_emission.h"
#include "game/presentation/follow_transform.h"

void AddPresentationComponents(ComponentRegistry& registry) {
    registry.Add<DisableParticleEmission>("DisableParticleEmission");
    registry.Add<FollowTransform>("FollowTransform");
}
