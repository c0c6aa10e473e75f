#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

class Animator;
class DisableObject;
class TweenAnimation;

/// A reward box on the ground: it waits for a tap, opens and goes. Pooled; it comes back closed.
class RandomBoxAnimator final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> touchCanvasObject;            ///< says that it wants to be tapped
    Ref<DisableObject> disableObjectComponent;     ///< takes it away once it is open
    Ref<TweenAnimation> punchScaleTweenAnimation;  ///< while it waits
    std::vector<Ref<TweenAnimation>> openAnimator;
    std::vector<Ref<TweenAnimation>> internalOpenAnimator;  ///< of what is inside, a little later
    float internalOpenDelay = 0;

    void OnCreated() override;
    void OnDisabled() override;

private:
    Vec3 _defaultBoxScale{1};
};
