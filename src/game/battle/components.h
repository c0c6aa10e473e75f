#pragma once

class ComponentRegistry;

/// Those who fight, and the behaviours on their animations.
void AddBattleComponents(ComponentRegistry& registry);
