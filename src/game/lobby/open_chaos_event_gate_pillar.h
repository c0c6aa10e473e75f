#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class TweenAnimation;

/// Stands for the post of the lobby while the fog is shown for the first time. A touch shakes it.
class OpenChaosEventGatePillar final : public SceneInstance<OpenChaosEventGatePillar> {
public:
    static void Describe(Fields& fields);

    Ref<TweenAnimation> shakeTweenAnimation;
    Ref<SceneObject> baseParticleRootObject;
    Ref<SceneObject> touchParticleRootObject;

    void OnTouch();
};
