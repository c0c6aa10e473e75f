#pragma once
#include <vector>

#include "engine/core/fields.h"
#include "engine/render/scene/renderer.h"

class HitObject;

/// Light that lies on the ground, or the warning of it: a sector around its forward that ends where walls stand.
class LightFan final : public EffectRenderer {
public:
    static void Describe(Fields& fields);

    Color color;
    float angle = 360;
    float radius = 1;
    /// A wave: the share of its radius from which on it shines.
    float inner = 0;
    /// Above 1 it glows.
    float brightness = 1;
    /// 0: its light is added to what is behind. 1: it covers that.
    float cover = 0;
    /// Warnings: how much of the time has passed. 1: it hurts.
    float filled = 1;
    /// What hangs in the air along it and ends there, too.
    Ref<SceneObject> stretched;

    /// How far it shines, direction by direction from left to right.
    const std::vector<float>& reach() const { return _reach; }
    /// In metres, as large as its object is now.
    float range() const;
    Vec3 Direction(std::size_t index) const;
    /// Whether it falls on a place: what stands in its way leaves a shadow.
    bool Covers(const Vec3& place) const;

    void OnLateUpdate() override;
    void Draw(DrawList& list, const CameraView& view) override;

private:
    static bool IsOut(const HitObject& beam);
    void DrawBand(DrawList& list, float from, float to, float strength) const;
    void LightShade(DrawList& list) const;

    std::vector<float> _reach;
};
