/*
 * Packs a colour into bytes, clamped and rounded: 0.5 becomes 128.
 */
#include "engine/render/effects/effect_shapes.h"

PackedColor Pack(const Color& color) {
    const auto pack = [](float value) { return std::uint8_t(Clamp01(value) * 255 + 0.5f); };
    return {pack(color.r), pack(color.g), pack(color.b), pack(color.a)};
}
