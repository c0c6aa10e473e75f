#pragma once
#include <memory>

#include "engine/render/texture.h"

/// A picture that is drawn, then sampled. Its contents are undefined when it is new or comes from the pool.
class RenderTexture final : public Texture {
public:
    /// Sides below 1 count as 1. Floating-point formats that the device cannot draw to become Rgba8.
    RenderTexture(int width, int height, int depthBits = 0, eTextureFormat format = eTextureFormat::Rgba8);

    int depthBits() const { return _depthBits; }

    void Bind(int unit) override;
    /// The following draws go into it, over its whole size.
    void BindTarget();
    /// Tells the driver that the depth is not needed any more; saves phones the copy.
    void DiscardDepth();

    /// What a device can draw to; the answer stays the same for a device.
    static bool CanDrawTo(eTextureFormat format);

private:
    void Create();

    int _depthBits;
    GlName _color = GlName::Texture();
    GlName _depth = GlName::Renderbuffer();
    GlName _target = GlName::Framebuffer();
};

using RenderTextureRef = std::shared_ptr<RenderTexture>;

/// Textures for a moment: taken, drawn, sampled and given back within a frame. Those that nobody took for some frames
/// are freed.
class RenderTexturePool final {
public:
    static RenderTextureRef Get(int width, int height, int depthBits = 0,
                                eTextureFormat format = eTextureFormat::Rgba8);
    static void Release(const RenderTextureRef& texture);
    /// Once a frame, after everything is drawn.
    static void EndFrame();
    static std::size_t size();
};
