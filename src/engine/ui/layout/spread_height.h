#pragma once
#include "engine/ui/layout/layout.h"

class Fields;

/// A sheet is lower where its page takes two columns: what hangs on its right edge then stands beside the rest.
class SpreadHeight final : public Layout {
public:
    static void Describe(Fields& fields);

    float height = 0;  ///< where it does; else that of its Rect

    void Arrange() override;

private:
    float _usual = 0;
};
