/*
 * Declares the single call that registers the looks components.
 */
#pragma once

class ComponentRegistry;

void AddLooksComponents(ComponentRegistry& registry);
