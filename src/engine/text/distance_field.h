#pragma once
#include <cstdint>
#include <vector>

/// A small picture of distances to an outline: 128 on it, 255 at `kSpread` texels inside, 0 as far outside. It can be
/// drawn crisp in any size and gives outlines and glows for nothing.
struct DistanceField {
    static constexpr int kSpread = 8;

    int width = 0, height = 0;
    /// From the point that the picture belongs to (a glyph's pen position) to its upper left corner, y upwards.
    int left = 0, top = 0;
    std::vector<std::uint8_t> texels;

    /// `coverage` is a grey picture of twice the size that is wanted, with rows of `pitch` bytes; every second of its
    /// texels, the first included, becomes one of the field. The field is larger by the spread on each side.
    static DistanceField FromCoverage(const std::uint8_t* coverage, int width, int height, int pitch);
};
