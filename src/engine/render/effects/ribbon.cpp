/*
 * Turns a row of points into a band by adding two vertices for each point, one on either side.
 */
#include "engine/render/effects/ribbon.h"

#include "engine/render/scene/camera_view.h"
#include "engine/render/scene/draw_list.h"

void DrawRibbon(DrawList& list, const CameraView& view, std::span<const RibbonPoint> points, const RibbonStyle& style) {
    if (points.size() < 2) return;
    list.BeginRibbon();
    Vec3 side = view.right;
    for (std::size_t i = 0; i < points.size(); ++i) {
        const RibbonPoint& point = points[i];
        // The direction runs from the point before to the one after, so corners share their bend.
        // The first and last point use themselves in place of the missing neighbour.
        const Vec3 way = points[std::min(i + 1, points.size() - 1)].position - points[i > 0 ? i - 1 : 0].position;
        const Vec3 facing = style.flat ? kUp : view.position - point.position;
        // Where the line runs straight at the viewer it keeps its last side.
        if (const Vec3 across = glm::cross(way, facing); SquaredLength(across) > 1e-10f) side = Normalize(across);
        const PackedColor color = Pack(point.color);
        // Edges of -1 and 1 lie half a width from the middle.
        for (float edge : {-1.f, 1.f}) {
            list.AddRibbonVertex({point.position + side * (edge * point.width / 2), color, edge, style.brightness,
                                  style.cover, style.softness});
        }
    }
}
