/*
 * Puts a test straight into a chosen place of the game, without playing the way there. OpenChapter
 * prepares the account and EnterRun then walks from the lobby into the run, where VisitStage and
 * VisitMap jump between stages. ArmHero and LearnSkills bring the hero to the strength that suits
 * a stage. Most of this writes directly into the shared managers, so it lasts beyond the call and
 * later helpers build on it.
 */
#include "game/run/visit_testing.h"

#include <algorithm>
#include <cmath>

#include "data/equip_rows.h"
#include "data/json.h"
#include "data/record_names.h"
#include "data/stage_rows.h"
#include "engine/content/load.h"
#include "game/account/character_data.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/growth_lately.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/run/gate_pillar.h"
#include "game/run/road_player_testing.h"

void EnterRun(TestScene& scene) {
    RoadPlayer player(scene);
    // Leaving the lobby is not enough: the gate pillar has to exist and be idle, too, before the
    // test takes over.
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
    // The back end is told the same as PlayerData above, so that both agree whenever the account
    // is read from there.
    scene.backend->ChangeAccount(Json::Object(
        {{"statistics", Json::Object({{Record::kHighestPlayChapter, chapter}, {Record::kHighestClearStage, 0}})},
         {"userData", Json::Object({{Record::kSelectedChapter, chapter}, {Record::kChaos, fog ? 1 : 0}})}}));
    // Drops the maps cached for the chapter before, which would otherwise be used on this one.
    StageDataManager::DestroyInstance();
    StageManager::instance().playChapter = chapter;
}

void TakeHero(TestScene& scene, const std::string& actorId) {
    PlayerData::instance().AddNewCharacter(actorId, "", 1, false);
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    // Read while playerActor is still the old hero. The last line of this function already speaks
    // to the new one.
    const Vec3 place = battle.playerActor->transform().position();
    battle.standbySwapPlayerActor = true;
    Instantiate(LoadNow(actorId), place, kNoRotation);
    scene.Frames(30);
    battle.playerActor->InitializeCanvas();  // somebody new is in a scene that does so itself, once
}

void VisitStage(TestScene& scene, int number) {
    StageManager& stage = StageManager::instance();
    // One less than wanted, since the steps below move on to the next stage: for stage 5 it is set
    // to 4.
    stage.playStage = number - 1;
    if (GatePillar::IsShown()) GatePillar::instance().object().SetActive(false);
    // A copy, because reporting a death may change the list of the living.
    const std::vector<Ref<MonsterActor>> left = BattleInstanceManager::instance().GetLiveMonsterList();
    for (const Ref<MonsterActor>& monster : left) BattleInstanceManager::instance().OnDieMonster(*monster);
    stage.GetNextStageInfo();
    // The next stage loads in the background, and moving there has to wait for it.
    EXPECT_TRUE(scene.RunUntil([&] { return stage.IsDoneLoadAsyncNextStage(); }, 5));
    stage.MoveToNextStage();
    BattleInstanceManager::instance().BakeNavMesh();  // those who were left there still count as walkers
    scene.Frames(2);
}

void VisitMap(TestScene& scene, const std::string& mapId, int number) {
    if (number == 0) number = StageManager::instance().playStage + 1;
    // Replaces all cached maps with this single one, under the stage's number as key. It has to
    // happen before VisitStage, which asks for the next stage's data.
    StageDataManager::instance().SetCachedMapData(Json::Object({{std::to_string(number), mapId}}).Dump());
    VisitStage(scene, number);
}

namespace {

/// With which typical players come to each road, and to a lamp of Open Water: `journey` with "evenings" tells.
int LevelOnArrival(const StageTableData& stage) {
    constexpr int kLevels[] = {1, 3, 4, 6, 7, 8, 11, 12, 13, 15, 18, 19, 21, 25, 28, 31, 35, 40};
    // The chapter is the index: chapter 5 gives level 8, chapter 17 gives 40. From 18 on the level
    // depends on the stage instead.
    return stage.chapter < int(std::size(kLevels)) ? kLevels[stage.chapter] : OpenWater::LevelToWin(stage.stage);
}

/// One hook more on each road, with the best of what has fallen so far, and what the last boss of each has given:
/// another kind each time.
void WearTools(const StageTableData& stage) {
    constexpr int kFine = 2, kEpic = 3, kLastLampOfRoads = 12;
    TimeSpaceData& tools = TimeSpaceData::instance();
    for (const EquipTableData& row : TableDataManager::instance().equipTable.dataArray) {
        // The kind of the prize follows from its chapter, so successive roads give successive
        // kinds, starting over after the last.
        const bool isPrize = row.grade == kEpic && row.equipType == row.startingDropChapter % TimeSpaceData::Amount;
        // On chapter 4 these are the kinds 0, 1 and 2.
        const bool isFound = row.grade <= kFine && row.equipType < stage.chapter - 1;
        if (row.startingDropChapter >= stage.chapter || !(isPrize || isFound) ||
            row.startingDropStage > std::max(stage.stage, kLastLampOfRoads))
            continue;
        const auto tool = std::make_shared<EquipData>();
        tool->equipId = row.equipId;
        // Each tool has the highest main value its row allows. As only a better one replaces what
        // is worn, the order of the rows matters little.
        tool->mainStatusValue = row.max;
        if (tools.IsBetterEquip(*tool)) tools.Try(row.equipType, tool);
    }
}

/// The Almanac comes with the second evening, and is cheap: each page is read as soon as it opens.
void ReadPages(int chapter, int level) {
    constexpr int kFirstRoad = 6;
    // Starts from nothing, so an earlier call leaves no pages behind. The last page that fits
    // wins, which expects the rows in rising order.
    PlayerData::instance().researchLevel = 0;
    for (const ResearchTableData& page : TableDataManager::instance().researchTable.dataArray)
        if (chapter >= kFirstRoad && page.requiredCharacterLevel <= level)
            PlayerData::instance().researchLevel = page.level;
}

/// The first two steps to Mastery come with the seventh road and the eighth, and go into his blows. Then he trains.
void Master(CharacterData& hero, int chapter) {
    constexpr int kFirstRoad = 7, kSteps = 2, kTrainingOfRoad = 500;
    // Chapter 7 gives 0 steps, chapter 8 gives 1, and from 9 on it stays at 2.
    hero.transcendLevel = std::clamp(chapter - kFirstRoad, 0, kSteps);
    hero.listStatPoint = {hero.maxStatPoint(), 0, 0, 0};
    // Begins after both steps: chapter 9 still has 0, chapter 10 has 500, chapter 12 has 1500.
    hero.trainingValue = kTrainingOfRoad * std::max(0, chapter - kFirstRoad - kSteps);
}

}  // namespace

void ArmHero(const StageTableData& stage, float times) {
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    WearTools(stage);
    CharacterData& character = *PlayerData::instance().GetCharacterData(hero.actorId);
    character.powerLevel = LevelOnArrival(stage);
    character.pp =
        TableDataManager::instance().FindPowerLevelTableData(character.powerLevel)->requiredAccumulatedPowerPoint;
    Master(character, stage.chapter);
    ReadPages(stage.chapter, character.powerLevel);
    ActorStatus& status = *hero.actorStatus;
    // Only now, since the status is worked out from the level, tools and pages set above.
    status.InitializeActorStatus();
    // Adds what is missing to the multiple: for 3 times 1000 HP it adds 2000. The ratio is set
    // after it, so that he starts with the raised HP full.
    ChangeActorStatusAffector::Add(hero, eActorStatus::MaxHp, (times - 1) * status.GetValue(eActorStatus::MaxHp));
    status.SetHpRatio(1);
}

void LearnSkills(TestScene& scene, RoadPlayer& player, const StageTableData& stage) {
    constexpr int kFirstWildRoad = 5;  // from there on each lamp brings one
    constexpr float kBefore = 0.7f;
    // On chapter 3, stage 10 gives int(6.3), so 6 skills. On chapter 5 the same stage gives 10.
    const int skills = stage.chapter < kFirstWildRoad ? int(kBefore * float(stage.stage - 1)) : stage.stage;
    StageManager& run = StageManager::instance();
    constexpr int kAtOnce = 2;  // steps of a choice
    // Two skills come with each level, rounded up, on top of the first level: 6 skills lead to
    // level 4, 10 to level 6.
    const int last = std::min(1 + (skills + 1) / kAtOnce, StageManager::GetMaxStageLevel());
    const auto& steps = TableDataManager::instance().stageExpTable.dataArray;
    while (run.playerLevel() < last) {
        run.AddExp(steps[std::size_t(run.playerLevel())].requiredExp);
        // Chooses at each check and then asks whether the choice is still open, so both steps of
        // it are answered. If it does not close in time, the loop gives up.
        const auto hasChosen = [&] { return player.ChoosePerk(), !LevelUpIndicatorCanvas::IsShow(); };
        if (!scene.RunUntil(hasChosen, 20)) break;
    }
}

int FindWell() {
    constexpr int kWells = 3;
    const TableDataManager& tables = TableDataManager::instance();
    // Searches upwards from the first lamp, and expects the road to have a well.
    int lamp = 1;
    while (tables.FindStageTableData(StageManager::instance().playChapter, lamp, false)->grouping != kWells) ++lamp;
    return lamp;
}

void WinWithHits(int hits) {
    // Set before the victory is remembered, so that it is remembered with this count.
    HitsHere::instance().Count() = hits;
    RememberVictory();
}
