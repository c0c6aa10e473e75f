#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class DisableObject;
class TweenAnimation;

/// A reward box on the ground: it waits for a tap, opens and goes. Pooled; it comes back closed.
class RandomBoxAnimator final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> touchCanvasObject;            ///< says that it wants to be tapped
    Ref<DisableObject> disableObjectComponent;     ///< takes it away some time after it has opened
    Ref<TweenAnimation> punchScaleTweenAnimation;  ///< while it waits
    std::vector<Ref<TweenAnimation>> openAnimator;

    void WaitForTouch();
    void Open();

    void OnDisabled() override;
};
