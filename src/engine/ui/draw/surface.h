#pragma once
#include <vector>

#include "engine/core/math.h"

class Fields;
struct Area;
struct UiQuad;

/// How much of the scene is seen through a surface, out of focus. Without such a picture it is a tinted panel.
enum class eBlur { None, Normal, Strong };

/// How a panel, a button, a gauge looks: a box with round corners and everything that makes it a thing. Lies in
/// `content/surfaces/`, or within the template that uses it.
struct Surface {
    static constexpr const char* kFolder = "surfaces";
    static void Describe(Fields& fields);

    struct Rim {
        static void Describe(Fields& fields);
        float width = 2;
        Color top, bottom;
    };

    /// Between the area and the body, for what stands around it.
    float inset = 0;
    /// More than half the height is fully round.
    float radius = 0;
    Color top, bottom;
    eBlur blur = eBlur::None;
    float edgeWidth = 0;
    Color edge;
    /// Light below the upper edge.
    float shine = 0;
    /// The side of a thick button, seen below it.
    float lipHeight = 0;
    Color lip;
    /// How soft the shadow is; 0: none.
    float shadow = 0;
    float shadowAlpha = 0.55f;
    /// Light around it.
    Color glow{0, 0, 0, 0};
    /// Frames around it, from the outermost.
    std::vector<Rim> rims;
    /// Only a ring of that width.
    float ring = 0;

    /// `fill` is how far a ring is closed.
    void AddQuads(const Area& area, float fill, std::vector<UiQuad>& quads) const;
};
