#pragma once

class ComponentRegistry;

void AddEquipComponents(ComponentRegistry& registry);
void AddLoftComponents(ComponentRegistry& registry);

/// Keeps the room in step with the account and the scene.
void HearNewsInEquip();
