/*
 * Fills the block that shaders share for one camera view from the global Environment, the sun and
 * the point lamps. DescribeView writes most fields itself, then has ChooseLamps fill the lamp
 * arrays and WriteOpening add the opening. Several vectors carry an unrelated number in w, so a
 * field's colour or direction has to be written before its w.
 */
#include "engine/render/scene/view_description.h"

#include <algorithm>

#include "engine/core/transform.h"
#include "engine/render/material/frame_block.h"
#include "engine/render/scene/camera_view.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/light.h"

namespace {

/// Metres that an outline stands out at width 1.
constexpr float kOutlineWidth = 0.018f;

Vec4 Linear(const Color& color, float factor = 1) {
    return {color.r * color.r * factor, color.g * color.g * factor, color.b * color.b * factor, 0};
}

/// See FrameBlock::opening. What is nearer than an upright wall through him opens, whatever stands at his side stays.
void WriteOpening(const CameraView& view, FrameBlock& block) {
    // A place at or behind the camera has no usable clip.w to divide by, so the opening stays all
    // zero, as it does without a radius.
    const Vec3& place = Environment::openingPlace;
    block.opening = Vec4(0);
    if (Environment::openingRadius <= 0 || view.DepthOf(place) <= 0) return;
    const auto pixel = [&](const Vec3& point) {
        const Vec4 clip = view.viewProjection * Vec4(point, 1);
        return (Vec2(clip) / clip.w * 0.5f + 0.5f) * Vec2(view.targetSize);
    };
    const Vec2 middle = pixel(place), side = pixel(place + view.right * Environment::openingRadius);
    // Centre in pixels, one over the radius in pixels, depth. With a radius of 50 pixels, z is
    // 0.02, and a pixel distance times z reaches 1 at the rim.
    block.opening = {middle, 1 / glm::distance(side, middle), view.DepthOf(place)};
    // How much nearer an upright wall comes over one radius up the screen. Looking down at 45
    // degrees it is one radius; the lower bound of 0.1 keeps a view from straight above finite.
    block.viewDirection.w = -view.forward.y / std::max(view.up.y, 0.1f) * Environment::openingRadius;
}

/// The lamps that matter most for this view.
int ChooseLamps(const CameraView& view, FrameBlock& block) {
    struct Lamp {
        const Light* light;
        Vec3 place;
        float weight;
    };
    // Kept between calls for its memory, so calls must not overlap.
    static std::vector<Lamp> s_lamps;
    s_lamps.clear();
    for (const Light* light : Light::All()) {
        const Vec3 place = light->transform().position();
        if (light->kind != eLight::Point || light->intensity <= 0 || !view.Sees(place, light->range)) continue;
        s_lamps.push_back({light, place, light->range * light->intensity});
    }
    const std::size_t count = std::min(s_lamps.size(), std::size_t(FrameBlock::kMostLights));
    std::partial_sort(s_lamps.begin(), s_lamps.begin() + std::ptrdiff_t(count), s_lamps.end(),
                      [](const Lamp& a, const Lamp& b) { return a.weight > b.weight; });
    for (std::size_t i = 0; i < count; ++i) {
        const float range = std::max(s_lamps[i].light->range, 0.01f);
        // One over the squared range, so a shader needs no division: range 4 gives 0.0625.
        block.lightPlaces[i] = Vec4(s_lamps[i].place, 1 / (range * range));
        block.lightColors[i] = Vec4(s_lamps[i].light->Brightness() * Environment::lamps, 0);
    }
    return int(count);
}

}  // namespace

void DescribeView(const CameraView& view, FrameBlock& block) {
    const Air& air = Environment::air;
    const Light* sun = Environment::FindSun();
    const Color& ambient = Environment::ambient;
    // Doubled, so an ambient of 0.5 leaves the colours of the air as they are. Ambient itself is
    // not squared.
    const Vec4 ambientFactor = Vec4(ambient.r, ambient.g, ambient.b, 0) * 2.f;

    block.viewProjection = view.viewProjection;
    const Vec3 towardsSun = sun ? -sun->transform().forward() : kUp;
    // The w already in the block is carried over; it is not this function's to set.
    block.keyDirection = Vec4(towardsSun, block.keyDirection.w);
    block.keyColor = Vec4(sun ? sun->Brightness() : Vec3(0), kOutlineWidth * air.outline);
    block.skyColor = Linear(air.sky) * ambientFactor;
    block.skyColor.w = Environment::lamps;
    block.groundColor = Linear(air.ground) * ambientFactor;
    block.groundColor.w = Environment::quiet;
    block.rimColor = Linear(air.rim, air.rimIntensity) * ambientFactor;
    block.viewDirection = Vec4(-view.forward, 0);
    block.halfway = Vec4(Normalize(towardsSun - view.forward), view.depthSlope);
    block.fogLow = Linear(air.fogLow);
    block.fogHigh = Linear(air.fogHigh);
    block.fogRange = {air.fogHeight, 1 / std::max(air.fogDepth, 0.01f), air.fogDistance,
                      1 / std::max(air.fogReach, 0.01f)};
    // Lamp entries past the returned count keep old values, so readers must stop at it.
    block.sizes = {1.f / Vec2(view.targetSize), 0, float(ChooseLamps(view, block))};
    // Has to follow the assignment of viewDirection above, which would reset the w written here to
    // 0.
    WriteOpening(view, block);
    const Vec2 from = Environment::floorFrom, to = Environment::floorTo;
    // Centre and scale that map the floor to -1 to 1: from (0, 0) to (10, 20) gives centre (5, 10)
    // and scale (0.2, 0.1).
    block.floorPlace = from == to ? Vec4(0) : Vec4((from + to) / 2.f, 2.f / (to - from));
}
