#pragma once
#include "engine/render/effects/ribbon.h"
#include "engine/render/scene/renderer.h"

/// Lightning between two objects: jagged, and another one every moment.
class BoltRenderer final : public EffectRenderer {
public:
    static void Describe(Fields& fields);

    /// Without a source it starts at its own object.
    Ref<SceneObject> source;
    Ref<SceneObject> destination;
    /// Only `Trigger` makes bolts.
    bool manual = false;
    /// Seconds between two bolts, and how long one is seen.
    float interval = 0.05f;
    float lifetime = 0.12f;
    float width = 0.1f;
    /// How far it strays, as a part of its length.
    float jitter = 0.12f;
    Color color{0.6f, 0.85f, 1, 1};
    float brightness = 2.5f;
    /// As in RibbonStyle: with it many bolts at one place stay lines.
    float cover = 0;

    void Trigger();
    int boltCount() const { return int(_bolts.size()); }

    void OnEnabled() override;
    void OnLateUpdate() override;
    void Draw(DrawList& list, const CameraView& view) override;

private:
    static constexpr int kPoints = 12;
    struct Bolt {
        Vec3 from, to;
        float age;
        std::array<Vec2, kPoints> strays;
    };

    std::vector<Bolt> _bolts;
    std::vector<RibbonPoint> _drawn;
    float _untilNext = 0;
};
