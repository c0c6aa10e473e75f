/*
 * Lets animation states act on the actor that plays them: they report its state, change animator
 * speed or parameters, start other states, clear cooltimes or ask for another attack. Classes that
 * cover a span override OnRangeSignalStart and OnRangeSignalEnd, the others OnSignal. Some keep
 * the component they work on in a Ref after the first successful lookup. Where a Describe is
 * defined, it calls that of the base first and then adds its own fields.
 */
#include "game/attacks/animator_signals.h"

#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/cooltime_processor.h"
#include "game/battle/dummy_finder.h"
#include "game/battle/idle_animator.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"

// ---- MeState

void MeState::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeState::state>();
}

void MeState::OnRangeSignalStart(Animator& animator, const AnimatorStateInfo& info) {
    // Looked up at the first start and kept. If there is none, start and end do nothing, and the
    // next start looks again.
    if (!_mecanimState) _mecanimState = animator.Get<MecanimState>();
    if (_mecanimState)
        _mecanimState->StartState(int(state), info.fullPathHash, info.loop, info.IsTag("IgnoreUseUltimate"));
}

void MeState::OnRangeSignalEnd(Animator&, const AnimatorStateInfo& info) {
    if (_mecanimState) _mecanimState->EndState(int(state), info.fullPathHash);
}

// ---- MeAnimatorSpeed

void MeAnimatorSpeed::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeAnimatorSpeed::speed>();
}

// A stun stops the animator and gives it back its full speed at its end. Until then nobody else may move it.
bool MeAnimatorSpeed::IsStunned() const {
    // An owner without an AffectorProcessor counts as not stunned.
    return _affectorProcessor && _affectorProcessor->IsContinuousAffectorType(eAffectorType::CannotAction);
}

void MeAnimatorSpeed::OnRangeSignalStart(Animator& animator, const AnimatorStateInfo&) {
    if (!_affectorProcessor) _affectorProcessor = RootOf(animator).Get<AffectorProcessor>();
    // Leaves before _waitEnd is set, so that the end of this span has no speed to give back
    // either.
    if (IsStunned()) return;
    // Zero stands for not yet remembered. With the animator at 1 and speed at 1.5, it goes from 1
    // to 1.5 and back to 1; if a second start came before the end, reading again would take 1.5
    // for the usual speed.
    if (_prevSpeed == 0) _prevSpeed = animator.speed;
    animator.speed = speed;
    _waitEnd = true;
    if (_affectorProcessor) _affectorProcessor->OnModifyAnimatorSpeed(true);
}

void MeAnimatorSpeed::OnRangeSignalEnd(Animator& animator, const AnimatorStateInfo&) {
    // The exchange comes first, so the flag is cleared even when a stun keeps the speed from being
    // touched. A second call for the same span then finds it false and does nothing.
    if (!std::exchange(_waitEnd, false) || IsStunned()) return;
    animator.speed = _prevSpeed;
    if (_affectorProcessor) _affectorProcessor->OnModifyAnimatorSpeed(false);
}

void MeAnimatorSpeed::OnStateUpdate(Animator& animator, const AnimatorStateInfo& info) {
    MecanimEventBase::OnStateUpdate(animator, info);
    const int next = animator.GetNextStateInfo().fullPathHash;
    // A hash of 0 is taken as no transition, and a transition into the same state doesn't count as
    // leaving.
    const bool leaving = next != 0 && next != info.fullPathHash;
    // Gives the speed back as soon as a transition begins, even if the span itself isn't over, so
    // that it doesn't carry over into the next state.
    if (_waitEnd && (leaving || !IsInRange(info))) OnRangeSignalEnd(animator, info);
}

// ---- MeAnimatorParameter

void MeAnimatorParameter::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeAnimatorParameter::parameterName, &MeAnimatorParameter::parameterType, &MeAnimatorParameter::fValue,
               &MeAnimatorParameter::iValue, &MeAnimatorParameter::bValue, &MeAnimatorParameter::triggerValue,
               &MeAnimatorParameter::useRandombValue>();
}

void MeAnimatorParameter::OnSignal(Animator& animator, const AnimatorStateInfo&) {
    const int hash = AnimatorHash(parameterName);
    // Only the value that belongs to parameterType is read; the others have no effect.
    switch (parameterType) {
        case eAnimatorParameterType::Float:
            return animator.SetFloat(hash, fValue);
        case eAnimatorParameterType::Int:
            return animator.SetInteger(hash, iValue);
        case eAnimatorParameterType::Bool:
            // With useRandombValue set, bValue is ignored and about half of the signals set true.
            return animator.SetBool(hash, useRandombValue ? Random::global().Value() > 0.5f : bValue);
        case eAnimatorParameterType::Trigger:
            // With triggerValue false, a trigger that is set but not yet used up is withdrawn.
            return triggerValue ? animator.SetTrigger(hash) : animator.ResetTrigger(hash);
    }
}

// ---- MeChangeMecanimState

void MeChangeMecanimState::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeChangeMecanimState::rate, &MeChangeMecanimState::stateName, &MeChangeMecanimState::fadeDuration>();
}

void MeChangeMecanimState::OnSignal(Animator& animator, const AnimatorStateInfo&) {
    // A rate of 0 is ruled out first, since a draw of exactly 0 would pass the comparison. A rate
    // of 0.3 lets about three signals in ten through.
    if (rate > 0 && Random::global().Value() <= rate) animator.CrossFade(AnimatorHash(stateName), fadeDuration);
}

// ---- MeSubAnimator

void MeSubAnimator::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeSubAnimator::boneName, &MeSubAnimator::stateName>();
}

void MeSubAnimator::OnSignal(Animator& animator, const AnimatorStateInfo&) {
    if (boneName.empty()) return;
    // The search by bone name runs until an Animator has been found there; after that the Ref is
    // used.
    if (!_subAnimator)
        _subAnimator = animator.object().GetOrAdd<DummyFinder>()->FindTransform(boneName).object().Get<Animator>();
    if (_subAnimator) _subAnimator->CrossFade(AnimatorHash(stateName), 0.05f, 0);
}

// ---- MeIdleAnimator

void MeIdleAnimator::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeIdleAnimator::enable>();
}

void MeIdleAnimator::OnSignal(Animator& animator, const AnimatorStateInfo&) {
    if (IdleAnimator* idleAnimator = animator.Get<IdleAnimator>()) idleAnimator->SetEnabled(enable);
}

// ---- MeClearCooltime

void MeClearCooltime::OnSignal(Animator& animator, const AnimatorStateInfo&) {
    if (Actor* actor = FindActor(animator)) actor->cooltimeProcessor->Clear();
}

// ---- MeContinuousAttack

void MeContinuousAttack::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeContinuousAttack::attackDelay, &MeContinuousAttack::overrideRate, &MeContinuousAttack::mark>();
}

void MeContinuousAttack::OnSignal(Animator& animator, const AnimatorStateInfo&) {
    // A rate of 0 stops every signal, and one of 1 or more lets each through without a draw. At
    // 0.25, only draws up to 0.25 go on.
    if (overrideRate == 0 || (overrideRate < 1 && Random::global().Value() > overrideRate)) return;
    // The cast also gives null when no actor was found, so one check covers that and actors that
    // aren't monsters.
    auto* monsterActor = dynamic_cast<MonsterActor*>(FindActor(animator));
    if (!monsterActor) return;
    // An empty mark asks for nothing; otherwise the monster's affectors must contain that value at
    // this moment.
    if (!mark.empty() && !DefaultContainerAffector::ContainsValue(*monsterActor->affectorProcessor, mark)) return;
    // Only leaves the wish and its delay with the monsterAI; no attack is started here.
    monsterActor->monsterAI->standbyContinuousAttack = true;
    monsterActor->monsterAI->standbyContinuousAttackDelay = attackDelay;
}
