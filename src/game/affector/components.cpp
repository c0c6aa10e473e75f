#include "game/affector/components.h"

#include "engine/core/registration.h"
#include "game/affector/affector_processor.h"

void AddAffectorComponents(ComponentRegistry& registry) {
    // What moves its owner writes the body's speed after the owner's own controller.
    registry.Add<AffectorProcessor>().StepOrder(10);
}
