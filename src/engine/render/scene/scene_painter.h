#pragma once
#include <memory>
#include <span>

#include "engine/render/draw_state.h"
#include "engine/render/material/frame_block.h"
#include "engine/render/scene/draw_list.h"
#include "engine/render/scene/shadow_map.h"
#include "engine/render/vertex_stream.h"

class Camera;
class RenderTexture;

/// Draws everything that the scene's renderers, lights and effects show into one picture: shadows, solid things,
/// outlines, the sky, lines, glows and particles, and last who stands before all of them.
class ScenePainter final {
public:
    struct Options {
        int shadowSide = 1024;  // 0: no shadows
        bool outlines = true;
    };

    ScenePainter();

    void Paint(const Camera& camera, RenderTexture& target, const Options& options);
    /// Draws a little of everything: many drivers finish a program only when it is first used.
    void WarmUp(RenderTexture& target, const Options& options);

    struct Counts {
        int triangles = 0;
        int draws = 0;
    };
    /// Of the last picture.
    const Counts& counts() const { return _counts; }

private:
    void PaintList(const CameraView& view, const Color& background, RenderTexture& target, const Options& options);
    void WriteFrameBlock(const CameraView& view);
    using Runs = std::span<const DrawList::Run>;
    /// Whoever was found to be covered, each with what is in front of him in front.
    void PaintCovered(Runs runs);
    void PaintBehindFigures(Runs runs, bool outlines);
    void PaintSeenThrough(Runs runs, bool outlines);
    /// Without colours it only says how near they are.
    void PaintRuns(eSurfacePass pass, Runs runs, bool colors = true);
    void PaintEffects(Runs standing, bool overThoseBehind);
    void PaintMeshes(Runs runs);
    void PaintLinesOfWarnings();
    void LightFreeGround();
    void PaintRibbons(eKeepFree keepFree, bool colors = true);
    void PaintFloorRibbons(eKeepFree keepFree, bool colors = true);
    /// Without colours it only claims its part of the picture.
    void PaintQuads(eQuadLayer layer, eKeepFree keepFree, bool colors = true);
    void DrawRun(const DrawList::Run& run, std::span<const VertexAttribute> attributes);

    DrawList _list;
    FrameBlock _block;
    std::unique_ptr<ShadowMap> _shadows;
    GlName _blockBuffer = GlName::Buffer();
    GlName _instanceBuffer = GlName::Buffer();
    VertexStream _quads;
    VertexStream _ribbons;
    Counts _counts;
};
