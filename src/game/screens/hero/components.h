/*
 * Declares the function through which a ComponentRegistry receives this screen's components.
 */
#pragma once

class ComponentRegistry;

void AddHeroComponents(ComponentRegistry& registry);
