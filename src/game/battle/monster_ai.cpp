/*
 * Runs a monster on two clocks: OnUpdate keeps its target, then OnLateUpdate runs the handler of
 * its current state. States form a ring, and NextStep moves along it to the next state the
 * template lists. Hostile monsters pass one target among themselves through BattleInstanceManager,
 * while allies search for themselves and keep theirs during an attack. InitializeAI must run
 * before any state does, since OnLateUpdate returns until then.
 */
#include "game/battle/monster_ai.h"

#include "engine/animation/animator.h"
#include "engine/animation/figure.h"
#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/collider.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/path_finder_controller.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"
#include "game/battle/team.h"

namespace {

constexpr float kFindRange = 50;

// An actor switched off counts as gone even if it never died, and a dead one counts even while its
// object is still active.
bool IsGone(const Actor& actor) {
    return actor.actorStatus->IsDie() || !actor.object().activeInHierarchy();
}

}  // namespace

void MonsterAI::Describe(Fields& fields) {
    fields.Add<&MonsterAI::startDelayRange, &MonsterAI::startState, &MonsterAI::useStateList, &MonsterAI::moveTimeRange,
               &MonsterAI::refreshTickTimeRange, &MonsterAI::desireDistance, &MonsterAI::straightMoveTimeRange,
               &MonsterAI::straightRefreshTickTimeRange, &MonsterAI::straightMoveType, &MonsterAI::customActionPlayType,
               &MonsterAI::customActionName, &MonsterAI::customActionFadeDuration, &MonsterAI::chaseDistanceRange,
               &MonsterAI::chaseCancelTimeRange, &MonsterAI::cancelLeadsToAttack, &MonsterAI::useFarawayMode,
               &MonsterAI::chaseTryCountChangeFaraway, &MonsterAI::farawayModeChangeRate,
               &MonsterAI::attackActionPlayType, &MonsterAI::attackActionName, &MonsterAI::attackActionFadeDuration,
               &MonsterAI::lookAtTargetBeforeAttack, &MonsterAI::attackDelayTimeRange,
               &MonsterAI::listAnimatorParameterForAI>();
}

float MonsterAI::Draw(const Vec2& range) {
    return Random::global().Range(range.x, range.y);
}

void MonsterAI::OnCreated() {
    _actor = Get<Actor>();
    targetingProcessor = object().GetOrAdd<TargetingProcessor>();
    pathFinderController = object().GetOrAdd<PathFinderController>();
}

// Until this has run the radius is 0, so isLarge() answers false.
void MonsterAI::OnStart() {
    _actorRadius = ColliderUtil::GetRadius(_actor->GetCollider());
}

void MonsterAI::InitializeAI() {
    _startDelayRemainTime = Draw(startDelayRange);
    // TypeAmount stands for no state: OnLateUpdate does nothing in it, and NextStep cannot leave
    // it because ToNextStep returns it unchanged.
    _currentState = Uses(startState) ? startState : TypeAmount;
    // A bold monster that can strike skips the drawn delay and the start state: it takes the
    // shorter end of the range and goes straight to the chase, or to the attack if it has no
    // chase.
    if (IsBold() && Uses(AttackAction)) {
        _startDelayRemainTime = std::min(startDelayRange.x, startDelayRange.y);
        _currentState = Uses(Chase) ? Chase : AttackAction;
    }
    ClearBookkeeping();
    // Reset here and not in ClearBookkeeping, so disabling the monster keeps the count until its
    // next life.
    _timesStruck = 0;
    _initialized = true;
}

void MonsterAI::OnDisabled() {
    SetTarget(nullptr, nullptr);
    ClearBookkeeping();
}

// Shared by the start of a life and by disabling, so that no half-done move, chase or blow is
// carried over. The current state and the start delay are left alone.
void MonsterAI::ClearBookkeeping() {
    EndMove();
    _customActionPlayed = false;
    _waitCustomActionFrameCount = 0;
    EndChase();
    _appliedFarawayMode = false;
    _chaseTryCount = 0;
    _attackPlayed = _waitAttackState = _goesRound = false;
    _waitAttackRemainTime = 0;
    _attackDelayRemainTime = 0;
    standbyContinuousAttack = false;
    standbyContinuousAttackDelay = _standbyContinuousAttackRemainTime = 0;
}

bool MonsterAI::Uses(eStateType state) const {
    return std::find(useStateList.begin(), useStateList.end(), state) != useStateList.end();
}

// Judged by the shorter end of the range, not by the delay drawn: (5, 8) qualifies while the delay
// runs, but (4, 8) does not, even if 7 was drawn.
bool MonsterAI::IsLongStartDelaying() const {
    return std::min(startDelayRange.x, startDelayRange.y) >= s_LongStartDelay && _startDelayRemainTime > 0;
}

// Drops both kinds of goal, the agent's path and the direct destination used without a navigation
// mesh. It also ends a step back, which isBetweenBlows() reads.
void MonsterAI::ResetPath() {
    _stepsBack = false;
    nodeWarDestinationState = false;
    nodeWarDestinationPosition = Vec3(0);
    NavigationAgent* agent = pathFinderController ? pathFinderController->agent() : nullptr;
    if (agent && agent->hasPath()) agent->ResetPath();
}

// ---- Whom it fights

void MonsterAI::SetTarget(Actor* actor, const Collider* collider) {
    targetActor = actor;
    // The collider is read only when there is an actor, so clearing the target may pass null for
    // both.
    _targetRadius = actor ? ColliderUtil::GetRadius(collider) : 0;
    if (Figure* figure = object().GetInChildren<Figure>()) figure->lookTarget = actor ? &actor->object() : nullptr;
}

void MonsterAI::OnUpdate() {
    if (!targetingProcessor || !_actor->team) return;
    if (_actor->team->teamId() == Team::DefaultAlly)
        FindTargetOfAlly();
    else
        FindTarget();
}

void MonsterAI::FindTarget() {
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    if (targetActor && IsGone(*targetActor)) {
        // Cleared only if it is still this actor; another monster may already have shared a new
        // target.
        if (battle.targetOfMonster == targetActor) battle.targetOfMonster = nullptr;
        // With no delay left, the search below can run in this same frame.
        _currentFindDelay = 0;
        SetTarget(nullptr, nullptr);
    }
    const Actor* player = battle.playerActor.Get();
    // A target is kept until it is gone, so the delay counts down only while there is none. In a
    // node war nothing new is sought while the player is dead.
    if (targetActor || (BattleManager::IsNodeWar() && player && player->actorStatus->IsDie())) return;
    _currentFindDelay -= Time::delta();
    if (_currentFindDelay > 0) return;
    // Added rather than assigned, so the overshoot counts: with 0.02 left and a frame of 0.05, the
    // delay falls to -0.03 and becomes 0.07. A search that fails has also used up its turn.
    _currentFindDelay += TargetFindDelay;

    // One search serves all.
    if (battle.targetOfMonster && !battle.targetOfMonster->object().activeInHierarchy())
        battle.targetOfMonster = nullptr;
    if (battle.targetOfMonster && battle.targetColliderOfMonster) {
        // The monster's own processor is given the shared collider too, so that it agrees with
        // targetActor.
        targetingProcessor->ForceSetTarget(*battle.targetColliderOfMonster);
    } else {
        if (!targetingProcessor->FindNearestTarget(Team::eTeamCheckFilter::Enemy, kFindRange, true)) return;
        battle.targetColliderOfMonster = targetingProcessor->GetTarget();
        battle.targetOfMonster = battle.GetAffectorProcessorFromCollider(targetingProcessor->GetTarget())->actor;
    }
    SetTarget(battle.targetOfMonster.Get(), battle.targetColliderOfMonster.Get());
}

void MonsterAI::FindTargetOfAlly() {
    if (IsState(eMecanimState::Attack)) {
        // The target stays fixed during the attack. The countdown stops once it is at or below
        // zero; otherwise a 2 second attack would build up a debt of about twenty searches, run
        // one per frame afterwards.
        if (_currentFindDelay > 0) _currentFindDelay -= Time::delta();
        return;
    }
    _currentFindDelay -= Time::delta();
    if (_currentFindDelay <= 0) {
        _currentFindDelay += TargetFindDelay;
        const Collider* found =
            targetingProcessor->FindNearestMonster(kFindRange, -1) ? targetingProcessor->GetTarget() : nullptr;
        const AffectorProcessor* processor = BattleInstanceManager::instance().GetAffectorProcessorFromCollider(found);
        SetTarget(processor ? processor->actor.Get() : nullptr, found);
    }
    // Checked every frame outside an attack, even between searches, and also for a target found
    // just now.
    if (!targetActor || (!IsGone(*targetActor) && !TargetingProcessor::IsOutOfRange(*targetActor->affectorProcessor)))
        return;
    _currentFindDelay = 0;
    SetTarget(nullptr, nullptr);
    targetingProcessor->ClearTarget();
}

// ---- What it does

MonsterAI::eStateType MonsterAI::ToNextStep(eStateType state) {
    switch (state) {
        case RandomMove:
            return StraightMove;
        case StraightMove:
            return CustomAction;
        case CustomAction:
            return Chase;
        case Chase:
            return AttackAction;
        case AttackAction:
            return AttackDelay;
        case AttackDelay:
            return RandomMove;
        default:
            return state;
    }
}

// With only Chase and AttackAction in use, leaving AttackAction passes over AttackDelay,
// RandomMove, StraightMove and CustomAction and stops at Chase. Six steps lead back to the start,
// so a lone state follows itself; with none in use nothing changes.
void MonsterAI::NextStep() {
    eStateType next = _currentState;
    for (int i = 0; i < TypeAmount; ++i) {
        next = ToNextStep(next);
        if (!Uses(next)) continue;
        _currentState = next;
        return;
    }
}

// After a teleport the monster resumes in a state other than chase or attack, in this order of
// preference.
void MonsterAI::OnFinalizeTeleportedAffector() {
    for (const eStateType state : {RandomMove, AttackDelay, StraightMove, CustomAction}) {
        if (!Uses(state)) continue;
        _currentState = state;
        return;
    }
    if (!Uses(AttackAction)) return;
    _currentState = AttackAction;
    // None of the four above is in use here, so this lands on Chase if it is used and otherwise on
    // AttackAction again.
    NextStep();
}

void MonsterAI::OnLateUpdate() {
    // This comes before the countdown, so the start delay stands still while the monster cannot
    // act.
    if (!_initialized || _actor->actorStatus->IsDie() ||
        _actor->affectorProcessor->IsContinuousAffectorType(eAffectorType::CannotAction))
        return;
    if (_startDelayRemainTime > 0) {
        _startDelayRemainTime = std::max(_startDelayRemainTime - Time::delta(), 0.f);
        // The frame that brings the delay to zero still ends here; the first state runs in the
        // next one.
        return;
    }
    // While a boss is arriving the states are held, but the monster keeps facing its target.
    if (BossMonsterGaugeCanvas::IsArriving()) {
        if (targetActor) LookAtTarget();
        return;
    }
    switch (_currentState) {
        case RandomMove:
            return UpdateRandomMove();
        case StraightMove:
            return UpdateStraightMove();
        case CustomAction:
            return UpdateCustomAction();
        case Chase:
            return UpdateChase();
        case AttackAction:
            return UpdateAttackAction();
        case AttackDelay:
            return UpdateAttackDelay();
        default:
            return;
    }
}

// ---- What its animator is told

bool MonsterAI::CheckAnimatorParameter(eAnimatorParameterForAI parameter) const {
    return std::find(listAnimatorParameterForAI.begin(), listAnimatorParameterForAI.end(), parameter) !=
           listAnimatorParameterForAI.end();
}

int MonsterAI::ParameterHash(eAnimatorParameterForAI parameter) {
    // The enumerator's name is the animator's parameter name, so renaming one breaks the link to
    // the animator.
    return Animator::Hash(kEnumNames<eAnimatorParameterForAI>[std::size_t(parameter)]);
}

// The type of the argument picks the overload, and each passes on only the parameters of its own
// type. An int given for fDistance reaches the int overload and is dropped silently, as is a
// parameter the template does not list.
void MonsterAI::OnEventAnimatorParameter(eAnimatorParameterForAI parameter, float value) {
    if (CheckAnimatorParameter(parameter) && (parameter == fHpRatio || parameter == fDistance))
        _actor->actionController->animator->SetFloat(ParameterHash(parameter), value);
}

void MonsterAI::OnEventAnimatorParameter(eAnimatorParameterForAI parameter, int value) {
    if (CheckAnimatorParameter(parameter) && parameter == iMonsterCount)
        _actor->actionController->animator->SetInteger(ParameterHash(parameter), value);
}

void MonsterAI::OnEventAnimatorParameter(eAnimatorParameterForAI parameter, bool value) {
    if (CheckAnimatorParameter(parameter) && parameter == bMySummonAlive)
        _actor->actionController->animator->SetBool(ParameterHash(parameter), value);
}
