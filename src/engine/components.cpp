#include "engine/components.h"

#include "engine/animation/components.h"
#include "engine/render/components.h"

void AddEngineComponents(ComponentRegistry& registry) {
    AddAnimationComponents(registry);
    AddRenderComponents(registry);
}
