#pragma once

class ComponentRegistry;

/// The lobby: what lies over it, what stands in it, and its screens.
void AddLobbyComponents(ComponentRegistry& registry);
