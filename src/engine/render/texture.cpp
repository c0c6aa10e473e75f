/*
 * Keeps pixels in memory and brings them to OpenGL when a texture is bound. Update changes only
 * the copy in memory and widens a range of dirty rows; Bind creates the texture if there is none
 * and uploads what is due. Filling therefore needs no device, and several updates between two
 * binds cost one upload.
 */
#include "engine/render/texture.h"

#include <GLES3/gl3.h>

#include <cstring>

#include "engine/render/texture_format.h"

int BytesPerPixel(eTextureFormat format) {
    switch (format) {
        case eTextureFormat::R8:
            return 1;
        case eTextureFormat::Rgba8:
            return 4;
        case eTextureFormat::R11G11B10F:
            return 4;
        case eTextureFormat::Rgba16F:
            return 8;
        case eTextureFormat::Depth16:
            return 2;
    }
    return 0;
}

// Layout and type describe the pixels in memory, so they must agree with BytesPerPixel: R11G11B10F
// is one packed 32-bit word, hence 4 bytes.
GlFormat ToGl(eTextureFormat format) {
    switch (format) {
        case eTextureFormat::R8:
            return {GL_R8, GL_RED, GL_UNSIGNED_BYTE};
        case eTextureFormat::Rgba8:
            return {GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE};
        case eTextureFormat::R11G11B10F:
            return {GL_R11F_G11F_B10F, GL_RGB, GL_UNSIGNED_INT_10F_11F_11F_REV};
        case eTextureFormat::Rgba16F:
            return {GL_RGBA16F, GL_RGBA, GL_HALF_FLOAT};
        case eTextureFormat::Depth16:
            return {GL_DEPTH_COMPONENT16, GL_DEPTH_COMPONENT, GL_UNSIGNED_SHORT};
    }
    return {};
}

// The storage is immutable, with a single level: size and format are fixed, and only the contents
// can change later.
unsigned NewTexture(eTextureFormat format, int width, int height, int depth) {
    // Bind and Upload choose the target by the same test. They must agree, since a texture name
    // belongs to the target it was first bound to.
    const unsigned target = depth > 1 ? GL_TEXTURE_3D : GL_TEXTURE_2D;
    unsigned name = 0;
    glGenTextures(1, &name);
    glBindTexture(target, name);
    if (depth > 1)
        glTexStorage3D(target, 1, ToGl(format).internal, width, height, depth);
    else
        glTexStorage2D(target, 1, ToGl(format).internal, width, height);
    for (const unsigned side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T, GL_TEXTURE_WRAP_R})
        glTexParameteri(target, side, GL_CLAMP_TO_EDGE);
    for (const unsigned filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(target, filter, GL_LINEAR);
    return name;
}

ImageTexture::ImageTexture(int width, int height, eTextureFormat format)
    : Texture(width, height, format),
      _pixels(static_cast<std::size_t>(width) * height * BytesPerPixel(format)),
      _dirtyTo(height) {}

ImageTexture ImageTexture::Volume(int side) {
    ImageTexture texture(side, side, eTextureFormat::Rgba8);
    texture._depth = side;
    // The constructor made one layer: side 16 has 1024 bytes, times 16 layers 16384.
    texture._pixels.resize(texture._pixels.size() * side);
    return texture;
}

// The rectangle must lie inside the texture, as nothing is clipped.
void ImageTexture::Update(int x, int y, int width, int height, const void* pixels) {
    const std::size_t size = BytesPerPixel(_format);
    const auto* from = static_cast<const std::byte*>(pixels);
    for (int row = 0; row < height; ++row) {
        const std::size_t to = (static_cast<std::size_t>(y + row) * _width + x) * size;
        std::memcpy(_pixels.data() + to, from + row * width * size, width * size);
    }
    // An empty range stands at 0 to 0, and taking its minimum would drag row 0 in. After an
    // upload, changing rows 40 to 49 gives 40 to 50; row 10 next makes it 10 to 50.
    _dirtyFrom = _dirtyTo > _dirtyFrom ? std::min(_dirtyFrom, y) : y;
    _dirtyTo = std::max(_dirtyTo, y + height);
}

void ImageTexture::Update(const void* pixels) {
    std::memcpy(_pixels.data(), pixels, _pixels.size());
    _dirtyFrom = 0;
    _dirtyTo = _height;
}

// Upload works on the bound texture of the active unit, so both are set first; a missing texture
// gets bound as NewTexture makes it.
void ImageTexture::Bind(int unit) {
    const unsigned target = _depth > 1 ? GL_TEXTURE_3D : GL_TEXTURE_2D;
    glActiveTexture(GL_TEXTURE0 + unit);
    if (!_name.IsNone()) glBindTexture(target, _name.Get());
    if (_name.IsNone() || _dirtyTo > _dirtyFrom) Upload();
}

void ImageTexture::Upload() {
    const GlFormat gl = ToGl(_format);
    const unsigned target = _depth > 1 ? GL_TEXTURE_3D : GL_TEXTURE_2D;
    if (_name.IsNone()) {
        _name.Set(NewTexture(_format, _width, _height, _depth));
        // New storage is empty, so all rows are due whatever was dirty before.
        _dirtyFrom = 0;
        _dirtyTo = _height;
    }
    // By default OpenGL expects rows to start at multiples of 4 bytes, which would skew an R8
    // picture 5 wide.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    // A volume goes up whole; the dirty rows only tell that something changed.
    if (_depth > 1) {
        glTexSubImage3D(target, 0, 0, 0, 0, _width, _height, _depth, gl.layout, gl.type, _pixels.data());
    } else {
        const std::byte* rows = _pixels.data() + static_cast<std::size_t>(_dirtyFrom) * _width * BytesPerPixel(_format);
        glTexSubImage2D(target, 0, 0, _dirtyFrom, _width, _dirtyTo - _dirtyFrom, gl.layout, gl.type, rows);
    }
    _dirtyFrom = _dirtyTo = 0;
}
