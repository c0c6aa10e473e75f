/*
 * Turns a level from 0 to 4 into drawing settings, and finds the level by timing frames when none
 * is stored. Start takes the stored level or begins a search; ObserveFrame then averages batches
 * of frames and steps down until a batch is fast enough or level 0 is reached. SetLevel ends the
 * search and stores the result. Changes of level go through Use, which also hands the mesh detail
 * and the shader defines on.
 */
#include "engine/render/frame/render_quality.h"

#include "engine/core/log.h"
#include "engine/core/settings.h"
#include "engine/render/graphics_device.h"
#include "engine/render/material/shader.h"
#include "engine/render/mesh/mesh_shapes.h"

namespace {

constexpr const char* kLevelSetting = "_render_quality";
/// Slower than this the game stutters.
constexpr float kSlowFrame = 0.028f;
constexpr int kFramesToJudge = 90;

RenderQuality s_current;
int s_level = RenderQuality::kHighest;

/// While the level is still being found.
bool s_searching = false;
int s_frames = 0;
float s_seconds = 0;

void Use(int level) {
    // A stored or passed level may lie outside the range: 99 becomes 4.
    s_level = std::clamp(level, 0, RenderQuality::kHighest);
    s_current = RenderQuality::OfLevel(s_level);
    SetMeshDetail(s_current.meshDetail);
    std::string defines = "SHADOW_TAPS=" + std::to_string(s_current.shadowTaps);
    if (!s_current.pixelLight) defines += " VERTEX_LIGHT";
    Shader::SetQuality(defines);
}

}  // namespace

RenderQuality RenderQuality::OfLevel(int level) {
    RenderQuality quality;
    // The tests add up instead of excluding each other: level 1 gets one shadow tap, coarser
    // meshes, 0.75 resolution and no smooth edges, bloom or outlines, but keeps its light per
    // pixel.
    if (level <= 3) {
        quality.shadowTaps = 1;
        quality.meshDetail = 0.7f;
    }
    if (level <= 2) {
        quality.resolution = 0.75f;
        quality.smoothEdges = false;
    }
    if (level <= 1) quality.bloom = quality.outlines = false;
    if (level <= 0) {
        quality.shadowSide = quality.shadowTaps = 0;
        quality.pixelLight = false;
    }
    return quality;
}

const RenderQuality& RenderQuality::current() {
    return s_current;
}

int RenderQuality::level() {
    return s_level;
}

void RenderQuality::SetLevel(int level) {
    Use(level);
    s_searching = false;
    // Stores the clamped level, not the argument.
    Settings::Set(kLevelSetting, s_level);
}

void RenderQuality::Start() {
    const GraphicsDevice* device = GraphicsDevice::Current();
    s_searching = !Settings::Has(kLevelSetting);
    // A search begins at level 3 on a software renderer, else at 4.
    Use(s_searching ? (device && device->software() ? kHighest - 1 : kHighest) : Settings::GetInt(kLevelSetting));
}

void RenderQuality::ObserveFrame(float drawSeconds) {
    if (!s_searching) return;
    s_seconds += std::min(drawSeconds, 0.1f);  // a frame in which something was loaded counts little
    if (++s_frames < kFramesToJudge) return;
    const float mean = s_seconds / float(s_frames);
    // Starts a new batch, so that the next mean measures the new level alone.
    s_frames = 0;
    s_seconds = 0;
    if (mean > kSlowFrame && s_level > 0) {
        Log::Info("A frame takes {:.0f} ms to draw: going to graphics level {}", mean * 1000, s_level - 1);
        // Use instead of SetLevel: the search goes on and nothing is stored yet.
        Use(s_level - 1);
    } else {
        SetLevel(s_level);
    }
}
