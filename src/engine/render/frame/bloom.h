#pragma once
#include <glm/vec2.hpp>
#include <memory>

#include "engine/render/render_texture.h"

class Material;

/// Finishes the picture of a scene: what is brighter than white glows, edges are smooth, and the colours are those of
/// the screen. The quality of the moment decides which of it is done.
class Bloom final {
public:
    // Of linear light.
    float threshold = 1.82f;
    float brightnessMax = 5;  // what is brighter glows no more than this
    float intensity = 0.5f;
    /// How much of the glow shows dirt on the lens; 0: there is none.
    float dirtIntensity = 0;

    Bloom();
    ~Bloom();

    /// The bright parts, spread over `steps` sizes from this one on, each half of the one before. None while the
    /// quality has no glow. To be given back to the pool.
    RenderTextureRef MakeGlow(const RenderTextureRef& scene, glm::ivec2 size, float steps);
    /// Into a picture, or to the screen when there is none; also without a glow.
    void Show(const RenderTextureRef& scene, const RenderTextureRef& glow, RenderTexture* target);

private:
    Material& material();

    std::unique_ptr<Material> _material;
};
