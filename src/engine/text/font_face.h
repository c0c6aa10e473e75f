#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "engine/text/distance_field.h"

struct hb_font_t;

/// One typeface out of a font file: knows its letters, hands itself to the shaper and draws its glyphs.
class FontFace {
public:
    /// Glyphs are drawn into the atlas with this many texels to the em.
    static constexpr int kEmTexels = 48;

    /// `slanted` makes an italic out of a family that has none.
    static std::unique_ptr<FontFace> Open(const std::string& file, int index, bool slanted);
    ~FontFace();

    bool Has(char32_t letter) const;
    /// Its scale is `unitsPerEm`.
    hb_font_t* shaper() const;
    float unitsPerEm() const;

    DistanceField DrawGlyph(std::uint32_t glyph) const;
    std::uint64_t AtlasKey(std::uint32_t glyph) const { return std::uint64_t{_number} << 32 | glyph; }

private:
    struct Opened;
    explicit FontFace(std::unique_ptr<Opened> opened);

    std::unique_ptr<Opened> _opened;
    std::uint32_t _number;
};
