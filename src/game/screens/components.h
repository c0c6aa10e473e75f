/*
 * One call registers the components of all the screen groups.
 */
#pragma once

class ComponentRegistry;

void AddScreensComponents(ComponentRegistry& registry);
