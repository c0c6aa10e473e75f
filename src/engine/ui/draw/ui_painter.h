#pragma once
#include <memory>
#include <unordered_map>

#include "engine/render/frame_drawer.h"
#include "engine/render/texture.h"
#include "engine/render/vertex_stream.h"
#include "engine/ui/draw/canvas_picture.h"
#include "engine/ui/draw/ui_programs.h"

/// Draws all canvases: those in the scene with the scene, those over the screen at the end.
class UiPainter final : public FrameDrawer {
public:
    UiPainter();
    ~UiPainter() override;

    void DrawInScene(const CameraView& view) override;
    void DrawOnScreen(glm::ivec2 size) override;
    bool HidesScene() override;

    /// Of the last frame.
    int draws() const { return _lastDraws; }

private:
    /// Neighbouring quads that one program draws.
    struct Run {
        UiPrograms::eProgram program;
        const Material* material;  // an effect over them, or null
        bool depthTest;            // things of the scene may hide them
        int first, count;
    };

    void Update();
    void UpdateAtlas();
    void Collect(bool inScene);
    void Draw(const std::vector<Run>& runs, const Mat4& projection, const Vec2& screen, bool inScene);

    std::unordered_map<const Canvas*, std::unique_ptr<CanvasPicture>> _pictures;
    std::vector<const Canvas*> _order;
    std::vector<UiInstance> _instances;
    std::vector<Run> _overlayRuns, _sceneRuns;
    VertexStream _stream;
    UiPrograms _programs;
    std::unique_ptr<ImageTexture> _atlas;
    int _frame = -1;
    int _draws = 0, _lastDraws = 0;
};
