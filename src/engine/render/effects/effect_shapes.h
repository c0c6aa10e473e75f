#pragma once
#include <array>
#include <cstdint>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/math.h"

/// The soft shapes of decals, glows and particles, drawn without pictures. In the order of the shader "Effect".
enum class eEffectShape {
    Glow,
    Disc,
    Star,
    Streak,
    Dot,
    Flake,
    Ball,  // a shot: a third of its size is solid, the rest shines
    // From here on they cost more to draw.
    Warning,
    Crescent,
    Marker,
    Smoke,
    Lane,
    Cone,
    Pool,      // ground that hurts as long as one stands on it: thick, with bubbles
    Seething,  // and a burning crust that does
    Jet,       // a lane of water
    Wings,     // one along which somebody flies
    Chain,     // drags a chain
    Flames,    // burns
    Grains,    // or spills
    // Signs on the ground, of lines that are as thin on a large one as on a small one.
    Cog,
    Beams,
    Snowflake,
    Dial,
    Swirl,
    Cracks
};

/// Whether it leads along a way, whatever comes there.
constexpr bool IsLane(eEffectShape shape) {
    using enum eEffectShape;
    return shape == Lane || (shape >= Jet && shape <= Grains);
}

/// Whether its progress says how far it has filled, as that of a warning does.
constexpr bool FillsUp(eEffectShape shape) {
    using enum eEffectShape;
    return shape == Warning || shape == Cone || IsLane(shape);
}

/// Four bytes for a colour with alpha, as shaders read them.
using PackedColor = std::array<std::uint8_t, 4>;
PackedColor Pack(const Color& color);

/// A flat shape in space, as graphics memory has it.
struct EffectQuad {
    Vec3 center;
    /// From the middle to the right and to the upper edge.
    Vec3 across;
    Vec3 along;
    PackedColor color;
    float brightness;
    float shape;
    float progress;
    /// 0: its light is added to what is behind. 1: it covers that.
    float cover;
    /// Cones: how much of the time has passed. Others on the ground: the share of them that is free in their middle,
    /// or below 0 the angle of a fan as a part of 360 degrees.
    float filled = 0;
};

/// A corner of a line.
struct RibbonVertex {
    Vec3 position;
    PackedColor color;
    /// -1 on one edge, 1 on the other.
    float side;
    float brightness;
    float cover;
    /// 0: sharp edges. 1: fades from the middle on.
    float softness;
};
