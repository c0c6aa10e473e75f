#include "game/run/visit_testing.h"

#include <algorithm>
#include <cmath>

#include "data/actor_rows.h"
#include "data/equip_rows.h"
#include "data/json.h"
#include "data/record_names.h"
#include "data/stage_rows.h"
#include "engine/content/load.h"
#include "game/account/character_data.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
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
    fog = fog || !TableDataManager::instance().FindStageTableData(chapter, 1, false);  // Open Water has no road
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

void TakeHero(TestScene& scene, const std::string& actorId) {
    PlayerData::instance().AddNewCharacter(actorId, "", 1, false);
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    const Vec3 place = battle.playerActor->transform().position();
    battle.standbySwapPlayerActor = true;
    Instantiate(LoadNow(actorId), place, kNoRotation);
    scene.Frames(30);
    battle.playerActor->InitializeCanvas();  // somebody new is in a scene that does so itself, once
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
    BattleInstanceManager::instance().BakeNavMesh();  // those who were left there still count as walkers
    scene.Frames(2);
}

void VisitMap(TestScene& scene, const std::string& mapId, int number) {
    if (number == 0) number = StageManager::instance().playStage + 1;
    StageDataManager::instance().SetCachedMapData(Json::Object({{std::to_string(number), mapId}}).Dump());
    VisitStage(scene, number);
}

namespace {

/// What falls on the way, and what the last boss of each road has given: another kind each time.
void WearTools(int chapter) {
    constexpr int kGood = 1, kEpic = 3;
    TimeSpaceData& tools = TimeSpaceData::instance();
    for (const EquipTableData& row : TableDataManager::instance().equipTable.dataArray) {
        const bool isPrize = row.grade == kEpic && row.equipType == row.startingDropChapter % TimeSpaceData::Amount;
        if (row.startingDropChapter > chapter || !(isPrize || row.grade <= kGood)) continue;
        const auto tool = std::make_shared<EquipData>();
        tool->equipId = row.equipId;
        tool->mainStatusValue = row.max;
        if (tools.IsBetterEquip(*tool)) tools.Try(row.equipType, tool);
    }
}

}  // namespace

void ArmHero(const StageTableData& stage, float times) {
    // By chapter, against the strength of its monsters. Taken from `journey` with "stages".
    constexpr float kHp[] = {16, 11, 7.5f, 7, 7, 9, 8, 7, 6.5f, 8};
    constexpr float kAttack[] = {0.5f, 0.35f, 0.24f, 0.2f, 0.23f, 0.38f, 0.36f, 0.33f, 0.36f, 0.32f};
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    const TableDataManager& tables = TableDataManager::instance();
    const std::size_t chapter = std::min(std::size_t(stage.chapter), std::size(kHp) - 1);
    ActorStatus& status = *hero.actorStatus;
    WearTools(stage.chapter);
    CharacterData& character = *PlayerData::instance().GetCharacterData(hero.actorId);
    character.powerLevel = tables.FindChapterTableData(stage.chapter)->winningPowerLevel;
    character.pp = tables.FindPowerLevelTableData(character.powerLevel)->requiredAccumulatedPowerPoint;
    status.InitializeActorStatus();
    const float hp = times * kHp[chapter] * stage.standardAtk * tables.FindActorTableData(hero.actorId)->multiHp;
    ChangeActorStatusAffector::Add(hero, eActorStatus::MaxHp, hp - status.GetValue(eActorStatus::MaxHp));
    const float attack = kAttack[chapter] * stage.standardHp / status.GetValue(eActorStatus::Attack);
    ChangeActorStatusAffector::Add(hero, eActorStatus::AttackAddRate, attack - 1);
    status.SetHpRatio(1);
}

int FindWell() {
    constexpr int kWells = 3;
    const TableDataManager& tables = TableDataManager::instance();
    int lamp = 1;
    while (tables.FindStageTableData(StageManager::instance().playChapter, lamp, false)->grouping != kWells) ++lamp;
    return lamp;
}
