#pragma once
#include <memory>

#include "engine/core/math.h"
#include "engine/ui/canvas/canvas_part.h"
#include "engine/ui/draw/ui_quad.h"
#include "engine/ui/layout/area.h"

class Material;
class Fields;

/// Something that a canvas draws: an image, a text.
class Graphic : public CanvasPart {
public:
    static void Describe(Fields& fields);

    /// Multiplies the colours of the graphic.
    Color color;
    /// Takes touches. Without it they go through to what lies behind.
    bool touchTarget = false;
    /// An effect over everything that it draws, with one of the shaders "Interface/…"; none: as it is.
    std::shared_ptr<Material> material;

    /// Its area, counted from its transform.
    const Area& area() const;

    /// Brings its quads up to date. True when they are not what they were.
    virtual bool Refresh() = 0;
    const std::vector<UiQuad>& quads() const { return _quads; }

protected:
    std::vector<UiQuad> _quads;
};
