#pragma once
#include "engine/render/effects/ribbon.h"
#include "engine/render/scene/renderer.h"

/// The way that an object has come, fading behind it.
class TrailRenderer final : public EffectRenderer {
public:
    static void Describe(Fields& fields);

    /// Seconds after which a place is forgotten.
    float seconds = 0.3f;
    float startWidth = 0.2f;
    float endWidth = 0;
    Color startColor;
    Color endColor{1, 1, 1, 0};
    float brightness = 1.5f;
    float cover = 0;
    bool flat = false;
    /// Off: it grows no further and fades away.
    bool growing = true;

    /// Forgets the way so far: after the object was put somewhere else.
    void Clear() { _places.clear(); }
    int placeCount() const { return int(_places.size()); }

    void OnEnabled() override;
    void OnLateUpdate() override;
    void Draw(DrawList& list, const CameraView& view) override;

private:
    struct Place {
        Vec3 position;
        double since;
    };
    std::vector<Place> _places;  // the oldest first
    std::vector<RibbonPoint> _drawn;
};
