/*
 * Passes one registry through six modules in turn, each with its own function for adding, so a new
 * module needs an include and a call here.
 */
#include "engine/components.h"

#include "engine/animation/components.h"
#include "engine/audio/components.h"
#include "engine/navigation/components.h"
#include "engine/physics/components.h"
#include "engine/render/components.h"
#include "engine/ui/components.h"

void AddEngineComponents(ComponentRegistry& registry) {
    AddAnimationComponents(registry);
    AddNavigationComponents(registry);
    AddAudioComponents(registry);
    AddPhysicsComponents(registry);
    AddRenderComponents(registry);
    AddUiComponents(registry);
}
