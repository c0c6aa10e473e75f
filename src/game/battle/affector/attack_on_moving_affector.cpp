/*
 * Lets an actor attack while walking, either with a blow named in its row or with the blows
 * recorded from its own attacks. OnFire gathers those by animation state. Update then starts an
 * attack when cooldowns, movement and target allow it, runs down the delay before the shot, and
 * scales the looping effects. Fire picks the blows through NextBlows and turns the actor towards
 * its target just long enough to launch them.
 */
#include <algorithm>

#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_state_affectors.h"
#include "game/battle/affector/creating_affectors.h"
#include "game/battle/affector/fire_description.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/cooltime_processor.h"
#include "game/battle/dummy_finder.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/battle/targeting_processor.h"

// With no bones named, one effect follows the owner; otherwise each named bone gets its own,
// attached to the bone's object.
void AttackOnMovingAffector::Start(const HitParameter& /*hitParameter*/) {
    if (sValue4().empty()) _loopEffects.push_back(ShowFollowingEffect(_row.sValue3));
    for (const std::string& bone : BattleInstanceManager::instance().GetCachedString2StringList(sValue4())) {
        Transform& place = _actor->actionController->dummyFinder().FindTransform(bone);
        _loopEffects.push_back(ShowEffect(_row.sValue3, place.position(), place.rotation(), &place.object()));
    }
    // They begin invisible, and UpdateLoopEffect lets them grow once the owner walks with a
    // target.
    for (const Ref<SceneObject>& effect : _loopEffects)
        if (effect) effect->transform.SetLocalScale(Vec3(0));
}

void AttackOnMovingAffector::OnFire(AffectorProcessor& affectorProcessor, const MeHitObject& meHit) {
    affectorProcessor.ForEach<AttackOnMovingAffector>([&](AttackOnMovingAffector& own) {
        const Animator& animator = *own._actor->actionController->animator;
        // The state playing at this moment is the key, so blows of different attack animations
        // stay apart and NextBlows can choose among them.
        std::vector<Asset<MeHitObject>>& blows = own._own[animator.GetCurrentStateInfo().fullPathHash];
        const Asset<MeHitObject> blow = meHit.shared_from_this();
        // The same description arrives again with each repeated attack. Without this check the
        // list would grow and one shot would launch the blow several times.
        if (std::ranges::count(blows, blow) == 0) blows.push_back(blow);
    });
}

// The order matters: a delay set by the first step already loses this frame's time in the second.
void AttackOnMovingAffector::Update() {
    if (IsOwnerAlive()) UpdateAttackOnMoving();
    UpdateSignalDelay();
    UpdateLoopEffect();
}

void AttackOnMovingAffector::UpdateAttackOnMoving() {
    CooltimeProcessor& cooltimes = *_actor->cooltimeProcessor;
    // His own strikes come besides those that he makes when he stands, not in their place.
    const char* pace = _row.sValue1.empty() ? "AttackOnMoving" : "Attack";
    // Both cooldowns must be over, so even strikes with a pace of their own wait for the standing
    // attack's cooldown.
    if (cooltimes.CheckCooltime("Attack") || cooltimes.CheckCooltime(pace) || IsStunned() || IsRooted() ||
        !IsOwnerMoving())
        return;
    if (_actor->IsPlayerActor()) {
        Vec3 diff(0);
        PlayerAI& playerAI = *static_cast<PlayerActor&>(*_actor).playerAI;
        if (!playerAI.targetCollider || !playerAI.IsTargetColliderInAttackRange(diff, false)) return;
    }
    if (_row.fValue2 != 0) {
        const float speed = _actor->actorStatus->GetValue(eActorStatus::AttackSpeedAddRate);
        // Attack speed shortens the delay by a third of its rate: fValue2 0.3 with a rate of 0.6
        // gives 0.3 / 1.2 = 0.25, before the time factor.
        _signalDelayRemainTime = _row.fValue2 * timeFactor() / (1 + speed / 3);
    } else {
        Fire();
    }
    // The cooldown starts with the signal, not with the shot, so no second attack can begin while
    // the delay runs.
    cooltimes.ApplyCooltime(pace, timeFactor() * _actor->actorStatus->GetValue(eActorStatus::AttackDelay));
}

void AttackOnMovingAffector::UpdateSignalDelay() {
    if (_signalDelayRemainTime <= 0) return;
    if (IsOwnerMoving()) {
        _signalDelayRemainTime -= Time::delta();
        if (_signalDelayRemainTime <= 0) Fire();
        return;
    }
    // A shot that never left costs no time.
    _signalDelayRemainTime = 0;
    if (Cooltime* attack = _actor->cooltimeProcessor->GetCooltime("Attack")) attack->cooltime = 0;
}

void AttackOnMovingAffector::UpdateLoopEffect() {
    const bool hasTarget = !_actor->IsPlayerActor() || static_cast<PlayerActor&>(*_actor).playerAI->targetCollider;
    const float wanted = IsOwnerMoving() && hasTarget ? 1 : 0;
    for (const Ref<SceneObject>& effect : _loopEffects) {
        if (!effect) continue;
        // Closes a part of the gap per frame, a tenth at 0.02 seconds. As this would never quite
        // arrive, the last hundredth is skipped.
        const float scale = Lerp(effect->transform.localScale().x, wanted, 5 * Time::delta());
        effect->transform.SetLocalScale(Vec3(std::abs(scale - wanted) < 0.01f ? wanted : scale));
    }
}

/// His own are those with which he would strike at that distance if he stood.
std::vector<Asset<MeHitObject>> AttackOnMovingAffector::NextBlows() const {
    if (!_row.sValue1.empty()) {
        const Asset<MeHitObject> blow = DescriptionOf(FindPreloadObject(_row.sValue1), *_actor);
        return blow ? std::vector{blow} : std::vector<Asset<MeHitObject>>();
    }
    // Starts from the standing attack and lets the distance effect replace it. The result stays
    // empty until OnFire has recorded a blow for that state.
    int state = Animator::Hash("Attack");
    ChangeAttackStateByDistanceAffector::CheckChange(*_affectorProcessor, state);
    const auto found = _own.find(state);
    return found == _own.end() ? std::vector<Asset<MeHitObject>>() : found->second;
}

void AttackOnMovingAffector::Fire() {
    const std::vector<Asset<MeHitObject>> blows = NextBlows();
    if (blows.empty()) return;
    Transform& place = _actor->transform();
    ShowEffect(_row.sValue2, place.position(), place.rotation(), &_actor->object());
    // He strikes at his target, wherever he walks.
    const Quat way = place.rotation();
    if (_actor->targetingProcessor->GetTarget())
        if (const Vec3 there = Flat(_actor->targetingProcessor->GetTargetPosition() - place.position());
            there != Vec3(0))
            place.SetRotation(LookRotation(there));
    for (const Asset<MeHitObject>& blow : blows)
        if (HitObject* hit = FireDescription(*blow, *_actor, *_actor, _row.level))
            BattleInstanceManager::instance().AddHitObjectMoving(*hit);
    place.SetRotation(way);
}

// Ends the effects but keeps the recorded blows. The list is emptied because Start appends to it.
void AttackOnMovingAffector::Undo() {
    for (const Ref<SceneObject>& effect : _loopEffects)
        if (effect) effect->SetActive(false);
    _loopEffects.clear();
}
