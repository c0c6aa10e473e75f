/*
 * Declares the function that registers the component for affectors.
 */
#pragma once

class ComponentRegistry;

void AddAffectorComponents(ComponentRegistry& registry);
