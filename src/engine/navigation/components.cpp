#include "engine/navigation/components.h"

#include "engine/core/registration.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/navigation/navigation_exclusion.h"

void AddNavigationComponents(ComponentRegistry& registry) {
    registry.Add<NavigationAgent>().StepOrder(-10);  // before those who ask it for the way
    registry.Add<NavigationExclusion>();
}
