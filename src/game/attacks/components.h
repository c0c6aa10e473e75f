#pragma once

class ComponentRegistry;

/// Everything that states of animations can do to a fight.
void AddBattleSignals();
void AddPatternComponents(ComponentRegistry& registry);
