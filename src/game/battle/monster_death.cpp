/*
 * Takes monsters out of the fight and then clears away their bodies. A kill goes through OnDie,
 * with drops and quests; the other ways out skip those. They all meet in ReportEnd, which clears
 * _inBattle so that the managers hear of an end once. The body is left to DieProcess, a routine
 * that outlasts the call and compares _life after each wait, because the monster may be in use
 * again by then.
 */
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/render/scene/renderer.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/creating_affectors.h"
#include "game/battle/affector/damage_affectors.h"
#include "game/battle/affector/defence_affectors.h"
#include "game/battle/affector/teleport_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/felled_row.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/gauges/die_dissolve.h"
#include "game/battle/group_monster.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"
#include "game/battle/path_finder_controller.h"
#include "game/battle/quest_battle.h"
#include "game/battle/sequential_monster.h"
#include "game/battle/shows_through.h"
#include "game/battle/team.h"

// How monsters leave a fight: killed, taken away, or left behind.

void MonsterActor::OnDie() {
    // Whoever is resurrected hasn't died, so this comes before the drop, the quest report and all
    // else that can't be taken back.
    if (ResurrectAffector::CheckResurrect(*affectorProcessor)) return;
    if (!bossMonster) FelledRow::instance().Add(transform().position());
    Actor::OnDie();
    if (sequentialMonster) sequentialMonster->OnDieMonster(*this);
    Drop();
    if (bossMonster) {
        BossMonsterGaugeCanvas::OnDie(*this);
        BattleInstanceManager::instance().FinalizeHitObjectOf(*this);
    }
    ReleaseOwnGauge();
    ReportForQuests(QuestData::eQuestClearType::KillMonster);
    monsterAI->ResetPath();
    StartDieProcess(0);
    ReportEnd();
}

// Once the battle is won, each monster of the default team has lost, even one still standing.
// Before that it takes a boss who is dead. Null has not lost.
bool MonsterActor::HasLost(const Actor* actor) {
    if (!actor || !actor->IsMonsterActor() || actor->team->teamId() != Team::DefaultMonster) return false;
    return BattleManager::IsWon() ||
           (static_cast<const MonsterActor*>(actor)->bossMonster && actor->actorStatus->IsDie());
}

void MonsterActor::ReportEnd() {
    // The flag is cleared even while the scene is ending, and a second call finds it false and
    // does nothing.
    if (!std::exchange(_inBattle, false) || Scene::ending()) return;
    if (BattleManager::Exists()) BattleManager::instance().OnDieMonster(*this);
    BattleInstanceManager::instance().OnDieMonster(*this);
    BattleInstanceManager::instance().OnFinalizePathFinderAgent(pathFinderController->agent()->agentTypeId);
}

void MonsterActor::DisableForNodeWar() {
    monsterAI->ResetPath();
    ReleaseOwnGauge();
    ReportEnd();
}

void MonsterActor::DieForNodeWar() {
    if (Animator* animator = actionController->animator.Get()) {
        animator->speed = 0;
        animator->EndBehaviours();
    }
    HitObject::EnableRigidbodyAndCollider(false, GetRigidbody(), GetCollider(), nullptr, false);
    DisableForNodeWar();
    // Each draws its own delay, so a crowd removed at one moment doesn't vanish all at once.
    StartDieProcess(Random::global().Range(0, 1.5f));
}

void MonsterActor::LeaveBattle() {
    if (!_inBattle) return;
    actorStatus->SetHpRatio(0);
    DisableForNodeWar();
}

// ---- What it leaves behind

// Those who belong together drop once, with the last of them.
void MonsterActor::Drop() {
    // A boss asks the gauge canvas and others ask their group. A monster that is no boss and has
    // no group drops for itself.
    if (bossMonster ? !BossMonsterGaugeCanvas::IsLastAliveMonster(*this) : group && !group->IsLastAliveMonster(*this))
        return;
    if (BattleManager::Exists()) BattleManager::instance().DropFrom(*this);
}

// ---- The body

void MonsterActor::StartDieProcess(float delay) {
    ShowsThrough::Open(object(), true);  // he lies there for a while, and others go on
    Scheduler::Run(DieProcess(this, _life, delay));
}

// Takes a Ref and the number of the life instead of relying on the object, which may be gone after
// a wait. Begun in life 3 and woken in life 4, it leaves the monster alone.
Routine MonsterActor::DieProcess(Ref<MonsterActor> self, int life, float delay) {
    if (delay > 0) co_await Seconds(delay);
    if (!self || self->_life != life) co_return;  // used again meanwhile
    AffectorProcessor& affectorProcessor = *self->affectorProcessor;
    if (BurrowAffector::CheckDie(affectorProcessor)) co_return;
    BurrowOnStartAffector::CheckDie(affectorProcessor);
    OnOffColliderAffector::CheckDie(affectorProcessor);
    float wait = -1;
    bool needRestoreSuicide = false;
    SuicideAffector::CheckSuicide(affectorProcessor, wait, needRestoreSuicide);
    const float burnTime = self->cachedMonsterTableData().burnTime;
    // The -1 still stands if no suicide has set a wait. A burnTime of 3 then gives 3 seconds for
    // anybody; a burnTime of 0 gives 1.7 for a boss and 1.2 for the rest.
    if (wait == -1) wait = burnTime > 0 ? burnTime : self->bossMonster ? 1.7f : 1.2f;

    co_await Seconds(wait);
    if (!self || self->_life != life) co_return;
    if (needRestoreSuicide) {
        // The processor is fetched from self again, after the check that self is still there.
        SuicideAffector::RestoreRenderer(*self->affectorProcessor);
        self->object().SetActive(false);
    } else {
        self->Vanish();
    }
}

void MonsterActor::Vanish() {
    const float flakeMultiplier = cachedMonsterTableData().flakeMultiplier;
    if (flakeMultiplier > 0) {  // these take the object away themselves
        DieDissolve::ShowDieDissolve(object(), bossMonster);
        DieAshParticle::ShowParticle(object(), bossMonster, flakeMultiplier);
        return;
    }
    if (Renderer* renderer = object().GetInChildren<Renderer>()) renderer->SetEnabled(true);
    object().SetActive(false);
}
