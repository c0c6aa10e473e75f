/*
 * Packs distance fields into one picture and finds them again by key. `Get` has `Place` reserve a
 * rectangle in a row of similar heights, copies the texels there and remembers the image; `Place`
 * also widens the dirty area that `TakeDirty` hands out. Once something finds no room, new keys
 * get null until `NewFrame` empties everything, so pointers from `Get` hold only until then.
 */
#include "engine/text/glyph_atlas.h"

#include <algorithm>
#include <cstring>

namespace {

constexpr int kFirstHeight = 512;
constexpr int kGap = 1;  // so that smooth sampling never reads a neighbour

}  // namespace

GlyphAtlas::GlyphAtlas() {
    Clear();
}

GlyphAtlas& GlyphAtlas::instance() {
    static GlyphAtlas atlas;
    return atlas;
}

void GlyphAtlas::Clear() {
    _images.clear();
    _rows.clear();
    // The height already reached is kept; only the first call starts from 512.
    _texels.assign(kWidth * std::max(kFirstHeight, height()), 0);
    _dirtyLeft = _dirtyTop = 0;
    _dirtyRight = kWidth;
    _dirtyBottom = height();
    _full = false;
}

// Emptying waits for this call because rectangles handed out during a frame must keep their texels
// until it is drawn.
void GlyphAtlas::NewFrame() {
    if (!_full) return;
    Clear();
    ++_generation;
}

const AtlasImage* GlyphAtlas::Get(std::uint64_t key, const std::function<DistanceField()>& make) {
    if (const auto known = _images.find(key); known != _images.end()) return &known->second;
    if (_full) return nullptr;

    const DistanceField field = make();
    AtlasImage image;
    // An empty field takes no room but is remembered too, so `make` does not run again for it.
    if (field.width > 0 && field.height > 0) {
        image = {Place(field.width, field.height), std::int16_t(field.left), std::int16_t(field.top)};
        if (image.rect.Empty()) {
            _full = true;
            return nullptr;
        }
        // `Place` may have moved `_texels`, so addresses are taken only after it.
        for (int y = 0; y < field.height; ++y)
            std::memcpy(&_texels[(image.rect.y + y) * kWidth + image.rect.x], &field.texels[y * field.width],
                        field.width);
    }
    return &_images.emplace(key, image).first->second;
}

// Into the row that wastes least, else into a new one below.
AtlasRect GlyphAtlas::Place(int width, int height) {
    Row* best = nullptr;
    for (Row& row : _rows) {
        // At most a quarter of the height is wasted: a field 40 high goes into rows of 40 to 50.
        const bool fits = row.height >= height && row.height <= height + height / 4 && row.used + width <= kWidth;
        if (fits && (!best || row.height < best->height)) best = &row;
    }
    if (!best) {
        const int y = _rows.empty() ? 0 : _rows.back().y + _rows.back().height + kGap;
        // The width is fixed, so doubling the texels only adds rows below and leaves older
        // rectangles where they are.
        if (width > kWidth || y + height > kMostHeight) return {};
        while (y + height > this->height()) _texels.resize(2 * _texels.size());
        best = &_rows.emplace_back(Row{y, height, 0});
    }
    const AtlasRect rect{std::uint16_t(best->used), std::uint16_t(best->y), std::uint16_t(width),
                         std::uint16_t(height)};
    best->used += width + kGap;

    // An empty area is all zeros and would pull the minimum to the corner, so it is turned inside
    // out first.
    if (_dirtyRight == _dirtyLeft) _dirtyLeft = kWidth, _dirtyTop = kMostHeight, _dirtyRight = _dirtyBottom = 0;
    _dirtyLeft = std::min<int>(_dirtyLeft, rect.x);
    _dirtyTop = std::min<int>(_dirtyTop, rect.y);
    _dirtyRight = std::max(_dirtyRight, rect.x + width);
    _dirtyBottom = std::max(_dirtyBottom, rect.y + height);
    return rect;
}

AtlasRect GlyphAtlas::TakeDirty() {
    const AtlasRect dirty{std::uint16_t(_dirtyLeft), std::uint16_t(_dirtyTop), std::uint16_t(_dirtyRight - _dirtyLeft),
                          std::uint16_t(_dirtyBottom - _dirtyTop)};
    _dirtyLeft = _dirtyTop = _dirtyRight = _dirtyBottom = 0;
    return dirty;
}
