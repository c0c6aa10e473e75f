#pragma once
#include <vector>

#include "engine/core/component.h"

class ParticleSystem;

/// Ends a lasting effect gently: no new particles, and the object is switched off when the last one is gone.
class DisableParticleEmission final : public Component {
public:
    /// With `disableOnlyLoopParticle` a burst that has begun still plays out.
    static void DisableEmission(SceneObject& root, bool disableOnlyLoopParticle = false);

    void OnEnabled() override;
    void OnUpdate() override;

private:
    void SetEmission(bool on);

    std::vector<Ref<ParticleSystem>> _systems;  // those that emitted when the object was first stopped
    bool _collected = false;
    bool _disableOnlyLoopParticle = false;
    bool _stopping = false;
};
