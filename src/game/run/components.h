#pragma once

class ComponentRegistry;

void AddRunComponents(ComponentRegistry& registry);

/// Keeps the room in step with the account and the scene.
void HearNewsInRun();
