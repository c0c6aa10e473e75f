#pragma once

class Call;

/// What a run has done for the quest that the player follows. Nothing when he follows none, or a new day has taken it
/// away meanwhile.
void ProceedWithQuest(Call& call, int add);
