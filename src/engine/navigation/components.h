/*
 * Declares the call that adds the navigation components to a registry.
 */
#pragma once
class ComponentRegistry;

void AddNavigationComponents(ComponentRegistry& registry);
