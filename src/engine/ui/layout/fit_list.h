#pragma once
#include "engine/core/ref.h"
#include "engine/ui/layout/layout.h"

class Fields;
class Rect;

/// Makes its Rect only as high as it has to be for all of a list to be seen, and at most as high as its template says:
/// a window with one letter is a small one. It follows a list that grows without a jump.
class FitList final : public Layout {
public:
    static void Describe(Fields& fields);

    Ref<Rect> list;
    float least = 0;

    void Arrange() override;
    void OnEnabled() override;

private:
    float _most = 0;
    bool _follows = false;
};
