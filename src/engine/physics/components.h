#pragma once
class ComponentRegistry;

/// Colliders and bodies, by the names that templates use.
void AddPhysicsComponents(ComponentRegistry& registry);
