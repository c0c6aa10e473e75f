#pragma once
#include <cstdint>

#include "engine/ui/layout/area.h"

/// One shape, letter or picture of a graphic, in the graphic's own units. What `shape` means depends on the kind.
struct UiQuad {
    enum class eKind : std::uint8_t {
        Box,      // radius, edge width, width and strength of the shine below the upper edge
        Shadow,   // radius, softness
        Ring,     // thickness, start and length in turns, clockwise from the top
        Glyph,    // spread of the distance field, outline width, weight
        Picture,  // radius
    };

    eKind kind = eKind::Box;
    bool gray = false;
    Area area;
    /// What is drawn of it, for fills.
    Area part;
    Vec4 shape{0};
    /// Texels of the atlas: left, top, right, bottom.
    std::uint16_t texels[4] = {};
    Color top, bottom, edge;
};
