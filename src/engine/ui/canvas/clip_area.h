#pragma once
#include "engine/ui/canvas/canvas_part.h"

class Fields;

/// Cuts off what lies below it in the tree and outside of its Rect; touches do not reach that either.
class ClipArea final : public CanvasPart {
public:
    static void Describe(Fields& fields);

    /// So far outside things are still seen, for what sticks out of a cell.
    float margin = 8;
};
