#pragma once
#include "engine/core/fields.h"
#include "engine/core/random.h"
#include "engine/render/effects/effect_shapes.h"

/// Any value between two; templates write one number or [from, to].
struct FloatRange {
    float from = 0;
    float to = 0;

    FloatRange() = default;
    FloatRange(float both) : from(both), to(both) {}
    FloatRange(float low, float high) : from(low), to(high) {}
    float Draw(Random& dice) const { return from == to ? from : dice.Range(from, to); }
};

template <>
struct FieldType<FloatRange> {
    static void Read(FloatRange& field, const Json& value, FieldReader& reader);
};

/// Many at once, at a time after the start.
struct ParticleBurst {
    static void Describe(Fields& fields);
    float time = 0;
    int count = 10;
};

/// Where particles are born and which way they fly at first.
enum class eEmitFrom {
    Point,   // in all directions
    Sphere,  // outwards
    Cone,    // along z, up to `angle` aside
    Circle,  // outwards over the ground
    Box,     // along z
    Mesh,    // from the surface of a mesh, outwards
};

/// What templates say about the particles of a system. Lengths in metres, times in seconds, turns in degrees.
struct ParticleSettings {
    static void Describe(Fields& fields);

    eEmitFrom from = eEmitFrom::Cone;
    float radius = 0;
    float angle = 15;
    Vec3 box{1};

    FloatRange lifetime = 1;
    FloatRange speed = 1;
    FloatRange size = 0.1f;
    FloatRange turn = 0;
    FloatRange spin = 0;
    /// Downwards; below 0 they rise.
    float gravity = 0;
    /// The part of its speed that a particle loses in a second.
    float drag = 0;
    /// Added to every particle's way.
    Vec3 wind{0};

    /// Over its life.
    std::vector<Color> colors{{1, 1, 1, 1}, {1, 1, 1, 0}};
    /// Multiplied by the colour that the mesh has where they are born.
    bool paintedByMesh = false;
    Curve sizeOverLife;

    eEffectShape look = eEffectShape::Glow;
    /// Above 1 it glows.
    float brightness = 1.5f;
    /// 0: its light is added to what is behind. 1: it covers that.
    float cover = 0;
    /// Metres of length for each metre a second.
    float stretch = 0;
    /// Lies on the ground instead of facing the camera.
    bool flat = false;
};
