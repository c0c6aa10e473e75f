#pragma once
#include <cstddef>
#include <vector>

#include "engine/render/gl_name.h"

/// How a texture keeps its pixels.
enum class eTextureFormat {
    R8,
    Rgba8,
    /// Colours brighter than white in 32 bits; the picture of a scene before its bloom.
    R11G11B10F,
    Rgba16F,
    Depth16,
};

int BytesPerPixel(eTextureFormat format);

/// What shaders sample. See ImageTexture for pictures that come from memory, RenderTexture for those that are drawn.
class Texture {
public:
    virtual ~Texture() = default;

    int width() const { return _width; }
    int height() const { return _height; }
    eTextureFormat format() const { return _format; }

    /// Makes it readable by the sampler of that unit.
    virtual void Bind(int unit) = 0;

protected:
    Texture(int width, int height, eTextureFormat format) : _width(width), _height(height), _format(format) {}

    int _width;
    int _height;
    eTextureFormat _format;
};

/// Pixels from memory. They are kept, since a phone may take the graphics memory away at any time; works without a
/// device too, so that atlases can be filled by tests.
class ImageTexture final : public Texture {
public:
    ImageTexture(int width, int height, eTextureFormat format);
    /// A colour table: red runs along x, green along y, blue along z.
    static ImageTexture Volume(int side);

    /// Replaces a part of the pixels; the rows stand packed, the first one is the bottom row.
    void Update(int x, int y, int width, int height, const void* pixels);
    /// Replaces all pixels.
    void Update(const void* pixels);

    void Bind(int unit) override;

private:
    void Upload();

    int _depth = 1;
    std::vector<std::byte> _pixels;
    /// Rows that graphics memory does not have yet.
    int _dirtyFrom = 0;
    int _dirtyTo = 0;
    GlName _name = GlName::Texture();
};
