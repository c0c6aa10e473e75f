/*
 * Measures how alike things look by their colours. FlatPicture paints the meshes of an object from
 * two sides, each painted pixel goes into a cell of colour space in a Palette, and the cells are
 * then held against another palette or a single colour. The functions at the end gather palettes
 * for the foes, grounds and bosses named in the tables, and the chapters that matter for a hero.
 * They load and instantiate what they measure, so tables and content have to be ready.
 */
#include "game/battle/palette_testing.h"

#include <functional>
#include <limits>

#include "data/actor_rows.h"
#include "data/stage_rows.h"
#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/mesh_renderer.h"
#include "game/account/contents_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/looks/materials/hue_changer.h"

namespace {

constexpr float kCell = 0.03f;   // two colours that lie so near are one
constexpr float kAlike = 0.05f;  // from twice as much on they are told apart at a glance
constexpr float kBrightness = 0.5f;
constexpr float kVivid = 0.12f, kPale = 0.1f;  // nobody is known by his white, grey or skin
constexpr int kPixels = 96;

// Undoes the sRGB curve, because the matrices of OKLab expect linear light.
float Linear(float value) {
    return value <= 0.04045f ? value / 12.92f : std::pow((value + 0.055f) / 1.055f, 2.4f);
}

/// Where distances are as large as eyes find them: brightness, green to red, blue to yellow (OKLab).
Vec3 AsSeen(const Vec3& color) {
    const float r = Linear(color.r), g = Linear(color.g), b = Linear(color.b);
    const float l = std::cbrt(0.4122215f * r + 0.5363325f * g + 0.0514460f * b);
    const float m = std::cbrt(0.2119035f * r + 0.6806995f * g + 0.1073970f * b);
    const float s = std::cbrt(0.0883025f * r + 0.2817188f * g + 0.6299787f * b);
    // Brightness counts half, so light and shade on one colour set it apart less than another hue
    // does.
    return {kBrightness * (0.2104543f * l + 0.7936178f * m - 0.0040720f * s),
            1.9779985f * l - 2.4285922f * m + 0.4505937f * s, 0.0259040f * l + 0.7827718f * m - 0.8086758f * s};
}

// Falls off as a bell curve: 1 for the same colour, about 0.61 at a distance of 0.05 and 0.14 at
// 0.1.
float Alike(const Vec3& way) {
    return std::exp(-glm::dot(way, way) / (2 * kAlike * kAlike));
}

/// A small picture without light or lines: what is nearest to the camera gives each point its colour.
class FlatPicture {
public:
    // The diagonal of the bounds becomes 96 pixels long, so the thing fits in however it is
    // turned. The lower limit keeps a thing without extent from dividing by zero.
    FlatPicture(const Vec3& low, const Vec3& high, float yaw)
        : _view(glm::conjugate(Euler(44, yaw, 0))),
          _middle((low + high) * 0.5f),
          _scale(float(kPixels) / std::max(glm::length(high - low), 0.01f)) {}

    void Draw(const MeshData& mesh, const Mat4& place, float hue) {
        // The hue is a part of a full turn about the grey axis: 0.25 turns by 90 degrees, and
        // greys stay as they are.
        const Quat turn = AngleAxis(hue * 360, Normalize(Vec3(1)));
        for (std::size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
            std::array<Vec3, 3> at;
            Vec3 color(0);
            for (std::size_t k = 0; k < 3; ++k) {
                const MeshVertex& corner = mesh.vertices[mesh.indices[i + k]];
                // The middle of the thing lands in the middle of the picture. Depth is shifted by
                // the same amount, which leaves its order as it was.
                at[k] = _view * (Vec3(place * Vec4(corner.position, 1)) - _middle) * _scale + Vec3(float(kPixels) / 2);
                color += corner.color / 3.f;
            }
            // Squaring and the root stand in for the way to linear light and back. The turn can
            // push a channel below 0, where the root would not be a number, so the clamp has to
            // come before it.
            Fill(at, glm::sqrt(glm::clamp(turn * (color * color), 0.f, 1.f)));
        }
    }

    // Pixels that no triangle reached keep the depth kFar and are left out, so the background
    // never gets into a palette.
    template <class Use>
    void ForEach(const Use& use) const {
        for (std::size_t i = 0; i < _colors.size(); ++i)
            if (_depths[i] < kFar) use(_colors[i]);
    }

private:
    static constexpr float kFar = std::numeric_limits<float>::max();

    void Fill(const std::array<Vec3, 3>& at, const Vec3& color) {
        const auto side = [](const Vec3& a, const Vec3& b, const Vec2& p) {
            return (b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x);
        };
        // Twice the area, with a sign for the winding. Dividing by it makes the weights of an
        // inner point positive either way round, so triangles seen from behind are painted too.
        const float area = side(at[0], at[1], Vec2(at[2]));
        // A triangle seen edge-on covers nothing and would divide by zero.
        if (area == 0) return;
        const auto pixel = [](float value) { return std::clamp(int(value), 0, kPixels - 1); };
        const Vec3 low = glm::min(glm::min(at[0], at[1]), at[2]), high = glm::max(glm::max(at[0], at[1]), at[2]);
        for (int y = pixel(low.y); y <= pixel(high.y); ++y)
            for (int x = pixel(low.x); x <= pixel(high.x); ++x) {
                // Tested at the middle of the pixel; a triangle so small that it holds no such
                // middle leaves no trace.
                const Vec2 point(float(x) + 0.5f, float(y) + 0.5f);
                const float a = side(at[1], at[2], point) / area, b = side(at[2], at[0], point) / area, c = 1 - a - b;
                if (a < 0 || b < 0 || c < 0) continue;
                const float depth = a * at[0].z + b * at[1].z + c * at[2].z;
                const std::size_t i = std::size_t(y) * kPixels + std::size_t(x);
                // The smaller depth is nearer. At equal depth what was drawn first stays.
                if (depth >= _depths[i]) continue;
                _depths[i] = depth;
                _colors[i] = color;
            }
    }

    Quat _view;
    Vec3 _middle;
    float _scale;
    std::vector<float> _depths = std::vector<float>(kPixels * kPixels, kFar);
    std::vector<Vec3> _colors = std::vector<Vec3>(kPixels * kPixels);
};

std::map<std::string, Palette> PalettesOfRoad(
    int chapter, const std::function<std::vector<std::string>(const MapTableData&)>& addresses) {
    std::map<std::string, Palette> result;
    const TableDataManager& tables = TableDataManager::instance();
    for (const StageTableData& stage : tables.stageTable.dataArray) {
        if (stage.chapter != chapter || stage.chaos) continue;
        std::vector<std::string> maps = stage.addRandomMap;
        maps.push_back(stage.firstFixedMap);
        // Ids without a row are passed over, and an address that several maps share is loaded and
        // measured only once.
        for (const std::string& id : maps)
            if (const MapTableData* map = tables.FindMapTableData(id))
                for (const std::string& address : addresses(*map))
                    if (!result.contains(address)) result[address] = Palette::Of(address);
    }
    return result;
}

}  // namespace

Palette Palette::Of(const SceneObject& thing) {
    std::vector<MeshRenderer*> all;
    thing.GetAllInChildren(all);
    // Only what can be seen may count, both for the bounds and for the colours.
    std::erase_if(all,
                  [](const MeshRenderer* one) { return !one->mesh() || !one->visible || !one->activeAndEnabled(); });
    // Starts inside out, so that the first vertex sets both ends.
    Vec3 low(std::numeric_limits<float>::max()), high = -low;
    for (const MeshRenderer* one : all)
        for (const MeshVertex& vertex : one->mesh()->data().vertices) {
            const Vec3 at = one->transform().TransformPoint(vertex.position);
            low = glm::min(low, at);
            high = glm::max(high, at);
        }
    Palette result;
    // Front and back go into the same palette, so a colour that shows on one side only still
    // counts.
    for (const float yaw : {0.f, 180.f}) {
        FlatPicture picture(low, high, yaw);
        for (const MeshRenderer* one : all) {
            // The hue shift may sit on any object above the mesh; without one the colours stay as
            // they are in the mesh.
            const auto* hue = one->object().GetInParents<HueChanger>();
            picture.Draw(one->mesh()->data(), one->transform().matrix(), hue ? hue->hueMinVolume : 0);
        }
        picture.ForEach([&](const Vec3& color) { result.Add(color); });
    }
    return result;
}

Palette Palette::Of(const std::string& address) {
    // The instance lives only for the measurement, which is finished before it is destroyed.
    const Ref<SceneObject> thing = Instantiate(LoadNow(address));
    Palette result = Of(*thing);
    Destroy(thing);
    return result;
}

void Palette::Add(const Vec3& color) {
    const Vec3 seen = AsSeen(color), cell = seen / kCell;
    // Rounded to the nearest cell, so cell * kCell is its middle, which the comparisons below rely
    // on: 0.05 / 0.03 gives 1.67 and goes into cell 2.
    Paint& paint = _paints[{int(std::lround(cell.x)), int(std::lround(cell.y)), int(std::lround(cell.z))}];
    ++paint.points;
    // The distance from grey decides the weight: a grey pixel counts 0.1, one at 0.06 counts 0.5,
    // and from 0.12 on each counts 1.
    paint.weight += std::clamp(std::hypot(seen.y, seen.z) / kVivid, kPale, 1.f);
}

// Each cell meets each cell of the other, so neighbouring shades add to the result and not only
// equal ones.
float Palette::Overlap(const Palette& other) const {
    float result = 0;
    for (const auto& [cell, paint] : _paints)
        for (const auto& [theirs, near] : other._paints)
            result += paint.weight * near.weight *
                      Alike(Vec3(cell[0] - theirs[0], cell[1] - theirs[1], cell[2] - theirs[2]) * kCell);
    return result;
}

// Scaled as a cosine is: a palette is 1 to itself, and the number of pixels cancels out, so a
// thing that fills more of its picture is not more alike for it. Both need at least one colour.
float Palette::LikenessTo(const Palette& other) const {
    return Overlap(other) / std::sqrt(Overlap(*this) * other.Overlap(other));
}

// Counts plain points instead of weights, so white and grey have their full share here. The
// palette must not be empty.
float Palette::ShareOf(const Color& color) const {
    const Vec3 seen = AsSeen({color.r, color.g, color.b});
    float all = 0, alike = 0;
    for (const auto& [cell, paint] : _paints) {
        all += paint.points;
        alike += paint.points * Alike(Vec3(cell[0], cell[1], cell[2]) * kCell - seen);
    }
    return alike / all;
}

std::map<std::string, Palette> FoesOfRoad(int chapter) {
    return PalettesOfRoad(chapter, [](const MapTableData& map) { return map.folk; });
}

std::map<std::string, Palette> GroundsOfRoad(int chapter) {
    return PalettesOfRoad(chapter, [](const MapTableData& map) { return std::vector{map.ground}; });
}

std::map<std::string, Palette> Bosses() {
    std::map<std::string, Palette> result;
    // Keyed by name, so a boss who appears on several maps is measured once.
    for (const MapTableData& map : TableDataManager::instance().mapTable.dataArray)
        if (!map.bossName.empty() && !result.contains(map.bossName)) result[map.bossName] = Palette::Of(map.bossName);
    return result;
}

std::vector<int> RoadsOfMany(const ActorTableData& hero) {
    const bool isFirst = hero.actorId == TableDataManager::instance().actorTable.dataArray.front().actorId;
    const int from = hero.joinsAtChapter;
    // Besides the first hero only those count who join at a chapter and have no joinsAtStage; for
    // others the list is empty.
    if (!isFirst && (!from || hero.joinsAtStage)) return {};
    std::vector<int> result;
    // One who joins at chapter 3 gets 3, 4 and 5, the first hero all from his own start on. Either
    // list ends before the first chapter without a clear road.
    for (int chapter = from; ContentsManager::HasClearRoad(chapter) && (isFirst || chapter <= from + 2); ++chapter)
        result.push_back(chapter);
    return result;
}
