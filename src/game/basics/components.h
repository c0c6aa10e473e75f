/*
 * Declares the one call that enters the basic components in a registry.
 */
#pragma once

class ComponentRegistry;

void AddBasicsComponents(ComponentRegistry& registry);
