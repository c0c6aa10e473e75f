#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

class ParticleSystem;

/// What a hit object no longer shows once it has struck something.
class HitObjectDisableAfterCollision final : public Component {
public:
    static void Describe(Fields& fields) {
        fields("disableHitObjectAfterCollision", &HitObjectDisableAfterCollision::disableHitObjectAfterCollision);
        fields("DeactivateObjectsAfterCollision", &HitObjectDisableAfterCollision::DeactivateObjectsAfterCollision);
        fields("DisableParticlesAfterCollision", &HitObjectDisableAfterCollision::DisableParticlesAfterCollision);
    }

    /// It ends then; else it waits for the end of its life time.
    bool disableHitObjectAfterCollision = false;
    std::vector<Ref<SceneObject>> DeactivateObjectsAfterCollision;
    std::vector<Ref<ParticleSystem>> DisableParticlesAfterCollision;
};
