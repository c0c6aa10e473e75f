#pragma once

class ComponentRegistry;

void AddBattleComponents(ComponentRegistry& registry);
void AddFieldComponents(ComponentRegistry& registry);
void AddGaugeComponents(ComponentRegistry& registry);
void AddHitObjectComponents(ComponentRegistry& registry);
void AddPerkComponents(ComponentRegistry& registry);
