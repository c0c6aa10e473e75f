/*
 * Declares the one call that registers the components of the Far Flats.
 */
#pragma once

class ComponentRegistry;

void AddNodeWarComponents(ComponentRegistry& registry);
