#include "game/run/visit_testing.h"

#include "data/json.h"
#include "data/record_names.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/run/gate_pillar.h"
#include "game/run/road_player_testing.h"

void EnterRun(TestScene& scene) {
    RoadPlayer player(scene);
    EXPECT_TRUE(player.PlayUntil(
        [] { return !CurrentScene::IsInLobby() && GatePillar::Exists() && !GatePillar::instance().processing(); }, 30));
    player.StandStill();
    scene.Frames(2);
}

void OpenChapter(TestScene& scene, int chapter, bool fog) {
    PlayerData& player = PlayerData::instance();
    player.highestPlayChapter = player.selectedChapter = chapter;
    player.highestClearStage = 0;
    player.chaosMode = fog;
    scene.backend->ChangeAccount(Json::Object(
        {{"statistics", Json::Object({{Record::kHighestPlayChapter, chapter}, {Record::kHighestClearStage, 0}})},
         {"userData", Json::Object({{Record::kSelectedChapter, chapter}, {Record::kChaos, fog ? 1 : 0}})}}));
    StageDataManager::DestroyInstance();
    StageManager::instance().playChapter = chapter;
}

void VisitStage(TestScene& scene, int number) {
    StageManager& stage = StageManager::instance();
    stage.playStage = number - 1;
    if (GatePillar::IsShown()) GatePillar::instance().object().SetActive(false);
    const std::vector<Ref<MonsterActor>> left = BattleInstanceManager::instance().GetLiveMonsterList();
    for (const Ref<MonsterActor>& monster : left) BattleInstanceManager::instance().OnDieMonster(*monster);
    stage.GetNextStageInfo();
    EXPECT_TRUE(scene.RunUntil([&] { return stage.IsDoneLoadAsyncNextStage(); }, 5));
    stage.MoveToNextStage();
    scene.Frames(2);
}

void VisitMap(TestScene& scene, const std::string& mapId) {
    const int number = StageManager::instance().playStage + 1;
    StageDataManager::instance().SetCachedMapData(Json::Object({{std::to_string(number), mapId}}).Dump());
    VisitStage(scene, number);
}
