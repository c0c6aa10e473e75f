#pragma once

class ComponentRegistry;

/// Everything that templates of the game may name: its components and its physics layers. Before content is loaded.
void AddGameComponents(ComponentRegistry& registry);
