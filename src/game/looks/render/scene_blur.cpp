/*
 * Makes a small blurred copy of the scene and sets it as a global shader texture. The steps
 * between use pooled textures; only the finished picture goes into the texture that the object
 * owns, so materials can go on reading it between updates.
 */
#include "game/looks/render/scene_blur.h"

#include "engine/core/game_time.h"
#include "engine/render/material/blit.h"
#include "engine/render/material/material.h"
#include "engine/render/material/shader.h"
#include "engine/render/shader_property.h"
#include "game/looks/render/mobile_bloom.h"

SceneBlur::SceneBlur(const char* globalTexture, int divisor)
    : _globalTexture(ShaderPropertyId(globalTexture)), _divisor(divisor) {}

void SceneBlur::Update(const RenderTextureRef& scene, MobileBloom& bloom, int iterations, float updateRate) {
    // Without a texture there is no wait, so the first call, and the first after Forget, draws at
    // once.
    if (_texture && Time::unscaledNow() - _lastUpdate < updateRate) return;
    _lastUpdate = Time::unscaledNow();
    // With a divisor of 4, 1920 x 1080 becomes 480 x 270; a tiny scene still gets one pixel.
    const int width = std::max(scene->width() / _divisor, 1), height = std::max(scene->height() / _divisor, 1);
    if (!_texture || _texture->width() != width || _texture->height() != height)
        _texture = std::make_shared<RenderTexture>(width, height);

    static const MaterialRef s_gaussian = Material::Make("Hidden/GaussianBlur_Mobile");
    // Panels show it beside colours of the screen, so it has those as well.
    RenderTextureRef blurred = RenderTexturePool::Get(width, height);
    bloom.ShowPlain(scene, *blurred);
    // Each round gives back the texture it has read, so this loop holds no more than two. With 0
    // iterations the copy is only scaled down.
    for (int i = 0; i < iterations; ++i) {
        const RenderTextureRef next = RenderTexturePool::Get(width, height);
        Blit(blurred, next.get(), s_gaussian.get());
        RenderTexturePool::Release(blurred);
        blurred = next;
    }
    Blit(blurred, _texture.get());
    RenderTexturePool::Release(blurred);
    Shader::SetGlobalTexture(_globalTexture, _texture);
}

void SceneBlur::Forget() {
    if (std::exchange(_texture, nullptr)) Shader::SetGlobalTexture(_globalTexture, nullptr);
}
