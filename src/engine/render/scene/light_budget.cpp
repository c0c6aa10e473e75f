#include "engine/render/scene/light_budget.h"

#include <cmath>

#include "engine/render/scene/camera_view.h"

namespace {

/// How much of the picture one covers, as if it were a filled square.
class Shares {
public:
    explicit Shares(const CameraView& view) : _projection(view.viewProjection) {
        const Mat4 rows = glm::transpose(_projection);
        _scale = Length(Vec3(rows[0])) * Length(Vec3(rows[1]));
    }
    float Of(const EffectQuad& light) const {
        const Vec4 clip = _projection * Vec4(light.center, 1);
        if (clip.w <= 0 || std::max(std::abs(clip.x), std::abs(clip.y)) > clip.w) return 0;
        const float size = std::sqrt(SquaredLength(light.across) * SquaredLength(light.along));
        return std::min(size * _scale / (clip.w * clip.w), 1.f) * float(light.color[3]) / 255;
    }

private:
    const Mat4& _projection;
    float _scale;
};

/// Warm colours turn pale, so that red is left to danger.
void Fade(PackedColor& color, float strength, float pale) {
    constexpr std::array<float, 3> kPale{0.85f, 0.95f, 1};
    const float most = std::max({color[0], color[1], color[2]});
    const float warm = pale * float(std::max(color[0] - color[2], 0)) / std::max(most, 1.f);
    for (std::size_t i = 0; i < kPale.size(); ++i)
        color[i] = std::uint8_t(std::lerp(float(color[i]), most * kPale[i], warm));
    color[3] = std::uint8_t(float(color[3]) * strength);
}

}  // namespace

void KeepLightInBudget(std::span<EffectQuad> lights, std::span<RibbonVertex> lines, const CameraView& view,
                       float budget) {
    constexpr float kLarge = 0.004f, kPalest = 0.5f;
    const Shares shares(view);
    float sum = 0;
    for (const EffectQuad& light : lights) sum += shares.Of(light);
    if (sum <= budget) return;
    const float room = std::log2(budget / sum), pale = kPalest * (1 - budget / sum);
    for (EffectQuad& light : lights) {
        const float yields = std::min(shares.Of(light) / kLarge, 1.f) + Clamp01(light.progress);
        Fade(light.color, std::exp2(room * yields), pale);
    }
    for (RibbonVertex& corner : lines) Fade(corner.color, std::exp2(room), pale);
}
