/*
 * Sets up a playable hero, ties it to the battle and keeps gauges and ground marks in step with
 * its status. InitializeComponent gathers the components, then OnStart fills them from the actor
 * table and registers the hero; when it is switched on later, OnEnabled repeats only the
 * registration and the wing's visibility. Changes of HP and SP are passed on to the canvases, and
 * full SP switches on the ultimate circle.
 */
#include "game/battle/player_actor.h"

#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/scene_object.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/gauges/player_gauge_canvas.h"
#include "game/battle/gauges/skill_slot_canvas.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/idle_animator.h"
#include "game/battle/player_ai.h"
#include "game/battle/skill_processor.h"
#include "game/battle/targeting_processor.h"
#include "game/battle/team.h"

void PlayerActor::Describe(Fields& fields) {
    Actor::Describe(fields);
    fields.Add<&PlayerActor::cachingObjectList>();
    fields.AddOptional<&PlayerActor::wingRootTransform>();
}

// ---- Once

void PlayerActor::InitializeComponent() {
    Actor::InitializeComponent();
    affectorProcessor->dontClearOnDisable = true;
    actorStatus = object().GetOrAdd<ActorStatus>();
    skillProcessor = object().GetOrAdd<SkillProcessor>();
    playerAI = object().GetOrAdd<PlayerAI>();
}

void PlayerActor::OnStart() {
    actorRadius = ColliderUtil::GetRadius(GetCollider());
    InitializeActor();
    // Until this is set OnEnabled returns at once, because InitializeActor does the first
    // registration itself, after status and skills are ready.
    _started = true;
}

void PlayerActor::InitializeActor() {
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    // Without a row it ends here, before the base class, team, status and skills are set up and
    // before the hero is registered.
    if (!row) return Log::Error("ActorTable has no \"{}\".", actorId);
    Actor::InitializeActor();
    team->SetTeamId(Team::DefaultAlly, true, object(), Team::TEAM0_ACTOR_LAYER, false);
    actorStatus->InitializeActorStatus();
    skillProcessor->InitializeSkill();
    targetingProcessor->sphereCastRadiusForCheckWall = row->targetingSphereRadius;
    targetingProcessor->checkNavMeshReachable = row->checkNavMeshReachable;
    targetingProcessor->checkBurrow = row->checkBurrow;
    targetingProcessor->checkGhost = row->checkGhost;
    flying = row->flying;
    RefreshWing();
    RegisterBattleInstance();
}

// ---- On and off

void PlayerActor::OnEnabled() {
    if (!_started) return;
    RefreshWingHide();
    RegisterBattleInstance();
}

void PlayerActor::OnDisabled() {
    // The circle is spawned unattached, so it has to be switched off along with the hero.
    ShowUltimateIndicator(false);
    EndStagePenaltyEffect();
}

void PlayerActor::EnableAI(bool enable) {
    playerAI->SetEnabled(enable);
}

// ---- Each frame

void PlayerActor::OnUpdate() {
    UpdateSpRegenOnBoss();
}

// Moves the marks late in the frame, so they take the position the hero has reached by then.
void PlayerActor::OnLateUpdate() {
    for (const Ref<SceneObject>& mark : {_cachedUltimateIndicatorTransform, _cachedStagePaneltyEffectTransform})
        if (mark && mark->activeSelf()) mark->transform.SetPosition(transform().position());
}

// Gives SP at a steady beat while the boss gauge shows. The first frame with the gauge only starts
// the clock, so the first SP comes after a full interval; once the gauge is gone, _showed falls
// back and the next boss starts anew.
void PlayerActor::UpdateSpRegenOnBoss() {
    const float regen = actorStatus->GetValue(eActorStatus::SpRegenOnBoss);
    if (regen <= 0) return;
    if (!BossMonsterGaugeCanvas::IsShow()) {
        _showed = false;
    } else if (!std::exchange(_showed, true)) {
        _spRegenRemainTime = SpRegen_Interval;
    } else if ((_spRegenRemainTime -= Time::delta()) <= 0) {
        // Adds the interval instead of setting it, so the overshoot isn't lost: at -0.1 the next
        // wait is 2.1 and the average stays 2.2.
        _spRegenRemainTime += SpRegen_Interval;
        actorStatus->AddSP(regen);
    }
}

// ---- HP and SP

void PlayerActor::InitializeCanvas() {
    PlayerGaugeCanvas::instance().InitializeGauge(*this);
    SkillSlotCanvas::instance().InitializeSkillSlot(*this);
    ShowUltimateIndicator(actorStatus->GetSPRatio() == 1);
}

void PlayerActor::OnChangedHP() {
    Actor::OnChangedHP();
    if (PlayerGaugeCanvas::Exists()) PlayerGaugeCanvas::instance().OnChangedHP(*this);
}

void PlayerActor::OnChangedSP() {
    if (SkillSlotCanvas::Exists()) SkillSlotCanvas::instance().OnChangedSP(*this);
    ShowUltimateIndicator(actorStatus->GetSPRatio() == 1);
}

void PlayerActor::ShowUltimateIndicator(bool show) {
    // Spawned when first needed and then kept; hiding never creates one.
    if (show && !_cachedUltimateIndicatorTransform && BattleManager::Exists())
        _cachedUltimateIndicatorTransform = Spawn(BattleManager::instance().ultimateCirclePrefab, false);
    if (_cachedUltimateIndicatorTransform) _cachedUltimateIndicatorTransform->SetActive(show);
}

void PlayerActor::OnDie() {
    Actor::OnDie();
    if (BattleManager::Exists()) BattleManager::instance().OnDiePlayer(*this);
}

void PlayerActor::Resurrect() {
    // Only the dead get past here, as the living would be healed by the full MaxHp below.
    if (!actorStatus->IsDie()) return;
    actionController->PlayActionByActionName("Idle");
    if (actionController->idleAnimator) actionController->idleAnimator->SetEnabled(true);
    HitObject::EnableRigidbodyAndCollider(true, GetRigidbody(), GetCollider());
    actorStatus->AddHP(actorStatus->GetValue(eActorStatus::MaxHp));
}
