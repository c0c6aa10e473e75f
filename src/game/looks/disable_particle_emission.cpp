/*
 * Stops the emission of an object's particle systems and switches the object off once no particle
 * is left. DisableEmission starts this, OnUpdate waits for the last particle, and OnEnabled turns
 * emission on again for the next use.
 */
#include "game/looks/disable_particle_emission.h"

#include "engine/core/scene_object.h"
#include "engine/render/effects/particle_system.h"

void DisableParticleEmission::DisableEmission(SceneObject& root, bool disableOnlyLoopParticle) {
    DisableParticleEmission& self = *root.GetOrAdd<DisableParticleEmission>();
    self._disableOnlyLoopParticle = disableOnlyLoopParticle;
    // Gathered before SetEmission(false), as the emission() test would pass over systems already
    // stopped.
    if (!self._collected) {
        std::vector<ParticleSystem*> systems;
        root.GetAllInChildren(systems);
        for (ParticleSystem* system : systems)
            if (system->emission()) self._systems.push_back(system);
        self._collected = true;
    }
    self.SetEmission(false);
    self._stopping = true;
}

void DisableParticleEmission::SetEmission(bool on) {
    for (const Ref<ParticleSystem>& system : _systems)
        if (system && (system->looping || !_disableOnlyLoopParticle)) system->SetEmission(on);
}

void DisableParticleEmission::OnEnabled() {
    SetEmission(true);
    _stopping = false;
}

void DisableParticleEmission::OnUpdate() {
    if (!_stopping) return;
    // Systems that are gone count as empty; with no systems the object goes off at the next
    // update.
    const bool alive = std::any_of(_systems.begin(), _systems.end(), [](const Ref<ParticleSystem>& system) {
        return system && system->particleCount() > 0;
    });
    if (!alive) object().SetActive(false);
}
