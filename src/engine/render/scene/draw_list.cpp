#include "engine/render/scene/draw_list.h"

#include "engine/render/material/material.h"
#include "engine/render/material/shader.h"
#include "engine/render/scene/environment.h"

namespace {

// The depths of what lies on the ground, less its order.
constexpr float kOnGround = 1e5f, kWarnings = 2e5f, kSafePlaces = 3e5f, kMostOrders = 1000;

eQuadLayer LayerOf(float depth) {
    if (depth > kSafePlaces - kMostOrders) return eQuadLayer::SafePlaces;
    if (depth > kWarnings - kMostOrders) return eQuadLayer::Warnings;
    if (depth > kOnGround) return eQuadLayer::BesideWarnings;
    if (depth > kOnGround - float(DrawList::kOverWarnings)) return eQuadLayer::Marks;
    if (depth > kOnGround - kMostOrders) return eQuadLayer::Signs;
    return depth >= 0 ? eQuadLayer::Sparks : eQuadLayer::Shots;
}

/// What is thrown and reaches over a figure's head would hide the player's character just when it comes down on him.
bool IsHigh(const Mesh::Part& part, const SurfaceInstance& instance) {
    constexpr float kHead = 1.6f;
    const Vec4& height = instance.rows[1];
    return glm::dot(height, Vec4(part.center, 1)) + part.radius * Length(Vec3(height)) > kHead;
}

/// Surfaces carry the values of their material in each instance, others have only those of the whole draw.
bool LookAlike(const Material& a, const Material& b) {
    return &a == &b || (&a.shader() == &b.shader() && a.shader().isSurface());
}

}  // namespace

void DrawList::Clear() {
    _solid.clear();
    _transparent.clear();
    _added.clear();
    _quads.clear();
    _quadBatches.clear();
    _ribbons.clear();
    _ribbonsOnFloor.clear();
    _standing = eStanding::Usual;
}

void DrawList::Add(std::vector<Entry>& entries, std::uint64_t key, const Run& run, const SurfaceInstance& instance) {
    entries.push_back({key, int(_added.size()), run});
    _added.push_back(instance);
}

void DrawList::AddSurface(Mesh& mesh, const Mesh::Part& part, Material& material, eSurfacePass pass,
                          const SurfaceInstance& instance, SurfaceOptions options) {
    options.keepsFree = options.outline || _standing == eStanding::Clear;
    options.behindFigures = _standing == eStanding::Behind;
    if (_standing == eStanding::Clear && IsHigh(part, instance)) pass = eSurfacePass::Dissolving;
    if ((options.behindFigures || options.seenThrough) && pass != eSurfacePass::Dissolving) pass = eSurfacePass::Faint;
    // Figures first, floors last: what they hide is then never shaded. Who is seen through it comes after it,
    // then who stands over all effects, who shows through, and last what is only seen where none of them is.
    const auto order = std::uint64_t(material.shader().order());
    const std::uint64_t key = std::uint64_t(options.behindFigures) << 63 | std::uint64_t(options.showsThrough) << 62 |
                              std::uint64_t(options.overEffects) << 61 | std::uint64_t(options.seenThrough) << 60 |
                              std::uint64_t(options.overScenery) << 59 | std::uint64_t(!options.keepsFree) << 58 |
                              order << 56 | std::uint64_t(pass) << 52 | std::uint64_t(options.outline) << 51 |
                              std::uint64_t(options.castShadow) << 50 | std::uint64_t(mesh.id()) << 16 |
                              std::uint64_t(part.firstIndex / 3 & 0xffff);
    Add(_solid, key, {&mesh, &part, &material, 0, 0, pass, options}, instance);
    if (options.behindFigures) _added.back().look.StepBack(Environment::quiet);
}

void DrawList::AddMesh(Mesh& mesh, const Mesh::Part& part, Material& material, const SurfaceInstance& instance,
                       float depth) {
    const Run run{&mesh, &part, &material, 0, 0, eSurfacePass::Plain, {}};
    // From far to near.
    const auto distance = std::uint64_t(std::clamp(1e6f - depth * 1000, 0.f, 4e9f));
    Add(_transparent, std::uint64_t(material.shader().order()) << 56 | distance, run, instance);
}

void DrawList::BeginQuadsOnGround(eEffectShape shape, int order, float progress) {
    const bool fills = FillsUp(shape);
    const float lies = !fills || order < 0 ? kOnGround : order < kOverWarnings ? kWarnings : kSafePlaces;
    BeginQuads(lies - float(order) - (fills ? 0.9f * Clamp01(progress) : 0));
}

void DrawList::AddRibbonVertex(const RibbonVertex& vertex) {
    // All lines are one strip: doubled corners make the way from one to the next invisible.
    std::vector<RibbonVertex>& strip = _isOnFloor ? _ribbonsOnFloor : _ribbons;
    if (_ribbonStart && !strip.empty()) {
        strip.push_back(strip.back());
        strip.push_back(vertex);
    }
    _ribbonStart = false;
    strip.push_back(vertex);
}

void DrawList::MakeRuns(std::vector<Entry>& entries, std::vector<Run>& runs) {
    runs.clear();
    std::sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) { return a.key < b.key; });
    std::uint64_t last = 0;
    for (const Entry& entry : entries) {
        const bool same = !runs.empty() && entry.key == last && runs.back().mesh == entry.run.mesh &&
                          runs.back().part == entry.run.part && runs.back().pass == entry.run.pass &&
                          LookAlike(*runs.back().material, *entry.run.material);
        if (!same) {
            runs.push_back(entry.run);
            runs.back().first = int(_instances.size());
        }
        last = entry.key;
        ++runs.back().count;
        _instances.push_back(_added[std::size_t(entry.instance)]);
    }
}

void DrawList::Finish() {
    _instances.clear();
    MakeRuns(_solid, _runs);
    MakeRuns(_transparent, _transparentRuns);

    for (std::size_t i = 0; i < _quadBatches.size(); ++i)
        _quadBatches[i].end = i + 1 < _quadBatches.size() ? _quadBatches[i + 1].first : int(_quads.size());
    std::sort(_quadBatches.begin(), _quadBatches.end(), [](const QuadBatch& a, const QuadBatch& b) {
        return a.depth != b.depth ? a.depth > b.depth : a.first < b.first;
    });
    _sortedQuads.clear();
    _layerEnds = {};
    for (const QuadBatch& batch : _quadBatches) {
        _sortedQuads.insert(_sortedQuads.end(), _quads.begin() + batch.first, _quads.begin() + batch.end);
        std::fill(_layerEnds.begin() + int(LayerOf(batch.depth)), _layerEnds.end(), _sortedQuads.size());
    }
}
