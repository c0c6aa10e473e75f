#pragma once
#include "engine/render/effects/effect_shapes.h"
#include "engine/render/scene/renderer.h"

/// One flat, soft shape: the shadow below a figure, a halo around a lamp, the warning where a blow will land. It lies
/// in the plane of its object's x and z axes, z being its top, or faces the camera.
class SoftShape final : public EffectRenderer {
public:
    static void Describe(Fields& fields);

    eEffectShape shape = eEffectShape::Glow;
    Color color;
    /// From the middle to the edges, in metres.
    Vec2 size{1, 1};
    /// Above 1 it glows.
    float brightness = 1;
    /// 0: its light is added to what is behind. 1: it covers that. More: it darkens that too, and is as strong on snow.
    float cover = 0;
    /// Warnings: how much of the time has passed. Cones: their angle as a part of 360 degrees. So is that of a burning
    /// crust, which then lies there like a fan of feathers.
    float progress = 0;
    /// Cones: how much of the time has passed.
    float filled = 0;
    /// Warnings and ground that hurts: the share of its size that is free in its middle, so that a ring is left.
    float inner = 0;
    bool facesCamera = false;
    /// Goes out with the lamps.
    bool lamp = false;
    /// Shapes on the ground: higher ones lie above lower ones, and above warnings from DrawList::kOverWarnings on.
    /// Below 0 they light the floor beside all warnings. Those that face the camera lie above all sparks and glows from
    /// 1 on, wherever they are.
    int order = 0;

    /// Warnings of all shapes: how much of the time has passed.
    void Fill(float part) { (shape == eEffectShape::Cone ? filled : progress) = part; }
    /// Whether a place on the ground lies in it.
    bool Covers(const Vec3& place) const;

    void Draw(DrawList& list, const CameraView& view) override;
};
