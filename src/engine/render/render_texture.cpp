/*
 * Makes textures that can be drawn to and lends them out from a pool shared by the whole program.
 * A RenderTexture creates its GL objects at the first Bind or BindTarget, so constructing one
 * reserves no picture memory yet. The pool hands out a free texture only if size, depth bits and
 * format are all equal, and makes a new one otherwise. A texture goes from Get through drawing and
 * sampling to Release, and EndFrame then counts how long it lies unused.
 */
#include "engine/render/render_texture.h"

#include <GLES3/gl3.h>

#include "engine/render/graphics_device.h"
#include "engine/render/texture_format.h"

namespace {

constexpr int kKeptFrames = 8;

struct Pooled {
    RenderTextureRef texture;
    bool taken = false;
    // Grows only while the texture is free, and starts again at 0 when it is taken.
    int idleFrames = 0;
};

std::vector<Pooled>& Pool() {
    static std::vector<Pooled> pool;
    return pool;
}

bool TryTarget(eTextureFormat format) {
    const unsigned texture = NewTexture(format, 4, 4);
    unsigned target = 0;
    int before = 0;
    // The target bound so far is put back afterwards, so that a question in the middle of drawing
    // does not redirect the draws that follow.
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glGenFramebuffers(1, &target);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    const bool complete = glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
    glBindFramebuffer(GL_FRAMEBUFFER, before);
    glDeleteFramebuffers(1, &target);
    glDeleteTextures(1, &texture);
    return complete;
}

}  // namespace

RenderTexture::RenderTexture(int width, int height, int depthBits, eTextureFormat format)
    : Texture(std::max(width, 1), std::max(height, 1), format), _depthBits(depthBits) {
    // Has to be settled before Create, which allocates with _format. Without a context a
    // floating-point format becomes Rgba8 here and stays so.
    if (!CanDrawTo(format)) _format = eTextureFormat::Rgba8;
}

bool RenderTexture::CanDrawTo(eTextureFormat format) {
    if (format == eTextureFormat::R8 || format == eTextureFormat::Rgba8) return true;
    static int s_context = 0;
    // -1 is not asked yet, 0 no, 1 yes. The format is the index, so a format with a value of 5 or
    // more needs a longer array.
    static std::array<int, 5> s_answers{};
    // Answers belong to one context; another context number throws them away.
    if (s_context != GraphicsDevice::context()) {
        s_context = GraphicsDevice::context();
        s_answers.fill(-1);
    }
    if (s_context == 0) return false;
    int& answer = s_answers[static_cast<std::size_t>(format)];
    if (answer < 0) answer = TryTarget(format) ? 1 : 0;
    return answer == 1;
}

void RenderTexture::Create() {
    _color.Set(NewTexture(_format, _width, _height));
    unsigned target = 0;
    glGenFramebuffers(1, &target);
    _target.Set(target);
    // Bind can get here while another target is being drawn to, so that one is bound again at the
    // end.
    int before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _color.Get(), 0);
    if (_depthBits > 0) {
        unsigned depth = 0;
        glGenRenderbuffers(1, &depth);
        _depth.Set(depth);
        glBindRenderbuffer(GL_RENDERBUFFER, depth);
        // 24 bits get a packed buffer with a stencil, 16 bits a plain depth buffer without one.
        const bool fine = _depthBits > 16;
        glRenderbufferStorage(GL_RENDERBUFFER, fine ? GL_DEPTH24_STENCIL8 : GL_DEPTH_COMPONENT16, _width, _height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, fine ? GL_DEPTH_STENCIL_ATTACHMENT : GL_DEPTH_ATTACHMENT,
                                  GL_RENDERBUFFER, depth);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, before);
}

void RenderTexture::Bind(int unit) {
    // The unit is chosen before Create, so that texture bindings made there do not disturb another
    // unit.
    glActiveTexture(GL_TEXTURE0 + unit);
    if (_color.IsNone()) Create();
    glBindTexture(GL_TEXTURE_2D, _color.Get());
}

void RenderTexture::BindTarget() {
    if (_color.IsNone()) Create();
    glBindFramebuffer(GL_FRAMEBUFFER, _target.Get());
    glViewport(0, 0, _width, _height);
}

void RenderTexture::DiscardDepth() {
    if (_depthBits == 0 || _target.IsNone()) return;
    // Names the stencil even for 16 bits, where there is none; GL ignores attachments that do not
    // exist.
    const std::array<unsigned, 2> depth{GL_DEPTH_ATTACHMENT, GL_STENCIL_ATTACHMENT};
    glBindFramebuffer(GL_FRAMEBUFFER, _target.Get());
    glInvalidateFramebuffer(GL_FRAMEBUFFER, int(depth.size()), depth.data());
}

RenderTextureRef RenderTexturePool::Get(int width, int height, int depthBits, eTextureFormat format) {
    // The same corrections as in the constructor. Without them a request for 0 x 50 would never
    // match the stored 1 x 50, and each call would add a texture.
    width = std::max(width, 1);
    height = std::max(height, 1);
    if (!RenderTexture::CanDrawTo(format)) format = eTextureFormat::Rgba8;
    for (Pooled& pooled : Pool()) {
        const RenderTexture& texture = *pooled.texture;
        if (!pooled.taken && texture.width() == width && texture.height() == height &&
            texture.depthBits() == depthBits && texture.format() == format) {
            pooled.taken = true;
            pooled.idleFrames = 0;
            return pooled.texture;
        }
    }
    Pool().push_back({std::make_shared<RenderTexture>(width, height, depthBits, format), true, 0});
    return Pool().back().texture;
}

void RenderTexturePool::Release(const RenderTextureRef& texture) {
    for (Pooled& pooled : Pool()) {
        // Textures that are not from the pool, and null, match no entry and change nothing.
        if (pooled.texture == texture) pooled.taken = false;
    }
}

void RenderTexturePool::EndFrame() {
    // The count rises only for free textures, since && stops at taken ones. With 8 kept frames a
    // texture goes at the ninth EndFrame after its release. Erasing drops just the pool's
    // reference; whoever still holds one keeps the texture alive.
    std::erase_if(Pool(), [](Pooled& pooled) { return !pooled.taken && ++pooled.idleFrames > kKeptFrames; });
}

std::size_t RenderTexturePool::size() {
    return Pool().size();
}
