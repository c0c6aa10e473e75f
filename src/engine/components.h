#pragma once

class ComponentRegistry;

/// Makes all components of the engine known to templates.
void AddEngineComponents(ComponentRegistry& registry);
