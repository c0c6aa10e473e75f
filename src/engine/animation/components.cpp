#include "engine/animation/components.h"

#include "engine/animation/animator.h"
#include "engine/core/component_type.h"

void AddAnimationComponents(ComponentRegistry& registry) {
    registry.Add<Animator>("Animator");
}
