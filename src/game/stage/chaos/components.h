/*
 * Declares the call that adds the chaos components to a registry.
 */
#pragma once

class ComponentRegistry;

void AddChaosComponents(ComponentRegistry& registry);
