#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"

class ParticleSystem;
class Renderer;

/// Lies over the chest of the lobby, and opens for the boxes that are revealed there.
class ChestShield final : public SceneInstance<ChestShield> {
public:
    static void Describe(Fields& fields);

    // Their material knows "_ActivationTime".
    Ref<Renderer> topRenderer;
    Ref<Renderer> bottomRenderer;
    std::vector<Ref<ParticleSystem>> particleSystemList;

    /// Closes or opens it.
    void Activate(bool active);

    void OnUpdate() override;

private:
    void WriteActivationTime();

    float _activationDir = 0;  // 1 closing, -1 opening
    float _activationTime = 1;
};
