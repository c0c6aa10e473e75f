#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

class MeshRenderer;
class ParticleSystem;

/// Flakes, embers and smoke that rise from the surface of what burns up. The first one lies above the others.
class AshParticle final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<ParticleSystem> flakeParticleSystem;
    Ref<ParticleSystem> emberParticleSystem;
    Ref<ParticleSystem> smokeParticleSystem;

    /// `flakeMultiplier` is how much of it there is, 1 for a creature as large as a person.
    void SetParticleInfo(MeshRenderer& source, float flakeMultiplier, float duration);
    void Play();
};
