#include "engine/text/distance_field.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int kReach = 2 * DistanceField::kSpread;  // in the doubled picture

// Squared distances in 1/32. With 16 bits the compiler's vector code handles eight at once.
using Square = std::int16_t;
constexpr int kOne = 32;
constexpr Square kFar = 2 * kReach * kReach * kOne;

void TakeNearer(Square* out, const Square* in, int away, int count) {
    const Square more = static_cast<Square>(away * away * kOne);
    for (int k = 0; k < count; ++k) out[k] = std::min<Square>(out[k], static_cast<Square>(in[k] + more));
}

// For every second row, the squared distance from each texel to the nearest one that is 0: first along the columns,
// then along the rows. Straight loops over whole rows; far faster than clever ones here.
std::vector<Square> Spread(const std::vector<Square>& squares, int width, int height) {
    std::vector<Square> spread(width * height / 2, kFar), column(width);
    for (int y = 0; y < height; y += 2) {
        std::fill(column.begin(), column.end(), kFar);
        for (int other = std::max(0, y - kReach); other <= std::min(height - 1, y + kReach); ++other)
            TakeNearer(column.data(), &squares[other * width], y - other, width);
        Square* out = &spread[y / 2 * width];
        for (int shift = 0; shift <= kReach; ++shift) {
            TakeNearer(out + shift, column.data(), shift, width - shift);
            TakeNearer(out, column.data() + shift, shift, width - shift);
        }
    }
    return spread;
}

}  // namespace

DistanceField DistanceField::FromCoverage(const std::uint8_t* coverage, int width, int height, int pitch) {
    DistanceField field;
    field.width = (width + 1) / 2 + 2 * kSpread;
    field.height = (height + 1) / 2 + 2 * kSpread;
    const int wide = 2 * field.width, high = 2 * field.height;

    // A half covered texel lies on the outline itself.
    std::vector<Square> outside(wide * high, kFar), inside(wide * high, 0);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const float covered = coverage[y * pitch + x] / 255.f;
            if (covered <= 0) continue;
            const int at = (y + kReach) * wide + x + kReach;
            const float out = std::max(0.f, .5f - covered), in = std::max(0.f, covered - .5f);
            outside[at] = static_cast<Square>(out * out * kOne);
            inside[at] = covered >= 1 ? kFar : static_cast<Square>(in * in * kOne);
        }
    }
    outside = Spread(outside, wide, high);
    inside = Spread(inside, wide, high);

    field.texels.resize(field.width * field.height);
    for (int y = 0; y < field.height; ++y) {
        for (int x = 0; x < field.width; ++x) {
            const int at = y * wide + 2 * x;
            const float distance =
                (std::sqrt(float(inside[at])) - std::sqrt(float(outside[at]))) / std::sqrt(float(kOne));
            const float value = 128.5f + distance * 127 / kReach;
            field.texels[y * field.width + x] = static_cast<std::uint8_t>(std::clamp(value, 0.f, 255.f));
        }
    }
    return field;
}
