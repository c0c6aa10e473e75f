/*
 * Returns a hit object's animator to Standby at each firing and then plays at most one ending for
 * it, if the animator has that state.
 */
#include "game/battle/hitobject/hit_object_animator.h"

#include "engine/animation/animator.h"
#include "game/battle/actor.h"

void HitObjectAnimator::InitializeSignal(Actor& actor, Animator& animator, HitOrigin originOfEnd) {
    parentActor = actor;
    origin = std::move(originOfEnd);
    _animator = animator;
    _animator->Play(Animator::Hash("Standby"));
    _played = false;
}

bool HitObjectAnimator::Play(eEnd end) {
    static constexpr int s_states[] = {Animator::Hash("ByLifeTime"), Animator::Hash("ByDistance"),
                                       Animator::Hash("OnCollision"), Animator::Hash("OnCollisionPlane"),
                                       Animator::Hash("OnCollisionExceptActor")};
    // The names must stay in the order of eEnd, which indexes them: OnCollisionPlane is 3 and
    // picks the fourth.
    const int state = s_states[end];
    // A missing state leaves _played false, so a different end can still play.
    if (_played || !_animator || !_animator->HasState(state)) return false;
    _animator->Play(state);
    _played = true;
    return true;
}
