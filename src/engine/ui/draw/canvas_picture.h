#pragma once
#include <array>
#include <cstdint>
#include <vector>

#include "engine/core/math.h"
#include "engine/ui/canvas/graphic_list.h"
#include "engine/ui/draw/ui_quad.h"

class Canvas;
class Material;

/// A quad as the graphics device gets it: in the world, which for an overlay is the screen in pixels.
struct UiInstance {
    Vec3 middle, right, up;  // the vectors are one unit long
    Vec2 half;
    std::array<std::uint16_t, 4> part;  // of its width and height, 0 to 65535
    std::array<std::uint16_t, 4> texels;
    Vec4 shape;
    std::uint32_t top, bottom, edge;
    std::uint8_t kind, gray, unused, effect;  // effect: its place in the materials, from 1 on
};

/// Everything on a canvas, ready to be drawn. Shapes and letters are drawn by two programs; what does not overlap is
/// put together, so that a screen takes few draws. Made anew only when something on it has changed.
class CanvasPicture {
public:
    /// True when it is not what it was.
    bool Update(Canvas& canvas);

    /// Shapes and glyphs by turns, the lowest first; the first layer holds shapes.
    const std::vector<std::vector<UiInstance>>& layers() const { return _layers; }
    int layerCount() const { return _layerCount; }
    /// Effects that instances name.
    const std::vector<const Material*>& materials() const { return _materials; }

private:
    /// What a graphic looked like when it was drawn last.
    struct Drawn {
        const Graphic* graphic;
        unsigned place;
        Color color, gradient1, gradient2;
        float alpha;
        Vec2 shift;
        bool gray;
        Area clip;
        const Material* material;

        bool operator==(const Drawn&) const = default;
    };

    Drawn LookOf(const GraphicList& list, const GraphicList::Entry& entry) const;
    void Add(const GraphicList::Entry& entry, const Drawn& look, bool overlay);
    std::uint8_t EffectOf(const Material* material);
    int TakeLayer(const Area& pixels, bool isShape);

    static constexpr int kColumns = 45, kRows = 80;

    std::vector<Drawn> _drawn;
    std::vector<std::vector<UiInstance>> _layers;
    int _layerCount = 0;
    std::vector<const Material*> _materials;
    std::array<std::uint8_t, kColumns * kRows> _highest{};  // layer that was drawn there
};
