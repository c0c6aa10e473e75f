#pragma once
#include <vector>

#include "engine/core/component.h"

class ParticleSystem;

/// Lets an effect run in real time while the world is slowed down, until it is used again.
class UnscaledTimeEffect final : public Component {
public:
    static void Unscaled(SceneObject& root);

    void OnEnabled() override { SetUnscaled(false); }

private:
    void SetUnscaled(bool unscaled);

    std::vector<Ref<ParticleSystem>> _listChangedParticleSystem;
};
