// What a monster does where it stands: special actions, strikes, and waiting between them.

#include <algorithm>
#include <array>

#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/physics.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/boss_place.h"
#include "game/battle/hitobject/hurting_ground.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"
#include "game/battle/road_danger.h"
#include "game/battle/seen_shape.h"
#include "game/battle/targeting_processor.h"
#include "game/battle/team.h"

bool MonsterAI::IsState(eMecanimState state) const {
    return _actor->actionController->mecanimState->IsState(state);
}

bool MonsterAI::PlayAction(eActionPlayType playType, const std::string& actionName, float fadeDuration) {
    ActionController& actions = *_actor->actionController;
    switch (playType) {
        case eActionPlayType::Table:
            return actions.PlayActionByActionName(actionName);
        case eActionPlayType::State:
            actions.animator->CrossFade(Animator::Hash(actionName), fadeDuration);
            break;
        case eActionPlayType::Trigger:
            actions.animator->SetTrigger(Animator::Hash(actionName));
            break;
    }
    return false;
}

void MonsterAI::LookAtTarget() {
    if (lookAtTargetBeforeAttack)
        transform().SetForward(Flat(targetActor->transform().position() - transform().position()));
}

void MonsterAI::UpdateCustomAction() {
    constexpr int kFramesToBegin = 10;
    if (!targetActor) return;
    const bool isBoss = MonsterActor::IsBoss(*_actor);
    if (_customActionPlayed) {
        if (!IsState(eMecanimState::Idle)) return;
        _customActionPlayed = false;
        _waitCustomActionFrameCount = 0;
        NextStep();
    } else if (_waitCustomActionFrameCount > 0) {
        _customActionPlayed = --_waitCustomActionFrameCount == 0;
    } else if (isBoss && LetsOthersStrike()) {
        StepBack();
    } else if (BossPlace::IsKept(*_actor) && !IsState(eMecanimState::Idle)) {
        ResetPath();  // his step ends first
    } else {
        _waitedForOthers = 0;
        _customActionPlayed = PlayAction(customActionPlayType, customActionName, customActionFadeDuration);
        if (customActionPlayType != eActionPlayType::Table) _waitCustomActionFrameCount = kFramesToBegin;
    }
}

/// Of blows that fall upon the same place at the same time nobody can
/// tell which is which, and two bosses who strike at once leave no way.
bool MonsterAI::LetsOthersStrike() {
    constexpr float kTangled = 1.2f;  // seconds
    const bool isBoss = MonsterActor::IsBoss(*_actor);
    if (IsBold() && !isLarge()) return false;
    const bool isFresh = !isBoss && WarnedGround::instance().IsFresh(targetActor->transform().position());
    const bool isTurnOfBoss = IsTurnOfItsBoss();
    const bool isTurnOfOthers = isTurnOfBoss || (isBoss || isLarge() ? IsTurnOfAnother() : AreOthersAtHim());
    const bool isTangled =
        isBoss && _waitedForOthers < kTangled && (LiesOverHero() || StepBack() || CountSmallOnesActing() > 0);
    const float patience = isTurnOfOthers && (isBoss || isTurnOfBoss) ? 8
                           : isTangled                                ? kTangled
                           : isBoss                                   ? 0.5f
                           : isLarge() || isTurnOfOthers              ? 3
                                                                      : RoadDanger::Patience();
    if (_waitedForOthers < patience && (isFresh || isTurnOfOthers || isTangled || (isBoss && IsHeroStillBusy()))) {
        _waitedForOthers += Time::delta();
        return true;
    }
    if (!BossPlace::IsKept(*_actor)) _waitedForOthers = 0;  // he first ends the step that he is in
    return false;
}

bool MonsterAI::IsActing() const {
    return _attackPlayed || _waitAttackState || _customActionPlayed || _waitCustomActionFrameCount > 0;
}

/// What a boss has sent before is around him: pools, shots and red rows at once took most of his HP within seconds.
bool MonsterAI::IsHeroStillBusy() const {
    constexpr float kPools = 3, kShots = 4;  // metres
    const Vec3 hero = targetActor->transform().position();
    std::array<Collider*, 1> shots;
    return HurtingGround::IsNear(hero, kPools) ||
           Physics::Overlap(hero, kShots, 1u << Team::LayerNumber(Team::TEAM1_HITOBJECT_LAYER), shots) > 0;
}

/// He takes the step aside first that parts them in the picture.
bool MonsterAI::LiesOverHero() const {
    constexpr float kTangled = 0.4f;  // metres
    const SeenShape* shape = Get<SeenShape>();
    return shape && Length(shape->WayOut(targetActor->transform().position())) > kTangled;
}

/// Of his own size.
bool MonsterAI::IsTurnOfAnother() const {
    return std::ranges::any_of(BattleInstanceManager::instance().GetLiveMonsterList(),
                               [this](const Ref<MonsterActor>& other) {
                                   return other && other.Get() != _actor && other->monsterAI &&
                                          other->bossMonster == MonsterActor::IsBoss(*_actor) &&
                                          (other->bossMonster || other->monsterAI->isLarge()) &&
                                          other->team->teamId() == _actor->team->teamId() &&
                                          !other->actorStatus->IsDie() && other->monsterAI->IsActing();
                               });
}

bool MonsterAI::IsBold() const {
    return _actor->IsMonsterActor() && static_cast<const MonsterActor&>(*_actor).bold;
}

int MonsterAI::CountSmallOnesActing() const {
    return int(std::ranges::count_if(
        BattleInstanceManager::instance().GetLiveMonsterList(), [this](const Ref<MonsterActor>& other) {
            return other && other.Get() != _actor && !other->bossMonster && other->monsterAI &&
                   other->monsterAI->IsActing() && other->team->teamId() == _actor->team->teamId() &&
                   !other->actorStatus->IsDie();
        }));
}

/// Two strike at a time, where hundreds come a few more: else nobody sees what hurts him, and where to go.
bool MonsterAI::AreOthersAtHim() const {
    const int together = BattleManager::IsNodeWar() ? 5 : 2;
    return _actor->team->teamId() != Team::DefaultAlly && CountSmallOnesActing() >= together;
}

/// Beside a boss one strikes at a time, between two of his blows and after what they have left. Four flames, his own
/// fans and a circle at once were more than anybody could read.
bool MonsterAI::IsTurnOfItsBoss() const {
    if (MonsterActor::IsBoss(*_actor) || BattleManager::IsNodeWar()) return false;
    const auto& all = BattleInstanceManager::instance().GetLiveMonsterList();
    const auto boss = std::ranges::find_if(all, [this](const Ref<MonsterActor>& other) {
        return other && other->bossMonster && other->monsterAI && !other->actorStatus->IsDie() &&
               other->team->teamId() == _actor->team->teamId();
    });
    return boss != all.end() && ((*boss)->monsterAI->IsActing() || CountSmallOnesActing() > 0 || IsHeroStillBusy());
}

/// Nobody stands there like a post while others have their turn.
void MonsterAI::GoRound() {
    constexpr float kStep = 35, kNearest = 3;  // degrees; metres
    constexpr double kSeconds = 0.6;
    _goesRound = true;
    if (Time::now() < _turnsAt) return;
    _turnsAt = Time::now() + kSeconds;
    const Vec3 target = targetActor->transform().position();
    const Vec3 away = Flat(transform().position() - target);
    const float side = object().instanceId() % 2 ? 1.f : -1.f;
    const float distance = std::max(Length(away), kNearest);
    GoTo(target + AngleAxis(side * kStep, kUp) * (Normalize(away) * distance));
}

void MonsterAI::UpdateAttackAction() {
    constexpr float kSecondsToBegin = 1.5f;
    if (!targetActor) return;
    if (_standbyContinuousAttackRemainTime > 0) {
        _standbyContinuousAttackRemainTime = std::max(_standbyContinuousAttackRemainTime - Time::delta(), 0.f);
        return;
    }
    const bool idle = IsState(eMecanimState::Idle), attacking = IsState(eMecanimState::Attack);
    if (_attackPlayed) {
        if (!idle || attacking) return;
        _attackPlayed = _waitAttackState = false;
        ++_timesStruck;
        if (IsBold() && _timesStruck % 2 == 1) standbyContinuousAttack = true;  // one step aside isn't enough
        if (!standbyContinuousAttack) return NextStep();
        _standbyContinuousAttackRemainTime = standbyContinuousAttackDelay;
        standbyContinuousAttack = false;
        standbyContinuousAttackDelay = 0;
        return;
    }
    if (_waitAttackState) {
        if (attacking) {
            _attackPlayed = true;
            _waitAttackState = false;
            LookAtTarget();
        }
        if (!idle) return;
        _waitAttackRemainTime -= Time::delta();
        if (_waitAttackRemainTime <= 0) _waitAttackState = false;  // it never began: again
        return;
    }
    // A rush may outlast its animation, along a wall: its end would break off what begins now.
    if ((!idle && !_goesRound) || _actor->affectorProcessor->IsContinuousAffectorType(eAffectorType::Rush)) return;
    if (LetsOthersStrike()) {
        if (MonsterActor::IsBoss(*_actor))
            _goesRound = StepBack() || _goesRound;
        else if (!isLarge())
            GoRound();
        return;
    }
    if (std::exchange(_goesRound, false) || _stepsBack) ResetPath();
    if (!idle) return;                                // a step is still to end
    targetingProcessor->ClearCustomTargetPosition();  // where the last one was announced
    _waitedForOthers = 0;
    _attackPlayed = PlayAction(attackActionPlayType, attackActionName, attackActionFadeDuration);
    if (_attackPlayed || attackActionPlayType != eActionPlayType::Table)
        WarnedGround::instance().Announce(targetActor->transform().position());
    if (_attackPlayed) {
        LookAtTarget();
    } else if (attackActionPlayType != eActionPlayType::Table) {
        _waitAttackState = true;
        _waitAttackRemainTime = kSecondsToBegin;
    }
}

float MonsterAI::Breath() const {
    if (_actor->team->teamId() == Team::DefaultAlly) return 1;
    constexpr float kOfBold = 0.6f;
    if (MonsterActor::IsBoss(*_actor)) return RoadDanger::BreathOfBoss();
    return RoadDanger::Breath() * (IsBold() ? kOfBold : 1);
}

void MonsterAI::UpdateAttackDelay() {
    // What the last frame was too long counts for this pause, so that it strikes as often at any frame rate.
    if (_attackDelayRemainTime <= 0) _attackDelayRemainTime += Draw(attackDelayTimeRange) * Breath();
    if (_attackDelayRemainTime <= 0) return;
    _attackDelayRemainTime -= Time::delta();
    if (_attackDelayRemainTime <= 0) NextStep();
}
