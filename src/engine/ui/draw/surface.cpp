/*
 * Turns the look of a panel into a stack of quads, appended from back to front: shadow, glow,
 * rims, lip and at last the body. All of them derive from one area, grown, shrunk or lowered. The
 * body is a ring, a blurred panel or a plain box, and the kind decides what the numbers in its
 * shape mean.
 */
#include "engine/ui/draw/surface.h"

#include "engine/core/fields.h"
#include "engine/ui/draw/ui_quad.h"

namespace {

constexpr Color kShade = Color::Hex(0x070818);
constexpr float kShineWidth = 2;
constexpr float kGlowWidth = 14;

Area Grown(const Area& area, float by) {
    return {area.min - by, area.max + by};
}

// The y axis points up, so lowering subtracts.
Area Lowered(const Area& area, float by) {
    return {area.min - Vec2(0, by), area.max - Vec2(0, by)};
}

UiQuad Box(const Area& area, float radius, const Color& top, const Color& bottom) {
    UiQuad quad;
    quad.area = area;
    // A radius of 50 on an area of 100 by 40 becomes 20, which rounds the short sides fully.
    quad.shape.x = std::min(radius, std::min(area.size().x, area.size().y) / 2);
    quad.top = top;
    quad.bottom = bottom;
    return quad;
}

UiQuad Blurred(const Area& area, float radius, float softness, const Color& color) {
    UiQuad quad = Box(area, radius, color, color);
    quad.kind = UiQuad::eKind::Shadow;
    quad.shape.y = softness;
    // Shadow and glow keep their own colour when the graphic is tinted.
    quad.tinted = false;
    return quad;
}

}  // namespace

void Surface::Describe(Fields& fields) {
    fields.Add<&Surface::inset, &Surface::radius, &Surface::top, &Surface::bottom, &Surface::blur, &Surface::edgeWidth,
               &Surface::edge, &Surface::shine, &Surface::lipHeight, &Surface::lip, &Surface::shadow,
               &Surface::shadowAlpha, &Surface::glow, &Surface::rims, &Surface::ring>();
}

void Surface::Rim::Describe(Fields& fields) {
    fields.Add<&Rim::width, &Rim::top, &Rim::bottom>();
}

void Surface::AddQuads(const Area& outer, float fill, std::vector<UiQuad>& quads) const {
    const Area area = Grown(outer, -inset);
    // An inset that eats the whole area leaves nothing, not even the shadow.
    if (area.size().x <= 0 || area.size().y <= 0) return;
    if (shadow > 0) {
        // The lip moves the shadow too: a softness of 10 and a lip of 10 lower it by 5 + 7 = 12.
        const float down = lipHeight > 0 ? lipHeight * 0.7f : 0;
        quads.push_back(
            Blurred(Lowered(outer, shadow / 2 + down), radius + inset, shadow, Color{kShade}.WithAlpha(shadowAlpha)));
    }
    if (glow.a > 0) quads.push_back(Blurred(Grown(area, 2), radius + 2, kGlowWidth, glow));
    // The radius grows with the width to keep the corners concentric. A wider rim after a narrower
    // one would cover it.
    for (const Rim& rim : rims) quads.push_back(Box(Grown(area, rim.width), radius + rim.width, rim.top, rim.bottom));
    if (lipHeight > 0) quads.push_back(Box(Lowered(area, lipHeight), radius, lip, lip));

    UiQuad body = Box(area, radius, top, bottom);
    // A ring takes precedence over blur and replaces the whole shape, the radius included.
    if (ring > 0) {
        body.kind = UiQuad::eKind::Ring;
        body.shape = {ring, 0, fill, 0};
    } else if (blur != eBlur::None) {
        body.kind = UiQuad::eKind::Blur;
        body.shape.w = blur == eBlur::Strong ? 1 : 0;
        // The blur program multiplies its cover by the edge's alpha, which is 0 in a new quad.
        body.edge = Color();
    } else {
        body.shape.y = edgeWidth;
        body.edge = edge;
        body.shape.z = shine > 0 ? kShineWidth : 0;
        body.shape.w = shine;
    }
    quads.push_back(body);
}
