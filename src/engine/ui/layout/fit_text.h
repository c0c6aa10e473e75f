#pragma once
#include "engine/ui/layout/layout.h"

class Fields;

/// Makes its Rect as large as the text on the same object: a chip grows with its number, a card with its sentence.
class FitText final : public Layout {
public:
    static void Describe(Fields& fields);

    bool width = true;
    bool height = false;
    float least = 0;
    /// Of the width; 0: no end. Text that wraps there takes what its longest line needs.
    float most = 0;

    void Arrange() override;
};
