/*
 * Passes an event on to the quests with the current character's id, or an empty one without a
 * character; lobby and node war report nothing.
 */
#include "game/battle/quest_battle.h"

#include "game/basics/current_scene.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/player_actor.h"

void ReportForQuests(QuestData::eQuestClearType what) {
    if (CurrentScene::IsInLobby() || BattleManager::IsNodeWar()) return;
    const PlayerActor* player = BattleInstanceManager::instance().playerActor.Get();
    QuestData::instance().OnQuestEvent(what, player ? player->actorId : "");
}
