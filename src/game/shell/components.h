/*
 * Declares the function that adds the shell's component types to a registry.
 */
#pragma once

class ComponentRegistry;

void AddShellComponents(ComponentRegistry& registry);
