#pragma once
#include "engine/core/instances.h"

class CanvasGroup;

/// Light for a moment, for what should not be missed. It comes from above and below: the middle, where everything
/// happens, stays clear.
class FlashCanvas final : public SceneService<FlashCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<CanvasGroup> light;

    static void Flash(float alpha, float goesIn, float comesIn = 0.2f);

    void OnCreated() override;
};
