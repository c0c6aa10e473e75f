#pragma once
#include "game/account/quest_data.h"

/// Quests count in battles of chapters alone.
bool CountsForQuests();
/// Whether the character in battle is of the kind that the quest asks for.
bool IsConditionMet(const QuestData::QuestInfo& quest);
