#pragma once
#include <cstdint>

#include "engine/ui/layout/area.h"

/// One shape, letter or picture of a graphic, in the graphic's own units. What `shape` means depends on the kind.
struct UiQuad {
    enum class eKind : std::uint8_t {
        Box,     // radius, edge width, width and strength of the shine below the upper edge
        Shadow,  // radius, softness
        Ring,    // thickness, start and length in turns, clockwise from the top
        Blur,    // radius; 1 in the last for the strong one. Shows what lies behind; the colour's alpha says how little
        Glyph,   // width of the distance field, outline as a part of it, weight
        Picture,  // radius
    };
    static constexpr bool IsShape(eKind kind) { return kind < eKind::Glyph; }

    eKind kind = eKind::Box;
    /// The colour of the graphic colours it too.
    bool tinted = true;
    Area area;
    Vec4 shape{0};
    /// Texels of the atlas: left, top, right, bottom.
    std::uint16_t texels[4] = {};
    Color top, bottom, edge{0, 0, 0, 0};
};
