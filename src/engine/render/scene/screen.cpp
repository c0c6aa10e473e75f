/*
 * Asks the current device for the picture's size at each call, and falls back on s_size if there
 * is none.
 */
#include "engine/render/scene/screen.h"

#include "engine/render/graphics_device.h"

namespace {
glm::ivec2 s_size{540, 960};
}

glm::ivec2 Screen::size() {
    const GraphicsDevice* device = GraphicsDevice::Current();
    // A device's side of 0 counts as 1, so that aspect() can divide by it.
    return device ? glm::max(device->size(), glm::ivec2(1)) : s_size;
}

float Screen::aspect() {
    return float(size().x) / float(size().y);
}

void Screen::SetSizeWithoutWindow(glm::ivec2 size) {
    s_size = size;
}
