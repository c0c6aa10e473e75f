#pragma once
#include <vector>

#include "engine/content/assets.h"
#include "engine/core/component.h"
#include "engine/ui/draw/surface.h"

class Fields;

/// Lets the image beside it show an element.
class ElementMark final : public Component {
public:
    static void Describe(Fields& fields);

    std::vector<Asset<Surface>> surfaceList;  ///< one for each element

    void Show(int powerSource);
};
