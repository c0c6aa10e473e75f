/*
 * Drives one run on the plain as a chain of phases. Choosing a level fetches its row, begins
 * FindSoul and starts the orbs and the trap timer; from then on Update hands the current phase to
 * spawner, traps and orbs in each frame. Kills in FindSoul may leave souls, the last soul needed
 * places the exit portal and begins FindPortal, and activating the exit area begins Sacrifice, in
 * which kills near that area are passed on to it. The phase is changed through ChangePhase, so
 * that it and its start time stay together.
 */
#include "game/nodewar/node_war_processor.h"

#include "data/nodewar_rows.h"
#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/navigation/navigation_agent.h"
#include "game/account/player_data.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/heal_affectors.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/monster_actor.h"
#include "game/battle/path_finder_controller.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/drops/drop_processor.h"
#include "game/nodewar/node_war_exit_area.h"
#include "game/nodewar/node_war_ground.h"

// From the choice of a level to the exit. What follows stands in a file of its own.

namespace {

// The actor is taken without a check, so it has to exist before any of the methods here run.
PlayerActor& Player() {
    return *BattleInstanceManager::instance().playerActor;
}

Ref<SceneObject> Place(const Ref<SceneObject>& prefab, const Vec3& position) {
    return BattleInstanceManager::instance().GetCachedObject(prefab, position, kNoRotation);
}

void ShowToast(const std::string& text, float seconds = 3.5f) {
    BattleToastCanvas::instance().ShowToast(text, seconds);
}

}  // namespace

// ---- The run begins

void NodeWarProcessor::OnStartBattle() {
    // The start circle is measured from the world origin. A player who began 3 or more away from
    // it would have chosen a level in the first frame.
    Player().transform().SetPose(Vec3(0), kNoRotation);
    CustomFollowCamera& camera = CustomFollowCamera::instance();
    camera.checkPlaneLeftRightQuad = false;
    // Added to the distance the camera has at the moment, so a second call would move it 16 away
    // instead of 8.
    camera.SetDistanceToTarget(camera.distanceToTarget() + 8);
    camera.SetFollowSpeed(5);
    camera.immediatelyUpdate = true;
    StageManager::instance().SetPlayerLevel(StageManager::GetMaxStageLevel());
    ApplyNodeWarLevelPack(Player());
    DropProcessor::ForgetReward();
}

/// Also for somebody who comes back after a change of characters: he still has them.
void NodeWarProcessor::ApplyNodeWarLevelPack(PlayerActor& playerActor) const {
    SkillProcessor& skills = *playerActor.skillProcessor;
    skills.CheckAllExclusiveLevelPack();
    // The numbers are the stacks to end up with, not the stacks to add.
    constexpr std::pair<const char*, int> kPacks[] = {{"AtkBest", 3},
                                                      {"MaxHpBest", 3},
                                                      {"AtkSpeedBest", 3},
                                                      {"CritBetter", 3},
                                                      {"MoveSpeedUpOnKill", 2},
                                                      {"MoveSpeedUpOnAttacked", 2},
                                                      {"AtkUpOnLowerHpBetter", 2}};
    // Counting starts at what the player already holds: with 1 stack of AtkBest two more are
    // added, with 3 or more none. That is why the method can be called again for the same
    // character.
    for (const auto& [levelPackId, count] : kPacks)
        for (int i = skills.GetLevelPackStackCount(levelPackId); i < count; ++i)
            skills.AddLevelPack(levelPackId, false, 0);

    const ActorTableData* row = TableDataManager::instance().FindActorTableData(playerActor.actorId);
    AffectorProcessor& affectors = *playerActor.affectorProcessor;
    AffectorValueLevelTableData bonus =
        ChangeActorStatusAffector::Adding(eActorStatus::NormalMonsterDamageIncreaseAddRate, BonusAddRate);
    // The bonus comes from no table, so it gets a fixed id of its own. The test below finds a
    // running bonus by it and keeps a second call from adding another.
    bonus.affectorValueId = "_generatedId_NodeWarBonus";
    // No bonus for an actor without a row, for one of another element than the account's bonus
    // element, or for one who has it already.
    if (!row || row->powerSource != PlayerData::instance().nodeWarBonusPowerSource ||
        affectors.IsContinuousAffectorValueId(bonus.affectorValueId))
        return;
    affectors.ExecuteAffectorValueWithoutTable(eAffectorType::ChangeActorStatus, bonus, &playerActor, true);
}

void NodeWarProcessor::OnSelectedNodeWarLevel(int level) {
    Log::Info("Select Level = {}", level);
    // The first choice counts; later calls change nothing once a row has been found.
    if (_selectedNodeWarTableData) return;
    _selectedNodeWarTableData = TableDataManager::instance().FindNodeWarTableData(level);
    if (!_selectedNodeWarTableData) {
        Log::Error("There is no NodeWar level {}", level);
        // The row stays null here, so Update leaves spawner, traps and orbs alone and only the end
        // process goes on.
        return StartEndProcess();
    }
    // Settled at the moment of the choice, so later changes to the account do not touch it. With
    // level 4 cleared, choosing 5 is a first clear and choosing 4 is not.
    _firstClear = PlayerData::instance().nodeWarClearLevel < level;
    _spawner.SelectLevel(level);
    _traps.SelectLevel(level);
    // Has to come before the trap timer is restarted, because that call is given the new phase.
    ChangePhase(eNodeWarPhase::FindSoul);
    // Without this the reminder would measure from 0 and could follow the first toast at once.
    _lastGetSoulTime = Time::now();
    _traps.RestartTimer(_phase);
    _orbs.Start();
    ShowToast(GetString("GameUI_NodeWarRule1Mind"));
    AffectorProcessor& affectors = *Player().affectorProcessor;
    CallAffectorValueAffector::OnEvent(affectors, CallAffectorValueAffector::OnStartStage);
    PaybackSpFullAffector::OnEventStartStage(affectors);
    SoundManager::instance().PlayNodeWarBgm(2);
}

// The start time goes to the spawner together with the phase, so setting `_phase` alone would
// leave it with the time of the phase before.
void NodeWarProcessor::ChangePhase(eNodeWarPhase phase) {
    _phase = phase;
    _phaseStartTime = Time::now();
}

void NodeWarProcessor::Update() {
    if (_selectedNodeWarTableData) {
        _spawner.UpdateSpawnMonster(_phase, _phaseStartTime);
        _spawner.UpdateMonsterDistance();
        _traps.UpdateTrap(_phase);
        UpdateGetSoulText();
        _orbs.UpdateSpawnHealOrb(_phase);
        _orbs.UpdateSpawnSpHealOrb(_phase);
        _orbs.UpdateSpawnBoostOrb(_phase);
        _orbs.UpdateSpawnInvincibleOrb(_phase);
    }
    // Outside the condition, because a run whose level does not exist must also come to its end.
    UpdateEndProcess();
}

// ---- Monsters

/// They walk straight to their goal: the plain has no mesh.
void NodeWarProcessor::OnSpawnMonster(MonsterActor& monsterActor) {
    monsterActor.pathFinderController->agent()->SetEnabled(false);
}

void NodeWarProcessor::OnDieMonster(MonsterActor& monsterActor) {
    // These leave no soul, are no sacrifice, and the spawner does not hear of them from here.
    if (!monsterActor.countsAsEnemy()) return;
    if (_phase == eNodeWarPhase::FindSoul || _phase == eNodeWarPhase::Sacrifice) {
        // A monster can arrive here with life left. Its hp is set to 0, but it earns neither a
        // soul nor a sacrifice; those are for real kills.
        if (!monsterActor.actorStatus->IsDie())
            monsterActor.actorStatus->SetHpRatio(0);  // left behind, not killed
        else if (_phase == eNodeWarPhase::FindSoul)
            DropSoul(Flat(monsterActor.transform().position()));
        else if (NodeWarExitArea::Exists() && NodeWarExitArea::instance().IsInHealAreaRange())
            NodeWarExitArea::instance().OnSacrifice(monsterActor);
    }
    // Reached in all phases, whatever happened above, so that the spawner can keep its own account
    // of the living.
    _spawner.OnDieMonster(monsterActor.actorId);
}

// ---- Souls

void NodeWarProcessor::DropSoul(const Vec3& position) const {
    // With even rolls that is about one soul in 14 near kills or in 29 far ones, so ten souls take
    // some 143 kills if all are near. Near means within half the spawn distance.
    constexpr float kNearChance = 0.07f, kFarChance = 0.035f;
    const bool near = Length(position - Player().transform().position()) <= SpawnDistance * 0.5f;
    if (Random::global().Value() <= (near ? kNearChance : kFarChance))
        Place(NodeWarGround::instance().soulPrefab, position);
}

void NodeWarProcessor::OnGetSoul(const Vec3& getPosition) {
    _lastGetSoulTime = Time::now();
    // The length of this list is the soul count; there is no separate counter.
    _listSoulGetPosition.push_back(getPosition);
    Place(NodeWarGround::instance().soulGetEffectPrefab, getPosition);
    const int count = int(_listSoulGetPosition.size());
    if (count < SoulCountMax) ShowToast(GetString("GameUI_NodeWarCollectingSoul", count, SoulCountMax));
    // Tested for equality, not for "at least": souls still lying about can be picked up after the
    // tenth, and they must not place a second portal or set the phase back.
    if (count != SoulCountMax) return;
    PlaceExitPortal();
    ChangePhase(eNodeWarPhase::FindPortal);
    ShowToast(GetString("GameUI_NodeWarActivateMovePannel"));
    _traps.RestartTimer(_phase);
}

/// About fifteen seconds away, for everybody.
void NodeWarProcessor::PlaceExitPortal() {
    constexpr float kSeconds = 15;
    // Measured in walking time, so a faster character gets a longer way. At speed 4 the base is
    // 60, which the random factor turns into 48 to 72.
    const float distance =
        Player().actorStatus->GetValue(eActorStatus::MoveSpeed) * kSeconds * Random::global().Range(0.8f, 1.2f);
    // Stretched once more by up to a tenth, so the 72 of that example can become 79.2, or nearly
    // 20 seconds of walking.
    const Vec2 way = Random::global().OnCircle() * Random::global().Range(1, 1.1f) * distance;
    Place(NodeWarGround::instance().nodeWarExitPortalPrefab,
          Flat(Player().transform().position()) + Vec3(way.x, 0, way.y));
}

void NodeWarProcessor::UpdateGetSoulText() {
    constexpr double kReminderDelay = 15;
    if (_phase != eNodeWarPhase::FindSoul || Time::now() <= _lastGetSoulTime + kReminderDelay) return;
    ShowToast(GetString("GameUI_NodeWarRule1Mind"), 2.5f);
    // Sets the wait going again; otherwise the toast would come in each frame after the first 15
    // seconds. A soul picked up does the same.
    _lastGetSoulTime = Time::now();
}

// ---- The exit

void NodeWarProcessor::OnTryActiveExitArea() {
    // Only the first activation counts. Later ones would start the phase and its instructions over
    // again.
    if (_phase != eNodeWarPhase::FindPortal) return;
    ChangePhase(eNodeWarPhase::Sacrifice);
    Scheduler::Run(DelayedShowExitAreaInfo());
}

Routine NodeWarProcessor::DelayedShowExitAreaInfo() {
    constexpr float kSeconds = 3;
    ShowToast(GetString("GameUI_NodeWarHealSpread"), kSeconds);
    // As long as the first toast stays, so that the second takes its place instead of covering it.
    // The routine uses no member, so it does not need the processor while it waits.
    co_await Seconds(kSeconds);
    ShowToast(GetString("GameUI_NodeWarMakeSacrifice"), kSeconds);
}
