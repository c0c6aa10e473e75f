/*
 * Each frame this picks the target, puts a mark under it, starts a normal attack if one is
 * possible and shows the range. The steps share targetCollider, which the first of them sets or
 * clears and the others only read, so their order matters. Searching is left to TargetingProcessor
 * and striking to ActionController; what is decided here is when to ask them and whether distance,
 * sleep and walls allow a strike. Distances are measured on the ground and up to the edge of the
 * target's body, and a range of 0 stands for no limit. A small timer also decides when the player
 * is asked to walk closer.
 */
#include "game/battle/player_ai.h"

#include "engine/animation/animator.h"
#include "engine/animation/figure.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/movement/base_character_controller.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_state_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/collider_util.h"
#include "game/battle/cooltime_processor.h"
#include "game/battle/field/indicator_canvases.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/range_indicator.h"
#include "game/battle/hitobject/target_mark.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/targeting_processor.h"

void PlayerAI::OnStart() {
    _actor = Get<Actor>();
    _targetingProcessor = Get<TargetingProcessor>();
    _baseCharacterController = Get<BaseCharacterController>();
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(_actor->actorId);
    // Without a row both ranges stay 0: his reach has no limit of its own, and he does not strike
    // at shots.
    if (!row) return;
    _actorTableAttackRange = row->attackRange;
    _actorTableAttackHitObjectRange = row->attackHitObjectRange;
}

void PlayerAI::OnUpdate() {
    // Goes first, so that mark, strike and range all speak of the same target within a frame.
    UpdateTargeting();
    UpdateTargetingObject();
    UpdateAttack();
    UpdateAttackRange();
}

void PlayerAI::OnDisabled() {
    // The mark is an object of its own from the battle's cache and would stay on the ground
    // without him.
    if (_cachedTargetingObjectTransform) _cachedTargetingObjectTransform->SetActive(false);
}

void PlayerAI::UpdateTargeting() {
    if (!_targetingProcessor) return;
    const ActionController& actions = *_actor->actionController;
    const MecanimState& state = *actions.mecanimState;
    const bool rolling = _actor->affectorProcessor->IsContinuousAffectorType(eAffectorType::Roll);
    // The target is fixed while he strikes or uses his ultimate, unless he rolls in it. Leaving
    // here also skips DropLostTarget, so even one that dies meanwhile is kept until the state
    // ends.
    if (state.IsState(eMecanimState::Attack) || (state.IsState(eMecanimState::Ultimate) && !rolling)) return;

    // A hero whose animator runs on unscaled time also looks for targets at full pace while the
    // world is slowed.
    const bool unscaled = actions.animator && actions.animator->unscaledTime;
    _currentFindDelay -= unscaled ? Time::unscaledDelta() : Time::delta();
    if (_currentFindDelay <= 0) {
        // Added, not assigned, so the overshoot counts: with 0.01 left and a frame of 0.03 the
        // delay is -0.02 and becomes 0.08. After a long frame it can stay negative, and he
        // searches again in the next one.
        _currentFindDelay += TargetFindDelay;
        // On the way it always takes the nearest; standing, it does not waver between two.
        const float changeThreshold = state.IsState(eMecanimState::Move) ? 0 : TargetChangeThreshold;
        const bool found =
            _targetingProcessor->FindNearestMonster(FindTargetRange, currentAttackRange(), changeThreshold);
        targetCollider = found ? _targetingProcessor->GetTarget() : nullptr;
        // Kept for IsInAttackRange, which subtracts it. It changes only with a search that finds
        // something, so it means nothing while there is no target.
        if (targetCollider) _targetColliderRadius = ColliderUtil::GetRadius(targetCollider.Get());
        if (Figure* figure = object().GetInChildren<Figure>())
            figure->lookTarget = targetCollider ? &targetCollider->object() : nullptr;
    }
    // Runs in between searches too, so a dead target does not stay for the rest of the delay.
    DropLostTarget();
}

void PlayerAI::DropLostTarget() {
    const AffectorProcessor* processor =
        BattleInstanceManager::instance().GetAffectorProcessorFromCollider(targetCollider.Get());
    if (!processor || !processor->actor) return;
    // A scene without a BattleManager counts as a fight; otherwise it depends on auto play.
    // Outside a fight even a living target in range is let go.
    const bool isFighting = !BattleManager::Exists() || BattleManager::instance().IsAutoPlay();
    if (isFighting && !processor->actor->actorStatus->IsDie() && !TargetingProcessor::IsOutOfRange(*processor)) return;
    // With no delay left the next UpdateTargeting searches at once. The processor keeps a target
    // of its own, which has to go together with targetCollider.
    _currentFindDelay = 0;
    targetCollider = nullptr;
    _targetingProcessor->ClearTarget();
}

/// Nobody wakes sleepers unasked. But while somebody else strikes at him from afar he doesn't stand there idle.
bool PlayerAI::IsLeftAsleep(const AffectorProcessor& target) {
    const auto sleeps = [](const AffectorProcessor& one) {
        return one.IsContinuousAffectorType(eAffectorType::MonsterSleeping);
    };
    // One monster awake is enough to allow waking the target. Entries that are already gone count
    // as sleepers, and with an empty list a sleeping target is left alone.
    return sleeps(target) && std::ranges::all_of(BattleInstanceManager::instance().GetLiveMonsterList(),
                                                 [&](const Ref<MonsterActor>& monster) {
                                                     return !monster || sleeps(*monster->affectorProcessor);
                                                 });
}

bool PlayerAI::IsSleepingTarget() const {
    // The flag keeps the kind of the last mark even after that is hidden, so the mark itself has
    // to be active as well.
    return _lastUseSleepObject && _cachedTargetingObjectTransform && _cachedTargetingObjectTransform->activeSelf();
}

void PlayerAI::UpdateTargetingObject() {
    Ref<SceneObject>& mark = _cachedTargetingObjectTransform;
    if (!targetCollider) {
        // Only hidden, not given up: the next target of the same kind gets the same mark. The
        // waiting time in AskToWalkCloser stands still meanwhile.
        if (mark) mark->SetActive(false);
        return;
    }
    if (!BattleManager::Exists()) return;
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    const AffectorProcessor* processor = battle.GetAffectorProcessorFromCollider(targetCollider.Get());
    const bool sleeping = processor && IsLeftAsleep(*processor);
    Vec3 position = targetCollider->transform().position();
    position.y = std::max(position.y, 0.f);  // over one that has dug itself in
    // Another mark is fetched only when there is none yet or when the target falls asleep or
    // wakes. The old one is switched off first, or both would be seen.
    if (!mark || sleeping != _lastUseSleepObject) {
        if (mark) mark->SetActive(false);
        const BattleManager& manager = BattleManager::instance();
        mark = battle.GetCachedObject(sleeping ? manager.targetCircleSleepObject : manager.targetCircleObject, position,
                                      kNoRotation);
        _lastUseSleepObject = sleeping;
        // As the mark is still empty, the next frame tries again.
        if (!mark) return;
    }
    mark->transform.SetPosition(position);
    mark->SetActive(true);
    const bool isWithinReach = IsInAttackRange(Flat(position - transform().position()));
    if (auto* shown = mark->Get<TargetMark>()) shown->Show(isWithinReach, transform().position());
    AskToWalkCloser(isWithinReach);
}

/// Who waits for a strike that cannot come is told why, once nothing more urgent is said.
void PlayerAI::AskToWalkCloser(bool isWithinReach) {
    constexpr float kPatience = 4, kPause = 8, kShown = 2.5f;
    const bool waits = !isWithinReach && _actor->actionController->mecanimState->IsState(eMecanimState::Idle) &&
                       !_actor->actorStatus->IsDie();
    // One number holds both times. Above 0 it counts the waiting, and whoever stops waiting falls
    // back to 0; below 0 it is the pause after the message, which runs on whatever he does. Told
    // at -8, he needs 8 seconds to reach 0 and 4 more of waiting, so 12 seconds lie between two
    // messages.
    _waitsInVain = waits ? _waitsInVain + Time::delta() : std::min(_waitsInVain + Time::delta(), 0.f);
    // The message is up from -8 to -5.5, its 2.5 seconds. Within reach during that time, it is
    // withdrawn by its text, and moving on to -5.5 keeps this from happening twice.
    if (isWithinReach && _waitsInVain < kShown - kPause) {  // no longer true
        BattleToastCanvas::instance().Withdraw(GetString("GameUI_TooFar"));
        _waitsInVain = kShown - kPause;
    }
    // While something else is said the time keeps growing, so his own message comes as soon as
    // there is room for it.
    if (_waitsInVain < kPatience || MultipleLineIndicatorCanvas::IsShown() || BattleToastCanvas::HasJustSpoken())
        return;
    _waitsInVain = -kPause;
    BattleToastCanvas::instance().ShowToast(GetString("GameUI_TooFar"), kShown);
}

bool PlayerAI::IsReadyToAttack() const {
    const MecanimState& state = *_actor->actionController->mecanimState;
    if (state.IsState(eMecanimState::Move)) return false;
    if (state.IsState(eMecanimState::Idle)) return true;
    const ActionInfo* action = _actor->actionController->GetCurrentActionInfo();
    // Neither idle nor walking, he is ready only in the rest of a normal attack whose Attack state
    // is already over. That lets one strike follow another without a stop in Idle.
    return action && action->actionName == NormalAttackName && !state.IsState(eMecanimState::Attack);
}

void PlayerAI::UpdateAttack() {
    // The cooltime goes by the same name as the action. These checks come before the distance and
    // path tests, so those are spared while he could not strike anyway.
    if (_actor->actorStatus->IsDie() || BossMonsterGaugeCanvas::IsArriving() ||
        _actor->cooltimeProcessor->CheckCooltime(NormalAttackName) ||
        _actor->affectorProcessor->IsContinuousAffectorType(eAffectorType::CannotAction) ||
        _actor->actionController->mecanimState->IsState(eMecanimState::Ultimate) || !IsReadyToAttack())
        return;
    Vec3 diff(0);
    const bool strikesShots = _actorTableAttackHitObjectRange > 0 &&
                              ChangeAttackStateAffector::CheckBulletRemovable(*_actor->affectorProcessor);
    // The way to the target comes first and a shot is only second choice. A target out of reach
    // has already written diff, but a shot that is found overwrites it, so he turns towards what
    // he strikes.
    if (!IsTargetColliderInAttackRange(diff, false) && !(strikesShots && CheckAttackableHitObject(diff))) return;
    if (_baseCharacterController) _baseCharacterController->transform().SetForward(diff);
    _actor->actionController->PlayActionByActionName(NormalAttackName);
}

bool PlayerAI::IsTargetColliderInAttackRange(Vec3& diff, bool onlyCheckDistance) {
    const AffectorProcessor* processor =
        BattleInstanceManager::instance().GetAffectorProcessorFromCollider(targetCollider.Get());
    if (!processor) return false;
    const Vec3 target = targetCollider->transform().position(), position = transform().position();
    // Filled in even if the answer is no; only without a processor does it stay as it was.
    diff = Flat(target - position);
    const bool inRange = IsInAttackRange(diff);
    if (!inRange || onlyCheckDistance) return inRange;
    // Sleep and walls are asked last, as they take a look at the other monsters and maybe a path.
    // With onlyCheckDistance neither matters.
    return !IsLeftAsleep(*processor) && CheckNavMeshReachable(position, target);
}

bool PlayerAI::IsInAttackRange(const Vec3& diff) const {
    float range = currentAttackRange();
    if (range == 0) {
        // No limit holds except in a node war, where the spawn distance takes its place.
        if (!BattleManager::IsNodeWar()) return true;
        range = BattleMode::SpawnDistance;
    }
    // At a distance of 6 from a body with radius 1 a range of 5 is just enough: 6 - 1 <= 5.
    return Length(diff) - _targetColliderRadius <= range;
}

bool PlayerAI::CheckAttackableHitObject(Vec3& diff) {
    const Vec3 position = transform().position();
    const int count = Physics::Overlap(position, _actorTableAttackHitObjectRange, Layers::kAll, _colliderList);
    for (int i = 0; i < count; ++i) {
        const HitObject* hitObject = BattleInstanceManager::instance().GetHitObjectFromCollider(_colliderList[i]);
        // Passed over are colliders that are no shot, shots that may not be removed and those that
        // are not hostile.
        if (!hitObject || hitObject->IsIgnoreRemoveColliderAffector() ||
            !Team::CheckTeamFilter(_actor->team->teamId(), hitObject->statusStructForHitObject().teamId,
                                   Team::eTeamCheckFilter::Enemy))
            continue;
        diff = Flat(hitObject->transform().position() - position);
        // The first hit of the query is taken, which need not be the nearest.
        return true;
    }
    return false;
}

bool PlayerAI::CheckNavMeshReachable(const Vec3& source, const Vec3& target) {
    if (BattleInstanceManager::instance().experienceActor || !_targetingProcessor->checkNavMeshReachable ||
        BattleManager::IsNodeWar())
        return true;
    // While both ends are less than 1 from where the last path was sought, its result holds. The
    // stored points change only with a new search, so many small steps add up to one. They begin
    // at a height of -1, which is exactly 1 from the origin and not less, so the first question on
    // the ground is really answered.
    if (SquaredLength(source - _lastSourcePosition) < 1 && SquaredLength(target - _lastTargetPosition) < 1)
        return _lastNavMeshResult;
    _lastSourcePosition = source;
    _lastTargetPosition = target;
    // The target is brought down to the ground, and a path that leads only part of the way counts
    // as blocked.
    _lastNavMeshResult = Navigation::FindPath(source, Flat(target), BattleInstanceManager::bulletFlyingAgentTypeID,
                                              _navMeshPath) == ePath::Complete;
    return _lastNavMeshResult;
}

void PlayerAI::UpdateAttackRange() {
    // Where the table gives no limit there is no range to draw, even if affectors add some.
    if (!targetCollider || _actorTableAttackRange == 0 || _actor->actorStatus->IsDie()) return;
    const Vec3 diff = Flat(targetCollider->transform().position() - transform().position());
    RangeIndicator::instance().ShowIndicator(currentAttackRange(), !IsInAttackRange(diff), object(), false);
}
