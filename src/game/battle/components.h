#pragma once

class ComponentRegistry;

void AddBattleComponents(ComponentRegistry& registry);
void AddFieldComponents(ComponentRegistry& registry);
void AddGaugeComponents(ComponentRegistry& registry);
void AddHitObjectComponents(ComponentRegistry& registry);
void AddPerkComponents(ComponentRegistry& registry);

/// Keeps the room in step with the account.
void HearNewsInBattle();
