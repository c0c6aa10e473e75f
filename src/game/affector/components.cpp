#include "game/affector/components.h"

#include "engine/core/component_type.h"
#include "game/affector/affector_processor.h"

void AddAffectorComponents(ComponentRegistry& registry) {
    // What moves its owner writes the body's speed after the owner's own controller.
    registry.Add<AffectorProcessor>("AffectorProcessor").StepOrder(10);
}
