/*
 * Declares the one call that registers the showcase's components.
 */
#pragma once

class ComponentRegistry;

void AddShowcaseComponents(ComponentRegistry& registry);
