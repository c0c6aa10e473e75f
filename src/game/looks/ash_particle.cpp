/*
 * Binds three particle systems to the mesh that burns, with one duration and one rate for all, and
 * starts them through the flakes.
 */
#include "game/looks/ash_particle.h"

#include "engine/render/effects/particle_system.h"
#include "engine/render/scene/mesh_renderer.h"

void AshParticle::Describe(Fields& fields) {
    fields
        .Add<&AshParticle::flakeParticleSystem, &AshParticle::emberParticleSystem, &AshParticle::smokeParticleSystem>();
}

void AshParticle::SetParticleInfo(MeshRenderer& source, float flakeMultiplier, float duration) {
    for (const Ref<ParticleSystem>& system : {flakeParticleSystem, emberParticleSystem, smokeParticleSystem}) {
        system->EmitFrom(&source);
        system->duration = duration;
        system->rateMultiplier = flakeMultiplier;
    }
}

// Only the flakes are told to play; the settings made before apply.
void AshParticle::Play() {
    flakeParticleSystem->Play();
}
