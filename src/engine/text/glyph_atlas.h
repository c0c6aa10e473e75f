#pragma once
#include <cstdint>
#include <functional>
#include <unordered_map>
#include <vector>

#include "engine/text/distance_field.h"

/// A rectangle of the atlas, in texels. Texels stay valid when the atlas grows, shares of its height would not.
struct AtlasRect {
    std::uint16_t x = 0, y = 0, width = 0, height = 0;

    bool Empty() const { return width == 0 || height == 0; }
};

/// Where a distance field lies, and where it belongs relative to its own point (a glyph's pen position), y upwards.
struct AtlasImage {
    AtlasRect rect;
    std::int16_t left = 0, top = 0;
};

/// The one picture that all glyphs and shapes of the interface are drawn from: one byte a texel, distance fields.
///
/// Who draws it calls `NewFrame` first, copies `TakeDirty` into its texture, and makes the texture anew when the height
/// has changed.
class GlyphAtlas {
public:
    static constexpr int kWidth = 2048;
    static constexpr int kMostHeight = 4096;

    static GlyphAtlas& instance();

    /// Draws it with `make` on its first use. None when the atlas is full: then it is emptied before the next frame.
    const AtlasImage* Get(std::uint64_t key, const std::function<DistanceField()>& make);
    /// Keys for shapes of the interface, which never meet those of glyphs.
    static std::uint64_t ShapeKey(std::uint32_t shape) { return std::uint64_t{1} << 63 | shape; }

    int height() const { return static_cast<int>(_texels.size()) / kWidth; }
    const std::uint8_t* texels() const { return _texels.data(); }
    /// What was drawn since the last call.
    AtlasRect TakeDirty();

    void NewFrame();
    /// Counts how often the atlas was emptied. Rectangles of an earlier generation are worthless.
    int generation() const { return _generation; }

private:
    struct Row {
        int y, height, used;
    };

    GlyphAtlas();
    AtlasRect Place(int width, int height);
    void Clear();

    std::unordered_map<std::uint64_t, AtlasImage> _images;
    std::vector<std::uint8_t> _texels;
    std::vector<Row> _rows;
    int _dirtyLeft = 0, _dirtyTop = 0, _dirtyRight = 0, _dirtyBottom = 0;
    int _generation = 0;
    bool _full = false;
};
