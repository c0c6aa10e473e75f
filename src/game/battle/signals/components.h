#pragma once

/// Everything that states of animations can do to a fight.
void AddBattleSignals();
