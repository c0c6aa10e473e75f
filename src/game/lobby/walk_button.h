#pragma once
#include "engine/content/assets.h"
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/ui/draw/surface.h"

class Image;

/// The way on, where his thumb lies: he sets out as if he had touched the post, whose sign says where to.
class WalkButton final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Image> plate;
    Asset<Surface> callingSurface, waitingSurface;

    bool waits = false;  ///< something else on the Landing is golden

    void OnClick();
    void OnUpdate() override;
    void OnDisabled() override;
};
