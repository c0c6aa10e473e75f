#pragma once

class ComponentRegistry;

/// Attacks on their way, their patterns and their warnings.
void AddHitObjectComponents(ComponentRegistry& registry);
