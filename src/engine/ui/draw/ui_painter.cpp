/*
 * Gathers the quads of all canvases into one instance buffer and draws it in runs that share
 * program, material and depth test. Both draw calls start with Update, which does its work once
 * per frame, whichever of them comes first. Instances of the scene lie before those of the overlay
 * in the same buffer, and each run finds its part by first and count. When no canvas has changed,
 * runs and buffer stay as they are and only the atlas is brought up to date.
 */
#include "engine/ui/draw/ui_painter.h"

#include <cstddef>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/draw_state.h"
#include "engine/render/graphics_device.h"
#include "engine/render/render_texture.h"
#include "engine/render/scene/camera_view.h"
#include "engine/text/glyph_atlas.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/draw/picture_studio.h"

namespace {

// Locations and sizes must match the inputs of the vertex shader in UiPrograms. Those marked true
// arrive as 0 to 1, so a colour byte of 255 becomes 1, while texels and flags keep their whole
// numbers. The last one reads three neighbouring bytes from `kind` on.
std::vector<VertexAttribute> Layout() {
    using eType = VertexAttribute::eType;
    return {{0, 3, eType::Float, offsetof(UiInstance, middle)},
            {1, 3, eType::Float, offsetof(UiInstance, right)},
            {2, 3, eType::Float, offsetof(UiInstance, up)},
            {3, 2, eType::Float, offsetof(UiInstance, half)},
            {4, 4, eType::UnsignedShort, offsetof(UiInstance, part), true},
            {5, 4, eType::UnsignedShort, offsetof(UiInstance, texels)},
            {6, 4, eType::Float, offsetof(UiInstance, shape)},
            {7, 4, eType::UnsignedByte, offsetof(UiInstance, top), true},
            {8, 4, eType::UnsignedByte, offsetof(UiInstance, bottom), true},
            {9, 4, eType::UnsignedByte, offsetof(UiInstance, edge), true},
            {10, 3, eType::UnsignedByte, offsetof(UiInstance, kind)}};
}

}  // namespace

UiPainter::UiPainter() : _stream(Layout(), sizeof(UiInstance), true) {}

UiPainter::~UiPainter() {
    PictureStudio::instance().Close();
}

void UiPainter::Update() {
    if (_frame == Time::frame()) return;
    _frame = Time::frame();
    // Scene and screen both add to the count, so it is complete only when the next frame starts.
    _lastDraws = std::exchange(_draws, 0);
    _programs.Prepare();
    GlyphAtlas::instance().NewFrame();
    const std::vector<Canvas*>& canvases = Canvas::all();
    // A lost buffer must be filled again even if every canvas is as before.
    bool changed = _stream.IsLost() || !std::equal(_order.begin(), _order.end(), canvases.begin(), canvases.end());
    if (changed) {
        _order.assign(canvases.begin(), canvases.end());
        // The canvas may be gone already, so its pointer is compared and not followed.
        std::erase_if(_pictures, [&](const auto& picture) {
            return std::find(_order.begin(), _order.end(), picture.first) == _order.end();
        });
    }
    for (Canvas* canvas : canvases) {
        auto& picture = _pictures[canvas];
        if (!picture) picture = std::make_unique<CanvasPicture>();
        // No short cut here: each picture is updated even if an earlier one has changed.
        changed |= picture->Update(*canvas);
    }
    // After the pictures, so that what their update adds to the atlas reaches the texture before
    // anything is drawn.
    UpdateAtlas();
    if (!changed) return;
    _instances.clear();
    Collect(true);
    Collect(false);
    _stream.Fill(std::span<const UiInstance>(_instances));
}

// Appends to `_instances`, which Update clears once before both passes, so `first` counts across
// scene and overlay.
void UiPainter::Collect(bool inScene) {
    std::vector<Run>& runs = inScene ? _sceneRuns : _overlayRuns;
    runs.clear();
    for (const Canvas* canvas : _order) {
        if (canvas->root().world != inScene) continue;
        const CanvasPicture& picture = *_pictures[canvas];
        const bool depthTest = inScene && !canvas->root().inFront;
        for (int i = 0; i < picture.layerCount(); ++i)
            for (const UiInstance& instance : picture.layers()[i]) {
                const UiPrograms::eProgram program = UiPrograms::For(UiQuad::eKind(instance.kind));
                // Effects count from 1, as 0 means none: effect 3 is the material at index 2.
                const Material* material = instance.effect ? picture.materials()[instance.effect - 1] : nullptr;
                // Only neighbours are joined, since blending depends on the order: box, shadow,
                // glyph, box gives three runs.
                if (runs.empty() || runs.back().program != program || runs.back().material != material ||
                    runs.back().depthTest != depthTest)
                    runs.push_back({program, material, depthTest, int(_instances.size()), 0});
                ++runs.back().count;
                _instances.push_back(instance);
            }
    }
}

void UiPainter::UpdateAtlas() {
    GlyphAtlas& atlas = GlyphAtlas::instance();
    // Another height needs a new texture. It takes all texels, so the dirty part is fetched only
    // to clear it.
    if (!_atlas || _atlas->height() != atlas.height()) {
        _atlas = std::make_unique<ImageTexture>(GlyphAtlas::kWidth, atlas.height(), eTextureFormat::R8);
        _atlas->Update(atlas.texels());
        atlas.TakeDirty();
    } else if (const AtlasRect dirty = atlas.TakeDirty(); !dirty.Empty()) {
        // Whole rows are sent, so the source starts dirty.y full rows into the atlas.
        _atlas->Update(0, dirty.y, GlyphAtlas::kWidth, dirty.height, atlas.texels() + dirty.y * GlyphAtlas::kWidth);
    }
}

void UiPainter::Draw(const std::vector<Run>& runs, const Mat4& projection, const Vec2& screen, bool inScene) {
    const UiPrograms::Frame frame{projection, screen, inScene, *_atlas, PictureStudio::instance().texture()};
    for (const Run& run : runs) {
        DrawState{.blend = eBlend::Alpha, .depthTest = run.depthTest}.Apply();
        _programs.Use(run.program, run.material, frame);
        _stream.DrawInstances(VertexStream::eShape::TriangleStrip, 4, run.first, run.count);
    }
    _draws += int(runs.size());
}

bool UiPainter::HidesScene() {
    return Canvas::IsSceneHidden();
}

void UiPainter::DrawInScene(const CameraView& view) {
    Update();
    Draw(_sceneRuns, view.viewProjection, Vec2(view.targetSize), true);
}

void UiPainter::DrawOnScreen(glm::ivec2 size) {
    Update();
    // One unit is one pixel, from the lower left corner up. The wide depth range keeps quads that
    // are tilted or moved out of the plane.
    Draw(_overlayRuns, glm::ortho(0.f, float(size.x), 0.f, float(size.y), -1e4f, 1e4f), Vec2(size), false);
    PictureStudio::instance().Work();
    // The screen is the target again, whatever the studio has bound.
    GraphicsDevice::Current()->BindScreen();
}
