#pragma once
#include "engine/core/math.h"
#include "engine/ui/layout/layout.h"

class Fields;
class Rect;

/// Sets out its active children one after the other, in their order. They keep their own size.
class Box : public Layout {
public:
    static void Describe(Fields& fields);

    /// Left, top, right, bottom.
    Vec4 padding{0};
    float spacing = 0;
    /// Where the children stand when there is more room than they need: 0 start, 0.5 middle, 1 end.
    float align = 0;
    /// The same across the direction of the box.
    float alignAcross = 0.5f;
    /// Takes the size that its children need.
    bool fit = false;
    /// With `fit`: is never shorter than what it stands in, so that a few children can stand at the end of a list.
    bool fillsList = false;
    /// The children share the whole length evenly.
    bool share = false;
    /// The children take the whole width of a column, the whole height of a row.
    bool stretch = false;

    void Arrange() override;

protected:
    /// 0: to the right, 1: down.
    virtual int axis() const = 0;
};

class Row final : public Box {
    int axis() const override { return 0; }
};

class Column final : public Box {
    int axis() const override { return 1; }
};

/// Sets out its active children in rows of cells of one size. A row in which each has a `LayoutElement` with another
/// height takes that.
class Grid final : public Layout {
public:
    static void Describe(Fields& fields);

    /// Left, top, right, bottom.
    Vec4 padding{0};
    Vec2 cellSize{96};
    Vec2 spacing{12};
    /// 0: as many as there is room for.
    int columns = 0;
    /// Where the rows stand in a wider area: 0 left, 0.5 middle, 1 right.
    float align = 0;
    /// The rows are as full as each other, and wider cells fill them.
    bool share = false;
    /// Takes the height that its rows need.
    bool fit = true;
    /// With `fit`: is never lower than what it stands in, and a few rows stand at its lower end.
    bool fillsList = false;

    void Arrange() override;

private:
    float CellHeight(const Rect& child) const;
};
