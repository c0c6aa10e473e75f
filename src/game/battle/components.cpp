#include "game/battle/components.h"

void AddBattleComponents(ComponentRegistry&) {}
