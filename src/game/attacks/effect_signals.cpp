/*
 * Carries out what states of animations show, sound, say or do to their actor. Describe names the
 * fields that a controller may set; later OnSignal is called at a moment of the state or, for the
 * warning of an attack, one method each for the start, the course and the end of a span. Two
 * signals keep something between calls: MeEffect its last effect, the warning its indicator. The
 * message of a boss's attack is also left with HurtCauses, as the answer to that attack.
 */
#include "game/attacks/effect_signals.h"

#include <algorithm>

#include "engine/animation/animator_controller.h"
#include "engine/audio/sound_clip.h"
#include "engine/core/game_time.h"
#include "engine/core/scene.h"
#include "engine/core/settings.h"
#include "game/attacks/hit_signals.h"
#include "game/attacks/movement_signals.h"
#include "game/basics/dialogs/flash_canvas.h"
#include "game/basics/option_manager.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_state_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/dummy_finder.h"
#include "game/battle/ends_with_owner.h"
#include "game/battle/felled_row.h"
#include "game/battle/field/environment_setting.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/hitobject/attack_indicator.h"
#include "game/battle/hurt_causes.h"
#include "game/battle/monster_actor.h"
#include "game/looks/disable_particle_emission.h"
#include "game/looks/follow_transform.h"
#include "game/looks/unscaled_time_effect.h"
#include "game/looks/wind_up.h"

// ---- MeEffect

void MeEffect::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeEffect::effectData, &MeEffect::offset, &MeEffect::fixedWorldPositionY, &MeEffect::direction,
               &MeEffect::useWorldSpaceDirection, &MeEffect::parentName, &MeEffect::followPosition,
               &MeEffect::aliveOnlyOne, &MeEffect::immediateDisableAliveOnlyOne, &MeEffect::disableOnMapChanged>();
}

void MeEffect::OnSignal(Animator& animator, const AnimatorStateInfo&) {
    // An effect that has ended by itself is inactive already and needs nothing. Otherwise it goes
    // at once, or just stops emitting and lets what is in the air fade.
    if (aliveOnlyOne && _aliveOnlyOneEffectTransform && _aliveOnlyOneEffectTransform->activeSelf()) {
        if (immediateDisableAliveOnlyOne)
            _aliveOnlyOneEffectTransform->SetActive(false);
        else
            DisableParticleEmission::DisableEmission(*_aliveOnlyOneEffectTransform);
    }
    const Ref<SceneObject> effect = Spawn(animator);
    if (!effect) return;
    if (Actor* actor = RootOf(animator).Get<Actor>()) {  // what is seen of a fall is a blow that landed
        Team::SetOwner(*effect, actor->actorStatus->IsDie() ? Team::DefaultAlly : actor->team->teamId());
        if (followPosition) effect->GetOrAdd<EndsWithOwner>();  // what hangs on somebody falls with him
        EndsWithOwner::Watch(*effect, *actor);
    }
    if (animator.unscaledTime) UnscaledTimeEffect::Unscaled(*effect);
    if (followPosition) FollowTransform::Follow(*effect, RootOf(animator), offset);
    if (aliveOnlyOne) _aliveOnlyOneEffectTransform = effect;
    if (disableOnMapChanged) BattleInstanceManager::instance().OnInitializeManagedEffectObject(*effect);
}

Ref<SceneObject> MeEffect::Spawn(Animator& animator) const {
    BattleInstanceManager& pools = BattleInstanceManager::instance();
    // With a named part, that part alone decides place and rotation: offset and direction are not
    // used.
    if (!parentName.empty()) {
        const Transform& part = animator.object().GetOrAdd<DummyFinder>()->FindTransform(parentName);
        return pools.GetCachedObject(effectData, part.position(), part.rotation(), &part.object());
    }
    const Transform& root = RootOf(animator).transform;
    Vec3 position = root.TransformPoint(offset);
    // The height is left out before the transform, or a leaning root would turn it into a shift
    // sideways. With an unturned root at (5, 3, 0) and offset (0, 2, 1) the place is first (5, 3,
    // 1), then (5, 2, 1).
    if (fixedWorldPositionY) {
        position = root.TransformPoint(Flat(offset));
        position.y = offset.y;
    }
    const Vec3 facing = useWorldSpaceDirection ? direction : root.TransformDirection(direction);
    return pools.GetCachedObject(effectData, position, LookRotation(facing));
}

// ---- MeSound

void MeSound::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeSound::audio, &MeSound::volume, &MeSound::pitch, &MeSound::scale, &MeSound::playAtPoint>();
}

void MeSound::OnSignal(Animator& animator, const AnimatorStateInfo&) {
    if (OptionManager::instance().systemVolume() == 0) return;
    if (playAtPoint)
        SoundManager::instance().PlayClipAtPoint(audio, animator.transform().position(), volume);
    else
        SoundManager::instance().PlaySFX(audio, volume, pitch * Note(animator));
}

// Picks the pitch by how far a row has come, counted from 1. With scale {1, 1.2, 1.5}, step 2
// gives 1.2, step 5 stays at 1.5 and step 0 takes the first. An empty scale has to leave early,
// since the clamp would get an upper bound of -1.
float MeSound::Note(const Animator& animator) const {
    const Actor* actor = scale.empty() ? nullptr : RootOf(animator).Get<Actor>();
    if (!actor) return 1;
    const int step = actor->IsMonsterActor() ? FelledRow::instance().length()
                                             : ChangeAttackStateAffector::CountAttacks(*actor->affectorProcessor);
    return scale[std::size_t(std::clamp(step - 1, 0, int(scale.size()) - 1))];
}

// ---- MeFlash

void MeFlash::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeFlash::flashOnDuration, &MeFlash::flashOnEndValue, &MeFlash::flashOffDuration>();
}

void MeFlash::OnSignal(Animator&, const AnimatorStateInfo&) {
    // The time to fade goes before the time to rise here, the other way round than in the fields.
    // Both are floats, so a swap would compile.
    FlashCanvas::Flash(flashOnEndValue, flashOffDuration, flashOnDuration);
}

// ---- MeGlobalLight

void MeGlobalLight::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeGlobalLight::set, &MeGlobalLight::globalLightIntensityRatio, &MeGlobalLight::resetTimer>();
}

void MeGlobalLight::OnSignal(Animator&, const AnimatorStateInfo&) {
    constexpr float kLerpPower = 3;
    if (set)
        EnvironmentSetting::SetGlobalLightIntensityRatio(globalLightIntensityRatio, resetTimer, kLerpPower);
    else
        EnvironmentSetting::ResetGlobalLightIntensityRatio(kLerpPower);
}

// ---- MeBattleToast

namespace {

/// Nobody takes two steps in two seconds before he has seen what for.
void ChoosePace(Animator& animator, const AnimatorStateInfo& info, const std::string& id) {
    constexpr const char* kPace = "PaceWhileNew";
    constexpr int kTimesUntilKnown = 2;
    constexpr float kSlow = 0.65f;
    // CountUpTo counts as it answers, so states without the parameter must not reach it. The first
    // two times set 0.65, which makes the state last 1 / 0.65 = 1.54 times as long. Later 1 has to
    // be set, since the parameter keeps its last value.
    if (info.state && info.state->speedParameter == kPace)
        animator.SetFloat(AnimatorHash(kPace), Settings::CountUpTo(kTimesUntilKnown, "_Met" + id) ? kSlow : 1);
}

bool Strikes(const AnimatorStateInfo& info) {
    return std::ranges::any_of(info.state->behaviours, [](const StateBehaviourRecipe& behaviour) {
        return dynamic_cast<const MeHitObjectSignal*>(behaviour.original.get());
    });
}

}  // namespace

void MeBattleToast::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeBattleToast::toastStringId, &MeBattleToast::showTime, &MeBattleToast::teaches>();
}

void MeBattleToast::OnSignal(Animator& animator, const AnimatorStateInfo& info) {
    const Actor& foe = RootOf(animator).Need<Actor>();
    // With an actorId of "Puddle", "MonsterRoused_{0}" becomes "MonsterRoused_Puddle". The id is
    // also part of the keys of both counters, so each foe's line is counted for itself.
    const std::string id = FormatText(toastStringId, {foe.actorId});
    const std::string text = GetString(id);
    // Comes before the conditions below: the attack is slow for a newcomer even when its message
    // is not shown.
    ChoosePace(animator, info, id);
    // Stands before the look at the hero, so that a message can be taken back when he has fallen
    // too.
    if (showTime <= 0) return BattleToastCanvas::instance().Withdraw(text);
    if (!BattleToastCanvas::IsHeroStanding()) return;
    if (!foe.IsMonsterActor() || !static_cast<const MonsterActor&>(foe).bossMonster)
        return BattleToastCanvas::TellOfSmallFoe(foe, id, showTime);
    const int attack = Strikes(info) ? info.fullPathHash : 0;
    // Learnt before the returns below, so that the answer is known even if the message stays
    // unsaid this time.
    if (attack != 0) HurtCauses::instance().LearnAnswer(foe.actorId, attack, id);
    if (BattleToastCanvas::HasJustSpoken()) return;
    // Without `teaches`, the first warning of an attack is silent and one after its blow may
    // speak.
    if (!teaches && !HurtCauses::instance().HasHurtSince(0, foe.actorId, attack)) return;
    if (!BattleToastCanvas::instance().IsNewsAbout(foe, text, attack)) return;
    constexpr int kTimesUntilKnown = 5;
    // Has to stay the last condition: it uses up one of the five times, and a message held back
    // afterwards would be spent unread. "_Told" is counted apart from the "_Met" of the pace.
    if (!Settings::CountUpTo(kTimesUntilKnown, "_Told" + id)) return;
    BattleToastCanvas::instance().ShowToast(text, showTime, 1, &foe);
}

// ---- MeDestroy

void MeDestroy::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeDestroy::disableObject, &MeDestroy::disableAnimator>();
}

void MeDestroy::OnSignal(Animator& animator, const AnimatorStateInfo&) {
    // disableAnimator wins if both are set. With neither, the animator's own object is destroyed,
    // which need not be the root of the actor.
    if (disableAnimator)
        animator.SetEnabled(false);
    else if (disableObject)
        animator.object().SetActive(false);
    else
        Destroy(&animator.object());
}

// ---- MeApplyAffector

void MeApplyAffector::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeApplyAffector::affectorValueId, &MeApplyAffector::affectorValueLevel>();
}

void MeApplyAffector::OnSignal(Animator& animator, const AnimatorStateInfo&) {
    const Actor* actor = RootOf(animator).Get<Actor>();
    if (actor)
        actor->affectorProcessor->ApplyAffectorValue(affectorValueId,
                                                     AffectorProcessor::MakeHitParameter(*actor, affectorValueLevel));
}

// ---- MeSendInfoToAffector

void MeSendInfoToAffector::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeSendInfoToAffector::affectorType, &MeSendInfoToAffector::sendInfo>();
}

void MeSendInfoToAffector::OnSignal(Animator& animator, const AnimatorStateInfo&) {
    const Actor* actor = RootOf(animator).Get<Actor>();
    // If several of this type are running, just the first hears it. Without an actor or such an
    // affector nothing happens.
    if (AffectorBase* affector = actor ? actor->affectorProcessor->GetFirstContinuousAffector(affectorType) : nullptr)
        affector->SendInfo(sendInfo);
}

// ---- MeTakeBackBlows

void MeTakeBackBlows::OnSignal(Animator& animator, const AnimatorStateInfo&) {
    if (const Actor* actor = FindActor(animator)) BattleInstanceManager::instance().FinalizeHitObjectOf(*actor);
}

// ---- MeAttackIndicator

void MeAttackIndicatorSignal::Describe(Fields& fields) {
    MecanimEventBase::Describe(fields);
    fields.Add<&MeAttackIndicatorSignal::meAttackIndicator, &MeAttackIndicatorSignal::fullAt>();
}

void MeAttackIndicatorSignal::OnRangeSignalStart(Animator& animator, const AnimatorStateInfo& info) {
    Actor* actor = FindActor(animator);
    if (!actor || !meAttackIndicator || _attackIndicator) return;
    AttackIndicator* indicator = meAttackIndicator->Show(*actor);
    if (!indicator) return;
    // Counts from where the state is now, not from StartTime, as the frame may come a little
    // later. With EndTime 0.6, now 0.1 and a length of 2 s, the notice is 0.5 * 2 = 1 s; a fullAt
    // of 0.4 would make it 0.6 s.
    const float notice = ((fullAt > 0 ? fullAt : EndTime) - info.normalizedTime) * info.length;
    indicator->SetFillTime(notice);
    if (actor->IsMonsterActor() && !static_cast<const MonsterActor*>(actor)->bossMonster)
        WindUp::Show(actor->object(), notice);
    // Not kept in _attackIndicator, so neither a stun nor the end of the state reaches it through
    // this signal.
    if (meAttackIndicator->overrideLifeTime != 0)
        return indicator->SetLifeTime(meAttackIndicator->overrideLifeTime);  // from now on it looks after itself
    _attackIndicator = indicator;
}

void MeAttackIndicatorSignal::OnRangeSignal(Animator& animator, const AnimatorStateInfo&) {
    if (!_attackIndicator) return;
    // Gives back the time that the animation did not use: a frame of 0.02 s waits 0 at speed 1,
    // 0.01 s at 0.5 and 0.02 s in a stun, so filling and blow stay together.
    _attackIndicator->Wait(Time::delta() * (1 - animator.speed));
    _attackIndicator->SetHeld(animator.speed <= 0);
}

/// Seconds for which the attacker himself comes along the line, from the end of the warning on.
float MeAttackIndicatorSignal::ComesFor(const AnimatorStateInfo& info) const {
    if (info.normalizedTime < EndTime) return 0;  // something has stopped him before
    // A part of the state's length, not seconds: times this close count as the same moment.
    constexpr float kAtOnce = 0.01f;
    const auto follows = [this](const MecanimEventBase* signal) {
        return signal && std::fabs(signal->StartTime - EndTime) < kAtOnce;
    };
    float end = 0;
    bool moves = false;
    for (const StateBehaviourRecipe& behaviour : info.state->behaviours) {
        moves |= follows(dynamic_cast<const MeMovePositionCurve*>(behaviour.original.get()));
        // The longest blow counts. With EndTime 0.5, a blow from 0.5 to 0.8 and a movement from
        // 0.5 on, in a state of 2 s, he comes for 0.3 * 2 = 0.6 s. Without such a movement the
        // result is 0, however long the blow.
        if (const auto* hit = dynamic_cast<const MeRangeHitObjectSignal*>(behaviour.original.get()); follows(hit))
            end = std::max(end, hit->EndTime);
    }
    return moves ? (end - EndTime) * info.length : 0;
}

void MeAttackIndicatorSignal::OnRangeSignalEnd(Animator& animator, const AnimatorStateInfo& info) {
    WindUp::End(RootOf(animator));
    if (_attackIndicator) _attackIndicator->StayWhileHeComes(ComesFor(info));
    // While this is set, the next start would be refused. A broken attack comes here too, since
    // the span ends with its state.
    _attackIndicator = nullptr;
}
