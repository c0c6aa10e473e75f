#pragma once
#include <span>

#include "engine/core/math.h"

class DrawList;
struct CameraView;

/// A point of a drawn line.
struct RibbonPoint {
    Vec3 position{0};
    float width = 0.1f;
    Color color;
};

struct RibbonStyle {
    /// Above 1 the line glows.
    float brightness = 1;
    /// 0: its light is added to what is behind. 1: it covers that.
    float cover = 0;
    float softness = 0.6f;
    /// Lies on the ground instead of facing the camera.
    bool flat = false;
};

void DrawRibbon(DrawList& list, const CameraView& view, std::span<const RibbonPoint> points, const RibbonStyle& style);
