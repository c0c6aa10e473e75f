/*
 * Estimates how much of the picture glowing quads and solid strikes cover, and thins them once the
 * sum passes a budget. KeepStrikesInBudget writes into the instances of the draw list and returns
 * a Crowding; handed to KeepLightInBudget, it lets the lights fade along with the strikes. Both
 * first add up all shares and only then change anything, since each one's loss depends on the
 * total. Lights are changed in place, so a second call on the same quads thins them again, while
 * strikes get their value anew.
 */
#include "engine/render/scene/light_budget.h"

#include <cmath>

#include "engine/render/scene/camera_view.h"
#include "engine/render/scene/draw_list.h"
#include "engine/render/scene/environment.h"

namespace {

/// How much of the picture one covers, as if it were a filled square.
class Shares {
public:
    explicit Shares(const CameraView& view) : _projection(view.viewProjection) {
        // The lengths of these two rows say how much clip x and y grow per metre, whichever way
        // the camera turns. With 60 degrees of height and half as much width they are 1.73 and
        // 3.46, so the scale is 6.
        const Mat4 rows = glm::transpose(_projection);
        _scale = Length(Vec3(rows[0])) * Length(Vec3(rows[1]));
    }
    float Of(const EffectQuad& light) const {
        const float size = std::sqrt(SquaredLength(light.across) * SquaredLength(light.along));
        // A half transparent light counts for half of its area.
        return Of(light.center, size) * float(light.color[3]) / 255;
    }
    float Of(const Vec3& center, float size) const {
        const Vec4 clip = _projection * Vec4(center, 1);
        // What has its centre behind the camera or outside the picture counts as nothing, even if
        // its edge reaches in.
        if (clip.w <= 0 || std::max(std::abs(clip.x), std::abs(clip.y)) > clip.w) return 0;
        // At a depth of 20 and a scale of 6, a size of 2 by 2 gives 4 * 6 / 400 = 0.06 of the
        // picture.
        return std::min(size * _scale / (clip.w * clip.w), 1.f);
    }

    const Mat4& projection() const { return _projection; }

private:
    // Only a reference: the view has to outlive this object.
    const Mat4& _projection;
    float _scale;
};

/// Shots, and what says how far something reaches, are none.
bool IsSpark(const EffectQuad& light) {
    // Rests on the order of eEffectShape: what stands before Ball is a spark, so a new shape has
    // to be put on the right side of it.
    return light.shape < float(eEffectShape::Ball);
}

/// As rings and signs do.
bool HasEdges(const EffectQuad& light) {
    return light.shape > float(eEffectShape::Ball) && light.shape != float(eEffectShape::Smoke);
}

/// How many sparks and glows lie on each other in each part of the picture. A large one counts twice: it hides more.
class Heaps {
public:
    Heaps(std::span<const EffectQuad> lights, const Shares& shares) : _shares(shares) {
        if (Environment::amidCrowd <= 0) return;
        for (const EffectQuad& light : lights)
            if (const int cell = CellOf(light); cell >= 0)
                _depths[std::size_t(cell)] += std::min(shares.Of(light) * kCells, 2.f);
    }
    /// Of this one, so that they hide no foe.
    float Left(const EffectQuad& light) const {
        // A heap of depth 6 in a full crowd leaves each of its sparks 1.2 / 6 = 0.2. Up to a depth
        // of 1.2 nothing is lost.
        constexpr float kMost = 1.2f;
        const int cell = Environment::amidCrowd > 0 ? CellOf(light) : -1;
        return cell < 0 ? 1 : std::min(kMost / (Environment::amidCrowd * _depths[std::size_t(cell)]), 1.f);
    }

private:
    static constexpr int kColumns = 9, kRows = 16, kCells = kColumns * kRows;

    int CellOf(const EffectQuad& light) const {
        if (!IsSpark(light)) return -1;
        const Vec4 clip = _shares.projection() * Vec4(light.center, 1);
        if (clip.w <= 0 || std::max(std::abs(clip.x), std::abs(clip.y)) >= clip.w) return -1;
        const Vec2 place = (Vec2(clip) / clip.w + 1.f) / 2.f;
        // Cells are numbered row by row. Rounding may make a place exactly 1, which without the
        // clamps would lie beyond the last row or column.
        return std::min(int(place.y * kRows), kRows - 1) * kColumns + std::min(int(place.x * kColumns), kColumns - 1);
    }

    const Shares& _shares;
    std::array<float, kCells> _depths{};
};

/// Warm colours turn pale, so that red is left to danger.
void Fade(PackedColor& color, float strength, float pale) {
    // The share of warmth is taken before the loop changes the colour. With `pale` 0.5, (255, 153,
    // 51) has a warmth of 0.5 * 204 / 255 = 0.4 and becomes about (239, 188, 132). Where blue is
    // at least as strong as red, the hue stays.
    constexpr std::array<float, 3> kPale{0.85f, 0.95f, 1};
    const float most = std::max({color[0], color[1], color[2]});
    const float warm = pale * float(std::max(color[0] - color[2], 0)) / std::max(most, 1.f);
    for (std::size_t i = 0; i < kPale.size(); ++i)
        color[i] = std::uint8_t(std::lerp(float(color[i]), most * kPale[i], warm));
    color[3] = std::uint8_t(float(color[3]) * strength);
}

/// 1 before the player's character, 0 where his surroundings end.
float ClosenessToHero(const Vec3& place, const CameraView& view) {
    constexpr float kAround = 2;
    if (Environment::openingRadius <= 0) return 0;
    const Vec3 away = place - Environment::openingPlace;
    // Measured across the picture only, so what is far before or behind him counts too. With a
    // radius of 1.35 it is 1 up to 1.35 metres, 0.5 at about 2 and 0 from 2.7 on.
    const Vec2 seen(glm::dot(away, view.right), glm::dot(away, view.up));
    return Clamp01(kAround - glm::length(seen) / Environment::openingRadius);
}

}  // namespace

void KeepLightInBudget(std::span<EffectQuad> lights, std::span<RibbonVertex> lines, const CameraView& view,
                       float budget, const Crowding& strikes) {
    constexpr float kLarge = 0.004f, kPalest = 0.5f, kShrinks = 0.3f, kWithEdges = 0.8f, kSparks = 0.55f;
    const float edgesLeft = 1 - kWithEdges * Environment::paleLights;
    const float sparksLeft = 1 - kSparks * Environment::paleLights;
    const Shares shares(view);
    float sum = 0;
    for (const EffectQuad& light : lights) sum += shares.Of(light);
    // Lights follow the strikes less strongly than these fade: where 0.25 of the strikes is left,
    // the lights keep 0.5. The tiny divisor serves an empty list.
    const float part = std::min(budget / std::max(sum, 1e-6f), std::sqrt(strikes.left)), crowd = strikes.aroundHero;
    if (part == 1 && crowd == 0 && std::max(Environment::amidCrowd, Environment::paleLights) == 0) return;
    const Heaps heaps(lights, shares);
    // In logarithms a power is a product: exp2(room * yields) is `part` to the power of `yields`.
    // A part of 0.25 gives a room of -2 and sparks of 0.66 times their size.
    const float room = std::log2(part), pale = kPalest * (1 - part), sparkSize = std::exp2(room * kShrinks);
    for (EffectQuad& light : lights) {
        // From 0 for what is small and new to 2 for what is large and nearly gone. It has to be
        // read before Fade and the shrinking change the light.
        const float yields = std::min(shares.Of(light) / kLarge, 1.f) + Clamp01(light.progress);
        const float clear = HasEdges(light) ? edgesLeft : IsSpark(light) ? sparksLeft : 1;
        const float left = heaps.Left(light) * clear * (1 - crowd * ClosenessToHero(light.center, view));
        Fade(light.color, std::exp2(room * yields) * left, pale);
        // The size of all others tells something, such as how far they reach, so they keep it.
        if (!IsSpark(light)) continue;
        light.across *= sparkSize;
        light.along *= sparkSize;
    }
    // Lines add nothing to the sum, but yield as a large new light does and as pale as rings.
    for (RibbonVertex& corner : lines)
        Fade(corner.color, std::exp2(room) * edgesLeft * (1 - crowd * ClosenessToHero(corner.position, view)), pale);
}

Crowding KeepStrikesInBudget(DrawList& list, const CameraView& view, float budget) {
    constexpr float kPart = 0.2f, kLarge = 0.015f, kLeast = 0.35f;  // solid things cover more than light does
    constexpr float kVolley = 0.03f, kCrowd = 0.3f, kThinnest = 0.7f, kAmidCrowd = 0.6f;
    const Shares shares(view);
    const auto shareOf = [&](const Mesh::Part& part, const SurfaceInstance& instance, Vec3& center) {
        Vec3 size(0);
        for (int row = 0; row < 3; ++row) {
            const Vec4& values = instance.rows[row];
            center[row] = glm::dot(values, Vec4(part.center, 1));
            // Adds up the squared length of each column, which is the squared scale along each
            // axis. The largest of them goes with the squared radius, so no root is needed.
            size += Vec3(values) * Vec3(values);
        }
        return shares.Of(center, part.radius * part.radius * std::max({size.x, size.y, size.z}));
    };
    float sum = 0, whole = 0, largest = 0, crowd = 0;
    const Vec4* last = nullptr;
    list.ForEachBehind([&](const Mesh::Part& part, const SurfaceInstance& instance) {
        Vec3 center;
        const float share = shareOf(part, instance, center);
        sum += share;
        // Equal rows one after another are parts of one mesh, and their shares are joined so that
        // `largest` is a whole strike.
        whole = last && std::equal(last, last + 3, instance.rows) ? whole + share : share;  // a mesh of several parts
        last = instance.rows;
        largest = std::max(largest, whole);
        crowd += share * ClosenessToHero(center, view);
    });
    const float most = 1 - kAmidCrowd * Environment::amidCrowd;
    // The largest one is left out of the sum, which is why a lone strike keeps all of itself.
    const float left = std::min(budget * kPart / std::max(sum - largest, 1e-6f), 1.f), room = std::log2(left);
    list.ForEachBehind([&](const Mesh::Part& part, SurfaceInstance& instance) {
        Vec3 center;
        const float yields = 0.4f + 0.6f * std::min(shareOf(part, instance, center) / kLarge, 1.f);
        // Holds what is taken away: 0 is whole, 255 gone. In a full crowd `most` is 0.4, still
        // above `kLeast` as the clamp requires, so even a lone strike gets about 153.
        instance.look.extra[1] = std::uint8_t(255 * (1 - std::clamp(std::exp2(room * yields), kLeast, most)));
    });
    // With a budget of 0.3 this starts when strikes near him cover 0.03 of the picture and is full
    // at 0.12.
    return {left, kThinnest * Clamp01((crowd - kVolley) / (budget * kCrowd))};
}
