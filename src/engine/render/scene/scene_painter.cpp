/*
 * Lets the scene's renderers write what they show into _list, passes the lights through a budget,
 * and paints the list in a fixed order. PaintList settles the shadow map, uploads the frame block
 * and the instances, then cuts the finished list into spans and paints these pass by pass. Passes
 * speak to each other through depth and stencil: some only claim pixels, and later ones choose
 * with eKeepFree where they may draw, so moving a call changes the picture. The streams and
 * buffers are shared between the passes and have to be filled before a draw reads them.
 */
#include "engine/render/scene/scene_painter.h"

#include <GLES3/gl3.h>

#include "engine/core/scene_object.h"
#include "engine/render/frame_drawer.h"
#include "engine/render/material/material.h"
#include "engine/render/material/shader.h"
#include "engine/render/mesh/mesh_shapes.h"
#include "engine/render/render_texture.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/light_budget.h"
#include "engine/render/scene/renderer.h"
#include "engine/render/scene/view_description.h"
#include "engine/render/shader_property.h"

namespace {

using eType = VertexAttribute::eType;

/// The passes of the shader "Effect".
enum eEffectPass { eSimpleQuads, eFigures, eRibbons, eLinesOfFigures, eSigns, eWays, eLinesOfWays };

// Rests on the order of eEffectShape: below Warning are simple quads, from Warning up to Jet
// figures, from Jet up to Cog ways, and from Cog on signs. A new shape has to be put into the
// range of its program.
eEffectPass PassOf(const EffectQuad& quad) {
    if (quad.shape < float(eEffectShape::Warning)) return eSimpleQuads;
    if (quad.shape < float(eEffectShape::Jet)) return eFigures;
    return quad.shape < float(eEffectShape::Cog) ? eWays : eSigns;
}

/// Where those end that are painted with the same program as the first.
std::size_t EndOfPass(const std::vector<EffectQuad>& quads, std::size_t first, std::size_t last) {
    // Quads keep their order, so programs may alternate: for simple, simple, figure, simple the
    // ends are 2, 3 and 4, which makes three draws. If first lies below last, the end is at least
    // one further, and the callers' loops rely on that to finish.
    std::size_t end = first;
    while (end < last && PassOf(quads[end]) == PassOf(quads[first])) ++end;
    return end;
}

/// Light seems to come from behind warnings and figures: little of it lies over them, so that their shape stays in
/// sight.
ShaderProgram& UseEffect(eEffectPass pass, eKeepFree keepFree, bool colors = true) {
    constexpr float kOverOthers = 0.2f;
    static Shader& s_effect = *Shader::Find("Effect");
    static const int s_strength = ShaderPropertyId("strength");
    // A copy, so that what is changed here holds for this draw and not for the shader's own state.
    DrawState state = s_effect.state(pass);
    state.keepFree = keepFree;
    state.colors = colors;
    state.hidden = keepFree == eKeepFree::OnThose;  // the rest of it is there already
    state.Apply();
    ShaderProgram& program = s_effect.Program(pass, 0);
    program.Use();
    // Set each time, because a program keeps its uniforms: the 0.2 of an earlier draw would
    // otherwise dim the next one.
    program.Set(s_strength, keepFree == eKeepFree::Inside ? kOverOthers : 1);
    return program;
}

// An instance's transform comes as three rows of four floats, 16 bytes apart. These offsets have
// to agree with the start of SurfaceInstance.
constexpr VertexAttribute kRow0{4, 4, eType::Float, 0}, kRow1{5, 4, eType::Float, 16}, kRow2{6, 4, eType::Float, 32};
// The look follows as five groups of four bytes, at 0, 4, 8, 12 and 16 from here. Being
// normalised, they reach the shader as fractions: 255 arrives as 1.
constexpr int kLook = offsetof(SurfaceInstance, look);
constexpr VertexAttribute kTint{7, 4, eType::UnsignedByte, kLook, true};
constexpr VertexAttribute kEmissive{8, 4, eType::UnsignedByte, kLook + 4, true};
// Signed, unlike its neighbours, since a direction also needs negative parts: -127 arrives as -1.
constexpr VertexAttribute kRim{9, 4, eType::Byte, kLook + 8, true};
constexpr VertexAttribute kOutline{10, 4, eType::UnsignedByte, kLook + 12, true};
constexpr VertexAttribute kExtra{11, 4, eType::UnsignedByte, kLook + 16, true};

// What each kind of program reads of an instance.
constexpr VertexAttribute kShadowLayout[] = {kRow0, kRow1, kRow2};
constexpr VertexAttribute kPlainLayout[] = {kRow0, kRow1, kRow2, kTint, kEmissive};
constexpr VertexAttribute kOutlineLayout[] = {kRow0, kRow1, kRow2, kTint, kOutline, kExtra};
constexpr VertexAttribute kLivelyLayout[] = {kRow0, kRow1, kRow2, kTint, kEmissive, kRim, kExtra};

// Expects the pass that is really drawn, not the one that was asked for. The switch has no
// default, so that a compiler can warn about a pass without a layout.
std::span<const VertexAttribute> LayoutOf(eSurfacePass pass) {
    switch (pass) {
        case eSurfacePass::Plain:
            return kPlainLayout;
        case eSurfacePass::Lively:
        case eSurfacePass::Dissolving:
        case eSurfacePass::Faint:
            return kLivelyLayout;
        case eSurfacePass::Outline:
        case eSurfacePass::DissolvingOutline:
        case eSurfacePass::Veil:
        case eSurfacePass::Border:
            return kOutlineLayout;
        case eSurfacePass::Shadow:
        case eSurfacePass::HiddenEdge:
        case eSurfacePass::Covered:
        case eSurfacePass::CoveredDepth:
        case eSurfacePass::Hidden:
            return kShadowLayout;
    }
    return kPlainLayout;
}

// Places and types have to match both EffectQuad and the inputs of the shader. The fifth entry
// reads four floats in a row, beginning at brightness, so the fields behind it may not be moved.
std::vector<VertexAttribute> QuadLayout() {
    return {{0, 3, eType::Float, offsetof(EffectQuad, center)},
            {1, 3, eType::Float, offsetof(EffectQuad, across)},
            {2, 3, eType::Float, offsetof(EffectQuad, along)},
            {3, 4, eType::UnsignedByte, offsetof(EffectQuad, color), true},
            {4, 4, eType::Float, offsetof(EffectQuad, brightness)},
            {5, 1, eType::Float, offsetof(EffectQuad, filled)}};
}

std::vector<VertexAttribute> RibbonLayout() {
    return {{0, 3, eType::Float, offsetof(RibbonVertex, position)},
            {1, 4, eType::UnsignedByte, offsetof(RibbonVertex, color), true},
            {2, 4, eType::Float, offsetof(RibbonVertex, side)}};
}

// Makes the buffer at its first use and leaves it bound to the target.
void Fill(GlName& buffer, unsigned target, const void* data, std::size_t size) {
    if (buffer.IsNone()) {
        unsigned name = 0;
        glGenBuffers(1, &name);
        buffer.Set(name);
    }
    glBindBuffer(target, buffer.Get());
    // New storage each time: draws that still wait for the old contents keep them, and the driver
    // need not halt until they are done.
    glBufferData(target, GLsizeiptr(size), data, GL_STREAM_DRAW);
}

}  // namespace

// A quad is one entry for a whole instance, whose four corners the shader tells apart, while a
// ribbon has one entry for each vertex. PaintQuads and PaintRibbons draw them accordingly.
ScenePainter::ScenePainter()
    : _quads(QuadLayout(), sizeof(EffectQuad), true), _ribbons(RibbonLayout(), sizeof(RibbonVertex), false) {}

void ScenePainter::WriteFrameBlock(const CameraView& view) {
    // Comes first, because the shadow map is fitted along the key direction that is read from the
    // block below.
    DescribeView(view, _block);
    if (_shadows) {
        _block.shadowProjection = _shadows->Fit(view, Vec3(_block.keyDirection));
        // The width of one of the map's pixels in texture coordinates: 1/1024 for a side of 1024.
        _block.sizes.z = 1.f / float(_shadows->width());
    }
    Fill(_blockBuffer, GL_UNIFORM_BUFFER, &_block, sizeof(_block));
    glBindBufferBase(GL_UNIFORM_BUFFER, ShaderProgram::kFrameBinding, _blockBuffer.Get());
}

// Renderers of yielding layers are drawn after the others, so that their lights form the tail of
// the list and can be held back on their own.
void ScenePainter::Paint(const Camera& camera, RenderTexture& target, const Options& options) {
    const CameraView view = camera.View({target.width(), target.height()});
    _list.Clear();
    // Kept between pictures for its memory alone. It is emptied first, since its pointers are
    // those of the last picture.
    static std::vector<Renderer*> s_yielding;
    s_yielding.clear();
    for (Renderer* renderer : Renderer::All()) {
        const int layer = renderer->object().layer;
        // The shift binds before the and: with layers 0b0101, layer 2 gives 1 and is drawn, while
        // layer 1 gives 0 and is passed over.
        if (!renderer->visible || !(view.layers >> layer & 1)) continue;
        _list.SetStanding(Environment::clearLayers >> layer & 1 ? DrawList::eStanding::Clear
                                                                : DrawList::eStanding::Usual);
        if (Environment::yieldingLayers >> layer & 1)
            s_yielding.push_back(renderer);
        else
            renderer->Draw(_list, view);
    }
    // Marks where the lights of the others end. Whatever is added after this line counts as
    // yielding.
    const DrawList::Lights others = _list.lightsSoFar();
    for (Renderer* renderer : s_yielding) {
        _list.SetStanding(Environment::layersBehind >> renderer->object().layer & 1 ? DrawList::eStanding::Behind
                                                                                    : DrawList::eStanding::Usual);
        renderer->Draw(_list, view);
    }
    Crowding strikes = KeepStrikesInBudget(_list, view, Environment::lightBudget);
    // The environment sets a lower bound: 0.2 from the strikes and 0.5 from yieldsAround make 0.5.
    strikes.aroundHero = std::max(strikes.aroundHero, Environment::yieldsAround);
    KeepLightInBudget(_list.QuadsSince(others), _list.RibbonsSince(others), view, Environment::lightBudget, strikes);
    // The fourth component has room for this number, which PaintRuns reads for faint surfaces. It
    // therefore has to be set before the list is painted.
    _block.keyDirection.w = strikes.aroundHero;
    PaintList(view, camera.background, target, options);
    FrameDrawer::DrawAllInScene(view);
    // Nobody may read the depth after this. The drawers above still find it, which is why they
    // come first.
    target.DiscardDepth();
}

// Builds a list by hand and sends it through PaintList, so that programs are used with the same
// states and layouts as in a real picture.
void ScenePainter::WarmUp(RenderTexture& target, const Options& options) {
    static Mesh s_mesh(MakeBox(Vec3(1), 0.1f));
    const SurfaceInstance instance{{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}}, {}};
    _list.Clear();
    static const MaterialRef s_materials[] = {Material::Make("Surface"), Material::Make("Scenery"),
                                              Material::Make("Plants")};
    for (const MaterialRef& material : s_materials) {
        // These are the passes a run can carry itself. Lines and veils follow from them in
        // PaintRuns: the dissolving run brings Veil and DissolvingOutline, the others Outline and
        // Border.
        for (eSurfacePass pass :
             {eSurfacePass::Plain, eSurfacePass::Lively, eSurfacePass::Dissolving, eSurfacePass::Faint})
            _list.AddSurface(s_mesh, s_mesh.parts()[0], *material, pass, instance, {.outline = true});
    }
    for (const eEffectShape shape : {eEffectShape::Glow, eEffectShape::Warning, eEffectShape::Jet}) {
        _list.BeginQuadsOnGround(shape, 0);
        _list.AddQuad({Vec3(0), kRight, kUp, {}, 1, float(shape), 0, 0});
    }
    _list.BeginRibbon();
    // Three vertices are the shortest strip that makes a triangle.
    for (const Vec3& corner : {Vec3(0), kRight, kUp}) _list.AddRibbonVertex({corner, {}, 0, 1, 0, 0});
    CameraView view;
    view.targetSize = {target.width(), target.height()};
    // The alpha of 0 has the sky drawn as well.
    PaintList(view, {0, 0, 0, 0}, target, options);
    // PaintList gives the hidden and covered passes only to runs with special options, which are
    // not asked for above. They are drawn directly here, with the instances and the target that it
    // left behind.
    for (eSurfacePass pass : {eSurfacePass::HiddenEdge, eSurfacePass::Covered, eSurfacePass::CoveredDepth,
                              eSurfacePass::Hidden, eSurfacePass::Border})
        PaintRuns(pass, _list.runs());
}

void ScenePainter::PaintList(const CameraView& view, const Color& background, RenderTexture& target,
                             const Options& options) {
    _counts = {};
    // Has to come before the runs are read. The spans below point into the list, so nothing may be
    // added to it until they are done with.
    _list.Finish();
    if (options.shadowSide == 0)
        _shadows.reset();
    else if (!_shadows || _shadows->width() != options.shadowSide)
        _shadows = std::make_unique<ShadowMap>(options.shadowSide);
    // After the choice of the map, since the block holds its projection and pixel size.
    WriteFrameBlock(view);
    const std::vector<SurfaceInstance>& instances = _list.instances();
    // One upload serves the shadows and the later passes alike: each run finds its own instances
    // by its first index.
    Fill(_instanceBuffer, GL_ARRAY_BUFFER, instances.data(), instances.size() * sizeof(SurfaceInstance));

    const Runs all(_list.runs());
    const auto isBehind = [](const DrawList::Run& run) { return run.options.behindFigures; };
    // Relies on the list having put those behind figures last. If the first of them is run 7 of
    // 10, runs are 0 to 6 and behindFigures 7 to 9. Both throw shadows.
    const Runs runs(all.begin(), std::find_if(all.begin(), all.end(), isBehind));
    const Runs behindFigures = all.subspan(runs.size());
    if (_shadows) {
        _shadows->BindTarget();
        // A clear obeys the write masks: without depthWrite the old depths would stay.
        DrawState{.depthTest = true, .depthWrite = true}.Apply();
        glClear(GL_DEPTH_BUFFER_BIT);
        PaintRuns(eSurfacePass::Shadow, all);
    }

    target.BindTarget();
    DrawState{.depthTest = true, .depthWrite = true}.Apply();
    // Squared, so that 0.5 is cleared to 0.25, about what it is in linear light. The alpha written
    // is 1 even if the background has 0, which only asks for the sky.
    glClearColor(background.r * background.r, background.g * background.g, background.b * background.b, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    const auto isLate = [](const DrawList::Run& run) { return run.options.showsThrough || run.options.overEffects; };
    const auto showsThrough = [](const DrawList::Run& run) { return run.options.showsThrough; };
    const auto overScenery = [](const DrawList::Run& run) { return run.options.overScenery; };
    const auto seenThrough = [](const DrawList::Run& run) { return run.options.seenThrough; };
    // The cuts need the list's order: usual runs, those over scenery, those seen through, those
    // over effects, those that show through. For U U S T E C, in that order, beforeHero is U U S
    // T, early is U U S, behindScenery is S, late is E C and covered is C.
    const Runs beforeHero(runs.begin(), std::find_if(runs.begin(), runs.end(), isLate));
    const Runs early(beforeHero.begin(), std::find_if(beforeHero.begin(), beforeHero.end(), seenThrough));
    const Runs behindScenery(std::find_if(early.begin(), early.end(), overScenery), early.end());
    const Runs late = runs.subspan(beforeHero.size());
    const Runs covered(std::find_if(late.begin(), late.end(), showsThrough), late.end());
    // The scenery's depth has to be there first: the next pass finds by it which parts of the
    // others are covered.
    PaintRuns(eSurfacePass::Plain, early.first(early.size() - behindScenery.size()));
    // Before these runs write any depth of their own, or they would be taken for what covers them.
    PaintRuns(eSurfacePass::Covered, behindScenery);
    PaintCovered(behindScenery);
    PaintRuns(eSurfacePass::Plain, behindScenery);
    if (options.outlines) {
        PaintRuns(eSurfacePass::Outline, early);
        PaintRuns(eSurfacePass::Border, early);
    }
    // Before anything transparent, which has to blend with the sky behind it.
    if (background.a == 0) {
        static Shader& s_sky = *Shader::Find("Sky");
        s_sky.state(0).Apply();
        s_sky.Program(0, 0).Use();
        DrawFullScreen();
    }
    // Water lies below marks and warnings; what stands on the ground is seen above them, and below sparks.
    const Runs transparent(_list.transparentRuns());
    const auto stands = [](const DrawList::Run& run) { return run.material->shader().order() > 0; };
    // Needs transparent runs sorted by their shader's order: those up to 0 are painted now, the
    // rest among the effects.
    const Runs low(transparent.begin(), std::find_if(transparent.begin(), transparent.end(), stands));
    PaintMeshes(low);
    PaintRuns(eSurfacePass::Covered, covered);  // before any of them hides himself
    // The one upload of quads for this picture. PaintQuads and PaintLinesOfWarnings only pick
    // ranges from it.
    if (!_list.quads().empty()) _quads.Fill<EffectQuad>(_list.quads());
    // Claims the safe places before any warning is painted. Their colours follow in PaintEffects.
    PaintQuads(eQuadLayer::SafePlaces, eKeepFree::ClaimedAsSafe, false);
    if (!behindFigures.empty()) {
        // Those who come last have to be known before, and so does where it is red.
        if (options.outlines) PaintRuns(eSurfacePass::Outline, late);
        PaintRuns(eSurfacePass::Plain, late);
        PaintBehindFigures(behindFigures, options.outlines);
    }
    PaintRuns(eSurfacePass::Veil, early);
    if (options.outlines) PaintRuns(eSurfacePass::DissolvingOutline, early);
    PaintEffects(transparent.subspan(low.size()), !behindFigures.empty());
    PaintSeenThrough(beforeHero.subspan(early.size()), options.outlines);
    // His line goes around all of him, and lies on none of his parts.
    if (options.outlines) PaintRuns(eSurfacePass::Border, late);
    if (options.outlines) PaintRuns(eSurfacePass::Outline, late);
    PaintRuns(eSurfacePass::HiddenEdge, covered);
    PaintCovered(covered);
    // Painted once more even if it was done above for those behind, because the effects have since
    // been laid over it.
    PaintRuns(eSurfacePass::Plain, late);
}

/// Little of it is seen below warnings, and no lines: the ground there says one thing alone.
void ScenePainter::PaintBehindFigures(Runs runs, bool outlines) {
    // EndOf counts from the start of all quads, so a layer has quads if its end lies beyond that
    // of the layer before: ends of 3 and 5 mean two warnings. Ribbons on the floor count as
    // warnings too.
    const bool isWarned =
        _list.EndOf(eQuadLayer::Warnings) > _list.EndOf(eQuadLayer::SafePlaces) || !_list.ribbonsOnFloor().empty();
    PaintFloorRibbons(eKeepFree::ClaimedByWarning, false);
    PaintQuads(eQuadLayer::Warnings, eKeepFree::ClaimedByWarning, false);
    PaintRuns(eSurfacePass::Plain, runs);
    if (outlines) PaintRuns(eSurfacePass::Outline, runs);
    // Without warnings nothing was claimed, so there is nothing to paint faintly and nothing to
    // clear.
    if (!isWarned) return;
    PaintRuns(eSurfacePass::Faint, runs);
    // The stencil clear obeys the mask that this state sets. Claims of another kind, such as those
    // of the safe places, have to outlive it.
    DrawState{.keepFree = eKeepFree::ClaimedByWarning}.Apply();
    glClear(GL_STENCIL_BUFFER_BIT);  // only that part: light lies there as if nothing had been claimed
}

/// None of their parts is seen through another one, and in the end whoever is drawn later stands before all of them.
void ScenePainter::PaintSeenThrough(Runs runs, bool outlines) {
    if (runs.empty()) return;
    // Depth alone at first: the second round then meets the nearest surface already in place, and
    // an arm behind a chest does not shine through it.
    PaintRuns(eSurfacePass::Plain, runs, false);
    PaintRuns(eSurfacePass::Plain, runs);
    if (outlines) PaintRuns(eSurfacePass::Outline, runs);
    PaintRuns(eSurfacePass::CoveredDepth, runs);
}

void ScenePainter::PaintCovered(Runs runs) {
    if (runs.empty()) return;
    PaintRuns(eSurfacePass::CoveredDepth, runs);
    PaintRuns(eSurfacePass::Hidden, runs);
    // PaintList comes here once for those behind scenery and once for those shown through. Claims
    // left over from the first would be taken for the second's.
    DrawState{.keepFree = eKeepFree::ClaimedAsCovered}.Apply();
    glClear(GL_STENCIL_BUFFER_BIT);  // only that part
}

void ScenePainter::DrawRun(const DrawList::Run& run, std::span<const VertexAttribute> attributes) {
    run.mesh->Bind();
    // Has to follow the mesh's own binding, since attributes take their data from whichever array
    // buffer is bound when they are set.
    glBindBuffer(GL_ARRAY_BUFFER, _instanceBuffer.Get());
    // OpenGL ES 3.0 has no first instance for a draw, so the attributes begin further along
    // instead: a run with first 10 starts ten instances into the buffer.
    BindAttributes(attributes, sizeof(SurfaceInstance), std::size_t(run.first) * sizeof(SurfaceInstance), true);
    run.mesh->Draw(*run.part, run.count);
    _counts.triangles += run.part->indexCount / 3 * run.count;
    ++_counts.draws;
}

// Plain stands for whatever pass each run carries, while another wanted pass is drawn as it is.
// The conditions first drop runs that have no part in it. Then the state is adjusted, where a
// later line overrules an earlier one.
void ScenePainter::PaintRuns(eSurfacePass wanted, Runs runs, bool colors) {
    constexpr float kUnderWarnings = 0.3f;
    static const int s_shadowMap = ShaderPropertyId("shadowMap"), s_strength = ShaderPropertyId("strength"),
                     s_aroundHero = ShaderPropertyId("aroundHero");
    ShaderProgram* current = nullptr;
    for (const DrawList::Run& run : runs) {
        eSurfacePass pass = wanted;
        if (wanted == eSurfacePass::Shadow && !run.options.castShadow) continue;
        if (wanted == eSurfacePass::Faint && run.pass != wanted) continue;
        const bool opens = wanted == eSurfacePass::Veil || wanted == eSurfacePass::DissolvingOutline;
        const bool isLine = wanted == eSurfacePass::Outline || wanted == eSurfacePass::Border;
        // Dissolving runs take Veil and DissolvingOutline, the others Outline and Border. A
        // dissolving run asked for Outline gives false against true and is skipped; asked for Veil
        // it gives true against true and stays.
        if ((opens || isLine) && opens != (run.pass == eSurfacePass::Dissolving)) continue;
        if ((isLine || wanted == eSurfacePass::DissolvingOutline) && !run.options.outline) continue;
        if (wanted == eSurfacePass::Plain) pass = run.pass;
        Shader& shader = run.material->shader();
        ShaderProgram& program = shader.Program(int(pass), 0);
        DrawState state = shader.state(int(pass));
        if (wanted == eSurfacePass::Plain || isLine) {
            if (run.options.keepsFree) state.keepFree = eKeepFree::ClaimedByFigure;
            if (run.options.behindFigures) {
                state.keepFree = eKeepFree::BehindFigures;
                state.blend = eBlend::Alpha;
            }
        }
        // After the choices above, so that someone seen through ignores claims even if he also
        // keeps his place free.
        if (run.options.seenThrough) {
            state.keepFree = eKeepFree::Ignored;
            if (wanted == eSurfacePass::Outline) state.blend = eBlend::Alpha;
        }
        state.colors = state.colors && colors;
        // PaintList draws this line before the colours of the same figure. Depth written by the
        // line could hold back parts that come afterwards.
        if (wanted == eSurfacePass::Outline && run.options.overEffects) state.depthWrite = false;
        if (wanted == eSurfacePass::Covered && run.options.overScenery) state.keepFree = eKeepFree::CoveredByScenery;
        if (wanted == eSurfacePass::Faint) state.keepFree = eKeepFree::UnderWarnings;
        state.Apply();
        // Uniforms are set only when the program changes, so neighbouring runs with one program
        // share them. Runs of one call therefore have to agree in seenThrough, which aroundHero
        // depends on.
        if (&program != current) {
            current = &program;
            program.Use();
            Shader::ApplyGlobals(program);
            if (_shadows && (wanted == eSurfacePass::Plain || wanted == eSurfacePass::Faint))
                program.Set(s_shadowMap, *_shadows);
            if (pass == eSurfacePass::Faint) {
                // A faint run reached by way of Plain has full strength, and 0.3 when Faint itself
                // is asked for below warnings.
                program.Set(s_strength, wanted == pass ? kUnderWarnings : 1);
                program.Set(s_aroundHero, run.options.seenThrough ? 0 : _block.keyDirection.w);
            }
        }
        DrawRun(run, LayoutOf(pass));
    }
}

// A run goes through all passes of its shader before the next begins, so that transparent things
// keep their order. Their look comes from the material, and the instance gives only its transform.
void ScenePainter::PaintMeshes(Runs runs) {
    for (const DrawList::Run& run : runs) {
        Shader& shader = run.material->shader();
        for (int pass = 0; pass < shader.passCount(); ++pass) {
            shader.state(pass).Apply();
            ShaderProgram& program = shader.Program(pass, run.material->keywords());
            program.Use();
            run.material->Apply(program);
            Shader::ApplyGlobals(program);
            DrawRun(run, kShadowLayout);
        }
    }
}

void ScenePainter::PaintEffects(Runs standing, bool overThoseBehind) {
    const std::vector<RibbonVertex>& ribbons = _list.ribbons();
    if (!ribbons.empty()) {
        // Both kinds of ribbons share this stream. The loose ones have to be finished before
        // PaintFloorRibbons fills it anew.
        _ribbons.Fill<RibbonVertex>(ribbons);
        PaintRibbons(eKeepFree::Respected);
        PaintRibbons(eKeepFree::Inside);
    }
    PaintFloorRibbons(eKeepFree::OnFloor);
    if (overThoseBehind) PaintFloorRibbons(eKeepFree::OnThose);
    PaintFloorRibbons(eKeepFree::ClaimedByWarning, false);
    PaintQuads(eQuadLayer::Warnings, eKeepFree::ClaimedByWarning);
    if (overThoseBehind) PaintQuads(eQuadLayer::Warnings, eKeepFree::OnThose);
    // After the warnings have claimed their ground, since only what they left is to be lit.
    if (Environment::flooded > 0) LightFreeGround();
    PaintQuads(eQuadLayer::SafePlaces, eKeepFree::OnFloor);
    PaintQuads(eQuadLayer::BesideWarnings, eKeepFree::OnFloor);
    PaintQuads(eQuadLayer::Marks, eKeepFree::Respected);
    PaintLinesOfWarnings();
    PaintMeshes(standing);
    PaintQuads(eQuadLayer::Signs, eKeepFree::Ignored);
    PaintQuads(eQuadLayer::Sparks, eKeepFree::Respected);
    PaintQuads(eQuadLayer::Sparks, eKeepFree::Inside);
    PaintQuads(eQuadLayer::Shots, eKeepFree::Ignored);
    if (overThoseBehind) PaintQuads(eQuadLayer::Shots, eKeepFree::OnThose);
    // A quad has two triangles and a strip about as many as vertices. They are counted once here,
    // however often they were painted.
    _counts.triangles += int(_list.quads().size()) * 2 + int(ribbons.size() + _list.ribbonsOnFloor().size());
}

/// Where much of the floor is about to be struck, the rest of it is the same floor, well lit: what glows is danger.
void ScenePainter::LightFreeGround() {
    constexpr Vec3 kLit(1.3f);
    static Shader& s_flood = *Shader::Find("Flood");
    static const int s_light = ShaderPropertyId("_Light");
    if (_block.floorPlace == Vec4(0)) return;
    ShaderProgram& program = s_flood.Program(0, 0);
    program.Use();
    DrawState state = s_flood.state(0);
    state.keepFree = eKeepFree::OnFloor;
    state.Apply();
    // Goes from 1 to 1.3 with the flooded share: 0.5 lights the floor by 1.15.
    program.Set(s_light, Lerp(Vec3(1), kLit, Environment::flooded));
    DrawFullScreen();
    ++_counts.draws;
}

/// Neither whoever stands on a warning nor another one hides where it ends, and how far it has filled. The lines of a
/// large one are long enough to be thin where they cross a figure: a boss keeps his face. Others are brighter there, so
/// that they are seen among the colours of a crowd.
void ScenePainter::PaintLinesOfWarnings() {
    // Both are places in the list: count is where the warnings end, not how many there are.
    const std::size_t begin = _list.EndOf(eQuadLayer::SafePlaces), count = _list.EndOf(eQuadLayer::Warnings);
    if (begin == count) return;
    static Shader& s_effect = *Shader::Find("Effect");
    constexpr float kLargeOnFigures = 0.07f, kBrighter = 1.7f;
    static const int s_strength = ShaderPropertyId("strength"), s_largeLines = ShaderPropertyId("largeLines");
    for (std::size_t first = begin, end = 0; first < count; first = end) {
        end = EndOfPass(_list.quads(), first, count);
        const eEffectPass pass = PassOf(_list.quads()[first]) == eWays ? eLinesOfWays : eLinesOfFigures;
        ShaderProgram& program = s_effect.Program(pass, 0);
        program.Use();
        // The same quads twice, with the stencil parting the picture: beside figures lines keep
        // strength 1, on them it is 1.7, with those of large warnings at 0.07.
        for (const eKeepFree keepFree : {eKeepFree::BesideFigures, eKeepFree::OnFigures}) {
            DrawState state = s_effect.state(pass);
            state.keepFree = keepFree;
            state.Apply();
            program.Set(s_strength, keepFree == eKeepFree::OnFigures ? kBrighter : 1.f);
            program.Set(s_largeLines, keepFree == eKeepFree::OnFigures ? kLargeOnFigures : 1.f);
            _quads.DrawInstances(VertexStream::eShape::TriangleStrip, 4, int(first), int(end - first));
            ++_counts.draws;
        }
    }
}

/// Some warnings are made of them.
void ScenePainter::PaintFloorRibbons(eKeepFree keepFree, bool colors) {
    if (_list.ribbonsOnFloor().empty()) return;
    _ribbons.Fill<RibbonVertex>(_list.ribbonsOnFloor());
    PaintRibbons(keepFree, colors);
}

void ScenePainter::PaintRibbons(eKeepFree keepFree, bool colors) {
    UseEffect(eRibbons, keepFree, colors);
    _ribbons.Draw(VertexStream::eShape::TriangleStrip, 0, _ribbons.count());
    ++_counts.draws;
}

void ScenePainter::PaintQuads(eQuadLayer layer, eKeepFree keepFree, bool colors) {
    constexpr float kBeforeHero = 0.75f;
    static const int s_yields = ShaderPropertyId("yields");
    const std::vector<EffectQuad>& quads = _list.quads();
    const std::size_t last = _list.EndOf(layer);
    // Layers lie one behind the other in the order of eQuadLayer, so each begins where the one
    // before it ends. SafePlaces is the first and has none before it.
    std::size_t first = layer == eQuadLayer::SafePlaces ? 0 : _list.EndOf(eQuadLayer(int(layer) - 1));
    for (std::size_t end = first; first < last; first = end) {
        end = EndOfPass(quads, first, last);
        // Only sparks yield. The 0 is set for the others because the program would otherwise keep
        // the 0.75.
        UseEffect(PassOf(quads[first]), keepFree, colors).Set(s_yields, layer == eQuadLayer::Sparks ? kBeforeHero : 0);
        _quads.DrawInstances(VertexStream::eShape::TriangleStrip, 4, int(first), int(end - first));
        ++_counts.draws;
    }
}
