/*
 * Adds up soft round specks in a grid of brightness values, then turns the grid into an opaque,
 * slightly warm RGBA texture. The dice start from a constant seed.
 */
#include "engine/render/frame/lens_dirt.h"

#include "engine/core/random.h"
#include "engine/render/texture.h"

namespace {

constexpr int kWidth = 144, kHeight = 256;
constexpr int kSpecks = 130;

}  // namespace

std::shared_ptr<Texture> MakeLensDirt() {
    Random dice(11);
    std::vector<float> light(kWidth * kHeight);
    for (int i = 0; i < kSpecks; ++i) {
        const Vec2 middle(dice.Range(0, kWidth), dice.Range(0, kHeight));
        const float radius = 2 + 15 * dice.Value() * dice.Value(), strength = dice.Range(0.08f, 0.4f);
        // Clipped to the grid, so a speck may hang over the border without writing outside the
        // vector.
        for (int y = std::max(int(middle.y - radius), 0); y < std::min(int(middle.y + radius) + 1, kHeight); ++y)
            for (int x = std::max(int(middle.x - radius), 0); x < std::min(int(middle.x + radius) + 1, kWidth); ++x) {
                const float away = glm::distance(middle, Vec2(x, y)) / radius;
                // A speck has half its strength at the centre, most (about 0.59 of it) a third of
                // the way out and nothing at the rim.
                if (away < 1) light[std::size_t(y * kWidth + x)] += strength * (0.5f + 0.5f * away) * (1 - away * away);
            }
    }
    std::vector<std::uint8_t> pixels;
    // Overlapping specks can add up to more than 1, which would not fit a byte without the clamp.
    for (const float value : light)
        pixels.insert(pixels.end(), {std::uint8_t(Clamp01(value) * 255), std::uint8_t(Clamp01(value) * 235),
                                     std::uint8_t(Clamp01(value) * 205), 255});
    auto texture = std::make_shared<ImageTexture>(kWidth, kHeight, eTextureFormat::Rgba8);
    texture->Update(pixels.data());
    return texture;
}
