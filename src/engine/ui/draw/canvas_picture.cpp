/*
 * Turns the graphics of a canvas into instances, gathered in layers. Update compares the look of
 * each entry with the one kept from last time and has the graphics refresh their quads; if nothing
 * differs, the layers stay as they are. Otherwise Add goes through all entries in drawing order,
 * cuts the quads of overlays and asks TakeLayer for a place. Quads that do not meet can share a
 * layer, while shapes and other quads are kept in separate ones.
 */
#include "engine/ui/draw/canvas_picture.h"

#include "engine/core/scene_object.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/color_effects.h"
#include "engine/ui/canvas/graphic.h"

namespace {

// Layers are kept in single bytes in _highest, so this and the one above it must stay below 256.
constexpr int kMostLayers = 200;
constexpr Area kEverything{Vec2(-1e9f), Vec2(1e9f)};

std::uint32_t Pack(const Color& color, float alpha) {
    const auto byte = [](float part) { return std::uint32_t(Clamp01(part) * 255 + 0.5f); };
    return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a * alpha) << 24;
}

Color operator*(const Color& a, const Color& b) {
    return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}

// How far the drawn quad reaches over its area; the shader adds the same.
float PaddingOf(const UiQuad& quad) {
    return quad.kind == UiQuad::eKind::Shadow ? quad.shape.y : UiQuad::IsShape(quad.kind) ? 1 : 0;
}

// Half the size of the upright box around a turned quad: a half of 10 by 4, turned by 90 degrees,
// gives 4 by 10.
Vec2 SizeSeen(const Vec3& right, const Vec3& up, const Vec2& half) {
    return glm::abs(Vec2(right)) * half.x + glm::abs(Vec2(up)) * half.y;
}

}  // namespace

// Gathers what the picture depends on besides the quads. The version of the transform stands for
// its matrix, so a look that compares equal needs no new instances.
CanvasPicture::Drawn CanvasPicture::LookOf(const GraphicList& list, const GraphicList::Entry& entry) const {
    const Graphic& graphic = *entry.graphic;
    Drawn look{&graphic,    graphic.transform().version(), graphic.color, {}, {}, 1, Vec2(0), entry.gray,
               kEverything, graphic.material.get()};
    if (entry.gradient) look.gradient1 = entry.gradient->color1, look.gradient2 = entry.gradient->color2;
    if (entry.group >= 0) {
        look.alpha = list.groups()[entry.group].alpha;
        look.shift = list.groups()[entry.group].shift;
    }
    if (entry.clip >= 0) look.clip = list.clips()[entry.clip].area;
    return look;
}

bool CanvasPicture::Update(Canvas& canvas) {
    GraphicList& list = canvas.graphics();
    bool changed = list.Update();
    const auto& entries = list.entries();
    changed |= entries.size() != _drawn.size();
    _drawn.resize(entries.size());
    for (std::size_t i = 0; i < entries.size(); ++i) {
        const Drawn look = LookOf(list, entries[i]);
        // Refresh must stay on the left of the "or": behind a look that differs it would be
        // skipped, and old quads would be drawn.
        changed |= entries[i].graphic->Refresh() || look != _drawn[i];
        _drawn[i] = look;
    }
    if (!changed) return false;

    // The layers are emptied but not removed, which keeps their memory; _layerCount tells how many
    // are in use.
    for (auto& layer : _layers) layer.clear();
    _layerCount = 0;
    _materials.clear();
    _highest.fill(0);
    for (std::size_t i = 0; i < entries.size(); ++i) Add(entries[i], _drawn[i], !canvas.root().world);
    return true;
}

void CanvasPicture::Add(const GraphicList::Entry& entry, const Drawn& look, bool overlay) {
    if (look.alpha <= 0 || look.color.a <= 0) return;
    const Mat4& matrix = entry.graphic->transform().matrix();
    const Vec3 right(matrix[0]), up(matrix[1]);
    // Neither turned nor mirrored: only then do the edges of a clip run along those of the quad,
    // so that a part of it can be given as fractions. Other quads are dropped when wholly outside
    // and otherwise kept whole.
    const bool upright = right.y == 0 && up.x == 0 && right.x > 0 && up.y > 0;
    // In the scene a quad counts as covering the whole screen, so each one lands at or above those
    // before it, whatever the camera sees.
    const Area screen{Vec2(0), Vec2(Screen::size())};
    for (const UiQuad& quad : entry.graphic->quads()) {
        const bool isShape = UiQuad::IsShape(quad.kind);
        const Vec2 half = quad.area.size() * 0.5f, reach = half + PaddingOf(quad);
        UiInstance instance{Vec3(matrix * Vec4(quad.area.center() + look.shift, 0, 1)), right, up, half};
        Area part{Vec2(0), Vec2(1)}, covered = screen;
        if (overlay) {
            const Vec2 middle(instance.middle), extent = SizeSeen(right, up, reach);
            const Vec2 low = glm::max(glm::max(look.clip.min, screen.min), middle - extent);
            const Vec2 high = glm::min(glm::min(look.clip.max, screen.max), middle + extent);
            if (low.x >= high.x || low.y >= high.y) continue;
            // With the middle at 50, an extent of 50 and a clip from 25 on, the part runs from
            // 0.25 to 1.
            if (upright) part = {(low - middle + extent) / (2.f * extent), (high - middle + extent) / (2.f * extent)};
            // A soft rim may lie below the letters beside it.
            const Vec2 body = SizeSeen(right, up, half);
            covered = {glm::max(low, middle - body), glm::min(high, middle + body)};
        }
        // Far from the corner of the screen a small one reaches a trace past its own end.
        const Vec4 ends = glm::clamp(Vec4(part.min, part.max), 0.f, 1.f) * 65535.f + 0.5f;
        for (int i = 0; i < 4; ++i) instance.part[i] = std::uint16_t(ends[i]), instance.texels[i] = quad.texels[i];
        instance.shape = quad.shape;
        // What is not tinted keeps its own colours and takes only the opacity.
        const Color tint = quad.tinted ? look.color : Color().WithAlpha(look.color.a);
        instance.top = Pack(quad.top * tint * (quad.tinted ? look.gradient1 : Color()), look.alpha);
        instance.bottom = Pack(quad.bottom * tint * (quad.tinted ? look.gradient2 : Color()), look.alpha);
        // The outline of a letter keeps its colour.
        instance.edge = Pack(quad.edge * (isShape ? tint : Color().WithAlpha(tint.a)), look.alpha);
        instance.kind = std::uint8_t(quad.kind);
        instance.gray = look.gray;
        instance.effect = EffectOf(look.material);

        const int layer = TakeLayer(covered, isShape);
        if (int(_layers.size()) <= layer) _layers.resize(layer + 1);
        _layers[layer].push_back(instance);
        _layerCount = std::max(_layerCount, layer + 1);
    }
}

// 0 means no effect, so the numbers start at 1. They are places in _materials, which Update
// empties, and hold only for the current picture.
std::uint8_t CanvasPicture::EffectOf(const Material* material) {
    if (!material) return 0;
    const auto found = std::find(_materials.begin(), _materials.end(), material);
    const auto place = found - _materials.begin();
    if (found == _materials.end()) _materials.push_back(material);
    return std::uint8_t(place + 1);
}

// The lowest layer of its program that is not below anything already drawn at that place.
int CanvasPicture::TakeLayer(const Area& pixels, bool isShape) {
    const Vec2 cells = Vec2(kColumns, kRows) / Vec2(Screen::size());
    const glm::ivec2 first = glm::clamp(glm::ivec2(pixels.min * cells), {0, 0}, {kColumns - 1, kRows - 1});
    // Clamped from the first cell on, so that at least one cell is taken.
    const glm::ivec2 last = glm::clamp(glm::ivec2(pixels.max * cells), first, {kColumns - 1, kRows - 1});
    int layer = 0;
    for (int row = first.y; row <= last.y; ++row)
        for (int column = first.x; column <= last.x; ++column)
            layer = std::max<int>(layer, _highest[row * kColumns + column]);
    // Shapes take even layers, the rest odd ones. On an empty place a shape gets 0, letters over
    // it 1 and the next shape above them 2. A shape over a shape stays in the same layer, behind
    // it in the list. At the limit quads share the last two layers.
    if ((layer % 2 == 0) != isShape) layer = std::min(layer + 1, kMostLayers + !isShape);
    // All touched cells are raised, even those that were lower, so that what comes later at any of
    // them is not put below this quad.
    for (int row = first.y; row <= last.y; ++row)
        std::fill_n(&_highest[row * kColumns + first.x], last.x - first.x + 1, std::uint8_t(layer));
    return layer;
}
