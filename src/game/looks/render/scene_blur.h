#pragma once
#include "engine/render/render_texture.h"

class MobileBloom;

/// A soft copy of the scene for frosted panels, published for all materials. It is made anew only so often, also while
/// the game is paused.
class SceneBlur final {
public:
    /// The copy has one `divisor`th of the scene's size.
    SceneBlur(const char* globalTexture, int divisor);

    void Update(const RenderTextureRef& scene, MobileBloom& bloom, int iterations, float updateRate);
    /// Panels are tinted from now on.
    void Forget();

private:
    int _globalTexture;
    int _divisor;
    double _lastUpdate = -1;
    RenderTextureRef _texture;
};
