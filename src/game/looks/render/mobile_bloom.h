#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/render/frame/bloom.h"

/// The glow of what is brighter than white, and the dirt on the lens that it shows. The light of each map says how much
/// there is of both.
///
/// The glow is taken from the scene before other effects change it, and laid over the picture at the end.
class MobileBloom final : public SceneInstance<MobileBloom> {
public:
    static void Describe(Fields& fields);

    /// Of half the screen.
    float RenderTextureResolutoinFactor = 0.5f;
    float bloomIntensity = 0.5f;
    // Where the white of the screen is 1.
    float bloomThreshold = 1.3f;
    float bloomBrightnessMax = 2.05f;  // what is brighter glows no more than this
    float DirtIntensity = 3;

    static eTextureFormat SupportedHdrFormat();
    void UpdateBloom(const RenderTextureRef& source);
    /// To the screen when there is no destination.
    void OnPostRenderAdditiveBloom(const RenderTextureRef& source, RenderTexture* destination);
    /// The same picture without its glow, for what is seen through frosted panels.
    void ShowPlain(const RenderTextureRef& source, RenderTexture& destination);

    /// What the dirt goes back to.
    void SaveDefaultDirtIntensity() { _defaultDirtIntensity = DirtIntensity; }
    /// With `useRefCount` it stays until everybody has reset it.
    void AdjustDirtIntensity(float adjust, bool useRefCount);
    void ResetDirtIntensity(bool useRefCount);

    void OnStart() override { SaveDefaultDirtIntensity(); }

private:
    Bloom _bloom;
    RenderTextureRef _finalBloom;
    float _defaultDirtIntensity = 3;
    int _adjustDirtIntensityRefCount = 0;
};
