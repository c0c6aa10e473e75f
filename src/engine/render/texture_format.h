#pragma once
#include "engine/render/texture.h"

/// The three words by which OpenGL knows a format. For source files that talk to it.
struct GlFormat {
    unsigned internal = 0;
    unsigned layout = 0;
    unsigned type = 0;
};

GlFormat ToGl(eTextureFormat format);
/// Without contents, smooth, and bound. Deeper than 1 it is a volume.
unsigned NewTexture(eTextureFormat format, int width, int height, int depth = 1);
