/*
 * Declares the call that registers the component types of the drops.
 */
#pragma once

class ComponentRegistry;

void AddDropComponents(ComponentRegistry& registry);
