/*
 * Tells whether the running battle counts for quests at all, and whether its player actor meets a
 * quest's condition, by looking up that actor's table row.
 */
#include "game/account/quest_battle.h"

#include "game/basics/current_scene.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/player_actor.h"

bool CountsForQuests() {
    return !CurrentScene::IsInLobby() && !BattleManager::IsNodeWar();
}

bool IsConditionMet(const QuestData::QuestInfo& quest) {
    if (quest.cdtn == QuestData::None) return true;
    const PlayerActor* player = BattleInstanceManager::instance().playerActor.Get();
    // Without a player actor or a row for it, a quest with a condition is not met.
    const ActorTableData* row = player ? TableDataManager::instance().FindActorTableData(player->actorId) : nullptr;
    return row && (quest.cdtn == QuestData::Grade ? row->grade : row->powerSource) == quest.param;
}
