/*
 * Declares the call that adds all stage components to a registry.
 */
#pragma once

class ComponentRegistry;

void AddStageComponents(ComponentRegistry& registry);
