#pragma once
#include "game/account/quest_data.h"

/// The player has done something for which there are quests. Only a run counts.
void ReportForQuests(QuestData::eQuestClearType what);
