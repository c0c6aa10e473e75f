#pragma once
#include <span>

#include "engine/render/effects/effect_shapes.h"
#include "engine/render/mesh/mesh.h"
#include "engine/render/scene/surface_look.h"

class Material;

/// What is drawn from quads, from below to above: safe places, which warnings leave free; warnings; light on the floor
/// beside them; marks on the ground, which have to leave them free; signs that lie over both; sparks, glows and smoke;
/// shots, which nothing may hide.
enum class eQuadLayer { SafePlaces, Warnings, BesideWarnings, Marks, Signs, Sparks, Shots };

/// Everything that is to be drawn in one frame. Equal things are put together, so that each kind is one draw; the
/// memory is kept from frame to frame.
class DrawList final {
public:
    /// What stands this far out of sight may still throw its shadow into it.
    static constexpr float kShadowReach = 1.5f;

    /// Shapes on the ground never lie over a warning, unless they have this order: one that is made like a warning is a
    /// safe place then. Below 0 they are light on the floor where no warning is.
    static constexpr int kOverWarnings = 3;

    struct SurfaceOptions {
        bool outline = false;
        bool castShadow = true;
        bool showsThrough = false;
        bool overScenery = false;
        bool overEffects = false;
        /// All of it, by the part `extra` names as dissolved.
        bool seenThrough = false;
        /// Where others may not hide it.
        bool keepsFree = false;
        bool behindFigures = false;
    };
    /// Instances of one mesh part that are drawn at once.
    struct Run {
        Mesh* mesh;
        const Mesh::Part* part;
        Material* material;
        int first;
        int count;
        eSurfacePass pass;
        SurfaceOptions options;
    };

    void Clear();
    /// Of all solid things from now on. See Environment::layersBehind.
    enum class eStanding { Usual, Clear, Behind };
    void SetStanding(eStanding standing) { _standing = standing; }
    /// Solid things with one of the surface shaders.
    void AddSurface(Mesh& mesh, const Mesh::Part& part, Material& material, eSurfacePass pass,
                    const SurfaceInstance& instance, SurfaceOptions options);
    /// What stands behind all figures: the stretch of its mesh, and the instance, which may still fade.
    template <class Action>
    void ForEachBehind(const Action& action) {
        for (const Entry& entry : _solid)
            if (entry.run.pass == eSurfacePass::Faint && entry.run.options.behindFigures)
                action(*entry.run.part, _added[std::size_t(entry.instance)]);
    }
    /// With a shader of its own.
    void AddMesh(Mesh& mesh, const Mesh::Part& part, Material& material, const SurfaceInstance& instance, float depth);

    /// Glows and particles of one emitter; `depth` orders the emitters.
    void BeginQuads(float depth) { _quadBatches.push_back({depth, int(_quads.size())}); }
    /// They lie below all others, higher orders above lower ones, and of warnings those above that strike sooner.
    void BeginQuadsOnGround(eEffectShape shape, int order, float progress = 0);
    void AddQuad(const EffectQuad& quad) { _quads.push_back(quad); }
    /// One line; neighbouring vertices are its left and right side. What lies on the floor ends with it.
    void BeginRibbon(bool onFloor = false) { _ribbonStart = true, _isOnFloor = onFloor; }
    void AddRibbonVertex(const RibbonVertex& vertex);

    /// Everything that shines and was added since then.
    struct Lights {
        std::size_t quads = 0, ribbons = 0;
    };
    Lights lightsSoFar() const { return {_quads.size(), _ribbons.size()}; }
    std::span<EffectQuad> QuadsSince(const Lights& then) { return std::span(_quads).subspan(then.quads); }
    std::span<RibbonVertex> RibbonsSince(const Lights& then) { return std::span(_ribbons).subspan(then.ribbons); }

    /// Orders everything; the results below are valid until the next Clear.
    void Finish();
    const std::vector<Run>& runs() const { return _runs; }
    const std::vector<Run>& transparentRuns() const { return _transparentRuns; }
    const std::vector<SurfaceInstance>& instances() const { return _instances; }
    const std::vector<EffectQuad>& quads() const { return _sortedQuads; }
    /// Layers of quads follow each other: one begins where that before it ends.
    std::size_t EndOf(eQuadLayer layer) const { return _layerEnds[std::size_t(layer)]; }
    const std::vector<RibbonVertex>& ribbons() const { return _ribbons; }
    const std::vector<RibbonVertex>& ribbonsOnFloor() const { return _ribbonsOnFloor; }

private:
    struct Entry {
        std::uint64_t key;
        int instance;
        Run run;
    };
    struct QuadBatch {
        float depth;
        int first;
        int end = 0;
    };

    void Add(std::vector<Entry>& entries, std::uint64_t key, const Run& run, const SurfaceInstance& instance);
    void MakeRuns(std::vector<Entry>& entries, std::vector<Run>& runs);

    std::vector<Entry> _solid;
    std::vector<Entry> _transparent;
    std::vector<SurfaceInstance> _added;
    std::vector<SurfaceInstance> _instances;
    std::vector<Run> _runs;
    std::vector<Run> _transparentRuns;
    std::vector<EffectQuad> _quads;
    std::vector<QuadBatch> _quadBatches;
    std::vector<EffectQuad> _sortedQuads;
    std::array<std::size_t, 7> _layerEnds{};
    std::vector<RibbonVertex> _ribbons, _ribbonsOnFloor;
    bool _ribbonStart = false, _isOnFloor = false;
    eStanding _standing = eStanding::Usual;
};
