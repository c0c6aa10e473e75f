#pragma once

class ComponentRegistry;

/// The player's state and the client of the back end.
void AddStateComponents(ComponentRegistry& registry);
