/*
 * Copies the pixels of the current target into memory, turned upright, and writes such pictures as
 * PNG.
 */
#include "engine/render/screenshot.h"

#include <GLES3/gl3.h>
#include <png.h>

#include <cstring>

// The place must lie inside the picture. In one 10 wide, pixel (2, 1) starts at byte (10 + 2) * 4
// = 48.
glm::ivec3 Picture::At(int x, int y) const {
    const unsigned char* pixel = pixels.data() + (static_cast<std::size_t>(y) * size.x + x) * 4;
    return {pixel[0], pixel[1], pixel[2]};
}

bool Picture::SavePng(const std::string& file) const {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = size.x;
    image.height = size.y;
    image.format = PNG_FORMAT_RGB;
    std::vector<unsigned char> opaque;
    opaque.reserve(pixels.size() / 4 * 3);
    // Alpha is left out, as viewers would show whatever the target held there as transparency.
    for (std::size_t i = 0; i + 3 < pixels.size(); i += 4) opaque.insert(opaque.end(), &pixels[i], &pixels[i + 3]);
    return png_image_write_to_file(&image, file.c_str(), 0, opaque.data(), 0, nullptr) != 0;
}

Picture ReadTarget(glm::ivec2 size) {
    Picture picture{size, std::vector<unsigned char>(static_cast<std::size_t>(size.x) * size.y * 4)};
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    // OpenGL counts rows from the bottom.
    const std::size_t row = static_cast<std::size_t>(size.x) * 4;
    // Rows swap in pairs from the outside in; with an odd height the middle one stays.
    for (int top = 0, bottom = size.y - 1; top < bottom; ++top, --bottom) {
        std::swap_ranges(&picture.pixels[top * row], &picture.pixels[top * row] + row, &picture.pixels[bottom * row]);
    }
    return picture;
}
