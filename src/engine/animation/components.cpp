/*
 * Adds the animation components to the given registry; Figure alone also gets a late order,
 * because its OnLateUpdate wants bodies to stand where they are drawn.
 */
#include "engine/animation/components.h"

#include "engine/animation/animator.h"
#include "engine/animation/crab_legs.h"
#include "engine/animation/figure.h"
#include "engine/animation/limb.h"
#include "engine/animation/soft_tail.h"
#include "engine/animation/timeline.h"
#include "engine/core/registration.h"

void AddAnimationComponents(ComponentRegistry& registry) {
    registry.Add<Animator>();
    registry.Add<CrabLegs>();
    registry.Add<Figure>().LateOrder(kPictureOrder);
    registry.Add<Limb>();
    registry.Add<SoftTail>();
    registry.Add<Timeline>();
}
