/*
 * Switches the particle systems below an object to unscaled time. Enabling the object switches
 * them back, so Unscaled has to be called after that.
 */
#include "game/looks/unscaled_time_effect.h"

#include "engine/core/scene_object.h"
#include "engine/render/effects/particle_system.h"

void UnscaledTimeEffect::Unscaled(SceneObject& root) {
    UnscaledTimeEffect& self = *root.GetOrAdd<UnscaledTimeEffect>();
    if (self._listChangedParticleSystem.empty()) {
        std::vector<ParticleSystem*> systems;
        root.GetAllInChildren(systems);
        // Systems that ran unscaled from the start are left out, since SetUnscaled(false) would
        // put them on scaled time.
        for (ParticleSystem* system : systems)
            if (system->emission() && !system->unscaledTime) self._listChangedParticleSystem.push_back(system);
    }
    self.SetUnscaled(true);
}

void UnscaledTimeEffect::SetUnscaled(bool unscaled) {
    for (const Ref<ParticleSystem>& system : _listChangedParticleSystem)
        if (system) system->unscaledTime = unscaled;
}
