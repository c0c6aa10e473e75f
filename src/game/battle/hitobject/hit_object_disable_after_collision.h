#pragma once
#include <vector>

#include "engine/core/component.h"

class Fields;
class ParticleSystem;

/// What a hit object no longer shows once it has struck something.
class HitObjectDisableAfterCollision final : public Component {
public:
    static void Describe(Fields& fields);

    /// It ends then; else it waits for the end of its life time.
    bool disableHitObjectAfterCollision = false;
    std::vector<Ref<SceneObject>> DeactivateObjectsAfterCollision;
    std::vector<Ref<ParticleSystem>> DisableParticlesAfterCollision;
};
