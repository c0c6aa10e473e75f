#include "engine/ui/draw/ui_painter.h"

#include <cstddef>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/game_time.h"
#include "engine/render/draw_state.h"
#include "engine/render/graphics_device.h"
#include "engine/render/material/shader.h"
#include "engine/render/render_texture.h"
#include "engine/render/scene/camera_view.h"
#include "engine/render/shader_property.h"
#include "engine/text/glyph_atlas.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/draw/picture_studio.h"
#include "engine/ui/draw/ui_shaders.h"

namespace {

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
            {10, 2, eType::UnsignedByte, offsetof(UiInstance, kind)}};
}

}  // namespace

UiPainter::UiPainter()
    : _stream(Layout(), sizeof(UiInstance), true),
      _shapes("UI shapes", kUiVertexShader, kUiFragmentShader, "SHAPES"),
      _glyphs("UI letters", kUiVertexShader, kUiFragmentShader),
      _shapesInScene("UI shapes in the scene", kUiVertexShader, kUiFragmentShader, "SHAPES LINEAR"),
      _glyphsInScene("UI letters in the scene", kUiVertexShader, kUiFragmentShader, "LINEAR") {}

UiPainter::~UiPainter() {
    PictureStudio::instance().Close();
}

void UiPainter::Update() {
    if (_frame == Time::frame()) return;
    _frame = Time::frame();
    _lastDraws = std::exchange(_draws, 0);
    // None of them shall be compiled during a fight.
    for (ShaderProgram* program : {&_shapes, &_glyphs, &_shapesInScene, &_glyphsInScene}) program->Prepare();
    GlyphAtlas::instance().NewFrame();
    const std::vector<Canvas*>& canvases = Canvas::all();
    bool changed = _stream.IsLost() || !std::equal(_order.begin(), _order.end(), canvases.begin(), canvases.end());
    if (changed) {
        _order.assign(canvases.begin(), canvases.end());
        std::erase_if(_pictures, [&](const auto& picture) {
            return std::find(_order.begin(), _order.end(), picture.first) == _order.end();
        });
    }
    for (Canvas* canvas : canvases) {
        auto& picture = _pictures[canvas];
        if (!picture) picture = std::make_unique<CanvasPicture>();
        changed |= picture->Update(*canvas);
    }
    UpdateAtlas();
    if (!changed) return;
    _instances.clear();
    Collect(true);
    Collect(false);
    _stream.Fill(std::span<const UiInstance>(_instances));
}

void UiPainter::Collect(bool inScene) {
    std::vector<Run>& runs = inScene ? _sceneRuns : _overlayRuns;
    runs.clear();
    for (const Canvas* canvas : _order) {
        if (canvas->root().world != inScene) continue;
        const CanvasPicture& picture = *_pictures[canvas];
        for (int i = 0; i < picture.layerCount(); ++i) {
            const auto& layer = picture.layers()[i];
            if (layer.empty()) continue;
            const bool isShape = i % 2 == 0;
            if (runs.empty() || runs.back().isShape != isShape) runs.push_back({isShape, int(_instances.size()), 0});
            runs.back().count += int(layer.size());
            _instances.insert(_instances.end(), layer.begin(), layer.end());
        }
    }
}

void UiPainter::UpdateAtlas() {
    GlyphAtlas& atlas = GlyphAtlas::instance();
    if (!_atlas || _atlas->height() != atlas.height()) {
        _atlas = std::make_unique<ImageTexture>(GlyphAtlas::kWidth, atlas.height(), eTextureFormat::R8);
        _atlas->Update(atlas.texels());
        atlas.TakeDirty();
    } else if (const AtlasRect dirty = atlas.TakeDirty(); !dirty.Empty()) {
        _atlas->Update(0, dirty.y, GlyphAtlas::kWidth, dirty.height, atlas.texels() + dirty.y * GlyphAtlas::kWidth);
    }
}

void UiPainter::Draw(const std::vector<Run>& runs, const Mat4& projection, const Vec2& screen, bool inScene) {
    static const int s_projection = ShaderPropertyId("_Projection"), s_screen = ShaderPropertyId("_ScreenSize"),
                     s_atlasHeight = ShaderPropertyId("_AtlasHeight"), s_atlas = ShaderPropertyId("_Atlas"),
                     s_pictures = ShaderPropertyId("_Pictures"), s_hasBlur = ShaderPropertyId("_HasBlur"),
                     s_blur = ShaderPropertyId("_MobileBlur"), s_strongBlur = ShaderPropertyId("_MobileStrongBlur");
    const bool blur = Shader::GetGlobalTexture(s_blur) || Shader::GetGlobalTexture(s_strongBlur);
    DrawState{.blend = eBlend::Alpha, .depthTest = inScene}.Apply();
    for (const Run& run : runs) {
        ShaderProgram& program =
            inScene ? (run.isShape ? _shapesInScene : _glyphsInScene) : (run.isShape ? _shapes : _glyphs);
        program.Use();
        program.Set(s_projection, projection);
        program.Set(s_screen, screen);
        program.Set(s_atlasHeight, float(_atlas->height()));
        if (run.isShape) {
            program.Set(s_hasBlur, blur ? 1.f : 0.f);
            Shader::ApplyGlobals(program);
        } else {
            program.Set(s_atlas, *_atlas);
            if (RenderTexture* pictures = PictureStudio::instance().texture()) program.Set(s_pictures, *pictures);
        }
        _stream.DrawInstances(VertexStream::eShape::TriangleStrip, 4, run.first, run.count);
        ++_draws;
    }
}

void UiPainter::DrawInScene(const CameraView& view) {
    Update();
    Draw(_sceneRuns, view.viewProjection, Vec2(view.targetSize), true);
}

void UiPainter::DrawOnScreen(glm::ivec2 size) {
    Update();
    Draw(_overlayRuns, glm::ortho(0.f, float(size.x), 0.f, float(size.y), -1e4f, 1e4f), Vec2(size), false);
    PictureStudio::instance().Work();
    GraphicsDevice::Current()->BindScreen();
}
