#include "game/run/battle_mode_processor_base.h"

#include <algorithm>

#include "data/stage_rows.h"
#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "game/account/client_save_data.h"
#include "game/account/contents_manager.h"
#include "game/account/lost_tries.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/account/tutorial_link_account_canvas.h"
#include "game/basics/current_scene.h"
#include "game/basics/scene_news.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_state_affectors.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/creating_affectors.h"
#include "game/battle/affector/defence_affectors.h"
#include "game/battle/affector/heal_affectors.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/node_war_trap.h"
#include "game/battle/field/position_flag.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/battle/quest_battle.h"
#include "game/battle/rail_monster.h"
#include "game/battle/sequential_monster.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_processor.h"
#include "game/run/chapter_goal.h"
#include "game/run/gate_pillar.h"
#include "game/run/growth_since_walk.h"
#include "game/run/player_indicator_canvas.h"
#include "game/run/stolen_light.h"

// One stage after the other. The end of the run and the return to a saved one have files of their own.

namespace {

/// Nothing more will fall: what lies there comes to the player, at the latest with what is still spilling.
void ReleaseDrops() {
    DropManager& drops = DropManager::instance();
    drops.OnDropLastMonsterInStage();
    if (!drops.IsAliveAnyDropProcessor()) drops.ApplyLastDropObject();
}

/// The stage has been won before: the run was left there, or a lifeline leads back to it.
bool IsBackInRun() {
    return ClientSaveData::instance().IsLoadingInProgressGame() || NextScene::instance().buildReturnScrollUsedScene;
}

PlayerActor* Player() {
    return BattleInstanceManager::instance().playerActor.Get();
}

bool HasFallen() {
    const PlayerActor* player = Player();
    return player && player->actorStatus->IsDie();
}

/// The banner has one line: what the place has to say at once comes first.
Routine TellWhenQuiet(std::string text) {
    co_await Seconds(0.5f);
    while (BattleToastCanvas::instance().object().activeSelf()) co_await NextFrame();
    BattleToastCanvas::instance().ShowToast(text, 3.5f);
}

/// Once in a walk.
void TellOfLampsInPassing() {
    const StageManager& stage = StageManager::instance();
    if (stage.playStage == 1 && stage.IsLeftBehind())
        Scheduler::Run(TellWhenQuiet(OpenWater::TellInPassing(stage.NextStage())));
}

/// Seconds from the death of a boss until others may be looked at.
constexpr float kBossHasFallen = 1.5f;

}  // namespace

void BattleModeProcessorBase::Update() {
    UpdateSummonMonsterSpawn();
    RememberFight();
    UpdateEndProcess();
    _traps.UpdateTrap();
}

bool BattleModeProcessorBase::IsAutoPlay() const {
    return _monsterSpawned && _monsterSpawnCount > 0;
}

void BattleModeProcessorBase::AddClearPoint(int add) {
    _clearPoint += add;
    ClientSaveData::instance().clearPoint = _clearPoint;
}

// ---- A run begins

void BattleModeProcessorBase::OnStartBattle() {
    DropProcessor::ForgetReward();  // else the run would wait for it at its end
    const PlayerData& account = PlayerData::instance();
    if (PlayerActor* player = Player()) {
        GrowthSinceWalk::instance().Tell(*player);
        ApplyBeginnerHelp(*player);
    }
    if (ContentsManager::IsTutorialChapter() || account.selectedChapter != account.highestPlayChapter ||
        account.chaosMode || BattleManager::IsNodeWar() || ClientSaveData::instance().IsLoadingInProgressGame())
        return;
    // Whoever tries the frontier again starts with a point for each stage that he has reached there.
    _appliedChallengeRetryBonusClearPoint = std::max(account.highestClearStage, 0);
    AddClearPoint(_appliedChallengeRetryBonusClearPoint);
}

/// Who feels stronger than his page says is told why. Whoever has just been given a new character and takes it along
/// would otherwise regret that.
void BattleModeProcessorBase::ApplyBeginnerHelp(PlayerActor& player) {
    if (const float more = LostTries::Help(); more > 0) {
        for (const eActorStatus status : {eActorStatus::AttackAddRate, eActorStatus::MaxHpAddRate})
            ChangeActorStatusAffector::Add(player, status, more);
        Scheduler::Run(TellWhenQuiet(GetString("GameUI_HelpAfterFalls", StatusBase::Round(100 * more))));
    }
    const int chapter = PlayerData::instance().selectedChapter, powerLevel = player.actorStatus->powerLevel;
    if (!(chapter == 2 && powerLevel == 1 && player.actorId == "Actor2103") &&
        !(chapter == 4 && powerLevel <= 2 && player.actorId == "Actor1005"))
        return;
    ChangeActorStatusAffector::Add(player, eActorStatus::AttackAddRate, 0.2f);
}

// ---- From map to map

void BattleModeProcessorBase::OnPreInstantiateMap() {
    PlayerIndicatorCanvas::Show(false);
    if (const Ref<SceneObject> powerSource = std::exchange(_powerSourceObject, nullptr)) powerSource->SetActive(false);
    RailMonster::OnPreInstantiateMap();
    PositionFlag::OnPreInstantiateMap();
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    battle.FinalizeAllPositionBuffAffector(true);
    battle.DisableAllHitObjectMoving();
    battle.FinalizeAllHitObject();
    battle.FinalizeAllSummonObject();
    battle.FinalizeAllManagedEffectObject();
    NodeWarTrap::DisableAllTrap();  // nobody knows them on the next map
    constexpr int kLastStageWithLinkOffer = 5;
    if (TutorialLinkAccountCanvas::IsShown() && StageManager::instance().playStage - 1 > kLastStageWithLinkOffer)
        TutorialLinkAccountCanvas::instance().object().SetActive(false);
    _traps.Stop();
}

void BattleModeProcessorBase::OnLoadedMap() {
    _monsterSpawnCount = 0;
    _mapLoaded = true;
    _monsterSpawned = _allMonsterDown = false;
    ClientSaveData& save = ClientSaveData::instance();
    if (save.IsLoadingInProgressGame()) return TakeUpFight();
    save.stage = StageManager::instance().playStage;
    save.monsterAllKill = false;
    save.gatePillar = false;
    RememberDoor();
}

void BattleModeProcessorBase::OnSpawnFlag() {
    // A lifeline leads through stages once more: nobody is praised there for a second try.
    const int hurtInStage = ClientSaveData::instance().hurtInStage();
    _damageCountInStage = hurtInStage > 0 && hurtInStage >= StageManager::instance().playStage ? 1 : 0;
    _spawnFlagStartTime = Time::now();
    PlayerActor* player = Player();
    if (player) ApplyStagePenalty(*player);

    const StageManager& stage = StageManager::instance();
    if (stage.spawnPowerSourcePrefab) {
        _powerSourceObject = BattleInstanceManager::instance().GetCachedObject(
            stage.GetPreparedPowerSourcePrefab(), stage.currentPowerSourceSpawnPosition, kNoRotation);
        return InitializeInProgressGame();
    }
    const bool wasCleared = ClientSaveData::instance().monsterAllKill();
    InitializeInProgressGame();
    if (player && !wasCleared) FireStartStageEvents(*player);
}

void BattleModeProcessorBase::AddDamageCountOnStage() {
    if (_damageCountInStage++ > 0) return;
    ClientSaveData& save = ClientSaveData::instance();
    save.hurtInStage = std::max(save.hurtInStage(), StageManager::instance().playStage);
}

void BattleModeProcessorBase::ApplyStagePenalty(PlayerActor& player) {
    const ClientSaveData& save = ClientSaveData::instance();
    std::string penaltyId = save.IsLoadingInProgressGame() ? save.stagePenalty() : "";
    const std::vector<std::string>& penalties = StageManager::instance().currentStageTableData->stagePenaltyId;
    if (penaltyId.empty() && !penalties.empty())
        penaltyId = penalties[std::size_t(Random::global().Below(0, int(penalties.size())))];
    if (!penaltyId.empty()) player.RefreshStagePenaltyAffector(penaltyId, true);
}

void BattleModeProcessorBase::FireStartStageEvents(PlayerActor& player) {
    AffectorProcessor& affectors = *player.affectorProcessor;
    CallAffectorValueAffector::OnEvent(affectors, CallAffectorValueAffector::OnStartStage);
    ChangeAttackStateAffector::OnEventStartStage(affectors);
    ChangeAttackStateByTimeAffector::OnEventStartStage(affectors);
    AutoSideAttackAffector::OnEventStartStage(affectors);
    PaybackSpFullAffector::OnEventStartStage(affectors);
    // A lifeline leads back into the same fight: what saves him once in it has done so.
    if (StageManager::instance().returnScrollUsed &&
        ClientSaveData::instance().hurtBossStage() == StageManager::instance().playStage)
        affectors.ForEach<ImmortalWillAffector>([](ImmortalWillAffector& will) { will.SetFinalized(); });
}

// ---- Monsters come and go

void BattleModeProcessorBase::OnSpawnMonster(MonsterActor& monsterActor) {
    if (!monsterActor.countsAsEnemy()) return;
    _monsterSpawned = true;
    ++_monsterSpawnCount;
    const int stage = StageManager::instance().playStage;
    if (!monsterActor.bossMonster) return;
    if (std::exchange(_lastCheckedStageForTrap, stage) != stage) _traps.InitializeTrap();
    constexpr float kHasLanded = 0.6f;
    if (ClientSaveData::instance().hurtBossStage() == stage) Scheduler::After(kHasLanded, &HurtBossAgain);
}

void BattleModeProcessorBase::OnDieMonster(MonsterActor& monsterActor) {
    if (!monsterActor.countsAsEnemy()) return;
    --_monsterSpawnCount;
    if (!IsAllMonsterDown()) return;
    OnDieMonsterList();
    // Bosses have their own great end, and a new level is a moment of its own.
    if (!monsterActor.bossMonster && !LevelUpIndicatorCanvas::IsShow())
        BattleInstanceManager::instance().GetCachedObject(BattleManager::instance().lastFoePrefab,
                                                          monsterActor.transform().position(), kNoRotation);
}

bool BattleModeProcessorBase::IsAllMonsterDown() const {
    const BattleInstanceManager& battle = BattleInstanceManager::instance();
    return _mapLoaded && _monsterSpawned && !_allMonsterDown && _monsterSpawnCount == 0 &&
           battle.CheckFinishSequentialMonster() && battle.delayedSummonMonsterRefCount == 0;
}

void BattleModeProcessorBase::DropFrom(MonsterActor& monsterActor) {
    const BattleInstanceManager& battle = BattleInstanceManager::instance();
    const bool counts = monsterActor.countsAsEnemy();
    const bool lastOfStage = counts && _monsterSpawnCount == 1 && battle.CheckFinishSequentialMonster() &&
                             battle.delayedSummonMonsterRefCount == 0;
    if (monsterActor.summonMonster && counts) {
        if (lastOfStage) ReleaseDrops();
        return;
    }
    if (lastOfStage) DropManager::instance().OnDropLastMonsterInStage();
    const MonsterTableData& row = monsterActor.cachedMonsterTableData();
    const StageTableData* stage = monsterActor.stageRow();
    std::string dropId;
    const bool pays = !monsterActor.sequentialMonster || monsterActor.sequentialMonster->PaysForNext();
    if (row.defaultDropUse && stage && pays)
        dropId = monsterActor.bossMonster ? stage->defaultBossDropId : stage->defaultNormalDropId;
    if (!dropId.empty()) DropForLampsInPassing(monsterActor, lastOfStage);
    // Who falls when the stage is won already must not keep the others' drops waiting.
    DropProcessor::Drop(monsterActor.transform(), dropId, row.addDropId, lastOfStage || _allMonsterDown, false);
    DropProcessor::DropSp(monsterActor.dropSpValue());
}

/// One room there leaves what its other lamps would have left.
void BattleModeProcessorBase::DropForLampsInPassing(MonsterActor& foe, bool isLast) {
    const StageManager& stage = StageManager::instance();
    for (int lamp = stage.playStage + 1; lamp < stage.NextStage(); ++lamp) {
        const StageTableData* row =
            BattleInstanceManager::instance().GetCachedStageTableData(stage.playChapter, lamp, true);
        if (row && row->stageType == BossFight && isLast)
            DropProcessor::Drop(foe.transform(), row->defaultBossDropId, "", isLast, false);
        else if (row && (row->stageType == EarlyFight || row->stageType == LateFight))
            DropProcessor::Drop(foe.transform(), row->defaultNormalDropId, "", isLast, false);
    }
}

/// The last monster's death has not released the drops of the stage: it did not know that it was the last.
void BattleModeProcessorBase::OnMissedEnd() {
    ReleaseDrops();
    OnDieMonsterList();
}

void BattleModeProcessorBase::CheckDieMonsterList() {
    if (IsAllMonsterDown()) OnMissedEnd();
}

/// A monster may have been lost without a death. No stage may wait for it for ever.
void BattleModeProcessorBase::UpdateSummonMonsterSpawn() {
    if (!_mapLoaded || !_monsterSpawned || _allMonsterDown || _endProcess) return;
    _checkMonsterCountRemainTime -= Time::delta();
    if (_checkMonsterCountRemainTime >= 0) return;
    _checkMonsterCountRemainTime = SummonMonsterSpawnCheckDelay;
    const BattleInstanceManager& battle = BattleInstanceManager::instance();
    const bool isQuiet = battle.GetLiveMonsterList().empty() && battle.CheckFinishSequentialMonster() &&
                         battle.delayedSummonMonsterRefCount == 0;
    _monsterCountZeroStreakCount = isQuiet ? _monsterCountZeroStreakCount + 1 : 0;
    constexpr int kChecks = 6;
    if (_monsterCountZeroStreakCount == kChecks) OnMissedEnd();
}

// ---- A stage is won

void BattleModeProcessorBase::OnDieMonsterList() {
    _allMonsterDown = true;
    _monsterCountZeroStreakCount = 0;
    _traps.Stop();
    BattleInstanceManager::instance().FinalizeHitObjectOfFoes();  // whoever has won unhurt stays so
    DropManager& drops = DropManager::instance();
    StageManager& stage = StageManager::instance();
    if (stage.bossStage()) ReportForQuests(QuestData::eQuestClearType::ClearBossStage);
    if (HasFallen()) return;  // his last shots were still on their way: they win him nothing more
    ClientSaveData& save = ClientSaveData::instance();
    drops.GetStackedDropExp();
    save.exp = stage.playerExp();
    save.heldExp = stage.heldExp();
    if (const PlayerActor* player = Player()) {
        save.hpRatio = player->actorStatus->GetHPRatio();
        save.spRatio = player->actorStatus->GetSPRatio();
    }
    if (stage.IsLastStage()) {
        save.won = true;
    } else {
        save.monsterAllKill = true;
        save.ClearEliteMonsterIndexList();
    }
    const bool isChoiceNext = LevelUpIndicatorCanvas::IsShow() || drops.reservedLevelPackCount > 0;
    GiveClearPoints(isChoiceNext);
    if (isChoiceNext)
        LevelUpIndicatorCanvas::SetTargetLevelUpCount(std::exchange(stage.needLevelUpCount, 0) +
                                                      std::exchange(drops.reservedLevelPackCount, 0));
    else
        OnClearStage();
}

/// Crowns are told of where they can be spent.
void BattleModeProcessorBase::GiveClearPoints(bool isChoiceNext) {
    const StageTableData* row = StageManager::instance().currentStageTableData;
    const bool counts = !ContentsManager::IsTutorialChapter();
    const bool noHitClear = counts && _damageCountInStage == 0;
    // A boss who was hurt in the try before has taken longer than that.
    const bool fastClear = counts && row && row->fastClearLimit > float(Time::now() - _spawnFlagStartTime) &&
                           ClientSaveData::instance().hurtBossStage() != StageManager::instance().playStage;
    if (noHitClear) ReportForQuests(QuestData::eQuestClearType::NoHitClear);
    if (fastClear) ReportForQuests(QuestData::eQuestClearType::FastClear);
    AddClearPoint(int(noHitClear) + int(fastClear));
    const auto tell = [=] {
        SceneNews::stageCleared();
        if (isChoiceNext) SceneNews::stageClearedWell(fastClear, noHitClear);
    };
    if (StageManager::instance().bossStage())
        Scheduler::After(kBossHasFallen, tell);
    else
        tell();
}

void BattleModeProcessorBase::OnClearStage() {
    if (StageManager::instance().IsLastStage()) {
        ShowLastLamp();
        return StartEndProcess(3 + LooksIn::Seconds());
    }
    // From now on there is a way on, however long the post takes to rise.
    ClientSaveData& save = ClientSaveData::instance();
    save.gatePillar = true;
    if (!IsBackInRun()) {
        if (save.monsterAllKill()) TieLineHere();
        if (StageManager::instance().bossStage()) ShowPrizeLamp();
        TellOfLampsInPassing();
    }
    const StageTableData* row = StageManager::instance().currentStageTableData;
    if (!row || !row->swap || !PlayerData::instance().swappable()) return ShowGatePillar();

    if (!save.IsLoadingInProgressGame())
        save.closeSwap = false;
    else if (save.closeSwap())
        return ShowGatePillar();
    if (PlayerActor* player = Player()) PlayerIndicatorCanvas::Show(true, player->object());
    Scheduler::After(0.1f, &BattleModeProcessorBase::ShowGatePillar);
}

/// The victory has its moment before the result.
void BattleModeProcessorBase::ShowLastLamp() {
    Scheduler::After(kBossHasFallen, [] {
        if (!BattleManager::Exists() || HasFallen()) return;
        BattleInstanceManager::instance().GetCachedObject(BattleManager::instance().lastLampPrefab,
                                                          StageManager::instance().currentGatePillarSpawnPosition,
                                                          kNoRotation);
        const float seconds = LooksIn::Seconds() > 0 ? 1.8f : 2.8f;  // nothing lies over his face
        BattleToastCanvas::instance().ShowToast(ChapterGoal::TellLastLamp(StageManager::instance().playChapter),
                                                seconds);
    });
}

/// Nobody has to win a fight twice: a line that is tied comes along, as it does from well to well, and past wells that
/// lie in waters he knows. The first road has no well: there one is tied before its boss, so that whoever still learns
/// tries again at once.
void BattleModeProcessorBase::TieLineHere() {
    StageManager& stage = StageManager::instance();
    const bool isTied = stage.IsSavedReturnScrollPoint() || stage.IsLeftBehind() ||
                        (ContentsManager::IsTutorialChapter() && stage.IsBeforeBoss());
    if (isTied && stage.IsUsableReturnScroll()) stage.SaveReturnScrollPoint();
}

/// On Open Water each boss leaves a prize, and one hears what lies ahead.
void BattleModeProcessorBase::ShowPrizeLamp() {
    const StageManager& stage = StageManager::instance();
    if (ContentsManager::HasClearRoad(stage.playChapter)) return;
    BattleInstanceManager::instance().GetCachedObject(BattleManager::instance().fireworksPrefab,
                                                      stage.currentGatePillarSpawnPosition, kNoRotation);
    BattleToastCanvas::instance().ShowToast(ChapterGoal::TellOfLamp(stage.playChapter, stage.playStage), 4);
}

void BattleModeProcessorBase::ShowGatePillar() {
    if (GatePillar::IsShown()) return Log::Warning("Invalid call. GatePillar is already active.");
    const StageManager& stage = StageManager::instance();
    BattleInstanceManager::instance().GetCachedObject(
        stage.IsBeforeBoss() ? stage.bossGatePillarPrefab : stage.gatePillarPrefab,
        stage.currentGatePillarSpawnPosition, kNoRotation);
    SoundManager::instance().PlaySFX("PostRises");
}
