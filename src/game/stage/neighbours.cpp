// What the player's state asks of stages. Weak: the real answers take over as soon as they are there.

#include "game/state/client_save_data.h"
#include "game/state/quest_battle.h"

__attribute__((weak)) std::string ClientSaveData::MapDataOfRun() {
    return "{}";
}
__attribute__((weak)) bool CountsForQuests() {
    return true;
}
__attribute__((weak)) bool IsConditionMet(const QuestData::QuestInfo&) {
    return true;
}
