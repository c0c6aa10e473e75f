#pragma once
#include "engine/content/assets.h"
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/ui/draw/surface.h"

class Image;
class Slider;
class TweenAnimation;

/// How good a roll is: a gauge that turns to gold when it is the best.
class StatusGauge final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Slider> slider;
    Ref<Image> fillImage;
    Asset<Surface> normalSurface, fullSurface;
    /// Marks the end of the gauge while it moves; may be missing.
    Ref<TweenAnimation> endPointTweenAnimation;

    void Show(float ratio);
    /// Within CountDownNumber::kSeconds. The gold comes at the end.
    void MoveTo(float ratio);

    void OnUpdate() override;

private:
    float _ratio = 0;
    float _fillSpeed = 0;
    float _fillRemainTime = 0;
};
