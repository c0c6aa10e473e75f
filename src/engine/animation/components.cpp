#include "engine/animation/components.h"

#include "engine/animation/animator.h"
#include "engine/animation/crab_legs.h"
#include "engine/animation/figure.h"
#include "engine/animation/limb.h"
#include "engine/animation/soft_tail.h"
#include "engine/animation/timeline.h"
#include "engine/core/component_type.h"

void AddAnimationComponents(ComponentRegistry& registry) {
    registry.Add<Animator>("Animator");
    registry.Add<CrabLegs>("CrabLegs");
    registry.Add<Figure>("Figure").LateOrder(kPictureOrder);
    registry.Add<Limb>("Limb");
    registry.Add<SoftTail>("SoftTail");
    registry.Add<Timeline>("Timeline");
}
