#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

/// The glow of what is brighter than white, and the dirt on the lens that it shows.
class MobileBloom final : public SceneInstance<MobileBloom> {
public:
    static void Describe(Fields& fields);

    float bloomThreshold = 1.3f;
    float bloomBrightnessMax = 1.5f;
    float DirtIntensity = 2;

    /// What the dirt goes back to.
    void SaveDefaultDirtIntensity();
    void AdjustDirtIntensity(float adjust, bool useRefCount);
    void ResetDirtIntensity(bool useRefCount);
};
