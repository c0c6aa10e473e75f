/*
 * Turns the running time of an animation state into signals. Entering resets what is remembered of
 * the last play, each update compares the time of the frame before with the present one, and
 * leaving closes a span that is still open. Subclasses hear only the outcome, through the
 * `On...Signal` methods.
 */
#include "game/battle/hitobject/mecanim_event_base.h"

#include "engine/core/scene_object.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/hero_camp.h"

void MecanimEventBase::Describe(Fields& fields) {
    fields.Add<&MecanimEventBase::StartTime, &MecanimEventBase::EndTime, &MecanimEventBase::belowHp,
               &MecanimEventBase::heroRests, &MecanimEventBase::atOnce>();
}

SceneObject& MecanimEventBase::RootOf(const Animator& animator) {
    SceneObject& own = animator.object();
    return own.parent() ? *own.parent() : own;
}

Actor* MecanimEventBase::FindActor(const Animator& animator) {
    Actor* actor = RootOf(animator).Get<Actor>();
    return actor ? actor : animator.object().Get<Actor>();
}

bool MecanimEventBase::IsInRange(const AnimatorStateInfo& info) const {
    if (!RangeSignal()) return false;
    const float time = TimeInLoop(info);
    return StartTime <= time && time <= EndTime;
}

void MecanimEventBase::OnStateEnter(Animator& animator, const AnimatorStateInfo& info) {
    _lastNormalizeTime = 0;
    _open = false;
    const Actor* actor = belowHp < 1 ? FindActor(animator) : nullptr;
    // Decided once for the whole play: health that falls below the limit later does not wake the
    // signal.
    _isTooEarly = actor && actor->actorStatus->GetHPRatio() >= belowHp;
    if (atOnce && !_isTooEarly) OnSignal(animator, info);
    // Opens a span that begins at 0 in the very frame of entry. The qualified call passes by
    // overrides.
    MecanimEventBase::OnStateUpdate(animator, info);
}

void MecanimEventBase::OnStateUpdate(Animator& animator, const AnimatorStateInfo& info) {
    if (_isTooEarly || atOnce) return;
    const float last = InLoop(_lastNormalizeTime, info.loop);
    const float time = TimeInLoop(info);
    const bool newLoop = last > time;
    _lastNormalizeTime = info.normalizedTime;

    if (!RangeSignal() || StartTime >= EndTime) {
        // Includes the last time but not the present one, so neighbouring frames never both fire.
        // From 0.9 to 1.1 in a loop, both a point at 1 and one at 0 are passed.
        const bool passed = newLoop ? (last <= StartTime && StartTime <= 1) || (0 <= StartTime && StartTime < time)
                                    : last <= StartTime && StartTime < time;
        // A point refused here is lost until the next loop, as `_lastNormalizeTime` has already
        // moved on.
        if (!passed || (heroRests > 0 && !HeroCamp::instance().IsLeftAlone(heroRests))) return;
        if (!RangeSignal()) return OnSignal(animator, info);
        OnRangeSignalStart(animator, info);
        OnRangeSignalEnd(animator, info);
        return;
    }

    // Closing comes before opening, so that a span over the whole loop can end and begin again in
    // one frame.
    if (_open && (newLoop ? EndTime <= 1 : EndTime < time)) {
        _open = false;
        OnRangeSignalEnd(animator, info);
    }
    const bool inside = StartTime <= time && time < EndTime;
    if (!_open && inside && (newLoop || last <= StartTime)) {
        _open = true;
        OnRangeSignalStart(animator, info);
    }
    if (_open && inside) OnRangeSignal(animator, info);
}

void MecanimEventBase::OnStateExit(Animator& animator, const AnimatorStateInfo& info) {
    // The flag is cleared even when nobody hears the end.
    if (std::exchange(_open, false) && EndsWithState()) OnRangeSignalEnd(animator, info);
}
